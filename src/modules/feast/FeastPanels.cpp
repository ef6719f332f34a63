#include "modules/feast/FeastPanels.h"

#include <array>
#include <fmt/format.h>

#include "game/data/CoreTables.h"
#include "game/data/ItemData.h"
#include "game/data/LeisureTables.h"
#include "game/data/items/HeroColumns.h"
#include "game/rules/Limits.h"
#include "modules/feast/FeastModel.h"
#include "protocol/game_model_const.h"
#include "utils/ItemUtils.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

using Const = protocol::GameModelConst;

namespace {

constexpr double gap = 6;
constexpr stage::Color ahead{73, 73, 73}, valueAhead{83, 83, 83}, reached{0, 93, 21}, nameReached{137, 33, 22};

constexpr std::array cells = {"Panel_haohanhaogang", "Panel_haohanhaogang0", "Panel_haohanhaogang1", "Panel_haohanhaogang2", "Panel_haohanhaogang3"};
constexpr std::array occupations = {
    Const::HeroData_OCCUPATION_MASTER, Const::HeroData_OCCUPATION_SWORDMAN, Const::HeroData_OCCUPATION_WIZARD, Const::HeroData_OCCUPATION_TAOIST};
constexpr int wizards = 2;  // the tab that is open at first

}  // namespace

FeastPanel::FeastPanel(stage::Widget& panel, const Names& names) : ViewPart(panel), row_(stage::takeOut(find(names.row))), table_(find(names.list))
{
    row_->setVisible(true);
    onTap(names.close, [this] { close(); });
    const stage::Size size{row_->size().width, row_->size().height + gap};
    table_.lazyLoad({
        .count = [this] { return count_; },
        .cellSize = [size] { return size; },
        .make = [this] { return stage::copy(*row_); },
        .fill = [this](stage::Widget& row, int index) { fill(row, index); },
    });
}

void FeastPanel::showRows(int count)
{
    count_ = count;
    table_.updateItems();
    table_.table().jumpToStart();
}

// ------------------------------------------------------------ what a hero's favour brings

AdditionPanel::AdditionPanel(stage::Widget& panel) : FeastPanel(panel, {"ListView_shuxing", "Panel_shuxinghang", "btn_yincang"})
{
    setVisibleOf("txt_xianghsishuxing", false);
}

void AdditionPanel::showAddition(const protocol::FeastHeroVo* guest)
{
    const auto hero = guest ? DataCache::getHeroData(guest->heroId) : nullptr;
    additions_ = hero ? FeastModel::getAdditions(*hero) : std::vector<const FeastAdditionData*>{};
    friendlyLevel_ = guest ? guest->friendlyLevel : 0;
    TextFieldUtils::setTextRarityOutline(find<stage::Text>("text_shuxingming"), hero ? hero->rarity() : 0, hero ? FeastModel::getName(*hero) : "");
    find<stage::Image>("bg_shuxingming").setPicture(hero ? ItemUtils::getTextBgIcon(hero->rarity()) : "");
    showRows(int(additions_.size()));
    open();
}

void AdditionPanel::fill(stage::Widget& row, int index)
{
    const FeastAdditionData& addition = *additions_[std::size_t(index)];
    const bool has = friendlyLevel_ >= addition.level;
    const auto attribute = DataCache::getEffectTypeData(addition.type);
    const auto write = [&row](const char* text, const std::string& words, stage::Color color) {
        auto& line = stage::find<stage::Text>(row, text);
        line.setText(words);
        line.setColor(color);
    };
    write("text_dengji", std::to_string(addition.level), has ? reached : ahead);
    write("text_mingcheng", attribute ? attribute->name : "", has ? nameReached : ahead);
    write("text_shuzhi", fmt::format("+{}", addition.value), has ? reached : valueAhead);
    stage::find(row, "ic_xin").setTint(has ? stage::Color{} : ahead);
    stage::find(row, "bg_hang").setTint(addition.level % 2 ? stage::Color{} : stage::Color{200, 200, 200});
}

// ------------------------------------------------------------ what the favour of all brings

