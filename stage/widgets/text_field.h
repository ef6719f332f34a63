// A field to type in.
#pragma once
#include "stage/keys.h"
#include "stage/widgets/image.h"

namespace stage {

/// A tap gives it the focus, further ones move the caret, a tap elsewhere takes the focus. It has as many lines as its layout says; of a text that
/// needs more it shows the part around the caret.
class TextField : public Image, private TextInput {
public:
    TextField();

    const std::string& text() const { return text_; }
    void setText(const std::string& text);
    void setPlaceholder(const std::string& text);
    void setLimit(int characters) { limit_ = characters; }  // 0 takes any number
    void setSecret(bool secret);                            // shows stars
    void setAlign(Align align);
    void setSize(Size size) override;
    /// When the player has changed the text.
    void onChange(std::function<void()> handler) { onChange_ = std::move(handler); }

protected:
    std::shared_ptr<Widget> twin() const override;
    void draw(Canvas& canvas, const Brush& brush) override;
    void tapped(Widget& widget, const Touch& touch) override;

private:
    friend class Builder;
    Node& field() override { return *this; }
    void typed(const std::string& text) override;
    void composing(const std::string& text) override;
    void erase(bool ahead) override;
    void step(int characters) override;
    void focused(bool focused) override;
    void select() override;
    std::string selected() const override { return selected_ && !secret_ ? text_ : ""; }
    TextInput* next() const override;
    Node* answer() const override;
    void show();
    bool fits(std::string_view text);
    Vec2 placeOf(std::size_t at);
    void putCaret(Vec2 finger);

    std::string text_, composing_, placeholder_;
    std::size_t behind_ = 0;  // bytes of the text that follow the caret
    std::size_t caret_ = 0;   // its place in what is shown
    int hidden_ = 0;          // characters before that
    int limit_ = 0;
    bool secret_ = false, focused_ = false, selected_ = false;
    std::function<void()> onChange_;
};

}  // namespace stage
