#include "modules/mail/MailListItem.h"

#include <cmath>

#include "libs/UnderLineLabel.h"
#include "modules/setting/NoticeView.h"
#include "modules/setting/SettingModule.h"
#include "modules/snatch/SnatchModule.h"
#include "modules/sports/SportsModule.h"
#include "protocol/game_model_const.h"
#include "protocol/services/friend.h"
#include "scenes/SceneManager.h"
#include "utils/Utf8Utils.h"

namespace {

using Const = protocol::GameModelConst;

enum Answer { OPEN, ACCEPTED, REFUSED };
constexpr int longestContent = 70;  // characters
constexpr double wholeWidth = 580, widthBesideButtons = 440, contentHeight = 100, letter = 20, line = 27;

}  // namespace

std::string MailListItem::getDaysAgo(std::int64_t mailAt, std::int64_t now)
{
    constexpr std::int64_t day = 24 * 3600 * 1000;
    const std::int64_t days = (now - mailAt) / day;
    return days < 1 ? "今天" : days == 1 ? "昨天" : days == 2 ? "前天" : std::to_string(days) + "天前";
}

void MailListItem::setItemData(const protocol::MailVo& mail)
{
    const bool asks = mail.optType == Const::MailVo_OPT_TYPE_APPLAY_FRIEND;
    const bool leads = mail.optType == Const::MailVo_OPT_TYPE_ATHLETICS || mail.optType == Const::MailVo_OPT_TYPE_SNATCH;
    setVisibleOf("bg_putong", !asks && !leads);
    setVisibleOf("bg_anniu", asks || leads);
    for (const char* hidden : {"btn_gengduo", "btn_qianwang", "btn_jieshou", "btn_jujue", "txt_yijieshou", "txt_yijujue"})
        setVisibleOf(hidden, false);
    setText("text_biaoti", mail.title);
    setText("text_shijian", getDaysAgo(mail.mailAt, stage::App::get().clock().milliseconds()));
    showContent(mail, asks || leads ? widthBesideButtons : wholeWidth);

    if (asks) {
        showAnswer(mail.optStatus);
        answer("btn_jieshou", mail.id, ACCEPTED);
        answer("btn_jujue", mail.id, REFUSED);
    }
    if (mail.optType == Const::MailVo_OPT_TYPE_ATHLETICS) leadTo("images/NewUi/Text/text_qujingji.png", [] { SportsModule::openSports(); });
    if (mail.optType == Const::MailVo_OPT_TYPE_SNATCH) leadTo("images/NewUi/Text/text_quqiangduo.png", [] { SnatchModule::openSnathcView(); });
}

/// In one piece: a line break would take the room of what follows.
void MailListItem::showContent(const protocol::MailVo& mail, double width)
{
    std::string content = mail.content;
    std::ranges::replace(content, '\n', ' ');
    const bool whole = Utf8Utils::utf8len(content) <= longestContent;
    auto& panel = find<stage::Image>("Panel_neirong");
    panel.setText(whole ? content : Utf8Utils::utf8sub(content, 1, longestContent) + "......");
    panel.setSize({width, contentHeight});
    if (whole) return;

    const auto link = panel.addChild(std::make_shared<UnderLineLabel>());
    link->setName("UnderLineLabel");
    link->setString("查看更多...", letter);
    link->setLinkColor({150, 212, 255});
    const double linesAbove = std::floor(longestContent * letter / width);  // the last line has room for it
    link->setPosition(width - link->size().width, std::max(0.0, contentHeight - (linesAbove + 1) * line));
    link->onTouch([label = link.get()](stage::Widget&, stage::Phase phase, const stage::Touch& touch) { label->onTouchEvent(phase, touch); });
    link->setOnClick([mail] { SettingModule::openNoticeView({{mail.title, mail.content}}); });
}

void MailListItem::showAnswer(int optStatus)
{
    setVisibleOf("btn_jieshou", optStatus == OPEN);
    setVisibleOf("btn_jujue", optStatus == OPEN);
    setVisibleOf("txt_yijieshou", optStatus == ACCEPTED);
    setVisibleOf("txt_yijujue", optStatus == REFUSED);
}

void MailListItem::answer(std::string_view button, int mailId, int answer)
{
    onTap(button, [this, button, mailId, answer] {
        askOnce(button, protocol::FriendService::handleApplicationRequest(mailId, answer), [this, answer] { showAnswer(answer); });
    });
}

void MailListItem::leadTo(const std::string& picture, std::function<void()> open)
{
    setVisibleOf("btn_qianwang", true);
    find<stage::Image>("txt_qianwang").setPicture(picture);
    onTap("btn_qianwang", [open = std::move(open)] {
        SceneManager::removeAllUI();
        open();
    });
}

void MailListItem::offerMore(std::function<void()> more)
{
    for (const auto& child : widgets().children()) child->setVisible(false);
    setVisibleOf("btn_gengduo", true);
    onTap("btn_gengduo", std::move(more));
}
