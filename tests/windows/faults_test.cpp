// One run over all samples: each request that a window or one of its buttons sends is refused, cut off, left without an answer, and answered
// when the window has closed. Afterwards the city takes touches, and the same button asks again. Where something is paid or claimed, a second tap
// sends nothing, and when the line ends after the server has acted, nothing is sent again and the window shows what has come of it. Late or
// lost, the player then sees the packs, heroes and money that the server has kept. Where the new player's guide points into the window, it goes
// on after each of these faults, or leaves him alone.
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <regex>

#include "explorer.h"
#include "game/data/DataCache.h"
#include "game/data/GuideTables.h"
#include "manager/PackageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "manager/StarStoneManager.h"
#include "modules/activity/ActivityModule.h"
#include "modules/dailyTask/DailyTaskModule.h"
#include "modules/expedition/ExpeditionFactory.h"
#include "modules/gift/AwardCenterView.h"
#include "modules/guild/GuildModule.h"
#include "modules/hero/HeroModule.h"
#include "modules/pet/PetModule.h"
#include "modules/pet/model/PetModel.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "modules/starStone/StarStoneModule.h"
#include "modules/starStone/model/StarStoneModel.h"
#include "protocol/json.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideNames.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/BusyScene.h"
#include "server/bag.h"
#include "server/guilds.h"
#include "server/store.h"

namespace {

enum class Fault { None, Refused, Cut, Unanswered, Late, Lost };
constexpr const char* faultNames[] = {"answered", "refused", "cut off", "not answered", "answered late", "done without an answer"};

using Way = std::vector<Button>;  // through the windows that ask back

/// Windows that carry out what their opener wants.
const std::set<std::string> askBack{
    "CommonHintWindow", "PackExpandWindow", "BuyAndExchangeWindow", "UsePropWindow", "DecomposeTipsWindow", "AttainPropsWindow"};

/// Of the guide, in the first hour.
constexpr int lastLesson = 5;

/// Their samples look for a thing in some state, and that is another one once this one has been paid for.
const std::set<std::string> otherNextTime{"TreasureStrengthenView"};

/// Rows that ask for a page, and not again while it is open.
const std::set<std::string> lists{"Panel_TuBiao"};

/// As the server keeps them.
struct Guilds {
    static constexpr auto className = "Guilds";
    std::vector<server::Guild> all;
};
BOOST_DESCRIBE_STRUCT(Guilds, (), (all))

class Faults : public Explorer {
protected:
    Faults()
    {
        app.heard = [this](const std::string& action) { meet(action); };
        enter();
    }

    /// What happens to a request on its way.
    void meet(const std::string& action)
    {
        if (action == "player.login" || action == "player.relogin") return;
        asked_.insert(action);
        ++times_[action];
        if (fault_ == Fault::Refused) app.server().command("refuse " + action + " 10006");
        if (fault_ == Fault::Late) app.server().command("delay " + action + " 1");
        if (fault_ == Fault::Cut || fault_ == Fault::Unanswered) app.server().command("delay " + action + " 100000000");
        if (fault_ == Fault::Cut) app.server().command("drop");
        if (fault_ == Fault::Lost) app.server().command("lose " + action);
    }

    /// What the way's last button asks for: it alone meets the fault.
    std::set<std::string> go(const Way& way, Fault fault)
    {
        for (const Button& button : way) {
            if (&button == &way.back()) asked_.clear(), fault_ = fault;
            if (!press(button)) return {};
            if (&button != &way.back()) settle();
        }
        if (fault == Fault::Refused) settle();
        return asked_;
    }

    void reconnect()
    {
        const auto hint = [this] { return app.look("ReconnectHintUI") != nullptr; };
        for (int i = 0; i < 400 && !hint(); ++i) app.frame(fault_ == Fault::Unanswered ? 0.25 : 0.05);
        fault_ = Fault::None;
        if (!hint()) return fail("the player is not asked whether to connect again");
        app.step(0.1);
        app.tap("ReconnectHintUI/Btn_ChongXinLianJie");
        for (int i = 0; i < 500 && !NetStateModel::getInstance().getReconnectState(); ++i) app.frame(0.1);
        settle();
        app.step(1.1);
        if (app.look("ReconnectUI")) fail("the connection does not come back");
    }

    /// Nothing lies over the city any more.
    void checkCity()
    {
        fault_ = Fault::None;
        closeAll();
        std::vector<stage::Widget*> widgets;
        gather(*SceneManager::getCurrentScene(), widgets);
        const auto free = [&] {
            return !BusyScene::shown() && std::ranges::any_of(widgets, [this](const stage::Widget* widget) { return takesTouches(widget); });
        };
        if (!app.until(free, 1)) fail("the city takes no touches");
    }

