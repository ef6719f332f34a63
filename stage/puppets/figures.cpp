#include "stage/puppets/figures.h"

#include <algorithm>
#include <filesystem>
#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include "stage/draw/pictures.h"
#include "stage/files/files.h"
#include "stage/log.h"
#include "stage/puppets/figure.h"

namespace stage {
namespace {

std::string nameOf(const std::string& path) { return std::filesystem::path(path).stem().string(); }

}  // namespace

std::shared_ptr<const Puppet> Figures::get(const std::string& name) const
{
    const auto found = held_.find(nameOf(name));
    return found == held_.end() ? nullptr : found->second;
}

std::shared_ptr<const Puppet> Figures::loadNow(const std::string& path)
{
    if (auto held = get(path)) return held;
    const std::string file = withEnding(path, ".puppet");
    const auto json = files_.readJson(file);
    if (!json) return log("no figure " + file), nullptr;
    try {
        auto puppet = std::make_shared<Puppet>(readPuppet(*json));
        puppet->picture = pictures_.get(withEnding(path, ".png"));
        held_[json->value("name", nameOf(path))] = puppet;
        return held_[nameOf(path)] = puppet;
    } catch (const std::exception& error) {
        return log(fmt::format("{}: {}", file, error.what())), nullptr;
    }
}

void Figures::load(const std::string& path, std::function<void(double)> onProgress, Owner owner)
{
    // The picture is what takes time; the text is read when it is there.
    const auto read = [this, path, onProgress = std::move(onProgress), owner](const std::string&, bool, const PictureRef&) {
        guard(onProgress, 0.5);
        loadNow(path);
        if (!owner.gone()) onProgress(1);
    };
    pictures_.load(withEnding(path, ".png"), read, owner);
}

void Figures::start(Figure& figure)
{
    const std::shared_ptr<Node> node = figure.weak_from_this().lock();
    const auto known = [&](const std::weak_ptr<Node>& each) { return each.lock() == node; };
    if (node && std::none_of(playing_.begin(), playing_.end(), known)) playing_.push_back(node);
}

void Figures::step(double seconds)
{
    for (const auto& weak : std::vector(playing_))
        if (const auto node = std::static_pointer_cast<Figure>(weak.lock()); node && node->playing() && node->onStage()) node->advance(seconds);
    std::erase_if(playing_, [](const auto& weak) {
        const auto node = std::static_pointer_cast<Figure>(weak.lock());
        return !node || !node->playing() || node->disposed();
    });
}

}  // namespace stage
