/*
 * Loads and unloads the player's stores as one group, and builds what depends on them. A single
 * table drives both directions, and one flag tells whether the whole group is in memory. The usual
 * path is LoadAll, then SetupPlayerDataReliantServices, which makes the user and starts the
 * services that work with him. Reload, FullReload and Wipe are put together from these pieces. The
 * same flag holds back the recovery after a rollback until the last store has loaded.
 */
#include "app/Quizora.h"
#include "app/RollbackRecovery.h"
#include "data/PlayerDataEvents.h"
#include "data/local/Database.h"
#include "data/local/PlayerDataHelper.h"
#include "data/local/UserDataStore.h"
#include "engine/frame/Guard.h"
#include "events/EventService.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/bingo/PlayerBingoGoalEventGoalProgress.h"
#include "events/bingo/PlayerBingoGoalEventProgress.h"
#include "events/capsules/PlayerVedodovurMachineStore.h"
#include "events/collection/PlayerCollectionEventSegmentation.h"
#include "events/criteria/PlayerDynamicCriteriaStore.h"
#include "events/dice/PlayerDiceEvent.h"
#include "events/eventshop/PlayerShopEventStockStore.h"
#include "events/experditions/PlayerExperdition.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/GiftBoxForcedDrawTracker.h"
#include "events/giftboxes/GiftBoxGrind.h"
#include "events/giftboxes/free/FreeGiftboxStreak.h"
#include "events/giftboxes/free/PlayerFreeGiftboxInitialBoxes.h"
#include "events/guests/PlayerExpertEventLeaderboardSupportDataStore.h"
#include "events/leagues/PlayerScorePosts.h"
#include "events/piggybank/PiggyBankPlayerDataStore.h"
#include "events/progress/PlayerEventProgressStore.h"
#include "events/rivals/PlayerRivalEventProgress.h"
#include "events/specialshop/PlayerSpecialShopEvent.h"
#include "events/spinners/PlayerHighlightedSpinner.h"
#include "events/streaks/PlayerGiftboxStreakEventProgress.h"
#include "events/streaks/firststeps/PlayerEarlyEngagementEventProgress.h"
#include "events/streaks/gembash/PlayerGemBashEventProgress.h"
#include "events/tiers/PlayerDynamicEventSegmentation.h"
#include "events/tugofwar/PlayerTugOfWar.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "lobby/cosmetics/EquippedItems.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/goals/PlayerAchievementHelper.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/goals/PlayerGoal.h"
#include "lobby/goals/PlayerMetaGoal.h"
#include "lobby/goals/challenges/PlayerMiniChallengeTracker.h"
#include "lobby/rating/RatingPromptRuleSet.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/stages/PlayerStageDataManager.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/tutorial/FtueEventScheduler.h"
#include "match/bets/PlayerLastSelectedHardCurrencyBetStore.h"
#include "match/questions/PlayerChooseQuestionCategories.h"
#include "match/questions/QuestionStore.h"
#include "match/versus/PvpData.h"
#include "player/PlayerStats.h"
#include "player/PlayerStreaksProgress.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "rewards/tracks/PlayerRewardTrackStore.h"
#include "services/inbox/PlayerInboxReadMessageStore.h"
#include "services/notifications/PlayerNotificationVariantTracker.h"
#include "shop/ads/AdTracker.h"
#include "shop/deals/PlayerHighlightedPurchaseStore.h"
#include "shop/offers/OfferCriteriaHelper.h"
#include "shop/offers/OfferHelper.h"
#include "shop/offers/OfferManager.h"
#include "shop/offers/PlayerOfferStore.h"
#include "shop/offers/stepup/PlayerStepUpOfferStore.h"
#include "shop/producers/PlayerItemProducerStore.h"
#include "shop/stamps/PlayerStampCardStore.h"
#include "shop/store/PlayerFirstPurchaseBonusStore.h"
#include "shop/vip/PlayerVIPTargetedMessagingTracker.h"
#include "shop/vip/PlayerVIPTracker.h"

