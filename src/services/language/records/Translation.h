// Every text that a player reads, in the language he plays in. Texts are known by dotted keys; the rows of each feature
// stand in a file of their own in assets/refdata/translation/.
//
//     title.SetText(TranslationStore::GetText("shop.title"));
//     rung.SetText(TranslationStore::Format("match.question_number", {6, 15}));
#pragma once
#include "core/texts/Format.h"
#include "data/refdata/ReferenceStore.h"

#include <set>

namespace Model {

struct Translation {
    std::string Reference;
    std::string En; // as it was delivered, in whatever language the depot holds

    // As it is shown.
    std::string const& ToString() const { return updatedEn.empty() ? En : updatedEn; }
    // Always the delivered text.
    std::string Format(FormatValues const& values) const { return ::Format(En, values); }

    void UpdateTranslation(std::string text) { updatedEn = std::move(text); }

private:
    std::string updatedEn;
};

}

template <> struct Describe<Model::Translation> {
    static constexpr std::string_view name = "Translation";
    static constexpr bool localized = true;
    static constexpr FieldList fields{
        Member<&Model::Translation::Reference>,
        Member<&Model::Translation::En>,
    };
};

// Hindi texts are made ready for fonts that need it.
template <> void ReferenceStore<Model::Translation>::Prepare(Model::Translation& translation);

struct TranslationStore : ReferenceStore<Model::Translation> {
    // "#N/A" for a key that is not there.
    static std::string GetText(std::string_view key);
    // A key that is not there is shown itself.
    static std::string Format(std::string_view key, FormatValues const& values = {});

    // As they were delivered, for texts that leave the game, such as notifications.
    static std::string GetRawTranslation(std::string_view key);
    static std::string FormatWithRawTranslation(std::string_view key, FormatValues const& values) {
        return Format(key, values);
    }

    static Row Get(std::string_view key);
    // A text that may be missing: the default stands in for it.
    static Row Get(std::string_view key, std::string_view defaultText);

    // What was asked for and has no text: a mistake in the rows or in the code.
    static std::set<std::string, std::less<>> const& MissingKeys();
    static void ForgetMissingKeys();
};
