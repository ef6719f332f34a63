#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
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

/// The groups of those that no screen asks, each at the end of its service.
std::string withoutUnasked(std::string text)
{
    for (std::size_t at; (at = text.find("// No screen asks these.")) != text.npos;) text.erase(at, text.find("\n};", at) - at);
    return text;
}

class Services : public ClockTest {};

}  // namespace

/// An action that a screen can ask has a handler.
TEST_F(Services, WhatIsDeclaredGetsAnswered)
{
    std::set<std::string> declared;
    for (const auto& file : std::filesystem::directory_iterator("protocol/services"))
        gather(withoutUnasked(read(file.path())), R"re(Request\{"([\w.]+)"\})re", declared);
    ASSERT_GT(declared.size(), 100);

    server::ServiceTable table;
    for (const auto& serve : server::Service::all()) serve(table);
    std::erase_if(declared, [&](const std::string& action) { return table.serves(action); });
    EXPECT_THAT(declared, testing::IsEmpty()) << "the local server does not answer these: see server/README.md";
}
