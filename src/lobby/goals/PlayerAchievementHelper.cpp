/*
 * Translates what happens in the game into actions of the achievement store, and pays out the
 * rewards of reached tiers. Reports of opened boxes carry an amount to count, while those of
 * experts, upgrades and logins carry the total so far. Past events are caught up per achievement,
 * and the store notes in the record that this was done. A claim asks the store for the lowest
 * unpaid tier, grants it and marks it, in that order.
 */
#include "lobby/goals/PlayerAchievementHelper.h"

#include "app/Quizora.h"
#include "data/local/Transaction.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/goals/OpenedBoxes.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/stages/records/Stage.h"
#include "player/PlayerStats.h"
#include "player/PlayerStreaksProgress.h"
#include "player/User.h"

namespace PlayerAchievementHelper {
namespace {

using Action = Model::Achievement::Action;
using PlayerAchievementStore::RecordAction;

int CollectedExperts() { return PlayerStats::GetUserInstance()->TotalCollectedExperts(); }

std::vector<StageStore::Row> StagesUpToLevel(int level) {
    return StageStore::All([&](Model::Stage const& stage) { return stage.UnlockLevel <= level; });
}

// Each call names the one achievement and passes true for retroactive, so the store notes the
// grant even when the amount changes nothing. An achievement with an action other than these three
// gets no progress here.
void CatchUp(Model::Achievement const& achievement, int level) {
    auto const record = [&](int amount, std::string const& parameter = "") {
        RecordAction(achievement.ActionRequired, amount, parameter, achievement.Reference, true);
    };
    if (achievement.ActionRequired == Action::UpgradeExpert) record(PlayerExpertStore::NumUpgradesMade());
    if (achievement.ActionRequired == Action::ReceiveExpert) record(CollectedExperts());
    if (achievement.ActionRequired == Action::UnlockStage)
        for (auto const& stage : StagesUpToLevel(level)) record(1, stage->Reference);
}

}

// A reference without a row passes, which lets the store complete the flags of the tutorial too.
bool EligibleFor(std::string const& reference) {
    auto const achievement = AchievementStore::Get(reference);
    return !achievement || achievement->Enabled;
}

void RecordGiftBoxOpening(GiftBoxRewards const& boxes) {
    OpenedBoxes const opened(boxes);
    if (opened.Bronze > 0) RecordAction(Action::OpenBronzeBox, opened.Bronze);
    if (opened.Silver > 0) RecordAction(Action::OpenSilverBox, opened.Silver);
    if (opened.Gold > 0) RecordAction(Action::OpenGoldBox, opened.Gold);
}

void RecordLevelUp(int newLevel) {
    for (auto const& achievement : AchievementStore::All()) {
        if (achievement->ActionRequired != Action::UnlockStage) continue;
        // One that names its stages takes each only once; one that just counts must not hear of an old stage again.
        bool const namesStages = !achievement->RequiredActionParameterByTier.empty();
        // At new level 5 an achievement that names stages is offered those of levels up to 5,
        // since the tier that wants an older one may only now be current; one that counts gets
        // those of level 5 alone.
        for (auto const& stage : StagesUpToLevel(newLevel))
            if (namesStages || stage->UnlockLevel == newLevel)
                RecordAction(Action::UnlockStage, 1, stage->Reference, achievement->Reference);
    }
}

void RecordItemsGranted() { RecordAction(Action::ReceiveExpert, CollectedExperts()); }
void RecordUpgradeExpert() { RecordAction(Action::UpgradeExpert, PlayerExpertStore::NumUpgradesMade()); }
void RecordLogin() { RecordAction(Action::DayStreak, PlayerStreaksProgress::Instance()->CurrentLoginStreak); }

void GrantRetroactiveProgress(Model::User const& user) {
    for (auto const& achievement : AchievementStore::All())
        if (achievement->Enabled && achievement->GrantProgressRetroactively &&
            !PlayerAchievementStore::HasRetroactiveProgressBeenGranted(achievement->Reference))
            CatchUp(*achievement, user.Level);
}

std::optional<GrantedRewards> ClaimAndGrantNextClaimableRewards(std::string const& reference) {
    auto const tier = PlayerAchievementStore::GetLowestClaimableRewardTierIndex(reference);
    if (!tier) return std::nullopt;

    Com::Tarv::Sqlite::Transaction transaction;
    std::optional<GrantedRewards> granted;
    if (auto const rewards = AchievementStore::Get(reference)->RewardsForTier(*tier); !rewards.empty()) {
        TransactionData data("achievement_reward_receive", reference, EventData().SetRank(*tier + 1));
        granted = Quizora::User->Grant(Model::ItemsToGrant(rewards), data);
    }
    // Also done for a tier without rewards, which would otherwise stay the lowest unclaimed and
    // hold back those above it. The commit follows, so that the grant and the mark are stored
    // together.
    PlayerAchievementStore::MarkTierRewardClaimed(reference, *tier);
    transaction.Commit();
    return granted;
}

}
