#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "libs/Array.h"
#include "modules/hero/HeroModule.h"
#include "modules/store/StoreFactory.h"
#include "modules/store/StoreModel.h"
#include "publicUi/GridRow.h"
#include "publicUi/PackVo.h"
#include "publicUi/Tabs.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"

namespace {

constexpr int inRow = 5;
const std::vector<std::string> cells = {"Panel_tubiao01", "Panel_tubiao02", "Panel_tubiao03", "Panel_tubiao04", "Panel_tubiao05"};

class HeroPreviewItem : ViewPart {
public:
    explicit HeroPreviewItem(stage::Widget& cell) : ViewPart(cell)
    {
        cell.onTap([this] { HeroModule::showHeroInfo(PackVo::createHeroVo(*hero_), HeroLineUpMainView::DATA_TYPE::otherPlayer); });
    }
    void setData(const HeroData* hero)
    {
        hero_ = hero;
        setText("text_mingcheng", hero->name());
        find<stage::Image>("ic_juese").setPicture(ItemUtils::getSmallIcon(*hero));
    }

private:
    const HeroData* hero_ = nullptr;
};

/// Who can come with that kind of recruit, at whatever level.
std::vector<const HeroData*> pool(int kind)
{
    std::vector<const HeroData*> heroes;
    for (const HeroRecruitedData& row : DataCache::getDataList<HeroRecruitedData>())
        if (const auto hero = row.recruitedType == kind ? DataCache::getHeroData(row.heroId) : nullptr) heroes.push_back(&*hero);
    return heroes;
}

class EnlistPreviewView : public Window {
public:
    EnlistPreviewView()
        : Window("EnlistPreviewView", "SDZhaoMuYuLan"),
          table_(find("Panel_liebiao")),
          tabs_(layout(), {{"Panel_haohan", "btn_haohan"}, {"Panel_yingxiogn", "btn_yingxiong"}, {"Panel_xingjiang", "btn_xingjiang"}},
              [this](int tab) { setTableView(tab + 1); })
    {
        closeOn("btn_close_nor");
        tabs_.open(StoreModel::getInstance().getEnlistPreviewType() - 1);
    }

private:
    void setTableView(int kind)
    {
        constexpr const char* names[] = {"好汉", "英雄", "星将"};
        StoreModel::getInstance().setEnlistPreviewType(kind);
        setText("text_tishi", fmt::format("使用{}招募可以获得下列一名英雄", names[kind - 1]));
        table_.lazyLoad(gridOf<HeroPreviewItem>("SDZhaoMuYuLanLB", cells, Array::toArray(pool(kind), inRow)));
    }

    TableViewUtils table_;
    Tabs tabs_;
};

}  // namespace

void StoreFactory::openEnlistPreviewView() { SceneManager::addUI(std::make_shared<EnlistPreviewView>()); }
