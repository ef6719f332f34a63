#include <fmt/format.h>

#include "game/rules/Prices.h"
#include "manager/EffectManager.h"
#include "modules/guild/GuildModule.h"
#include "modules/guild/view/GuildWindow.h"
#include "scenes/SceneManager.h"
#include "utils/TextColors.h"

namespace {

using protocol::GuildService;

struct Tier {
    int number;
    const char* panel;
};
constexpr Tier tiers[] = {{3, "bg_chujijianshe"}, {2, "bg_zhongjijianshe"}, {1, "bg_gaojijianshe"}};

/// Where members donate.
class GuildSaloonView : public GuildWindow {
public:
    GuildSaloonView() : GuildWindow("GuildSaloonView", "JuYiTing")
    {
        EffectManager::playIn(find("Panel_denglong"), "eff_juyiting");
        closeOn("btn_guanbi");
        for (const Tier& tier : tiers) {
            const rules::Donation& price = rules::donations[tier.number - 1];
            find<stage::Text>(find(tier.panel), "text_jiage")
                .setText(price.gold > 0 ? fmt::format("{}元宝", price.gold) : fmt::format("{}银两", price.silver));
            find<stage::Text>(find(tier.panel), "text_gongxian").setText(fmt::format("贡献+{}", price.points));
            find(find(tier.panel), "btn_jianshe").onTap([this, number = tier.number] {
                askOnce("btn_jianshe", GuildService::saloonConstructionRequest(number), [this] { updataGuildData(); });
            });
        }
        listen(model(), GuildModel::UPDATA_GUILD_DATA, [this] { fetch(); });
        show({});
        needGuildData();
        fetch();
    }

private:
    void fetch()
    {
        ask(GuildService::saloonDynamicRequest(), [this](const std::vector<protocol::WrittenLine<100>>& donations) { show(donations); });
    }

    void show(const std::vector<protocol::WrittenLine<100>>& donations)
    {
        showBuilding(GuildBuilding::saloon, "text_suoxuno");
        const bool mayDonate = model().getGuildData() && model().getGuildData()->constructionStatus == 0;
        for (const Tier& tier : tiers) setUsable(find(find(tier.panel), "btn_jianshe"), mayDonate);
        auto& list = find<stage::ListView>("ListView_jiansheduxinxi");
        list.removeAll();
        for (const std::string& donation : donations) {
            const auto line = std::make_shared<stage::Text>(donation, stage::TextStyle{.size = 20, .fill = textColor::brown});
            line->setSize({list.size().width - 12, 0});
            list.append(line);
        }
    }
};

}  // namespace

void GuildModule::openGuildSaloonView() { SceneManager::addUI(std::make_shared<GuildSaloonView>()); }
