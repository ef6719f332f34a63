/*
 * Redeems gift codes in two halves that meet in the inbox. The first checks what was typed against
 * the table and posts a letter named after the use; the game reads that letter later, as an action
 * of its own, and hands out the items. The mutex guards the count of wrong guesses.
 */
#include "server/gift_codes.h"

#include <algorithm>
#include <fmt/format.h>

#include "game/data/DataCache.h"
#include "game/data/LeisureTables.h"
#include "protocol/game_model_const.h"
#include "server/game.h"
#include "server/inbox.h"
#include "server/rules.h"
#include "server/service_table.h"

namespace server {

using namespace protocol;

namespace {

constexpr int mostGuesses = 10;

/// Somebody has redeemed a code; the web service tells the game so.
struct RedeemedCode {
    static constexpr auto className = "RedeemedCode";
    std::string account;
    int serverId = 0;
    // Copied from the row, so the delivery doesn't look at the table again.
    std::string items;
};
BOOST_DESCRIBE_STRUCT(RedeemedCode, (), (account, serverId, items))

/// As it stands in the table: in capitals, without blanks at the ends.
std::string tidied(std::string code)
{
    constexpr auto blanks = " \t\r\n";
    // With nothing but blanks, the search finds no place, and adding 1 to that gives 0: all is
    // erased. " ab12 " becomes "AB12".
    code.erase(code.find_last_not_of(blanks) + 1);
    code.erase(0, code.find_first_not_of(blanks));
    std::transform(
        code.begin(), code.end(), code.begin(), [](char letter) { return letter >= 'a' && letter <= 'z' ? char(letter - 'a' + 'A') : letter; });
    return code;
}

/// What finds no room waits in the award centre.
void deliver(Game& game, const RedeemedCode& redeemed)
{
    const Player* role = game.role(redeemed.account, redeemed.serverId);
    // Throwing leaves the letter unread, to be tried again once there is a role.
    require(role, roleMissing);
    Player& player = game.change(*role);
    std::vector<DropItemVo> left;
    // One by one, so that an item without room doesn't hold back the others.
    for (const DropItemVo& item : rules::itemsIn(redeemed.items)) {
        try {
            player.stow({item});
        } catch (const Refusal&) {
            left.push_back(item);
        }
    }
    if (!left.empty()) player.award(GameModelConst::RewardVo_TYPE_SYSTEM, std::move(left), "兑换码礼包");
}

const Service giftCodes([](ServiceTable& table) { table.receive<RedeemedCode>(deliver); });

}  // namespace

GiftCodes::Guesses& GiftCodes::guessesOf(const std::string& account)
{
    const std::int64_t now = accounts_.now();
    // Clears the old entries of all accounts, so the map doesn't grow for good. The minute runs
    // from the first attempt and later ones don't renew it: ten wrong ones from second 0 on block
    // the account until second 60.
    std::erase_if(guesses_, [now](const auto& entry) {
        const std::int64_t since = entry.second.since;
        return now < since || now - since >= spans::minute;  // the clock may have been set back
    });
    return guesses_.try_emplace(account, Guesses{now, 0}).first->second;
}

GiftCodes::Answer GiftCodes::redeem(const std::string& account, int serverId, const std::string& typed)
{
    // Held to the end, as `guesses` refers into the shared map.
    std::lock_guard lock(mutex_);
    Guesses& guesses = guessesOf(account);
    // Even a right code is refused now.
    if (guesses.wrong >= mostGuesses) return {"试错的次数太多，请一分钟后再来", ""};

    const std::string code = tidied(typed);
    const auto& rows = DataCache::getDataList<GiftCodeData>();
    const auto row = std::ranges::find(rows, code, &GiftCodeData::code);
    if (row == rows.end()) {
        // Only unknown codes count as guesses, not expired or used ones.
        ++guesses.wrong;
        return {"没有这个兑换码", ""};
    }
    // The last day itself still counts; an empty one means no end.
    if (!row->lastDay.empty() && localDate(accounts_.now()) > row->lastDay) return {"这个兑换码已经过期", ""};
    const std::string use = fmt::format("code {} by {} on {}", code, account, serverId);
    // The name holds code, account and server, and posting it a second time fails. So an account
    // can use a code once on each server.
    if (!inbox_.post(use, RedeemedCode{account, serverId, row->items})) return {"您已经用过这个兑换码", ""};
    return {"", row->items};
}

}  // namespace server
