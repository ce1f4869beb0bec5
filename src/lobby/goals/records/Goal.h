// A timed task, such as so many right answers.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "rewards/records/ItemAmountWithData.h"

class PlayerStats;

namespace Model {
class User;

struct Goal {
    // Order matters: Goal.cpp derives a rarity from the distance to UseExpert, so the five rarity
    // types must directly follow it, from common to legendary. An entry put among them would shift
    // the rarities.
    enum class FulfillmentType : std::int32_t {
        None,
        UseLifelines,
        CorrectAnswers,
        WinCoins,
        WinGiftboxes,
        WinBronzeBox,
        WinSilverBox,
        WinGoldBox,
        OpenGiftboxes,
        OpenBronzeBox,
        OpenSilverBox,
        OpenGoldBox,
        // Any rarity counts for this one; owned experts of all rarities scale its requirement.
        UseExpert,
        UseCommonExpert,
        UseUncommonExpert,
        UseRareExpert,
        UseEpicExpert,
        UseLegendaryExpert,
        CompleteQuestionTier,
        FinishGame,
        PlayGamesOnStage,
        UpgradeExpert,
        TopPrizeWin,
        TopPrizeWinStreak,
        CheckIn,
        WatchRewardedAd,
        HardCurrencyBetCount,
        ManualTrigger
    };
    // Separate from FulfillmentType, although many names are alike, and the numbers differ. Only
    // Lifelines, CorrectAnswers, WinCoins and UseExpert change the requirement; the others use it
    // as it stands.
    enum class GoalCategory : std::int32_t {
        None,
        Lifelines,
        CorrectAnswers,
        WinCoins,
        UseLifelines,
        WinGiftBoxes,
        OpenGiftBoxes,
        UseExpert,
        CompleteQuestionTier,
        FinishGame,
        UpgradeExpert,
        TopPrizeWin,
        CheckIn,
        WatchRewardedAd,
        ManualTrigger,
        HardCurrencyBet
    };

    std::string Reference;
    std::string NameReference;
    std::string DescriptionReference;
    FulfillmentType Type = FulfillmentType::None; // what counts
    GoalCategory Category = GoalCategory::None;   // how the requirement follows the player's progress
    // The base figure, not always the final target. GetUserDependantProgressRequirement may add to
    // it, multiply it or cap it, depending on Category.
    int Requirement = 0;
    // As stated in the data. What the player gets may differ, see RewardsReplacedByAltIfNeeded.
    std::vector<ItemAmountWithData> Rewards; // the first one is shown
    int CooldownHours = 0;
    int MetaGoalPoints = 0;
    // The lowest level at which the goal may be given, that level included.
    int LevelRequirement = 0;
    int Difficulty = 0;
    // A disabled goal is applicable to nobody, whatever the level.
    bool Enabled = false;
    int Priority = 0; // the highest first

    std::string Name() const;
    std::string Description() const;
    bool IsRetentionGoal() const;

    // Taken after replacement, so it may be an alternative to the first stated reward. Empty when
    // the goal has no rewards.
    std::optional<ItemAmountWithData> FirstReward() const;
    // Can be longer than Rewards, since one stated entry may turn into a part that is taken and a
    // replacement. It depends on the battle pass at the time of the call, so a kept result can go
    // stale.
    std::vector<ItemAmountWithData> RewardsReplacedByAltIfNeeded() const;
    // Also true for a goal that has no battle pass points among its rewards.
    bool CanRewardBattlePassPoint() const;

    // Whether this player may be given it.
    bool IsApplicableToUserEventually(User const& user) const;
    // Asks for at least one owned expert of the rarity the type names. Without one the player
    // could make no progress.
    bool ExpertRarityGoalIsApplicable() const;
    // Static because the answer depends on settings and the player's spending, not on the goal.
    static bool RewardedAdGoalIsApplicable();

    // Gives the target for this player. stageReference and the duration in days matter only to the
    // WinCoins category, and stats to that one and CorrectAnswers.
    int GetUserDependantProgressRequirement(User const& user, PlayerStats const& stats,
                                            std::string const& stageReference,
                                            float goalPoolRefreshDurationInDays) const;
    // Works on Type as well as Category: a goal in the UseExpert category whose type names no
    // expert use keeps its plain requirement.
    int GetUserDependantProgressRequirementForUseExpertGoal() const;
};

}

