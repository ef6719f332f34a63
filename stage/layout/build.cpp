#include "stage/layout/build.h"

#include <map>

#include "stage/app.h"
#include "stage/draw/pictures.h"
#include "stage/layout/origin.h"
#include "stage/widgets/widgets.h"

namespace stage {
namespace {

Color colour(std::uint32_t rgb) { return {std::uint8_t(rgb >> 16), std::uint8_t(rgb >> 8), std::uint8_t(rgb)}; }

Slices slices(const layout::Kit& kit, const std::string& picture)
{
    const layout::Picture* known = kit.picture(picture);
    if (!known) return {};
    return {known->borderX, known->borderX, known->borderY, known->borderY, known->bleedX, known->bleedX, known->bleedY, known->bleedY};
}

std::string file(const std::string& picture) { return picture.empty() ? picture : layout::kitFile(picture); }

}  // namespace

TextStyle letters(const layout::TextStyle& style)
{
    TextStyle made;
    made.font = style.font;
    made.size = style.size, made.least = style.least, made.weight = style.weight;
    made.fill = colour(style.fill);
    if (style.lower != style.fill) made.lower = colour(style.lower);
    made.edge = colour(style.edge), made.edgeWidth = style.line;
    if (style.tab) made.tab = colour(*style.tab);
    return made;
}

/// Makes the widgets of one file.
class Builder {
public:
    Builder(const layout::Kit& kit, std::shared_ptr<const layout::Widget> tree, const std::string& path)
        : kit_(kit), tree_(std::move(tree)), file_(std::make_shared<const std::string>(path))
    {
    }

    std::shared_ptr<Widget> build() { return build(*tree_); }

private:
    std::shared_ptr<Widget> build(const layout::Widget& from)
    {
        const std::shared_ptr<Widget> made = make(from);
        made->origin_ = std::make_shared<const Widget::Origin>(Widget::Origin{file_, line_++, {tree_, &from}});
        made->setName(from.name);
        if (from.tag != 0) made->setTag(from.tag);
        made->setAnchor({from.anchorX, from.anchorY});
        made->setPosition({from.x, from.y});
        made->setScale(from.scale);
        made->setRotation(from.turn);
        made->setOpacity(int(std::lround(from.opacity)));
        made->setTint(colour(from.tint));
        made->setVisible(!from.hidden && !from.pattern);
        if (from.tap) made->setTouchable(true);
        made->setEnabled(from.enabled);
        made->setPassing(from.pass);
        made->setBack(from.back);
        const layout::Picture* ground = kit_.picture(from.pic);
        if (from.kind != layout::Kind::Button) made->setCard(from.card || (ground && ground->ground == "row"));
        std::map<std::string, std::string> seen;  // of alternatives the first one
        for (const layout::Widget& child : from.has) {
            if (&child == ownWords(from)) continue;
            const auto widget = made->content().addChild(build(child), child.z);
            if (!child.either.empty() && seen.emplace(child.either, child.choice).first->second != child.choice) widget->setVisible(false);
            if (from.kind == layout::Kind::Button) shareDullStyle(static_cast<Button&>(*made), *widget);
        }
        made->setBright(from.bright);
        return made;
    }

    /// Words that are a picture of their own look like all words of buttons.
    static void shareDullStyle(const Image& button, Widget& onIt)
    {
        auto* picture = dynamic_cast<Image*>(&onIt);
        if (picture && picture->words_ && !picture->dullStyle_) picture->dullStyle_ = button.dullStyle_;
    }

    /// A nameless text in the middle of a button is no widget of its own, but the button's words.
    static const layout::Widget* ownWords(const layout::Widget& from)
    {
        const bool has = from.kind == layout::Kind::Button && from.flow == layout::Flow::Stack && !from.has.empty();
        return has && from.has.front().kind == layout::Kind::Text && from.has.front().name.empty() ? &from.has.front() : nullptr;
    }

    std::shared_ptr<Widget> make(const layout::Widget& from)
    {
        const Size size{from.box.w, from.box.h};
        switch (from.kind) {
        case layout::Kind::Text:
        case layout::Kind::Number: return text(from, size);
        case layout::Kind::Image: return image(std::make_shared<Image>(), from, size);
        case layout::Kind::Button: {
            const auto button = image(std::make_shared<Button>(), from, size);
            button->setMain(from.main);
            button->setForCard(from.card);
            return button;
        }
        case layout::Kind::Field: return field(from, size);
        case layout::Kind::Check: return image(std::make_shared<CheckBox>("", file(from.ticked)), from, size);
        case layout::Kind::Bar: {
            const auto bar = image(std::make_shared<ProgressBar>(), from, size);
            bar->setPercent(from.share);
            return bar;
        }
        case layout::Kind::Panel: return panel(std::make_shared<Panel>(), from, size);
        case layout::Kind::Pager: return area(std::make_shared<PageView>(), from, size);
        case layout::Kind::List: {
            const auto list = area(std::make_shared<ListView>(), from, size);
            list->setGap(from.gap);
            return list;
        }
        case layout::Kind::Scroll: {
            const auto scroll = area(std::make_shared<ScrollView>(), from, size);
            scroll->setInnerSize({from.innerW, from.innerH});
            return scroll;
        }
        }
        throw std::logic_error("a widget of no kind");
    }

