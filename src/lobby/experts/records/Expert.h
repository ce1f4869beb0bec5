// A character whom players collect, train and ask for help. Experts belong to a stage, or come for a limited time.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "match/questions/records/Question.h"
#include "rewards/records/Item.h"

namespace Model {
struct ExpertLevelInfo;
struct Stage;

// So many stars in a subject from a level on.
struct ExpertStatInfo {
    int Stars = 0;
    int Level = 0;
    std::string SubjectString; // the name of a Question::SubjectType

    Question::SubjectType Subject() const { return Question::DeserializeSubjectType(SubjectString); }
};

// One layer of a portrait.
struct ColoredSprite {
    std::string Color; // "#rrggbb"
    std::string Sprite;
};

struct Expert {
    std::string Reference; // the expert's card
    std::string NameReference;
    std::string BioReference;
    int CoolDownMinutes = 0;
    std::vector<ExpertStatInfo> StatInfo;
    std::string LevelInfoReference;
    std::string UnlockStageReference;      // empty: for a limited time
    std::vector<ColoredSprite> SpriteInfo; // from the back to the front
    bool Legendary = false;
    int GemValue = 0;

    std::string Name() const;
    std::string Bio() const;
    ItemStore::Row AssociatedItem() const;
    Item::Rarities Rarity() const;
    std::shared_ptr<Stage const> UnlockStage() const;
    bool IsLimitedTimeExpert() const { return !UnlockStage(); }

    std::shared_ptr<ExpertLevelInfo const> LevelInfo() const;
    int MaxLevel() const;
    int GetSubjectStat(Question::SubjectType subject, int level) const;
    int GetMaxSubjectStat(Question::SubjectType subject) const;
    int GetTotalStars(int level) const;
};

// What it takes to reach a level.
struct ExpertStatLevel {
    int SoftCurrencyCost = 0;
    int CardCost = 0;
};

// The levels of experts, one row each; the first costs nothing.
struct ExpertLevelInfo {
    std::string Reference;
    std::vector<ExpertStatLevel> StatLevel;
    int UseNowCost = 0;
};

// The experts who surely know the answer to a question; the reference is the question's.
struct ExpertKnowledge {
    std::string Reference;
    std::vector<std::string> ExpertsReference;

    std::vector<std::shared_ptr<Expert const>> Experts() const;
};

}

template <> struct Describe<Model::ExpertStatInfo> {
    static constexpr std::string_view name = "ExpertStatInfo";
    static constexpr FieldList fields{
        Member<&Model::ExpertStatInfo::Stars>,
        Member<&Model::ExpertStatInfo::Level>,
        Member<&Model::ExpertStatInfo::SubjectString>,
    };
};

template <> struct Describe<Model::ColoredSprite> {
    static constexpr std::string_view name = "ColoredSprite";
    static constexpr FieldList fields{
        Member<&Model::ColoredSprite::Color>,
        Member<&Model::ColoredSprite::Sprite, To<Picture>>,
    };
};

template <> struct Describe<Model::Expert> {
    static constexpr std::string_view name = "Expert";
    static constexpr FieldList fields{
        Member<&Model::Expert::Reference, To<Model::Item>>,
        Field{"name", &Model::Expert::NameReference, To<Model::Translation>},
        Field{"bio", &Model::Expert::BioReference, To<Model::Translation>},
        Member<&Model::Expert::CoolDownMinutes>,
        Member<&Model::Expert::StatInfo>,
        Field{"level_info", &Model::Expert::LevelInfoReference, To<Model::ExpertLevelInfo>},
        Field{"unlock_stage", &Model::Expert::UnlockStageReference, To<Model::Stage>},
        Member<&Model::Expert::SpriteInfo>,
        Member<&Model::Expert::Legendary>,
        Member<&Model::Expert::GemValue>,
    };
};

template <> struct Describe<Model::ExpertStatLevel> {
    static constexpr std::string_view name = "ExpertStatLevel";
    static constexpr FieldList fields{
        Member<&Model::ExpertStatLevel::SoftCurrencyCost>,
        Member<&Model::ExpertStatLevel::CardCost>,
    };
};

template <> struct Describe<Model::ExpertLevelInfo> {
    static constexpr std::string_view name = "ExpertLevelInfo";
    static constexpr FieldList fields{
        Member<&Model::ExpertLevelInfo::Reference>,
        Member<&Model::ExpertLevelInfo::StatLevel>,
        Member<&Model::ExpertLevelInfo::UseNowCost>,
    };
};

template <> struct Describe<Model::ExpertKnowledge> {
    static constexpr std::string_view name = "ExpertKnowledge";
    static constexpr FieldList fields{
        Member<&Model::ExpertKnowledge::Reference>,
        Field{"experts", &Model::ExpertKnowledge::ExpertsReference, To<Model::Expert>},
    };
};

struct ExpertStore : ReferenceStore<Model::Expert> {};
struct ExpertLevelInfoStore : ReferenceStore<Model::ExpertLevelInfo> {};
struct ExpertKnowledgeStore : ReferenceStore<Model::ExpertKnowledge> {};
