/*
 * Checks how text is broken into lines, measured, shrunk and drawn. The wrapping test calls wrap()
 * with a made-up measure and needs no window. The others run on the DrawTest fixture: they ask
 * labels and fonts for sizes, or put nodes into its scene, take a picture with shot() and look at
 * single pixels. Expected widths rest on a Chinese character being as wide as its font size, so
 * two of them at size 20 make 40.
 */
#include <fstream>

#include "draw_test.h"
#include "protocol/written.h"
#include "stage/draw/digits.h"
#include "stage/draw/label.h"
#include "stage/draw/picture_font.h"
#include "stage/draw/rich_text.h"
#include "stage/draw/sprite.h"
#include "stage/draw/wrap.h"
#include "stage/files/files.h"

using namespace stage;

TEST(Wrap, BreaksBetweenChineseCharactersAndAtBlanks)
{
    // A measure without fonts: characters from 0x2000 up count 2, the others 1. So "林冲，" is 6 wide
    // and "12500" is 5. nextCharacter() has to shorten the view even at a broken byte, or this
    // loop would not end.
    const std::function widthOf = [](std::string_view text) {
        double sum = 0;
        while (!text.empty()) sum += nextCharacter(text) < 0x2000 ? 1 : 2;
        return sum;
    };
    using Lines = std::vector<std::string>;
    // Text, width and expected lines. In "位置还空着点它。" six characters would fit into 12, but that
    // would leave 它 with only its full stop, so 点 moves down too. A blank at a break belongs to
    // neither line, and a newline at the end gives one more, empty line.
    const std::tuple<const char*, double, Lines> cases[] = {
        {"", 10, {""}},
        {"林冲鲁智深", 6, {"林冲鲁", "智深"}},
        {"林冲，鲁智深", 4, {"林冲，", "鲁智", "深"}},  // a comma never begins a line
        {"林冲（鲁智深", 6, {"林冲", "（鲁智", "深"}},  // an opening bracket never ends one
        {"攻击 12500 点", 7, {"攻击", "12500", "点"}},
        {"two words", 5, {"two", "words"}},
        {"unbreakable", 4, {"unbr", "eaka", "ble"}},
        {"一\n\n二", 10, {"一", "", "二"}},
        {"\xff林", 10, {"\xff林"}},
        {"位置还空着点它。\n好", 12, {"位置还空着", "点它。", "好"}},  // no character is left alone
        {"位置还空着，它\n", 12, {"位置还空着，", "它", ""}},
        {"攻击增加二 20", 10, {"攻击增加二", "20"}},
    };
    for (const auto& [text, width, lines] : cases) EXPECT_EQ(wrap(text, width, widthOf), lines) << text;
    // With 5 of the 6 already taken on the first line, even one character (5 + 2 = 7) is too wide.
    // The first line stays empty and the text starts on the second.
    EXPECT_EQ(wrap("林冲", 6, widthOf, 5), (Lines{"", "林冲"}));
}

using TextTest = DrawTest;

TEST_F(TextTest, SizesHoldAtOnceAndLeaveTheEdgeOut)
{
    Label label("林冲", {.size = 20});
    EXPECT_EQ(label.size(), (Size{40, lineHeight(20)}));
    // The edge is drawn around the letters but isn't counted, so a label keeps its place in a
    // layout when it gets one.
    label.setEdge({0, 0, 0}, 3);
    EXPECT_EQ(label.size().width, 40);
    label.setText("林冲林冲");
    EXPECT_EQ(label.size().width, 80);
    EXPECT_EQ(app.fonts().width("林冲林冲", "微软雅黑", 20), 80);
    // 80 of text in a box 50 wide gives two lines of two characters. The size reports the box's
    // 50, not the 40 that the lines fill.
    label.setBox({50, 0});
    EXPECT_EQ(label.size(), (Size{50, 2 * lineHeight(20)}));
    // Empty text still counts as one line, so the height doesn't collapse.
    label.setText("");
    EXPECT_EQ(label.size(), (Size{50, lineHeight(20)}));
    label.setFree();
    EXPECT_EQ(label.size(), (Size{0, lineHeight(20)}));
}

TEST_F(TextTest, ShrinksBeforeItWrapsAndNeverCuts)
{
    const TextStyle style{.size = 20, .least = 16};
    // Text, expected size and lines in a box 80 wide. Four characters fill it at 20 and five at 16
    // (5 * 16 = 80). Six would need less than the least size, so they stay at 16 and wrap.
    const std::tuple<const char*, double, std::size_t> cases[] = {{"一二三四", 20, 1}, {"一二三四五", 16, 1}, {"一二三四五六", 16, 2}};
    for (const auto& [text, size, lines] : cases) {
        const TextLines fitted = app.fonts().fit(text, style, {80, 60}, 1);
        EXPECT_EQ(fitted.size, size) << text;
        EXPECT_EQ(fitted.lines.size(), lines) << text;
        EXPECT_FALSE(fitted.leaves);
    }
    // At size 16 three characters fit into 48, so ten need four lines, more than a height of 30
    // can hold. All four lines are still returned, and the flag tells the caller that they leave
    // the box.
    const TextLines over = app.fonts().fit("一二三四五六七八九十", style, {48, 30}, 1);
    EXPECT_TRUE(over.leaves);
    EXPECT_EQ(over.lines.size(), 4u);
}

TEST_F(TextTest, EveryFontHasTheLettersOfTheOther)
{
    EXPECT_EQ(app.fonts().missing("替天行道 0123 +-/%（）", "kai"), "");
    // missing() returns the characters that no font can supply. Arial has no Chinese letters of
    // its own, so only the emoji may remain here.
    EXPECT_EQ(app.fonts().missing("替天行道😀", "Arial"), "😀");
}

