#include <gtest/gtest.h>

#include "game/base/GameScreen.h"
#include "libs/Array.h"
#include "utils/CommonUtils.h"
#include "utils/DateUtils.h"
#include "utils/NumberUtils.h"
#include "utils/TextFieldUtils.h"
#include "utils/Utf8Utils.h"

TEST(GameScreen, MeasuresEveryShapeOfDisplay)
{
    struct Case {
        stage::Size design;
        double sceneWidth, offX, scale, gameHeight, uiHeight, step;
    };
    for (const Case& c : {Case{{960, 640}, 960, 0, 1, 640, 640, 1}, Case{{1136, 640}, 1136, 88, 1, 640, 640, 1},
             Case{{2560.0 / 3, 640}, 2560.0 / 3, -160.0 / 3, 8.0 / 9, 720, 5120.0 / 9, 0.8}, Case{{640, 960}, 960, 0, 1, 640, 640, 1},
             Case{{720, 640}, 720, -120, 0.75, 640 / 0.75, 480, 0.75}}) {
        GameScreen::init(c.design);
        EXPECT_NEAR(GameScreen::SCENE_WIDTH, c.sceneWidth, 1e-9);
        EXPECT_NEAR(GameScreen::offX, c.offX, 1e-9);
        EXPECT_NEAR(GameScreen::UI_SCALE, c.scale, 1e-9);
        EXPECT_NEAR(GameScreen::GAME_HEIGHT, c.gameHeight, 1e-9);
        EXPECT_NEAR(GameScreen::UI_H, c.uiHeight, 1e-9);
        EXPECT_NEAR(GameScreen::STEP_SCALE, c.step, 1e-9);
    }
}

TEST(DateUtils, WritesDurations)
{
    EXPECT_EQ(DateUtils::getTimeString(3'725'000, true), "01:02:05");
    EXPECT_EQ(DateUtils::getTimeString(3'725'000), "62:05");
    EXPECT_EQ(DateUtils::getTimeString(59'999), "00:59");
    EXPECT_EQ(DateUtils::getTimeString(-1, true), "00:00:00");
    EXPECT_EQ(DateUtils::getTimeString(0), "00:00");
    EXPECT_EQ(DateUtils::getTimeStringBySecond(3725), "1小时2分钟5秒");
    EXPECT_EQ(DateUtils::getLastTimeStringBySecond(360'000), "100:00:00");
}

TEST(DateUtils, WritesDates)
{
    using Mode = DateUtils::Mode;
    const stage::DateTime date{2026, 3, 3, 8, 5, 9};
    EXPECT_EQ(DateUtils::getFormatedTimeByDate(date, Mode::DateTime), "2026-03-03 08:05:09");
    EXPECT_EQ(DateUtils::getFormatedTimeByDate(date, Mode::ChineseDateTime), "2026年03月03日 08:05:09");
    EXPECT_EQ(DateUtils::getFormatedTimeByDate(date, Mode::DateMinutes), "2026-03-03 08:05");
    EXPECT_EQ(DateUtils::getFormatedTimeByDate(date, Mode::ChineseDate), "2026年03月03日 ");
    EXPECT_EQ(DateUtils::getFormatedTimeByDate({}, Mode::Date), "-:-:-");
    EXPECT_EQ(DateUtils::getFormatedTimeByDate(date, Mode(8)), "unknown time format mode");
}

TEST(Utf8Utils, CountsCharacters)
{
    EXPECT_EQ(Utf8Utils::utf8len("梁山泊"), 3u);
    EXPECT_EQ(Utf8Utils::utf8len("a𠮷b"), 3u);
    EXPECT_EQ(Utf8Utils::utf8sub("梁山泊", 0, 2), "梁山");
    EXPECT_EQ(Utf8Utils::utf8sub("梁山泊", 2, 5), "山泊");
    EXPECT_EQ(Utf8Utils::utf8sub("梁山泊", 4, 1), "");
    EXPECT_EQ(Utf8Utils::utf8sub("梁山泊", 1, 0), "");
    EXPECT_EQ(TextFieldUtils::getErectionString("宋江"), "宋\n江\n");
}

TEST(NumberUtils, CutsWithoutRounding)
{
    EXPECT_EQ(NumberUtils::toFixed(12.3456, 2), 12.34);
    EXPECT_EQ(NumberUtils::toFixed(0.4567, 2), 0.45);
    EXPECT_EQ(NumberUtils::toFixed(0.29, 2), 0.29);
    EXPECT_EQ(NumberUtils::toFixed(7.9, 0), 7);
    EXPECT_EQ(NumberUtils::toFixed(0.000012, 2), 0);
    EXPECT_EQ(NumberUtils::toFixed(1500, 1), 1500);
}

TEST(Lists, AreCutIntoPiecesAndRows)
{
    EXPECT_EQ(CommonUtils::string_split(",a,,b", ','), (std::vector<std::string>{"", "a", "", "b"}));
    EXPECT_EQ(CommonUtils::string_split("", '|'), std::vector<std::string>{""});
    EXPECT_EQ(Array::toArray(std::vector{1, 2, 3, 4, 5, 6, 7}, 3), (std::vector<std::vector<int>>{{1, 2, 3}, {4, 5, 6}, {7}}));
    EXPECT_EQ(Array::toArray(std::vector{1, 2, 3, 4}, 2).size(), 2u);
}
