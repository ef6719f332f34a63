/*
 * Shows the guilds page by page, two in a row, and searches them by name. Pages and searches go
 * through askForList, which lets only the latest request fill the list. A page is sorted and
 * appended, followed by a row with a button for the next page if there is one. The same window
 * serves players who may apply and members who only look around; the flag decides which buttons
 * are shown. Being accepted into a guild closes it and opens the guild instead.
 */
#include <deque>

#include "game/rules/Limits.h"
#include "libs/Array.h"
#include "manager/ErrorMessageManager.h"
#include "modules/chat/ChatModule.h"
#include "modules/guild/GuildModule.h"
#include "modules/guild/model/GuildModel.h"
#include "modules/guild/view/GuildListItem.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "protocol/game_model_const.h"
#include "scenes/SceneManager.h"

namespace {

using protocol::GuildService;
using Guilds = std::vector<protocol::GuildSummaryVo>;

/// All guilds, two in a row: to choose one, or to look at the others.
class GuildApplyView : public Window {
public:
    explicit GuildApplyView(bool mayApply)
        : Window("GuildApplyView", "ShenQingShanZhai"), mayApply_(mayApply), list_(find<stage::ListView>("ListView_shanzhaixinxi"))
    {
        closeOn("btn_guanbi");
        find<stage::Image>("txt_biaoti")
            .setPicture(mayApply ? "images/NewUi/Text/text_bshenqingshanzhai.png" : "publish/images/NewUi/Text/text_bqitashanzhai.png");
        list_.setTemplate(stage::takeOut(find("Panel_shanzhaixinxi")));
        auto& name = find<stage::TextField>("text_shanzhaishuru");
        name.setPlaceholder("输入山寨名称进行查找");
        name.setLimit(rules::longestGuildName);
        name.onChange([this, &name] {
            // Clearing the field brings back the first page, but only after a search; otherwise
            // the list already shows pages.
            if (searched_ && name.text().empty()) fetch(1);
        });
        onTap("btn_chazhao", [this] { search(); });
        setVisibleOf("btn_chuangjianshanzhai", mayApply);
        onTap("btn_chuangjianshanzhai", GuildModule::openGuildCreateView);
        setVisibleOf("Panel_btn", !mayApply);
        onTap("btn_chengyuan", GuildModule::openGuildMemberView);
        onTap("btn_liaotian", [] { ChatModule::openChatView(protocol::GameModelConst::PlayerChatNotify_CHANNEL_GUILD); });
        onTap("btn_dongtai", GuildModule::openGuildDynamicView);

        listen(GuildModel::getInstance(), GuildModel::JOIN_GUILD, [this] {
            close();
            GuildModule::openGuildView();
        });
        // Applying or withdrawing changes the order and states, so the list starts again from page
        // one.
        listen(GuildModel::getInstance(), GuildModel::UPDATA_GUILD_LIST, [this] { fetch(1); });
        listen(NetStateModel::RECONNECT_SUC_EVENT, [this] { fetch(1); });
        fetch(1);
    }

private:
    /// Whatever the list was waiting for is no longer awaited.
    template <class Answer> void askForList(protocol::Request<Answer> request, std::function<void(const Answer&)> show)
    {
        // If request 1 is still open when request 2 is sent, awaited_ is 2: the answer to 1 is
        // dropped, and the answer to 2 resets it to 0.
        awaited_ = ++asked_;
        ask(
            std::move(request),
            [this, number = asked_, show = std::move(show)](const Answer& answer) {
                if (number != awaited_) return;
                awaited_ = 0;
                show(answer);
            },
            [this, number = asked_](const protocol::AppException* error) {
                // An overtaken request that fails must not clear the number of the newer one. Its
                // error is still shown.
                if (number == awaited_) awaited_ = 0;
                if (error) ErrorMessageManager::showError(*error);
            });
    }

    void fetch(int page)
    {
        askForList<protocol::GuildListPageVo>(
            GuildService::getGuildListRequest(page), [this](const protocol::GuildListPageVo& answer) { show(answer); });
    }

    // Taken by value, because the guilds are sorted in place.
    void show(protocol::GuildListPageVo page)
    {
        searched_ = false;
        GuildModel::getInstance().setCoolingCountDown(page.coolingCountDown);
        // false sorts before true, so guilds with an applyStatus other than 0 come first, then the
        // rest, each group by rank. Ranks 1, 2 and 3 with only the third applied to become 3, 1,
        // 2. Only the guilds of this page are sorted among themselves.
        std::ranges::stable_sort(page.guildList, {}, [](const auto& guild) { return std::pair(guild.applyStatus == 0, guild.rank); });
        // Page one replaces everything. A later page is asked for by the button in the last row,
        // so that row is removed before the new guilds follow.
        if (page.page <= 1) empty();
        else list_.removeLast();
        append(page.guildList);
        // Only a status of 0 leads to another page.
        if (page.nextPageStatus != 0) return;
        auto& more = stage::find<stage::Widget>(appendRow(false), "btn_gengduo");
        more.onTap([this, next = page.page + 1] {
            // Taps are ignored while an answer is awaited, or the same page could be asked for
            // twice.
            if (!awaited_) fetch(next);
        });
    }

    void search()
    {
        const std::string& name = find<stage::TextField>("text_shanzhaishuru").text();
        if (name.empty()) return ErrorMessageManager::showError("请先输入山寨名称再查找！");
        // Set when asking, not when answered: clearing the field meanwhile fetches page one, which
        // overtakes the search.
        searched_ = true;
        askForList<Guilds>(GuildService::findGuildRequest(name), [this](const Guilds& found) {
            // The old list stays until the answer comes; a search without a hit leaves it empty
            // and says so.
            empty();
            append(found);
            if (found.empty()) ErrorMessageManager::showError("搜索不到您要查找的山寨！");
        });
    }

    void empty()
    {
        list_.removeAll();
        // The items were made for widgets in the rows, so they go together with them.
        items_.clear();
    }

    // One template serves both kinds of row: the panel for guilds and the button for more, of
    // which one is visible.
    stage::Widget& appendRow(bool ofGuilds)
    {
        stage::Widget& row = list_.append();
        stage::find(row, "Panel_liangban").setVisible(ofGuilds);
        stage::find(row, "btn_gengduo").setVisible(!ofGuilds);
        return row;
    }

    void append(const Guilds& guilds)
    {
        // Five guilds make three rows, and the last one hides its second half.
        for (const Guilds& pair : Array::toArray(guilds, 2)) {
            stage::Widget& row = appendRow(true);
            const char* halves[] = {"bg_shanzhaixinxi", "bg_shanzhaixinxi1"};
            for (std::size_t i = 0; i < std::size(halves); ++i) {
                auto& half = stage::find<stage::Widget>(row, halves[i]);
                half.setVisible(i < pair.size());
                if (i < pair.size()) items_.emplace_back(half, mayApply_).setItemData(pair[i]);
            }
        }
    }

    const bool mayApply_;
    stage::ListView& list_;
    // A deque, because appending leaves the items already there at their addresses; a vector could
    // move them.
    std::deque<GuildListItem> items_;
    int asked_ = 0, awaited_ = 0;  // the number of the request whose answer fills the list; 0 for none
    bool searched_ = false;        // since the last page came
};

}  // namespace

// Any mode other than APPLY_GUILD opens the list for looking only.
void GuildModule::openGuildApplyView(Mode mode) { SceneManager::addUI(std::make_shared<GuildApplyView>(mode == APPLY_GUILD)); }
