// Every button of every window.
#include "button_faults.h"

namespace {

TEST_P(ButtonFaults, LockNobodyOut)
{
    for (const Sample& sample : samples()) {
        enter();  // as somebody without what the last window has brought
        open(sample);
        for (const Button& button : buttonsOf(sample.window)) checkWay(sample, {button});
    }
    fmt::print("{} buttons ask the server, {} of them for what is paid or claimed\n", buttons_, purchases_);
}

TEST_P(ButtonFaults, TakeADoubleTapForOne)
{
    for (const Sample& sample : samples()) {
        enter();
        open(sample);
        for (const Button& button : buttonsOf(sample.window)) checkDoubleTap(sample, {button});
    }
}

INSTANTIATE_TEST_SUITE_P(, ButtonFaults, testing::Range(0, Explorer::parts));

}  // namespace
