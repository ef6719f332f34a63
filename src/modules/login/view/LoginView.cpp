#include "modules/login/view/LoginView.h"

#include <nlohmann/json.hpp>

#include "conf.h"
#include "game/base/GameScreen.h"
#include "game/sdk/MySDK.h"
#include "manager/SoundManager.h"
#include "modules/login/LoginFactory.h"
#include "net/kt9/ServiceManager.h"
#include "protocol/json.h"
#include "scenes/LoadingScene.h"
#include "scenes/SceneManager.h"
#include "stage/files/files.h"
#include "stage/puppets/figure.h"
#include "stage/puppets/figures.h"
#include "stage/update/installed.h"

namespace {

/// What an update has left behind.
struct InstalledResources {
    std::string version;
};
BOOST_DESCRIBE_STRUCT(InstalledResources, (), (version))

}  // namespace

LoginView::LoginView(std::function<void()> onLoginComplete)
    : View("LoginView", "login"), account_(find("Panel_zhuce")), servers_(find("Panel_fuwuqi")), role_(find("Panel_chuangjianjuese"))
{
    buildBackground();
    showVersion();
    showAccount("");
    setText("text_1qu", "");
    setVisibleOf("ic_re", false);
    setVisibleOf("btn_mingcheng00", !conf::G_USESDK());

    onTapWithServers("btn_mingcheng00", [this] { account_.open(); });
    onTapWithServers("btn_qu", [this] { servers_.showView(); });
    onTapWithServers("btn_kaishiyouxi", [this] { start(); });

    listen(LoginModel::LOGIN_SERVER_SELECT_EVENT, [this] {
        if (!ServiceManager::getInstance().connected()) showRolePage(false);  // a list that comes late leaves it
        showChoice();
        if (const auto wanted = std::exchange(wanted_, nullptr)) wanted();
    });
    listen(MySDK::LOGIN_SDK_SUCESS, [this] { showChoice(); });
    listen(LoginModel::LOGIN_CREATE_PLAYER, [this] { showRolePage(true); });
    listen(ServiceManager::KT9CLOSE_EVENT, [this] { showRolePage(false); });  // a role is made on the server: the way there begins again
    listen(LoginModel::LOGIN_LOGIN_SUCCESS, [onLoginComplete = std::move(onLoginComplete)] {
        MySDK::submitPlayer();
        onLoginComplete();
    });
}

void LoginView::buildBackground()
{
    stage::Widget& ground = find("beijing");
    const auto add = [&](const std::shared_ptr<stage::Node>& layer) {
        layer->setPosition(ground.size().width / 2, ground.size().height / 2);
        ground.addChild(layer);
    };
    const auto figure = [&](const std::string& path) {
        const auto made = std::make_shared<stage::Figure>(stage::App::get().figures().loadNow(path));
        made->play();
        return made;
    };
    add(std::make_shared<stage::Image>("images/login/beijing.png"));
    add(figure("images/login/loading_dh/loading_dh"));
    people_ = std::make_shared<stage::Image>("images/login/qianjing.png");
    add(people_);
    add(figure("images/login/loading_dh_lizi/loading_dh_lizi"));
}

void LoginView::showVersion()
{
    const auto saved = stage::parseJson(stage::App::get().files().readSaved("version.manifest").value_or(""));
    const std::string version = protocol::fromJson<InstalledResources>(saved.value_or(stage::Json())).version;
    if (version.empty()) return;
    conf::getCurrent().version = version;
    const auto label = std::make_shared<stage::Text>(version, stage::TextStyle{.size = 24, .fill = {250, 250, 250}, .edgeWidth = 1});
    label->setAnchor({0.5, 0.5});
    label->setPosition(GameScreen::SCENE_WIDTH - 150, 40);
    find("Panel_denglu").addChild(label);
}

void LoginView::showRolePage(bool show)
{
    setVisibleOf("Panel_denglu", !show);
    people_->setVisible(!show);  // whoever makes a role stands there alone
    showAccount(LoginFactory::getLoginModel().getPlayerName());
    if (show) account_.hide();
    if (show) role_.open();
    else role_.hide();
}

void LoginView::showAccount(const std::string& name)
{
    setText("text_mingcheng_00", name.empty() ? "账号登录" : name);
    setVisibleOf("text_zhanghao_00", !name.empty());
}

void LoginView::showChoice()
{
    const LoginModel& model = LoginFactory::getLoginModel();
    setText("text_1qu", model.getCurrentServerData().name);
    showAccount(model.getPlayerName());
    const std::string icon = LoginModel::getServerStateIcon(model.getCurrentServerData());
    stage::Image& state = find<stage::Image>("ic_re");
    state.setPicture(icon);
    state.setVisible(!icon.empty());
}

void LoginView::onTapWithServers(std::string_view button, std::function<void()> handler)
{
    onTap(button, [this, handler = std::move(handler)] {
        if (!LoginFactory::getLoginModel().getServerList().empty()) return handler();
        wanted_ = handler;
        LoginFactory::getLoginControler().getServerList(true);
    });
}

void LoginView::start()
{
    if (conf::G_USESDK() && !MySDK::isLogined()) return MySDK::showLoginUI();
    const LoginModel& model = LoginFactory::getLoginModel();
    if (!conf::G_USESDK() && (model.getPlayerName().empty() || model.getPlayerPassworld().empty())) return account_.open();
    if (conf::G_USESDK()) LoginFactory::getLoginControler().enterGame();
    else LoginFactory::getLoginControler().login(model.getPlayerName(), model.getPlayerPassworld());
}

void LoginView::onEnter()
{
    if (LoadingSceneFactory::canShow()) stage::approveInstalledUpdates(stage::App::get().files());
    SceneManager::setLoadFinish(true);  // a loading screen may have led here
    LoginFactory::getLoginControler().getServerList();
    playMusic("19001");
    // This channel's own login would bring the player straight back who has just left.
    const bool stayOut = MySDK::getIsLogOut() && MySDK::isPlatform("tongbu");
    if (conf::G_USESDK() && !MySDK::isLogined() && !stayOut) after(0.1, MySDK::showLoginUI);
}
