// What the shop knows of the player: when he recruits for free, what he has bought today, and his gift bags.
#pragma once
#include <array>

#include "game/data/DataCache.h"
#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/game_model_const.h"
#include "protocol/services/shop.h"

class StoreModel : public Singleton<StoreModel>, public PlayerState {
public:
    static constexpr Event<> ENLIS_INFO_UPDATE{"ENLIS_INFO_UPDATE"};  // recruiting has changed
    static constexpr Event<int> PROP_BUY_UPDATE{"PROP_BUY_UPDATE"};   // more of that item was bought today
    static constexpr Event<int> VIP_BUY_UPDATE{"VIP_BUY_UPDATE"};     // that gift bag was bought

    // Changes come from the server's answers alone.
    void setStoreVo(const protocol::PlayerShopVo& shop);
    void updateStoreVo(const protocol::RecruitedResultVo& recruited);
    void setBuyPropVo(const protocol::ShopBuyItemVo& bought);
    void updateStoreVipBuyInfo(int giftBagId);

    /// Nothing before the first answer.
    const protocol::Optional<protocol::PlayerShopVo>& getStoreVo() const { return shop_; }
    /// Milliseconds to the next free recruit of a kind, PlayerShopVo_CONSTHERO or _CONSTSTAR.
    std::int64_t untilFree(int kind) const;
    int boughtToday(int itemId) const;
    /// The gift bag is still to be had.
    bool isBuyVipGift(int giftBagId) const;

    struct Offer {
        std::string limit;  // how many more today, in words; empty without a limit
        std::int64_t price = 0;
    };
    Offer getBuyPropsNum(const ShopPropsData& goods) const;

    /// The pool of heroes that the preview showed last, by the kind of recruit.
    void setEnlistPreviewType(int kind) { previewType_ = kind; }
    int getEnlistPreviewType() const { return previewType_; }

    void forget() override { shop_.reset(); }

private:
    protocol::Optional<protocol::PlayerShopVo> shop_;
    std::array<std::int64_t, 2> freeAt_{};  // by the app's clock
    int previewType_ = protocol::GameModelConst::PlayerShopVo_CONSTHAOHAN;
};
