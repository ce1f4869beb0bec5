// The ready-made icons that npm installs: each set is one big JSON file with the SVG text of every icon.
#pragma once
#include "craft/Failure.h"
#include <filesystem>
#include <map>
#include <optional>
#include <string>

class IconSets {
public:
    explicit IconSets(std::filesystem::path folder)
        : folder(std::move(folder)) {}

    // Says which picture "SET:ICON" is without reading the set: names it together with the set's version.
    std::string Identity(std::string const& icon);

    // A whole SVG document, or none if the set has no such icon.
    std::optional<std::string> Svg(std::string const& icon);

private:
    std::filesystem::path FolderOf(std::string const& icon) const;

    std::filesystem::path folder;
    std::map<std::string, std::string> versions;
    std::map<std::string, std::map<std::string, std::string>> sets;
};
