#include "stage/log.h"

#include <cstdio>
#include <utility>

namespace stage {
namespace {

std::function<void(std::string_view)> sink;
std::function<void(const std::string&)> handler;
bool handling = false;

}  // namespace

void log(std::string_view line)
{
    std::fprintf(stderr, "%.*s\n", int(line.size()), line.data());
    if (sink) sink(line);
}

void setLogSink(std::function<void(std::string_view)> newSink) { sink = std::move(newSink); }

void setErrorHandler(std::function<void(const std::string&)> newHandler) { handler = std::move(newHandler); }

void reportError(const std::string& text)
{
    if (!handler || handling) return log("error: " + text);
    handling = true;
    try {
        handler(text);
    } catch (const std::exception& error) {
        log("error: " + text + "; and its handler: " + error.what());
    } catch (...) {
        log("error: " + text + "; and its handler failed");
    }
    handling = false;
}

}  // namespace stage
