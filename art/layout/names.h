// The list of names: which widgets the code looks up in which window.
#pragma once
#include <set>

#include "art/layout/folder.h"

namespace tool {

/// Widgets that the list asks for and the layout lacks. A layout that the list does not know is a problem too.
Problems missingNames(const Folder& folder, const std::string& list, const std::string& name);
/// Widgets of the layout that stand in quotes somewhere in the code, and not in the list.
Problems unlistedNames(const Folder& folder, const std::string& list, const std::set<std::string>& quoted, const std::string& name);

}  // namespace tool
