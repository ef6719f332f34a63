#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "art/draw/tables.h"
#include "stage/draw/pixels.h"
#include "stage/files/disk.h"
#include "stage/puppets/puppet.h"

namespace {

using stage::Puppet;

/// The figure as it ships; a test that asks for one that is missing or broken fails.
Puppet load(const std::string& path)
{
    const std::string place = ASSETS_DIR "/res/" + path;
    Puppet puppet;
    EXPECT_NO_THROW(puppet = stage::readPuppet(stage::Json::parse(stage::readFile(place + ".puppet").value_or("")))) << path;
    const stage::Pixels pixels = stage::decode(stage::readFile(place + ".png").value_or(""));
    for (const Puppet::Bone& bone : puppet.bones)
        EXPECT_TRUE(bone.source.right() <= pixels.width && bone.source.top() <= pixels.height) << path << ": " << bone.name << " leaves its picture";
    return puppet;
}

/// "101 103-105" names four.
std::vector<std::string> numbers(const std::string& text)
{
    std::vector<std::string> all;
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        const std::size_t dash = word.find('-');
        for (int n = std::stoi(word); n <= std::stoi(dash == std::string::npos ? word : word.substr(dash + 1)); ++n) all.push_back(std::to_string(n));
    }
    return all;
}

struct Action {
    const char* name;
    int length;
    std::vector<int> events;
};

// A fight waits for these frames: no hit lands and no attack ends without them.
const std::vector<std::pair<const char*, std::vector<Action>>> fighters = {
    {"101-103 105 107 109-114 117-124 134 136 140 141 143-147 150 152 155 158 163 164 301 303 305",
        {{"1", 24, {}}, {"2", 2, {0}}, {"3", 10, {6, 10}}, {"4", 16, {8, 12}}, {"5", 6, {}}, {"6", 6, {}}, {"7", 9, {0}}, {"15", 20, {6}}}},
    {"104 106 108 115 116 125-133 135 137-139 142 148 149 151 153 154 156 157 160-162 165 202 304",
        {{"1", 24, {}}, {"3", 22, {0, 10, 14}}, {"4", 22, {0, 8, 12, 16}}, {"5", 3, {}}, {"6", 3, {}}, {"7", 9, {3}}, {"15", 22, {10}}}},
    {"1",
        {{"1", 24, {}}, {"2", 2, {0}}, {"3", 48, {8, 12, 16, 20, 38, 42}}, {"4", 30, {4, 6, 10, 16, 22, 26}}, {"10", 28, {4, 8, 12, 16, 20, 24}},
            {"11", 30, {10, 14, 18, 22}}, {"12", 26, {10, 14}}, {"5", 6, {}}, {"6", 6, {}}, {"7", 9, {3}}, {"9", 24, {}}, {"15", 16, {8}}}},
    {"2",
        {{"1", 24, {}}, {"2", 2, {0}}, {"3", 26, {4, 12, 22, 24}}, {"4", 32, {2, 6, 8, 12, 16, 20, 26, 28}}, {"10", 38, {4, 8, 12, 16, 20}},
            {"11", 36, {6, 16, 20}}, {"12", 24, {12, 16}}, {"5", 6, {}}, {"6", 6, {}}, {"7", 9, {3}}, {"9", 24, {}}, {"15", 10, {4}}}},
    {"200", {{"1", 24, {}}, {"3", 52, {20, 28, 36}}, {"5", 8, {}}, {"6", 8, {}}, {"7", 12, {4}}, {"13", 56, {}}, {"14", 32, {}}, {"15", 52, {20}}}},
    {"201",
        {{"1", 24, {}}, {"2", 2, {}}, {"3", 45, {12, 18, 30, 36}}, {"5", 4, {}}, {"6", 4, {}}, {"7", 9, {}}, {"13", 72, {}}, {"14", 32, {}},
            {"15", 27, {12}}}},
    {"21 22", {{"1", 24, {}}, {"9", 24, {}}}}};

}  // namespace

