#include <fmt/format.h>

#include "game/data/ChallengeTables.h"
#include "game/data/ItemData.h"
#include "game/rules/Items.h"
#include "libs/Array.h"
#include "manager/PlayerManager.h"
#include "modules/expedition/ExpeditionFactory.h"
#include "modules/expedition/model/ExpeditionModel.h"
#include "protocol/services/player.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/GridRow.h"
#include "publicUi/IconPanel.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"

namespace {

constexpr int inRow = 3;
const std::vector<std::string> cells = {"Panel_neirong00", "Panel_neirong01", "Panel_neirong02"};

ExpeditionModel& model() { return ExpeditionModel::getInstance(); }

/// One thing that can be had for expedition cards, once.
class PosthouseOffer : ViewPart {
public:
    explicit PosthouseOffer(stage::Widget& cell) : ViewPart(cell), icon_(std::make_shared<IconPanel>(IconPanel::COUNT, false))
    {
        cell.addChild(icon_, -1)->setPosition(-14, 12);  // the mark that it is sold out lies above
        onTap("Btn_duihuan", [this] { exchange(); });
    }

    void setData(int offer)
    {
        offer_ = offer;
        const auto row = DataCache::getExpeditionStageData(offer);
        const auto item = row ? DataCache::getItemData(row->itemId) : nullptr;
        widgets().setVisible(item);
        if (!item) return;
        icon_->setData(*item, row->amount);
        setText("Text_DaoJuName", item->name());
        find<stage::Image>("Bg_mingchen").setPicture(ItemUtils::getTextBgIcon(item->rarity()));
        setNumber("TexT_xiaohao", row->needCard);
        const bool soldOut = model().isExchange(offer);
        setVisibleOf("text_shouwan", soldOut);
        setUsable("Btn_duihuan", !soldOut);
    }

private:
    void exchange()
    {
        askOnce("Btn_duihuan", protocol::ExpeditionService::exchangeRequest(offer_),
            [](const protocol::ExpeditionStageVo& posthouse) { model().posthouseExchangeUpdate(posthouse); });
    }

    const std::shared_ptr<IconPanel> icon_;
    int offer_ = 0;
};

class PosthouseView : public Window {
public:
    PosthouseView() : Window("PosthouseView", "YZYiZhan"), table_(find("Panel_Load"))
    {
        closeOn("Btn_BuanBi");
        onTap("Btn_ShuaXin", [this] { offerRefresh(); });
        for (const auto* event : {&PlayerManager::PLAYER_EXPEDITIONCARD, &PlayerManager::PLAYER_INFO_UPDATE})
            listen(PlayerManager::getInstance(), *event, [this] { showCards(); });
        listen(model(), ExpeditionModel::POSTHOUSE_EXCHANGE_REFRESH, [this] { refreshData(); });
        listen(model(), ExpeditionModel::POSTHOUSE_EXCHANGE_UPGRADE, [this] { table_.updateItems(); });
        refreshData();
    }

private:
    void showCards() { setNumber("Text_LingPaiShu", PlayerManager::getInstance().getPlayerInfo()->expeditionCard); }

    void refreshData()
    {
        const protocol::ExpeditionStageVo& posthouse = model().getExpeditionVo()->stageVo;
        std::vector<int> offers;
        for (const auto& offer : posthouse.allStages)
            if (offer.size() > 1) offers.push_back(offer[1]);
        setNumber("Text_XiaoHaoShu", posthouse.refreshNeedCard);
        showCards();
        table_.lazyLoad(gridOf<PosthouseOffer>("YZYiZhanLB", cells, Array::toArray(offers, inRow)));
    }

    void offerRefresh()
    {
        const auto card = DataCache::getItemData(rules::expeditionCard);
        CommonHintWindow::showWindow([] { model().refreshStage(); }, {},
            fmt::format("本次刷新将会消耗{}{}", card ? card->name() : "", find<stage::Text>("Text_XiaoHaoShu").text()));
    }

    TableViewUtils table_;
};

}  // namespace

void ExpeditionFactory::openPosthouseView()
{
    if (model().getExpeditionVo() && !SceneManager::getUIByName("PosthouseView")) SceneManager::addUI(std::make_shared<PosthouseView>());
}
