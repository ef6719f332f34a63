// All that the server tells unasked: each notice stands in the header of its service.
#pragma once

#include "protocol/services/activite.h"
#include "protocol/services/adventure.h"
#include "protocol/services/chat.h"
#include "protocol/services/expedition.h"
#include "protocol/services/friend.h"
#include "protocol/services/guild.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"
#include "protocol/services/mail.h"
#include "protocol/services/player.h"
#include "protocol/services/qiu.h"
#include "protocol/services/site.h"