TEST_F(TextTest, WhateverPlayersMayWriteHasAShape)
{
    std::string all;
    // Writes each code below 0x10000 as UTF-8 by hand, in one, two or three bytes: 0x6797 becomes
    // e6 9e 97. The surrogates are among them, so cleaned() gets sequences that are not valid
    // UTF-8 as well.
    for (int code = ' '; code < 0x10000; ++code) {
        if (code < 0x80) all += char(code);
        else if (code < 0x800) all += {char(0xc0 | code >> 6), char(0x80 | (code & 0x3f))};
        else all += {char(0xe0 | code >> 12), char(0x80 | (code >> 6 & 0x3f)), char(0x80 | (code & 0x3f))};
    }
    EXPECT_EQ(app.fonts().missing(protocol::cleaned(all, protocol::Writing::Line, all.size()), "hei"), "");
}

TEST_F(TextTest, DigitsComeFromEqualCells)
{
    // Two cells, for "+" and ",", red and green.
    const auto pixels = std::make_shared<Pixels>(20, 10);
    for (int y = 0; y < 10; ++y)
        for (int x = 0; x < 20; ++x) pixels->row(y)[x] = x < 10 ? 0xffff0000 : 0xff00ff00;
    // The picture is 20x10 pixels shown as 40x20, so a cell of 20x20 covers 10x10 pixels. Cells
    // follow the character codes from '+' on: ',' is the next code and takes the green cell, while
    // '7' lies beyond the last one.
    const auto digits = scene->addChild(std::make_shared<Digits>(std::make_shared<const Picture>(pixels, Size{40, 20}), Size{20, 20}, '+', ",7+"));
    digits->setAnchor({0, 0});
    EXPECT_EQ(digits->size(), (Size{60, 20}));
    const Pixels seen = shot();
    // A cell is 10 pixels wide in the shot, so 5, 15 and 25 are the middles of the three
    // characters. The blank one keeps its width, or the red would begin at 10.
    EXPECT_EQ(at(seen, 5, 5), 0x00ff00u);
    EXPECT_EQ(at(seen, 15, 5), 0u);  // no cell for it
    EXPECT_EQ(at(seen, 25, 5), 0xff0000u);
}

TEST_F(TextTest, ManyNewTextsLookAsTheyDoOneByOne)
{
    std::vector<std::shared_ptr<Label>> labels;
    for (int i = 0; i < 20; ++i) {
        labels.push_back(scene->addChild(std::make_shared<Label>("第" + std::to_string(i) + "回", TextStyle{.size = 12.0 + i % 5, .edgeWidth = 2})));
        labels.back()->setPosition(100 + 200 * (i % 5), 100 + 100 * (i / 5));
    }
    const Pixels together = shot();
    // Drops the textures made for the first picture, so the texts must be made again, this time
    // one new label per shot.
    app.canvas().texturesLost();
    for (const auto& label : labels) label->setVisible(false);
    for (const auto& label : labels) label->setVisible(true), shot();
    // Two black pictures would be equal as well, so make sure that something was drawn.
    EXPECT_GT(std::ranges::count_if(together.data, [](std::uint32_t pixel) { return pixel != 0xff000000; }), 1000);
    EXPECT_TRUE(shot().data == together.data);
}

TEST_F(TextTest, PictureFontsTakeMissingLettersFromTheFont)
{
    const auto letters = openMemory(20, 10);
    letters->begin({20, 10});
    // Only the right half is filled. The letter, 26519 or 林, starts at x=10, so reading the
    // picture from the wrong place would not give red.
    letters->fill({10, 0, 10, 10}, {255, 0, 0}, {});
    letters->end();
    letters->savePng(home() + "/res/word.png");
    std::ofstream(home() + "/res/word.fnt")
        << "common lineHeight=10 base=8\nchar id=26519 x=10 y=0 width=10 height=10 xoffset=0 yoffset=0 xadvance=9\n";
    app.files().useDownloads({});
    scene->addChild(std::make_shared<FontLabel>("word.fnt", "林"))->setAnchor({0, 0});
    EXPECT_EQ(at(shot(), 1, 1), 0xff0000u) << "its own letter of the picture";
    // The advance of 9 counts, not the letter's width of 10: two letters make 18.
    EXPECT_EQ(FontLabel("word.fnt", "林林").size(), (Size{18, 10}));
    EXPECT_EQ(FontLabel("word.fnt", "林冲").size(), (Size{9 + 7.5, 10}));
    EXPECT_GT(FontLabel("none.fnt", "林冲").size().width, 0);
}

TEST_F(TextTest, RichTextFlowsAroundItsPieces)
{
    RichText rich(100);
    rich.addText("一二三", {.size = 20});
    const auto sprite = std::make_shared<Sprite>(flag(30));
    rich.addNode(sprite);
    // 60 of text and 30 of picture fit into 100, so there is one line, as high as the picture. The
    // picture's centre is at 60 + 15 = 75.
    EXPECT_EQ(rich.size(), (Size{100, 30}));
    EXPECT_EQ(sprite->position(), (Vec2{75, 15}));
    rich.setLineGap(3);
    rich.addText("四五六", {.size = 20});  // one of them still fits beside the picture
    EXPECT_EQ(rich.size(), (Size{100, 30 + 3 + lineHeight(20)}));
    EXPECT_EQ(sprite->position().y, rich.size().height - 15);
    // Without a width everything goes on one line, 60 + 30 + 60 = 150, and the line gap no longer
    // counts.
    rich.setBox({});
    EXPECT_EQ(rich.size(), (Size{150, 30}));
    rich.clear();
    EXPECT_TRUE(rich.children().empty());
}
