#include "modules/login/view/LoginServerListView.h"

#include "libs/Array.h"
#include "modules/login/LoginFactory.h"

void LoginServerListView::showView()
{
    fill();
    widgets().setVisible(true);
}

void LoginServerListView::fill()
{
    const LoginModel& model = LoginFactory::getLoginModel();
    fillRow(find("Panel_shangci"), {model.getCurrentServerData()});
    auto& list = find<stage::ListView>("ListView_fuwuqi02");
    if (!std::exchange(prepared_, true)) list.setTemplate(stage::takeOut(find("ListView_fuwuqi01")));
    list.removeAll();
    for (const auto& servers : Array::toArray(model.getServerList(), 2)) fillRow(list.append(), servers);
}

void LoginServerListView::fillRow(stage::Widget& row, const std::vector<ServerData>& servers)
{
    constexpr const char* names[][3] = {{"btn_fuwuqi_nor01", "text_fuwuqi01", "ic_hot02"}, {"btn_fuwuqi_nor02", "text_fuwuqi02", "ic_hot03"}};
    for (std::size_t i = 0; i < std::size(names); ++i) {
        const auto& [buttonName, labelName, stateName] = names[i];
        auto& button = find<stage::Button>(row, buttonName);
        button.setVisible(i < servers.size());
        if (!button.visible()) continue;

        const ServerData& server = servers[i];
        const auto [picture, pressed] = LoginModel::getServerBtnStateIcon(server.hot);
        button.setPicture(picture);
        button.setPressedPicture(pressed);
        find<stage::Text>(button, labelName).setText(server.name);
        const std::string icon = LoginModel::getServerStateIcon(server);
        auto& state = find<stage::Image>(button, stateName);
        state.setPicture(icon);
        state.setVisible(!icon.empty());
        button.onTap([this, server] {
            widgets().setVisible(false);
            LoginFactory::getLoginModel().setCurrentServerData(server);
        });
    }
}