namespace {

// Plain function pointers, so that the table can be constexpr. Stores that are reached through
// `Instance()` join it by lambdas without captures, which convert to such pointers; their `Load`
// is called without an argument, so `force` is dropped for them. A default argument does not
// survive in a function pointer either, which is why LoadAll has to pass the flag itself.
struct Store {
    void (*Load)(bool force);
    void (*Unload)();
};

// Some loads write rows that others read, so the order is fixed.
constexpr Store stores[]{
    {PlayerAchievementStore::Load, PlayerAchievementStore::Unload},
    {PlayerMetaGoalStore::Load, PlayerMetaGoalStore::Unload},
    {PlayerItemStore::Load, PlayerItemStore::Unload},
    {GiftBoxCellStore::Load, GiftBoxCellStore::Unload},
    {UserDataStore::Load, UserDataStore::Unload},
    {PlayerExpertStore::Load, PlayerExpertStore::Unload},
    {MailboxMessageStore::Load, MailboxMessageStore::Unload},
    {[](bool) { Model::PlayerRewardTrackStore::Instance().Load(); },
     [] { Model::PlayerRewardTrackStore::Instance().Unload(); }},
    {Model::PlayerBattlePassStore::Load, Model::PlayerBattlePassStore::Unload},
    {PlayerGoalStore::Load, PlayerGoalStore::Unload},
    {PlayerStats::Load, PlayerStats::Unload},
    {FeatureManager::Load, FeatureManager::Unload},
    {PlayerOfferStore::Load, PlayerOfferStore::Unload},
    {OfferManager::Load, OfferManager::Unload},
    {PlayerEventProgressStore::Load, PlayerEventProgressStore::Unload},
    {Model::PvpData::Load, Model::PvpData::Unload},
    {PlayerStageDataManager::Load, PlayerStageDataManager::Unload},
    {Utilities::RatingPrompt::RatingPromptRuleSet::Load, Utilities::RatingPrompt::RatingPromptRuleSet::Unload},
    {QuestionStore::Load, QuestionStore::Unload},
    {FtueEventScheduler::Load, FtueEventScheduler::Unload},
    {Model::EquippedItems::Load, Model::EquippedItems::Unload},
    {Model::PlayerNotificationVariantTracker::Load, Model::PlayerNotificationVariantTracker::Unload},
    {Services::Inbox::PlayerInboxReadMessageStore::Load, Services::Inbox::PlayerInboxReadMessageStore::Unload},
    {Model::PlayerRivalEventProgress::Load, Model::PlayerRivalEventProgress::Unload},
    {Model::PlayerScorePosts::Load, Model::PlayerScorePosts::Unload},
    {PlayerTugOfWarStore::Load, PlayerTugOfWarStore::Unload},
    {PlayerShopEventStockStore::Load, PlayerShopEventStockStore::Unload},
    {PlayerSpecialShopEventStore::Load, PlayerSpecialShopEventStore::Unload},
    {PlayerDiceEventStore::Load, PlayerDiceEventStore::Unload},
    {PlayerBingoGoalEventProgressStore::Load, PlayerBingoGoalEventProgressStore::Unload},
    {PlayerBingoGoalEventGoalProgressStore::Load, PlayerBingoGoalEventGoalProgressStore::Unload},
    {PlayerExpertEventLeaderboardSupportDataStore::Load, PlayerExpertEventLeaderboardSupportDataStore::Unload},
    {Model::PiggyBankPlayerDataStore::Load, Model::PiggyBankPlayerDataStore::Unload},
    {PlayerVedodovurMachineStore::Load, PlayerVedodovurMachineStore::Unload},
    {PlayerStreaksProgress::Load, PlayerStreaksProgress::Unload},
    {Model::FreeGiftboxStreak::Load, Model::FreeGiftboxStreak::Unload},
    {Model::CosmeticItemSources::Load, Model::CosmeticItemSources::Unload},
    {Model::GiftBoxForcedDrawTracker::Load, Model::GiftBoxForcedDrawTracker::Unload},
    {Model::PlayerChooseQuestionCategories::Load, Model::PlayerChooseQuestionCategories::Unload},
    {PlayerCollectionEventSegmentationStore::Load, PlayerCollectionEventSegmentationStore::Unload},
    {PlayerDynamicEventSegmentationStore::Load, PlayerDynamicEventSegmentationStore::Unload},
    {PlayerLastSelectedHardCurrencyBetStore::Load, PlayerLastSelectedHardCurrencyBetStore::Unload},
    {Model::PlayerMiniChallengeTracker::Load, Model::PlayerMiniChallengeTracker::Unload},
    {Model::PlayerGiftboxStreakEventProgressStore::Load, Model::PlayerGiftboxStreakEventProgressStore::Unload},
    {Model::PlayerGemBashEventProgressStore::Load, Model::PlayerGemBashEventProgressStore::Unload},
    {Model::PlayerEarlyEngagementEventProgressStore::Load, Model::PlayerEarlyEngagementEventProgressStore::Unload},
    {Model::PlayerFreeGiftboxInitialBoxes::Load, Model::PlayerFreeGiftboxInitialBoxes::Unload},
    {Model::AdTracker::Load, Model::AdTracker::Unload},
    {Model::PlayerVIPTracker::Load, Model::PlayerVIPTracker::Unload},
    {Model::PlayerVIPTargetedMessagingTracker::Load, Model::PlayerVIPTargetedMessagingTracker::Unload},
    {Model::PlayerItemProducerStore::Load, Model::PlayerItemProducerStore::Unload},
    {Model::PlayerStampCardStore::Load, Model::PlayerStampCardStore::Unload},
    {EventPlayerExperditionStore::Load, EventPlayerExperditionStore::Unload},
    {Model::PlayerHighlightedSpinnerStore::Load, Model::PlayerHighlightedSpinnerStore::Unload},
    {Model::PlayerFirstPurchaseBonusStore::Load, Model::PlayerFirstPurchaseBonusStore::Unload},
    {Model::GiftBoxGrind::Load, Model::GiftBoxGrind::Unload},
    {[](bool) { Model::PlayerDynamicCriteriaStore::Instance().Load(); },
     [] { Model::PlayerDynamicCriteriaStore::Instance().Unload(); }},
    {[](bool) { Model::PlayerLockedStageStore::Instance().Load(); },
     [] { Model::PlayerLockedStageStore::Instance().Unload(); }},
    {Model::PlayerHighlightedPurchaseStore::Load, Model::PlayerHighlightedPurchaseStore::Unload},
    {Model::PlayerStepUpOfferStore::Load, Model::PlayerStepUpOfferStore::Unload},
};

// True from the end of LoadAll until the end of UnloadAll, so it stays false while a load is under
// way or has ended in an exception. It is a plain variable of the process and no RunState:
// dropping the run states does not reset it, only UnloadAll does.
bool allLoaded = false;

}

