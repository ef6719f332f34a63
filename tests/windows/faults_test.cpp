// One run over all samples: each request that a window or one of its buttons sends is refused, cut off, left without an answer, and answered
// when the window has closed. Afterwards the city takes touches, and the same button asks again. Where something is paid or claimed, a second tap
// sends nothing, and when the line ends after the server has acted, nothing is sent again and the window shows what has come of it. Where the new
// player's guide points into the window, it goes on after each of these faults, or leaves him alone.
#include <fmt/format.h>
#include <regex>

#include "explorer.h"
#include "game/data/DataCache.h"
#include "manager/PlayerManager.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "modules/talkScene/talkView.h"
#include "protocol/json.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideNames.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/BusyScene.h"
#include "server/store.h"

namespace {

enum class Fault { None, Refused, Cut, Unanswered, Late, Lost };
constexpr const char* faultNames[] = {"answered", "refused", "cut off", "not answered", "answered late", "done without an answer"};

using Way = std::vector<Button>;  // through the windows that ask back

/// Windows that carry out what their opener wants.
const std::set<std::string> askBack{"CommonHintWindow", "PackExpandWindow", "BuyAndExchangeWindow", "UsePropWindow", "DecomposeTipsWindow"};

/// Their samples look for a thing in some state, and that is another one once this one has been paid for.
const std::set<std::string> otherNextTime{"TreasureStrengthenView"};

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

    /// What the way asks for.
    std::set<std::string> go(const Way& way, Fault fault)
    {
        asked_.clear();
        fault_ = fault;
        for (const Button& button : way) {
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
        for (const Fault fault : {Fault::Refused, Fault::Cut, Fault::Late}) {
            where = fmt::format("{} {} opens, {}", sample.window, sample.values, faultNames[int(fault)]);
            checkCity();
            asked_.clear();
            fault_ = fault;
            sample.open();
            if (fault == Fault::Refused) settle();
            else app.step(0.1);
            if (asked_.empty()) return;
            if (fault == Fault::Cut) reconnect();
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
            open(sample);
        };
        at(Fault::Refused);
        const std::set<std::string> wanted = go(way, Fault::Refused);
        if (wanted.empty()) return goOn(sample, way);
        ++buttons_;
        const auto again = [&] {
            fault_ = Fault::None;
            app.step(0.3);  // for the next fight hasty taps do not count
            // Closed, a tab that hides its own button, under what it has opened, or a list in which that row is chosen already.
            if (way.front().name.starts_with("ListView") || !inReach(way.front())) open(sample);
            if (go(way, Fault::Refused) == wanted) return;
            for (int i = 0; i < 250; ++i) app.frame(0.25);  // who talks has to draw breath
            if (go(way, Fault::Refused) != wanted) fail(fmt::format("the button asks {} no more", *wanted.begin()));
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
        go(way, Fault::Late);
        app.step(0.1);
        closeAll();
        settle();
        checkCity();
        at(Fault::Refused);
        const std::string twice = tapTwice(way);
        at(Fault::Lost);
        checkOnce(sample, way, twice);
    }

    /// What is asked for more than once.
    std::string tapTwice(const Way& way)
    {
        go({way.begin(), way.end() - 1}, Fault::Refused);
        times_.clear();
        press(way.back());
        press(way.back());
        settle();
        const auto again = std::ranges::find_if(times_, [](const auto& each) { return each.second > 1; });
        return again == times_.end() ? "" : again->first;
    }

    /// The server acts, but the line ends before its answer.
    void checkOnce(const Sample& sample, const Way& way, const std::string& twice)
    {
        const std::string before = belongings();
        times_.clear();
        go(way, Fault::Lost);
        app.step(0.1);
        const std::set<std::string> wanted = asked_;
        if (wanted.empty() || ServiceManager::getInstance().connected()) return;  // refused
        reconnect();
        if (belongings() == before) return;
        ++purchases_;
        if (!twice.empty()) fail("a second tap sends " + twice + " again");
        if (times_[*wanted.begin()] != 1) fail(*wanted.begin() + " is sent again after the line was cut");
        const std::string shown = textOf(sample.window);
        if (otherNextTime.contains(sample.window)) return checkCity();
        open(sample);
        app.app().events().send(NetStateModel::RECONNECT_SUC_EVENT);  // what the sample made up gives way to what is
        settle();
        if (!shown.empty() && shown != textOf(sample.window))
            fail(fmt::format("shows\n{}\nafter the line was cut, and opened anew\n{}", shown, textOf(sample.window)));
        checkCity();
    }

    /// As the server has kept them.
    std::string belongings()
    {
        const protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
        const std::string owner = "player " + player.id.text();
        std::string all;
        for (const char* name : {"Packs", "HeroPackVo"})
            if (const auto kept = app.server().store().find(owner, name)) all += protocol::jsonText(*kept);
        std::int64_t gold = 0;
        for (const server::Store::Booking& booking : app.server().store().bookings())
            if (booking.player == player.id.text()) gold += booking.gold;
        if (gold != player.gold) fail(fmt::format("the player sees {} gold, and the books say {}", player.gold, gold));
        return all + std::to_string(gold);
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

    /// Every step of its table that leads there.
    void checkGuided(const Sample& sample)
    {
        fault_ = Fault::None;
        open(sample);
        const auto window = GuideViewManager::getInstance().getTopWindowId();
        const bool city = window == GuideParamsData::mainView::windowId;
        if (!window || (city && sample.window != "MainView3")) return;
        for (const GuideStepData& step : DataCache::getDataList<GuideStepData>())
            if (GuideNames::window(step.windowId) == window) checkStep(sample, step);
        GuiderManager::forceRest();
    }

    void checkStep(const Sample& sample, const GuideStepData& step)
    {
        for (const Fault fault : {Fault::Refused, Fault::Cut, Fault::Unanswered, Fault::Late, Fault::Lost}) {
            where = fmt::format("{} {}, led there by step {}, {}", sample.window, sample.values, step.id, faultNames[int(fault)]);
            fault_ = Fault::None;
            GuiderManager::forceRest();
            talkView::termination();
            open(sample);
            GuideController::startPlay(*DataCache::getGuideGroupData(step.group()), step.step());
            app.step(0.6);                                                      // he walks to people
            if (GuideController::getCurrentStep() != &step || !told()) return;  // it shows nothing to him
            steps_ += fault == Fault::Refused;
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
        for (int taps = 0; taps < 3 && told(); ++taps) {
            const GuideStepData* before = GuideController::getCurrentStep();
            app.frame(before->delay);
            touch(*told());
            settle();
            if (told() && GuideController::getCurrentStep() == before) return fail(fmt::format("the guide holds him at step {}", before->id));
        }
        const auto free = [this] {
            std::vector<stage::Widget*> widgets;
            gather(*app.app().scene(), widgets);
            return told() || std::ranges::any_of(widgets, [this](const stage::Widget* each) { return takesTouches(each); });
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

    int buttons_ = 0, purchases_ = 0, steps_ = 0;  // that ask the server; that pay or claim; of the guide

private:
    Fault fault_ = Fault::None;
    std::set<std::string> asked_;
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
    fmt::print(
        "{} buttons ask the server, {} of them for what is paid or claimed; the guide leads there in {} steps\n", buttons_, purchases_, steps_);
}

INSTANTIATE_TEST_SUITE_P(, Faults, testing::Range(0, 4));

}  // namespace