template <> struct Names<Model::Goal::FulfillmentType> {
    using FulfillmentType = Model::Goal::FulfillmentType;
    // Each value is paired with its text, so the order of the lines is free, unlike that of the
    // enum. A new value needs an entry here by hand.
    static constexpr std::pair<FulfillmentType, std::string_view> entries[]{
        {FulfillmentType::None, "None"},
        {FulfillmentType::UseLifelines, "UseLifelines"},
        {FulfillmentType::CorrectAnswers, "CorrectAnswers"},
        {FulfillmentType::WinCoins, "WinCoins"},
        {FulfillmentType::WinGiftboxes, "WinGiftboxes"},
        {FulfillmentType::WinBronzeBox, "WinBronzeBox"},
        {FulfillmentType::WinSilverBox, "WinSilverBox"},
        {FulfillmentType::WinGoldBox, "WinGoldBox"},
        {FulfillmentType::OpenGiftboxes, "OpenGiftboxes"},
        {FulfillmentType::OpenBronzeBox, "OpenBronzeBox"},
        {FulfillmentType::OpenSilverBox, "OpenSilverBox"},
        {FulfillmentType::OpenGoldBox, "OpenGoldBox"},
        {FulfillmentType::UseExpert, "UseExpert"},
        {FulfillmentType::UseCommonExpert, "UseCommonExpert"},
        {FulfillmentType::UseUncommonExpert, "UseUncommonExpert"},
        {FulfillmentType::UseRareExpert, "UseRareExpert"},
        {FulfillmentType::UseEpicExpert, "UseEpicExpert"},
        {FulfillmentType::UseLegendaryExpert, "UseLegendaryExpert"},
        {FulfillmentType::CompleteQuestionTier, "CompleteQuestionTier"},
        {FulfillmentType::FinishGame, "FinishGame"},
        {FulfillmentType::PlayGamesOnStage, "PlayGamesOnStage"},
        {FulfillmentType::UpgradeExpert, "UpgradeExpert"},
        {FulfillmentType::TopPrizeWin, "TopPrizeWin"},
        {FulfillmentType::TopPrizeWinStreak, "TopPrizeWinStreak"},
        {FulfillmentType::CheckIn, "CheckIn"},
        {FulfillmentType::WatchRewardedAd, "WatchRewardedAd"},
        {FulfillmentType::HardCurrencyBetCount, "HardCurrencyBetCount"},
        {FulfillmentType::ManualTrigger, "ManualTrigger"},
    };
};

template <> struct Names<Model::Goal::GoalCategory> {
    using GoalCategory = Model::Goal::GoalCategory;
    // Spelled as in the enum, including WinGiftBoxes with a capital B, where FulfillmentType has
    // WinGiftboxes. The two must not be mixed up in data.
    static constexpr std::pair<GoalCategory, std::string_view> entries[]{
        {GoalCategory::None, "None"},
        {GoalCategory::Lifelines, "Lifelines"},
        {GoalCategory::CorrectAnswers, "CorrectAnswers"},
        {GoalCategory::WinCoins, "WinCoins"},
        {GoalCategory::UseLifelines, "UseLifelines"},
        {GoalCategory::WinGiftBoxes, "WinGiftBoxes"},
        {GoalCategory::OpenGiftBoxes, "OpenGiftBoxes"},
        {GoalCategory::UseExpert, "UseExpert"},
        {GoalCategory::CompleteQuestionTier, "CompleteQuestionTier"},
        {GoalCategory::FinishGame, "FinishGame"},
        {GoalCategory::UpgradeExpert, "UpgradeExpert"},
        {GoalCategory::TopPrizeWin, "TopPrizeWin"},
        {GoalCategory::CheckIn, "CheckIn"},
        {GoalCategory::WatchRewardedAd, "WatchRewardedAd"},
        {GoalCategory::ManualTrigger, "ManualTrigger"},
        {GoalCategory::HardCurrencyBet, "HardCurrencyBet"},
    };
};

template <> struct Describe<Model::Goal> {
    static constexpr std::string_view name = "Goal";
    // The two translation keys are given the names "name" and "description" in place of their
    // member names; To ties them to Translation rows.
    static constexpr FieldList fields{
        Member<&Model::Goal::Reference>,
        Field{"name", &Model::Goal::NameReference, To<Model::Translation>},
        Field{"description", &Model::Goal::DescriptionReference, To<Model::Translation>},
        Member<&Model::Goal::Type>,
        Member<&Model::Goal::Category>,
        Member<&Model::Goal::Requirement>,
        Member<&Model::Goal::Rewards>,
        Member<&Model::Goal::CooldownHours>,
        Member<&Model::Goal::MetaGoalPoints>,
        Member<&Model::Goal::LevelRequirement>,
        Member<&Model::Goal::Difficulty>,
        Member<&Model::Goal::Enabled>,
        Member<&Model::Goal::Priority>,
    };
};

// Needs no queries of its own; rows are looked up by reference through the base.
struct GoalStore : ReferenceStore<Model::Goal> {};
