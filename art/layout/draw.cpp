#include "art/layout/draw.h"

#include <algorithm>

#include "art/layout/pictures.h"
#include "art/layout/text.h"
#include "stage/layout/fit.h"

namespace tool {
namespace {

class Painter {
public:
    Painter(cairo_t* cr, const Folder& folder, const std::string& name, const View& view)
        : cr_(cr), folder_(folder), kit_(folder.kit()), name_(name), view_(view)
    {
    }

    /// The origin is the parent's lower left corner.
    void widget(Widget w, bool row = false)
    {
        if ((w.hidden && !listed(view_.show, w.name)) || listed(view_.hide, w.name) || (w.pattern && !row)) return;
        for (const std::string& timeline : view_.play) {
            if (!w.timelines.contains(timeline)) continue;
            for (const Track& track : w.timelines[timeline]) {
                const auto [a, b] = track.at(view_.frame);
                if (track.property == Track::Property::Move) w.x += a, w.y += b;
                else (track.property == Track::Property::Scale ? w.scale : track.property == Track::Property::Turn ? w.turn : w.opacity) = a;
            }
        }
        if (w.opacity <= 0 || w.scale <= 0) return;
        art::Scope scope(cr_, w.x, -w.y, w.scale, w.turn);
        cairo_translate(cr_, -w.anchorX * w.box.w, w.anchorY * w.box.h);
        if (w.opacity < 255) cairo_push_group(cr_);
        {
            art::Scope inside(cr_, 0, -w.box.h);
            look(w);
        }
        if (!w.fill.empty()) rows(w);
        std::vector<const Widget*> children;
        std::map<std::string, std::string> seen;  // of alternatives the first one, or the one asked for
        for (const Widget& child : w.has)
            if (!seen.contains(child.either) || listed(view_.show, child.name)) seen[child.either] = child.choice;
        for (const Widget& child : w.has)
            if (child.either.empty() || seen[child.either] == child.choice) children.push_back(&child);
        std::stable_sort(children.begin(), children.end(), [](const Widget* a, const Widget* b) { return a->z < b->z; });
        {
            art::Scope content(cr_, 0, w.innerH - w.box.h);  // a scroll shows the top of its content
            if (w.kind == Kind::Scroll) cairo_rectangle(cr_, 0, -w.innerH, w.box.w, w.box.h), cairo_clip(cr_);
            for (const Widget* child : children) widget(*child);
        }
        if (w.opacity < 255) cairo_pop_group_to_source(cr_), cairo_paint_with_alpha(cr_, w.opacity / 255);
    }

private:
    static bool listed(const std::vector<std::string>& names, const std::string& name)
    {
        return !name.empty() && std::find(names.begin(), names.end(), name) != names.end();
    }

    void look(const Widget& w)
    {
        if (w.kind == Kind::Bar) {
            cairo_rectangle(cr_, 0, -20, w.box.w * w.share / 100, w.box.h + 40);
            cairo_clip(cr_);
        }
        const std::string& pic = !w.ticked.empty() && w.show % 2 == 0 ? w.ticked : w.pic;
        if (!pic.empty()) drawPicture(cr_, kit_, pic, w.box.w, w.box.h);
        const std::string& words = view_.longest ? w.longest : w.words;
        if (words.empty()) return;
        const TextStyle& style = kit_.style(w.style);
        const double room = w.box.w - 2 * w.padX;
        const stage::TextLines fitted = fitText(textWidth, style, words, room, w.box.h, w.lines);
        const std::string align = w.align.empty() ? style.align : w.align;
        const double step = stage::lineHeight(fitted.size), high = fitted.height();
        double y = w.lines > 1 && align != "centre" && !w.middle ? step / 2 : (w.box.h - high + step) / 2;
        const art::Lettering lettering = letteringOf(style, fitted.size);
        for (const std::string& line : fitted.lines) {
            if (style.tab) {
                const double wide = textWidth(style, fitted.size, line) + 12, tall = fitted.size * 1.24;
                const double left = align == "centre" ? (room - wide) / 2 : align == "right" ? room - wide + 6 : -6;
                art::roundRect(cr_, w.padX + left, y - tall / 2, wide, tall, 5), art::flat(cr_, art::fade(art::hex(*style.tab), 0.82));
            }
            if (align == "centre") art::label(cr_, lettering, line, w.padX + room / 2, y, art::Align::Center);
            else if (align == "right") art::label(cr_, lettering, line, w.padX + room, y, art::Align::Right);
            else art::label(cr_, lettering, line, w.padX, y);
            y += step;
        }
    }

    /// Fills a list or table with rows, as the code will.
    void rows(const Widget& list)
    {
        art::Scope scope(cr_, 0, -list.box.h);
        cairo_rectangle(cr_, 0, 0, list.box.w, list.box.h);
        cairo_clip(cr_);
        const std::string name = folder_.has(list.fill) ? list.fill : name_;
        const bool own = name == name_;
        double x = 0, y = 0;  // rows go down, or from left to right and then down where several fit
        for (int i = 0; i < 30 && x < list.box.w && y < list.box.h; ++i) {
            Problems ignored;
            Widget row = folder_.open(name, ignored, list.show + i, view_.width);
            if (own) {
                const Widget* found = nullptr;
                visit(row, [&](const Widget& w) {
                    if (!found && w.name == list.fill) found = &w;
                });
                if (!found) return;
                row = Widget(*found);
            }
            row.anchorX = row.anchorY = 0;
            row.x = x, row.y = -y - row.box.h;
            Painter(cr_, folder_, name, view_).widget(row, true);
            x += row.box.w + list.gap;
            if (!list.sideways && x + row.box.w > list.box.w + 1) x = 0, y += row.box.h + list.gap;
        }
    }

    cairo_t* cr_;
    const Folder& folder_;
    const Kit& kit_;
    const std::string name_;
    const View& view_;
};

}  // namespace

void drawLayout(cairo_t* cr, const Folder& folder, const std::string& name, const View& view)
{
    Problems ignored;
    Widget root = folder.open(name, ignored, 0, view.width);
    // A full-screen view fills the screen; a window is scaled as a whole and centred.
    const double scale = std::min(1.0, view.width / root.box.w);
    art::Scope scope(cr, (view.width - root.box.w * scale) / 2, 320 + root.box.h * scale / 2, scale);
    root.x = root.y = root.anchorX = root.anchorY = 0;
    Painter(cr, folder, name, view).widget(root);
}

}  // namespace tool
