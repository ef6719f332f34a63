#include "art/layout/text.h"

#include <cairo-ft.h>
#include <unordered_map>

namespace tool {
namespace {

cairo_t* choose(const TextStyle& style, double size)
{
    static art::Canvas canvas(1, 1);
    art::chooseFace(canvas, style.font == "kai" ? art::kai : art::hei);
    cairo_set_font_size(canvas, size);
    return canvas;
}

}  // namespace

art::Lettering letteringOf(const TextStyle& style, double size)
{
    return {
        style.font == "kai" ? art::kai : art::hei, size, art::hex(style.fill), art::hex(style.lower), art::hex(style.edge), style.line, style.weight};
}

double textWidth(const TextStyle& style, double size, const std::string& text)
{
    static std::unordered_map<std::string, double> known;  // the same words come again and again
    const auto [entry, fresh] = known.try_emplace(style.font + std::to_string(int(size * 4)) + text);
    if (fresh) entry->second = art::labelWidth(letteringOf(style, size), text);
    return entry->second;
}

std::string missingGlyphs(const TextStyle& style, const std::string& text)
{
    cairo_scaled_font_t* font = cairo_get_scaled_font(choose(style, style.size));
    const FT_Face face = cairo_ft_scaled_font_lock_face(font);
    std::string missing;
    for (const std::string& letter : art::letters(text)) {
        unsigned code = static_cast<unsigned char>(letter[0]);
        if (letter.size() > 1) {
            code &= 0x7f >> letter.size();
            for (std::size_t i = 1; i < letter.size(); ++i) code = code << 6 | (letter[i] & 0x3f);
        }
        if (code >= ' ' && FT_Get_Char_Index(face, code) == 0) missing += letter;
    }
    cairo_ft_scaled_font_unlock_face(font);
    return missing;
}

}  // namespace tool