namespace PlayerDataHelper {

void LoadAll() {
    // Set before the first store loads. The lambda looks at the flag each time it is called, not
    // when it is handed over, so a callback that ends halfway through loading starts no recovery.
    // Recovery itself comes back here through FullReload; its own `running` mark keeps it from
    // starting inside itself.
    AfterEachCallback([] {
        if (allLoaded) RollbackRecovery::RunInTime();
    });
    for (auto const& store : stores) store.Load(false);
    // Only after the loop: with the flag set earlier, a recovery could unload stores that are
    // still being filled, and the user could be built on half of the data.
    allLoaded = true;
}

// Does not ask whether anything was loaded, and neither does Wipe, so each `Unload` in the table
// may meet a store that never had its `Load`. The stores go in the same order as they came, not in
// reverse. `Quizora::User` is left alone here; callers that want him gone clear him themselves.
void UnloadAll() {
    for (auto const& store : stores) store.Unload();
    allLoaded = false;
}

// Renews the stores only. The user and the services keep what they took from the earlier data
// until FullReload, or a forced setup, builds them again.
void Reload() {
    UnloadAll();
    LoadAll();
}

void FullReload() {
    Reload();
    // Has to be forced: Reload leaves the old user in place, and with him there an unforced call
    // would return at once.
    SetupPlayerDataReliantServices(true);
}

bool AllLoaded() { return allLoaded; }

void SetupPlayerDataReliantServices(bool force) {
    // `force` overrides only the second condition. Without loaded stores nothing happens, forced
    // or not. With them, an unforced call does its work once, as long as there is no user, and may
    // be repeated at no cost; a forced one goes through all the steps again, the initializers
    // included.
    if (!allLoaded || (Quizora::User && !force)) return;
    // The order is fixed here, too.
    Quizora::User =
        std::make_shared<Model::User>([](auto const&... movement) { PlayerDataEvents::Transaction(movement...); });
    // The user is already assigned at this point, and has to be: GrantRetroactiveProgress below
    // dereferences him. A forced call has put a new object in his place, so whoever kept the
    // earlier pointer still holds the earlier user. RollbackRecovery deals with that by copying
    // the new values into the old object and putting it back.
    EventService::Initialize();
    PlayerMetaGoalHelper::Initialize();
    PlayerAchievementHelper::GrantRetroactiveProgress(*Quizora::User);
    Model::PvpData::ValidateWinRateByStage();
    // No stage may come back, in which case the goals stay as they are.
    if (auto const stage = StageUnlockHelper::GetUserLastUnlockedStage())
        PlayerGoalStore::FixBrokenStageReferences(stage->Reference);
    OfferHelper::PrepareAllContentForOffers();
}

// Memory is emptied before the stored data is deleted. OfferCriteriaHelper needs a call of its own
// because it has no row in the table. Afterwards the flag is false and the user is null, so setup
// does nothing until LoadAll has run again, and then makes a new user even without `force`.
void Wipe() {
    UnloadAll();
    OfferCriteriaHelper::Reset();
    PlayerData::DeleteAll();
    Quizora::User = nullptr;
}

// Goes straight to `Run`, past the pause that `RunInTime` keeps. If a try fails at second 100, the
// pause lasts until 105: a callback that ends at 103 does not reach `Run`, but a call from here at
// 103 does.
void RestoreAfterRollback() {
    // While the game still loads, this waits: some stores are there already and must be read again, too.
    if (allLoaded) RollbackRecovery::Run();
}

// An early part of the loading that leaves the flag alone, so setup still refuses to run
// afterwards. The first two stores are in the table as well, and LoadAll calls their `Load` again
// with `force` false. LevelStore is not: UnloadAll and Reload do not touch it.
void LoadBeforeUserData() {
    PlayerItemStore::Load();
    Model::PlayerChooseQuestionCategories::Load();
    LevelStore::Load();
}

}
