/*
 * Instantiates the three pointer converters that common.h declares extern, beside the headers
 * describing their records.
 */
#include "protocol/services/common.h"

#include "protocol/services/fight.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"

namespace protocol {

template struct Convert<FightPtr>;
template struct Convert<PackItemPtr>;
template struct Convert<PlayerHeroPtr>;

}  // namespace protocol
