#include "modules/activity/limitHero/LimitHeroView.h"

#include <fmt/format.h>

#include "game/data/ActivityTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroLooks.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "game/rules/Rules.h"
#include "manager/Me.h"
#include "manager/PlayerManager.h"
#include "modules/activity/model/ActivityModel.h"
#include "modules/hero/HeroModule.h"
#include "publicUi/DescribleWindow.h"
#include "publicUi/PackVo.h"
#include "stage/draw/rich_text.h"
#include "utils/ItemUtils.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

using protocol::ActiviteService;
using protocol::LimitHeroVo;

namespace {

constexpr int shownRanks = 20;

std::vector<int> heroesIn(const std::string& text)
{
    std::vector<int> ids;
    for (const auto& hero : rules::numbersIn(text, '|', ';'))
        if (DataCache::getHeroData(hero[0])) ids.push_back(hero[0]);
    return ids;
}

}  // namespace

LimitHeroView::LimitHeroView()
    : Cell("JCHDXianShiXingJiang"),
      pages_(find<stage::PageView>("PageView_JueSe")),
      ranking_(find<stage::ListView>("ListView_JiFen")),
      end_(find<stage::Text>("Text_DaoJiShi02")),
      free_(find<stage::Text>("Text_ChouQuShiJian"))
{
    ranking_.setTemplate(stage::takeOut(find("Panel_JiFen")));
    setNumber("Text_YuanBaoShu", rules::limitedHeroPrice);
    onTap("btn_mianfeichouqu", [this] { drawHero(false); });
    onTap("btn_jinbichouqu", [this] { drawHero(true); });
    onTap("Btn_ShuoMing", [this] { DescribleWindow::showTimeLimitHero(heroes_); });
    onTap("Ic_Zuo", [this] { pages_.turnTo(pages_.page() - 1); });
    onTap("Ic_You", [this] { pages_.turnTo(pages_.page() + 1); });
    find("Panel_DianJi").setPassing(true);  // a swipe turns the page
    onTap("Panel_DianJi", [this] {
        if (const auto hero = heroes_.empty() ? nullptr : DataCache::getHeroData(heroes_[std::size_t(pages_.page())]))
            HeroModule::showHeroInfo(PackVo::createHeroVo(*hero), HeroLineUpMainView::DATA_TYPE::otherPlayer);
    });
    pages_.onTurned([this](int page) { showHero(page); });
    listen(PlayerManager::getInstance(), PlayerManager::PLAYER_GOLD_UPDATE, [this] { setNumber("Text_YuanBao", me::gold()); });
    listen(ActivityModel::getInstance(), ActivityModel::NOTIFY_UPDATE_LIMITHERO_VIEW, [this](const LimitHeroVo& state) { updateUIData(state); });
    setUsable("btn_mianfeichouqu", false);
    ask(ActiviteService::getTimiLimitHeroRequest(), [this](const LimitHeroVo& state) { updateUIData(state); });
}

void LimitHeroView::updateUIData(const LimitHeroVo& draw)
{
    setText("Text_HuoDeongShiJian02", draw.startAt + "\n" + draw.endAt);
    end_.start(draw.activiteStopTimes);
    showFreeDraws(draw);
    showRanking(draw);
    setText("Text_GouMaiCiShu", draw.times > 0 ? std::to_string(draw.times) : "");
    TextFieldUtils::setColor(find<stage::Text>("Text_GouMaiCiShu"), textColor::purple);
    setVisibleOf("Txt_XianShiTiShi01", draw.times > 0);
    setVisibleOf("Txt_XianShiTiShi03", draw.times <= 0);
    if (const auto prizes = DataCache::getTimeLimitHeroData(draw.awardId)) {
        showHeroes(heroesIn(prizes->starHero));
        showPrizes(*prizes);
    }
}

void LimitHeroView::showFreeDraws(const LimitHeroVo& draw)
{
    setUsable("btn_mianfeichouqu", draw.freeGetNumber > 0);
    free_.stop();
    if (draw.freeGetNumber > 0) setText("Text_ChouQuShiJian", fmt::format("可免费抽取{}次", draw.freeGetNumber));
    else free_.start(draw.nextGetTimes, [this] { setUsable("btn_mianfeichouqu", true); });
}

