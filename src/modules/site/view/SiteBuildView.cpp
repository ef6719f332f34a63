#include "modules/site/view/SiteBuildView.h"

#include <cmath>
#include <fmt/format.h>

#include "game/data/ArenaTables.h"
#include "game/data/DataCache.h"
#include "game/rules/Site.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "modules/site/SiteControl.h"
#include "modules/site/SiteModule.h"
#include "modules/site/view/pictures.h"
#include "publicUi/CommonHintWindow.h"
#include "utils/DateUtils.h"

namespace {

/// Strikes again and again; the glow flashes at the end of each stroke.
void swing(stage::Node& tool, stage::Node* glow, double degrees, double seconds, double start)
{
    const auto flash = [glow](bool shown) {
        return stage::call([glow, shown] {
            if (glow) glow->setVisible(shown);
        });
    };
    tool.setRotation(start);
    tool.run(stage::forever(
        stage::sequence({stage::rotateBy(seconds, degrees), flash(true), stage::wait(0.1), flash(false), stage::rotateBy(seconds, -degrees)})));
}

void blink(stage::Node& star, double before)
{
    star.run(stage::forever(stage::sequence({stage::wait(before), stage::fadeIn(0.3), stage::fadeOut(0.3), stage::wait(0.6 - before)})));
}

}  // namespace

SiteBuildView::SiteBuildView(int siteId, std::function<void()> raised) : Cell("DiPanChengShi"), siteId_(siteId), raised_(std::move(raised))
{
    if (const auto site = DataCache::getSiteData(siteId)) {
        find<stage::Image>("ic_chengshi").setPicture(site::cityIcon(site->icon));
        find<stage::Image>("ic_leixing").setPicture(site::typeIcon(site->type));
        find<stage::Image>("ic_tese").setPicture(site::featureIcon(site->feature));
        find<stage::Image>("txt_mingcheng").setPicture(site::cityTitle(siteId).name);
    }
    for (const char* way : {"ic_chengshi", "Panel_shengji"}) onSingleTap(way, [this] { enter(); });
    onTap("btn_techan", [this] { enterSpecialty(); });
    find("ic_jiantou").run(stage::forever(stage::jump(0.8, 10, 1)));
    find("eff_techan").run(stage::forever(stage::sequence({stage::fadeOut(0.5), stage::fadeIn(0.5)})));
    blink(find("ic_xing01"), 0);
    blink(find("ic_xing02"), 0.6);
    refresh();
}

void SiteBuildView::refresh()
{
    const auto city = this->city();
    const bool held = city && city->vo.occupy;
    for (const char* button : {"ic_chengshi", "btn_techan"}) find(button).setTouchable(city);
    for (const char* name : {"ic_leixing", "ic_tese", "txt_mingcheng", "bg_mingcheng", "txt_dengji", "text_dengji"}) setVisibleOf(name, city);
    showKnives(city && city->vo.active && !held);
    if (city) setNumber("text_dengji", city->vo.level);
    const int before = std::exchange(level_, held ? city->vo.level : 0);
    if (before && level_ > before) celebrate(level_);
    showSpecialty(city);

    setVisibleOf("ic_jiantou", held && !city->upgradeLeft() && city->vo.level < rules::highestSite(me::level()));
    tick();
}

void SiteBuildView::tick()
{
    const auto city = this->city();
    const std::int64_t left = city ? city->upgradeLeft() : 0;
    setVisibleOf("Panel_shengji", left > 0);
    setVisibleOf("txt_jiasu", left > 0);
    showHammer(left > 0);
    setVisibleOf("txt_keshouhuo", city && city->hasSpecialty() && city->specialtyLeft() == 0);
    if (left > 0) {
        const std::int64_t whole = city->vo.totalUpgradeTime;
        find<stage::ProgressBar>("pb_shengji").setPercent(whole > 0 ? 100 - std::floor(double(left) / double(whole) * 100) : 0);
        find<stage::Text>(find("Panel_shengji"), "text_shijian")
            .setText(DateUtils::getTimeString(double(whole - left)) + "/" + DateUtils::getTimeString(double(whole)));
    } else if (city && city->vo.upgrade) {
        SiteModel::getInstance().endUpgrade(siteId_);
        refresh();
    }
}

