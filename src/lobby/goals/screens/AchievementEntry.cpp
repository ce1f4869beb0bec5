/*
 * Fills a goal row from an achievement and the player's record of it. One tier is picked first,
 * and target, description, reward and stars all follow from it. The base class then draws the row
 * and calls back into the overrides here, which ask the player's store by reference, so the
 * reference has to be set before anything else.
 */
#include "lobby/goals/screens/AchievementEntry.h"

#include "lobby/goals/PlayerAchievementHelper.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "services/language/LanguageService.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/progress/ProgressBar.h"

template <> struct Describe<AchievementEntry> {
    using Base = GoalEntryBase;
    static constexpr std::string_view name = "AchievementEntry";
    static constexpr FieldList fields{
        Member<&AchievementEntry::stars>,
        Member<&AchievementEntry::earnedStarColor>,
        Member<&AchievementEntry::completedArea>,
        Member<&AchievementEntry::completedAreaDateText>,
    };
};
template struct Registered<AchievementEntry>;

void AchievementEntry::Initialize(Model::Achievement const& achievement) {
    using namespace PlayerAchievementStore;
    reference = achievement.Reference;
    // A tier that waits to be claimed goes before the one in progress, so several finished tiers
    // are claimed one by one, from the lowest up.
    auto const claimable = GetLowestClaimableRewardTierIndex(reference);
    int const tier = claimable.value_or(GetCurTierIndex(reference));
    // at() throws if the tier has no entry, instead of reading past the end.
    int const target = achievement.ProgressRequiredForTier.at(tier);
    auto const rewards = achievement.RewardsForTier(tier);
    bool const completed = GetCompleted();

    // The index equals the number of tiers below it: tier 1 of three shows one earned star out of
    // three places. Completion adds the star of the shown tier itself.
    SetStars(tier + (completed ? 1 : 0), achievement.LastTier() + 1);
    // A claimable tier reports its target as progress, so the bar is exactly full even if the
    // player's count has already run on towards the next tier.
    GoalEntryBase::Initialize({.Name = achievement.Name(),
                               .Description = achievement.GetFormattedDescription(tier),
                               .IconName = NameOf(achievement.ActionRequired),
                               .Reward = rewards.empty() ? std::nullopt : std::optional(rewards.front()),
                               .Progress = claimable ? target : GetProgress(reference),
                               .ProgressRequirement = target,
                               .ProgressLastSeen = GetLastSeenProgress(reference),
                               .ShowRewardSection = !completed,
                               .ShowProgressBar = !completed && achievement.ShowProgressBar});
}

// The tiers that are still to come show as empty places.
void AchievementEntry::SetStars(int earned, int tiers) {
    // Bounded by the stars in the scene; tiers beyond them get no star.
    for (int index = 0; index < std::ssize(stars); ++index) {
        stars[index]->Owner().SetActive(index < tiers);
        if (index < earned) stars[index]->SetTint(earnedStarColor);
    }
}

// Runs the shared state first, then adds the completion date, which is read only once the whole
// achievement is complete and claimed.
void AchievementEntry::UpdateState() {
    GoalEntryBase::UpdateState();
    completedArea->SetActive(GetCompleted());
    if (!GetCompleted()) return;
    DateTime const date = PlayerAchievementStore::GetDateCompleted(reference).ToLocalTime();
    completedAreaDateText->SetText(Services::Language::LanguageService::ShortDate(date));
}

// Unseen progress holds the claim back until UpdateProgress has recorded it as seen.
bool AchievementEntry::GetRewardClaimable() const {
    return PlayerAchievementStore::IsClaimable(reference) && !PlayerAchievementStore::HasUnseenProgress(reference);
}

bool AchievementEntry::GetCompleted() const { return PlayerAchievementStore::IsCompleteAndClaimed(reference); }

std::optional<GrantedRewards> AchievementEntry::ClaimRewards() {
    return PlayerAchievementHelper::ClaimAndGrantNextClaimableRewards(reference);
}

void AchievementEntry::RecordProgressSeen() { PlayerAchievementStore::RecordProgressSeen(reference); }
