#pragma once

/// What each place in the ranking will be given.
struct QiuAwaedView {
    static void showView();
};
