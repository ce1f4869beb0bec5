// Every number and switch that a game designer may turn without a new version of the game: how long an answer may take,
// what a box costs, from which level leagues are open.
//
//     SettingsStore::GetInt(Model::Settings::ANSWER_TIME)
#pragma once
#include "data/refdata/ReferenceStore.h"
#include "data/settings/Settings.h"

struct SettingsStore : ReferenceStore<Model::Settings> {
    // A key without a row, or a value of another form, is reported and read as it was shipped. Where that is no better,
    // they fail with KeyNotFound, and with InvalidFormat or Overflow.
    static bool GetBool(std::string_view reference); // "1" is true, everything else is false
    static int GetInt(std::string_view reference);
    static float GetFloat(std::string_view reference);
    static std::optional<std::string> GetString(std::string_view reference);
    static DateTime GetDateTime(std::string_view reference);

    // For debug commands: holds until the settings load again.
    static void SetValue(std::string_view reference, std::string value);
    static void SetBool(std::string_view reference, bool value);
    // For the tools that play the game: these values count in place of their rows, whatever is loaded.
    static void Override(std::map<std::string, std::string> const& values);
};
