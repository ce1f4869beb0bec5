#include "support/Support.h"

#include <unistd.h>

namespace fs = std::filesystem;

TempFolder::TempFolder() {
    std::string pattern = (fs::temp_directory_path() / "quizora-XXXXXX").string();
    if (!mkdtemp(pattern.data())) throw std::runtime_error("No temporary folder can be made at " + pattern);
    path = pattern;
}

TempFolder::~TempFolder() {
    std::error_code ignored;
    fs::remove_all(path, ignored);
}

// The software graphics driver draws on threads of its own, and now and then one still holds a picture at the end.
extern "C" char const* __lsan_default_suppressions() { return "leak:swrast_dri.so\n"; }
