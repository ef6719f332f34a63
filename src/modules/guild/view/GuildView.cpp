#include <fmt/format.h>

#include "manager/EffectManager.h"
#include "manager/Me.h"
#include "manager/RedPointNotifyManager.h"
#include "modules/chat/ChatModule.h"
#include "modules/guild/GuildModule.h"
#include "modules/guild/view/GuildWindow.h"
#include "protocol/game_model_const.h"
#include "scenes/SceneManager.h"

namespace {

using Const = protocol::GameModelConst;
using Dots = RedPointNotifyManager;

/// A building in the hall: its level plate, and the button that raises it.
struct House {
    const GuildBuilding& building;
    const char *plate, *upgrade;
};
const House houses[] = {
    {GuildBuilding::saloon, "text_jytlv", "btn_juyitangshengji"},
    {GuildBuilding::shop, "text_kzlv", "btn_kezhanshengji"},
    {GuildBuilding::temple, "text_ggmlv", "btn_guangongmiaoshengji"},
};

/// The hall.
class GuildView : public GuildWindow {
public:
    GuildView() : GuildWindow("GuildView", "ShanZhai")
    {
        EffectManager::playIn(find("Panel_yan"), "eff_shanzhai");
        closeOn("btn_guanbi");
        onTap("btn_qitashanzhai", [] { GuildModule::openGuildApplyView(); });
        onTap("btn_dongtai", GuildModule::openGuildDynamicView);
        onTap("btn_liaotian", [] { ChatModule::openChatView(Const::PlayerChatNotify_CHANNEL_GUILD); });
        onTap("btn_chengyuan", GuildModule::openWhoWaits);
        onTap("btn_gonggao", GuildModule::openGuildNoticeView);
        onTap("btn_juyitang", GuildModule::openGuildSaloonView);
        onTap("btn_kezhan", GuildModule::openGuildShopView);
        onTap("btn_guangongmiao", GuildModule::openGuildTemplepView);
        onTap("btn_zhongyitang", GuildModule::openGuildAdventureView);
        for (const House& house : houses) onTap(house.upgrade, [this, &house] { upgrade(house.upgrade, house.building); });
        setVisibleOf("btn_zhongyitangshengji", false);
        setVisibleOf("text_zytlv", false);

        listen(model(), GuildModel::KICK_GUILD, [] { SceneManager::removeAllUI(); });
        listen(model(), GuildModel::UPDATA_NOTICE, [this](const std::string& notice) { showNotice(notice); });
        listen(model(), GuildModel::UPDATA_GUILD_DATA, [this] { show(); });
        for (const Dots::Dot* dot : {&Dots::RedPointNotify_ID_GUILD_EXAMINEVERIFY, &Dots::RedPointNotify_ID_TEMPLEKOWTOW})
            listen(Dots::getInstance(), *dot, [this](int) { showDots(); });
        setText("Label_tishino", "");
        setText("text_dengji", "");
        showDots();
        show();
        updataGuildData();
    }

private:
    void show()
    {
        setVisibleOf("btn_gonggao", model().manages());
        find<stage::Panel>("Panel_btn").setLine(stage::Panel::Line::Row);
        for (const House& house : houses) setVisibleOf(house.upgrade, mayUpgrade(house.building));
        const auto& guild = model().getGuildData();
        if (!guild) return;
        setText("text_mingcheng", guild->name);
        setText("text_shanzhaidengji", fmt::format("{}级", guild->level));
        setText("text_renshu", fmt::format("{}/{}", guild->memberCount, guild->memberUpperLimit));
        setText("text_gongxian", fmt::format("{}/{}", guild->surplusContribute, guild->totalContribute));
        showNotice(guild->notice);
        for (const House& house : houses) find<stage::Text>(find(house.plate), "AtlasLabel_lv").setNumber(guild->upgradeStatus.*house.building.level);
    }

    void showNotice(const std::string& notice) { setText("text_gonggao", notice.empty() ? "大当家还没有写公告" : notice); }

    void showDots()
    {
        const Dots& dots = Dots::getInstance();
        setVisibleOf("icon_tishi", dots.isHideOrShow3(Const::RedPointNotify_ID_GUILD_EXAMINEVERIFY).shown);
        setVisibleOf("bg_guangongmiaodengji", dots.isHideOrShow3(Const::RedPointNotify_ID_TEMPLEKOWTOW).shown);
    }
};

}  // namespace

void GuildModule::openGuildView()
{
    if (me::guildId().none()) openGuildApplyView(APPLY_GUILD);
    else SceneManager::addUI(std::make_shared<GuildView>());
}
