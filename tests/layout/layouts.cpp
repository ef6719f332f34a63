#include <fstream>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <iterator>

#include "art/layout/lint.h"
#include "art/layout/names.h"
#include "art/shape.h"

namespace {

using testing::IsEmpty;

const tool::Folder& shipped()
{
    static const tool::Folder folder = [] {
        art::loadShapes(SOURCE_DIR "/res/art/shapes.txt");
        return tool::Folder(SOURCE_DIR "/res/layouts");
    }();
    return folder;
}

class Layouts : public testing::TestWithParam<std::string> {};

TEST_P(Layouts, LookRightWithTheLongestTexts) { EXPECT_THAT(tool::lint(shipped(), GetParam()), IsEmpty()); }

TEST_P(Layouts, HaveEveryWidgetThatTheCodeLooksUp)
{
    std::ifstream in(SOURCE_DIR "/res/layouts/names.md");
    const std::string list(std::istreambuf_iterator<char>(in), {});
    EXPECT_THAT(tool::missingNames(shipped(), list, GetParam()), IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(All, Layouts, testing::ValuesIn(shipped().names()), [](const auto& test) { return test.param; });

}  // namespace
