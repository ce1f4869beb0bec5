// Subjects of questions in the words of the player's language.
#pragma once
#include "core/texts/EnumNames.h"
#include "match/questions/records/Question.h"

namespace EnumExtensions {

inline std::string DisplayString(Model::Question::SubjectType subject) {
    return Language::Translate("subject_type." + MemberName(subject));
}
}
