/*
 * Shows the newest chat line, and runs the server's notices across a panel one at a time. Both
 * follow events of PlayerChatManager, which holds the lists. No state is kept here: whether the
 * notice panel is visible tells if one is running.
 */
#include "modules/mainCity/view/CityNews.h"

#include "manager/Me.h"
#include "manager/PlayerChatManager.h"
#include "protocol/game_model_const.h"
#include "utils/Utf8Utils.h"

namespace {

constexpr double noticeSpeed = 55, noticeHeight = 20;  // points a second; in the panel
constexpr int longestSaid = 20;                        // characters

}  // namespace

CityNews::CityNews(stage::Widget& city) : ViewPart(city)
{
    PlayerChatManager& chat = PlayerChatManager::getInstance();
    listen(chat, PlayerChatManager::CHAT_INFO_UPDATE, [this] { showSaid(); });
    listen(chat, PlayerChatManager::SYSTEM_INFO_UPDATE, [this] { showNotice(); });
    setText("text_chat", "");
    setVisibleOf("Panel_notice", false);
    find("Panel_notice").setClipping(true);
    find<stage::Text>("text_notice").setFree();
    find("text_notice").setAnchor({0, 0.5});
}

void CityNews::showSaid()
{
    const auto& said = PlayerChatManager::getInstance().getChatInfo();
    if (said.empty()) return setText("text_chat", "");
    const protocol::PlayerChatNotify& last = said.back();
    const bool privately = last.channel == protocol::GameModelConst::PlayerChatNotify_CHANNEL_P2P;
    std::string speaker = last.name;
    // A private line names the other side: a message to this player reads as the sender speaking
    // to you, any other as you speaking to the receiver.
    if (privately) speaker = last.toPlayerId == me::id() ? last.name + "对你" : "你对" + last.toName;
    const std::string line = speaker + " 说：" + last.content;
    const bool fits = Utf8Utils::utf8len(line) <= longestSaid;
    // Lengths count characters, not bytes, so no Chinese character is cut in two. A line of 25
    // keeps its first 19, and the ellipsis is the 20th.
    setText("text_chat", fits ? line : Utf8Utils::utf8sub(line, 1, longestSaid - 1) + "…");
}

void CityNews::showNotice()
{
    stage::Widget& panel = find("Panel_notice");
    const auto& waiting = PlayerChatManager::getInstance().getSystemInfo();
    // While one notice runs, new ones wait in the list; the running one also stays at its front
    // until it has left the panel.
    if (waiting.empty() || panel.visible()) return;

    auto& text = find<stage::Text>("text_notice");
    text.setText(waiting.front());
    const double from = panel.size().width, width = text.textWidth();
    text.setPosition(from, noticeHeight);
    panel.setVisible(true);
    // The way is the panel's width plus the text's, so long texts run at the same speed as short
    // ones: 600 and 500 make 1100 points, at 55 a second 20 seconds. At the end the notice is
    // dropped from the list, but the next is not started here; it comes with the next
    // SYSTEM_INFO_UPDATE.
    text.run(stage::sequence({stage::moveTo((from + width) / noticeSpeed, {-width, noticeHeight}), stage::call(guarded([this] {
                                  PlayerChatManager& chat = PlayerChatManager::getInstance();
                                  setVisibleOf("Panel_notice", false);
                                  if (!chat.getSystemInfo().empty()) chat.getSystemInfo().pop_front();
                                  if (chat.getSystemInfo().empty()) chat.removeSchedule();
                              }))}));
}
