// A pack of questions as a writer makes it: one JSON object, shipped with the game or downloaded later.
#pragma once
#include "match/questions/records/Question.h"

namespace Factory {

struct Question {
    std::string Reference;
    std::string Text;
    std::string Subject;
    bool Inactive = false;
    std::string Grade; // the difficulty as a text
    int Order = 0;     // the measured difficulty
    std::vector<Model::Answer> Answers;
};

struct Category {
    std::vector<Question> Questions;
};

struct Pack {
    std::string Reference;
    std::string Url; // where the whole pack can be fetched
    std::string Locale;
    int Id = 0;
    int ActiveVersion = 0;
    bool Global = false; // for every match; else only for the event that asks for this pack
    std::vector<Category> Categories;
};

}

template <> struct Describe<Factory::Question> {
    using Question = Factory::Question;
    static constexpr FieldList fields{
        Member<&Question::Reference>, Member<&Question::Text>,  Member<&Question::Subject>, Member<&Question::Inactive>,
        Member<&Question::Grade>,     Member<&Question::Order>, Member<&Question::Answers>,
    };
};

template <> struct Describe<Factory::Category> {
    static constexpr FieldList fields{Member<&Factory::Category::Questions>};
};

template <> struct Describe<Factory::Pack> {
    using Pack = Factory::Pack;
    static constexpr std::string_view table = "question_packs";
    static constexpr FieldList fields{
        Member<&Pack::Reference>,
        Member<&Pack::Url, NotStored>,
        Member<&Pack::Locale>,
        Member<&Pack::Id, NotStored>,
        Member<&Pack::ActiveVersion>,
        Member<&Pack::Global, NotStored>,
        Member<&Pack::Categories, NotStored>,
    };
};
