#pragma once
#include "protocol/value.h"

/// The event of the server's midnight, whatever the phone's clock says.
constexpr auto newDay = "NEW_DAY";

/// Gives a notice of the server to the manager or model that holds what it changes. One that nobody knows is dropped.
void handleNotice(const protocol::Value& notice);
