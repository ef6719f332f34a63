#include "utils/ItemUtils.h"

#include <array>
#include <charconv>
#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "manager/ErrorMessageManager.h"
#include "protocol/game_model_const.h"
#include "stage/app.h"
#include "stage/draw/sprite.h"
#include "stage/files/files.h"

namespace {

using protocol::GameModelConst;

/// White, green, blue, purple; `other` is the place for any other rarity.
template <class T> T byRarity(int rarity, const std::array<T, 4>& all, std::size_t other = 0)
{
    constexpr int white = GameModelConst::ItemData_RARITY_WHITE;
    return all[rarity >= white && rarity < white + 4 ? std::size_t(rarity - white) : other];
}

std::string background(const char* name) { return fmt::format("publish/images/NewUi/BackGround/{}.png", name); }

std::shared_ptr<stage::Node> starRow(int lit, int total, const std::string& gold, const std::string& grey, double step)
{
    const auto row = std::make_shared<stage::Node>();
    stage::Size size;
    for (int i = 0; i < (total ? total : lit); ++i) {
        const auto star = row->addChild(std::make_shared<stage::Sprite>(i < lit ? gold : grey));
        star->setAnchor({0, 0});
        star->setPosition(step * i, 0);
        size = {step * i + star->size().width, std::max(size.height, star->size().height)};
    }
    row->setSize(size);
    return row;
}

std::string firstOf(std::initializer_list<std::string> paths, const std::string& icon)
{
    for (const std::string& path : paths)
        if (stage::App::get().files().exists(path)) return path;
    ErrorMessageManager::showError("不存在图片" + icon);
    return {};
}

}  // namespace

stage::Color ItemUtils::getNameColor(int rarity)
{
    return byRarity<stage::Color>(rarity, {{{255, 255, 255}, {0, 255, 0}, {0, 255, 255}, {255, 0, 255}}});
}

stage::Color ItemUtils::getStarStoneNameColor(int grade)
{
    return grade == 5 ? stage::Color{255, 165, 0} : getNameColor(grade + GameModelConst::ItemData_RARITY_WHITE - 1);
}

std::string ItemUtils::getStarStoneTextBgIcon(int grade)
{
    return grade == 5 ? background("bg_biaoqian07a") : getTextBgIcon(grade + GameModelConst::ItemData_RARITY_WHITE - 1);
}

std::string ItemUtils::getItemCard(int rarity)
{
    return background(byRarity<const char*>(rarity, {"bg_kapaihuise", "bg_kapailvse", "bg_kapailanse", "bg_kapaizise"}));
}

std::string ItemUtils::getItemCardFront(int rarity)
{
    return background(byRarity<const char*>(rarity, {"bg_kapaihuiqian", "bg_kapailvqian", "bg_kapailanqian", "bg_kapaiziqian"}));
}

std::string ItemUtils::getHeroCardPinji(int rarity)
{
    return background(
        byRarity<const char*>(rarity, {"bg_kapaihuipzbiaoqian", "bg_kapailvpzbiaoqian", "bg_kapailanpzbianqian", "bg_kapaizipzbiaoqian"}, 3));
}

std::string ItemUtils::getHeroCardMzc(int rarity)
{
    return background(
        byRarity<const char*>(rarity, {"bg_kapaihuimzbiaoqian", "bg_kapailvmzbiaoqian", "bg_kapailanmzbianqian", "bg_kapaizimzbiaoqian"}, 3));
}

std::string ItemUtils::getTextBgIcon(int rarity)
{
    return background(byRarity<const char*>(rarity, {"bg_biaoqian04", "bg_biaoqian05", "bg_biaoqian06", "bg_biaoqian07"}));
}

std::string ItemUtils::getMaxTextBgIcon(int rarity)
{
    return fmt::format(
        "images/NewUi/BackGround/{}.png", byRarity<const char*>(rarity, {"bg_bianqianhui", "bg_bianqianlv", "bg_bianqianlan", "bg_bianqianzi"}));
}

std::string ItemUtils::getNewBigStarPath(int rarity)
{
    return fmt::format("images/NewUi/Icon/icon_xingxing{}.png", byRarity<int>(rarity, {2, 3, 4, 5}, 3));
}

std::shared_ptr<stage::Node> ItemUtils::getNewBigStar(int rarity)
{
    const auto badge = std::make_shared<stage::Node>();
    badge->addChild(std::make_shared<stage::Sprite>(getNewBigStarPath(rarity)))->setAnchor({0, 0});
    return badge;
}

std::string ItemUtils::getOccupationIcon(int occupation)
{
    switch (occupation) {
    case GameModelConst::HeroData_OCCUPATION_MASTER: return "images/NewUi/Icon/icon_wu01.png";
    case GameModelConst::HeroData_OCCUPATION_SWORDMAN: return "images/NewUi/Icon/icon_jian01.png";
    case GameModelConst::HeroData_OCCUPATION_WIZARD: return "images/NewUi/Icon/icon_shu01.png";
    default: return "images/NewUi/Icon/icon_dao01.png";
    }
}

std::string ItemUtils::getHeroBigIcon(const HeroData& hero) { return getHeroBigIcon(hero.icon()); }

std::string ItemUtils::getItemSmallIcon(const std::string& icon)
{
    return firstOf({"images/item/small/" + icon + ".jpg", getHeroSmallIcon(icon)}, icon);
}

std::string ItemUtils::getSmallIcon(const ItemData& item)
{
    if (item.category() > 0) return getItemSmallIcon(item.icon());
    const bool rises = item.hero().player && item.rarity() < GameModelConst::ItemData_RARITY_PURPLE;  // from one rarity to the next
    return getHeroSmallIcon(rises ? fmt::format("{}_{}", item.icon(), item.rarity()) : item.icon());
}

std::string ItemUtils::getItemBigIcon(const std::string& icon) { return firstOf({"images/item/big/" + icon + ".png", getHeroBigIcon(icon)}, icon); }

std::string ItemUtils::getMainViewVipIcon(int level) { return fmt::format("images/NewUi/zhucheng/vip/ic_vip{:02}.png", level); }
std::string ItemUtils::getRoleViewVipIcon(int level) { return fmt::format("images/NewUi/Text/text_qnvip{:02}.png", level); }

std::shared_ptr<stage::Node> ItemUtils::getStar(int lit, int total)
{
    return starRow(lit, total, "images/NewUi/Icon/icon_xing01.png", "images/NewUi/Icon/icon_xing01_hui.png", 30);
}

std::shared_ptr<stage::Node> ItemUtils::getBigStar(int lit, int total)
{
    return starRow(lit, total, "images/NewUi/Icon/icon_xing05.png", "images/NewUi/Icon/icon_xing06.png", 44);
}

void ItemUtils::showStars(stage::Node& panel, int lit, int total)
{
    panel.removeAllChildren();
    const auto stars = panel.addChild(getStar(lit, total));
    const stage::Size room = panel.size(), needed = stars->size();
    if (needed.width <= 0) return;
    stars->setScale(std::min({1.0, room.width / needed.width, room.height / needed.height}));
    stars->setAnchor({0.5, 0.5});
    stars->setPosition(room.width / 2, room.height / 2);
}

Found<ItemData> ItemUtils::getItemData(const std::string& id)
{
    int number = 0;
    const auto [end, error] = std::from_chars(id.data(), id.data() + id.size(), number);
    return error == std::errc{} && end == id.data() + id.size() ? getItemData(number) : nullptr;
}
