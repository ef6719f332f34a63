/*
 * Checks how pictures are found, loaded, answered for, kept and dropped, and how raw image bytes
 * are read. The fixture writes small files into the app's folder and makes the app look there
 * again. Loads are only noted when asked for; answers arrive while a frame runs, so the tests ask,
 * run app.frame and then compare the collected answers. The last tests need no app and give bytes
 * or pixels straight to the functions.
 */
#include <fstream>

#include "draw_test.h"
#include "stage/draw/sprite.h"
#include "stage/files/files.h"
#include "stage/log.h"

using namespace stage;

namespace {

class PicturesTest : public DrawTest {
protected:
    PicturesTest()
    {
        openMemory(40, 20)->savePng(home() + "/res/publish/images/a.png");
        write("broken.png", "\x89PNG and nothing else");
        // Each line is a name and then x, y, width and height, parted by tabs. The two frames
        // share the width of 40 as 10 + 30.
        write("list.frames", "left\t0\t0\t10\t20\nright\t10\t0\t30\t20\n");
        std::filesystem::copy(home() + "/res/publish/images/a.png", home() + "/res/publish/images/list.png");
        // The file has 40 by 20 pixels, and this entry gives it 20 by 10 points.
        std::ofstream(home() + "/res/pictures.tsv") << "images/dense.png\t20\t10\n";
        std::filesystem::copy(home() + "/res/publish/images/a.png", home() + "/res/publish/images/dense.png");
        app.files().useDownloads({});  // looks at the folders again
        setLogSink([this](std::string_view line) { logged.emplace_back(line); });
    }
    // The sink writes into a member of this fixture, so it has to go before the members do; app,
    // in the base class, lives on a little longer.
    ~PicturesTest() override { setLogSink(nullptr); }

    static void write(const std::string& name, const std::string& bytes) { std::ofstream(home() + "/res/publish/images/" + name) << bytes; }
    // Writes each answer as path, result and width. A picture has to be handed over even when
    // loading failed; it is then an empty one of width 0.
    Pictures::Done note()
    {
        return [this](const std::string& path, bool loaded, const PictureRef& picture) {
            ASSERT_TRUE(picture);
            answers.push_back(path + (loaded ? " ok" : " none") + " " + std::to_string(int(picture->size().width)));
        };
    }

    std::vector<std::string> answers, logged;
};

}  // namespace

TEST_F(PicturesTest, AnswersEveryLoadOnceInTheNextFrame)
{
    for (const char* path : {"images/a.png", "publish/images/a.png", "images/none.png", "images/broken.png"}) app.pictures().load(path, note());
    EXPECT_TRUE(answers.empty());
    app.frame();
    // The second frame would bring out an answer given twice. The order of answers is not
    // promised, hence the sorting.
    app.frame();
    std::sort(answers.begin(), answers.end());
    EXPECT_EQ(answers,
        (std::vector<std::string>{"images/a.png ok 40", "images/broken.png none 0", "images/none.png none 0", "publish/images/a.png ok 40"}));
}

TEST_F(PicturesTest, AnswersForHeldPicturesInTheSameFrame)
{
    // Brings the picture into memory first; this is what allows an answer without waiting for
    // another frame.
    app.pictures().get("images/a.png");
    app.scheduler().once(0, [&] {
        // The second load is made from within the answer to the first, and both have to be
        // answered in the one frame below. Still, load itself must return before any answer is
        // given.
        app.pictures().load("images/a.png", [&](auto&&...) { app.pictures().load("images/a.png", note()); });
        EXPECT_TRUE(answers.empty());
    });
    app.frame();
    EXPECT_EQ(answers.size(), 1u);
}

TEST_F(PicturesTest, DropsTheAnswerOfAnOwnerThatIsGone)
{
    const auto owner = scene->addChild(std::make_shared<Node>());
    app.pictures().load("images/a.png", note(), owner.get());
    owner->dispose();
    app.frame();
    EXPECT_TRUE(answers.empty());
}

TEST_F(PicturesTest, KeepsWhatIsShownAndDropsTheRest)
{
    const auto sprite = scene->addChild(std::make_shared<Sprite>("images/a.png"));
    // Weak pointers watch without keeping: shown is held by the sprite, the other by the store
    // alone, so dropUnused may free only that one.
    const std::weak_ptr<const Picture> shown = sprite->picture(), unused = app.pictures().get("images/dense.png");
    app.pictures().dropUnused();
    EXPECT_FALSE(shown.expired());
    EXPECT_TRUE(unused.expired());
    EXPECT_EQ(app.pictures().get("images/a.png"), sprite->picture());

    app.pictures().get("images/dense.png");
    app.pictures().load("images/dense.png", note());
    // Falls between the request and its answer. The waiting load has to keep the picture, or the
    // frame would have nothing to give.
    app.pictures().dropUnused();
    app.frame();
    EXPECT_EQ(answers.size(), 1u) << "who waits for a picture that was in memory gets it";
}

