#include <cmath>
#include <gtest/gtest.h>

#include "protocol/amf3.h"
#include "protocol/json.h"

using namespace protocol;

namespace {

std::string bytesOf(std::string_view hex)
{
    std::string bytes;
    for (std::size_t place = 0; place < hex.size();) {
        if (hex[place] == ' ') {
            ++place;
            continue;
        }
        bytes.push_back(static_cast<char>(std::stoi(std::string(hex.substr(place, 2)), nullptr, 16)));
        place += 2;
    }
    return bytes;
}

std::string decoded(std::string_view bytes)
{
    auto value = decodeAmf3(bytes);
    return value ? jsonText(*value) : "refused";
}

}  // namespace

TEST(Amf3, ReadsBytesOfThePublishedFormat)
{
    const std::pair<const char*, const char*> cases[] = {
        {"00", "null"},
        {"01", "null"},
        {"03", "true"},
        {"04 05", "5"},
        {"04 81 00", "128"},
        {"04 FF FF FF FF", "-1"},
        {"04 BF FF FF FF", "268435455"},
        {"04 C0 80 80 00", "-268435456"},
        {"05 3F F8 00 00 00 00 00 00", "1.5"},
        {"05 42 00 00 00 00 00 00 00", "8589934592"},
        {"06 07 E5 AE 8B", "\"宋\""},
        {"08 01 42 70 00 00 00 00 00 00", "1099511627776"},
        {"09 07 01 02 01 04 07", "[false,null,7]"},
        {"0A 0B 01 03 78 04 01 01", R"({"x":1})"},
        {"0A 23 05 56 6F 03 61 03 62 04 01 06 00", R"({"_class":"Vo","a":1,"b":"Vo"})"},
        // two of one class; the second names the first one's class and field, the third place the first object itself
        {"09 07 01 0A 13 05 56 6F 03 61 04 01 0A 01 04 02 0A 02", R"([{"_class":"Vo","a":1},{"_class":"Vo","a":2},{"_class":"Vo","a":1}])"},
    };
    for (auto [hex, json] : cases) EXPECT_EQ(decoded(bytesOf(hex)), json) << hex;
}

TEST(Amf3, RefusesWhatIsNoMessage)
{
    const std::pair<const char*, const char*> cases[] = {
        {"nothing", ""},
        {"cut off in a number", "05 3F F8"},
        {"cut off in a text", "06 09 61"},
        {"more than one value", "04 05 04"},
        {"a list longer than the message", "09 FF FF FF FF 01"},
        {"a class with more fields than bytes", "0A FF FF FF F3 03 61"},
        {"a list that holds itself", "09 03 01 09 00"},
        {"a reference to nothing", "0A 02"},
        {"a text that was never there", "06 04"},
        {"a list with named entries", "09 01 03 61 04 01 01"},
        {"XML", "0B 03 61"},
        {"bytes", "0C 03 61"},
        {"a class with a format of its own", "0A 07 03 61 01"},
        {"an unknown kind", "7F"},
    };
    for (auto [what, hex] : cases) EXPECT_EQ(decoded(bytesOf(hex)), "refused") << what;
}

TEST(Amf3, SmallMessagesCannotGrowWithoutBound)
{
    std::string nested;
    for (int depth = 0; depth < 64; ++depth) nested += bytesOf("09 03 01");
    EXPECT_NE(decoded(nested + bytesOf("04 01")), "refused");
    EXPECT_EQ(decoded(bytesOf("09 03 01") + nested + bytesOf("04 01")), "refused");

    // each list names the one before it twice: 2 to the power of 40 values in the end
    std::string doubling = bytesOf("09 53 01 09 03 01 04 01");
    for (char before = 1; before <= 40; ++before) doubling += bytesOf("09 05 01") + '\x09' + char(before * 2) + '\x09' + char(before * 2);
    EXPECT_EQ(decoded(doubling), "refused");

    std::string longText = bytesOf("09 81 49 01 06 80 C0 80 01") + std::string(1 << 20, 'a');  // and a hundred times more by name
    for (int more = 0; more < 99; ++more) longText += bytesOf("06 00");
    EXPECT_EQ(decoded(longText), "refused");
}

TEST(Amf3, EverythingSurvivesARoundTrip)
{
    const Value hero = Record("PlayerHeroVo", {{"name", "宋江"}, {"life", std::int64_t{1} << 52}, {"rate", 0.15}, {"places", List{{}, 3, {}}}});
    const Value values[] = {{}, true, false, "", "long " + std::string(300, 'x'), 0, -1, 268435455, 268435456, -268435456, -268435457, 1.5, -0.0,
        1e300, List{}, List{1, "two", List{3.5, {}}}, hero, Record("", {{"friend", hero}, {"again", hero}}), Record("NewMailNotify", {}),
        List{hero, hero}};
    for (const Value& value : values) {
        auto back = decodeAmf3(encodeAmf3(value));
        ASSERT_TRUE(back) << jsonText(value);
        EXPECT_TRUE(*back == value) << jsonText(value) << " became " << jsonText(*back);
    }
}
