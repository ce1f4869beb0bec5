/*
 * Keeps a sign-in in two independent places, a JSON file in the data folder and the preferences,
 * and finds the environment that the build was made for. Neither place is copied to the other
 * here; the caller chooses. The environment's name in turn selects the packaged configuration
 * file.
 */
#include "core/files/TarvCredential.h"

#include "core/collections/JSONHelper.h"
#include "core/collections/JsonPayload.h"
#include "core/files/TarvFile.h"
#include "core/numbers/Numbers.h"
#include "engine/assets/Packaged.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Log.h"
#include "engine/services/Preferences.h"

using namespace Tarv::Framework;
using namespace Tarv::Core;

template <> struct Describe<TarvEnvironment> {
    static constexpr std::string_view name = "TarvEnvironment";
    static constexpr FieldList fields{Field{"AndroidHome", &TarvEnvironment::AndroidHome}};
};

// Sign-ins already on devices are stored under these names, so changing one loses them.
static constexpr std::string_view providerKey = "TarvCredentialProvider";
static constexpr std::string_view identifierKey = "TarvCredentialIdentifier";
static constexpr std::string_view tokenKey = "TarvCredentialToken";
static constexpr std::string_view userIdKey = "TarvCredentialUserId";

// An absent field and one that is null both give nullopt.
static std::optional<std::string> Stored(Json const& stored, std::string_view name) {
    if (!Extensions::DictionaryExtensions::ContainsKeyAndValueNotNull(stored, name)) return std::nullopt;
    return Extensions::DictionaryExtensions::AsString(stored, name);
}

std::optional<TarvCredential> TarvCredential::LoadFromJson() {
    Json const stored = JSONHelper::Parse(TarvFile::ReadAllText(FilePath()).value_or(""));
    TarvCredential const credential{Stored(stored, "Provider"), Stored(stored, "Identifier"), Stored(stored, "Token"),
                                    Stored(stored, "UserId")};
    // Provider and identifier may be missing, but a token without a user id, or the reverse,
    // counts as no sign-in at all.
    return credential.Token && credential.UserId ? std::optional(credential) : std::nullopt;
}

void TarvCredential::Save() const {
    // These four names must match the ones that LoadFromJson reads.
    Json const stored = Json::Object()
                            .Set("Provider", ToJson(Provider))
                            .Set("Identifier", ToJson(Identifier))
                            .Set("Token", ToJson(Token))
                            .Set("UserId", ToJson(UserId));
    // The file is open to its owner alone.
    TarvFile::WriteAllText(FilePath(), JSONHelper::ToJson(stored));
}

std::string TarvCredential::PrivatePersistentPath() { return DataFolder::Path().string(); }

std::optional<TarvCredential> TarvCredential::LoadFromPreferences() {
    // Asks whether the keys exist, not whether their texts say anything.
    if (!Preferences::Has(userIdKey) || !Preferences::Has(tokenKey)) return std::nullopt;
    return TarvCredential{Preferences::GetText(providerKey), Preferences::GetText(identifierKey),
                          Preferences::GetText(tokenKey), Preferences::GetText(userIdKey)};
}

void TarvCredential::SaveToPreferences() const {
    // A preference holds a plain text, so a missing field is stored as "" and comes back as an
    // empty text, not as nullopt.
    Preferences::SetText(providerKey, Provider.value_or(""));
    Preferences::SetText(identifierKey, Identifier.value_or(""));
    Preferences::SetText(tokenKey, Token.value_or(""));
    Preferences::SetText(userIdKey, UserId.value_or(""));
}

std::string TarvEnvironment::CurrentName() {
    std::string const packaged = Packaged::Read("release/environment").value_or("");
    // The name is only a view, so the packaged text stays in a variable that outlives it. A file
    // that is missing or blank ends in the logged fallback below.
    std::string_view const name = Trimmed(packaged);
    if (!name.empty()) return std::string(name);
    Log::Error("Could not load tarv environment");
    return "production";
}

std::optional<TarvEnvironment> TarvEnvironment::LoadCurrent() {
    // With the name "staging" this reads "release/TarvConfig/staging.json".
    auto const packaged = Packaged::Read("release/TarvConfig/" + CurrentName() + ".json");
    return packaged ? JsonPayload::Parse<TarvEnvironment>(*packaged) : std::nullopt;
}
