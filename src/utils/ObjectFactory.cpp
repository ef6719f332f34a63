#include "utils/ObjectFactory.h"

#include <map>
#include <stdexcept>
#include <string>

#include "client.h"
#include "modules/login/view/LoginView.h"
#include "modules/reconnect/view/ReconnectHintUI.h"

namespace {

const std::map<std::string_view, std::shared_ptr<View> (*)()> makers = {
    {"modules.login.LoginView", [] { return std::shared_ptr<View>(std::make_shared<LoginView>(Client::loginComplete)); }},
    {"modules.reconnect.view.ReconnectHintUI", [] { return std::shared_ptr<View>(std::make_shared<ReconnectHintUI>()); }},
};

}  // namespace

std::shared_ptr<View> ObjectFactory::new_(std::string_view module)
{
    const auto maker = makers.find(module);
    if (maker == makers.end()) throw std::invalid_argument("no module " + std::string(module));
    return maker->second();
}
