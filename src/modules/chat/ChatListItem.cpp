#include "modules/chat/ChatListItem.h"

#include "libs/UnderLineLabel.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerManager.h"
#include "protocol/services/friend.h"
#include "publicUi/PlayerFace.h"

namespace {

constexpr double fontSize = 20;
constexpr double widestWords = 510, bubbleHeight = 100, widestBubble = 570, bubbleEnds = 70;
constexpr double linkHeight = 26;  // of the line that the link takes

}  // namespace

void ChatListItem::setItemData(const protocol::PlayerChatNotify& message)
{
    message_ = message;
    const bool own = message.playerId == PlayerManager::getInstance().getPlayerInfo()->id;
    setVisibleOf("Panel_WoFang", own);
    setVisibleOf("Panel_DuiFang", !own);
    lookIn(find(own ? "Panel_WoFang" : "Panel_DuiFang"));

    PlayerFace::showPicture(find<stage::Image>("Ic_WanJia"), message.heroDataId, message.vipLevel);
    PlayerFace::showName(find<stage::Text>("Text_WanJiaMingCheng"), find<stage::Image>("bg_WanJiaMingCheng"), message.name, message.heroDataId);
    showWords(own);
    onTap("Ic_WanJia", [this] {
        if (clicked_) clicked_(message_);
    });
}

void ChatListItem::showWords(bool own)
{
    const double width = stage::Label(message_.content, {.size = fontSize}).size().width;
    const bool full = width > widestWords;
    auto& words = find<stage::Text>("Text_LiaoTianNeiRong");
    words.setText(message_.content);
    words.setAlign(own && !full ? stage::Align::Right : stage::Align::Left);

    auto& bubble = find<stage::Image>("Bg_LiaoTianKuang");
    const stage::Size before = bubble.size(), now{full ? widestBubble : width + bubbleEnds, bubbleHeight};
    bubble.setSize(now);
    bubble.setPosition(bubble.position().x + (own ? before.width - now.width : now.width - before.width) / 2, bubble.position().y);
    if (message_.friend_) addFriendLink(words);
}

void ChatListItem::addFriendLink(stage::Widget& words)
{
    words.setSize({words.size().width, words.size().height - linkHeight});
    words.setPosition(words.position().x, words.position().y + linkHeight / 2);
    const auto link = words.addChild(std::make_shared<UnderLineLabel>());
    link->setName("UnderLineLabel");
    link->setString("加好友", fontSize);
    const bool atRight = message_.playerId == PlayerManager::getInstance().getPlayerInfo()->id;
    link->setPosition(atRight ? words.size().width - link->size().width : 0, -linkHeight);
    link->onTouch([label = link.get()](stage::Widget&, stage::Phase phase, const stage::Touch& touch) { label->onTouchEvent(phase, touch); });
    link->setOnClick([this] {
        ask(protocol::FriendService::applyFriendRequest(message_.playerId), [] { ErrorMessageManager::showTip("邀请已发出去，请等待对方确认！"); });
    });
}
