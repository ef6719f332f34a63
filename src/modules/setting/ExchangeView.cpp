#include "modules/setting/ExchangeView.h"

#include "manager/ErrorMessageManager.h"
#include "manager/GiftBagManager.h"
#include "manager/PlayerManager.h"
#include "modules/login/AccountService.h"
#include "modules/login/LoginFactory.h"
#include "modules/login/model/LoginModel.h"
#include "protocol/services/player.h"
#include "publicUi/UsePropGetAwardWindow.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

struct ExchangedGift {
    std::string propInfo;
};
BOOST_DESCRIBE_STRUCT(ExchangedGift, (), (propInfo))

struct Exchanged {
    ExchangedGift infos;
};
BOOST_DESCRIBE_STRUCT(Exchanged, (), (infos))

constexpr auto windowName = "ExchangeView", invitation = "请输入兑换码";

class Exchange : public Window {
public:
    Exchange() : Window(windowName, "GM")
    {
        find<stage::TextField>("text_gmshuru").setPlaceholder(invitation);
        onTap("btn_fasong", [this] { redeem(); });
        closeOn("btn_close_nor");
    }

private:
    void redeem()
    {
        const std::string& code = find<stage::TextField>("text_gmshuru").text();
        if (code.empty()) return ErrorMessageManager::showError(invitation);
        const std::string serverId = std::to_string(PlayerManager::getInstance().getPlayerInfo()->serverId);
        const stage::Fields form{{"code", code}, {"serverId", serverId}, {"token", LoginFactory::getLoginModel().getToken()}};
        // The things have been given, whether the window is still there or not.
        AccountService::post<Exchanged>("/ssoc/giftbag/exchange", form, [window = stage::Weak<View>(this)](const Exchanged& exchanged) {
            const auto items = GiftBagManager::getDropItems(exchanged.infos.propInfo);
            if (items.empty()) return;
            if (const auto open = window.lock()) SceneManager::removeUI(*open);
            ErrorMessageManager::showTip("兑换成功");
            UsePropGetAwardWindow::showView(items);
        });
    }
};

}  // namespace

void ExchangeView::showView()
{
    if (!SceneManager::getUIByName(windowName)) SceneManager::addUI(std::make_shared<Exchange>());
}
