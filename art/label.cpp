#include "art/label.h"

#include <cairo-ft.h>
#include <map>
#include <set>
#include <stdexcept>
#include <vector>

namespace art {

/// The font's own letters: where it has no bold face, broadened ones would be wider than those that the game draws.
void chooseFace(cairo_t* cr, const char* family)
{
    thread_local std::map<std::string, cairo_font_face_t*> faces;
    cairo_font_face_t*& face = faces[family];
    if (!face) {
        const bool bold = std::string_view(family) == kai;
        FcPattern* wanted = FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, family, FC_WEIGHT, FcTypeInteger,
            bold ? FC_WEIGHT_BOLD : FC_WEIGHT_NORMAL, static_cast<char*>(nullptr));
        FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
        FcDefaultSubstitute(wanted);
        FcResult result = FcResultMatch;
        FcPattern* found = FcFontMatch(nullptr, wanted, &result);
        FcPatternDel(found, FC_EMBOLDEN);
        face = cairo_ft_font_face_create_for_pattern(found);
        FcPatternDestroy(found), FcPatternDestroy(wanted);
    }
    cairo_set_font_face(cr, face);
}

namespace {

void choose(cairo_t* cr, const Lettering& s)
{
    chooseFace(cr, s.family);
    cairo_set_font_size(cr, s.size);
    thread_local std::set<std::string> known;
    if (known.count(s.family)) return;  // a missing font must stop the build, not change the pictures
    cairo_scaled_font_t* font = cairo_get_scaled_font(cr);
    const FT_Face face = cairo_ft_scaled_font_lock_face(font);
    const bool right = face && std::string(s.family) == face->family_name;
    if (face) cairo_ft_scaled_font_unlock_face(font);
    if (!right) throw std::runtime_error(std::string("font not installed: ") + s.family);
    known.insert(s.family);
}

/// Figures are upright among words of the brush, too. Those alone, the numbers of a fight, keep their own look.
template <class Run> void eachRun(cairo_t* cr, Lettering s, const std::string& text, Run run)
{
    const bool alone = text.find_first_not_of("0123456789") == text.npos;
    const auto figure = [&](std::size_t place) { return !alone && text[place] >= '0' && text[place] <= '9'; };
    const char* const family = s.family;
    for (std::size_t from = 0, to = 0; from < text.size(); from = to) {
        while (to < text.size() && figure(to) == figure(from)) ++to;
        s.family = figure(from) ? hei : family;
        choose(cr, s);
        run(text.substr(from, to - from).c_str());
    }
}

double advance(cairo_t* cr, const Lettering& s, const std::string& text)
{
    double sum = 0;
    eachRun(cr, s, text, [&](const char* part) {
        cairo_text_extents_t e;
        cairo_text_extents(cr, part, &e);
        sum += e.x_advance;
    });
    return sum;
}

void pathOf(cairo_t* cr, const Lettering& s, const std::string& text)
{
    eachRun(cr, s, text, [cr](const char* part) { cairo_text_path(cr, part); });
}

}  // namespace

std::vector<std::string> letters(const std::string& text)
{
    std::vector<std::string> out;
    for (unsigned char c : text)
        if ((c & 0xc0) != 0x80) out.emplace_back(1, char(c));
        else out.back() += char(c);
    return out;
}

double labelWidth(const Lettering& s, const std::string& text)
{
    thread_local const Canvas board(1, 1);
    return advance(board, s, text);
}

void letterPath(cairo_t* cr, const Lettering& s, const std::string& letter, double x, double y)
{
    cairo_move_to(cr, x - advance(cr, s, letter) / 2, y + s.size * 0.36);
    pathOf(cr, s, letter);
}

void label(cairo_t* cr, const Lettering& s, const std::string& text, double x, double y, Align align)
{
    if (align != Align::Left) x -= advance(cr, s, text) * (align == Align::Center ? 0.5 : 1);
    const double base = y + s.size * 0.36;
    cairo_new_path(cr);
    cairo_move_to(cr, x, base);
    pathOf(cr, s, text);
    if (s.line > 0) {
        cairo_set_line_width(cr, s.line * 2 + s.weight);
        set(cr, s.edge);
        cairo_stroke_preserve(cr);
    }
    cairo_pattern_t* g = cairo_pattern_create_linear(0, y - s.size * 0.45, 0, y + s.size * 0.45);
    cairo_pattern_add_color_stop_rgba(g, 0, s.fill.r, s.fill.g, s.fill.b, s.fill.a);
    cairo_pattern_add_color_stop_rgba(g, 1, s.lower.r, s.lower.g, s.lower.b, s.lower.a);
    cairo_set_source(cr, g);
    cairo_set_line_width(cr, s.weight);
    if (s.weight > 0) cairo_stroke_preserve(cr);
    cairo_fill(cr);
    cairo_pattern_destroy(g);
}

void labelDown(cairo_t* cr, const Lettering& s, const std::string& text, double x, double y)
{
    for (const std::string& c : letters(text)) label(cr, s, c, x, y + s.size * 0.5, Align::Center), y += s.size * 1.08;
}

double paragraph(cairo_t* cr, const Lettering& s, const std::string& text, double x, double y, double width)
{
    static const std::string closing = "，。、；：！？）》」”’";
    std::string line;
    auto flush = [&] {
        label(cr, s, line, x, y + s.size * 0.7);
        y += s.size * 1.42;
        line.clear();
    };
    for (const std::string& c : letters(text)) {
        if (c == "\n") {
            flush();
            continue;
        }
        if (advance(cr, s, line + c) > width && closing.find(c) == std::string::npos) flush();
        line += c;
    }
    if (!line.empty()) flush();
    return y;
}

}  // namespace art
