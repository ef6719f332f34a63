#include <gtest/gtest.h>

#include "protocol/frame.h"

using namespace protocol;

TEST(Frame, FramesArriveWholeHoweverTheLineCutsThem)
{
    const std::string sent =
        frameBytes(FrameKind::queryServices, "") + frameBytes(FrameKind::request, std::string(300, 'a')) + frameBytes(FrameKind::clientAlive, "");
    for (std::size_t piece : {std::size_t{1}, std::size_t{7}, sent.size()}) {
        FrameReader reader;
        std::string got;
        for (std::size_t start = 0; start < sent.size(); start += piece) {
            reader.add(std::string_view(sent).substr(start, piece));
            while (auto frame = reader.next()) got += frameBytes(frame->kind, frame->body);
        }
        EXPECT_EQ(got, sent) << piece;
        EXPECT_FALSE(reader.broken());
    }
}

TEST(Frame, ALineThatMakesNoSenseIsBrokenForGood)
{
    using namespace std::string_literals;
    for (const std::string& bytes : {"\x00\x40\x00\x01\x03"s, "\xff\xff\xff\xff\x03"s, "\x00\x00\x00\x00\x05"s, "GET / HTTP/1.1"s}) {
        FrameReader reader;
        reader.add(bytes);
        EXPECT_FALSE(reader.next());
        EXPECT_TRUE(reader.broken());
        reader.add(frameBytes(FrameKind::clientAlive, ""));
        EXPECT_FALSE(reader.next());
    }
}
