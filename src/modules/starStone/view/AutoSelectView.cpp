#include "modules/starStone/view/AutoSelectView.h"

#include "modules/starStone/model/StarStoneModel.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

constexpr std::pair<const char*, int> boxes[] = {{"CheckBox_Dui3", 1}, {"CheckBox_Dui", 2}, {"CheckBox_Dui2", 3}};  // and their rarities

class AutoSelect : public Window {
public:
    explicit AutoSelect(std::function<void()> chosen) : Window("AutoSelectView", "ZXXuanZeXingShi")
    {
        closeOn("Btn_GuanBi");
        onTap("Btn_ZiDongXuanZhe", [this] {
            for (const auto& [box, rarity] : boxes) find<stage::CheckBox>(box).setTicked(true);
        });
        onTap("Btn_QueDing", [this, chosen = std::move(chosen)] {
            std::vector<int> rarities;
            for (const auto& [box, rarity] : boxes)
                if (find<stage::CheckBox>(box).ticked()) rarities.push_back(rarity);
            StarStoneModel::getInstance().autoSelect(rarities);
            chosen();
            close();
        });
    }
};

}  // namespace

void AutoSelectView::openView(std::function<void()> chosen) { SceneManager::addUI(std::make_shared<AutoSelect>(std::move(chosen))); }