    void write(Words& words, const layout::Widget& from) const
    {
        const layout::TextStyle& style = kit_.style(from.style);
        const std::string& align = from.align.empty() ? style.align : from.align;
        words.align = align == "left" ? Align::Left : align == "right" ? Align::Right : Align::Centre;
        words.rise = from.lines > 1 && !from.middle && words.align != Align::Centre ? Rise::Top : Rise::Middle;
        words.lines = from.lines;
        words.pad = {from.padX, 0};
        words.label.setStyle(letters(style));
        words.label.setAlign(words.align, words.rise);
    }

    std::shared_ptr<Widget> text(const layout::Widget& from, Size size) const
    {
        const auto text = std::make_shared<Text>();
        write(text->words_, from);
        text->words_.close = from.follows && !from.w && !from.grow && from.lines == 1;
        if (text->words_.close) text->setAlign(Align::Centre);
        text->setSize(size);
        text->setText(from.words);
        return text;
    }

    std::optional<Ground> ground(const std::string& picture) const
    {
        static const std::map<std::string, Ground> grounds = {
            {"light", {.upper = {247, 234, 205}, .lower = {232, 208, 164}, .line = {217, 182, 132}, .fromTop = 3, .fromFoot = 3}},
            {"row", {.upper = {255, 250, 234}, .lower = {249, 237, 208}, .line = {185, 138, 82}, .fromTop = 1.4, .fromFoot = 4}},
            {"dark", {.upper = {103, 40, 27}, .lower = {58, 19, 15}, .line = {58, 19, 15}}},
            {"night", {.upper = {32, 44, 66}, .lower = {32, 44, 66}, .line = {32, 44, 66}}},
        };
        const layout::Picture* known = kit_.picture(picture);
        const auto found = known ? grounds.find(known->ground) : grounds.end();
        return found == grounds.end() ? std::nullopt : std::optional(found->second);
    }

    template <class T> std::shared_ptr<T> image(std::shared_ptr<T> image, const layout::Widget& from, Size size) const
    {
        image->setSlices(slices(kit_, from.pic.empty() ? from.like : from.pic));
        if (!from.pic.empty()) image->setPicture(file(from.pic)), image->ground_ = ground(from.pic);
        if (!from.dull.empty()) image->setDullPicture(file(from.dull));
        if (!from.idle.empty()) image->idle_ = App::get().pictures().get(file(from.idle));
        if (const auto style = kit_.styles.find(from.dull); style != kit_.styles.end()) image->dullStyle_ = letters(style->second);
        image->setSize(size);
        image->fixedSize_ = from.kind != layout::Kind::Image || from.w || from.h || !image->whole();
        const layout::Widget& said = ownWords(from) ? *ownWords(from) : from;
        if (!said.words.empty() || !said.style.empty()) {
            write(image->words(), said);
            image->words().fit(size);
            image->setText(said.words);
            image->stoodIn_ = from.kind == layout::Kind::Image;
        }
        return image;
    }

    std::shared_ptr<Widget> field(const layout::Widget& from, Size size) const
    {
        layout::Widget empty = from;
        empty.words.clear();
        const auto field = image(std::make_shared<TextField>(), empty, size);
        field->words().pad.y = from.padY;
        field->words().fit(size);
        field->setPlaceholder(from.words);
        field->setLimit(from.limit);
        field->setSecret(from.secret);
        return field;
    }

    template <class T> std::shared_ptr<T> panel(std::shared_ptr<T> panel, const layout::Widget& from, Size size) const
    {
        image(panel, from, size);
        if (from.clip) panel->setClipping(true);
        panel->gap_ = from.gap;
        panel->pack_ = from.pack == "centre" ? 0.5 : from.pack == "right" || from.pack == "bottom" ? 1 : 0;
        if (from.together.value_or(false))
            panel->line_ = from.flow == layout::Flow::Column ? Panel::Line::Column : from.follows ? Panel::Line::RowInRow : Panel::Line::Row;
        return panel;
    }

    template <class T> std::shared_ptr<T> area(std::shared_ptr<T> area, const layout::Widget& from, Size size) const
    {
        panel(area, from, size);
        area->setSideways(from.sideways || from.kind == layout::Kind::Pager);
        area->setBounce(from.bounce);
        return area;
    }

    const layout::Kit& kit_;
    std::shared_ptr<const layout::Widget> tree_;
    std::shared_ptr<const std::string> file_;
    int line_ = 0;
};

std::shared_ptr<Widget> buildWidgets(const layout::Kit& kit, std::shared_ptr<const layout::Widget> tree, const std::string& file)
{
    return Builder(kit, std::move(tree), file).build();
}

}  // namespace stage
