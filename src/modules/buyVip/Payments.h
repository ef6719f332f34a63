// Purchases in the app store. The client credits nothing: it takes receipts to the account service, and the gold comes as a notice.
//
// A purchase stays open at the store, which hands its receipt out again and again, until the account service has accepted it. Whose it is, is
// noted on this device: another player who signs in here does not get it.
#pragma once
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "libs/Singleton.h"
#include "stage/scheduler.h"

class Payments : public Singleton<Payments> {
public:
    Payments();

    /// Under the dark veil until the store or the account service has had its say, a minute at most.
    void buy(const std::string& goodsId);
    /// Asks the store for the receipts of purchases that are still open.
    static void restore();

private:
    void receive(const std::string& receipt);
    void send(const std::string& receipt);
    void accepted(const std::string& receipt);
    void failed(bool cancelled);
    void liftVeil();

    std::set<std::string> sending_;
    std::set<std::string> unsent_;  // their buyer is not there, or they could not be handed over
    std::shared_ptr<void> veil_;
    stage::Scheduler::Id patience_ = 0;
    stage::Lifetime life_;
};
