// How the game came to this line: one function a line, the innermost first.
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace StackTraceHelper {

// Leaves out so many of the innermost functions, these helpers included.
std::vector<std::string> GetStackTrace(int framesToSkip = 2);
std::string GetStackTraceString(int framesToSkip = 2);
}

namespace Com::Tarv::Utilities {
namespace StackTraceHelper = ::StackTraceHelper;
}
