// Web requests. They run beside the frames; every answer comes through the main queue, exactly once.
#pragma once
#include <chrono>
#include <functional>
#include <memory>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "stage/files/json.h"
#include "stage/lifetime.h"
#include "stage/main_queue.h"

namespace stage {

/// Names and values in their order. Both are encoded on the way out.
using Fields = std::vector<std::pair<std::string, std::string>>;

enum class HttpError {
    none,
    noConnection,  // refused, lost, not trusted, or not allowed
    timeout,
    status,      // the service answered with an error status
    unreadable,  // not JSON, or longer than allowed
};

struct HttpRequest {
    std::string address;
    Fields query;
    std::optional<Fields> form;  // makes it a POST
    std::size_t maxBytes = 4 << 20;
    std::chrono::seconds timeLimit{20};
};

struct HttpAnswer {
    HttpError error = HttpError::none;
    int status = 0;
    std::string body;
};

struct JsonAnswer {
    HttpError error = HttpError::none;
    int status = 0;
    Json json;  // also there beside an error status, when the service sent one
};

/// Nothing here is ever logged: addresses, bodies and answers hold passwords and tokens.
class Http {
public:
    virtual ~Http() = default;

    using OnJson = std::function<void(const JsonAnswer&)>;
    void get(std::string address, Fields query, OnJson done, Owner owner = {});
    void post(std::string address, Fields form, OnJson done, Owner owner = {});

    /// The answer as it came. When the owner goes, the request ends and the answer is dropped.
    using OnAnswer = std::function<void(const HttpAnswer&)>;
    virtual void send(HttpRequest request, OnAnswer done, Owner owner = {}) = 0;

    /// Requests whose answers have not come yet: who steps the clock by hand waits for these in real time.
    virtual int underWay() const { return 0; }
};

struct HttpSettings {
    std::vector<std::string> plainHosts;  // the only ones that may be asked without TLS
};
std::unique_ptr<Http> makeHttp(MainQueue& queue, HttpSettings settings);

/// Stands in for the network in tests: one function answers every request.
class ScriptedHttp : public Http {
public:
    using Script = std::function<HttpAnswer(const HttpRequest&)>;
    ScriptedHttp(MainQueue& queue, Script script) : queue_(queue), script_(std::move(script)) {}
    void send(HttpRequest request, OnAnswer done, Owner owner = {}) override;

    std::vector<HttpRequest> requests;

private:
    MainQueue& queue_;
    Script script_;
};

}  // namespace stage
