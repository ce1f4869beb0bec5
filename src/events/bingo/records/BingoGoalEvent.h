// Bingo: a square of goals; a full row, column or diagonal is a bingo, and enough of them finish the card.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "rewards/records/ItemAmountWithData.h"

#include <cstdint>

namespace Model {

// A card holds only the references of its goals; what they ask for and pay is in BingoGoals.
struct BingoCards {
    int CardNumber = 0; // lower ones are played first
    // Paid for the card as a whole, apart from the rewards of its goals.
    ItemAmountWithData Reward;
    int MetaGoalRequirement = 0; // bingos that finish the card
    // Must not be 0 when a location is asked for, since the index is divided by it. The grid on
    // the screen takes it as its number of columns.
    int RowLength = 0;
    std::vector<std::string> CardGridReference; // row by row

    // "B3" is the third goal of the second row.
    std::string ConvertGoalToLocationInGrid(std::string_view goalReference) const;
};

struct BingoGoalEvent {
    std::string Reference;
    std::string DynamicEventReference;
    // The lookups below go by the list itself and don't read this count.
    int NumOfCards = 0;
    // Shares its name with its type, so inside this struct the type has to be written
    // Model::BingoCards.
    std::vector<Model::BingoCards> BingoCards;

    // None when there is no such card, or no next one.
    Model::BingoCards const* GetEventFirstBingoCard() const;
    // Points into the list, so the result holds only while the event lives and its list isn't
    // changed. The same goes for the other two lookups.
    Model::BingoCards const* GetNextBingoCard(int currentCardNumber) const;
    // Wants the exact number, where GetNextBingoCard takes the nearest one above it.
    Model::BingoCards const* GetBingoCard(int cardNumber) const;
};

// A goal that a card's grid names by its Reference. The tile on the screen takes its texts, type
// and reward from here.
struct BingoGoals {
    enum class BingoGoalTypes : std::int32_t {
        None,
        FinishGame,
        WinCoins,
        WinSilverBox, // or a better one
        OpenGiftboxes,
        UseExpert,
        UseLifelines,
        CorrectAnswers,
        HardCurrencyBetCount,
        // The tile of such a goal has a button for the ad in place of the progress bar.
        WatchAd,
        ReachQuestionTier,
        TopPrizeWin,
        TopPrizeWinStreak
    };

    std::string Reference;
    BingoGoalTypes GoalType = BingoGoalTypes::None;
    // A translation key, not the text itself; the tile looks it up whenever the name is asked for.
    std::string GoalNameReference;
    std::string GoalDescriptionReference; // {0} is the requirement
    std::string RequiredObject;           // of ReachQuestionTier: the tier
    int CompletionRequirement = 0;        // of coins: what so many matches on the highest stage pay
    ItemAmountWithData Reward;
};

}

// A new goal type needs an entry here too. The array takes its size from the list, so the compiler
// won't notice a missing one.
template <> struct Names<Model::BingoGoals::BingoGoalTypes> {
    using BingoGoalTypes = Model::BingoGoals::BingoGoalTypes;
    static constexpr std::pair<BingoGoalTypes, std::string_view> entries[]{
        {BingoGoalTypes::None, "None"},
        {BingoGoalTypes::FinishGame, "FinishGame"},
        {BingoGoalTypes::WinCoins, "WinCoins"},
        {BingoGoalTypes::WinSilverBox, "WinSilverBox"},
        {BingoGoalTypes::OpenGiftboxes, "OpenGiftboxes"},
        {BingoGoalTypes::UseExpert, "UseExpert"},
        {BingoGoalTypes::UseLifelines, "UseLifelines"},
        {BingoGoalTypes::CorrectAnswers, "CorrectAnswers"},
        {BingoGoalTypes::HardCurrencyBetCount, "HardCurrencyBetCount"},
        {BingoGoalTypes::WatchAd, "WatchAd"},
        {BingoGoalTypes::ReachQuestionTier, "ReachQuestionTier"},
        {BingoGoalTypes::TopPrizeWin, "TopPrizeWin"},
        {BingoGoalTypes::TopPrizeWinStreak, "TopPrizeWinStreak"},
    };
};

template <> struct Describe<Model::BingoCards> {
    static constexpr std::string_view name = "BingoCards";
    // The grid is given its name, card_grid, by hand, and To ties its strings to BingoGoals.
    static constexpr FieldList fields{
        Member<&Model::BingoCards::CardNumber>,
        Member<&Model::BingoCards::Reward>,
        Member<&Model::BingoCards::MetaGoalRequirement>,
        Member<&Model::BingoCards::RowLength>,
        Field{"card_grid", &Model::BingoCards::CardGridReference, To<Model::BingoGoals>},
    };
};

template <> struct Describe<Model::BingoGoalEvent> {
    static constexpr std::string_view name = "BingoGoalEvent";
    static constexpr FieldList fields{
        Member<&Model::BingoGoalEvent::Reference>,
        Field{"dynamic_event", &Model::BingoGoalEvent::DynamicEventReference, To<Model::DynamicEvent>},
        Member<&Model::BingoGoalEvent::NumOfCards>,
        Member<&Model::BingoGoalEvent::BingoCards>,
    };
};

template <> struct Describe<Model::BingoGoals> {
    static constexpr std::string_view name = "BingoGoals";
    // Both texts are tied to Translation, as they hold keys.
    static constexpr FieldList fields{
        Member<&Model::BingoGoals::Reference>,
        Member<&Model::BingoGoals::GoalType>,
        Field{"goal_name", &Model::BingoGoals::GoalNameReference, To<Model::Translation>},
        Field{"goal_description", &Model::BingoGoals::GoalDescriptionReference, To<Model::Translation>},
        Member<&Model::BingoGoals::RequiredObject>,
        Member<&Model::BingoGoals::CompletionRequirement>,
        Member<&Model::BingoGoals::Reward>,
    };
};

// The stores have types of their own, through which other code names their rows, as GoalTile does
// with BingoGoalsStore::Row.
struct BingoGoalEventStore : ReferenceStore<Model::BingoGoalEvent> {};
struct BingoGoalsStore : ReferenceStore<Model::BingoGoals> {};
