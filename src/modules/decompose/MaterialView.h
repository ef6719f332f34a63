#pragma once
#include "modules/decompose/DecomposeModel.h"
#include "publicUi/Tabs.h"
#include "publicUi/TickList.h"

/// Where the player ticks what goes into the furnace: a panel of its window.
class MaterialView : ViewPart {
public:
    MaterialView(stage::Widget& panel, std::function<void()> closed);

    /// Nothing is ticked any more, and from now on it is for that page.
    void restore(DecomposeModel::Page page);
    /// Ticks what is worth least, as much as fits.
    void addMaterials(DecomposeModel::Kind kind);
    void showMaterialView();

    DecomposeModel::Kind kind() const { return kind_; }
    std::string ids() const { return list_.ids(); }
    /// What is ticked, in the order of the ticks.
    std::vector<DecomposeModel::Material> materials() const;

private:
    void showTab(DecomposeModel::Kind kind);
    void close();

    const std::function<void()> closed_;
    DecomposeModel::Page page_ = DecomposeModel::VIEW_TYPE_DECOMPOSE;
    DecomposeModel::Kind kind_ = DecomposeModel::VIEW_TYPE_SELECT_HERO;
    bool otherTab_ = false;  // since it was opened
    TickList list_;
    Tabs tabs_;
};
