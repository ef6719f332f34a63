#include "modules/guild/view/GuildMemberItems.h"

#include "manager/Me.h"
#include "manager/PlayerHeroManager.h"
#include "modules/guild/model/GuildModel.h"
#include "protocol/game_model_const.h"
#include "publicUi/PlayerFace.h"

namespace {

/// What both kinds of row show of a player.
template <class Record> void showPlayer(stage::Widget& half, const Record& player)
{
    auto& picture = stage::find<stage::Image>(half, "bg_dikuang01");
    PlayerFace::showPicture(picture, player.playerHeroDataId, player.vipLevel);
    picture.onTap([id = player.id] { PlayerHeroManager::showPlayerInfo(id); });
    PlayerFace::showPlate(stage::find<stage::Image>(half, "mingchenbiaoqian"), player.playerHeroDataId);
    stage::find<stage::Text>(half, "text_mingcheng").setText(player.name);
    stage::find<stage::Text>(half, "text_dengji").setNumber(player.level);
    stage::find<stage::Text>(half, "text_paiming").setNumber(player.athleticsRank);
    stage::find<stage::Text>(half, "text_zhandouli").setNumber(player.power);
}

}  // namespace

void GuildMemberListItem::setData(const protocol::MemberListVo& member)
{
    showPlayer(widgets(), member);
    const bool own = member.id == me::id();
    find<stage::Image>("text_chenwei").setPicture(GuildModel::getPostImg(member.post));
    setNumber("text_zonggongxian", member.totalContribute);
    setNumber("text_shengyngongxianno", member.surplusContribute);
    setVisibleOf("text_shengyngongxianno", own);
    setVisibleOf("text_shengyugongxian", own);
    setText("text_zaixian", member.onLineSituation);
    setText("text_jianshe", member.constructionSituation);
    setVisibleOf("btn_guanli", !own || member.post != protocol::GameModelConst::MemberListVo_CAPTAIN);
    onTap("btn_guanli", [this, member] { manage_(member); });
}

void GuildExamineListItem::setData(const protocol::ExamineVerifyVo& applicant)
{
    showPlayer(widgets(), applicant);
    onTap("btn_guanli_0", [this, id = applicant.id] { decide_(id, ACCEPT); });
    onTap("btn_guanli", [this, id = applicant.id] { decide_(id, REFUSE); });
}
