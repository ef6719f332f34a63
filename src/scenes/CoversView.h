#pragma once

/// A window derives from it too when its picture fills the screen, as maps do: as long as it is open, the view below is not drawn.
struct CoversView {
    virtual ~CoversView() = default;
};

/// A window derives from it too when it tells of something in a dark of its own: the windows below, which would shine through, are not drawn.
struct CoversWindows {
    virtual ~CoversWindows() = default;
};

/// A view derives from it too when it may stand still below an open window, in the dark.
struct PausesBelow {
    virtual ~PausesBelow() = default;
};
