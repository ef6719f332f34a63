#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <set>

#include "stage/layout/steps.h"

namespace stage::layout {

namespace {

Widget* find(Widget& root, const std::string& name)
{
    if (root.name == name) return &root;
    for (Widget& child : root.has)
        if (Widget* found = find(child, name)) return found;
    return nullptr;
}

std::string title(const Widget& w)
{
    if (!w.name.empty()) return w.name;
    if (!w.words.empty()) return "\"" + w.words + "\"";
    std::string inside;
    visit(w, [&](const Widget& child) {
        if (inside.empty()) inside = child.name.empty() ? child.words : child.name;
    });
    return "a " + std::string(wordFor(w.kind)) + (inside.empty() ? " without a name" : " with " + inside);
}

/// A row, or a text in one, that becomes as long as what the code writes.
bool isWritten(const Widget& w)
{
    if (w.w || w.grow) return false;
    if (w.kind == Kind::Text || w.kind == Kind::Number) return w.sampleWords && w.lines == 1;
    return w.flow == Flow::Row && std::ranges::any_of(w.has, isWritten);
}

/// In a centred column texts, stacks and rows are centred too.
void inherit(const Widget& around, Widget& child)
{
    if (child.flow == Flow::Stack && child.align.empty()) child.align = around.align;
    if (child.flow == Flow::Row && child.pack.empty()) child.pack = around.align;
}

class Resolver {
public:
    Resolver(const Kit& kit, const TextWidth& textWidth, Widget& root, Problems& problems, const Display& display)
        : kit_(kit), sizes_(kit, textWidth), root_(root), problems_(problems), display_(display)
    {
    }

    void run()
    {
        std::vector<std::pair<std::string, std::string>> patterns;
        visit(root_, [&](const Widget& list) {
            if (!list.fill.empty()) patterns.emplace_back(list.fill, list.name);
        });
        for (const auto& [row, list] : patterns)
            if (Widget* pattern = find(root_, row)) pattern->pattern = true, pattern->on = list, pattern->at = "top left";
        const Size size = sizes_.of(root_);
        place(root_, {0, 0, size.w.value_or(960), size.h.value_or(640)}, {});
        for (std::size_t i = 0; i < later_.size(); ++i) {  // the list grows while their children are placed
            Widget& w = *later_[i].widget;
            if (w.on == "display") {
                const Box usable = display_.around(root_.box);
                stand(w, usable, usable);
                continue;
            }
            const Widget* target = w.on == "window" ? &root_ : nullptr;
            for (auto around = later_[i].around.rbegin(); !target && around != later_[i].around.rend(); ++around) target = find(**around, w.on);
            if (!target) say(w, "no widget \"" + w.on + "\" to stand on");
            else stand(w, target->box, target->box);
        }
        settle(root_);
    }

private:
    void say(const Widget& w, const std::string& what) { problems_.push_back(title(w) + ": " + what); }

    /// `home` is the box of the nearest parent that stays, whose lower left corner the client counts from.
    void place(Widget& w, const Box& box, const Box& home)
    {
        w.box = {std::round(box.x), std::round(box.y), std::round(box.w), std::round(box.h)};
        const Box inner{w.box.x + w.padX, w.box.y + w.padY, w.box.w - 2 * w.padX, w.box.h - 2 * w.padY};
        const Box& here = stays(w) ? w.box : home;
        std::vector<Widget*> flow;
        around_.push_back(&w);
        for (Widget& child : w.has)
            if (!child.on.empty()) later_.push_back({&child, around_});
            else if (!child.at.is_null()) stand(child, inner, here);
            else flow.push_back(&child);
        if (w.flow == Flow::Row || w.flow == Flow::Column) line(w, flow, inner, here);
        else if (w.flow == Flow::Grid) grid(w, flow, inner, here);
        else
            for (Widget* child : flow) stack(w, *child, inner, here);
        around_.pop_back();
    }

