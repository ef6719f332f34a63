#include "net/kt9/OneRequest.h"

#include "manager/ErrorMessageManager.h"

std::function<void()> OneRequest::ending()
{
    return [this, owner = stage::Owner(life_)] {
        if (owner.gone()) return;
        underWay_ = false;
        held_.reset();
    };
}

ServiceAction::OnError OneRequest::failing(ServiceAction::OnError onError)
{
    return [end = ending(), onError = std::move(onError)](const protocol::AppException* error) {
        end();
        if (onError) onError(error);
        else ErrorMessageManager::showError(error);
    };
}
