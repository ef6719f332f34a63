// The channel that the app came from: its login, tool bar and payments.
#pragma once
#include "libs/Singleton.h"

class MySDK : public Singleton<MySDK> {
public:
    void initSDK();
    void close();
    static void hideToolBar();
};
