#include "conf.h"
#include "game/sdk/MySDK.h"
#include "manager/SoundManager.h"
#include "modules/setting/ExchangeView.h"
#include "modules/setting/HandbookView.h"
#include "modules/setting/SettingModule.h"
#include "protocol/services/player.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

class SettingView : public Window {
public:
    SettingView() : Window("SettingView", "SheZhi"), handbook_(find("Panel_YouXiTuJian"))
    {
        wireSwitch("Btn_YinYue", "Btn_YinYueGuanBi", SoundManager::isStopMusic(), stopMusic, openMusic);
        wireSwitch("Btn_ShengXiao", "Btn_ShengXiaoGuanBi", SoundManager::isStopEff(), stopSound, openSound);
        closeOn("Btn_GuanBi");
        onTap("Btn_LiBao", [this] {
            if (!conf::G_USESDK()) return;
            close();
            MySDK::enterPlatform();
        });
        onTap("Btn_TuJian", [this] { openHandbook(); });
        onTap("Btn_DuiHuan", ExchangeView::showView);
        setUsable("Btn_LiBao", conf::G_USESDK());
        setUsable("Btn_DuiHuan", !conf::G_APPSTORE());  // the store wants to sell everything itself
        onTap("Btn_ChaKan", [this] {
            SettingModule::openNoticeView();
            close();
        });
    }

private:
    /// Two buttons at one place: the one that is seen tells how it stands.
    void wireSwitch(const char* on, const char* off, bool stopped, void (*stop)(), void (*open)())
    {
        const auto show = [this, on, off](bool isOff) {
            setVisibleOf(on, !isOff);
            setVisibleOf(off, isOff);
        };
        onTap(on, [show, stop] {
            show(true);
            stop();
        });
        onTap(off, [show, open] {
            show(false);
            open();
        });
        show(stopped);
    }

    void openHandbook()
    {
        if (handbook_.loaded()) return handbook_.showAgain();
        askOnce("Btn_TuJian", protocol::PlayerService::getPlayerSettingsRequest(),
            [this](const protocol::PlayerSettingsVo& settings) { handbook_.show(settings); });
    }

    HandbookView handbook_;
};

}  // namespace

void SettingModule::openSettingView() { SceneManager::addUI(std::make_shared<SettingView>()); }
