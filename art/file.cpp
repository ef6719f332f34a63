#include "art/file.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <libimagequant.h>
#include <memory>
#include <png.h>
#include <stdexcept>

// jpeglib.h stands on stdio.h.
#include <jpeglib.h>

namespace art {
namespace {

struct Pixels {
    int width, height;
    std::vector<liq_color> colors;
};

/// Cairo keeps colours multiplied by their opacity; files do not.
Pixels pixelsOf(const Canvas& canvas)
{
    cairo_surface_t* surface = cairo_get_target(canvas);
    cairo_surface_flush(surface);
    const int width = cairo_image_surface_get_width(surface), height = cairo_image_surface_get_height(surface);
    const unsigned char* data = cairo_image_surface_get_data(surface);
    const int stride = cairo_image_surface_get_stride(surface);
    Pixels pixels{width, height, std::vector<liq_color>(std::size_t(width) * std::size_t(height))};
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const std::uint32_t c = reinterpret_cast<const std::uint32_t*>(data + std::ptrdiff_t(y) * stride)[x], a = c >> 24;
            auto part = [&](int shift) { return static_cast<unsigned char>(a ? std::min(255u, (((c >> shift) & 255) * 255 + a / 2) / a) : 0); };
            pixels.colors[std::size_t(y) * std::size_t(width) + std::size_t(x)] = {part(16), part(8), part(0), static_cast<unsigned char>(a)};
        }
    return pixels;
}

struct Indexed {
    std::vector<unsigned char> rows;
    liq_palette palette;
};

struct Destroy {
    void operator()(liq_attr* a) const { liq_attr_destroy(a); }
    void operator()(liq_image* i) const { liq_image_destroy(i); }
    void operator()(liq_result* r) const { liq_result_destroy(r); }
};

Indexed reduce(const Pixels& pixels)
{
    const std::unique_ptr<liq_attr, Destroy> how(liq_attr_create());
    liq_set_speed(how.get(), 5);
    liq_set_quality(how.get(), 0, 82);  // as many colours as the eye can tell
    const std::unique_ptr<liq_image, Destroy> image(liq_image_create_rgba(how.get(), pixels.colors.data(), pixels.width, pixels.height, 0));
    liq_result* result = nullptr;
    if (!image || liq_image_quantize(image.get(), how.get(), &result) != LIQ_OK) throw std::runtime_error("cannot reduce the colours");
    const std::unique_ptr<liq_result, Destroy> owner(result);
    liq_set_dithering_level(result, 0.25);  // enough against rings in a night sky; full strength makes large files
    Indexed indexed{std::vector<unsigned char>(pixels.colors.size()), {}};
    if (liq_write_remapped_image(result, image.get(), indexed.rows.data(), indexed.rows.size()) != LIQ_OK)
        throw std::runtime_error("cannot reduce the colours");
    indexed.palette = *liq_get_palette(result);
    return indexed;
}

/// What is all clear takes the colour of the edges beside it: scaled pictures would get a dark or a light seam.
void colourClear(liq_palette& palette)
{
    unsigned r = 0, g = 0, b = 0, sum = 0;
    for (unsigned i = 0; i < palette.count; ++i) {
        const liq_color& c = palette.entries[i];
        if (c.a == 0 || c.a == 255) continue;
        r += c.r, g += c.g, b += c.b, ++sum;
    }
    for (unsigned i = 0; sum > 0 && i < palette.count; ++i)
        if (liq_color& c = palette.entries[i]; c.a == 0)
            c = {static_cast<unsigned char>(r / sum), static_cast<unsigned char>(g / sum), static_cast<unsigned char>(b / sum), 0};
}

void writePng(std::FILE* file, const Pixels& pixels)
{
    Indexed indexed = reduce(pixels);
    colourClear(indexed.palette);
    png_structp png = png_create_write_struct(
        PNG_LIBPNG_VER_STRING, nullptr, [](png_structp, png_const_charp why) { throw std::runtime_error(why); }, nullptr);
    png_infop info = png_create_info_struct(png);
    png_init_io(png, file);
    png_set_compression_level(png, 7);
    png_set_compression_mem_level(png, 9);
    png_set_filter(png, 0, PNG_FILTER_NONE);
    const unsigned count = indexed.palette.count;
    const int depth = count <= 2 ? 1 : count <= 4 ? 2 : count <= 16 ? 4 : 8;
    png_set_IHDR(png, info, png_uint_32(pixels.width), png_uint_32(pixels.height), depth, PNG_COLOR_TYPE_PALETTE, PNG_INTERLACE_NONE,
        PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    png_color colors[256];
    png_byte alphas[256];
    for (unsigned i = 0; i < count; ++i) {
        const liq_color& c = indexed.palette.entries[i];
        colors[i] = {c.r, c.g, c.b}, alphas[i] = c.a;
    }
    png_set_PLTE(png, info, colors, int(count));
    png_set_tRNS(png, info, alphas, int(count), nullptr);
    png_write_info(png, info);
    png_set_packing(png);
    for (int y = 0; y < pixels.height; ++y) png_write_row(png, indexed.rows.data() + std::ptrdiff_t(y) * pixels.width);
    png_write_end(png, info);
    png_destroy_write_struct(&png, &info);
}

bool opaque(const Pixels& pixels)
{
    return std::ranges::all_of(pixels.colors, [](const liq_color& c) { return c.a == 255; });
}

void writeJpeg(std::FILE* file, const Pixels& pixels)
{
    jpeg_compress_struct jpeg;
    jpeg_error_mgr errors;
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    jpeg_stdio_dest(&jpeg, file);
    jpeg.image_width = JDIMENSION(pixels.width), jpeg.image_height = JDIMENSION(pixels.height);
    jpeg.input_components = 3, jpeg.in_color_space = JCS_RGB;
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, 82, TRUE);
    jpeg.comp_info[0].h_samp_factor = jpeg.comp_info[0].v_samp_factor = 1;  // full colour: red edges would blur
    jpeg.optimize_coding = TRUE;
    jpeg_start_compress(&jpeg, TRUE);
    std::vector<unsigned char> row(std::size_t(pixels.width) * 3);
    while (jpeg.next_scanline < jpeg.image_height) {
        const liq_color* from = pixels.colors.data() + std::ptrdiff_t(jpeg.next_scanline) * pixels.width;
        for (std::size_t x = 0; x < std::size_t(pixels.width); ++x) row[x * 3] = from[x].r, row[x * 3 + 1] = from[x].g, row[x * 3 + 2] = from[x].b;
        JSAMPROW rows[] = {row.data()};
        jpeg_write_scanlines(&jpeg, rows, 1);
    }
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
}

}  // namespace

