#pragma once

#include <string>

namespace server {

/// How many there are for each sex.
int nameCount();
/// One of them, by its place from 0; each is another one. Neighbouring places have nothing in common.
std::string nameAt(int sex, int place);

}  // namespace server
