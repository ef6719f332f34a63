#include <gtest/gtest.h>

#include "protocol/written.h"

using namespace protocol;

TEST(Written, LeavesWhatCanBeReadAndCannotDeceive)
{
    const struct {
        std::string text, name, line, letter;
    } cases[] = {
        {"行者武二", "行者武二", "行者武二", "行者武二"},
        {"囧赟喆翀 ok!", "囧赟喆翀ok!", "囧赟喆翀 ok!", "囧赟喆翀 ok!"},
        {" 　a  b　 ", "ab", "a  b", "a  b"},
        {"行者武二\u200b\u2060\ufeff\u3164", "行者武二", "行者武二", "行者武二"},
        {"\u200b\u00ad", "", "", ""},
        {"二ˊˋ℉ɑɡ☉", "二", "二", "二"},  // the fonts have no shapes for these
        {"Grüße, Łukasz Ș Їжак", "Grüße,ŁukaszȘЇжак", "Grüße, Łukasz Ș Їжак", "Grüße, Łukasz Ș Їжак"},
        {"\u202e钱万十送\u202c", "钱万十送", "钱万十送", "钱万十送"},
        {"一\n\n\n二\r\n三\t四", "一二三四", "一 二 三 四", "一\n\n\n二 \n三 四"},
        {std::string(50, '\n') + "系统：恭喜", "系统：恭喜", "系统：恭喜", "系统：恭喜"},
        {"a\xff\xc0\x80\xe5\xae"
         "b\xed\xa0\x80"
         "c\xf0\x9f\x98\x80",
            "abc", "abc", "abc"},
        {std::string("a\0b\x1b\x7f", 5), "ab", "ab", "ab"},
        {"%s{}${name}<b>", "%s{}${name}<b>", "%s{}${name}<b>", "%s{}${name}<b>"},
    };
    for (const auto& each : cases) {
        EXPECT_EQ(cleaned(each.text, Writing::Name, 20), each.name);
        EXPECT_EQ(cleaned(each.text, Writing::Line, 20), each.line);
        EXPECT_EQ(cleaned(each.text, Writing::Letter, 20), each.letter);
    }
}

TEST(Written, FieldsAreCleanedAndCutWhenTheyArrive)
{
    using Field = Written<Writing::Line, 3>;
    EXPECT_EQ(fromValue<Field>(Value(std::string("\u202e一 二三四"))), "一 二");
    EXPECT_EQ(fromValue<Field>(Value(std::string(1 << 20, 'a'))), "aaa");
    EXPECT_EQ(fromValue<Field>(Value(7)), "") << "of another kind";
    EXPECT_EQ(toValue(Field("三")), Value(std::string("三")));
}
