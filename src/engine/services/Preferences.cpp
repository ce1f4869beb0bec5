/*
 * Keeps settings as a map in memory, read from a JSON file in the data folder at first use.
 * Getters and setters work on the map alone, and changes reach the disk when `Save` is called.
 * Everything goes through `OpenStore`, which loads anew when the data folder has moved. There is
 * no lock, so the calls belong on one thread.
 */
#include "engine/services/Preferences.h"

#include "engine/services/CrashReporter.h"
#include "engine/services/DataFolder.h"
#include "engine/services/SafeFile.h"
#include "engine/values/Json.h"

namespace fs = std::filesystem;

namespace {

constexpr std::size_t largestFile = 16 << 20;

struct Store {
    fs::path file;
    std::map<std::string, Json, std::less<>> values;
    bool isChanged = false;
};

// The damaged file gets another name, so that the next `Save` does not overwrite it. A failed
// rename is ignored.
void KeepAside(fs::path const& file, std::exception const& damage) {
    CrashReporter::Report("Preferences", damage);
    std::error_code ignored;
    fs::rename(file, file.string() + ".damaged", ignored);
}

// Does not pass on a failure to read or parse: the store then starts empty, as it does when there
// is no text.
Store Load(fs::path const& file) {
    try {
        Store store{file, {}};
        auto const text = SafeFile::Read(file, largestFile);
        auto const saved = text ? Json::Parse(*text) : Json::Object();
        for (auto const& [key, value] : saved.Members()) store.values[key] = value;
        return store;
    } catch (std::exception const& damage) {
        KeepAside(file, damage);
        return {file, {}};
    }
}

// Follows the data folder, so that every test has preferences of its own.
Store& OpenStore() {
    static Store store;
    auto file = DataFolder::Place("preferences.json");
    // True on the first call, as the path is still empty. Unsaved changes are dropped when the
    // folder moves.
    if (store.file != file) store = Load(file);
    return store;
}

Json Find(std::string_view key) {
    auto const& values = OpenStore().values;
    auto found = values.find(key);
    return found == values.end() ? Json() : found->second;
}

void Set(std::string_view key, Json value) {
    OpenStore().values.insert_or_assign(std::string(key), std::move(value));
    OpenStore().isChanged = true;
}

}

// A value of another kind is not converted: after `SetText("a", "5")`, `GetInt("a", 1)` gives 1.
int Preferences::GetInt(std::string_view key, int otherwise) {
    auto const value = Find(key);
    return value.Type() == Json::Kind::Integer ? static_cast<int>(value.AsInteger()) : otherwise;
}

float Preferences::GetFloat(std::string_view key, float otherwise) {
    auto const value = Find(key);
    return value.Type() == Json::Kind::Double ? static_cast<float>(value.AsDouble()) : otherwise;
}

std::string Preferences::GetText(std::string_view key, std::string_view otherwise) {
    auto const value = Find(key);
    return value.IsText() ? value.AsText() : std::string(otherwise);
}

bool Preferences::Has(std::string_view key) { return OpenStore().values.contains(key); }

void Preferences::SetInt(std::string_view key, int value) { Set(key, value); }
void Preferences::SetFloat(std::string_view key, float value) { Set(key, value); }
void Preferences::SetText(std::string_view key, std::string_view value) { Set(key, value); }

void Preferences::Delete(std::string_view key) {
    auto& store = OpenStore();
    auto found = store.values.find(key);
    // A missing key is no change, so `Save` has nothing to write for it.
    if (found == store.values.end()) return;
    store.values.erase(found);
    store.isChanged = true;
}

void Preferences::DeleteAll() {
    OpenStore().values.clear();
    OpenStore().isChanged = true;
}

void Preferences::Save() {
    auto& store = OpenStore();
    if (!store.isChanged) return;
    std::vector<Json::Member> members;
    for (auto const& [key, value] : store.values) members.emplace_back(key, value);
    SafeFile::Write(store.file, Json::Object(std::move(members)).Write(JsonStyle::Indented));
    // Cleared after the write, so if that throws, the next `Save` tries again.
    store.isChanged = false;
}

// Goes back to what the file holds; unsaved changes are lost.
void Preferences::Reload() { OpenStore() = Load(OpenStore().file); }