    void checkOpening(const Sample& sample)
    {
        for (const Fault fault : {Fault::Refused, Fault::Cut, Fault::Unanswered, Fault::Late}) {
            where = fmt::format("{} {} opens, {}", sample.window, sample.values, faultNames[int(fault)]);
            checkCity();
            asked_.clear();
            fault_ = fault;
            sample.open();
            if (fault == Fault::Refused) settle();
            else app.step(0.1);
            if (asked_.empty()) return;
            if (fault == Fault::Cut || fault == Fault::Unanswered) reconnect();
            closeAll();
            settle();
            checkCity();
        }
    }

    void checkWay(const Sample& sample, const Way& way)
    {
        const auto at = [&](Fault fault) {
            where = fmt::format("{} {}: {}, {}", sample.window, sample.values, way.back().name, faultNames[int(fault)]);
            fault_ = Fault::None;
            asked_.clear();
            open(sample);
            opening_ = asked_;
        };
        at(Fault::Refused);
        const std::set<std::string> wanted = go(way, Fault::Refused);
        if (wanted.empty()) return goOn(sample, way);
        ++buttons_;
        const auto again = [&] {
            fault_ = Fault::None;
            app.step(0.3);  // for the next fight hasty taps do not count
            // Closed, a tab that hides its own button, under what it has opened, or a list in which that row is chosen already.
            if (lists.contains(way.front().name) || way.front().name.starts_with("ListView") || !inReach(way.front())) open(sample);
            const auto asks = [&] {  // but not for what the window knows by now
                const std::set<std::string> asked = go(way, Fault::Refused);
                return !asked.empty() && std::ranges::includes(wanted, asked);
            };
            if (asks()) return;
            for (int i = 0; i < 250; ++i) app.frame(0.25);  // who talks has to draw breath
            if (!asks()) fail(fmt::format("the button asks {} no more", *wanted.begin()));
        };
        again();
        for (const Fault fault : {Fault::Cut, Fault::Unanswered}) {
            at(fault);
            go(way, fault);
            reconnect();
            again();
            checkCity();
        }
        at(Fault::Late);
        const std::string before = belongings();
        go(way, Fault::Late);
        app.step(0.1);
        closeAll();
        settle();
        const bool fights = std::ranges::any_of(asked_, [](const std::string& action) { return action.find("ight") != action.npos; });
        const bool pays = belongings() != before && !fights;  // that pays when it is over
        checkCity();
        at(Fault::Refused);
        const std::string twice = tapTwice(way);
        at(Fault::Lost);
        if (checkOnce(sample, way, twice) || !pays) return;
        fault_ = Fault::None;
        enter();  // what can be had once is there for somebody else
        at(Fault::Lost);
        if (!checkOnce(sample, way, twice)) fail("nothing is paid or claimed any more");
    }

    /// What is asked for more than once.
    std::string tapTwice(const Way& way)
    {
        go({way.begin(), way.end() - 1}, Fault::None);
        fault_ = Fault::Refused;
        times_.clear();
        press(way.back());
        press(way.back());
        settle();
        const auto again = std::ranges::find_if(times_, [](const auto& each) { return each.second > 1; });
        return again == times_.end() ? "" : again->first;
    }

    /// The server acts, but the line ends before its answer. False when nothing was paid or claimed.
    bool checkOnce(const Sample& sample, const Way& way, const std::string& twice)
    {
        const std::string before = belongings();
        times_.clear();
        go(way, Fault::Lost);
        app.step(0.1);
        const std::set<std::string> wanted = asked_;
        if (wanted.empty() || ServiceManager::getInstance().connected()) return false;  // refused
        reconnect();
        if (belongings() == before) return false;
        ++purchases_;
        if (!twice.empty()) fail("a second tap sends " + twice + " again");
        const bool asksAnew = opening_.contains(*wanted.begin());  // by the same action that claims
        if (times_[*wanted.begin()] != (asksAnew ? 2 : 1)) fail(*wanted.begin() + " is sent again after the line was cut");
        const std::string shown = textOf(sample.window);
        if (otherNextTime.contains(sample.window)) return checkCity(), true;
        open(sample);
        PlayerAdventureManager::getInstance().reload();
        app.app().events().send(NetStateModel::RECONNECT_SUC_EVENT);  // what the sample made up gives way to what is
        settle();
        app.step(2);  // cards that turn over lie open by then
        if (!shown.empty() && shown != textOf(sample.window))
            fail(fmt::format("shows\n{}\nafter the line was cut, and opened anew\n{}", shown, textOf(sample.window)));
        checkCity();
        return true;
    }

