// A box to tick.
#pragma once
#include "stage/widgets/image.h"

namespace stage {

class CheckBox : public Image {
public:
    CheckBox(const std::string& empty = {}, const std::string& ticked = {});

    bool ticked() const { return ticked_; }
    void setTicked(bool ticked) { ticked_ = ticked; }  // calls nobody
    /// Only when the player did it.
    void onChange(std::function<void(bool ticked)> handler) { onChange_ = std::move(handler); }

protected:
    std::shared_ptr<Widget> twin() const override;
    void draw(Canvas& canvas, const Brush& brush) override;
    void tapped(Widget& widget, const Touch& touch) override;
    Heart heart() const override { return Heart::Choice; }

private:
    friend class Builder;
    bool ticked_ = false;
    PictureRef tickedPicture_;
    std::function<void(bool)> onChange_;
};

}  // namespace stage
