// Everything native in one hand.
#pragma once
#include "stage/native/aggregation_sdk.h"
#include "stage/native/calls_in.h"
#include "stage/native/calls_out.h"
#include "stage/native/purchases.h"

namespace stage {

struct Native {
    virtual ~Native() = default;
    virtual HostApp& host() = 0;
    virtual AndroidCalls& android() = 0;
    virtual IosCalls& ios() = 0;
    virtual CallsIn& callsIn() = 0;
    virtual AggregationSdk& aggregation() = 0;
    virtual RageIAPHelper& purchases() = 0;
};

}  // namespace stage
