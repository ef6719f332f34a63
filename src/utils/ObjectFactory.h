#pragma once
#include <memory>
#include <string_view>

class View;

struct ObjectFactory {
    /// A new view by the name of its module, for openers that must not include it. Only what is listed in ObjectFactory.cpp can be made.
    static std::shared_ptr<View> new_(std::string_view module);
};
