#include <deque>
#include <fmt/format.h>

#include "game/rules/Limits.h"
#include "manager/ErrorMessageManager.h"
#include "manager/ModuleOpenManager.h"
#include "manager/PlayerChatManager.h"
#include "manager/PlayerManager.h"
#include "modules/chat/ChatListItem.h"
#include "modules/chat/ChatModule.h"
#include "modules/guild/GuildModule.h"
#include "protocol/game_model_const.h"
#include "protocol/services/chat.h"
#include "protocol/services/friend.h"
#include "protocol/services/player.h"
#include "publicUi/PlayerFace.h"
#include "scenes/SceneManager.h"

namespace {

using Const = protocol::GameModelConst;
using protocol::PlayerChatNotify;

constexpr int world = Const::PlayerChatNotify_CHANNEL_WORLD, privately = Const::PlayerChatNotify_CHANNEL_P2P,
              guild = Const::PlayerChatNotify_CHANNEL_GUILD;
constexpr int betweenMessages = 10;  // seconds

struct Channel {
    int id;
    const char *panel, *tab, *send;
};
constexpr Channel channels[] = {
    {world, "Panel_ShiJie", "Btn_ShiJie", "btn_fasong"},
    {privately, "Panel_SiLiao", "Btn_SiLiao", "Btn_FaSong"},
    {guild, "Panel_ShanZhai", "Btn_ShanZhai", "Btn_FaSong"},
};

class ChatView : public Window {
public:
    explicit ChatView(int channel) : Window("ChatView", "LiaoTian"), list_(find<stage::ListView>("ListView_LiaoTianDuiHua"))
    {
        closeOn("Btn_GuanBi");
        list_.setTemplate(stage::takeOut(find("Panel_duihua")));
        for (const char* hidden : {"Panel_LianXiGm", "Btn_GuangBo", "Text_YongYouLaBa", "Text_LaBaShu"}) setVisibleOf(hidden, false);
        for (const Channel& each : channels) wire(each);
        auto& receiver = find<stage::TextField>("text_duifangmingcheng");
        receiver.setPlaceholder("对方昵称");
        receiver.setLimit(rules::longestNameSought);
        find("Panel_ShiJie", "Btn_JiaHaoYou").onTap(single([this] { callForFriends(); }));
        wireCard();
        wireHint();
        listen(chat(), PlayerChatManager::CHAT_INFO_UPDATE, [this] { showNews(); });
        setChatInfo(channel);
    }

private:
    static PlayerChatManager& chat() { return PlayerChatManager::getInstance(); }
    static const protocol::PlayerInfo& player() { return *PlayerManager::getInstance().getPlayerInfo(); }
    /// Names occur once on every panel.
    template <class T = stage::Widget> T& find(std::string_view panel, std::string_view name) { return Window::find<T>(Window::find(panel), name); }
    template <class T = stage::Widget> T& find(std::string_view name) { return Window::find<T>(name); }

    void wire(const Channel& channel)
    {
        auto& words = find<stage::TextField>(channel.panel, "Text_ShuRuNeiRong");
        words.setPlaceholder("输入聊天内容");
        words.setLimit(rules::longestMessage);
        find(channel.panel, channel.send).onTap(single([this, &words] { send(words); }));
        find(channel.panel, "Btn_LianXiGm").setVisible(false);
        for (const Channel& other : channels)
            if (other.id != channel.id) find(channel.panel, other.tab).onTap([this, id = other.id] { changeTo(id); });
    }

    void changeTo(int channel)
    {
        const bool noGuild = channel == guild && player().guildId.none();
        if (noGuild) setVisibleOf("Panel_meijiarutishi", true);
        else setChatInfo(channel);
    }

    void setChatInfo(int channel)
    {
        channel_ = channel;
        for (const Channel& each : channels) setVisibleOf(each.panel, each.id == channel);
        list_.removeAll();
        items_.clear();
        heard_ = chat().getHeard(channel);
        for (const PlayerChatNotify& message : messages()) append(message);
        list_.jumpToEnd();
    }

    const PlayerChatManager::Messages& messages() const
    {
        return channel_ == world ? chat().getWorldChatInfo() : channel_ == privately ? chat().getP2pChatInfo() : chat().getGuildChatInfo();
    }

