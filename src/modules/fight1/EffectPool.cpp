#include "modules/fight1/EffectPool.h"

#include "manager/SoundManager.h"
#include "modules/fight/config/ConfigManager.h"
#include "stage/app.h"
#include "stage/puppets/figures.h"

namespace {

constexpr int figuresOfEach = 20;

}  // namespace

void EffectPool::add(const std::string& name)
{
    const auto puppet = stage::App::get().figures().get(name);
    puppets_[name] = puppet;
    if (!puppet || !name.starts_with("effs_")) return;
    const int id = std::stoi(name.substr(5));
    if (const EffectConfig* config = ConfigManager::getEffectConfig(id)) loadSound(config->sound);
    Effect& effect = effects_[id];
    effect.puppet = puppet;
    for (int i = 0; i < figuresOfEach; ++i) effect.idle.push_back(std::make_shared<stage::Figure>(puppet));
}

void EffectPool::clear() { puppets_.clear(), effects_.clear(), only_.clear(); }

std::shared_ptr<stage::Figure> EffectPool::make(const std::string& name)
{
    auto& puppet = puppets_[name];
    if (!puppet) puppet = stage::App::get().figures().loadNow(name);
    return std::make_shared<stage::Figure>(puppet);
}

std::shared_ptr<stage::Figure> EffectPool::only(const std::string& name)
{
    auto& figure = only_[name];
    if (!figure) figure = make(name);
    figure->removeFromParent();
    figure->reset();
    return figure;
}

std::shared_ptr<stage::Figure> EffectPool::getEff(int effectId)
{
    const auto found = effects_.find(effectId);
    if (found == effects_.end()) return nullptr;
    auto& idle = found->second.idle;
    if (idle.empty()) idle.push_back(std::make_shared<stage::Figure>(found->second.puppet));
    const auto figure = std::move(idle.back());
    idle.pop_back();
    figure->setTag(effectId);
    figure->setSpeed(speed_);
    return figure;
}

void EffectPool::recycleEff(const std::shared_ptr<stage::Figure>& figure)
{
    const int effectId = figure->tag();
    figure->removeFromParent();
    figure->reset();
    effects_[effectId].idle.push_back(figure);
}

std::shared_ptr<stage::Figure> EffectPool::playOnce(int effectId, stage::Node& parent, int z, std::function<void()> ended)
{
    const auto figure = getEff(effectId);
    if (!figure) return nullptr;
    parent.addChild(figure, z);
    figure->setMovementHandler([this, ended = std::move(ended)](stage::Figure& effect, const stage::MovementEvent& event) {
        if (event.kind == stage::MovementEvent::Started) return;
        const auto end = ended;
        recycleEff(std::static_pointer_cast<stage::Figure>(effect.shared_from_this()));
        if (end) end();
    });
    play(*figure);
    return figure;
}

void EffectPool::play(stage::Figure& effect) { effect.play(std::to_string(effect.tag())); }
