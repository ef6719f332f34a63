#include "modules/sell/SellModule.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

class StarLevelSellSelectView : public Window {
public:
    StarLevelSellSelectView(SellModule::sellType type, std::function<void(const std::vector<int>&)> choose)
        : Window("StarLevelSellSelectView", "AnXingJiChuShou")
    {
        const bool heroes = type == SellModule::sellType::hero;
        setVisibleOf("Panel_yingxiong", heroes);
        setVisibleOf("Panel_zhuangbei", !heroes);
        stage::Widget& panel = find(heroes ? "Panel_yingxiong" : "Panel_zhuangbei");
        for (const char* box : {"cb_xing01", "cb_xing02", "cb_xing03", "cb_xing04"})
            if (auto* found = stage::seek<stage::CheckBox>(panel, box)) boxes_.push_back(found);

        closeOn("btn_guanbi");
        onTap("btn_zidong", [this] {
            for (stage::CheckBox* box : boxes_) box->setTicked(true);
        });
        onTap("btn_queding", [this, choose = std::move(choose)] {
            std::vector<int> stars;
            for (std::size_t i = 0; i < boxes_.size(); ++i)
                if (boxes_[i]->ticked()) stars.push_back(int(i) + 1);
            choose(stars);
            close();
        });
    }

private:
    std::vector<stage::CheckBox*> boxes_;  // for one star and more
};

}  // namespace

void SellModule::opeStarLevelSellSelectView(sellType type, std::function<void(const std::vector<int>& stars)> choose)
{
    SceneManager::addUI(std::make_shared<StarLevelSellSelectView>(type, std::move(choose)));
}
