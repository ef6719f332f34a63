// The red dots on the buttons of the main city. The server counts what waits behind each feature; several of its counts share a
// button, and a few dots are raised by the client itself. Whoever shows dots of its own listens to the events.
#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string_view>

#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "stage/widgets/widget.h"

namespace protocol {
struct RedPointNotify;
}

class RedPointNotifyManager : public Singleton<RedPointNotifyManager>, public PlayerState {
public:
    RedPointNotifyManager();

    /// A dot of the client: its name, and the event that brings its value.
    using Dot = Event<int>;
    static constexpr Dot RedPointNotify_ID_DAILY_TASK{"RedPointNotify_ID_DAILY_TASK"};
    static constexpr Dot RedPointNotify_ID_EAT_PIZZA{"RedPointNotify_ID_EAT_PIZZA"};  // the activities
    static constexpr Dot RedPointNotify_ID_ELITE_ADVENTURE{"RedPointNotify_ID_ELITE_ADVENTURE"};
    static constexpr Dot RedPointNotify_ID_FRIEND{"RedPointNotify_ID_FRIEND"};
    static constexpr Dot RedPointNotify_ID_GRADE_GIFT{"RedPointNotify_ID_GRADE_GIFT"};
    static constexpr Dot RedPointNotify_ID_GUILD_EXAMINEVERIFY{"RedPointNotify_ID_GUILD_EXAMINEVERIFY"};
    static constexpr Dot RedPointNotify_ID_MAIN_CITY_NPC{"RedPointNotify_ID_MAIN_CITY_NPC"};
    static constexpr Dot RedPointNotify_ID_OPEN_SERVER_GIFT{"RedPointNotify_ID_OPEN_SERVER_GIFT"};
    static constexpr Dot RedPointNotify_ID_SHOP_RECRUITED{"RedPointNotify_ID_SHOP_RECRUITED"};
    static constexpr Dot RedPointNotify_ID_SIGN_IN{"RedPointNotify_ID_SIGN_IN"};
    static constexpr Dot RedPointNotify_ID_SITE{"RedPointNotify_ID_SITE"};
    static constexpr Dot RedPointNotify_ID_TEMPLEKOWTOW{"RedPointNotify_ID_TEMPLEKOWTOW"};
    static constexpr Dot RedPointNotify_ID_TRIAL_TOWER{"RedPointNotify_ID_TRIAL_TOWER"};  // the way to all challenges
    // Raised by the client: dispatch one with GameModelConst's RedPointNotify_STATE_SHOW or _HIDE.
    static constexpr Dot RedPointNotify_ID_ADD_EQUIP{"RedPointNotify_ID_ADD_EQUIP"};
    static constexpr Dot RedPointNotify_ID_ADD_HERO{"RedPointNotify_ID_ADD_HERO"};
    static constexpr Dot RedPointNotify_ID_EQUIP{"RedPointNotify_ID_EQUIP"};
    static constexpr Dot RedPointNotify_ID_HERO{"RedPointNotify_ID_HERO"};
    static constexpr Dot RedPointNotify_ID_PROP{"RedPointNotify_ID_PROP"};

    void updateRedNotify(const protocol::RedPointNotify& notice);
    /// For a server id that has come before.
    void changeNotifyValue(int serverId, int value);
    /// For a dot of the client that has been raised before. Nothing is drawn anew.
    void changeNotifycommonRedValue(const Dot& dot, int state);

    // The buttons hold an "icon_tishi" with a "Label_tishino".
    void addMainBtn(const Dot& dot, stage::Widget& button) { buttons_[dot.name] = &button; }
    void removeMainBtnId(const Dot& dot) { buttons_.erase(dot.name); }
    void removeTable() { buttons_.clear(); }
    /// Draws all dots, once the buttons are there.
    void checkNotifyInfo();

    static bool isHideOrShow(int value) { return value > 0; }
    bool isHideOrShow2Common(const Dot& dot) const;
    bool isHideOrShow2(int serverId) const;
    struct Point {
        bool shown = false;
        int value = 0;
    };
    Point isHideOrShow3(int serverId) const;

    /// Told when the gifts or the friends have news; an empty one ends that.
    void setUpdateGiftCallback(std::function<void()> callback) { giftsChanged_ = std::move(callback); }
    void setUpdateSetCallback(std::function<void()> callback) { friendsChanged_ = std::move(callback); }

    void forget() override;

private:
    void updateRed();
    void raise(const Dot& dot, const Dot& button, std::string_view picture);
    /// A badge shows its number only when more than one thing waits.
    void updateState(std::string_view dot, int value, std::optional<int> count = {});
    stage::Widget* badge(std::string_view dot) const;

    std::map<int, int> points_;                // by server id
    std::map<std::string_view, int> ownDots_;  // raised by the client
    std::map<std::string_view, stage::Weak<stage::Widget>> buttons_;
    std::function<void()> giftsChanged_, friendsChanged_;
};
