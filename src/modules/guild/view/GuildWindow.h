// What the windows of the guild share.
#pragma once
#include "modules/guild/model/GuildModel.h"
#include "scenes/View.h"

/// One that the guild's points can raise.
struct GuildBuilding {
    int code;
    const char* name;
    int protocol::GuildUpgradeStatusVo::*level;
    int protocol::GuildUpgradeStatusVo::*status;  // not 0: it can be raised now
    int protocol::GuildUpgradeStatusVo::*cost;

    static const GuildBuilding saloon, shop, temple;
};

class GuildWindow : public Window {
protected:
    /// It asks for the guild anew whenever what it shows is old.
    GuildWindow(std::string name, const std::string& layout);

    static GuildModel& model() { return GuildModel::getInstance(); }
    /// Asks for the guild anew; every open window of it hears UPDATA_GUILD_DATA.
    void updataGuildData();
    /// The hall has asked already, unless the player came past it.
    void needGuildData();
    /// The button asks whether the points are to be spent.
    void upgrade(std::string_view button, const GuildBuilding& building);
    bool mayUpgrade(const GuildBuilding& building) const;
    /// The left side of the building's own window.
    void showBuilding(const GuildBuilding& building, std::string_view costText);
};
