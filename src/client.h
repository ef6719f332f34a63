// The client's start, step by step.
#pragma once

struct Client {
    /// Where the static tables come from; a local server in the same process needs them before the client starts.
    static void openTables();
    /// Up to the first view: tables, error handler, measures, the one scene.
    static void prepare();
    /// And on to it: the resource update where this build has one, otherwise the login.
    static void start();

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
