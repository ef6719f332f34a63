#pragma once

/// The world boss.
struct QiuModule {
    static void openQiuView();
};
