#pragma once
#include "scenes/View.h"

/// Shows the text of an error on the screen, in the test environment.
class NewTest : public View {
public:
    explicit NewTest(const std::string& text);
};
