#include <fmt/format.h>

#include "libs/Array.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "manager/RedPointNotifyManager.h"
#include "modules/guild/GuildModule.h"
#include "modules/guild/view/GuildMemberItems.h"
#include "modules/guild/view/GuildWindow.h"
#include "protocol/game_model_const.h"
#include "protocol/services/friend.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/GridRow.h"
#include "scenes/SceneManager.h"

namespace {

using Const = protocol::GameModelConst;
using Dots = RedPointNotifyManager;
using protocol::GuildService;
using protocol::MemberListVo;

enum Post {
    CAPTAIN = Const::MemberListVo_CAPTAIN,
    DEPUTY = Const::MemberListVo_DEPUTYCAPTAIN,
    ELITE = Const::MemberListVo_ELITE,
    MEMBER = Const::MemberListVo_MEMBER
};
const std::vector<std::string> halves = {"bg_chengyuanxinxi", "bg_chengyuanxinxi1"};

/// The members and, for those who manage the guild, who wants to join it.
class GuildMemberView : public GuildWindow {
public:
    GuildMemberView() : GuildWindow("GuildMemberView", "ShanZhaiChengYuan"), table_(find("Panel_chengyuanxinxi"))
    {
        closeOn("btn_guanbi");
        for (const char* page : {"Panel_shanzhaichengyuan", "Panel_shenheliebiao"}) {
            find(find(page), "btn_shanzhaichengyuan").onTap([this] { showMembers(); });
            find(find(page), "btn_shenheliebiao").onTap([this] { showApplicants(); });
        }
        setText("Label_tishino", "");
        wireManagement();
        listen(Dots::getInstance(), Dots::RedPointNotify_ID_GUILD_EXAMINEVERIFY, [this](int) { showDot(); });
        listen(model(), GuildModel::UPDATA_GUILD_DATA, [this] { showDot(); });
        whenOutdated([this] { find("Panel_shanzhaichengyuan").visible() ? fetchMembers() : fetchApplicants(); });
        needGuildData();
        showMembers();
    }

    static bool somebodyWaits() { return model().manages() && Dots::getInstance().isHideOrShow3(Const::RedPointNotify_ID_GUILD_EXAMINEVERIFY).shown; }

    void showApplicants()
    {
        showPage(false);
        fetchApplicants();
    }

private:
    void showPage(bool members)
    {
        setVisibleOf("Panel_shanzhaichengyuan", members);
        setVisibleOf("Panel_shenheliebiao", !members);
        showDot();
    }

    void showDot()
    {
        find(find("Panel_shanzhaichengyuan"), "btn_shenheliebiao").setVisible(model().manages());
        setVisibleOf("icon_tishi", somebodyWaits());
    }

    void showMembers()
    {
        showPage(true);
        firstView_ = true;
        fetchMembers();
    }

    void fetchMembers()
    {
        ask(GuildService::getMemberListRequest(), [this](const std::vector<MemberListVo>& members) {
            if (!find("Panel_shanzhaichengyuan").visible()) return;
            spars_ = members.empty() ? 0 : members.front().compareNotesTimes;
            const std::function manage = [this](const MemberListVo& member) { this->manage(member); };
            table_.inPlace([&] { table_.lazyLoad(gridOf<GuildMemberListItem>("ShanZhaiChengYuanLB", halves, Array::toArray(members, 2), manage)); });
        });
    }

    void fetchApplicants()
    {
        ask(GuildService::getExamineVerifyListRequest(1), [this](const std::vector<protocol::ExamineVerifyVo>& applicants) {
            if (!find("Panel_shenheliebiao").visible()) return;
            if (std::exchange(firstView_, false) && applicants.empty()) ErrorMessageManager::showError("当前没有申请请求！");
            const std::function decide = [this](const protocol::Id& id, GuildExamineListItem::Answer answer) { this->decide(id, answer); };
            table_.inPlace([&] { table_.lazyLoad(gridOf<GuildExamineListItem>("ShenHeLieBiaoLB", halves, Array::toArray(applicants, 2), decide)); });
        });
    }

    /// The server answers in order: the list comes back without the one who has just been decided about.
    void decide(const protocol::Id& id, GuildExamineListItem::Answer answer)
    {
        ask(GuildService::joinGuildResultRequest(answer, id), [this] { updataGuildData(); });
        fetchApplicants();
    }

