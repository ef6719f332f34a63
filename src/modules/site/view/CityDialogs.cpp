// The three small windows of a city on the map.
#include <algorithm>
#include <cmath>
#include <fmt/format.h>

#include "game/data/AdventureTables.h"
#include "game/data/ArenaTables.h"
#include "game/data/ItemData.h"
#include "game/rules/Site.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "modules/site/SiteControl.h"
#include "modules/site/SiteModule.h"
#include "modules/site/model/SiteModel.h"
#include "modules/site/view/pictures.h"
#include "protocol/game_model_const.h"
#include "publicUi/IconPanel.h"
#include "publicUi/Rewards.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "stage/draw/rich_text.h"
#include "utils/DateUtils.h"
#include "utils/ItemUtils.h"
#include "utils/SpareRoom.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

namespace {

using Const = protocol::GameModelConst;
using City = SiteModel::City;

/// Shows a city as it was when the window opened. When the map is built anew, after a cut, it may have become another.
class CityDialog : public Window {
protected:
    CityDialog(std::string cname, const std::string& layoutPath) : Window(std::move(cname), layoutPath)
    {
        listen(SiteModel::GET_SITE_DATA, [this] { close(); });
        closeOn("btn_guanbi");
    }
};

/// Before a fight for the city.
class AttackCityView : public CityDialog {
public:
    explicit AttackCityView(const SiteData& site) : CityDialog("AttackCityView", "DiPanJuDian")
    {
        find<stage::Image>("txt_biaoti").setPicture(site::cityTitle(site.id).title);
        if (const auto guard = DataCache::getSectionData(site.sectionId)) {
            find<stage::Image>("ic_shouwei").setPicture(ItemUtils::getHeroSmallIcon(guard->icon));
            setText("text_mingcheng", guard->name);
        }
        for (std::size_t place = 0; place < site.occupyAwardID.size(); ++place) {
            if (site.occupyAwardID[place] == Const::PlayerCurrencyNotify_TYPE_SILVER) setNumber("text_yinliang", site.occupyAwardNumber[place]);
            if (site.occupyAwardID[place] == Const::PlayerCurrencyNotify_TYPE_SPIRIT) setNumber("text_xinghun", site.occupyAwardNumber[place]);
        }
        onTap("btn_zhandou", [id = site.id] { SiteControl::attackRequest(id); });
    }
};

/// What a higher level brings, and what it costs.
class CityUpgradeView : public CityDialog {
public:
    CityUpgradeView(const SiteData& site, int level) : CityDialog("CityUpgradeView", "DiPanShengJi")
    {
        find<stage::Image>("ic_chengshi").setPicture(site::cityIcon(site.icon));
        find<stage::Image>("txt_mingcheng").setPicture(site::cityTitle(site.id).name);
        setNumber("text_dengji", level);
        find<stage::Image>("txt_jihuo").setText(fmt::format("{}级开始出产特产", rules::firstSpecialtyLevel));
        setVisibleOf("txt_jihuo", level < rules::firstSpecialtyLevel);
        setNumber("text_yinliang", rules::upgradePrice(level));
        find<stage::Image>("ic_tubiao01").setPicture(site::featureIcon(site.feature));
        find<stage::Image>("txt_mingcheng01").setPicture(site::featureName(site.feature));
        write("Panel_wenzi01", bonus(site, level));
        find<stage::Image>("ic_tubiao02").setPicture(site::typeIcon(site.type));
        find<stage::Image>("txt_mingcheng02").setPicture(site::typeName(site.type));
        write("Panel_wenzi02", output(site.type));
        onTap("btn_touzi", [this, &site, level] {
            SiteControl::upgradeSiteRequest(site.id, guarded([this, &site, level] {
                close();
                ErrorMessageManager::showTip(fmt::format("{}开始修建，完工后升到{}级", site.siteName, level + 1));
            }));
        });
    }

private:
    /// Every second part is green.
    using Parts = std::vector<std::string>;

    static Parts bonus(const SiteData& site, int level)
    {
        constexpr const char* attributes[] = {"生命上限", "物防", "法防", "攻击"};
        if (site.feature < Const::SiteVo_FEATURE_MEDICAL || site.feature > Const::SiteVo_FEATURE_CRAFTSMAN) return {};
        return {fmt::format("永久增加我方全体上阵英雄{}", attributes[site.feature - 1]), fmt::format("+{}", level * site.coefficient)};
    }
    static Parts output(int type)
    {
        constexpr std::pair<const char*, const char*> goods[] = {{"元宝", "银币"}, {"高品质装备", "美食"}, {"英雄碎片", "星魂"}, {"进阶丹", "威望"}};
        if (type < Const::SiteVo_TYPE_BUSINESS || type > Const::SiteVo_TYPE_MILITARY) return {"升级提高产出"};
        const auto& [first, second] = goods[type - 1];
        return {"升级提高产出", first, "，大量", second, "的概率"};
    }