    /// As the server has kept them. The player sees the same.
    std::string belongings()
    {
        const protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
        const std::string owner = "player " + player.id.text();
        const auto kept = [&](const char* name) { return app.server().store().find(owner, name).value_or(protocol::Value{}); };
        const auto packs = protocol::fromValue<server::Packs>(kept("Packs")).packs;
        const auto heroes = protocol::fromValue<protocol::HeroPackVo>(kept("HeroPackVo")).heroVos;
        std::string all = protocol::jsonText(packs) + protocol::jsonText(heroes);
        PackageManager& seen = PackageManager::getInstance();
        PlayerHeroManager& seenHeroes = PlayerHeroManager::getInstance();
        for (const PackPtr& pack : {seen.getPropListData(), seen.getPetPackVo(), seen.getEquipListData(), seen.getEquipDebrisListData(),
                 seenHeroes.getHeroDebrisList(), StarStoneManager::getInstance().getStarStonePack()})
            compare("pack " + std::to_string(pack->type), packs.at(std::size_t(pack->type - 1)).items, pack->items);
        compare("heroes", heroes, seenHeroes.getHeroListWithoutSort()->heroVos);
        const std::string purse = money(protocol::fromValue<protocol::PlayerInfo>(kept("PlayerInfo")));
        if (purse != money(player)) fail(fmt::format("the player sees {}, and the server has kept {}", money(player), purse));
        std::int64_t gold = 0;
        for (const server::Store::Booking& booking : app.server().store().bookings())
            if (booking.player == player.id.text()) gold += booking.gold;
        if (gold != player.gold) fail(fmt::format("the player sees {} gold, and the books say {}", player.gold, gold));
        return all + purse + std::to_string(gold) + buildingsOf(player.guildId);
    }

    /// What his guild has built with its points.
    std::string buildingsOf(const protocol::Id& id)
    {
        const auto kept = app.server().store().find("world", Guilds::className);
        for (const server::Guild& guild : kept ? protocol::fromValue<Guilds>(*kept).all : std::vector<server::Guild>{})
            if (protocol::Id(guild.id) == id) return fmt::format("saloon {}, inn {}, temple {}", guild.saloon, guild.shop, guild.temple);
        return "";
    }

    static std::string money(const protocol::PlayerInfo& player)
    {
        const int stamina = std::max(player.stamina, player.staminaLimit);  // up to there it comes back by itself
        return fmt::format("{} silver, {} spirit, {} jade, {} prestige, {} stars, {} expedition cards, {} stamina, guild {}", player.silver,
            player.spirit, player.jade, player.prestige, player.star, player.expeditionCard, stamina, player.guildId.text());
    }

    /// Names what only one of them has, or has otherwise; the order is the player's.
    template <class Things> void compare(const std::string& place, const Things& kept, const Things& seen)
    {
        std::set<std::string> both[2];
        for (const auto& thing : kept) both[0].insert(protocol::jsonText(thing));
        for (const auto& thing : seen) both[1].insert(protocol::jsonText(thing));
        std::vector<std::string> differ;
        std::ranges::set_symmetric_difference(both[0], both[1], std::back_inserter(differ));
        if (!differ.empty()) fail(fmt::format("{}: the server has kept, or the player sees, alone\n{}", place, fmt::join(differ, "\n")));
    }

    /// Without the times that pass by.
    std::string textOf(const std::string& window)
    {
        static const std::regex clock(R"(\d+:\d\d(:\d\d)?|\d+小时\d+分钟\d+秒)");
        return app.look(window) ? std::regex_replace(app.textOf(window), clock, "") : "";
    }

    /// Through a window that asks back.
    void goOn(const Sample& sample, const Way& way)
    {
        if (way.size() > 2) return;
        for (const std::string& next : askBack) {
            if (next == way.back().window || !app.look(next)) continue;
            for (const Button& button : buttonsOf(next)) {
                Way further = way;
                further.push_back(button);
                checkWay(sample, further);
            }
        }
    }

    // ------------------------------------------------------------ while the guide points into the window

    /// Every step of the first hour that leads there.
    void checkGuided(const Sample& sample)
    {
        fault_ = Fault::None;
        open(sample);
        const auto window = GuideViewManager::getInstance().getTopWindowId();
        const bool city = window == GuideParamsData::mainView::windowId;
        if (!window || (city && sample.window != "MainView3")) return;
        const int before = logins();
        for (const GuideStepData& step : DataCache::getDataList<GuideStepData>())
            if (step.group() <= lastLesson && GuideNames::window(step.windowId) == window && !steps_.contains(step.id)) checkStep(sample, step);
        if (logins() > before) likeness = "rich", enter();
    }

