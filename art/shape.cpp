#include "art/shape.h"

#include <algorithm>
#include <fstream>
#include <set>
#include <sstream>
#include <stdexcept>

#include "art/label.h"

namespace art {
namespace {

constexpr double usualContour = 2.4;

struct Tint {
    std::string name;
    double light = 0, alpha = 1;
};
struct Stroke {
    std::string verb, name, motif;
    bool carved = false, both = false;
    Tint tint;
    double width = usualContour, step = 15, size = 1, turn = 0, by = 0;
    int times = 1;
    Point at{0, 0, false};
    std::vector<Point> points;
    std::vector<double> numbers;
};
struct Shape {
    std::map<std::string, double, std::less<>> values;
    std::vector<Stroke> strokes;
    std::string text;
};
std::map<std::string, Shape> shapes;
thread_local std::set<std::string> asked;
thread_local bool noting = false;

void note(const std::string& name)
{
    if (noting) asked.insert(name);
}

const Shape& find(const std::string& name)
{
    note(name);
    const auto it = shapes.find(name);
    if (it == shapes.end()) throw std::runtime_error("unknown shape " + name);
    return it->second;
}

Tint parseTint(const std::string& word)
{
    Tint t{word.substr(0, word.find_first_of("+-%"))};
    for (std::size_t i = t.name.size(); i < word.size(); i = word.find_first_of("+-%", i + 1)) {
        const double v = std::stod(word.substr(i + 1)) / 100;
        (word[i] == '%' ? t.alpha : t.light) = word[i] == '-' ? -v : v;
    }
    return t;
}

Stroke parseStroke(std::istringstream& words)
{
    Stroke s;
    words >> s.verb;
    if (s.verb == "use") words >> s.name;
    else if (s.verb != "rivet") {
        std::string tint;
        words >> tint;
        s.tint = parseTint(tint);
    }
    for (std::string w; words >> w;) {
        const auto eq = w.find('=');
        const std::string key = w.substr(0, eq), value = eq == std::string::npos ? "" : w.substr(eq + 1);
        if (w[0] == '$') s.name = w.substr(1);
        else if (w[0] & 0x80) s.name = w;  // Chinese text
        else if (value.empty() && w.find(',') != std::string::npos) s.points.push_back(parsePoints(w)[0]);
        else if (value.empty()) s.numbers.push_back(std::stod(w));
        else if (key == "w") s.width = std::stod(value);
        else if (key == "step") s.step = std::stod(value);
        else if (key == "size") s.size = std::stod(value);
        else if (key == "turn") s.turn = std::stod(value);
        else if (key == "by") s.by = std::stod(value);
        else if (key == "times") s.times = std::stoi(value);
        else if (key == "both") s.both = value == "1";
        else if (key == "at") s.at = parsePoints(value)[0];
        else if (key == "cut" || key == "carve") s.motif = value, s.carved = key == "carve";
        else throw std::runtime_error("unknown option " + w);
    }
    return s;
}

/// "arm=34,96": the second number is called arm2.
void readNumbers(const std::string& word, std::map<std::string, double, std::less<>>& values)
{
    const std::size_t eq = word.find('=');
    std::istringstream numbers(word.substr(eq + 1));
    int count = 0;
    for (std::string number; std::getline(numbers, number, ',');)
        values[word.substr(0, eq) + (++count > 1 ? std::to_string(count) : "")] = std::stod(number);
}

/// Lines that are no strokes: whoever paints a place reads them as its pieces.
bool isList(const std::string& name) { return name.starts_with("map/") || name.starts_with("land/") || name.starts_with("street/"); }

void paint(cairo_t* cr, const Stroke& s, const Dyes& d)
{
    if (s.verb == "use") return drawShape(cr, s.name, d);
    if (s.verb == "rivet") {
        for (const Point& p : s.points) rivet(cr, p.x, p.y, s.numbers.at(0));
        return;
    }
    const auto slot = d.slots.find(s.tint.name);
    Color c = slot != d.slots.end() ? slot->second : color(s.tint.name);
    c = s.tint.light < 0 ? dim(c, -s.tint.light) : lit(c, s.tint.light);
    c = fade(dim(c, d.shade), s.tint.alpha);
    const double narrow = s.width / usualContour;
    const double contour = d.contour > 0 ? d.contour * std::min(1.0, narrow) : s.width;
    const Ornament ornament{s.motif == "own" ? d.motif : s.motif, fade(s.carved ? fade(ink, 0.7) : fade(lit(c, 0.62), 0.85), d.ornament), s.step};
    if (s.verb == "leather" || s.verb == "fill" || s.verb == "line" || s.verb == "strap") {
        const bool closed = s.verb == "leather" || s.verb == "fill";
        spline(cr, s.name.empty() ? s.points : find(s.name + "/" + d.body).strokes.at(0).points, closed);
        if (s.verb == "leather") return leather(cr, c, contour, ornament);
        if (s.verb == "strap") return strap(cr, c, s.numbers.at(0), contour);
        set(cr, c);
        cairo_set_line_width(cr, d.contour > 0 && s.tint.name == "ink" ? d.contour * narrow : s.width);  // cords and straps are as wide as they are
        s.verb == "line" ? cairo_stroke(cr) : cairo_fill(cr);
    } else if (s.verb == "text") {
        const double size = s.numbers.at(0);
        cairo_matrix_t m;
        cairo_get_matrix(cr, &m);
        Scope scope(cr, s.points.at(0).x, s.points[0].y);
        if (m.xx * m.yy < m.xy * m.yx) cairo_scale(cr, -1, 1);  // who looks to the left can still be read
        label(cr, {kai, size, c, c, ink, 0, size * 0.04}, s.name, 0, 0, Align::Center);
    } else if (s.verb == "box") {
        const Point &p = s.points.at(0), &size = s.points.at(1);
        roundRect(cr, p.x, p.y, size.x, size.y, s.numbers.at(0));
        leather(cr, c, contour);
    } else
        for (const Point& p : s.points) {
            if (s.verb == "glow") glow(cr, p.x, p.y, s.numbers.at(0), c);
            else if (disc(cr, p.x, p.y, s.numbers.at(0)); s.verb == "ring") leather(cr, c, contour);
            else if (s.verb == "dot") flat(cr, c);
            else throw std::runtime_error("unknown stroke " + s.verb);
        }
}

}  // namespace

Recipe::Recipe(const std::string& line)
{
    std::istringstream words(line);
    for (std::string w; words >> w;)
        if (const auto eq = w.find('='); eq == std::string::npos) kind = w;
        else values_.emplace(w.substr(0, eq), w.substr(eq + 1));
}
std::string Recipe::text(std::string_view key, std::string_view fallback) const
{
    const auto it = values_.find(key);
    return it == values_.end() ? std::string(fallback) : it->second;
}
double Recipe::number(std::string_view key, double fallback) const
{
    const auto it = values_.find(key);
    return it == values_.end() ? fallback : std::stod(it->second);
}
std::vector<Point> Recipe::points(std::string_view key) const
{
    std::string all = text(key, "");
    std::replace(all.begin(), all.end(), ';', ' ');
    return parsePoints(all);
}

void loadShapes(const std::string& file)
{
    std::ifstream in(file);
    if (!in) throw std::runtime_error("cannot read " + file);
    int number = 0;
    Shape* shape = nullptr;
    bool list = false;
    for (std::string line; ++number, std::getline(in, line);) try {
            if (line.empty() || line[0] == '#') continue;
            std::istringstream words(line);
            if (line[0] == ' ') {
                if (!list) shape->strokes.push_back(parseStroke(words));
                shape->text += line + '\n';
                continue;
            }
            std::string name;
            words >> name;
            if (name == "include") {
                words >> name;
                loadShapes(file.substr(0, file.rfind('/') + 1) + name);
                continue;
            }
            list = isList(name);
            if (shapes.count(name)) throw std::runtime_error("defined twice: " + name);
            shape = &shapes[name];
            shape->text = line + '\n';
            for (std::string w; words >> w;) readNumbers(w, shape->values);
        } catch (const std::exception& e) {
            throw std::runtime_error(file + ":" + std::to_string(number) + ": " + e.what());
        }
}

void drawShape(cairo_t* cr, const std::string& name, const Dyes& dyes)
{
    for (const Stroke& s : find(name).strokes)
        for (int i = 0; i < s.times * (s.both ? 2 : 1); ++i) {
            Scope scope(cr, s.at.x, s.at.y, s.size, s.turn + i / (s.both ? 2 : 1) * s.by);
            if (s.both && i % 2) cairo_scale(cr, -1, 1);
            paint(cr, s, dyes);
        }
}
void traceShape(cairo_t* cr, const std::string& name) { spline(cr, shapePoints(name)); }
const std::vector<Point>& shapePoints(const std::string& name) { return find(name).strokes.at(0).points; }
std::vector<std::string> shapeList(const std::string& name)
{
    std::istringstream text(find(name).text);
    std::vector<std::string> lines;
    std::string line;
    std::getline(text, line);  // its name
    while (std::getline(text, line)) lines.push_back(line);
    return lines;
}
bool hasShape(const std::string& name)
{
    note(name);
    return shapes.contains(name);
}
std::string shapeText(const std::string& name)
{
    const auto it = shapes.find(name);
    return it == shapes.end() ? "" : it->second.text;
}
ShapesUsed::ShapesUsed()
{
    asked.clear();
    noting = true;
}
ShapesUsed::~ShapesUsed() { noting = false; }
std::vector<std::string> ShapesUsed::names() const { return {asked.begin(), asked.end()}; }
double shapeNumber(const std::string& name, std::string_view key, double fallback)
{
    const auto& values = find(name).values;
    const auto it = values.find(key);
    return it == values.end() ? fallback : it->second;
}
std::vector<std::string> shapesUnder(const std::string& family)
{
    std::vector<std::string> names;
    for (const auto& [name, shape] : shapes)
        if (name.starts_with(family + "/")) names.push_back(name.substr(family.size() + 1));
    return names;
}

}  // namespace art
