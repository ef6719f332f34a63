#include "modules/home/HomePlantItem.h"

#include <fmt/format.h>

#include "game/data/DataCache.h"
#include "game/data/LeisureTables.h"
#include "manager/EffectManager.h"
#include "stage/files/files.h"

namespace {

std::string getIconPath(const std::string& icon)
{
    const std::string path = "images/NewUi/Icon/" + icon + ".png";
    return stage::App::get().files().exists(path) ? path : "images/NewUi/Icon/icon_zfupenzi.png";
}

}  // namespace

HomePlantItem::HomePlantItem(stage::Widget& panel) : ViewPart(panel)
{
    for (int number = 1; auto* icon = seek<stage::Image>(fmt::format("Icon_ZhiWu0{}", number)); ++number) {
        slots_.push_back({icon, &find(fmt::format("Btn_ZhiWu0{}", number)), &find(fmt::format("Txt_YiWanCheng0{}", number)),
            seek(fmt::format("Bg_Guang0{}", number))});
        slots_.back().mark->setVisible(false);
    }
}

void HomePlantItem::setTouchFunc(Touched touched)
{
    for (std::size_t slot = 0; slot < slots_.size(); ++slot)
        slots_[slot].button->onTap([this, slot, touched] {
            if (slot < plants_.size()) touched(protocol::PlantVo(plants_[slot]), slots_[slot].icon->boxInScene().centre());
        });
}

void HomePlantItem::updateData(std::vector<protocol::PlantVo> plants)
{
    plants_ = std::move(plants);
    for (std::size_t slot = 0; slot < std::min(slots_.size(), plants_.size()); ++slot) show(slot, plants_[slot].id, plants_[slot].matching);
}

void HomePlantItem::updateData(const std::vector<protocol::IllumePlantVo>& targets)
{
    for (std::size_t slot = 0; slot < std::min(slots_.size(), targets.size()); ++slot) show(slot, targets[slot].id, targets[slot].light);
}

void HomePlantItem::updateLightData(int index)
{
    if (index >= 0 && index < std::ssize(slots_)) light(slots_[std::size_t(index)], true);
}

bool HomePlantItem::isLightItem() const { return std::ranges::any_of(plants_, &protocol::PlantVo::matching); }

void HomePlantItem::show(std::size_t slot, int plantId, bool lit)
{
    if (const auto plant = DataCache::getHomeSelectData(plantId)) slots_[slot].icon->setPicture(getIconPath(plant->icon));
    light(slots_[slot], lit);
}

void HomePlantItem::light(const Slot& slot, bool on)
{
    constexpr auto name = "homePlant";
    slot.mark->setVisible(on);
    if (slot.beams) slot.beams->setVisible(on);
    else slot.icon->setGrey(on);
    stage::Node* glow = slot.icon->childByName(name);
    if (glow && !on) glow->dispose();
    if (glow || !on) return;
    const auto added = slot.icon->addChild(EffectManager::getArmature(EffectManager::EFFECT_NAME_HOME_PLANT));
    added->setName(name);
    added->setPosition(slot.icon->size().width / 2, slot.icon->size().height / 2);
}