    /// As one who has come as far as that lesson.
    void enterFor(const GuideGroupData& lesson)
    {
        constexpr int levelOfVictory = 7;
        likeness = "new", enter();
        app.server().command(fmt::format("reach {}", lesson.forLevel ? lesson.id + 1 : 11));
        app.server().command(fmt::format("set level {}", lesson.forLevel ? lesson.forLevel : levelOfVictory));
        settle();
        closeAll();  // what tells of the new level
    }

    void checkStep(const Sample& sample, const GuideStepData& step)
    {
        for (const Fault fault : {Fault::Refused, Fault::Cut, Fault::Unanswered, Fault::Late, Fault::Lost}) {
            where = fmt::format("{} {}, led there by step {}, {}", sample.window, sample.values, step.id, faultNames[int(fault)]);
            const GuideGroupData& lesson = *DataCache::getGuideGroupData(step.group());
            enterFor(lesson);
            GuideController::startPlay(lesson, step.step());
            sample.open();
            settle();
            app.step(0.6);  // he walks to people
            if (GuideController::getCurrentStep() != &step || !told()) return;
            steps_.insert(step.id);
            asked_.clear();
            fault_ = fault;
            touch(*told());
            app.step(0.1);
            const bool asks = !asked_.empty(), silent = fault == Fault::Cut || fault == Fault::Unanswered;
            if (!silent) settle();
            if (asks && (silent || !ServiceManager::getInstance().connected())) reconnect();
            fault_ = Fault::None;
            settle();
            checkGoesOn();
            if (!asks) return;
        }
    }

    /// Nobody is held to what does nothing.
    void checkGoesOn()
    {
        const GuideStepData* before = nullptr;
        for (int taps = 0; taps < 3 && told(); ++taps) {
            if (std::exchange(before, GuideController::getCurrentStep()) != GuideController::getCurrentStep()) taps = 0;
            app.frame(before->delay);
            touch(*told());
            settle();
        }
        if (told()) return fail(fmt::format("the guide holds him at step {}", before->id));
        const auto free = [this] {
            if (told() || app.look("talkView") || SceneManager::getCurrentSceneName() != "MainView3") return true;  // the story goes on
            std::vector<stage::Widget*> widgets;
            gather(*app.app().scene(), widgets);
            return std::ranges::any_of(widgets, [this](const stage::Widget* each) { return takesTouches(each); });
        };
        if (!app.until(free, 20)) fail("nothing takes his touches");
    }

    /// Where he is to tap now, if anywhere.
    std::optional<stage::Vec2> told()
    {
        if (const stage::Node* notice = app.look("guideNotice")) return notice->boxInScene().centre();
        const auto target = GuideMaskLayer::getInstance().pointedAt();
        return target ? std::optional(target->centre()) : std::nullopt;
    }
    void touch(stage::Vec2 at)
    {
        app.app().touches().begin(*app.app().scene(), 1, at);
        app.app().touches().end(1, at);
    }

    int buttons_ = 0, purchases_ = 0;  // that ask the server; that pay or claim
    std::set<int> steps_;              // of the guide

private:
    Fault fault_ = Fault::None;
    std::set<std::string> asked_, opening_;  // lately; by the window itself
    std::map<std::string, int> times_;
};

TEST_P(Faults, LockNobodyOut)
{
    for (const Sample& sample : samples()) {
        checkOpening(sample);
        open(sample);
        for (const Button& button : buttonsOf(sample.window)) checkWay(sample, {button});
        checkGuided(sample);
    }
    if (GetParam() == 0) checkGuided({"MainView3", "", [] {}});
    fmt::print("{} buttons ask the server, {} of them for what is paid or claimed; the guide leads there by its steps {}\n", buttons_, purchases_,
        fmt::join(steps_, " "));
}

INSTANTIATE_TEST_SUITE_P(, Faults, testing::Range(0, Explorer::parts));

/// What whoever is rich has long had, or has for one button only.
struct Chance {
    const char* likeness;
    Sample sample;
    Way way;
};

struct RareFaults : Faults {
    RareFaults() { app.server().command("clock Fri 12:00"); }  // a meal is served

