// What can happen to a request on its way, and how the player comes back from it.
#pragma once
#include <fmt/format.h>

#include "explorer.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "scenes/BusyScene.h"

enum class Fault { None, Refused, Cut, Unanswered, Late, Lost };
constexpr const char* faultNames[] = {"answered", "refused", "cut off", "not answered", "answered late", "done without an answer"};

using Way = std::vector<Button>;  // through the windows that ask back

class Faults : public Explorer {
protected:
    Faults()
    {
        app.heard = [this](const std::string& action) { meet(action); };
        enter();
    }

    void enter()
    {
        fault_ = Fault::None;
        Explorer::enter();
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

    Fault fault_ = Fault::None;
    std::set<std::string> asked_;       // lately
    std::map<std::string, int> times_;  // and how often

private:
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
};
