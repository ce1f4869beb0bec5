// Something to be proud of, in several tiers with a reward each.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {

// What reaching one tier gives. More than one entry may carry the same TierIndex; RewardsForTier
// joins them.
struct AchievementReward {
    std::vector<ItemAmountWithData> ItemAmounts;
    int TierIndex = 0; // from 0
};

struct Achievement {
    // The values are numbered by position from 0, so an entry put in the middle shifts those after
    // it. A new one also needs its line in Names below.
    enum class Action : std::int32_t {
        None,
        FinishGame,
        DayStreak,
        WinCoins,
        CompleteQuestionTier,
        EarnGiftbox,
        OpenBronzeBox,
        OpenSilverBox,
        OpenGoldBox,
        UnlockStage,
        ReceiveExpert,
        UpgradeExpert,
        UseLifeline,
        UseExpert,
        AnswerCorrect
    };
    // Tells adding to progress from setting it. AddProgress suits counts such as finished games,
    // SetProgress a height such as the rung reached.
    enum class ActionConsequences : std::int32_t { None, AddProgress, SetProgress };

    std::string Reference;
    // A translation key, not the text itself; Name() looks it up.
    std::string NameReference;
    std::string DescriptionReference;
    bool Visible = false;
    // AllEnabledAndVisible needs this and Visible to be true; either one alone keeps the row out.
    bool Enabled = false;
    Action ActionRequired = Action::None;
    // Indexed by tier, alongside ProgressRequiredForTier. It may be shorter; a tier beyond its end
    // gets the numeric description.
    std::vector<std::string> RequiredActionParameterByTier; // such as the stage to unlock; empty: any
    ActionConsequences ActionConsequence = ActionConsequences::None;
    // May differ from the size of ProgressRequiredForTier; LastTier goes by the smaller.
    int NumTiers = 0;
    // The target of each tier, indexed from 0. GetFormattedDescription reads it with at(), so a
    // tier past the end throws unless the tier names a stage.
    std::vector<int> ProgressRequiredForTier;
    bool ShowProgressBar = false;
    std::vector<AchievementReward> Rewards;
    bool ResetProgressOnReachNewTier = false;
    bool GrantProgressRetroactively = false;

    std::string Name() const;
    // Takes an index from 0 to LastTier(). A stage that can't be found is written as "#N/A".
    std::string GetFormattedDescription(int tierIndex) const;
    // Its index; -1 for a row without tiers.
    int LastTier() const;
    // Empty when no entry has this tier, including for a tier out of range.
    std::vector<ItemAmountWithData> RewardsForTier(int tier) const;
};

}

template <> struct Names<Model::Achievement::Action> {
    using Action = Model::Achievement::Action;
    // Pairs each value with its text. The enum and this table are kept in step by hand, as nothing
    // here checks that an added value has an entry.
    static constexpr std::pair<Action, std::string_view> entries[]{
        {Action::None, "None"},
        {Action::FinishGame, "FinishGame"},
        {Action::DayStreak, "DayStreak"},
        {Action::WinCoins, "WinCoins"},
        {Action::CompleteQuestionTier, "CompleteQuestionTier"},
        {Action::EarnGiftbox, "EarnGiftbox"},
        {Action::OpenBronzeBox, "OpenBronzeBox"},
        {Action::OpenSilverBox, "OpenSilverBox"},
        {Action::OpenGoldBox, "OpenGoldBox"},
        {Action::UnlockStage, "UnlockStage"},
        {Action::ReceiveExpert, "ReceiveExpert"},
        {Action::UpgradeExpert, "UpgradeExpert"},
        {Action::UseLifeline, "UseLifeline"},
        {Action::UseExpert, "UseExpert"},
        {Action::AnswerCorrect, "AnswerCorrect"},
    };
};

template <> struct Names<Model::Achievement::ActionConsequences> {
    using ActionConsequences = Model::Achievement::ActionConsequences;
    // As with the table above, a new consequence needs a line here as well.
    static constexpr std::pair<ActionConsequences, std::string_view> entries[]{
        {ActionConsequences::None, "None"},
        {ActionConsequences::AddProgress, "AddProgress"},
        {ActionConsequences::SetProgress, "SetProgress"},
    };
};

template <> struct Describe<Model::AchievementReward> {
    static constexpr std::string_view name = "AchievementReward";
    // Lists the members by pointer, so a renamed or removed member fails to compile here, while an
    // added one stays undescribed until it is listed.
    static constexpr FieldList fields{
        Member<&Model::AchievementReward::ItemAmounts>,
        Member<&Model::AchievementReward::TierIndex>,
    };
};

template <> struct Describe<Model::Achievement> {
    static constexpr std::string_view name = "Achievement";
    // NameReference is given the explicit name "name", while DescriptionReference takes the name
    // that Member supplies. Both are tied to Translation rows through To.
    static constexpr FieldList fields{
        Member<&Model::Achievement::Reference>,
        Field{"name", &Model::Achievement::NameReference, To<Model::Translation>},
        Member<&Model::Achievement::DescriptionReference, To<Model::Translation>>,
        Member<&Model::Achievement::Visible>,
        Member<&Model::Achievement::Enabled>,
        Member<&Model::Achievement::ActionRequired>,
        Member<&Model::Achievement::RequiredActionParameterByTier>,
        Member<&Model::Achievement::ActionConsequence>,
        Member<&Model::Achievement::NumTiers>,
        Member<&Model::Achievement::ProgressRequiredForTier>,
        Member<&Model::Achievement::ShowProgressBar>,
        Member<&Model::Achievement::Rewards>,
        Member<&Model::Achievement::ResetProgressOnReachNewTier>,
        Member<&Model::Achievement::GrantProgressRetroactively>,
    };
};

struct AchievementStore : ReferenceStore<Model::Achievement> {
    // For when one achievement per action is enough: where several rows share an action, just one
    // is returned.
    static Row GetByActionType(Model::Achievement::Action action);
    // The filter comes on top of the enabled, visible and tier conditions and can't relax them.
    static std::vector<Row> AllEnabledAndVisible(std::function<bool(Model::Achievement const&)> const& holds = {});
    // Covers disabled and hidden rows too, since it applies no filter.
    static std::vector<std::string> AllReferences();
};
