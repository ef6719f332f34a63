// An instruction that `Inst` does not list would be skipped, and nothing would complain. So each is looked for when this compiles.
#include "protocol/services/fight.h"

#define INSTRUCTION(Record) static_assert(std::is_constructible_v<protocol::Inst, protocol::Record>, "`Inst` must list " #Record);
#include "instructions.inc"
