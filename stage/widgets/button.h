// A button.
#pragma once
#include <optional>

#include "stage/widgets/image.h"

namespace stage {

/// Takes touches, and shrinks a little while a finger is on it.
class Button : public Image {
public:
    explicit Button(const std::string& picture = {});

    /// Not needed: without one it only shrinks.
    void setPressedPicture(const std::string& path);
    /// Pictures on it, such as words, go out and light up with it.
    void setBright(bool bright) override;
    /// The Enter key taps it for the fields beside it.
    void setMain(bool main) { main_ = main; }
    bool main() const { return main_; }
    /// It is what the card is for on which it lies: the rest of the card answers like it.
    void setForCard(bool forCard) { forCard_ = forCard; }

protected:
    std::shared_ptr<Widget> twin() const override;
    void draw(Canvas& canvas, const Brush& brush) override;
    void pressed(bool pressed) override;
    Heart heart() const override { return forCard_ ? Heart::Choice : Heart::No; }

private:
    PictureRef pressedPicture_;
    bool main_ = false, forCard_ = false;
    struct Scale {
        double x, y;
    };
    std::optional<Scale> rest_;  // while pressed
};

}  // namespace stage
