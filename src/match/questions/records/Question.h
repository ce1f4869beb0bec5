// One trivia question: as it stands in a pack, and as the game keeps it in its table.
#pragma once
#include "data/local/Tables.h"

namespace Model {

struct Answer {
    std::string Text;
    bool Correct = false;
};

struct Question {
    enum class SubjectType : std::int32_t {
        None,
        Lifestyle,
        Entertainment,
        Language,
        Science,
        SportsAndHobbies,
        ArtsAndLiterature,
        Geography,
        History
    };
    static constexpr int MIN_DIFFICULTY = 1;
    static constexpr int MAX_DIFFICULTY = 15;

    std::string Reference;
    std::string Text;
    std::string SubjectString;
    bool Seen = false;
    int StartingQuestion = 0;
    std::string PackReference; // of a themed pack; empty for the questions of every match
    std::string Locale;
    bool Inactive = false;
    int AccurateDifficulty = 0; // as players found it; 0 when nobody measured
    int Difficulty = 0;         // as its author thought
    std::vector<Answer> Answers;

    bool IsThemed() const { return !PackReference.empty(); }
    SubjectType Subject() const { return DeserializeSubjectType(SubjectString); }

    static std::string SerializeSubjectType(SubjectType subject);
    // None for a text that names no subject.
    static SubjectType DeserializeSubjectType(std::string_view text);
};

}

template <> struct Describe<Model::Answer> {
    static constexpr FieldList fields{Member<&Model::Answer::Text>, Member<&Model::Answer::Correct>};
};

template <> struct Describe<Model::Question> {
    using Question = Model::Question;
    static constexpr std::string_view table = "questions";
    static constexpr FieldList fields{
        Member<&Question::Reference>,  Field{"clue", &Question::Text},      Field{"subject", &Question::SubjectString},
        Member<&Question::Seen>,       Member<&Question::StartingQuestion>, Member<&Question::PackReference>,
        Member<&Question::Locale>,     Member<&Question::Inactive>,         Member<&Question::AccurateDifficulty>,
        Member<&Question::Difficulty>, Member<&Question::Answers>,
    };
};

template <> struct Names<Model::Question::SubjectType> {
    using Subject = Model::Question::SubjectType;
    static constexpr std::pair<Subject, std::string_view> entries[]{
        {Subject::None, "None"},
        {Subject::Lifestyle, "Lifestyle"},
        {Subject::Entertainment, "Entertainment"},
        {Subject::Language, "Language"},
        {Subject::Science, "Science"},
        {Subject::SportsAndHobbies, "SportsAndHobbies"},
        {Subject::ArtsAndLiterature, "ArtsAndLiterature"},
        {Subject::Geography, "Geography"},
        {Subject::History, "History"},
    };
};
