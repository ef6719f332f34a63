#include <fmt/format.h>

#include "game/rules/Prices.h"
#include "manager/EffectManager.h"
#include "modules/store/StoreControl.h"
#include "modules/store/StoreFactory.h"
#include "modules/store/StoreModel.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

using Const = protocol::GameModelConst;

class StarWillEnlistView : public Window {
public:
    StarWillEnlistView() : Window("StarWillEnlistView", "SDXingJiangZhaoMu")
    {
        closeOn("btn_close_nor");
        for (const auto& [button, count] : {std::pair{"btn_zhaomu01", 1}, {"btn_zhaomu02", 10}})
            onTap(button, [this, heroes = count] {
                StoreControl::getInstance().recruitedRequest(Const::PlayerShopVo_CONSTSTAR, heroes);
                close();
            });
        for (const auto& [place, rarity] : {std::pair{"eff_kapai_l", Const::ItemData_RARITY_BLUE}, {"eff_kapai_z", Const::ItemData_RARITY_PURPLE}})
            find(place).addChild(EffectManager::getCardEffect(rarity));

        find<stage::Image>("txt_xiaohao02").setText(fmt::format("{}元宝", rules::starGeneralPrice.one));
        find<stage::Image>("txt_xiaohao03").setText(fmt::format("{}元宝", rules::starGeneralPrice.ten));
        const StoreModel& model = StoreModel::getInstance();
        const bool free = model.untilFree(Const::PlayerShopVo_CONSTSTAR) <= 0;
        setVisibleOf("txt_bencizhaomumianfei01", free);
        setVisibleOf("txt_xiaohao02", !free);
        const int left = model.getStoreVo() ? model.getStoreVo()->nextCount : 0;
        setText("text_cishu", left > 0 ? std::to_string(left) : "");
        setVisibleOf("Panel_cishu", left > 0);
        setVisibleOf("txt_bencizhaomumianfei02", left <= 0);
    }
};

}  // namespace

void StoreFactory::openEnlistStarWillView() { SceneManager::addUI(std::make_shared<StarWillEnlistView>()); }
