#include "modules/friends/view/FriendItems.h"

#include "manager/ErrorMessageManager.h"
#include "modules/friends/model/FriendsModel.h"
#include "protocol/game_model_const.h"
#include "publicUi/PlayerFace.h"
#include "utils/TextFieldUtils.h"

using protocol::FriendService;

namespace {

void showPlayer(stage::Widget& row, const std::string& name, int level, std::int64_t power, int heroDataId)
{
    stage::find<stage::Text>(row, "text_dengji").setNumber(level);
    stage::find<stage::Text>(row, "text_zhandouli").setNumber(power);
    TextFieldUtils::setTextRarityOutline(stage::find<stage::Text>(row, "text_mingcheng"), protocol::GameModelConst::ItemData_RARITY_PURPLE, name);
    PlayerFace::showPlate(stage::find<stage::Image>(row, "bg_mingcheng"), heroDataId);
}

void showFriend(stage::Widget& row, const protocol::FriendVo& data)
{
    showPlayer(row, data.name, data.level, data.power, data.heroDataId);
    auto& online = stage::find<stage::Text>(row, "text_zaixian");
    online.setText(data.online ? "在线" : "离线");
    online.setGrey(!data.online);
}

}  // namespace

MyFriendsListItem::MyFriendsListItem(std::function<void()> gave, std::function<void(const protocol::FriendVo&)> interact)
    : Cell("HYWodeHaoYouLB"), gave_(std::move(gave)), interact_(std::move(interact))
{
}

void MyFriendsListItem::setItemData(const protocol::FriendVo& data)
{
    showFriend(widgets(), data);
    setUsable("btn_zengsong", !data.giveEnergy);
    onTap("btn_zengsong", [this, id = data.friendPlayerId] {
        askOnce("btn_zengsong", FriendService::giveEnergyRequest(id), [this, id] {
            FriendsModel::getInstance().gaveEnergy(id);
            ErrorMessageManager::showTip("赠送成功！");
            gave_();
        });
    });
    onTap("btn_hudong", [this, data] { interact_(data); });
}

void RecommendFriendsListItem::setItemData(const protocol::FriendVo& data)
{
    setVisibleOf("btn_gengduo", false);
    showFriend(widgets(), data);
    onTap("btn_shenqing", [this, id = data.friendPlayerId] {
        askOnce("btn_shenqing", FriendService::applyFriendRequest(id), [this] {
            setUsable("btn_shenqing", false);
            ErrorMessageManager::showTip("邀请已发出去，请等待对方确认！");
        });
    });
}

void RecommendFriendsListItem::offerMore(std::function<void()> more)
{
    setVisibleOf("Panel_neirong", false);
    setVisibleOf("btn_gengduo", true);
    onTap("btn_gengduo", std::move(more));
}

void GetEnergyListItem::setItemData(const protocol::EnergyRecordVo& gift, std::function<void()> claimed)
{
    showPlayer(widgets(), gift.friendName, gift.friendLevel, gift.friendPower, gift.heroDataId);
    setText("text_zaixian", "");
    onTap("btn_lingqu", [this, id = gift.id, claimed = std::move(claimed)] {
        askOnce("btn_lingqu", FriendService::getEnergyRequest(id), [id, claimed] {
            ErrorMessageManager::showTip("领取成功,活力+1！");
            FriendsModel::getInstance().gotEnergy(id);
            claimed();
        });
    });
}
