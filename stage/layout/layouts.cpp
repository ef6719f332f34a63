#include "stage/layout/layouts.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "stage/draw/fonts.h"
#include "stage/files/files.h"
#include "stage/layout/build.h"
#include "stage/log.h"

namespace stage {
namespace {

layout::Json parsed(Files& files, const std::string& name)
{
    const auto text = files.read("layouts/" + name + ".json");
    if (!text) throw std::runtime_error("no such file");
    return layout::parse(*text);
}

}  // namespace

Layouts::Layouts(Files& files, Fonts& fonts, const layout::Display& display) : files_(files), fonts_(fonts), display_(display), kit_(readKit()) {}

/// Without it only the plain widgets of a layout show.
layout::Kit Layouts::readKit()
{
    try {
        return layout::readKit(parsed(files_, "kit"));
    } catch (const std::exception& error) {
        log(std::string("layouts/kit.json: ") + error.what());
        return {};
    }
}

std::shared_ptr<Widget> Layouts::load(const std::string& name)
{
    auto found = pool_.find(name);
    if (found == pool_.end()) {
        try {
            layout::Problems problems;
            found = pool_.emplace(name, std::make_shared<const layout::Widget>(read(name, problems))).first;
            for (const std::string& problem : problems) log("layout " + name + ": " + problem);
        } catch (const std::exception& error) {
            log("layout " + name + ": " + error.what());
            return nullptr;
        }
    }
    return buildWidgets(kit_, found->second, name);
}

bool Layouts::isWhole(const std::string& name)
{
    try {
        layout::Problems problems;
        read(name, problems);
        return problems.empty();
    } catch (const std::exception&) {
        return false;
    }
}

layout::Widget Layouts::read(const std::string& name, layout::Problems& problems)
{
    layout::Widget root = layout::readLayout(kit_, parsed(files_, name), problems);
    root.w = root.w.value_or(display_.width);
    root.h = root.h.value_or(display_.height);
    const auto width = [this](const layout::TextStyle& style, double size, const std::string& text) { return fonts_.width(text, style.font, size); };
    layout::resolve(kit_, width, root, problems, display_);
    layout::clearSamples(root);
    return root;
}

void Layouts::drop(const std::string& name) { pool_.erase(name); }

TextStyle Layouts::style(const std::string& name) const { return letters(kit_.style(name)); }

}  // namespace stage
