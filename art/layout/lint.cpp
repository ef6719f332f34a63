#include "art/layout/lint.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <regex>

#include "art/layout/pictures.h"
#include "art/layout/text.h"
#include "stage/layout/fit.h"

namespace tool {
namespace {

struct Seen {
    const Widget* widget;
    std::vector<const Widget*> path;  // from the window down to the widget
    Box box;
};

std::string title(const Widget& w) { return std::string(wordFor(w.kind)) + " " + (w.name.empty() ? "\"" + w.words + "\"" : w.name); }
std::string points(double value) { return std::to_string(int(value + 0.5)); }

/// Two widgets can be seen at the same time unless they are alternatives, or one lies on a cover.
bool together(const Seen& a, const Seen& b)
{
    std::size_t i = 0;
    while (i < a.path.size() && i < b.path.size() && a.path[i] == b.path[i]) ++i;
    if (i == a.path.size() || i == b.path.size()) return false;  // one holds the other
    if (!a.path[i]->either.empty() && a.path[i]->either == b.path[i]->either && a.path[i]->choice != b.path[i]->choice) return false;
    for (const Seen* s : {&a, &b})
        for (std::size_t k = i; k < s->path.size(); ++k)
            if (s->path[k]->cover || s->path[k]->pattern || (s->path[k]->kind == Kind::Scroll && s->path[k] != s->widget)) return false;
    return true;
}

/// Calls back for every pair that can be seen together and overlaps by more than two points both ways.
template <class Report> void overlaps(const std::vector<Seen>& all, Report report)
{
    for (std::size_t i = 0; i < all.size(); ++i)
        for (std::size_t k = i + 1; k < all.size(); ++k) {
            const Box &a = all[i].box, &b = all[k].box;
            const double w = std::min(a.right(), b.right()) - std::max(a.x, b.x), h = std::min(a.top(), b.top()) - std::max(a.y, b.y);
            if (w > 2 && h > 2 && together(all[i], all[k])) report(*all[i].widget, *all[k].widget, points(w) + "x" + points(h));
        }
}

class Check {
public:
    Check(const Folder& folder, const Widget& root, double width, Problems& problems)
        : folder_(folder), kit_(folder.kit()), root_(root), display_(stage::layout::Display{.width = width}.around(root.box)), problems_(problems)
    {
        look(root);
        overlaps(touches_, [&](const Widget& a, const Widget& b, const std::string& size) {
            problems_.push_back(title(a) + " and " + title(b) + ": touch areas overlap by " + size);
        });
        overlaps(texts_, [&](const Widget& a, const Widget& b, const std::string& size) {
            problems_.push_back(title(a) + " and " + title(b) + ": texts overlap by " + size);
        });
        for (std::size_t i = 0; i < gold_.size(); ++i)
            for (std::size_t k = i + 1; k < gold_.size(); ++k)
                if (together(gold_[i], gold_[k]))
                    problems_.push_back("two gold buttons at once, " + title(*gold_[i].widget) + " and " + title(*gold_[k].widget));
    }

private:
    bool outside(const Widget& w) const
    {
        const Box &r = root_.box, &d = display_, &b = w.box;
        return b.x < std::min(r.x, d.x) - 1 || b.y < std::min(r.y, d.y) - 1 || b.right() > std::max(r.right(), d.right()) + 1 ||
            b.top() > std::max(r.top(), d.top()) + 1;
    }

    /// A price or a limit, and not how often a button does something.
    static bool tellsAmount(const std::string& words)
    {
        static const std::regex amount("^\\d+$|(\\d|二|三|四|五|六|七|八|九|十|百|千|万)(元宝|银两|人|个|天|小时|分钟)|\\d(级|点)");
        return std::regex_search(words, amount);
    }

    void say(const Widget& w, const std::string& what) { problems_.push_back(title(w) + ": " + what); }

    void look(const Widget& w)
    {
        path_.push_back(&w);
        for (const std::string& pic : {w.pic, w.dull, w.ticked, w.idle})
            if (!pic.empty() && !canDraw(kit_, pic)) say(w, "missing picture \"" + pic + "\"");
        if (const Picture* p = kit_.picture(w.pic); p && !p->ground.empty())
            grounds_.push_back({&w, path_, w.box}), dark_.push_back(p->ground != "light" && p->ground != "row");
        if (!w.longest.empty()) words(w);
        if (w.name.empty() && !w.sampleWords && tellsAmount(w.words))
            say(w, "an amount that nobody writes: name it, and let the code take it from game/rules");
        const bool button = w.kind == Kind::Button || w.kind == Kind::Check || w.kind == Kind::Field || (w.tap && !w.cover && !w.name.empty());
        if (button && std::min(w.box.w, w.box.h) < 60) say(w, "touch area of " + points(w.box.w) + "x" + points(w.box.h) + " is below 60");
        if (button || w.kind == Kind::List || w.kind == Kind::Scroll) touches_.push_back({&w, path_, w.box});
        if (w.pic == "gold") gold_.push_back({&w, path_, w.box});
        const auto moves = [](const Widget* p) { return p->pattern || p->kind == Kind::Scroll; };
        const bool free = w.cover || w.scale != 1 || !w.timelines.empty() || std::any_of(path_.begin(), path_.end(), moves);
        if (!free && outside(w) && !(path_.size() > 1 && outside(*path_[path_.size() - 2]))) say(w, "lies outside the window");
        if (!w.fill.empty()) rows(w);
        for (const Widget& child : w.has) look(child);
        path_.pop_back();
    }

