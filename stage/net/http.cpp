#include "stage/net/http.h"

#include <nlohmann/json.hpp>

namespace stage {
namespace {

Http::OnAnswer readJson(Http::OnJson done)
{
    return [done = std::move(done)](const HttpAnswer& answer) {
        JsonAnswer result{answer.error, answer.status, {}};
        if (auto json = parseJson(answer.body)) result.json = std::move(*json);
        else if (result.error == HttpError::none) result.error = HttpError::unreadable;
        done(result);
    };
}

}  // namespace

void Http::get(std::string address, Fields query, OnJson done, Owner owner)
{
    HttpRequest request;
    request.address = std::move(address);
    request.query = std::move(query);
    send(std::move(request), readJson(std::move(done)), std::move(owner));
}

void Http::post(std::string address, Fields form, OnJson done, Owner owner)
{
    HttpRequest request;
    request.address = std::move(address);
    request.form = std::move(form);
    send(std::move(request), readJson(std::move(done)), std::move(owner));
}

void ScriptedHttp::send(HttpRequest request, OnAnswer done, Owner owner)
{
    requests.push_back(request);
    queue_.post([answer = script_(request), done = std::move(done)] { done(answer); }, std::move(owner));
}

}  // namespace stage
