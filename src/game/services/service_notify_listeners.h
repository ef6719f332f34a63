#pragma once
#include "protocol/value.h"

/// Gives a notice of the server to the manager or model that holds what it changes. One that nobody knows is dropped.
void handleNotice(const protocol::Value& notice);
