// A button's request meets each fault, and the same button asks again. Where something is paid or claimed, a second tap sends nothing, and when
// the line ends after the server has acted, nothing is sent again and the window shows what has come of it. Late or lost, the player then sees
// the packs, heroes and money that the server has kept.
#pragma once
#include <regex>

#include "belongings.h"
#include "faults.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "scenes/MainScene.h"

/// Windows that carry out what their opener wants.
const std::set<std::string> askBack{
    "CommonHintWindow", "PackExpandWindow", "BuyAndExchangeWindow", "UsePropWindow", "DecomposeTipsWindow", "AttainPropsWindow"};

/// Their samples look for a thing in some state, and that is another one once this one has been paid for.
const std::set<std::string> otherNextTime{"TreasureStrengthenView"};

/// Rows that ask for a page, and not again while it is open.
const std::set<std::string> lists{"Panel_TuBiao"};

class ButtonFaults : public Faults {
protected:
    void checkWay(const Sample& sample, const Way& way)
    {
        begin(sample, way, Fault::Refused);
        const std::set<std::string> wanted = go(way, Fault::Refused);
        if (wanted.empty()) return goOn(sample, way);
        ++buttons_;
        checkAsksAgain(sample, way, wanted);
        for (const Fault fault : {Fault::Cut, Fault::Unanswered}) {
            begin(sample, way, fault);
            go(way, fault);
            reconnect();
            checkAsksAgain(sample, way, wanted);
            checkCity();
        }
        checkPays(sample, way);
    }

    /// A button that has just used up what it needs is silent when the finger bounces.
    void checkDoubleTap(const Sample& sample, const Way& way)
    {
        begin(sample, way, Fault::None);
        go({way.begin(), way.end() - 1}, Fault::None);
        for (const int since : {1000, 250}) {
            const std::set<const stage::Text*> before = complaints();
            if (!press(way.back(), since)) return;
            settle();
            if (std::ranges::includes(before, complaints())) continue;
            if (since < 1000) fail("complains of the second tap of a double tap");
            return;
        }
    }

    int buttons_ = 0, purchases_ = 0;  // that ask the server; that pay or claim

private:
    std::set<const stage::Text*> complaints()
    {
        std::vector<const stage::Text*> words;
        gather(MainScene::getMsgLayer(), words);
        std::erase_if(words, [](const stage::Text* each) { return each->style().fill != ErrorMessageManager::red; });
        return {words.begin(), words.end()};
    }

    void begin(const Sample& sample, const Way& way, Fault fault)
    {
        where = fmt::format("{} {}: {}, {}", sample.window, sample.values, way.back().name, faultNames[int(fault)]);
        fault_ = Fault::None;
        asked_.clear();
        open(sample);
        opening_ = asked_;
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

    void checkAsksAgain(const Sample& sample, const Way& way, const std::set<std::string>& wanted)
    {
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
    }

    // ------------------------------------------------------------ what is paid or claimed

    void checkPays(const Sample& sample, const Way& way)
    {
        begin(sample, way, Fault::Late);
        const std::string before = kept();
        go(way, Fault::Late);
        app.step(0.1);
        closeAll();
        settle();
        const bool fights = std::ranges::any_of(asked_, [](const std::string& action) { return action.find("ight") != action.npos; });
        const bool pays = kept() != before && !fights;  // that pays when it is over
        checkCity();
        begin(sample, way, Fault::Refused);
        const std::string twice = tapTwice(way);
        begin(sample, way, Fault::Lost);
        if (checkOnce(sample, way, twice) || !pays) return;
        enter();  // what can be had once is there for somebody else
        begin(sample, way, Fault::Lost);
        if (!checkOnce(sample, way, twice)) fail("nothing is paid or claimed any more");
    }

    std::string kept()
    {
        return belongings(app, [this](const std::string& what) { fail(what); });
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
        const std::string before = kept();
        times_.clear();
        go(way, Fault::Lost);
        app.step(0.1);
        const std::set<std::string> wanted = asked_;
        if (wanted.empty() || ServiceManager::getInstance().connected()) return false;  // refused
        reconnect();
        if (kept() == before) return false;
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

    /// Without the times that pass by.
    std::string textOf(const std::string& window)
    {
        static const std::regex clock(R"(\d+:\d\d(:\d\d)?|\d+小时\d+分钟\d+秒)");
        return app.look(window) ? std::regex_replace(app.textOf(window), clock, "") : "";
    }

    std::set<std::string> opening_;  // what the window itself asks for
};