    void append(const PlayerChatNotify& message)
    {
        ChatListItem& item = items_.emplace_back(list_.append());
        item.setItemData(message);
        item.setClickCallBack([this](const PlayerChatNotify& tapped) { showCard(tapped); });
    }

    /// The rows that are there stay: a tap has to end on the row where it began.
    void showNews()
    {
        const auto& all = messages();
        if (all.empty()) return setChatInfo(channel_);
        const std::size_t fresh = std::min<std::size_t>(chat().getHeard(channel_) - std::exchange(heard_, chat().getHeard(channel_)), all.size());
        for (std::size_t place = all.size() - fresh; place < all.size(); ++place) append(all[place]);
        for (; items_.size() > all.size(); items_.pop_front()) list_.remove(0);
        list_.jumpToEnd();
    }

    void send(stage::TextField& words)
    {
        if (channel_ == world && player().level < rules::worldChatLevel)
            return ErrorMessageManager::showError(fmt::format("{}级才能在世界频道发言！", rules::worldChatLevel));
        if (words.text().empty()) return ErrorMessageManager::showError("请输入文字内容后再发送！");
        if (hasSent_) return ErrorMessageManager::showError(fmt::format("每次发送消息需要间隔{}秒", betweenMessages));
        hasSent_ = true;
        after(betweenMessages, [this] { hasSent_ = false; });
        const std::string receiver = channel_ == privately ? find<stage::TextField>("text_duifangmingcheng").text() : "";
        ask(protocol::ChatService::chatRequest(channel_, receiver, words.text()),
            [] { PlayerManager::getInstance().updateChatFreeTimes(player().chatFreeTimes - 1); });
        words.setText("");
    }

    void callForFriends()
    {
        if (hasCalled_) return ErrorMessageManager::showError(fmt::format("每次发送消息需要间隔{}秒", rules::secondsBetweenCalls));
        hasCalled_ = true;
        after(rules::secondsBetweenCalls, [this] { hasCalled_ = false; });
        ask(protocol::ChatService::friendRequest(), {});
    }

    void wireCard()
    {
        auto& card = find("Panel_WanJia");
        find("Panel_WanJia", "Btn_GuanBi").onTap([&card] { card.setVisible(false); });
        find("Panel_WanJia", "Btn_JiaHaoYou").onTap([this, &card] {
            askOnce("Btn_JiaHaoYou", protocol::FriendService::applyFriendRequest(tapped_.playerId), [&card] {
                card.setVisible(false);
                ErrorMessageManager::showTip("邀请已发出去，请等待对方确认！");
            });
        });
        find("Panel_WanJia", "Btn_SiLiao").onTap([this, &card] {
            card.setVisible(false);
            setChatInfo(privately);
            find<stage::TextField>("text_duifangmingcheng").setText(tapped_.name);
        });
    }

    void showCard(const PlayerChatNotify& message)
    {
        if (message.playerId == player().id) return;
        tapped_ = message;
        PlayerFace::showPicture(find<stage::Image>("ic_touxiang"), message.heroDataId, message.vipLevel);
        PlayerFace::showName(find<stage::Text>("Text_WaJiaXingMing"), find<stage::Image>("bg_WaJiaXingMing"), message.name, message.heroDataId);
        setNumber("text_dengji", message.level);
        setNumber("text_zhandouli", message.power);
        setVisibleOf("Panel_WanJia", true);
    }

    void wireHint()
    {
        onTap("btn_guanbi", [this] { setVisibleOf("Panel_meijiarutishi", false); });
        onTap("btn_qianwangshanzhai", [this] {
            setVisibleOf("Panel_meijiarutishi", false);
            if (!ModuleOpenManager::checkOpen(Const::ModuleOpenData_ID_GUILD)) return;
            close();
            GuildModule::openGuildView();
        });
    }

    int channel_ = world;
    long heard_ = 0;  // messages of the channel, when the list was filled
    stage::ListView& list_;
    std::deque<ChatListItem> items_;
    PlayerChatNotify tapped_;
    bool hasSent_ = false, hasCalled_ = false;  // a short while ago
};

}  // namespace

void ChatModule::openChatView(int channel) { SceneManager::addUI(std::make_shared<ChatView>(channel)); }