    void write(std::string_view panel, const Parts& parts)
    {
        stage::Widget& place = find(panel);
        place.removeAllChildren();
        const auto line = place.addChild(std::make_shared<stage::RichText>(place.size().width));
        for (std::size_t part = 0; part < parts.size(); ++part)
            line->addText(parts[part], TextFieldUtils::inColor(part % 2 ? textColor::holds : textColor::white));
        line->setPosition(place.size().width / 2, place.size().height / 2);
    }
};

/// What the city is making, and the price of having it at once.
class CitySpecialtyInfoView : public CityDialog {
public:
    explicit CitySpecialtyInfoView(int siteId) : CityDialog("CitySpecialtyInfoView", "DiPanTeChan"), siteId_(siteId)
    {
        if (const auto city = this->city()) list(city->vo);
        tick();
        every(1, [this] { tick(); });
        onTap("btn_zhengshou", [this] { exact(); });
    }

private:
    protocol::Optional<const City&> city() const { return SiteModel::getInstance().getCity(siteId_); }

    void list(const protocol::SiteVo& vo)
    {
        auto& scroll = find<stage::ScrollView>("ScrollView_liebiao");
        stage::takeOut(find("Panel_liebiao"));
        const auto& names = DataCache::getDataList<SiteAwardData>();
        const auto name =
            std::ranges::find_if(names, [&vo](const SiteAwardData& row) { return row.itemId == vo.typeIcon && row.awardType == vo.itemQuality; });
        constexpr int inRow = 4;
        if (name != names.end() || vo.outputItems.size() <= inRow) giveUpRoom(layout(), scroll, scroll.size().height / 2);  // of two rows
        if (name != names.end()) return showOne(scroll, vo, *name);
        Rewards::Items items;
        for (std::size_t place = 0; place < vo.outputItems.size(); ++place)
            items.push_back({vo.outputItems[place], place < vo.outputItemNumber.size() ? vo.outputItemNumber[place] : 1});
        Rewards::fillScroll(scroll, {{nullptr, items}}, std::clamp(int(items.size()), 1, inRow));
    }

    /// Goods with a name of their own, which says how much it is.
    static void showOne(stage::ScrollView& scroll, const protocol::SiteVo& vo, const SiteAwardData& row)
    {
        scroll.setInnerSize(scroll.size());
        const auto icon = scroll.content().addChild(std::make_shared<IconPanel>(IconPanel::ICON));
        if (const auto item = vo.outputItems.empty() ? nullptr : DataCache::getItemData(vo.outputItems.front())) icon->setData(*item);
        icon->setIcon(site::specialtyIcon(vo.typeIcon).normal);
        icon->setNameString(row.awardName);
        icon->setTouchable(false);
        icon->setPosition((scroll.size().width - icon->size().width) / 2, 0);
        const int rarity = row.awardType == 1 ? Const::ItemData_RARITY_PURPLE : row.awardType == 2 ? Const::ItemData_RARITY_BLUE : 0;
        if (!rarity) return;
        if (const auto glow = EffectManager::getEquipSuitEffect(rarity)) icon->addChild(glow)->setPosition(IconPanel::middle);
    }

    void tick()
    {
        const auto city = this->city();
        const std::int64_t left = city ? city->specialtyLeft() : 0, whole = city ? rules::productionTime(city->vo.typeIcon) : 0;
        setText("text_shijian", DateUtils::getTimeStringBySecond(double(left / 1000)));
        setNumber("text_yuanbao", rules::exactionPrice(city ? city->vo.typeIcon : 0, left, SiteModel::getInstance().exactions()));
        find<stage::ProgressBar>("pb_jindu").setPercent(whole > 0 ? 100 - std::ceil(double(left) / double(whole) * 100) : 0);
    }

    void exact()
    {
        const auto city = this->city();
        if (!city) return;
        const int kind = city->vo.typeIcon;
        const bool dearer = city->specialtyLeft() > 0 && kind != rules::goldBag && kind != rules::silverBag;
        SiteControl::impressRequest(siteId_, guarded([this, dearer] {
            if (dearer) SiteModel::getInstance().countExaction();
            close();
        }));
    }

    const int siteId_;
};

}  // namespace

void SiteModule::openAttackCityView(int siteId)
{
    if (const auto site = DataCache::getSiteData(siteId)) SceneManager::addUI(std::make_shared<AttackCityView>(*site));
}

void SiteModule::openCityUpgradeView(int siteId)
{
    const auto site = DataCache::getSiteData(siteId);
    const auto city = SiteModel::getInstance().getCity(siteId);
    if (site && city) SceneManager::addUI(std::make_shared<CityUpgradeView>(*site, city->vo.level));
}

void SiteModule::openCitySpecialtyInfoView(int siteId) { SceneManager::addUI(std::make_shared<CitySpecialtyInfoView>(siteId)); }
