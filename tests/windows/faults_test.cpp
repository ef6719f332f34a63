// One run over all samples: each request that a window or one of its buttons sends is refused, cut off, left without an answer, and answered
// when the window has closed. Afterwards the city takes touches, and the same button asks again.
#include <fmt/format.h>

#include "explorer.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "scenes/BusyScene.h"

namespace {

enum class Fault { None, Refused, Cut, Unanswered, Late };
constexpr const char* faultNames[] = {"answered", "refused", "cut off", "not answered", "answered late"};

using Way = std::vector<Button>;  // through the windows that ask back

/// Windows that carry out what their opener wants.
const std::set<std::string> askBack{"CommonHintWindow", "PackExpandWindow", "BuyAndExchangeWindow", "UsePropWindow", "DecomposeTipsWindow"};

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
        if (fault_ == Fault::Refused) app.server().command("refuse " + action + " 10006");
        if (fault_ == Fault::Late) app.server().command("delay " + action + " 1");
        if (fault_ == Fault::Cut || fault_ == Fault::Unanswered) app.server().command("delay " + action + " 100000000");
        if (fault_ == Fault::Cut) app.server().command("drop");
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
        const auto takesTouches = [this](const stage::Widget* widget) {
            if (!widget->touchable() || !widget->enabled()) return false;
            app.app().touches().begin(*app.app().scene(), 1, widget->boxInScene().centre());
            const auto holders = app.app().touches().holders(1);
            app.app().touches().cancelAll();
            return std::ranges::count(holders, widget) > 0;
        };
        const auto free = [&] { return !BusyScene::shown() && std::ranges::any_of(widgets, takesTouches); };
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
            app.step(0.3);                            // for the next fight hasty taps do not count
            if (!inReach(way.front())) open(sample);  // closed, a tab that hides its own button, or under what it has opened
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

    int buttons_ = 0;  // that ask the server

private:
    Fault fault_ = Fault::None;
    std::set<std::string> asked_;
};

TEST_P(Faults, LockNobodyOut)
{
    for (const Sample& sample : samples()) {
        checkOpening(sample);
        open(sample);
        for (const Button& button : buttonsOf(sample.window)) checkWay(sample, {button});
    }
    fmt::print("{} buttons ask the server\n", buttons_);
}

INSTANTIATE_TEST_SUITE_P(, Faults, testing::Range(0, 4));

}  // namespace
