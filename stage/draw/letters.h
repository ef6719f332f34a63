// The letters of one font: their widths, and their shapes at any size, thickened as much as asked for.
#pragma once
#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <unordered_map>
#include <vector>

namespace stage {

/// How much of each pixel a letter covers, placed from its origin on the base line; y runs downward.
struct Shape {
    int left = 0, top = 0, width = 0, height = 0;
    std::vector<std::uint8_t> cover;
};

class Letters {
public:
    /// A file that holds no font gives blank letters.
    explicit Letters(const std::string& file);
    ~Letters();

    bool empty() const;
    bool has(char32_t character);
    double width(char32_t character);  // at size 1

    /// `growth` is added on every side. The origin lies `shift` quarters of a pixel to the right of a pixel's edge. From several threads at a time,
    /// while none of them measures.
    std::shared_ptr<const Shape> shape(char32_t character, double pixels, double growth, int shift);

private:
    struct Face;
    struct Letter {
        unsigned index;
        double width;
    };
    const Letter& letter(char32_t character);

    const std::string file_;
    std::unique_ptr<Face> face_;
    std::unordered_map<char32_t, Letter> letters_;
    std::mutex mutex_;
    std::vector<std::unique_ptr<Face>> resting_;  // a face serves one thread at a time
    std::unordered_map<std::uint64_t, std::shared_ptr<const Shape>> shapes_;
};

}  // namespace stage
