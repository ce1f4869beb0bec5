/*
 * Makes class names readable, keeping the raw name where demangling fails.
 */
#include "engine/objects/ComponentType.h"

#include <cxxabi.h>

std::string ComponentType::PlainName(std::type_info const& type) {
    int status = 0;
    // __cxa_demangle allocates with malloc, hence free.
    std::unique_ptr<char, decltype(&std::free)> const readable(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
    return status == 0 ? readable.get() : type.name();
}
