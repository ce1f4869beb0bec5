/*
 * Answers questions about achievement rows: their texts, their last usable tier, the rewards of a
 * tier, and which rows match an action or may be shown. Tiers count from 0 throughout, and the
 * per-tier lists are read by that index.
 */
#include "lobby/goals/records/Achievement.h"

#include "lobby/stages/records/Stage.h"
#include "services/language/records/Translation.h"
#include "ui/format/TextFormatter.h"

using Model::Achievement;

std::string Achievement::Name() const { return TranslationStore::GetText(NameReference); }

std::string Achievement::GetFormattedDescription(int tierIndex) const {
    // A negative index becomes a huge unsigned number, so it fails the range test below and at()
    // throws instead of reading out of bounds.
    auto const tier = static_cast<std::size_t>(tierIndex);
    // The text is filled with a number unless the action is UnlockStage and a stage is given for
    // this tier; then it is filled with that stage's name.
    if (ActionRequired != Action::UnlockStage || tier >= RequiredActionParameterByTier.size())
        return TranslationStore::Format(DescriptionReference,
                                        {TextFormatter::Commas(ProgressRequiredForTier.at(tier))});
    auto const stage = StageStore::Get(RequiredActionParameterByTier[tier]);
    return TranslationStore::Format(DescriptionReference,
                                    {stage ? TranslationStore::GetText(stage->NameReference) : "#N/A"});
}

// The shorter of the two counts wins, so the index fits the requirement list: NumTiers 5 with 3
// requirements gives 2, and an empty list gives -1.
int Achievement::LastTier() const { return std::min(NumTiers, static_cast<int>(ProgressRequiredForTier.size())) - 1; }

std::vector<Model::ItemAmountWithData> Achievement::RewardsForTier(int tier) const {
    std::vector<ItemAmountWithData> items;
    // Goes through all entries, so several for the same tier are joined in their listed order.
    for (auto const& reward : Rewards)
        if (reward.TierIndex == tier) items.insert(items.end(), reward.ItemAmounts.begin(), reward.ItemAmounts.end());
    return items;
}

// Callers must test the row before use, as there may be no achievement with this action.
AchievementStore::Row AchievementStore::GetByActionType(Achievement::Action action) {
    return Find([&](Achievement const& each) { return each.ActionRequired == action; });
}

std::vector<AchievementStore::Row>
AchievementStore::AllEnabledAndVisible(std::function<bool(Achievement const&)> const& holds) {
    // One without tiers has no target to show.
    return All([&](Achievement const& each) {
        // An empty holds lets every row pass that meets the other conditions.
        return each.Enabled && each.Visible && each.LastTier() >= 0 && (!holds || holds(each));
    });
}

std::vector<std::string> AchievementStore::AllReferences() {
    std::vector<std::string> references;
    for (auto const& each : All()) references.push_back(each->Reference);
    return references;
}
