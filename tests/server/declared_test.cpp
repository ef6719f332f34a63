#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <set>
#include <sstream>

#include "protocol/services/hero.h"
#include "server/service_table.h"
#include "test_client.h"

namespace {

std::string read(const std::filesystem::path& file)
{
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

void gather(const std::string& text, const std::string& pattern, std::set<std::string>& names)
{
    const std::regex regex(pattern);
    for (std::sregex_iterator at(text.begin(), text.end(), regex), end; at != end; ++at) names.insert((*at)[1]);
}

class Services : public ClockTest {};

}  // namespace

/// An action that a screen can ask has a handler.
TEST_F(Services, WhatIsDeclaredGetsAnswered)
{
    std::set<std::string> declared, toCome;
    for (const auto& file : std::filesystem::directory_iterator("protocol/services")) {
        const std::string text = read(file.path());
        gather(text.substr(0, text.find("// No screen asks these.")), R"re(Request\{"([\w.]+)"\})re", declared);
    }
    ASSERT_GT(declared.size(), 100);
    gather(read("tests/server/actions_to_come.txt"), R"(([\w.]+))", toCome);

    server::ServiceTable table;
    for (const auto& serve : server::Service::all()) serve(table);
    std::erase_if(declared, [&](const std::string& action) { return table.serves(action) || toCome.contains(action); });
    EXPECT_THAT(declared, testing::IsEmpty()) << "the local server does not answer these: see server/README.md";
}