void save(const Canvas& canvas, const std::string& file)
{
    const std::filesystem::path place(file);
    if (place.has_parent_path()) std::filesystem::create_directories(place.parent_path());
    const std::string half = file + ".part";
    {
        const std::unique_ptr<std::FILE, int (*)(std::FILE*)> out(std::fopen(half.c_str(), "wb"), std::fclose);
        if (!out) throw std::runtime_error("cannot write " + half);
        const Pixels pixels = pixelsOf(canvas);
        // The client looks at the bytes, not at the name: clear corners stay clear under either, and whole landscapes are quick to write.
        const bool landscape = pixels.colors.size() > 300'000;
        (place.extension() == ".jpg" || landscape) && opaque(pixels) ? writeJpeg(out.get(), pixels) : writePng(out.get(), pixels);
        if (std::fflush(out.get()) || std::ferror(out.get())) throw std::runtime_error("cannot write " + half);
    }
    std::filesystem::rename(half, file);
}

void saveText(const std::string& text, const std::string& file)
{
    const std::filesystem::path place(file);
    if (place.has_parent_path()) std::filesystem::create_directories(place.parent_path());
    const std::string half = file + ".part";
    if (!(std::ofstream(half) << text).flush()) throw std::runtime_error("cannot write " + half);
    std::filesystem::rename(half, file);
}

}  // namespace art
