#pragma once

/// The mail box.
struct MailModule {
    static void openMailView();
};
