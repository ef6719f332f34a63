#include "art/draw/kit_pictures.h"

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>

#include "stage/layout/kit.h"

namespace art {
namespace {

namespace fs = std::filesystem;

stage::layout::Json read(const fs::path& file)
{
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return stage::layout::parse(text.str());
}

}  // namespace

std::vector<Picture> kitPictures(const std::string& layouts)
{
    const fs::path kitPath = fs::path(layouts) / "kit.json";
    if (!fs::exists(kitPath)) return {};
    const stage::layout::Kit kit = stage::layout::readKit(read(kitPath));

    std::set<std::string> names;
    for (const auto& file : fs::directory_iterator(layouts)) {
        if (file.path().extension() != ".json" || file.path() == kitPath) continue;
        stage::layout::Problems problems;  // are the layout lint's business
        visit(readLayout(kit, read(file.path()), problems), [&](const stage::layout::Widget& widget) {
            if (!widget.samplePic) names.insert(widget.pic);
            names.insert({widget.dull, widget.ticked, widget.idle});
        });
    }

    std::vector<Picture> plan;
    for (const std::string& name : names) {
        const stage::layout::Picture* picture = name.empty() ? nullptr : kit.picture(name);
        if (!picture) continue;
        const std::string& recipe = kit.pictures.contains(name) ? picture->draw : name;
        plan.push_back({"res/publish/" + stage::layout::kitFile(name), recipe, picture->w, picture->h, picture->bleedX, picture->bleedY});
    }
    return plan;
}

}  // namespace art
