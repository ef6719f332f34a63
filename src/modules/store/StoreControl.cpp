#include "modules/store/StoreControl.h"

#include "game/data/ShopTables.h"
#include "game/rules/Rules.h"
#include "manager/ErrorMessageManager.h"
#include "modules/store/StoreFactory.h"
#include "modules/store/StoreModel.h"
#include "publicUi/AttainPropsWindow.h"
#include "publicUi/GetHeroWindow.h"
#include "scenes/BusyScene.h"
#include "stage/app.h"

using protocol::RecruitedResultVo;
using protocol::ShopService;

namespace {

constexpr std::int64_t hastyTap = 200;

StoreModel& model() { return StoreModel::getInstance(); }

}  // namespace

void StoreControl::getPlayerShopInfoRequest(std::function<void()> done)
{
    const auto end = [done = std::move(done)] {
        if (done) done();
    };
    ServiceAction::makeRequest(
        ShopService::getPlayerShopInfoRequest(),
        [end](const protocol::PlayerShopVo& shop) {
            model().setStoreVo(shop);
            end();
        },
        [end](const protocol::AppException* error) {
            ErrorMessageManager::showError(error);
            end();
        });
}

void StoreControl::recruitedRequest(int kind, int count, protocol::OnAnswer<RecruitedResultVo> done, ServiceAction::OnError onError)
{
    const auto now = [] { return stage::App::get().clock().milliseconds(); };
    if (const std::int64_t passed = now() - recruitedAt_; passed >= 0 && passed < hastyTap) return;  // less than 0: the clock was set back
    const auto show = [this, now, count, done = std::move(done)](const RecruitedResultVo& recruited) {
        recruitedAt_ = now();
        model().updateStoreVo(recruited);
        if (done) done(recruited);
        else if (count == 1) GetHeroWindow::showRecruited(recruited);
        else StoreFactory::openEnlistOutcome10View(recruited);
    };
    recruit_.ask(ShopService::recruitedRequest(kind, count), show, std::move(onError));
}

void StoreControl::buyRequest(int itemId, int count, std::function<void()> done)
{
    if (count <= 0) return;
    purchase_.ask(
        ShopService::buyRequest(itemId, count),
        [done = std::move(done)](const protocol::ShopBuyItemVo& bought) {
            model().setBuyPropVo(bought);
            if (done) done();
        },
        {}, BusyScene::hold());
}

void StoreControl::buyVipGift(int giftBagId)
{
    purchase_.ask(
        ShopService::buyVipGiftBagRequest(giftBagId),
        [giftBagId] {
            model().updateStoreVipBuyInfo(giftBagId);
            AttainPropsWindow::showWindow(rules::giftContents(DataCache::getVipGiftBagData(giftBagId)->vipGiftBagId));
        },
        {}, BusyScene::hold());
}
