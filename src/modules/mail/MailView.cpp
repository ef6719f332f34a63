#include <deque>

#include "manager/PlayerChatManager.h"
#include "modules/mail/MailListItem.h"
#include "modules/mail/MailModule.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "protocol/game_model_const.h"
#include "scenes/SceneManager.h"

namespace {

using Const = protocol::GameModelConst;

struct Tab {
    int type;
    const char *panel, *button;
};
constexpr Tab tabs[] = {
    {100, "Panel_quanbu", "btn_quanbu"},
    {Const::MailVo_MAIL_TYPE_FIGHT, "Panel_zhandou", "btn_zhandou"},
    {Const::MailVo_MAIL_TYPE_FRIEND, "Panel_haoyou", "btn_haoyou"},
    {Const::MailVo_MAIL_TYPE_SYSTEM, "Panel_xitong", "btn_xitong"},
};

class MailView : public Window {
public:
    MailView() : Window("MailView", "YouJian")
    {
        PlayerChatManager::getInstance().openedMail();
        closeOn("btn_guanbi");
        const auto row = stage::takeOut(find("Panel_youjian"));
        for (const Tab& page : tabs) find<stage::ListView>(find(page.panel), "ListView_youjian").setTemplate(row);
        for (const Tab& page : tabs)
            for (const Tab& tab : tabs) find(find(page.panel), tab.button).onTap([this, &tab] { open(tab); });  // the open one fetches again
        listen(NetStateModel::RECONNECT_SUC_EVENT, [this] { fetch(1); });
        open(tabs[0]);
    }

private:
    void open(const Tab& tab)
    {
        if (pages_.underWay()) return;
        tab_ = &tab;
        for (const Tab& each : tabs) setVisibleOf(each.panel, &each == &tab);
        fetch(1);
    }

    void fetch(int page)
    {
        const auto answered = [this](const protocol::MailPageVo& answer) { show(answer); };
        pages_.ask(protocol::MailService::checkMailsRequest(page, tab_->type), guarded(answered));
    }

    void show(const protocol::MailPageVo& page)
    {
        auto& list = find<stage::ListView>(find(tab_->panel), "ListView_youjian");
        auto& items = items_[tab_];
        if (page.index <= 1) {
            list.removeAll();
            items.clear();
        } else if (!items.empty()) {
            list.removeLast();
            items.pop_back();
        }
        for (const protocol::MailVo& mail : page.elements) items.emplace_back(list.append()).setItemData(mail);
        if (page.index < page.totalPages && page.size < page.totalElements)
            items.emplace_back(list.append()).offerMore([this, next = page.index + 1] { fetch(next); });
        list.jumpToStart();
    }

    const Tab* tab_ = &tabs[0];
    std::map<const Tab*, std::deque<MailListItem>> items_;
    OneRequest pages_;
};

}  // namespace

void MailModule::openMailView() { SceneManager::addUI(std::make_shared<MailView>()); }
