// Words from a picture font, such as "fonts/skill_name.fnt".
#pragma once
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "stage/draw/fonts.h"
#include "stage/draw/picture.h"
#include "stage/node.h"

namespace stage {

/// What its file says: read once, shared by all labels.
struct PictureFont {
    struct Letter {
        Rect cell;    // in the picture
        Vec2 offset;  // from the pen, downward from the top of the line
        double advance = 0;
        mutable std::weak_ptr<const Picture> shown{};  // cut out, as long as a label has it: of the many letters few are seen
    };
    std::unordered_map<char32_t, Letter> letters;
    double height = 40;
};
PictureFont readPictureFont(const std::string& text);

/// One line. A letter that the picture lacks comes from the ordinary font. Anchored at its centre.
class FontLabel : public Node {
public:
    explicit FontLabel(const std::string& font, const std::string& text = {});
    const std::string& text() const { return text_; }
    void setText(const std::string& text);

protected:
    void draw(Canvas& canvas, const Brush& brush) override;

private:
    struct Placed {
        Vec2 place;
        PictureRef picture;
        Fonts::Line line;  // of the ordinary font, for want of a picture
    };

    PictureRef all_;  // of the letters
    std::shared_ptr<const PictureFont> font_;
    std::string text_;
    std::vector<Placed> placed_;
};

}  // namespace stage
