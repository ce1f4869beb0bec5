// A goal that switches something on or off: a room opens, a power-up draws attention to itself.
#pragma once
#include "data/refdata/ReferenceStore.h"

namespace Model {

// One row of reference data: Type says what is counted, Requirement how much of it is asked for.
// The row holds only the goal; a player's progress towards it has no place here.
struct DynamicCriteria {
    // Values follow from position, from None at 0 to LogInTimes at 20. Put a new kind at the end,
    // as one in the middle would shift the numbers of those after it, and add it to the Names
    // table below as well.
    enum class FulfillmentType : std::int32_t {
        None,
        TimeSinceStartedSeconds,
        WinHUSNormalizedSoftCurrency,
        WinSoftCurrency,
        SpendHardCurrency,
        AnswerQuestions,
        AnswerQuestionsHUS,
        CompleteQuestionTier,
        CompleteQuestionTierHUS,
        FinishGame,
        FinishGameHUS,
        WinGame,
        WinHUS,
        HighestAvailableExpertStarInCurrentGame,
        ReachGiftboxTier,
        ReachLastQuestion,
        QuestionsCompletedSincePowerUpNudge,
        QuestionTimeSinceStartedSeconds,
        OpponentsBeat,
        PowerUpsUsedInASingleQuestion,
        LogInTimes
    };

    std::string Reference;
    FulfillmentType Type = FulfillmentType::None; // what counts as progress
    // The unit depends on Type: seconds for the kinds that measure time, a count for a kind such
    // as LogInTimes.
    int Requirement = 0;
    // Off unless the data says otherwise, so a row that leaves this out is not enabled.
    bool Enabled = false;
};

}

// Pairs each enumerator with its text. The table is written by hand and the compiler does not
// compare it with the enum, so a kind missing here would go unnoticed when building.
template <> struct Names<Model::DynamicCriteria::FulfillmentType> {
    using FulfillmentType = Model::DynamicCriteria::FulfillmentType;
    static constexpr std::pair<FulfillmentType, std::string_view> entries[]{
        {FulfillmentType::None, "None"},
        {FulfillmentType::TimeSinceStartedSeconds, "TimeSinceStartedSeconds"},
        {FulfillmentType::WinHUSNormalizedSoftCurrency, "WinHUSNormalizedSoftCurrency"},
        {FulfillmentType::WinSoftCurrency, "WinSoftCurrency"},
        {FulfillmentType::SpendHardCurrency, "SpendHardCurrency"},
        {FulfillmentType::AnswerQuestions, "AnswerQuestions"},
        {FulfillmentType::AnswerQuestionsHUS, "AnswerQuestionsHUS"},
        {FulfillmentType::CompleteQuestionTier, "CompleteQuestionTier"},
        {FulfillmentType::CompleteQuestionTierHUS, "CompleteQuestionTierHUS"},
        {FulfillmentType::FinishGame, "FinishGame"},
        {FulfillmentType::FinishGameHUS, "FinishGameHUS"},
        {FulfillmentType::WinGame, "WinGame"},
        {FulfillmentType::WinHUS, "WinHUS"},
        {FulfillmentType::HighestAvailableExpertStarInCurrentGame, "HighestAvailableExpertStarInCurrentGame"},
        {FulfillmentType::ReachGiftboxTier, "ReachGiftboxTier"},
        {FulfillmentType::ReachLastQuestion, "ReachLastQuestion"},
        {FulfillmentType::QuestionsCompletedSincePowerUpNudge, "QuestionsCompletedSincePowerUpNudge"},
        {FulfillmentType::QuestionTimeSinceStartedSeconds, "QuestionTimeSinceStartedSeconds"},
        {FulfillmentType::OpponentsBeat, "OpponentsBeat"},
        {FulfillmentType::PowerUpsUsedInASingleQuestion, "PowerUpsUsedInASingleQuestion"},
        {FulfillmentType::LogInTimes, "LogInTimes"},
    };
};

// Lists the members that make up a row. A member added to the struct but not to this list is not
// part of the description.
template <> struct Describe<Model::DynamicCriteria> {
    static constexpr std::string_view name = "DynamicCriteria";
    static constexpr FieldList fields{
        Member<&Model::DynamicCriteria::Reference>,
        Member<&Model::DynamicCriteria::Type>,
        Member<&Model::DynamicCriteria::Requirement>,
        Member<&Model::DynamicCriteria::Enabled>,
    };
};

// A type of its own rather than an alias, so other headers can declare it by name without
// including this one.
struct DynamicCriteriaStore : ReferenceStore<Model::DynamicCriteria> {};
