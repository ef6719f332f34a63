#include "protocol/game_model_const.h"
#include "protocol/services/adventure.h"
#include "tests/fight/referee.h"
#include "tests/server/test_client.h"

using namespace protocol;
using Fights = FightService;

class FightOnTheWire : public ServerTest {
protected:
    FightOnTheWire() { client.login(server.loginToken("somebody", "rich")); }

    TestClient client{server};
};

TEST_F(FightOnTheWire, AStoryFightIsPlayedRoundByRound)
{
    FightVo fight = client.ask(AdventureService::fightRequest(1, 1));
    EXPECT_EQ(fight.mode, GameModelConst::FightVo_MODE_NORMAL);
    EXPECT_TRUE(fight.skippable);
    Referee referee;
    referee.hear(fight.instructions);
    while (!referee.winCamp && !HasFailure()) referee.hear(client.ask(Fights::nextRoundRequest()).instructions);
    EXPECT_EQ(referee.winCamp, 0);
}