AchievementPanel::AchievementPanel(stage::Widget& panel) : FeastPanel(panel, {"ListView_chengjiu", "Panel_chengjiuhang", "btn_guanbi"}) {}

void AchievementPanel::showAchievement(int totalFriendlyLevel)
{
    total_ = totalFriendlyLevel;
    setNumber("text_zongdengji", total_);
    TextFieldUtils::setColor(find<stage::Text>("text_zongdengji"), textColor::green);
    showRows(int(DataCache::getDataList<FeastAchievementData>().size()));
    open();
}

void AchievementPanel::fill(stage::Widget& row, int index)
{
    const FeastAchievementData& achievement = DataCache::getDataList<FeastAchievementData>()[std::size_t(index)];
    const bool has = total_ >= achievement.totleLevel;
    stage::find(row, "bg_hang").setTint(has ? stage::Color{} : stage::Color{100, 100, 100});
    stage::find(row, "ic_dacheng").setVisible(has);
    stage::find<stage::Text>(row, "text_dengji").setNumber(achievement.totleLevel);
    stage::find<stage::Text>(row, "text_mingcheng").setText(achievement.name);
    stage::find<stage::Text>(row, "text_jiangli").setText(fmt::format("+{}", rules::attackByAchievement));
}

// ------------------------------------------------------------ everybody who can be fed

HeroListPanel::HeroListPanel(stage::Widget& panel, std::function<void(int)> choose)
    : FeastPanel(panel, {"ListView_yingxiong", "Panel_yingxionghang", "btn_guanbi"}),
      choose_(std::move(choose)),
      tabs_(panel, {{"Panel_wushi", "btn_wushi"}, {"Panel_jianke", "btn_jianke"}, {"Panel_shushi", "btn_shushi"}, {"Panel_daoshi", "btn_daoshi"}},
          [this](int tab) { initHeroList(tab); })
{
}

void HeroListPanel::showHeroList()
{
    const auto& feast = FeastModel::getInstance().getFeastData();
    if (!feast) return;
    auto& total = find<stage::Text>("text_zongdengji");
    total.setNumber(feast->totalFriendlyLevel);
    TextFieldUtils::setColor(total, textColor::green);
    if (tabs_.current() == wizards) initHeroList(wizards);  // somebody may have been fed meanwhile
    else tabs_.open(wizards);
    open();
}

void HeroListPanel::initHeroList(int tab)
{
    heroes_.clear();
    std::ranges::copy_if(FeastModel::getInstance().getFeastData()->feastHeroListVo, std::back_inserter(heroes_), [tab](const auto& guest) {
        const auto hero = DataCache::getHeroData(guest.heroId);
        return hero && hero->hero().occupation == occupations[std::size_t(tab)];
    });
    showRows(int((heroes_.size() + cells.size() - 1) / cells.size()));
}

void HeroListPanel::fill(stage::Widget& row, int index)
{
    for (std::size_t place = 0; place < cells.size(); ++place) {
        const std::size_t hero = std::size_t(index) * cells.size() + place;
        stage::Widget& cell = stage::find(row, cells[place]);
        cell.setVisible(hero < heroes_.size());
        if (hero < heroes_.size()) fillCell(cell, heroes_[hero]);
    }
}

void HeroListPanel::fillCell(stage::Widget& cell, const protocol::FeastHeroVo& guest)
{
    const HeroData& hero = *DataCache::getHeroData(guest.heroId);
    stage::find<stage::Text>(cell, "text_shuzi").setNumber(guest.friendlyLevel);
    TextFieldUtils::setTextRarityOutline(stage::find<stage::Text>(cell, "text_juesemingcheng"), hero.rarity(), FeastModel::getName(hero));
    stage::find<stage::Image>(cell, "bg_juesemingcheng_0").setPicture(ItemUtils::getTextBgIcon(hero.rarity()));
    auto& portrait = stage::find<stage::Image>(cell, "bg_dikuang");
    portrait.setPicture(ItemUtils::getSmallIcon(hero));
    portrait.onTap([this, heroId = hero.id()] {
        close();
        choose_(heroId);
    });
}
