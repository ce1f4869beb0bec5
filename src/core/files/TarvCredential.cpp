#include "core/files/TarvCredential.h"

#include "core/collections/JSONHelper.h"
#include "core/files/TarvFile.h"
#include "core/numbers/Numbers.h"
#include "engine/assets/Packaged.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Log.h"

using namespace Tarv::Framework;
using namespace Tarv::Core;
namespace fs = std::filesystem;

static std::optional<std::string> Member(Json const& stored, std::string_view name) {
    if (!Extensions::DictionaryExtensions::ContainsKeyAndValueNotNull(stored, name)) return std::nullopt;
    return Extensions::DictionaryExtensions::AsString(stored, name);
}

TarvCredential TarvCredential::Load() {
    Json const stored = JSONHelper::Parse(TarvFile::ReadAllText(FilePath()).value_or(""));
    TarvCredential const credential{Member(stored, "Provider"), Member(stored, "Identifier"), Member(stored, "Token"),
                                    Member(stored, "UserId")};
    return credential.Token && credential.UserId ? credential : TarvCredential();
}

void TarvCredential::Save() const {
    auto const value = [](std::optional<std::string> const& text) { return text ? Json(*text) : Json(); };
    Json const stored = Json::Object()
                            .Set("Provider", value(Provider))
                            .Set("Identifier", value(Identifier))
                            .Set("Token", value(Token))
                            .Set("UserId", value(UserId));
    // Closed to others before the token is in it.
    std::string const file = FilePath();
    if (!TarvFile::Exists(file)) TarvFile::WriteAllText(file, "");
    fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write);
    std::string const text = JSONHelper::ToJson(stored);
    *TarvFile::Controller().Create(file) << text;
}

std::string TarvCredential::FilePath() { return DataFolder::Place("TsysCredential.bp2").string(); }

std::string TarvEnvironment::CurrentName() {
    std::string const packaged = Packaged::Read("release/environment").value_or("");
    std::string_view const name = Numbers::Detail::Trimmed(packaged);
    if (!name.empty()) return std::string(name);
    Log::Error("Could not load tarv environment");
    return "production";
}
