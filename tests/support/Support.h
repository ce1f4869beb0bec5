// What many tests need: a folder of their own that is gone afterwards.
// A test that causes a crash report on purpose says so first: `Complaints::Expect("words of the report")`.
#pragma once
#include "tools/workshop/Complaints.h"

#include <filesystem>

class TempFolder {
public:
    TempFolder();
    ~TempFolder();
    TempFolder(TempFolder const&) = delete;
    TempFolder& operator=(TempFolder const&) = delete;

    std::filesystem::path const& Path() const { return path; }
    std::filesystem::path operator/(std::string_view name) const { return path / name; }

private:
    std::filesystem::path path;
};
