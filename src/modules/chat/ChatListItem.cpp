#include "modules/chat/ChatListItem.h"

#include "libs/UnderLineLabel.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "protocol/services/friend.h"
#include "publicUi/PlayerFace.h"

namespace {

constexpr double fontSize = 20;
constexpr double widestWords = 510, bubbleHeight = 100, widestBubble = 570, bubbleEnds = 70;
constexpr stage::Size linkSize{60, 26};  // the line that it takes

}  // namespace

void ChatListItem::setItemData(const protocol::PlayerChatNotify& message)
{
    message_ = message;
    const bool own = message.playerId == me::id();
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
    const double inside = message_.friend_ ? std::max(width, linkSize.width) : width;
    const stage::Size before = bubble.size(), now{full ? widestBubble : inside + bubbleEnds, bubbleHeight};
    bubble.setSize(now);
    bubble.setPosition(bubble.position().x + (own ? before.width - now.width : now.width - before.width) / 2, bubble.position().y);
    if (message_.friend_) addFriendLink(words);
}

void ChatListItem::addFriendLink(stage::Widget& words)
{
    words.setSize({words.size().width, words.size().height - linkSize.height});
    words.setPosition(words.position().x, words.position().y + linkSize.height / 2);
    const auto label = words.addChild(std::make_shared<UnderLineLabel>());
    label->setName("UnderLineLabel");
    label->setString("加好友", fontSize);
    const bool atRight = message_.playerId == me::id();
    label->setPosition(atRight ? words.size().width - label->size().width : 0, -linkSize.height);
    label->onTouch([link = label.get()](stage::Widget&, stage::Phase phase, const stage::Touch& touch) { link->onTouchEvent(phase, touch); });
    label->setOnClick([this] {
        askOnce("UnderLineLabel", protocol::FriendService::applyFriendRequest(message_.playerId),
            [] { ErrorMessageManager::showTip("邀请已发出去，请等待对方确认！"); });
    });
}