    void wireManagement()
    {
        find(find("Panel_chengyuanguanli"), "btn_guanbi").onTap([this] { setVisibleOf("Panel_chengyuanguanli", false); });
        onSingleTap("btn_jiahaoyou", [this] {
            askOnce("btn_jiahaoyou", protocol::FriendService::applyFriendRequest(chosen_.id),
                [] { ErrorMessageManager::showTip("邀请已发出去，请等待对方确认！"); });
        });
        onTap("btn_qiecuo", [] { ErrorMessageManager::showError("当前功能未开放，敬请期待！"); });
        onTap("btn_renmingerdangjia", [this] { promote(); });
        onTap("btn_jiangzhijingying", [this] { demote(); });
        onTap("btn_tichushanzhai", [this] {
            confirm("真的忍心将您的手下干将踢出山寨？", [this] { change("btn_tichushanzhai", GuildService::kickMemberRequest(chosen_.id)); });
        });
        onTap("btn_tuichushanzhai", [this] {
            confirm("退出山寨后，你的所有贡献将会清零！",
                [this] { askOnce("btn_tuichushanzhai", GuildService::quitGuildRequest(), [] { SceneManager::removeAllUI(); }); });
        });
    }

    void confirm(const std::string& question, std::function<void()> deed) { CommonHintWindow::showWindow(guarded(std::move(deed)), {}, question); }

    int ownPost() const { return model().getGuildData() ? model().getGuildData()->post : MEMBER; }

    /// Posts above one's own are out of reach; only a plain member can be expelled.
    void manage(const MemberListVo& member)
    {
        chosen_ = member;
        const bool own = member.id == me::id();
        const bool below = !own && model().manages() && member.post > ownPost();
        setUsable("btn_jiahaoyou", !own);
        setUsable("btn_qiecuo", !own && spars_ > 0);
        setUsable("btn_tuichushanzhai", own);
        setUsable("btn_tichushanzhai", below && member.post == MEMBER);
        setUsable("btn_renmingerdangjia", below);
        setUsable("btn_jiangzhijingying", below && member.post != MEMBER);
        const char* up = member.post == MEMBER ? "jingying" : member.post == ELITE ? "erdangjia" : "dadangjia";
        const char* down = member.post == DEPUTY ? "jingying" : "chengyuan";
        find<stage::Image>("text_renmingerdangjia").setPicture(fmt::format("publish/images/NewUi/Text/text_arenming{}.png", up));
        find<stage::Image>("text_jiangzhijingying").setPicture(fmt::format("publish/images/NewUi/Text/text_ajiangzhi{}.png", down));
        setVisibleOf("Panel_chengyuanguanli", true);
    }

    /// What changes the members, and perhaps the player's own post.
    void change(std::string_view button, const protocol::Request<void>& request, const std::string& tip = {})
    {
        askOnce(button, request, [this, tip] {
            setVisibleOf("Panel_chengyuanguanli", false);
            updataGuildData();
            fetchMembers();
            if (!tip.empty()) ErrorMessageManager::showTip(tip);
        });
    }

    void promote()
    {
        const std::string& name = chosen_.name;
        const std::string tip =
            chosen_.post == MEMBER ? "成功任命" + name + "为精英！" : name + (chosen_.post == ELITE ? "成为二当家！" : "成为大当家！");
        const auto deed = [this, tip] { change("btn_renmingerdangjia", GuildService::promotionRequest(chosen_.id), tip); };
        if (chosen_.post != ownPost() + 1) return deed();
        confirm(chosen_.post == DEPUTY ? "任命后你将降为二当家，" + name + "将成为大当家！" : "任命后你将降为精英，" + name + "将成为二当家！", deed);
    }

    void demote()
    {
        const std::string tip = chosen_.name + (chosen_.post == ELITE ? "从精英降为成员！" : "从二当家降为精英！");
        const auto deed = [this, tip] { change("btn_jiangzhijingying", GuildService::demotionRequest(chosen_.id), tip); };
        if (chosen_.post == ELITE) return deed();
        confirm("你忍心将打理山寨多年的二当家降至精英么？", deed);
    }

    TableViewUtils table_;
    MemberListVo chosen_;
    int spars_ = 0;
    bool firstView_ = true;
};

}  // namespace

void GuildModule::openGuildMemberView() { SceneManager::addUI(std::make_shared<GuildMemberView>()); }

void GuildModule::openWhoWaits()
{
    const auto window = std::make_shared<GuildMemberView>();
    SceneManager::addUI(window);
    if (GuildMemberView::somebodyWaits()) window->showApplicants();
}
