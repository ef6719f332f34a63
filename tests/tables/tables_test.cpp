#include "game/data/DataCache.h"
#include "tests/tables/check/check.h"

#include <gmock/gmock.h>

#include <fstream>
#include <iterator>

static std::optional<std::string> shipped(const std::string& table)
{
    std::ifstream file(SOURCE_DIR "/res/tables/" + table + ".tsv");
    if (!file) return std::nullopt;
    return std::string(std::istreambuf_iterator<char>(file), {});
}

TEST(Tables, everyRowIsReadableAndEveryReferenceExists) { EXPECT_THAT(checkTables(shipped), testing::IsEmpty()); }
