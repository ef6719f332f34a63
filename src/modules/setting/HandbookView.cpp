#include "modules/setting/HandbookView.h"

#include "modules/setting/HandbookItem.h"
#include "protocol/game_model_const.h"

using Const = protocol::GameModelConst;

// ------------------------------------------------------------ a page

HandbookPage::HandbookPage(stage::Widget& page, std::vector<Kind> kinds, int blocks, GetItems getItems)
    : ViewPart(page), kinds_(std::move(kinds)), blocks_(blocks), getItems_(getItems), drawn_(kinds_.size())
{
    for (const Kind& kind : kinds_)  // each panel has the buttons of all
        for (std::size_t other = 0; other < kinds_.size(); ++other)
            find(find(kind.panel), kinds_[other].button).onTouch([this, other](stage::Widget&, stage::Phase, const stage::Touch&) {
                if (other != current_) setHandBookState(other);
            });
}

void HandbookPage::setHandBookState(std::size_t kind)
{
    current_ = kind;
    for (std::size_t each = 0; each < kinds_.size(); ++each) setVisibleOf(kinds_[each].panel, each == kind);
    if (drawn_[kind]) return;
    drawn_[kind] = true;
    drawList(find<stage::ScrollView>(find(kinds_[kind].panel), "ScrollView_LieBiao"), kinds_[kind].key);
}

/// The rarest on top.
void HandbookPage::drawList(stage::ScrollView& list, int key) const
{
    const SettingModel::Items items = getItems_(key);
    double top = HandbookItem::gap;
    std::vector<std::shared_ptr<HandbookItem>> blocks;
    for (int rarity = Const::ItemData_RARITY_PURPLE - blocks_ + 1; rarity <= Const::ItemData_RARITY_PURPLE; ++rarity) {
        const auto& block = blocks.emplace_back(std::make_shared<HandbookItem>(SettingModel::getRarityItems(items, rarity), rarity));
        block->setPosition((list.size().width - HandbookItem::width) / 2, top);
        top += block->getContenHeight();
    }
    list.setInnerSize({list.size().width, top});
    for (auto block = blocks.rbegin(); block != blocks.rend(); ++block) list.content().addChild(*block);
    list.jumpToStart();
}

// ------------------------------------------------------------ the handbook

HandbookView::HandbookView(stage::Widget& panel)
    : ViewPart(panel),
      tabs_(panel, {{"Panel_ZhuangBei", "Btn_ZhuangBei"}, {"Panel_YingXiong", "Btn_YingXiong"}, {"Panel_ChongWu", "Btn_ChongWu"}},
          [this](int page) { pages_[std::size_t(page)]->show(); })
{
    const auto add = [this](const char* page, std::vector<HandbookPage::Kind> kinds, int blocks, HandbookPage::GetItems getItems) {
        pages_.push_back(std::make_unique<HandbookPage>(find(page), std::move(kinds), blocks, getItems));
    };
    add("Panel_ZhuangBei",
        {{"Panel_WuQi", "btn_wuqi", Const::ItemData_EQUIP_TYPE_WEAPON}, {"Panel_ShiPin", "btn_shipin", Const::ItemData_EQUIP_TYPE_ACC},
            {"Panel_TouKui", "btn_toukui", Const::ItemData_EQUIP_TYPE_HELMET}, {"Panel_YiFu", "btn_fangju", Const::ItemData_EQUIP_TYPE_CLOTH}},
        4, SettingModel::getTypeItems);
    add("Panel_YingXiong",
        {{"Panel_Dao", "btn_wuqi", Const::HeroData_OCCUPATION_TAOIST}, {"Panel_Jian", "btn_shipin", Const::HeroData_OCCUPATION_SWORDMAN},
            {"Panel_Shu", "btn_toukui", Const::HeroData_OCCUPATION_WIZARD}, {"Panel_Wu", "btn_fangju", Const::HeroData_OCCUPATION_MASTER}},
        4, SettingModel::getTypeHeros);
    add("Panel_ChongWu",
        {{"Panel_ZuoQi", "Btn_ZuoQi", Const::ItemData_EQUIP_TYPE_PET_MOUNT},
            {"Panel_ZhaoHuanShou", "Btn_ZhaoHuanShou", Const::ItemData_EQUIP_TYPE_PET_SUMMON}},
        3, SettingModel::getTypeItems);
    onTap("Btn_GuanBi", [this] { widgets().setVisible(false); });
}

void HandbookView::show(const protocol::PlayerSettingsVo& settings)
{
    SettingModel::getInstance().setPlayerSettingsVo(settings);
    loaded_ = true;
    showProgress();
    tabs_.open(0);
    showAgain();
}

void HandbookView::showProgress()
{
    SettingModel::Progress all;
    const auto write = [this](const char* bar, const char* text, SettingModel::Progress progress) {
        setGauge(bar, text, progress.got, progress.total);
        if (progress.total == 0) find<stage::ProgressBar>(bar).setPercent(0);
    };
    const std::tuple<const char*, const char*, int> kinds[] = {{"Pb_ZhuangBei02", "Text_ZhuangBeiShu", Const::GridPackVo_PACK_TYPE_EQUIP},
        {"Pb_YingXiong02", "Text_YingXiongShu", Const::GridPackVo_PACK_TYPE_HERO},
        {"Pb_ChongWu02", "Text_ChongWuShu", Const::GridPackVo_PACK_TYPE_PET}};
    for (const auto& [bar, text, packType] : kinds) {
        const auto progress = SettingModel::getInstance().getCurrentHandbookCount(packType);
        write(bar, text, progress);
        all = {all.got + progress.got, all.total + progress.total};
    }
    write("Pb_WanChengDu02", "Text_WanChengDuShu", all);
}
