/*
 * Translates subjects between the enum and the text kept with a question.
 */
#include "match/questions/records/Question.h"

#include "core/texts/StringExtensions.h"

namespace Model {
namespace {

// No enumerator can contain an ampersand or spaces, so these two spellings are handled apart, in
// both directions.
constexpr std::string_view sportsAndHobbies = "Sports & Hobbies";
constexpr std::string_view artsAndLiterature = "Arts & Literature";

}

std::string Question::SerializeSubjectType(SubjectType subject) {
    if (subject == SubjectType::SportsAndHobbies) return std::string(sportsAndHobbies);
    if (subject == SubjectType::ArtsAndLiterature) return std::string(artsAndLiterature);
    return std::string(NameOf(subject));
}

Question::SubjectType Question::DeserializeSubjectType(std::string_view text) {
    if (text == sportsAndHobbies) return SubjectType::SportsAndHobbies;
    if (text == artsAndLiterature) return SubjectType::ArtsAndLiterature;
    // Any number parses.
    auto const subject = StringExtensions::ParseEnum<SubjectType>(text);
    // Relies on None being the first enumerator and History the last; a subject added after
    // History would be read as None.
    return subject >= SubjectType::None && subject <= SubjectType::History ? subject : SubjectType::None;
}

}
