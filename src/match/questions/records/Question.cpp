#include "match/questions/records/Question.h"

namespace Model {
namespace {

constexpr std::string_view SportsAndHobbies = "Sports & Hobbies";
constexpr std::string_view ArtsAndLiterature = "Arts & Literature";

bool EqualWithoutCase(std::string_view one, std::string_view other) {
    return std::ranges::equal(
        one, other, {}, [](unsigned char c) { return std::tolower(c); },
        [](unsigned char c) { return std::tolower(c); });
}

}

std::string Question::SerializeSubjectType(SubjectType subject) {
    if (subject == SubjectType::SportsAndHobbies) return std::string(SportsAndHobbies);
    if (subject == SubjectType::ArtsAndLiterature) return std::string(ArtsAndLiterature);
    return std::string(NameOf(subject));
}

Question::SubjectType Question::DeserializeSubjectType(std::string_view text) {
    if (text == SportsAndHobbies) return SubjectType::SportsAndHobbies;
    if (text == ArtsAndLiterature) return SubjectType::ArtsAndLiterature;
    for (auto const& [subject, name] : Names<SubjectType>::entries)
        if (EqualWithoutCase(name, text)) return subject;
    return SubjectType::None;
}

}
