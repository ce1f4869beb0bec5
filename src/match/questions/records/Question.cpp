#include "match/questions/records/Question.h"

#include "core/texts/StringExtensions.h"

namespace Model {
namespace {

constexpr std::string_view SportsAndHobbies = "Sports & Hobbies";
constexpr std::string_view ArtsAndLiterature = "Arts & Literature";

}

std::string Question::SerializeSubjectType(SubjectType subject) {
    if (subject == SubjectType::SportsAndHobbies) return std::string(SportsAndHobbies);
    if (subject == SubjectType::ArtsAndLiterature) return std::string(ArtsAndLiterature);
    return std::string(NameOf(subject));
}

Question::SubjectType Question::DeserializeSubjectType(std::string_view text) {
    if (text == SportsAndHobbies) return SubjectType::SportsAndHobbies;
    if (text == ArtsAndLiterature) return SubjectType::ArtsAndLiterature;
    return StringExtensions::ParseEnum<SubjectType>(text);
}

}