    void stack(const Widget& w, Widget& child, const Box& inner, const Box& here)
    {
        const Size size = sizes_.of(child);
        const double width = !child.w && (fills(child) || isWords(child)) ? inner.w : size.w.value_or(inner.w);
        const double height = !child.h && fills(child) ? inner.h : size.h.value_or(inner.h);
        inherit(w, child);
        place(child, {inner.x + (inner.w - width) / 2 + child.offX, inner.y + (inner.h - height) / 2 + child.offY, width, height}, here);
    }

    /// Rows run from left to right, columns from the top down. What has no length of its own shares the rest.
    void line(Widget& w, const std::vector<Widget*>& flow, const Box& inner, const Box& here)
    {
        const bool row = w.flow == Flow::Row;
        const double length = row ? inner.w : inner.h, breadth = row ? inner.h : inner.w;
        double rest = length - w.gap * (double(flow.size()) - 1), shares = 0;
        std::vector<std::pair<double, double>> parts;  // own length, share of the rest
        for (const Widget* child : flow) {
            const Size size = sizes_.of(*child);
            const std::optional<double> own = row ? size.w : size.h;
            parts.emplace_back(child->grow ? 0 : own.value_or(0), child->grow.value_or(own ? 0 : 1));
            rest -= parts.back().first, shares += parts.back().second;
        }
        if (rest < -1) say(w, "its " + std::string(row ? "row" : "column") + " is " + std::to_string(int(-rest)) + " points too long");
        const bool spread = w.pack == "spread" && shares == 0 && flow.size() > 1;
        const double start = w.pack == "centre" ? 0.5 : row ? side(w.pack, "left", "right", 0) : side(w.pack, "top", "bottom", 0);
        double at = shares == 0 && !spread ? rest * start : 0;
        if (row && !w.together) w.together = start > 0 && shares == 0 && !spread && canFollow(w);
        for (std::size_t i = 0; i < flow.size(); ++i) {
            Widget& child = *flow[i];
            const double own = parts[i].first + (shares > 0 ? std::max(0.0, rest) * parts[i].second / shares : 0);
            const double across = std::min(breadth, acrossOf(child, row, breadth));
            if (row) child.middle = isWords(child);
            else inherit(w, child);
            if (w.together.value_or(false)) follow(w, child);
            const double aside = row ? side(w.align, "top", "bottom") : side(w.align, "left", "right", w.align.empty() ? 0 : 0.5);
            Box box{inner.x + at, inner.top() - across - aside * (breadth - across), own, across};
            if (!row) box = {inner.x + aside * (breadth - across), inner.top() - at - own, across, own};
            place(child, {box.x + child.offX, box.y + child.offY, box.w, box.h}, here);
            at += own + w.gap + (spread ? rest / double(flow.size() - 1) : 0);
        }
    }

    /// The code seldom writes as much as the sample says: what stands in the middle would look askew.
    static bool canFollow(const Widget& row)
    {
        const auto moved = [](const Widget& child) { return stands(child) || child.offX != 0 || child.offY != 0; };
        return row.padX == 0 && side(row.align, "top", "bottom") == 0.5 && std::ranges::any_of(row.has, isWritten) &&
            std::ranges::none_of(row.has, moved);
    }

    static void follow(const Widget& around, Widget& child)
    {
        const bool row = around.flow == Flow::Row;
        child.follows = row || !isWords(child);  // in a column a text keeps the whole width
        if (row && child.flow == Flow::Row && isWritten(child)) child.together = true;
    }

    /// The height of a widget in a row, the width of one in a column.
    double acrossOf(const Widget& w, bool row, double breadth)
    {
        const Size size = sizes_.of(w);
        const std::optional<double> asked = row ? w.h : w.w, own = row ? size.h : size.w;
        const Picture* picture = kit_.picture(w.pic);
        const bool stretches = picture && picture->stretches();  // cells and papers fill their row
        if (!asked && (stretches || (!row && (isWords(w) || fills(w))))) return breadth;
        if (own && *own > breadth + 1)
            say(w, std::to_string(int(*own - breadth)) + " points too " + (row ? "high for its row" : "wide for its column"));
        return own.value_or(breadth);
    }

