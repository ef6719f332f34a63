// Words and numbers of a layout.
#pragma once
#include <cstdint>
#include <memory>

#include "stage/widgets/widget.h"
#include "stage/widgets/words.h"

namespace stage {

/// In a layout it keeps to its box: a text that is too long shrinks, then wraps. Without a box it is as large as its words.
class Text : public Widget {
public:
    explicit Text(const std::string& text = {}, const TextStyle& style = {});

    const std::string& text() const { return words_.label.text(); }
    void setText(const std::string& text);
    void setNumber(std::int64_t number) { setText(std::to_string(number)); }
    void setColor(Color color);
    void setStyle(const TextStyle& style);
    const TextStyle& style() const { return words_.label.style(); }
    void setAlign(Align align, Rise rise = Rise::Middle);

    void setSize(Size box) override;  // a height of 0 takes what the text needs
    void setFree() { setSize({}); }   // as large as its words from now on
    const TextLines& lines() const { return words_.label.lines(); }
    /// The width of what it shows, which its box may exceed.
    double textWidth() const { return words_.label.lines().width; }

protected:
    std::shared_ptr<Widget> twin() const override;
    void draw(Canvas& canvas, const Brush& brush) override;

private:
    friend class Builder;
    void fit();

    Words words_;
    Size box_;
};

}  // namespace stage
