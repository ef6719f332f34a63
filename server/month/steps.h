#pragma once

#include <boost/describe.hpp>
#include <vector>

namespace month {

/// The story's sections, and the power with which one wins every second fight there.
struct Steps {
    static constexpr auto className = "Steps";
    std::vector<int> sections;
    std::vector<double> powers;
};
BOOST_DESCRIBE_STRUCT(Steps, (), (sections, powers))

Steps measureSteps();

}  // namespace month
