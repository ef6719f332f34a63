// Finding the widgets of a layout: by name or tag, anywhere below a node. The first hit in the order of the file counts, parents
// before their children; where a name occurs twice, search below the right panel.
#pragma once
#include <string_view>

#include "stage/widgets/widget.h"

namespace stage {

Node* seekNode(const Node& root, std::string_view name);
Node* seekNode(const Node& root, int tag);

/// Says what is missing, of which kind, and in which file.
[[noreturn]] void missing(const Node& root, std::string_view name, const Node* found, const std::type_info& wanted);
[[noreturn]] void missing(const Node& root, int tag, const Node* found, const std::type_info& wanted);

/// A widget that may be missing, or be of another kind.
template <class T = Widget, class Key> T* seek(const Node& root, Key key) { return dynamic_cast<T*>(seekNode(root, key)); }

/// A widget that must be there; an error names the file, the widget and its kind if it is not.
template <class T = Widget, class Key> T& find(const Node& root, Key key)
{
    Node* found = seekNode(root, key);
    if (T* widget = dynamic_cast<T*>(found)) return *widget;
    missing(root, key, found, typeid(T));
}

}  // namespace stage
