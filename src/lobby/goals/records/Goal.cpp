/*
 * Works out what a goal gives, whom it suits and how much it asks for. Rewards are recomputed at
 * each call against what the battle pass can still take. The requirement starts from the row's
 * base figure and is scaled by category, using the player's lifelines, averages or owned experts.
 * The rarity helpers are shared by the applicability test and the requirement, so both count the
 * same experts.
 */
#include "lobby/goals/records/Goal.h"

#include "core/collections/ListExtensions.h"
#include "data/settings/SettingsStore.h"
#include "events/battlepass/BattlePassPoints.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/goals/GoalHelper.h"
#include "lobby/goals/records/GoalPlacement.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/AltRewardHelper.h"
#include "services/language/records/Translation.h"

namespace Model {
namespace {

// None for a goal that asks for no rarity.
std::optional<Item::Rarities> RarityAskedBy(Goal::FulfillmentType type) {
    using Type = Goal::FulfillmentType;
    // A range test, which relies on the five rarity types standing together in the enum, from
    // common to legendary.
    if (type < Type::UseCommonExpert || type > Type::UseLegendaryExpert) return std::nullopt;
    // The distance from UseExpert is the rarity's number: UseCommonExpert is 13 and UseExpert 12,
    // giving 1, and UseLegendaryExpert gives 5. Item::Rarities must be numbered to match.
    return static_cast<Item::Rarities>(static_cast<int>(type) - static_cast<int>(Type::UseExpert));
}

// Without a rarity, all owned experts count.
int OwnedExpertsOf(std::optional<Item::Rarities> rarity) {
    return ListExtensions::CountWhere(PlayerExpertStore::All(),
                                      [&](auto const& expert) { return !rarity || expert->Rarity() == rarity; });
}

}

std::string Goal::Name() const { return TranslationStore::GetText(NameReference); }
std::string Goal::Description() const { return TranslationStore::GetText(DescriptionReference); }

std::optional<ItemAmountWithData> Goal::FirstReward() const {
    auto const rewards = RewardsReplacedByAltIfNeeded();
    return rewards.empty() ? std::nullopt : std::optional(rewards.front());
}

// Crowns that the season's last step no longer takes are made good.
std::vector<ItemAmountWithData> Goal::RewardsReplacedByAltIfNeeded() const {
    std::vector<ItemAmountWithData> rewards;
    for (auto const& stated : Rewards) {
        // Other rewards are replaced one for one by their own rule; the split below is just for
        // points that the battle pass collects.
        if (!BattlePassPoints::AreCollected(stated.ItemReference)) {
            rewards.push_back(stated.ReplaceWithAltIfCannotEarnMore());
            continue;
        }
        // Splits the stated amount: of 10 with 4 takeable, a reward of 4 is kept and a replacement
        // follows. With 10 takeable there is no replacement, and with 0 there is nothing but the
        // replacement.
        int const taken =
            BattlePassPoints::Takeable(stated.ItemReference, stated.Amount(), BattlePassPoints::Source::Goal);
        if (taken > 0) rewards.emplace_back(stated.ItemReference, taken);
        if (taken < stated.Amount()) rewards.push_back(AltRewardHelper::InPlaceOf(stated));
    }
    return rewards;
}

bool Goal::CanRewardBattlePassPoint() const {
    auto const crowns = std::ranges::find(Rewards, ItemStore::BATTLE_PASS_POINT, &ItemAmountWithData::ItemReference);
    // A goal without battle pass points has nothing that could be refused, so it passes.
    if (crowns == Rewards.end()) return true;
    int const amount = crowns->Amount();
    // All or nothing: a goal whose points could be taken only in part does not pass.
    return BattlePassPoints::Takeable(crowns->ItemReference, amount, BattlePassPoints::Source::Goal) >= amount &&
           BattlePassPoints::AreCollected(crowns->ItemReference);
}

bool Goal::IsRetentionGoal() const {
    auto const placement = GoalPlacementStore::DailyGoalPlacement();
    // True only while the retention test is active; otherwise the daily placement is a different
    // one and membership in it says nothing about retention.
    return GoalPlacementStore::DailyGoalIsRetentionGoals() && placement && placement->IsAssociatedWithGoal(*this);
}

bool Goal::IsApplicableToUserEventually(User const& user) const {
    // A player exactly at the required level qualifies.
    if (!Enabled || user.Level < LevelRequirement) return false;
    if (RarityAskedBy(Type)) return ExpertRarityGoalIsApplicable();
    return Type != FulfillmentType::WatchRewardedAd || RewardedAdGoalIsApplicable();
}

bool Goal::ExpertRarityGoalIsApplicable() const {
    // False for types that name no rarity, UseExpert included, so it is meaningful only for the
    // five rarity types.
    return RarityAskedBy(Type) && OwnedExpertsOf(RarityAskedBy(Type)) > 0;
}

bool Goal::RewardedAdGoalIsApplicable() {
    bool const sparesBuyers = GoalPlacementStore::DailyGoalIsRetentionGoals() &&
                              SettingsStore::GetBool(Settings::REWARDED_AD_GOAL_SPEND_RESTRICTED);
    // While buyers are spared, the goal needs a total spent below 1. Otherwise everyone qualifies
    // and the stats are not read.
    return !sparesBuyers || PlayerStats::GetUserInstance()->TotalSpent < 1;
}

int Goal::GetUserDependantProgressRequirement(User const& user, PlayerStats const& stats,
                                              std::string const& stageReference,
                                              float goalPoolRefreshDurationInDays) const {
    // Widened to 64 bits so that the sums and products below can't overflow before Clamped brings
    // them back to int.
    std::int64_t const base = Requirement;
    switch (Category) {
    case GoalCategory::Lifelines:
        // With a base of 3, 4 lifelines and a maximum of 5, the sum of 7 is cut to 5.
        return std::min(Clamped<int>(base + user.LifelineCount()), SettingsStore::GetInt(Settings::LIFELINE_GOAL_MAX));
    case GoalCategory::CorrectAnswers:
        // The average is rounded up first: a base of 3 and an average of 6.2 ask for 3 * 7 = 21.
        return Clamped<int>(base * ToInteger<int>(std::ceil(stats.AverageCorrectQuestions())));
    case GoalCategory::WinCoins:
        // The base is per day here, so 1000 over a refresh of 7 days passes 7000 on to the helper.
        return Utilities::GoalHelper::GetUserDependantProgressRequirementForWinCoinGoal(
            user, ToInteger<int>(static_cast<float>(Requirement) * goalPoolRefreshDurationInDays),
            stats.AverageFinalTierIndex(stageReference));
    case GoalCategory::UseExpert: return GetUserDependantProgressRequirementForUseExpertGoal();
    default: return Requirement;
    }
}

int Goal::GetUserDependantProgressRequirementForUseExpertGoal() const {
    if (Type != FulfillmentType::UseExpert && !RarityAskedBy(Type)) return Requirement;
    // Grows with the experts that could be used: a base of 2 with 3 owned asks for 6. The floor of
    // 1 keeps the base when none is owned, where the product would be 0.
    return Clamped<int>(std::int64_t{Requirement} * std::max(1, OwnedExpertsOf(RarityAskedBy(Type))));
}

}
