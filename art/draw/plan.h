// The plan: every picture that the game needs, from the recipes in the res folder.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "art/recipes.h"

namespace art {

struct Picture {
    std::string file;               // below the output folder
    std::string recipe;             // as paint() takes it
    double w = 0, h = 0;            // in points
    double bleedX = 0, bleedY = 0;  // room around it, for shadows and ornaments
    double density = 0;             // pixels to a point; 0 as its size suggests
};

struct Plan {
    std::vector<Picture> pictures;
    std::map<std::string, std::string> texts;  // files that tell about pictures, with their content
};

/// Throws with file and line where a recipe list is not understood. Shapes must be loaded.
Plan planPictures(const std::string& res);

}  // namespace art
