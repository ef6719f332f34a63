#include "stage/trace.h"

#include <boost/stacktrace.hpp>
#include <exception>
#ifdef __linux__
#include <dlfcn.h>
#endif

namespace {

using Trace = boost::stacktrace::stacktrace;

bool tracing = false;
thread_local Trace thrown{0, 0};

}  // namespace

namespace stage {

void traceErrors(bool on) { tracing = on; }

std::string traceOfError() { return to_string(std::current_exception() && !thrown.empty() ? thrown : Trace()); }

}  // namespace stage

#ifdef __linux__
/// A handler no longer sees who threw, so every throw of the program, also one inside the standard library, passes here on its way. The
/// compiler declares the function itself, each in its own manner: hence the second name.
[[noreturn]] void throwing(void* error, void* type, void (*destroy)(void*)) __asm__("__cxa_throw");
void throwing(void* error, void* type, void (*destroy)(void*))
{
    static const auto next = reinterpret_cast<decltype(&throwing)>(dlsym(RTLD_NEXT, "__cxa_throw"));
    if (tracing) thrown = Trace();
    next(error, type, destroy);
    std::terminate();
}
#endif
