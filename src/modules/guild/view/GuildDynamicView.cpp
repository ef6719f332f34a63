#include "libs/Array.h"
#include "modules/guild/GuildModule.h"
#include "modules/guild/model/GuildModel.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "publicUi/GridRow.h"
#include "publicUi/PlayerFace.h"
#include "scenes/SceneManager.h"

namespace {

using protocol::GuildDynamicVo;

/// One of two entries in a row.
class GuildDynamicListItem : ViewPart {
public:
    explicit GuildDynamicListItem(stage::Widget& half) : ViewPart(half) {}

    void setData(const GuildDynamicVo& entry)
    {
        PlayerFace::showPicture(find<stage::Image>("bg_dikuang01"), entry.playerHeroDataId, entry.vipLevel);
        find<stage::Image>("text_chenwei").setPicture(GuildModel::getPostImg(entry.post));
        setText("text_neirong", entry.content);
        setText("text_nianyueri", entry.dateTime);
        setNumber("Text_DengJi", entry.playerLevel);
    }
};

/// What has happened in the guild.
class GuildDynamicView : public Window {
public:
    GuildDynamicView() : Window("GuildDynamicView", "ShanZhaiDongTai"), table_(find("Panel_chengyuandongtai"))
    {
        closeOn("btn_guanbi");
        listen(NetStateModel::RECONNECT_SUC_EVENT, [this] { load(); });
        load();
    }

private:
    void load()
    {
        ask(protocol::GuildService::guildDynamicRequest(), [this](const std::vector<GuildDynamicVo>& entries) {
            table_.lazyLoad(
                gridOf<GuildDynamicListItem>("ShanZhaiDongTaiLB", {"bg_chengyuandongtai", "bg_chengyuandongtai1"}, Array::toArray(entries, 2)));
        });
    }

    TableViewUtils table_;
};

}  // namespace

void GuildModule::openGuildDynamicView() { SceneManager::addUI(std::make_shared<GuildDynamicView>()); }
