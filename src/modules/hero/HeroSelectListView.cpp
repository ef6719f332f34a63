#include "modules/hero/HeroSelectListView.h"

#include <fmt/format.h>
#include <limits>

#include "game/data/HeroExp.h"
#include "game/data/ItemData.h"
#include "game/rules/Heroes.h"
#include "game/rules/Limits.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "manager/PlayerHeroManager.h"
#include "modules/hero/HeroCell.h"
#include "protocol/services/hero.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "utils/ListViewUtils.h"

using protocol::PlayerHeroPtr;
using Guide = GuideParamsData::heroUpgradeView;

namespace {

struct Material : HeroCell {
    Material(stage::Widget& cell, const PlayerHeroPtr& hero) : HeroCell(cell, {"ic_tubiao01", "text_juesemingcheng", "bg_zise", "text_dengji"})
    {
        const HeroData& row = PlayerHeroManager::dataOf(*hero);
        show(*hero, row);
        setNumber("text_pinji", row.quality());
        setNumber("text_jingyan", PlayerHeroManager::getInstance().getHeroTotalExp(hero->playerHeroId));
    }
};

/// How much the server lets him learn: he may not rise above the player. Those who only store experience never rise.
std::int64_t roomOf(const protocol::Id& pupil)
{
    const PlayerHeroPtr hero = PlayerHeroManager::getInstance().getPlayerHeroVo(pupil);
    const HeroData* row = hero ? &PlayerHeroManager::dataOf(*hero) : nullptr;
    if (!row || !rules::fights(*row)) return std::numeric_limits<std::int64_t>::max();
    return HeroExp::upTo(me::level(), row->rarity(), hero->level, row->quality(), hero->exp);
}

}  // namespace

HeroSelectListView::HeroSelectListView(stage::Widget& panel, int max, protocol::Id except, std::function<void(const Heroes&)> selected)
    : ViewPart(panel), max_(max), except_(std::move(except)), selected_(std::move(selected))
{
    find<stage::ListView>("ListView_clxuanze").setTemplate(stage::takeOut(find("Panel_cailiao")));
    for (const char* button : {"btn_back", "btn_close_nor"}) onTap(button, [this] { close(); });
    onTap("btn_zidongqianghua", [this] {
        chosen_ = ticked_;
        close();
        GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_chosen);
    });
}

HeroSelectListView::Heroes HeroSelectListView::eligible(const protocol::Id& pupil)
{
    const auto pack = PlayerHeroManager::getInstance().getHeroList();
    Heroes heroes = pack ? pack->heroVos : Heroes{};
    std::erase_if(heroes, [&pupil](const PlayerHeroPtr& hero) {
        const HeroData& row = PlayerHeroManager::dataOf(*hero);
        const bool cheap = !rules::fights(row) || (row.rarity() <= rules::dearestMaterial && hero->pos == 0);
        return hero->playerHeroId == pupil || hero->lineup != 0 || row.hero().player || !cheap;
    });
    std::ranges::reverse(heroes);
    return heroes;
}

void HeroSelectListView::openList()
{
    ticked_ = chosen_;
    setSelectNum();
    widgets().setVisible(true);
    GuideViewManager& guide = GuideViewManager::getInstance();
    guide.registWidget(Guide::windowId, Guide::widget_chosen, find("btn_zidongqianghua"));
    ListViewUtils::lazyLoad(find<stage::ListView>("ListView_clxuanze"), int(eligible(except_).size()),
        [this, heroes = eligible(except_), &guide](stage::Widget& row, int first) {
            for (int place = 0; place < 2; ++place) {
                stage::Widget& cell = find(row, place ? "bg_zizhikuang02" : "bg_zizhikuang01");
                const std::size_t index = std::size_t(first + place);
                cell.setVisible(index < heroes.size());
                if (!cell.visible()) continue;
                showCell(cell, heroes[index]);
                if (index == 0) guide.registWidget(Guide::windowId, Guide::widget_least, find(cell, "cb_xuanze"));
            }
        });
}

void HeroSelectListView::showCell(stage::Widget& cell, const PlayerHeroPtr& hero)
{
    Material(cell, hero);
    auto& box = find<stage::CheckBox>(cell, "cb_xuanze");
    box.setTicked(std::ranges::count(ticked_, hero->playerHeroId) > 0);
    box.onChange([this, &box, id = hero->playerHeroId](bool) { tick(box, id); });
}

void HeroSelectListView::tick(stage::CheckBox& box, const protocol::Id& heroId)
{
    std::erase(ticked_, heroId);
    if (box.ticked() && int(ticked_.size()) >= max_) {
        box.setTicked(false);
        ErrorMessageManager::showError(fmt::format("最多只能选择{}个英雄用作升级材料", max_));
    }
    if (box.ticked()) ticked_.push_back(heroId);
    setSelectNum();
    if (box.ticked()) GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_least);
}

void HeroSelectListView::setSelectNum() { setText("text_yixuanze", fmt::format("已选择：{}/{}", ticked_.size(), max_)); }

void HeroSelectListView::close()
{
    widgets().setVisible(false);
    Heroes heroes;
    for (const protocol::Id& id : chosen_)
        if (PlayerHeroPtr hero = PlayerHeroManager::getInstance().getPlayerHeroVo(id)) heroes.push_back(std::move(hero));
    PlayerHeroManager::sortTheList(heroes);
    selected_(heroes);
}

void HeroSelectListView::reset()
{
    chosen_.clear();
    close();
}

HeroSelectListView::Heroes HeroSelectListView::autoSelect()
{
    std::int64_t room = roomOf(except_);
    Heroes heroes;
    const Heroes all = eligible(except_);
    for (const PlayerHeroPtr& hero : all) {
        const std::int64_t exp = PlayerHeroManager::getInstance().getHeroTotalExp(hero->playerHeroId);
        if (exp > room || int(heroes.size()) >= max_) continue;
        room -= exp;
        heroes.push_back(hero);
    }
    chosen_.clear();
    for (const PlayerHeroPtr& hero : heroes) chosen_.push_back(hero->playerHeroId);
    if (heroes.empty()) ErrorMessageManager::showError(all.empty() ? "没有合适的英雄材料，请手动选择?" : "材料的经验太多，英雄等级会超过玩家等级");
    return heroes;
}