TEST(Figures, FightersHaveTheirMovementsWithTheFramesThatFightsWaitFor)
{
    for (const auto& [avatars, actions] : fighters)
        for (const std::string& avatar : numbers(avatars)) {
            const std::string name = "actor_" + avatar;
            const Puppet puppet = load("actor/" + name + "/" + name);
            for (const Action& action : actions) {
                const Puppet::Movement* movement = puppet.movement(name + "_" + action.name);
                ASSERT_TRUE(movement) << name << "_" << action.name;
                std::vector<int> events;
                for (const Puppet::Event& event : movement->events) events.push_back(event.frame);
                EXPECT_EQ(events, action.events) << movement->name;
                // Frames count from 0 to the length, both included: one more where something happens on the last.
                EXPECT_EQ(movement->length, action.length + (!events.empty() && events.back() == action.length)) << movement->name;
            }
        }
}

TEST(Figures, PeopleOutsideTheFights)
{
    for (const char* name : {"actor_1111", "actor_1112", "actor_105_9", "actor_102_9", "actor_112_9", "actor_145_9", "actor_148_9", "actor_165_9"}) {
        const Puppet puppet = load("actor/" + std::string(name) + "/" + name);
        ASSERT_TRUE(puppet.movement(name)) << name;
        EXPECT_TRUE(puppet.movement(name)->loop) << name;
        EXPECT_EQ(puppet.bone("point") >= 0, std::string(name).ends_with("_9")) << name;
    }
}

TEST(Figures, EffectsOfFightsRepeat)
{
    const auto all = numbers("1000 1001 1100-1104 1109-1118 1132 1150-1153 1156 1157 1160-1163 1166 1167 1303-1307 1325 1326 1328-1331 1335 1336 "
                             "1360-1363");
    for (const std::string& id : all) {
        if (id == "1105" || id == "1108") continue;
        const Puppet puppet = load("effs/effs_" + id + "/effs_" + id);
        ASSERT_TRUE(puppet.movement(id)) << id;
        EXPECT_TRUE(puppet.movement(id)->loop) << id << ": fights wait for the end of its loop";
    }
}

TEST(Figures, EffectsOfWindowsAndPlacesPlayTheMovementOfTheirName)
{
    std::ifstream names(SOURCE_DIR "/tests/puppets/names.txt");
    int count = 0;
    for (std::string path; names >> path; ++count) {
        const std::string name = path.ends_with("/lw") ? "LW" : path.substr(path.rfind('/') + 1);
        EXPECT_TRUE(load(path).movement(name)) << path;
    }
    EXPECT_GT(count, 100);
}

TEST(Figures, TablesNameOnlyFightersAndSoundsThatExist)
{
    const std::string res = SOURCE_DIR "/res", tables = res + "/tables/";
    std::set<std::string> missing;
    const auto need = [&](const std::string& file) {
        if (!std::filesystem::exists(file)) missing.insert(file);
    };
    art::eachRow(tables + "ItemData.tsv", [&](const std::string& kind, const art::Row& row) {
        static const std::set<std::string> inDisguise = {"170", "171", "172"};  // fight as others
        if (kind == "HeroData" && !inDisguise.contains(row.at("resAvatar")))
            need(ASSETS_DIR "/res/actor/actor_" + row.at("resAvatar") + "/actor_" + row.at("resAvatar") + ".puppet");
    });
    for (const auto& table : std::filesystem::directory_iterator(tables)) {
        if (table.path().extension() != ".tsv") continue;
        art::eachRow(table.path(), [&](const std::string&, const art::Row& row) {
            for (const char* column : {"resSound", "phrasesSound", "skillSounds"}) {
                const auto cell = row.find(column);
                if (cell == row.end()) continue;
                std::istringstream ids(cell->second);
                for (std::string id; std::getline(ids, id, ',');)
                    if (!id.empty() && id != "0") need(res + "/sound/scores/" + id + ".txt");
            }
        });
    }
    EXPECT_THAT(missing, testing::IsEmpty());
}