TEST_F(PicturesTest, KnowsThePointsOfDensePictures) { EXPECT_EQ(app.pictures().get("images/dense.png")->size(), (Size{20, 10})); }

TEST_F(PicturesTest, LoadsSheetsWithTheirFrames)
{
    SheetRef sheet;
    // There is no list.plist on the disk: the frames come from list.frames and the pixels from
    // list.png beside it.
    app.pictures().loadSheet("images/list.plist", [&](const std::string&, bool loaded, const SheetRef& frames) {
        EXPECT_TRUE(loaded);
        sheet = frames;
    });
    app.frame();
    ASSERT_TRUE(sheet);
    EXPECT_EQ(sheet->at("right")->size(), (Size{30, 20}));
    EXPECT_EQ(Sprite("left").size(), (Size{10, 20}));
    // The test's own reference keeps the sheet in use and has to go first, or dropUnusedSheets
    // would leave the frames findable.
    sheet.reset();
    app.pictures().dropUnusedSheets();
    EXPECT_TRUE(app.pictures().get("left")->empty());
}

TEST_F(PicturesTest, LogsAMissingPictureOnceAndFindsItWhenItHasCome)
{
    for (int i = 0; i < 3; ++i) EXPECT_EQ(Sprite("images/later.png").size(), (Size{0, 0}));
    EXPECT_EQ(logged.size(), 1u);
    std::filesystem::copy(home() + "/res/publish/images/a.png", home() + "/res/publish/images/later.png");
    std::ofstream(home() + "/res/pictures.tsv") << "images/later.png\t20\t10\n";
    // Until the folders are looked at again the name stays missing, although the file is there.
    app.files().useDownloads({});
    EXPECT_EQ(Sprite("images/later.png").size(), (Size{20, 10}));
}

TEST(PixelsTest, AJpegTellsItsSizeBehindWhateverItSaysFirst)
{
    // The length is given because the bytes contain zeros, at which a plain string would end.
    constexpr std::string_view start("\xff\xd8\xff\xe0\0\4no\xff\xc0\0\x11\x08\0\3\1\5\3", 18);
    EXPECT_EQ(sizeOf(start), std::pair(261, 3));
    // With fewer than 17 bytes the size is not complete yet. The answer is then 0 by 0, not a
    // number read in part.
    for (std::size_t length = 0; length < 17; ++length) EXPECT_EQ(sizeOf(start.substr(0, length)), std::pair(0, 0)) << length;
}

TEST(PixelsTest, WhatIsWhollyClearHasNoColour)
{
    // Two pixels: a red one that the file calls clear, and a green one.
    constexpr std::string_view file(
        "\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\0\2\0\0\0\1\x08\3\0\0\0\xc3\xfc\x8f\xb8\0\0\0\6PLTE\xff\0\0\0\xff\0\xd2\x87\xef\x71"
        "\0\0\0\1tRNS\0\x40\xe6\xd8\x66\0\0\0\x0bIDAT\x78\xda\x63\x60\x60\4\0\0\4\0\2\x2c\xde\x48\xad\0\0\0\0IEND\xae\x42\x60\x82",
        99);
    EXPECT_EQ(sizeOf(file), std::pair(2, 1));
    // The clear pixel becomes 0 in all its parts, so its red is gone and not just unseen; the
    // green one is kept in full.
    EXPECT_EQ(decode(file).data, (decltype(Pixels::data){0, 0xff00ff00}));
}

TEST(PixelsTest, AnOddEdgeIsHalvedByItself)
{
    Pixels source(3, 3);
    source.data = {0xff000000, 0xff040000, 0xff000008,  //
        0xff080000, 0xff040000, 0xff000004,             //
        0x80000000, 0x80000000, 0x10203040};
    // Three by three becomes two by two. The first four reds average (0 + 4 + 8 + 4) / 4 = 4; the
    // right column has only two pixels, (8 + 4) / 2 = 6; the lower edge averages its two, and the
    // corner stays as it is.
    EXPECT_EQ(halved(source).data, (decltype(Pixels::data){0xff040000, 0xff000006, 0x80000000, 0x10203040}));
}
