/*
 * Derives a pack's name from the language: "animals" stays for "en" and becomes "animals_de" for
 * "de".
 */
#include "events/records/ThemedQuestionInfo.h"

#include "core/texts/Language.h"

std::string Model::ThemedQuestionInfo::PackReferenceForLang() const {
    auto const language = Language::Key();
    return language == "en" ? PackReference : PackReference + "_" + language;
}
