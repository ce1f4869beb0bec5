// Small things this device remembers between two games: a language, a switch, whether a tip was shown. What belongs to
// the player's account is a player record instead.
#pragma once
#include <string>
#include <string_view>

namespace Preferences {
// `otherwise` when there is no such key, or when it holds a value of another kind.
int GetInt(std::string_view key, int otherwise = 0);
float GetFloat(std::string_view key, float otherwise = 0);
std::string GetText(std::string_view key, std::string_view otherwise = "");
bool Has(std::string_view key);

// A value replaces the old one, also one of another kind.
void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
void SetText(std::string_view key, std::string_view value);
void Delete(std::string_view key);
void DeleteAll();

// On disk when it returns. The engine saves by itself when the game pauses and ends.
void Save();

// Forgets what was not saved and reads the file again. One that is damaged is kept aside, and the game starts with
// nothing remembered.
void Reload();
}
