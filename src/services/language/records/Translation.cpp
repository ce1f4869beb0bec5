/*
 * Looks up translations by key and remembers the keys that have none. GetText, GetRawTranslation
 * and Format go through the one-argument Get, which does the remembering, and differ in what they
 * return for a missing key.
 */
#include "services/language/records/Translation.h"

#include "engine/services/Log.h"
#include "services/language/HindiCorrector.h"
#include "services/language/LocaleManager.h"

namespace {

std::set<std::string, std::less<>>& Missing() {
    static std::set<std::string, std::less<>> keys;
    return keys;
}
}

template <> void ReferenceStore<Model::Translation>::Prepare(Model::Translation& translation) {
    // The language must be known by the time a row is prepared, or Hindi texts stay uncorrected.
    if (LocaleManager::LangKey() == "hi")
        translation.UpdateTranslation(HindiCorrector::ForDisplay(translation.ToString()));
}

TranslationStore::Row TranslationStore::Get(std::string_view key) {
    Row text = ReferenceStore::Get(key);
    // `emplace` succeeds only for a new key, so each is logged once until ForgetMissingKeys.
    if (!text && Missing().emplace(key).second) Log::Error("There is no text \"" + std::string(key) + "\"");
    return text;
}

TranslationStore::Row TranslationStore::Get(std::string_view key, std::string_view defaultText) {
    // Here a missing key is expected, so it is neither logged nor remembered.
    if (Row text = ReferenceStore::Get(key)) return text;
    auto standIn = std::make_shared<Model::Translation>();
    standIn->Reference = key;
    standIn->En = defaultText;
    return standIn;
}

std::string TranslationStore::GetText(std::string_view key) {
    Row const text = Get(key);
    return text ? text->ToString() : "#N/A";
}

std::string TranslationStore::GetRawTranslation(std::string_view key) {
    Row const text = Get(key);
    // The key itself stands in for a missing text.
    return text ? text->En : std::string(key);
}

std::string TranslationStore::Format(std::string_view key, FormatValues const& values) {
    return ::Format(GetRawTranslation(key), values);
}

std::set<std::string, std::less<>> const& TranslationStore::MissingKeys() { return Missing(); }

void TranslationStore::ForgetMissingKeys() { Missing().clear(); }
