// A new player who does what the finger says, and reads what is said.
#pragma once
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <set>

#include "game/base/GameScreen.h"
#include "game/data/AdventureTables.h"
#include "game/data/DataCache.h"
#include "game/data/GuideTables.h"
#include "manager/FightEntryManager.h"
#include "manager/PlayerAdventureManager.h"
#include "manager/PlayerManager.h"
#include "modules/gift/GiftModule.h"
#include "modules/pve/PVEManager.h"
#include "modules/pve/ScenarioManager.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/services/hero.h"
#include "protocol/services/player.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/SceneManager.h"
#include "stage/devices.h"
#include "test_app.h"

class Follower : public testing::Test {
protected:
    static constexpr int lastGroup = 6;  // of the first hour
    static constexpr int lastOfFirstChapter = 6;

    explicit Follower(Shape shape = {}) : app(shape) {}

    /// He has won the dream and is at level 2.
    void begin(const std::string& name)
    {
        app.login(name, "new");
        app.wait("MainView3");
        for (const char* command : {"reach 2", "set scenarioId 102101", "set level 2"}) app.server().command(command);
        app.step(0.2);
        enter(name);
    }
    void enter(const std::string& name)
    {
        app.login(name, "new");
        app.wait("MainView3", 20);
    }

    /// He has just reached its level, or won its section.
    void beginLesson(int group)
    {
        begin("林冲");
        app.step(0.5);
        const auto lesson = DataCache::getGuideGroupData(group);
        const int section = lesson->forSectionId, usual = section > lastOfFirstChapter ? 9 : 5;
        app.server().command(fmt::format("reach {}", section ? DataCache::getSectionData(section)->nextId : group + 1));
        app.server().command(fmt::format("set level {}", lesson->forLevel ? lesson->forLevel : usual));
        if (section > lastOfFirstChapter)  // what he has found until then
            for (const char* line : {"give 346 1", "as 林冲 formation.autoLineup", "give 415 1", "as 林冲 formation.autoLineup", "give 214 1",
                     "give 2110 1", "as 林冲 formation.equipOneKey 1", "give 1003 60", "set spirit 2000", "set gold 300"})
                app.server().command(line);
        app.server().command(fmt::format("set guideId \"{}\"", group == 1 ? "" : fmt::format("{}_{}", group - 1, lastStepOf(group - 1) % 100)));
        app.app().devices().preferences->setText("lastWinSection", "6");
        enter("林冲");
        if (lesson->windowId == "sceneryView") PVEManager::openScenery(1);
        ASSERT_TRUE(app.until(GuideController::isPlaying));
    }
    /// That shows him something.
    static int lastShownOf(int group)
    {
        int last = lastStepOf(group);
        while (DataCache::getGuideStepData(last)->type == "GOTO_MAINCITY") --last;
        return last;
    }
    static int lastStepOf(int group)
    {
        int last = group * 100;
        while (DataCache::getGuideStepData(last + 1)) ++last;
        return last;
    }

    static int step()
    {
        const GuideStepData* step = GuideController::getCurrentStep();
        return step ? step->id : 0;
    }
    static bool over()
    {
        const auto group = GuiderManager::getInstance().getCurrentGroup();
        return !group || group->id > lastGroup;
    }

    void touch(stage::Vec2 at)
    {
        app.app().touches().begin(*app.app().scene(), 1, at);
        app.app().touches().end(1, at);
        app.frame();
    }

    /// One tap where he is told, or a frame's patience. False while he is told nothing.
    bool follow()
    {
        for (const char* reading : {"ReconnectHintUI/Btn_ChongXinLianJie", "CommonHintWindow/Button_QueDing", "talkView", "guideNotice",
                 "JinJieSuccesView", "HeroFightUpgradeView/Btn_QueDing", "GodsGiftView/Btn_QueDing", "NormalFightWinResultView/Btn_QueDing",
                 "NormalFightLoseResultView/Btn_QueDing"})
            if (const stage::Node* node = app.look(reading)) return touch(node->boxInScene().centre()), true;
        const auto target = GuideMaskLayer::getInstance().pointedAt();
        if (app.look("EquipStrengthenView/btn_tingzhi")) {  // the steps play by themselves
            EXPECT_FALSE(target) << "the guide asks him to stop them";
            return app.frame(), true;
        }
        if (target) touch(target->centre());
        else app.frame();
        return target.has_value();
    }

