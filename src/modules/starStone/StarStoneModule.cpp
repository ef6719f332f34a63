#include "modules/starStone/StarStoneModule.h"

#include "manager/ModuleOpenManager.h"
#include "modules/lineup/HeroLineUpMainView.h"
#include "modules/starStone/model/StarStoneModel.h"
#include "modules/starStone/view/HoroscopeView.h"
#include "modules/starStone/view/StarStoneIntroView.h"
#include "modules/starStone/view/StarStoneTableCell.h"
#include "protocol/game_model_const.h"
#include "publicUi/Tabs.h"
#include "scenes/SceneManager.h"

namespace {

/// The horoscope, all stones of the player, and what the types can bring.
class StarStoneView : public Window {
public:
    explicit StarStoneView(StarStoneModule::Page page)
        : Window("StarStoneView", "ZXZhanXing"),
          horoscope_(find("Panel_ZhanXing"), [this] { pages_.open(int(StarStoneModule::Page::starStone)); }),
          intro_(find("Panel_XingShiJieShao")),
          list_(find(find("Panel_XingShi"), "Panel_LieBiao")),
          pages_(layout(), {{"Panel_ZhanXing", "Btn_ZhanXing"}, {"Panel_XingShi", "Btn_XingShi"}, {"Panel_XingShiJieShao", "Btn_XingShiJieShao"}},
              [this](int opened) {
                  if (opened == int(StarStoneModule::Page::starStone)) showStones();
              })
    {
        closeOn("Btn_GuanBi");
        onTap("Button_ZhuangBeiXingShi", [this] {
            close();
            HeroLineUpMainView::showStarStones();
        });
        listen(StarStoneModel::getInstance(), StarStoneModel::updateStarStoneList, [this] { list_.inPlace([this] { showStones(); }); });
        pages_.open(int(page));
        whenOutdated([this] { load(); });
        load();
    }

private:
    void load()
    {
        ask(protocol::WarSoulService::getWarSoulInfoRequest(), [this](const protocol::WarSoulInfoVo& state) { horoscope_.updateData(state); });
    }

    void showStones()
    {
        list_.lazyLoad(
            StarStoneTableCell::rows(StarStoneModel::stones(), StarStoneTableCell::Type::starStone, StarStoneModule::openStarStoneUpgradeView));
    }

    HoroscopeView horoscope_;
    StarStoneIntroView intro_;
    TableViewUtils list_;
    Tabs pages_;
};

}  // namespace

void StarStoneModule::openWarSoulView(Page page)
{
    if (ModuleOpenManager::checkOpen(protocol::GameModelConst::ModuleOpenData_ID_STAR_STONE))
        SceneManager::addUI(std::make_shared<StarStoneView>(page));
}
