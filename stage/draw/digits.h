// Numbers from a picture of equal cells.
#pragma once
#include <string>

#include "stage/draw/picture.h"
#include "stage/node.h"

namespace stage {

/// The cells follow each other in the order of character codes. A character without a cell stays blank. Anchored at its centre.
class Digits : public Node {
public:
    Digits(const std::string& picture, Size cell, char first, std::string text = {});
    Digits(PictureRef picture, Size cell, char first, std::string text = {});
    /// Characters narrower than their cells move closer together.
    void setStep(double step);
    const std::string& text() const { return text_; }
    void setText(std::string text);

protected:
    void draw(Canvas& canvas, const Brush& brush) override;

private:
    PictureRef picture_;
    Size cell_;
    double step_;
    char first_;
    std::string text_;
};

}  // namespace stage
