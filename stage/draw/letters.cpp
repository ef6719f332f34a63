#include "stage/draw/letters.h"

#include <cmath>
#include <ft2build.h>

#include FT_ADVANCES_H
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

namespace stage {
namespace {

constexpr std::size_t shapesToKeep = 6000;

}  // namespace

struct Letters::Face {
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    FT_Stroker stroker = nullptr;

    /// Of the same file one face is enough to hold it in memory.
    explicit Face(const std::string& file, const Face* first = nullptr)
    {
        FT_Init_FreeType(&library);
        const FT_Stream held = first && first->face ? first->face->stream : nullptr;
        const FT_Error failed = held && held->base ? FT_New_Memory_Face(library, held->base, FT_Long(held->size), 0, &face)
                                                   : FT_New_Face(library, file.c_str(), 0, &face);
        if (failed) face = nullptr;
        FT_Stroker_New(library, &stroker);
    }
    ~Face()
    {
        FT_Stroker_Done(stroker);
        FT_Done_FreeType(library);  // and its face
    }
    Face(const Face&) = delete;
    Shape draw(unsigned index, FT_F26Dot6 size, FT_Fixed radius, int shift) const;
};

Letters::Letters(const std::string& file) : file_(file), face_(std::make_unique<Face>(file)) {}

Letters::~Letters() = default;

bool Letters::empty() const { return !face_->face; }

const Letters::Letter& Letters::letter(char32_t character)
{
    const auto [known, isNew] = letters_.try_emplace(character);
    if (isNew && empty()) {
        known->second = {0, character < 0x2000 ? 0.5 : 1.0};
    } else if (isNew) {
        FT_Face face = face_->face;
        unsigned index = FT_Get_Char_Index(face, character);
        const bool blank = character <= ' ' || character == 0xa0 || character == 0x3000;
        // Some fonts list letters without a shape.
        if (!blank && (FT_Load_Glyph(face, index, FT_LOAD_NO_SCALE) != 0 || face->glyph->outline.n_points == 0)) index = 0;
        FT_Fixed width = 0;
        FT_Get_Advance(face, index, FT_LOAD_NO_SCALE, &width);
        known->second = {index, double(width) / face->units_per_EM};
    }
    return known->second;
}

bool Letters::has(char32_t character) { return letter(character).index != 0; }

double Letters::width(char32_t character) { return letter(character).width; }

Shape Letters::Face::draw(unsigned index, FT_F26Dot6 size, FT_Fixed radius, int shift) const
{
    Shape shape;
    FT_Glyph glyph = nullptr;
    if (!face || FT_Set_Char_Size(face, 0, size, 72, 72) != 0 || FT_Load_Glyph(face, index, FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING) != 0 ||
        FT_Get_Glyph(face->glyph, &glyph) != 0)
        return shape;
    if (radius > 0) {
        FT_Stroker_Set(stroker, radius, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
    }
    FT_Vector origin{shift * 16, 0};
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &origin, true) == 0) {
        const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        const FT_Bitmap& bitmap = drawn->bitmap;
        shape = {drawn->left, -drawn->top, int(bitmap.width), int(bitmap.rows), {}};
        shape.cover.reserve(std::size_t(bitmap.width) * bitmap.rows);
        for (unsigned y = 0; y < bitmap.rows; ++y)
            shape.cover.insert(
                shape.cover.end(), bitmap.buffer + std::ptrdiff_t(y) * bitmap.pitch, bitmap.buffer + std::ptrdiff_t(y) * bitmap.pitch + bitmap.width);
    }
    FT_Done_Glyph(glyph);
    return shape;
}

std::shared_ptr<const Shape> Letters::shape(char32_t character, double pixels, double growth, int shift)
{
    std::unique_lock lock(mutex_);
    const unsigned index = letter(character).index;
    const auto size = FT_F26Dot6(std::lround(pixels * 64)), radius = FT_Fixed(std::lround(growth * 64));
    const std::uint64_t key =
        std::uint64_t(index) << 40 | std::uint64_t(size & 0xffffff) << 16 | std::uint64_t(radius & 0x3fff) << 2 | std::uint64_t(shift);
    if (const auto known = shapes_.find(key); known != shapes_.end()) return known->second;

    std::unique_ptr<Face> face;
    if (!resting_.empty()) face = std::move(resting_.back()), resting_.pop_back();
    lock.unlock();
    if (!face) face = std::make_unique<Face>(file_, face_.get());
    auto shape = std::make_shared<const Shape>(face->draw(index, size, radius, shift));
    lock.lock();
    resting_.push_back(std::move(face));
    if (shapes_.size() >= shapesToKeep) shapes_.clear();
    return shapes_[key] = std::move(shape);
}

}  // namespace stage
