#include "stage/widgets/find.h"

#include <algorithm>
#include <cxxabi.h>
#include <stdexcept>

#include "stage/layout/origin.h"

namespace stage {

/// The children as their file lists them: a higher z draws one later, but does not move its line.
std::vector<Node*> inFileOrder(const Node& node)
{
    std::vector<Node*> children;
    for (const auto& child : node.children()) children.push_back(child.get());
    const auto line = [](const Node* child) {
        const auto* widget = dynamic_cast<const Widget*>(child);
        return widget && widget->origin_ ? widget->origin_->line : std::numeric_limits<int>::max();
    };
    std::stable_sort(children.begin(), children.end(), [&](const Node* a, const Node* b) { return line(a) < line(b); });
    return children;
}

namespace {

template <class Fits> Node* search(const Node& node, const Fits& fits)
{
    const auto& children = node.children();
    const auto look = [&](Node& child) { return fits(child) ? &child : search(child, fits); };
    if (!children.empty() && (node.childrenMoved() || children.front()->z() != children.back()->z())) {
        for (Node* child : inFileOrder(node))
            if (Node* found = look(*child)) return found;
    } else
        for (const auto& child : children)
            if (Node* found = look(*child)) return found;
    return nullptr;
}

std::string plain(const std::type_info& type)
{
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    const std::string full = name ? name.get() : type.name();
    return full.substr(full.rfind(':') + 1);
}

[[noreturn]] void complain(const Node& root, const std::string& wanted, const Node* found, const std::type_info& kind)
{
    std::string file;
    for (const Node* each = &root; each && file.empty(); each = each->parent())
        if (const auto* widget = dynamic_cast<const Widget*>(each)) file = widget->file();
    const std::string where = (file.empty() ? "a window without a file" : file) + (root.name().empty() ? "" : ", below \"" + root.name() + "\"");
    if (!found) throw std::runtime_error(where + ": no " + plain(kind) + " " + wanted);
    throw std::runtime_error(where + ": " + wanted + " is no " + plain(kind) + " but a " + plain(typeid(*found)));
}

}  // namespace

Node* seekNode(const Node& root, std::string_view name)
{
    return search(root, [&](const Node& node) { return node.name() == name; });
}

Node* seekNode(const Node& root, int tag)
{
    return search(root, [&](const Node& node) { return node.tag() == tag; });
}

void missing(const Node& root, std::string_view name, const Node* found, const std::type_info& wanted)
{
    complain(root, "\"" + std::string(name) + "\"", found, wanted);
}

void missing(const Node& root, int tag, const Node* found, const std::type_info& wanted)
{
    complain(root, "with tag " + std::to_string(tag), found, wanted);
}

}  // namespace stage
