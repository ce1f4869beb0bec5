// A sign-in that older versions of the game kept in a file of their own, readable by nobody but the player, and the
// name of the environment the build was made for.
#pragma once
#include <optional>
#include <string>

namespace Tarv::Framework {

struct TarvCredential {
    std::optional<std::string> Provider;
    std::optional<std::string> Identifier;
    std::optional<std::string> Token;
    std::optional<std::string> UserId;

    // Empty when nothing usable is stored.
    static TarvCredential Load();
    void Save() const;
    static std::string FilePath();
};

namespace TarvEnvironment {

// "production" unless the packaged file "release/environment" says otherwise.
std::string CurrentName();
}
}
