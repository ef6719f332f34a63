#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>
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

}  // namespace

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

TEST(Figures, TablesNameOnlySoundsThatExist)
{
    const std::string res = SOURCE_DIR "/res", tables = res + "/tables/";
    std::set<std::string> missing;
    for (const auto& table : std::filesystem::directory_iterator(tables)) {
        if (table.path().extension() != ".tsv") continue;
        art::eachRow(table.path(), [&](const std::string&, const art::Row& row) {
            for (const char* column : {"resSound", "phrasesSound", "skillSounds"}) {
                const auto cell = row.find(column);
                if (cell == row.end()) continue;
                std::istringstream ids(cell->second);
                for (std::string id; std::getline(ids, id, ',');)
                    if (!id.empty() && id != "0" && !std::filesystem::exists(res + "/sound/scores/" + id + ".txt")) missing.insert(id);
            }
        });
    }
    EXPECT_THAT(missing, testing::IsEmpty());
}