    /// What is seen of the row after the last whole one should be a hint, not half a row.
    void rows(const Widget& list)
    {
        std::optional<Box> row;
        visit(root_, [&](const Widget& other) {
            if (!row && other.name == list.fill) row = other.box;
        });
        Problems ignored;
        if (!row && folder_.has(list.fill)) row = folder_.open(list.fill, ignored).box;
        if (!row) return say(list, "no row \"" + list.fill + "\"");
        const bool scrolled = std::any_of(path_.begin(), path_.end() - 1, [](const Widget* p) { return p->kind == Kind::Scroll; });
        if (list.sideways || scrolled) return;
        constexpr double hint = 26;
        const double room = list.box.h + list.gap, step = row->h + list.gap, rest = std::fmod(room, step);
        if (room > step && rest > hint) say(list, "rows of " + points(row->h) + " are cut through, " + points(rest) + " are left");
    }

    void words(const Widget& w)
    {
        if (!w.style.empty() && !kit_.styles.contains(w.style)) say(w, "unknown text style \"" + w.style + "\"");
        const TextStyle& style = kit_.style(w.style);
        const double room = w.box.w - 2 * w.padX;
        const stage::TextLines fitted = fitText(textWidth, style, w.longest, room, w.box.h, w.lines);
        if (fitted.leaves || int(fitted.lines.size()) > std::max(1, w.lines))
            say(w, "\"" + w.longest + "\" leaves its box of " + points(w.box.w) + "x" + points(w.box.h));
        const std::string missing = missingGlyphs(style, w.words == w.longest ? w.words : w.words + w.longest);
        if (!missing.empty()) say(w, "no glyph for " + missing);
        if (std::any_of(path_.begin(), path_.end(), [](const Widget* p) { return p->hidden; })) return;
        if (style.line == 0 && w.idle.empty()) readable(w, style);
        const std::string align = w.align.empty() ? style.align : w.align;
        const double left = align == "left" ? 0 : align == "right" ? room - fitted.width : (room - fitted.width) / 2;
        const double high = fitted.size * double(fitted.lines.size());
        const double bottom = w.lines > 1 && align != "centre" && !w.middle ? w.box.top() - high : w.box.y + (w.box.h - high) / 2;
        texts_.push_back({&w, path_, {w.box.x + w.padX + left, bottom, fitted.width, high}});
    }

    /// A text without an edge needs the opposite ground: the last one painted below its middle.
    void readable(const Widget& w, const TextStyle& style)
    {
        const Seen text{&w, path_, w.box};
        const double x = w.box.x + w.box.w / 2, y = w.box.y + w.box.h / 2;
        for (std::size_t i = grounds_.size(); i-- > 0;) {
            const Box& g = grounds_[i].box;
            const bool behind = std::find(path_.begin(), path_.end(), grounds_[i].widget) != path_.end() || together(text, grounds_[i]);
            if (!behind || x < g.x || x > g.right() || y < g.y || y > g.top()) continue;
            const art::Color c = art::hex(style.fill);
            if ((c.r + c.g + c.b < 1.8) == dark_[i]) say(w, dark_[i] ? "dark text on a dark ground" : "light text on a light ground");
            return;
        }
    }

    const Folder& folder_;
    const Kit& kit_;
    const Widget& root_;
    const Box display_;
    Problems& problems_;
    std::vector<const Widget*> path_;
    std::vector<Seen> touches_, texts_, gold_, grounds_;
    std::vector<bool> dark_;  // for each ground
};

}  // namespace

Problems lint(const Folder& folder, const std::string& name)
{
    Problems problems;
    for (const double width : {960, 853, 1386}) {  // windows stay as they are, full-screen views do not
        const Widget root = folder.open(name, problems, 0, width);
        Check(folder, root, width, problems);
    }
    std::sort(problems.begin(), problems.end());
    problems.erase(std::unique(problems.begin(), problems.end()), problems.end());
    return problems;
}

}  // namespace tool
