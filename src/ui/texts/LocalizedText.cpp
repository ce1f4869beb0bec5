/*
 * Looks up a translation by key, fills in values, changes the case and writes the result to the
 * Text of the same object. UpdateText does all this from the stored key and values, so SetValues
 * must be followed by it or come before Start. SetText writes straight through, and the next
 * UpdateText replaces what it wrote.
 */
#include "ui/texts/LocalizedText.h"

#include "core/texts/IValueGetter.h"
#include "core/texts/Utf8.h"
#include "engine/assets/Registered.h"
#include "engine/text/Text.h"
#include "services/language/records/Translation.h"

template <> struct Names<TextCasing> {
    static constexpr std::pair<TextCasing, std::string_view> entries[]{
        {TextCasing::Default, "Default"}, {TextCasing::Lowercase, "Lowercase"}, {TextCasing::Uppercase, "Uppercase"}};
};

template <> struct Describe<LocalizedText> {
    static constexpr std::string_view name = "LocalizedText";
    static constexpr FieldList fields{Member<&LocalizedText::casing>, Member<&LocalizedText::Values>,
                                      Member<&LocalizedText::translationKey>};
};
template struct Registered<LocalizedText>;

static std::string InCase(TextCasing casing, std::string text) {
    switch (casing) {
    case TextCasing::Lowercase: return Utf8::ToLower(text);
    case TextCasing::Uppercase: return Utf8::ToUpper(text);
    default: return text;
    }
}

void LocalizedText::SetTranslationKey(std::string key) {
    translationKey = std::move(key);
    UpdateText();
}

void LocalizedText::UpdateText() {
    if (!Owner().Get<Text>()) return;
    // The case is changed last, so the filled-in values change with it.
    SetText(InCase(casing, lastValues ? TranslationStore::Format(translationKey, *lastValues)
                                      : TranslationStore::GetText(translationKey)));
}

void LocalizedText::SetText(std::string_view text) {
    if (Text* const shown = Owner().Get<Text>()) shown->SetText(text);
}

void LocalizedText::Start() {
    if (!lastValues) {
        // Set even when Values is empty, so from now on the text goes through Format.
        lastValues.emplace();
        for (auto const& value : Values) lastValues->emplace_back(value->GetValue());
    }
    UpdateText();
}
