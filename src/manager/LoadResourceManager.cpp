#include "manager/LoadResourceManager.h"

#include <fmt/format.h>
#include <memory>

#include "scenes/LoadingScene.h"
#include "stage/puppets/figures.h"

void LoadResourceManager::loadAssetsTable(const std::vector<std::string>& names, std::function<void(double)> onEach, stage::Owner owner)
{
    struct Done {
        double pictures = 0, figures = 0;
    };
    const auto done = std::make_shared<Done>();
    const auto report = [done, onEach = std::move(onEach), count = double(names.size())](double progress) {
        if (progress < 1) return LoadingSceneFactory::progress(++done->pictures / count * 50);
        onEach(++done->figures / count);
    };
    for (const std::string& name : names) {
        const char* folder = name.find("effs") != std::string::npos ? "effs" : "actor";
        stage::App::get().figures().load(fmt::format("{0}/{1}/{1}", folder, name), report, owner);
    }
}
