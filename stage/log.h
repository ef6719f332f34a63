// One log line a call, and the one place where errors that leave a callback arrive.
#pragma once
#include <exception>
#include <functional>
#include <string>
#include <string_view>

namespace stage {

void log(std::string_view line);

/// Where finished lines go besides standard error; tests look here. An empty function takes it away.
void setLogSink(std::function<void(std::string_view)> sink);

/// Called with the text of every error that leaves a callback. It may fail itself: it is never called from within itself.
void setErrorHandler(std::function<void(const std::string& text)> handler);
void reportError(const std::string& text);

/// Runs a callback. Its error is reported, and the caller goes on.
template <class Call, class... Args> void guard(const Call& call, Args&&... args)
{
    try {
        call(std::forward<Args>(args)...);
    } catch (const std::exception& error) {
        reportError(error.what());
    } catch (...) {
        reportError("unknown error");
    }
}

}  // namespace stage