    /// Each player has another name for his guild. Once he is in one, there is no such window.
    void nameGuild()
    {
        GuildModule::openGuildView();
        settle();
        if (!app.look("GuildApplyView")) return;
        app.tap("GuildApplyView/btn_chuangjianshanzhai");
        app.type("GuildCreateView/text_shanzhaimingchen", fmt::format("水泊{}", logins()));
    }

    /// Whatever he learns, he has not come to his end.
    protocol::PlayerHeroPtr learner()
    {
        if (PackageManager::getInstance().getPropsNum(1003) < 1000)
            for (const char* gift : {"give 1003 9000", "give 3613 90", "give 3614 90"}) app.server().command(gift);
        settle();
        const auto heroes = PlayerHeroManager::getInstance().getHeroList();
        return *std::ranges::find(heroes->heroVos, 416, &protocol::PlayerHeroVo::heroId);
    }

    const std::vector<Chance> chances{
        {"new",
            {"ActivityView", "plan for sale",
                [this] {
                    app.server().command("set gold 1000");
                    ActivityModule::openView(2);
                }},
            {{"ActivityView", "Btn_GouMai"}}},
        {"new", {"ActivityView", "cake", [] { ActivityModule::openView(ActivityModule::KEY_EAT_SESAME_SEED_CAKE); }}, {{"ActivityView", "Btn_Chi"}}},
        {"new", {"MainView3", "online gift", [] {}}, {{"MainView3", "btn_zaixianlingqu_nor"}, {"AttainPropsWindow", "Btn_QueDing"}}},
        {"rich", {"DailyTaskView", "last chest", DailyTaskModule::openDailyTaskView},
            {{"DailyTaskView", "btn_nothing", 2}, {"AttainPropsWindow", "Btn_QueDing"}}},
        {"rich", {"AwardCenterView", "one award", AwardCenterView::open}, {{"AwardCenterView", "Btn_LingQu", 1}}},
        {"middle", {"GuildCreateView", "for gold", [this] { nameGuild(); }}, {{"GuildCreateView", "btn_yuanbaichuangjian"}}},
        {"middle", {"GuildCreateView", "for silver", [this] { nameGuild(); }}, {{"GuildCreateView", "btn_yinbichuangjian"}}},
        {"rich", {"GuildView", "building", GuildModule::openGuildView}, {{"GuildView", "btn_kezhanshengji"}, {"CommonHintWindow", "Button_QueDing"}}},
        {"rich",
            {"PosthouseView", "today's offers",
                [this] {
                    if (PlayerManager::getInstance().getPlayerInfo()->expeditionCard < 500) app.server().command("set expeditionCard 1000");
                    ExpeditionFactory::openExpeditionView();
                    settle();
                    app.tap("ExpeditionView/Btn_DuiHuan");
                }},
            {{"PosthouseView", "Btn_duihuan"}}},
        {"middle", {"HeroUpgradeView", "with heroes", [this] { HeroModule::openUpgrade(learner()); }},
            {{"HeroUpgradeView", "btn_zidongqianghua"}, {"HeroUpgradeView", "btn_shengji"}}},
        {"middle", {"HeroUpgradeView", "with star soul", [this] { HeroModule::openUpgrade(learner()); }, "btn_xinghun"},
            {{"HeroUpgradeView", "btn_yiji"}}},
        {"middle", {"JinJieView", "with all it takes", [this] { HeroModule::openAdvance(learner()); }}, {{"JinJieView", "btn_chongzhu"}}},
        {"rich",
            {"StarStoneUpgradeView", "the best",
                [] { StarStoneModule::openStarStoneUpgradeView(StarStoneModel::getInstance().getUpgradeMaterilVo().back()); }},
            {{"StarStoneUpgradeView", "Ic_Icon"}, {"StarStoneUpgradeView", "Btn_ShengJi"}}},
        {"middle",
            {"PetStrengthenView", "with food",
                [this] {
                    app.server().command("give 3615 6");
                    settle();
                    PetModule::openPetStrengthenView(PetModel::getSelectPet(6).front());
                }},
            {{"PetStrengthenView", "btn_zidong"}, {"PetStrengthenView", "btn_shengji"}}},
    };
};

TEST_P(RareFaults, LockNobodyOut)
{
    for (std::size_t i = std::size_t(GetParam()); i < chances.size(); i += parts) {
        const Chance& chance = chances[i];
        likeness = chance.likeness, enter();
        const int before = purchases_;
        checkWay(chance.sample, chance.way);
        EXPECT_EQ(purchases_, before + 1) << chance.sample.window << " " << chance.sample.values;
    }
}

INSTANTIATE_TEST_SUITE_P(, RareFaults, testing::Range(0, Explorer::parts));

}  // namespace
