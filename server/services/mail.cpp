/*
 * Shows a player's mails page by page and tells him when there are new ones. Asking for any page
 * clears the unread mark, and that mark decides whether an online player is notified.
 */
#include "protocol/services/mail.h"

#include <algorithm>

#include "protocol/game_model_const.h"
#include "server/game.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

// As a filter, everyKind lets mails of all kinds through.
constexpr int everyKind = 100, pageSize = 10;

MailPageVo page(Player& player, int number, int kind)
{
    auto& [mails, unread] = player.state<Mails>();
    unread = false;
    std::vector<MailVo> wanted;
    for (const Mail& mail : mails)
        if (kind == everyKind || mail.kind == kind) wanted.push_back(mail);
    // Rounds up: 21 mails give (21 + 9) / 10 = 3 pages, and no mails give 0.
    const int total = int(wanted.size()), pages = (total + pageSize - 1) / pageSize;
    // Page 1 is allowed even if there are no mails, so that an empty box can be shown.
    require(number >= 1 && (number == 1 || number <= pages), notPossible);
    const auto begin = wanted.begin() + (number - 1) * pageSize;
    // Page 3 of 21 mails starts at index 20 and holds the single one that is left.
    return {.index = number,
        .elements = {begin, begin + std::min<std::ptrdiff_t>(pageSize, wanted.end() - begin)},
        .totalPages = pages,
        .size = pageSize,
        .totalElements = total};
}

void addSamples(Player& player)
{
    for (int week = 12; week > 0; --week) {
        player.mail("江湖周报", "这一周江湖平静，酒肆客满。各大山寨广开寨门，招纳四方好汉。");
        // The new mail stands at the front, where it is dated back by 12 weeks down to 1.
        player.state<Mails>().mails.front().mailAt -= week * 7 * spans::day;
    }
    // Restores the order from new to old, since the dates were changed after the mails were added.
    std::ranges::stable_sort(player.state<Mails>().mails, std::ranges::greater(), &Mail::mailAt);
    player.mail("欢迎来到梁山", "各位好汉，替天行道！");
    player.mail("竞技场战报", "您在竞技场中被对手击败，排名下降了。快去夺回名次！", Const::MailVo_OPT_TYPE_ATHLETICS);
    player.mail("抢夺战报", "您的宝物碎片被别的好汉抢走了。快去抢回来！", Const::MailVo_OPT_TYPE_SNATCH);
    player.mail("聚义厅告示",
        "各位好汉：\n"
        "近日太尉府张贴榜文，四处捉拿梁山兄弟，诸位出门务必小心，结伴而行。\n"
        "景阳冈上又有大虫伤人，知县悬赏打虎，三碗不过冈的酒旗仍在，喝过的都说好。\n"
        "聚义厅每日十二点与十八点开饭，错过的只能等下一顿。\n"
        "望诸位勤练武艺，多结好友，早日在忠义堂前排定座次！");
}

const Service mailService([](ServiceTable& table) {
    table.serve(MailService::checkMailsRequest, page);
    table.whenSeen([](Player& player, bool online) {
        if (online && player.state<Mails>().unread) player.tell(NewMailNotify{});
    });
    table.example("rich", addSamples);
});

}  // namespace

}  // namespace server
