// What a window asks for as it opens is refused, cut off, left without an answer, and answered when the window has closed. Afterwards the city
// takes touches.
#include "faults.h"

namespace {

class OpeningFaults : public Faults {
protected:
    void checkOpening(const Sample& sample)
    {
        for (const Fault fault : {Fault::Refused, Fault::Cut, Fault::Unanswered, Fault::Late}) {
            where = fmt::format("{} {} opens, {}", sample.window, sample.values, faultNames[int(fault)]);
            checkCity();
            asked_.clear();
            fault_ = fault;
            sample.open();
            if (fault == Fault::Refused) settle();
            else app.step(0.1);
            if (asked_.empty()) return;
            if (fault == Fault::Cut || fault == Fault::Unanswered) reconnect();
            closeAll();
            settle();
            checkCity();
        }
    }
};

TEST_P(OpeningFaults, LockNobodyOut)
{
    for (const Sample& sample : samples()) checkOpening(sample);
}

INSTANTIATE_TEST_SUITE_P(, OpeningFaults, testing::Range(0, Explorer::parts));

}  // namespace
