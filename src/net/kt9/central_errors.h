#pragma once
#include "protocol/message.h"

/// Some errors have a window of their own, whoever asked. True when one of them has been dealt with.
bool openCentralWindow(const protocol::AppException& error);
