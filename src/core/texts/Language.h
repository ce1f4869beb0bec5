// What the rooms below the languages need of them. The locale manager supplies both when it starts.
#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace Language {

// The words of the player's language for a key; "#N/A" when there are none.
std::string Translate(std::string_view key);
// The language the player plays in: "en"
std::string Key();
// "IN", "US"
std::string Region();

struct Source {
    std::function<std::string(std::string_view key)> Translate;
    std::function<std::string()> Region;
    std::function<std::string()> Key;
};
void Supply(Source source);
}