void LimitHeroView::showRanking(const LimitHeroVo& draw)
{
    ranking_.removeAll();
    for (std::size_t i = 0; i < std::min<std::size_t>(shownRanks, draw.rankList_50.size()); ++i) {
        const protocol::LimitHeroRankVo& other = draw.rankList_50[i];
        stage::Widget& row = ranking_.append();
        find<stage::Text>(row, "Text_PaiMing").setText(fmt::format("{}. ", other.ranking));
        find<stage::Text>(row, "Text_WanJiaMingCheng").setText(other.name);
        find<stage::Text>(row, "Text_JiFen").setNumber(other.integral);
    }
    setText("Text_PaiMing", draw.ownRank > 0 ? std::to_string(draw.ownRank) : "未上榜");
    setNumber("Text_JiFeng", draw.integral);
    setNumber("Text_YuanBao", me::gold());
}

void LimitHeroView::showPrizes(const TimeLimitHeroData& prizes)
{
    auto& place = find("Panel_MingCi");
    place.removeAllChildren();
    const auto names = [](const std::string& heroes) {
        std::string text;
        for (const int id : heroesIn(heroes)) text += " " + DataCache::getHeroData(id)->name();
        return text;
    };
    double top = place.size().height;
    for (std::size_t i = 0; i < rules::prizeRanks.size(); ++i) {
        const int first = i > 0 ? rules::prizeRanks[i - 1] + 1 : 1, last = rules::prizeRanks[i];
        const std::string ranks = first == last ? fmt::format("第{}", last) : fmt::format("{}~{}", first, last);
        const std::string prize = i < prizes.award.size() ? names(prizes.award[i]) : "随机获得12阶5星英雄";
        const auto line = place.addChild(std::make_shared<stage::RichText>(place.size().width));
        line->addText("排名", TextFieldUtils::inColor(textColor::yellow, {.size = 16}));
        line->addText(ranks, TextFieldUtils::inColor(textColor::green, {.size = 16}));
        line->addText("玩家可获得", TextFieldUtils::inColor(textColor::yellow, {.size = 16}));
        line->addText(prize, TextFieldUtils::inColor(textColor::purple, {.size = 17}));
        line->setAnchor({0, 1});
        line->setPosition(0, top);
        top -= place.size().height / double(rules::prizeRanks.size());
    }
}

void LimitHeroView::showHeroes(const std::vector<int>& heroIds)
{
    if (heroes_ == heroIds) return;
    heroes_ = heroIds;
    pages_.removeAll();
    for (const int id : heroIds) {
        const auto page = std::make_shared<stage::Panel>(pages_.size());
        const auto picture = page->addChild(std::make_shared<stage::Image>(ItemUtils::getHeroBigIcon(*DataCache::getHeroData(id))));
        picture->setPosition(page->size().width / 2, page->size().height / 2);
        picture->setScale(std::min(1.0, page->size().height / std::max(1.0, picture->size().height)));
        pages_.add(page);
    }
    if (!heroes_.empty()) showHero(0);
}

void LimitHeroView::showHero(int page)
{
    const auto hero = page < int(heroes_.size()) ? DataCache::getHeroData(heroes_[std::size_t(page)]) : nullptr;
    if (!hero) return;
    setText("Text_MingCheng", hero->name());
    setText("Text_ChengHao", hero->looks().nickname);
    if (hero->rarity() > 1) find<stage::Image>("Icon_Xing").setPicture(fmt::format("images/NewUi/Icon/icon_xingxing{}.png", hero->rarity()));
}

/// The hero himself comes as a notice.
void LimitHeroView::drawHero(bool forGold)
{
    if (asking()) return;
    ActivityModel::getInstance().setIsLimitHeroByGold(forGold);
    askOnce(forGold ? "btn_jinbichouqu" : "btn_mianfeichouqu", ActiviteService::extractHeroRequest(forGold ? 1 : 0),
        [this](const LimitHeroVo& state) { updateUIData(state); });
}
