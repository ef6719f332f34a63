#pragma once
#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>

#include "libs/Singleton.h"

class View;

/// Makes views by the name of their module, for callers that do not know them. Only what was registered can be made.
class ObjectFactory : public Singleton<ObjectFactory> {
public:
    using Maker = std::function<std::shared_ptr<View>()>;

    static void add(const std::string& module, Maker maker) { getInstance().makers_[module] = std::move(maker); }
    static std::shared_ptr<View> new_(const std::string& module)
    {
        const auto& makers = getInstance().makers_;
        const auto found = makers.find(module);
        if (found == makers.end()) throw std::invalid_argument("no module " + module);
        return found->second();
    }
    static const std::map<std::string, Maker>& all() { return getInstance().makers_; }

private:
    std::map<std::string, Maker> makers_;
};
