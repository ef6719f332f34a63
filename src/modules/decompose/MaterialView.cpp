/*
 * Lets one kind of material at a time be ticked for the furnace, with a tab for each kind above
 * one shared list. The page given to restore decides how many may be ticked, and kind_ says which
 * kind the ticks belong to. After restore the ticks can be filled by addMaterials or by hand in
 * the opened panel; close then hides the panel and calls closed_.
 */
#include "modules/decompose/MaterialView.h"

#include <fmt/format.h>

#include "game/rules/Furnace.h"
#include "manager/ErrorMessageManager.h"
#include "protocol/services/hero.h"
#include "publicUi/ItemCell.h"

using Model = DecomposeModel;

namespace {

struct MaterialHeroItem : ItemCell {
    explicit MaterialHeroItem(stage::Widget& cell) : ItemCell(cell) {}
    void setData(const protocol::PlayerHeroPtr& hero) { show(*hero); }
    static TickList::Tick tick(const protocol::PlayerHeroPtr& hero) { return {hero->playerHeroId}; }
};

struct MaterialEquipItem : ItemCell {
    explicit MaterialEquipItem(stage::Widget& cell) : ItemCell(cell) {}
    void setData(const protocol::PackItemPtr& piece) { show(*piece); }
    static TickList::Tick tick(const protocol::PackItemPtr& piece) { return {ownIdOf(piece)}; }
};

}  // namespace

MaterialView::MaterialView(stage::Widget& panel, std::function<void()> closed)
    : ViewPart(panel),
      closed_(std::move(closed)),
      list_(find("Panel_liebiao"), [this] { setText("text_shuliang", fmt::format("{}/{}", list_.ticks().size(), list_.limit())); }),
      tabs_(panel, {{"Panel_yingxiong", "btn_yingxiong"}, {"Panel_zhuangbei", "btn_zhuangbei"}, {"Panel_baowu", "btn_baowu"}},
          [this](int tab) { showTab(Model::Kind(tab)); })
{
    onTap("btn_queding", [this] { close(); });
    onTap("btn_guanbi", [this] {
        // Changing the tab has already dropped the ticks the panel was opened with, so this button
        // drops the newer ones too. Without a change the ticks stay.
        if (otherTab_) list_.setTicks({});
        close();
    });
}

void MaterialView::restore(Model::Page page)
{
    page_ = page;
    const bool melts = page == Model::VIEW_TYPE_DECOMPOSE;
    if (!melts) kind_ = Model::VIEW_TYPE_SELECT_HERO;
    for (const char* button : {"btn_zhuangbei", "btn_baowu"}) find(find("Panel_yingxiong"), button).setVisible(melts);
    list_.setLimit(melts ? rules::mostMelted : 1);
    list_.setTicks({});
}

void MaterialView::addMaterials(Model::Kind kind)
{
    // Indexed by kind, so the texts stand in the order of the tabs, whose numbers are cast to Kind
    // as well.
    constexpr const char* nothing[] = {"没有合适的英雄材料", "没有合适的装备材料", "没有合适的宝物材料"};
    kind_ = kind;
    std::vector<TickList::Tick> ticks;
    for (const Model::Material& material : Model::getMaterials(page_, kind))
        if (int(ticks.size()) < list_.limit()) ticks.push_back({material.id});
    if (ticks.empty()) ErrorMessageManager::showError(nothing[kind]);
    list_.setTicks(std::move(ticks));
}

std::vector<Model::Material> MaterialView::materials() const
{
    const auto all = Model::getMaterials(page_, kind_);
    std::vector<Model::Material> ticked;
    // Walks the ticks, not the candidates, to keep the order of the ticks. An id that is no longer
    // among the candidates is left out.
    for (const TickList::Tick& tick : list_.ticks())
        if (const auto found = std::ranges::find(all, tick.id, &Model::Material::id); found != all.end()) ticked.push_back(*found);
    return ticked;
}

void MaterialView::showMaterialView()
{
    widgets().setVisible(true);
    // The tab that is already current is drawn directly, so that its list is up to date.
    if (tabs_.current() == kind_) showTab(kind_);
    else tabs_.open(kind_);
    otherTab_ = false;
}

void MaterialView::showTab(Model::Kind kind)
{
    if (kind != kind_) {
        kind_ = kind;
        otherTab_ = true;
        list_.setTicks({});
    }
    if (kind == Model::VIEW_TYPE_SELECT_HERO) list_.show<MaterialHeroItem>("LHHeroLB", Model::getHeroes(page_));
    else list_.show<MaterialEquipItem>("LHEquieGemLB", Model::getPieces(kind));
}

void MaterialView::close()
{
    widgets().setVisible(false);
    closed_();
}
