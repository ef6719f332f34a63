#include "publicUi/IconPanel.h"

#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/items/EquipColumns.h"
#include "manager/EffectManager.h"
#include "modules/equipment/EquipModule.h"
#include "modules/fetchWayShow/FetchWayView.h"
#include "modules/hero/HeroModule.h"
#include "modules/pet/PetModule.h"
#include "protocol/game_model_const.h"
#include "publicUi/PackVo.h"
#include "publicUi/PropInfoWindow.h"
#include "utils/ItemUtils.h"
#include "utils/TextColors.h"

using protocol::GameModelConst;

namespace {

std::shared_ptr<stage::Image> addMark(stage::Node& icon, stage::Vec2 place, const std::string& picture = {})
{
    const auto mark = icon.addChild(std::make_shared<stage::Image>(picture));
    mark->setPosition(place);
    return mark;
}

/// Broken where the thing ends and its part begins, or else next to the middle; a number stays whole.
std::string halved(const std::string& name)
{
    constexpr std::string_view dot = "·";
    if (const std::size_t at = name.find(dot); at != name.npos) return name.substr(0, at) + "\n" + name.substr(at + dot.size());
    const auto fromMiddle = [&](std::size_t at) { return std::abs(std::ssize(name) - 2 * std::ptrdiff_t(at)); };
    std::size_t best = 0;
    for (std::size_t at = 1; at < name.size(); ++at)
        if ((name[at] & 0xC0) == 0xC0 && fromMiddle(at) < fromMiddle(best)) best = at;  // before a Chinese character
    return best ? name.substr(0, best) + "\n" + name.substr(best) : name;
}

}  // namespace

IconPanel::IconPanel(Mode mode, bool withName) : Cell("IconPanel"), mode_(mode), badge_(addMark(widgets(), {42, 106}))
{
    setVisibleOf("text_shuzi01", mode == COUNT);
    setVisibleOf("text_shuzi02", mode == NEED);
    setVisibleOf("text_shuzi03", withName);
    setVisibleOf("bg_yanse", withName);
    if (!withName) widgets().setPosition(0, size().height / 2 - middle.y);  // then the picture stands in the middle
    find("ic_icon").setTouchable(false);                                    // the whole icon is
    onTap([this] { onClick_ ? std::function(onClick_)() : showInformation(); });
}

void IconPanel::setData(const ItemData& item, std::int64_t count, std::int64_t need)
{
    item_ = &item;
    setText("text_shuzi01", "x" + std::to_string(count));
    setText("text_shuzi02", fmt::format("{}/{}", count, need));
    if (mode_ == NEED) find<stage::Text>("text_shuzi02").setColor(need <= count ? textColor::enough : textColor::lacking);
    setNameString(item.name());
    setIcon(ItemUtils::getSmallIcon(item));
    badge_->setPicture(getBadge(item));
    item.equip().suitDataId ? addEquipSuitEffect() : removeEquipSuitEffect();
}

void IconPanel::setNameString(const std::string& name)
{
    struct Room {
        double height, middle, number;  // of the plate; how high the number stands over it
    };
    constexpr Room oneLine{28, 17, 50}, twoLines{45, 22.5, 56};
    constexpr double readable = 17, width = 126, ends = 4;
    auto& text = find<stage::Text>("text_shuzi03");
    auto& plate = find<stage::Image>("bg_yanse");
    text.setSize({width - ends, oneLine.height});
    text.setText(name);
    const bool isLong = text.lines().size < readable;
    const Room& room = isLong ? twoLines : oneLine;
    text.setSize({width - ends, room.height});
    if (isLong) text.setText(halved(name));
    text.setPosition(middle.x, room.middle);
    plate.setSize({width, room.height});
    plate.setPosition(middle.x, room.middle);
    for (const char* number : {"text_shuzi01", "text_shuzi02"}) find(number).setPosition(find(number).position().x, room.number);
    plate.setPicture(ItemUtils::getTextBgIcon(item_ ? item_->rarity() : GameModelConst::ItemData_RARITY_WHITE));
    plate.setVisible(find("text_shuzi03").visible() && !name.empty());
}

void IconPanel::setIcon(const std::string& picture) { find<stage::Image>("ic_icon").setPicture(picture); }

std::string IconPanel::getBadge(const ItemData& item)
{
    if (item.kind() == "HeroDebrisData") return "images/NewUi/Icon/icon_yinghun.png";
    if (item.kind() == "EquipDebrisData" || item.kind() == "PetDebrisData") return "images/NewUi/Icon/icon_suipian.png";
    return {};
}

void IconPanel::justShowFectchView(bool on)
{
    if (!invitation_) invitation_ = addMark(widgets(), {64, 120}, "images/NewUi/Text/text_qdianjihuoqu.png");
    invitation_->setVisible(on);
    onClick_ = {};
    if (on)
        onClick_ = [this] {
            if (item_) FetchWayView::show(*item_);
        };
}

void IconPanel::addEquipSuitEffect()
{
    removeEquipSuitEffect();
    if (!item_) return;
    glow_ = widgets().addChild(EffectManager::getEquipSuitEffect(item_->rarity()));
    glow_->setPosition(middle);
}

void IconPanel::removeEquipSuitEffect()
{
    if (glow_) std::exchange(glow_, nullptr)->dispose();
}

void IconPanel::showInformation()
{
    if (!item_) return;
    constexpr auto whose = HeroLineUpMainView::DATA_TYPE::otherPlayer;  // a row of a table belongs to nobody
    switch (item_->category()) {
    case GameModelConst::GridPackVo_PACK_TYPE_EQUIP:
    case GameModelConst::GridPackVo_PACK_TYPE_EQUIP_DEBRIS: return EquipModule::showEquipInfoView(PackVo::createEquipPackItemVo(*item_), whose);
    case GameModelConst::GridPackVo_PACK_TYPE_PET:
    case GameModelConst::GridPackVo_PACK_TYPE_PET_DEBRIS: return PetModule::openPetInfoView(PackVo::createPetPackItemVo(*item_), whose);
    case GameModelConst::GridPackVo_PACK_TYPE_HERO:
    case GameModelConst::GridPackVo_PACK_TYPE_HERO_DEBRIS: return HeroModule::showHeroInfo(PackVo::createHeroVo(*item_), whose);
    default: PropInfoWindow::showWindow(*item_);
    }
}
