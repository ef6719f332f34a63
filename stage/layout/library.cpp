#include "stage/layout/library.h"

#include <stdexcept>

#include "stage/log.h"

namespace stage::layout {

std::string baseName(const std::string& path)
{
    const std::string file = path.substr(path.find_last_of('/') + 1);
    return file.substr(0, file.find('.'));
}

Library::Library(Read read, TextWidth textWidth) : read_(std::move(read)), textWidth_(std::move(textWidth))
{
    const auto text = read_("kit.json");
    if (!text) throw std::runtime_error("kit.json is missing");
    kit_ = readKit(parse(*text));
}

std::shared_ptr<const Widget> Library::open(const std::string& path, double screenWidth)
{
    const std::string name = baseName(path);
    Problems problems;
    try {
        auto file = files_.find(name);
        if (file == files_.end()) {
            const auto text = read_(name + ".json");
            if (!text) return log("layout " + name + " is missing"), nullptr;
            file = files_.emplace(name, File{readLayout(kit_, parse(*text), problems), 0, nullptr}).first;
        }
        auto& [lines, width, ready] = file->second;
        if (!ready || (!lines.w && width != screenWidth)) {  // a window has a width of its own
            Widget root = lines;
            root.w = lines.w.value_or(screenWidth), root.h = lines.h.value_or(640);
            resolve(kit_, textWidth_, root, problems);
            clearSamples(root);
            width = screenWidth, ready = std::make_shared<const Widget>(std::move(root));
        }
        for (const std::string& problem : problems) log("layout " + name + ": " + problem);
        return ready;
    } catch (const std::exception& error) {
        log("layout " + name + ": " + error.what());
        return nullptr;
    }
}

}  // namespace stage::layout
