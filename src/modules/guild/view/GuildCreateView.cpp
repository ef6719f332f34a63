#include <fmt/format.h>

#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "modules/guild/GuildModule.h"
#include "modules/guild/model/GuildModel.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "utils/DateUtils.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

namespace {

enum Payment { GOLD = 1, SILVER };

class GuildCreateView : public Window {
public:
    GuildCreateView() : Window("GuildCreateView", "ChuangJianShanZhai")
    {
        closeOn("btn_guanbi");
        auto& name = find<stage::TextField>("text_shanzhaimingchen");
        name.setPlaceholder("输入山寨名称");
        name.setLimit(rules::longestGuildName);
        name.setAlign(stage::Align::Centre);
        setNumber("text_yuanbao", rules::guildPrice);
        setNumber("text_yinbi", rules::guildSilver);
        TextFieldUtils::setColor(find<stage::Text>("text_yuanbao"), me::gold() > rules::guildPrice ? textColor::green : textColor::red);
        TextFieldUtils::setColor(find<stage::Text>("text_yinbi"), me::silver() > rules::guildSilver ? textColor::green : textColor::red);
        onTap("btn_yuanbaichuangjian", [this] { found("btn_yuanbaichuangjian", GOLD); });
        onTap("btn_yinbichuangjian", [this] { found("btn_yinbichuangjian", SILVER); });
        listen(GuildModel::getInstance(), GuildModel::JOIN_GUILD, [this] { close(); });
    }

private:
    void found(std::string_view button, Payment payment)
    {
        const std::string& name = find<stage::TextField>("text_shanzhaimingchen").text();
        if (name.empty()) return ErrorMessageManager::showError("未输入山寨名称，不能创建！");
        askOnce(button, protocol::GuildService::createGuildRequest(payment, name), [] {
            ErrorMessageManager::showTip("山寨创建成功！");
            SceneManager::removeAllUI();
            GuildModule::openGuildView();
        });
    }
};

}  // namespace

void GuildModule::openGuildCreateView()
{
    if (me::level() < rules::guildLevel) return ErrorMessageManager::showError(fmt::format("{}级才能创建山寨！", rules::guildLevel));
    if (const std::int64_t left = GuildModel::getInstance().getCoolingCountDown(); left > 0)
        return ErrorMessageManager::showError(fmt::format(
            "由于您离开了原来的山寨，{}小时内不能创建山寨\n剩余时间：{}", rules::hoursOutsideGuilds, DateUtils::getTimeString(double(left), true)));
    SceneManager::addUI(std::make_shared<GuildCreateView>());
}
