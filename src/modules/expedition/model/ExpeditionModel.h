#pragma once

#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "net/kt9/OneRequest.h"
#include "protocol/services/expedition.h"

/// The expedition as the server last told of it. It asks by itself, so that no answer is lost when a window closes.
class ExpeditionModel : public Singleton<ExpeditionModel>, public PlayerState {
public:
    static constexpr Event<> POSTHOUSE_EXCHANGE_REFRESH{"POSTHOUSE_EXCHANGE_REFRESH"};  // a new record, or new offers
    static constexpr Event<> POSTHOUSE_EXCHANGE_UPGRADE{"POSTHOUSE_EXCHANGE_UPGRADE"};  // an offer is sold out
    static constexpr Event<> BOX_AWARD_UPDATE{"BOX_AWARD_UPDATE"};

    void fetch();
    /// New offers, for expedition cards.
    void refreshStage();

    const protocol::Optional<protocol::ExpeditionVo>& getExpeditionVo() const { return record_; }
    void setExpeditionVo(const protocol::ExpeditionVo& record);

    bool isGetBoxAward(int stage) const;
    void boxAwardUpdate(int stage);
    /// A chest of a stage that has been won waits to be opened.
    bool isAward() const;

    bool isExchange(int offer) const;
    void posthouseExchangeUpdate(const protocol::ExpeditionStageVo& posthouse);

    void forget() override { record_.reset(); }

private:
    protocol::Optional<protocol::ExpeditionVo> record_;
    OneRequest refreshing_;
};
