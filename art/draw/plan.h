// The plan: every picture that the game needs, from the recipes in the res folder.
#pragma once
#include <string>
#include <vector>

namespace art {

struct Picture {
    std::string file;               // below the output folder
    std::string recipe;             // as paint() takes it
    double w = 0, h = 0;            // in points
    double bleedX = 0, bleedY = 0;  // room around it, for shadows and ornaments
    double density = 1;             // pixels to a point
};

/// Throws with file and line where a recipe list is not understood. Shapes must be loaded.
std::vector<Picture> planPictures(const std::string& res);

/// "a{01-03}.png 40x40 star on={1|2|3}" stands for three lines; all braces of a line are dealt out together.
std::vector<std::string> dealt(const std::string& line);

}  // namespace art
