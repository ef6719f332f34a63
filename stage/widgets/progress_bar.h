// A bar that fills from its left end.
#pragma once
#include "stage/action.h"
#include "stage/widgets/image.h"

namespace stage {

class ProgressBar : public Image {
public:
    explicit ProgressBar(const std::string& picture = {});

    double percent() const { return percent_; }
    void setPercent(double percent);  // 0 to 100; what lies outside is limited

protected:
    std::shared_ptr<Widget> twin() const override;
    void draw(Canvas& canvas, const Brush& brush) override;

private:
    double percent_ = 100;
};

/// Runs on a progress bar.
Action fill(double seconds, double fromPercent, double toPercent);

}  // namespace stage
