// The client's start, step by step.
#pragma once
#include <functional>

struct Client {
    /// Everything up to the first view: measures, tables, error handler, the one scene. Then the resource update or the login view.
    static void start();

    /// What follows: the update where this build has one, otherwise the login.
    static void decide();

    /// The second resource pack is installed.
    static bool hasUpdateSplitPacket();
    static void setUpdateSplitPacket();

    /// What every login ends with: the player's state is asked for, and the way leads to the first fight or to the city.
    static void loginComplete();
    static int loginNumber();

    /// The city shows the game's notices once after a login.
    static bool isShowGmaeNotice();
    static void setShowGmaeNotice(bool show);
};
