/*
 * Walks the calling thread's stack and turns the addresses into function names, as a list or as
 * one text.
 */
#include "core/diagnostics/StackTraceHelper.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

namespace {

std::string FunctionAt(void* address) {
    Dl_info place{};
    if (!dladdr(address, &place) || !place.dli_sname) return place.dli_fname ? place.dli_fname : "?";
    // The demangler allocates with malloc, so free must release the result. It gives null for a
    // name that isn't mangled C++, and the raw symbol is used instead.
    std::unique_ptr<char, decltype(&std::free)> const readable(
        abi::__cxa_demangle(place.dli_sname, nullptr, nullptr, nullptr), std::free);
    return readable ? readable.get() : place.dli_sname;
}
}

// Kept out of line so that it fills a frame of its own, which framesToSkip counts. The 64 frames
// include the skipped ones.
[[gnu::noinline]] std::vector<std::string> StackTraceHelper::GetStackTrace(int framesToSkip) {
    void* addresses[64];
    int const depth = backtrace(addresses, 64);
    std::vector<std::string> functions;
    for (int frame = std::max(framesToSkip, 0); frame < depth; ++frame)
        functions.push_back(FunctionAt(addresses[frame]));
    return functions;
}

[[gnu::noinline]] std::string StackTraceHelper::GetStackTraceString(int framesToSkip) {
    std::string text;
    for (std::string const& function : GetStackTrace(framesToSkip)) text += "  at " + function + "\n";
    return text;
}