    void grid(const Widget& w, const std::vector<Widget*>& flow, const Box& inner, const Box& here)
    {
        const int rows = (int(flow.size()) + w.cols - 1) / w.cols;
        double high = 0;
        bool open = false;
        for (const Widget* child : flow)
            if (const Size size = sizes_.of(*child); size.h) high = std::max(high, *size.h);
            else open = true;
        const double cellW = (inner.w - w.gap * (w.cols - 1)) / w.cols, cellH = open ? (inner.h - w.gap * (rows - 1)) / rows : high;
        for (int i = 0; i < int(flow.size()); ++i) {
            Widget& child = *flow[std::size_t(i)];
            const Size size = sizes_.of(child);
            const double width = size.w.value_or(cellW), height = size.h.value_or(cellH);
            const double x = inner.x + (i % w.cols) * (cellW + w.gap), top = inner.top() - (i / w.cols) * (cellH + w.gap);
            place(child, {x + (cellW - width) / 2, top - (cellH + height) / 2, width, height}, here);
        }
    }

    /// A widget with `at` or `on`: at a point, at a place of the kit, or at an edge of the room.
    void stand(Widget& w, Box room, const Box& here)
    {
        static const std::set<std::string> edges = {
            "centre", "left", "right", "top", "bottom", "top left", "top right", "bottom left", "bottom right"};
        Size size = sizes_.of(w);
        if (w.at.is_array()) {
            const double width = size.w.value_or(0), height = size.h.value_or(0);
            const auto [ax, ay] = anchorOf(w);
            const double x = w.at[0], y = w.at[1];
            return place(w, {here.x + x - ax * width, here.y + y - ay * height, width, height}, here);
        }
        std::string words = w.at.is_string() ? w.at.get<std::string>() : "centre";
        if (kit_.places.contains(words)) {
            const Json& p = kit_.places[words];
            const double top = room.top() - p.value("top", 0.0), bottom = room.y + p.value("bottom", 0.0);
            room = {room.x + p.value("left", 0.0), bottom, room.w - p.value("left", 0.0) - p.value("right", 0.0), top - bottom};
            if (p.contains("h")) room.h = p["h"], room.y = p.contains("bottom") ? bottom : top - room.h;
            words = p.value("align", "centre");
            if (fills(w)) size = {w.w, w.h};
        } else if (!edges.contains(words)) say(w, "unknown place \"" + words + "\"");
        const double ax = side(words, "left", "right"), ay = side(words, "bottom", "top");
        if (isWords(w) && !w.w) size.w = std::min(size.w.value_or(room.w), room.w);
        if (w.pattern && !w.w) size.w = room.w;
        if (isWords(w) && w.pic.empty() && w.align.empty()) w.align = ax == 0 ? "left" : ax == 1 ? "right" : "centre";
        if (w.flow == Flow::Row && w.fit && w.pack.empty()) w.pack = ax == 0 ? "left" : ax == 1 ? "right" : "centre";
        const double width = size.w.value_or(room.w), height = size.h.value_or(room.h);
        place(w, {room.x + (room.w - width) * ax + w.offX, room.y + (room.h - height) * ay + w.offY, width, height}, here);
    }

    struct Later {
        Widget* widget;
        std::vector<Widget*> around;  // its parents: the nearest widget of the wanted name counts
    };
    const Kit& kit_;
    NaturalSizes sizes_;
    Widget& root_;
    Problems& problems_;
    const Display display_;
    std::vector<Later> later_;
    std::vector<Widget*> around_;
};

}  // namespace

Box Display::around(const Box& window) const
{
    const double scale = window.w == width ? 1 : std::min({1.0, width / window.w, height / window.h});
    const double w = width / scale, h = height / scale, side = notch / scale;
    return {(window.w - w) / 2 + side, (window.h - h) / 2, w - 2 * side, h};
}

void resolve(const Kit& kit, const TextWidth& textWidth, Widget& root, Problems& problems, const Display& display)
{
    Resolver(kit, textWidth, root, problems, display).run();
}

}  // namespace stage::layout
