#include <filesystem>
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>
#include <thread>

#include "stage/files/credentials.h"
#include "stage/files/files.h"
#include "stage/files/preferences.h"
#include "tests/devices/temporary_folder.h"

using namespace stage;
using testing::Optional;

namespace {

struct FilesTest : testing::Test {
    TemporaryFolder folder;
    std::string text = folder / "text", drawn = folder / "drawn";
    Files files{{text, drawn}, folder / "own"};
};

}  // namespace

TEST_F(FilesTest, FindsEverySpellingInEveryRoot)
{
    writeFile(text + "/res/publish/login.json", "layout");
    writeFile(text + "/patch/project.manifest", "manifest");
    writeFile(drawn + "/res/publish/images/gold.png", "gold");
    writeFile(drawn + "/res/sound/19001.ogg", "music");

    for (const char* spelling : {"res/publish/login.json", "publish/login.json", "login.json"})
        EXPECT_THAT(files.read(spelling), Optional(std::string("layout"))) << spelling;
    for (const char* spelling : {"res/publish/images/gold.png", "publish/images/gold.png", "images/gold.png"})
        EXPECT_THAT(files.read(spelling), Optional(std::string("gold"))) << spelling;
    EXPECT_TRUE(files.exists("sound/19001.ogg"));
    EXPECT_TRUE(files.exists("patch/project.manifest"));
}

TEST_F(FilesTest, RefusesWhatIsNotExactlyAFileOfOurs)
{
    writeFile(text + "/res/effs/eff_fire/eff_fire.png", "fire");
    writeFile(folder / "secret", "secret");

    for (const std::string path : {"effs/Eff_fire/eff_fire.png", "effs/eff_fire/Eff_fire.png", "effs/eff_fire", "effs/eff_fire/", "", "/",
             "../secret", "res/../../secret", "effs/eff_fire/eff_fire.png/x", "effs//eff_fire/eff_fire.png"})
        EXPECT_FALSE(files.exists(path)) << path;
    EXPECT_FALSE(files.exists(folder / "secret"));
    EXPECT_EQ(files.read("nowhere.json"), std::nullopt);
    EXPECT_FALSE(files.save("../secret", "changed"));
    EXPECT_THAT(readFile(folder / "secret"), Optional(std::string("secret")));
}

TEST_F(FilesTest, DownloadsGoFirstFromTheMomentTheyAreAnnounced)
{
    writeFile(text + "/res/publish/a.json", "shipped");
    EXPECT_FALSE(files.exists("b.json"));
    EXPECT_THAT(files.read("a.json"), Optional(std::string("shipped")));

    files.save("store/1", "downloaded");
    files.useDownloads({{"res/publish/a.json", files.savedPlace("store/1")}, {"res/b.json", files.savedPlace("store/1")}});
    EXPECT_THAT(files.read("publish/a.json"), Optional(std::string("downloaded")));
    EXPECT_THAT(files.read("b.json"), Optional(std::string("downloaded")));
}

TEST_F(FilesTest, SavesWholeFilesOnly)
{
    EXPECT_TRUE(files.save("deep/down.txt", "first"));
    EXPECT_TRUE(files.save("deep/down.txt", ""));
    EXPECT_THAT(files.readSaved("deep/down.txt"), Optional(std::string()));
    EXPECT_FALSE(files.save("deep", "a folder is in the way"));
    EXPECT_FALSE(std::filesystem::exists(files.savedPlace("deep.new")));
}

TEST_F(FilesTest, JsonGivesNothingForBrokenText)
{
    writeFile(text + "/res/good.json", R"({"none": null, "no": false, "zero": 0})");
    writeFile(text + "/res/list.json", "[]");
    writeFile(text + "/res/cut.json", R"({"none": )");
    writeFile(text + "/res/number.json", "7");
    const auto good = files.readJson("good.json");
    ASSERT_TRUE(good);
    EXPECT_TRUE(good->at("none").is_null() && good->at("no").is_boolean() && good->at("zero").is_number() && !good->contains("absent"));
    EXPECT_TRUE(files.readJson("list.json"));
    EXPECT_FALSE(files.readJson("cut.json"));
    EXPECT_FALSE(files.readJson("number.json"));
    EXPECT_EQ(writeJson({{"name", "李逵\xff"}}), "{\"name\":\"李逵\xEF\xBF\xBD\"}");
}

TEST(PreferencesTest, KeepsValuesByKindAndOverRestarts)
{
    TemporaryFolder folder;
    const std::string place = folder / "own/preferences.json";
    {
        Preferences preferences(place);
        preferences.setFlag("isStopMusic", true);
        preferences.setNumber("server", 7);
        preferences.setText("name", "宋江");
        preferences.setText("gone", "x");
        preferences.remove("gone");
        EXPECT_TRUE(preferences.flush());
        EXPECT_TRUE(Preferences(place).getFlag("isStopMusic"));  // on the disk while the first is still open
    }
    Preferences again(place);
    EXPECT_EQ(again.getNumber("server"), 7);
    EXPECT_EQ(again.getText("name"), "宋江");
    EXPECT_EQ(again.getText("gone", "standard"), "standard");
    EXPECT_EQ(again.getNumber("isStopMusic", 3), 3);
    EXPECT_EQ(again.getFlag("server", true), true);
    EXPECT_EQ(again.getText("server", "standard"), "standard");

    Preferences(place).setText("name", "吴用");  // by another game
    again.setNumber("server", 8);
    again.flush();
    EXPECT_EQ(Preferences(place).getText("name"), "吴用");
    EXPECT_EQ(Preferences(place).getNumber("server"), 8);
    again.setText("name", "宋江");  // as it has been all the time for this one
    again.flush();
    EXPECT_EQ(Preferences(place).getText("name"), "宋江");

    writeFile(place, "{\"server\": ");
    EXPECT_EQ(Preferences(place).getNumber("server", 1), 1);
}

TEST(PreferencesTest, TwoGamesMayWriteAtOnce)
{
    TemporaryFolder folder;
    const std::string place = folder / "preferences.json";
    const auto play = [&](const std::string& game) {
        Preferences preferences(place);
        for (int i = 0; i < 50; ++i) {
            preferences.setNumber(game + std::to_string(i), i);
            EXPECT_TRUE(preferences.flush());
        }
    };
    std::thread other(play, "b");
    play("a");
    other.join();
    const Preferences all(place);
    for (const std::string game : {"a", "b"})
        for (int i = 0; i < 50; ++i) EXPECT_EQ(all.getNumber(game + std::to_string(i), -1), i) << game;
}

TEST(CredentialsTest, StoresReadsAndErases)
{
    const auto credentials = memoryCredentials();
    credentials->store("password", "secret");
    EXPECT_THAT(credentials->read("password"), Optional(std::string("secret")));
    EXPECT_EQ(credentials->read("other"), std::nullopt);
    credentials->erase("password");
    EXPECT_EQ(credentials->read("password"), std::nullopt);
}