    /// Left alone, he plays on: he takes the gift before him, closes whatever is open, makes the best of what he has, and fights in the story.
    virtual void playOn()
    {
        ++alone;
        lost += GuideController::isPlaying();
        if (auto* gift = dynamic_cast<stage::Widget*>(app.look("LevelGiftView/Btn_LingQu")); gift && gift->enabled())
            return touch(gift->boxInScene().centre());
        if (SceneManager::uiCount() > 0) return SceneManager::removeAllUI();
        if (std::exchange(lookForGifts_, !lookForGifts_)) return GiftModule::openLevelGift();
        const auto never = [](const protocol::AppException*) {};
        ServiceAction::makeRequest(protocol::FormationService::autoLineupRequest(), {}, never);
        ServiceAction::makeRequest(protocol::FormationService::equipOneKeyRequest(1), {}, never);
        if (const int next = nextSection()) fight(next);
    }
    /// That he has not won; 0 when there is none.
    static int nextSection()
    {
        for (const auto& chapter : PlayerAdventureManager::getInstance().getPlayerAdventureVo()->chapters)
            for (const auto& section : chapter->sections)
                if (section->star == 0) return section->sectionDataId;
        return 0;
    }
    static void fight(int section)
    {
        ScenarioManager& scenes = ScenarioManager::getInstance();
        if (scenes.checkNeedScenario(section)) scenes.playerScenario(section);
        else FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_NORMAL, section);
    }

    /// Until it holds. Fails when nothing new happens for a long time.
    void followUntil(const std::function<bool()>& holds)
    {
        int idle = 0;
        for (int i = 0; i < 60'000 && !holds(); ++i) {
            idle = follow() || SceneManager::getCurrentSceneName() != "MainView3" ? 0 : idle + 1;
            if (idle % 60 == 59) playOn();
            if (idle > 600) break;
        }
        if (!holds()) app.show("stuck");
        ASSERT_TRUE(holds()) << "stuck at step " << step() << ", level " << PlayerManager::getInstance().getPlayerInfo()->level << ", in "
                             << SceneManager::getCurrentSceneName();
    }

    /// Wherever he is shown something new, and over each victory, he is gone, and comes back: at once, after somebody else has played
    /// here, or to a server that was killed. Returns the steps that he has seen.
    std::set<int> leaveAtEachStep(const std::function<bool()>& ends)
    {
        std::set<int> seen, victories;
        while (!HasFatalFailure()) {
            const auto shown = [&] {
                return step() && !seen.contains(step()) && (GuideMaskLayer::getInstance().pointedAt() || app.look("guideNotice"));
            };
            const auto won = [&] { return app.look("NormalFightWinResultView") && !victories.contains(lastWon()); };
            followUntil([&] { return ends() || shown() || won(); });
            if (ends()) break;
            if (won()) victories.insert(lastWon());
            else seen.insert(step());
            app.step(0.3);
            SCOPED_TRACE(fmt::format("left at step {}, after section {}", step(), lastWon()));
            const auto times = seen.size() + victories.size();
            if (times % 3 == 1) app.login("middle"), app.wait("MainView3", 20);
            if (times % 3 == 2) app.restart(), app.wait("LoginView", 20);
            enter("林冲");
        }
        return seen;
    }
    int lastWon() { return std::atoi(app.app().devices().preferences->getText("lastWinSection").c_str()); }

    TestApp app;
    int alone = 0;  // how often he had to
    int lost = 0;   // in the middle of a lesson

private:
    bool lookForGifts_ = true;
};