void SiteBuildView::showKnives(bool shown)
{
    if (std::exchange(knives_, shown) == shown) return;
    stage::Widget &first = find("ic_dao01"), &second = find("ic_dao02"), &glow = find("eff_dao");
    glow.setVisible(false);
    for (stage::Widget* knife : {&first, &second}) {
        knife->stopActions();
        knife->setVisible(shown);
    }
    if (!shown) return;
    swing(first, &glow, 25, 0.2, -30);
    constexpr double leansOver = -90;  // the same picture as the first, across it
    swing(second, nullptr, -25, 0.2, leansOver + 26);
    const auto change = [&first, &second] {
        const int z = first.z();
        first.setZ(second.z());
        second.setZ(z);
    };
    first.setZ(second.z() + 2);
    first.run(stage::forever(stage::sequence({stage::wait(0.4), stage::call(change)})));
}

void SiteBuildView::showHammer(bool shown)
{
    if (std::exchange(hammer_, shown) == shown) return;
    find("ic_chuizi").stopActions();
    setVisibleOf("ic_chuizi", shown);
    setVisibleOf("eff_chuizi", false);
    if (shown) swing(find("ic_chuizi"), &find("eff_chuizi"), -45, 0.3, 0);
}

void SiteBuildView::showSpecialty(protocol::Optional<const SiteModel::City&> city)
{
    constexpr int ordinary = 3;
    const bool made = city && city->hasSpecialty(), fine = made && city->vo.itemQuality < ordinary;
    setVisibleOf("btn_techan", made);
    for (const char* name : {"eff_techan", "ic_xing01", "ic_xing02"}) setVisibleOf(name, fine);
    if (fine) find<stage::Image>("eff_techan").setPicture(site::gradeRing(city->vo.itemQuality));
    if (!made) return;
    const auto icon = site::specialtyIcon(city->vo.typeIcon);
    find<stage::Button>("btn_techan").setPicture(icon.normal);
    find<stage::Button>("btn_techan").setPressedPicture(icon.pressed);
}

/// All heroes in the line-up have grown with the city.
void SiteBuildView::celebrate(int level)
{
    const auto effect = addChild(EffectManager::playeArmatureOneTime(EffectManager::EFFECT_NAME_UPGRADE, true), 5);
    effect->setPosition(find("ic_chengshi").position());
    if (const auto site = DataCache::getSiteData(siteId_))
        ErrorMessageManager::showMoveText(
            {{double(site->featureEffectId), double((level - 1) * site->coefficient), double(level * site->coefficient)}});
    raised_();
}

void SiteBuildView::enter()
{
    const auto city = this->city();
    if (!city || !(city->vo.active || city->vo.occupy)) return;
    if (!city->vo.occupy) return SiteModule::openAttackCityView(siteId_);
    if (!city->upgradeLeft()) return SiteModule::openCityUpgradeView(siteId_);
    if (SiteModel::getInstance().hammers() > 0) return SiteControl::cleanUpdgradeTimeRequest(siteId_);
    CommonHintWindow::showWindow(SiteControl::buyHammerRequest, {},
        fmt::format("是否花费{}元宝购买{}个锤子？", rules::hammerPrice(SiteModel::getInstance().hammerPurchases()), rules::hammersInPurchase));
}

void SiteBuildView::enterSpecialty()
{
    const auto city = this->city();
    if (!city || !city->hasSpecialty()) return;
    if (city->specialtyLeft() > 0) SiteModule::openCitySpecialtyInfoView(siteId_);
    else SiteControl::harvestRequest(siteId_);
}
