#pragma once
#include <memory>
#include <vector>

#include "scenes/View.h"

/// A gift for each day of a week on which the player comes.
class RegistrationView : public Window {
public:
    RegistrationView();

private:
    class Day;
    std::vector<std::shared_ptr<Day>> days_;
};
