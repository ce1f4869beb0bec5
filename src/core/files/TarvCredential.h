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
    static TarvCredential Load() { return LoadFromJson().value_or(TarvCredential()); }
    static std::optional<TarvCredential> LoadFromJson();
    void Save() const;
    static std::string FilePath() { return PrivatePersistentPath() + "/TsysCredential.bp2"; }
    static std::string PrivatePersistentPath();

    // The same among the preferences, which nobody else can read either.
    static std::optional<TarvCredential> LoadFromPreferences();
    void SaveToPreferences() const;
};

struct TarvEnvironment {
    std::string AndroidHome = "/Tarv/AndroidSDK"; // where the build finds its tools

    // "production" unless the packaged file "release/environment" says otherwise.
    static std::string CurrentName();
    // What the build packed for it, if anything.
    static std::optional<TarvEnvironment> LoadCurrent();
};
}
