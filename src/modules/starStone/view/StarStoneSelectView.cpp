#include "modules/starStone/StarStoneModule.h"
#include "modules/starStone/model/StarStoneModel.h"
#include "modules/starStone/view/StarStoneTableCell.h"
#include "scenes/SceneManager.h"

namespace {

/// Lets the player choose a stone for a hero's place.
class StarStoneSelectView : public Window {
public:
    StarStoneSelectView(protocol::Id playerHeroId, StarStoneModule::Equip equip)
        : Window("StarStoneSelectView", "ZXXingShiZhuangBei"),
          playerHeroId_(std::move(playerHeroId)),
          equip_(std::move(equip)),
          table_(find("Panel_LieBiao"))
    {
        closeOn("Btn_GuanBi");
        listen(StarStoneModel::getInstance(), StarStoneModel::updateStarStoneList, [this] { table_.inPlace([this] { updateItems(); }); });
        updateItems();
    }

private:
    void updateItems()
    {
        const auto choose = [this](const protocol::PackItemPtr& stone) { equip_(stone, guarded([this] { close(); })); };
        table_.lazyLoad(StarStoneTableCell::rows(StarStoneModel::getEquipMaterilVo(playerHeroId_), StarStoneTableCell::Type::change, choose));
    }

    const protocol::Id playerHeroId_;
    const StarStoneModule::Equip equip_;
    TableViewUtils table_;
};

}  // namespace

void StarStoneModule::openStarStoneSelectView(const protocol::Id& playerHeroId, Equip equip)
{
    SceneManager::addUI(std::make_shared<StarStoneSelectView>(playerHeroId, std::move(equip)));
}
