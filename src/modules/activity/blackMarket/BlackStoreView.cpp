#include "modules/activity/blackMarket/BlackStoreView.h"

#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/rules/Items.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "manager/PackageManager.h"
#include "manager/PlayerManager.h"
#include "modules/activity/model/ActivityModel.h"
#include "modules/decompose/DecomposeModule.h"
#include "protocol/game_model_const.h"
#include "publicUi/IconPanel.h"
#include "stage/draw/rich_text.h"
#include "utils/ItemUtils.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

using Const = protocol::GameModelConst;
using protocol::BlackMarketInfoVo;
using protocol::BlackMarketVo;
using protocol::DecomposeService;

BlackStoreView::BlackStoreView()
    : Cell("JCHDShenMiShangDian"), list_(find<stage::ListView>("ListView_lieBiao")), renewal_(find<stage::Text>("Text_ShuaXinShiJian"))
{
    list_.setTemplate(stage::takeOut(find("Panel_LieBiao")));
    find<stage::Panel>("Panel_shuaxinshuoming").setText("");
    onSingleTap("Btn_ShuaXin", [this] { refresh(); });
    onTap("Btn_QuLianHua", [] {
        DecomposeModule::openDecompose();
        ActivityModel::getInstance().dispatchEvent(ActivityModel::NOTIFY_CLOSE_ACTIVITY_VIEW);
    });
    listen(PlayerManager::getInstance(), PlayerManager::PLAYER_JADE_UPDATE, [this] { showPurse(); });
    setNumber("Text_HunRuShu", me::jade());
    ask(DecomposeService::getBlackMarketRequest(), [this](const BlackMarketInfoVo& market) {
        startClock(market.nextRefreshTimes);
        show(market);
    });
}

/// It begins anew without new goods: those come with the next opening.
void BlackStoreView::startClock(std::int64_t milliseconds)
{
    renewal_.start(milliseconds, [this] { startClock(rules::marketRenewed); });
}

void BlackStoreView::show(const BlackMarketInfoVo& market)
{
    list_.removeAll();
    for (const BlackMarketVo& goods : market.blackMarketVos) showGoods(list_.append(), goods);
    list_.scrollTo(0, 0.4);
    freeRefreshes_ = market.freeRefreshNumber;
    showPurse();
}

void BlackStoreView::showGoods(stage::Widget& row, const BlackMarketVo& goods)
{
    stage::Widget& content = find(row, "Bg_DiKuang");
    const auto item = goods.type == 0 ? DataCache::getHeroData(goods.goodsId) : DataCache::getItemData(goods.goodsId);
    if (item) {
        const auto icon = content.addChild(std::make_shared<IconPanel>(IconPanel::COUNT, false));
        icon->setPosition(8, (content.size().height - icon->size().height) / 2);
        icon->setData(*item, goods.exchangeNumber);
        TextFieldUtils::setTextRarityOutline(find<stage::Text>(content, "Text_MingCheng"), item->rarity(), item->name());
        find<stage::Image>(content, "Bg_DiSe").setPicture(ItemUtils::getTextBgIcon(item->rarity()));
    }
    const bool gold = goods.exchangeType == Const::BlackMarketVo_EXCHANGE_BY_GOLD;
    find<stage::Image>(content, "Ic_HunYu").setPicture(gold ? "images/NewUi/Icon/icon_yuanbao.png" : "images/NewUi/Icon/icon_hunyu.png");
    find<stage::Text>(content, "Text_HunYuShu").setNumber(goods.cost);
    find(content, "Btn_LingQu").onTap([this, &row, goods] { buy(row, goods); });
    showState(row, goods);
}

void BlackStoreView::showState(stage::Widget& row, const BlackMarketVo& goods)
{
    setUsable(find(row, "Btn_LingQu"), !goods.exchange);
    find<stage::Text>(row, "Text_DuiHuanShu").setNumber(goods.exchange ? 0 : 1);
}

/// The jade, and what the next refresh costs.
void BlackStoreView::showPurse()
{
    setNumber("Text_HunRuShu", me::jade());
    tokens_ = PackageManager::getInstance().getPropsNum(rules::searchToken);
    auto& place = find<stage::Panel>("Panel_shuaxinshuoming");
    place.removeAllChildren();
    const auto note = place.addChild(std::make_shared<stage::RichText>());
    const auto white = TextFieldUtils::inColor(textColor::white), purple = TextFieldUtils::inColor(textColor::purple);
    if (freeRefreshes_ > 0) {
        note->addText("可以免费刷新" + std::to_string(freeRefreshes_) + "次", white);
    } else {
        note->addText("当前拥有", white);
        note->addText(PackageManager::getPropsName(rules::searchToken) + std::to_string(tokens_), purple);
        note->addText("个", white);
        if (tokens_ == 0) note->addText(fmt::format("，换一批{}元宝", rules::otherGoodsPrice), white);
    }
    note->setAnchor({0, 0.5});
    note->setPosition(0, place.size().height / 2);
}

void BlackStoreView::refresh()
{
    if (asking()) return;
    const auto fade = [this](const stage::Action& way) {
        list_.stopActions();
        list_.run(way);
    };
    const auto fadeIn = [fade] { fade(stage::fadeIn(0.2)); };
    fade(stage::fadeOut(0.3));
    askOnce(
        "Btn_ShuaXin", DecomposeService::blackMarketRefreshRequest(0),
        [this, fadeIn](const BlackMarketInfoVo& market) {
            fadeIn();
            if (tokens_ > 0 && PackageManager::getInstance().getPropsNum(rules::searchToken) == 0)
                ErrorMessageManager::showTip(fmt::format("免费次数和黑市搜索令用完，再刷新需要{}元宝一次", rules::otherGoodsPrice));
            show(market);
        },
        [fadeIn](const protocol::AppException* error) {
            fadeIn();
            ErrorMessageManager::showError(error);
        });
}

void BlackStoreView::buy(stage::Widget& row, const BlackMarketVo& goods)
{
    askOnce("ListView_lieBiao", DecomposeService::blackMarketExchangeRequest(goods.id),
        [this, &row, name = find<stage::Text>(row, "Text_MingCheng").text()](const BlackMarketVo& bought) {
            showState(row, bought);
            ErrorMessageManager::showTip("兑换获得" + name);
        });
}
