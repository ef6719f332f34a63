// Buying in the app store of the platform.
#pragma once
#include <functional>
#include <nlohmann/json.hpp>
#include <string>

#include "stage/files/json.h"

namespace stage {

/// A receipt comes through `CallsIn`, also long after the purchase, and comes again at every restore until it is finished.
class RageIAPHelper {
public:
    virtual ~RageIAPHelper() = default;
    virtual void buyFromScript(const Json& order) = 0;  // `orderId`, `goodsId`
    virtual void restoreCompletedTransactions() = 0;

    /// The account service has accepted the receipt.
    virtual void finishTransaction(const std::string& receipt) = 0;

    /// A purchase that brings no receipt: the player cancelled it, or it failed.
    using FailureHandler = std::function<void(bool cancelled)>;
    virtual void setFailureHandler(FailureHandler handler) = 0;
};

}  // namespace stage
