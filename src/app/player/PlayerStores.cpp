#include "app/Quizora.h"
#include "app/player/PlayerStats.h"
#include "app/player/PlayerStreaksProgress.h"
#include "app/player/User.h"
#include "data/PlayerDataEvents.h"
#include "data/local/Database.h"
#include "data/local/PlayerDataHelper.h"
#include "data/local/UserDataStore.h"
#include "engine/frame/Guard.h"
#include "events/collection/PlayerCollectionEventSegmentation.h"
#include "events/giftboxes/GiftBoxForcedDrawTracker.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/goals/PlayerGoal.h"
#include "lobby/goals/PlayerMetaGoal.h"
#include "lobby/rating/RatingPromptTracker.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/tutorial/FtueEventScheduler.h"
#include "match/questions/PlayerChooseQuestionCategories.h"
#include "match/questions/QuestionStore.h"
#include "match/versus/PvpData.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/mailbox/MailboxMessageStore.h"

namespace {

struct Store {
    void (*Load)(bool force);
    void (*Unload)();
};

// Some loads write rows, so the order is fixed. A line becomes live with its store: take its comment sign away.
constexpr Store stores[]{
    {PlayerAchievementStore::Load, PlayerAchievementStore::Unload},
    {PlayerMetaGoalStore::Load, PlayerMetaGoalStore::Unload},
    {PlayerItemStore::Load, PlayerItemStore::Unload},
    // {GiftBoxCellStore::Load, GiftBoxCellStore::Unload},
    {UserDataStore::Load, UserDataStore::Unload},
    // {PlayerExpertStore::Load, PlayerExpertStore::Unload},
    {MailboxMessageStore::Load, MailboxMessageStore::Unload},
    // {Model::PlayerRewardTrackStore::Load, [] {}}, // unloads further down
    // {Model::PlayerBattlePassStore::Load, [] {}},
    {PlayerGoalStore::Load, PlayerGoalStore::Unload},
    {PlayerStats::Load, PlayerStats::Unload},
    // {FeatureManager::Load, FeatureManager::Unload},
    // {PlayerOfferStore::Load, PlayerOfferStore::Unload},
    // {OfferManager::Load, OfferManager::Unload},
    // {PlayerEventProgressStore::Load, PlayerEventProgressStore::Unload},
    {Model::PvpData::Load, Model::PvpData::Unload},
    // {PlayerStageDataManager::Load, PlayerStageDataManager::Unload},
    {RatingPromptTracker::Load, RatingPromptTracker::Unload},
    // {Utilities::RatingPrompt::RatingPromptRuleSet::Load, Utilities::RatingPrompt::RatingPromptRuleSet::Unload},
    {QuestionStore::Load, QuestionStore::Unload},
    {FtueEventScheduler::Load, FtueEventScheduler::Unload},
    // {Model::EquippedItems::Load, Model::EquippedItems::Unload},
    // {Model::PlayerRivalEventProgress::Load, Model::PlayerRivalEventProgress::Unload},
    // {PlayerShopEventStockStore::Load, PlayerShopEventStockStore::Unload},
    {PlayerStreaksProgress::Load, PlayerStreaksProgress::Unload},
    // {Model::PlayerVIPTracker::Load, Model::PlayerVIPTracker::Unload},
    // {Model::FreeGiftboxStreak::Load, Model::FreeGiftboxStreak::Unload},
    // {Model::CosmeticItemSources::Load, Model::CosmeticItemSources::Unload},
    {Model::GiftBoxForcedDrawTracker::Load, Model::GiftBoxForcedDrawTracker::Unload},
    // {Model::PlayerNotificationVariantTracker::Load, Model::PlayerNotificationVariantTracker::Unload},
    // {Model::AdTracker::Load, Model::AdTracker::Unload},
    // {Model::PlayerVIPTargetedMessagingTracker::Load, Model::PlayerVIPTargetedMessagingTracker::Unload},
    // {PlayerVedodovurMachineStore::Load, PlayerVedodovurMachineStore::Unload},
    {Model::PlayerChooseQuestionCategories::Load, Model::PlayerChooseQuestionCategories::Unload},
    {PlayerCollectionEventSegmentationStore::Load, PlayerCollectionEventSegmentationStore::Unload},
    // {PlayerDynamicEventSegmentationStore::Load, PlayerDynamicEventSegmentationStore::Unload},
    // {Model::PlayerDiceEvent::Store::Load, Model::PlayerDiceEvent::Store::Unload},
    // {Model::PlayerSpecialShopEvent::Store::Load, Model::PlayerSpecialShopEvent::Store::Unload},
    // {Model::PlayerMiniChallengeTracker::Load, Model::PlayerMiniChallengeTracker::Unload},
    // {Model::PlayerItemProducerStore::Load, Model::PlayerItemProducerStore::Unload},
    // {EventPlayerExperditionStore::Load, EventPlayerExperditionStore::Unload},
    // {Model::PlayerHighlightedPurchaseStore::Load, Model::PlayerHighlightedPurchaseStore::Unload},
    // {Model::PlayerGiftboxStreakEventProgressStore::Load, Model::PlayerGiftboxStreakEventProgressStore::Unload},
    // {PlayerExpertEventLeaderboardSupportDataStore::Load, PlayerExpertEventLeaderboardSupportDataStore::Unload},
    // {Model::PlayerFreeGiftboxInitialBoxes::Load, Model::PlayerFreeGiftboxInitialBoxes::Unload},
    // {Model::PlayerHighlightedSpinnerStore::Load, Model::PlayerHighlightedSpinnerStore::Unload},
    // {Model::PlayerGemBashEventProgressStore::Load, Model::PlayerGemBashEventProgressStore::Unload},
    // {PlayerLastSelectedHardCurrencyBetStore::Load, PlayerLastSelectedHardCurrencyBetStore::Unload},
    // {Model::PlayerEarlyEngagementEventProgressStore::Load, Model::PlayerEarlyEngagementEventProgressStore::Unload},
    // {Model::PlayerBingoGoalEventProgressStore::Load, Model::PlayerBingoGoalEventProgressStore::Unload},
    // {Model::PlayerBingoGoalEventGoalProgressStore::Load, Model::PlayerBingoGoalEventGoalProgressStore::Unload},
    // {Model::PlayerFirstPurchaseBonusStore::Load, Model::PlayerFirstPurchaseBonusStore::Unload},
    // {Model::PlayerStampCardStore::Load, Model::PlayerStampCardStore::Unload},
    // {[](bool) {}, Model::PlayerBattlePassStore::Unload},
    // {[](bool) {}, Model::PlayerRewardTrackStore::Unload},
    // {Model::PlayerDynamicCriteriaStore::Load, Model::PlayerDynamicCriteriaStore::Unload},
    // {Model::PlayerLockedStageStore::Load, Model::PlayerLockedStageStore::Unload},
    // {Model::PlayerStepUpOfferStore::Load, Model::PlayerStepUpOfferStore::Unload},
    // {Services::Inbox::PlayerInboxReadMessageStore::Load, Services::Inbox::PlayerInboxReadMessageStore::Unload},
};

bool allLoaded = false;

}

namespace PlayerDataHelper {

void LoadAll() {
    AfterEachCallback(RestoreAfterRollback);
    for (auto const& store : stores) store.Load(false);
    allLoaded = true;
}

void UnloadAll() {
    for (auto const& store : stores) store.Unload();
    allLoaded = false;
}

void Reload() {
    UnloadAll();
    LoadAll();
}

void FullReload() {
    Reload();
    SetupPlayerDataReliantServices(true);
}

bool AllLoaded() { return allLoaded; }

void SetupPlayerDataReliantServices(bool force) {
    if (!allLoaded || (Quizora::User && !force)) return;
    // The order is fixed here, too.
    // AssetBundles::AssetBundleManager::Initialize();
    Quizora::User =
        std::make_shared<Model::User>([](auto const&... movement) { PlayerDataEvents::Transaction(movement...); });
    // EventService::Initialize();
    PlayerMetaGoalHelper::Initialize();
    // PlayerAchievementHelper::GrantRetroactiveProgress(*Quizora::User);
    Model::PvpData::ValidateWinRateByStage();
    if (auto const stage = StageUnlockHelper::GetUserLastUnlockedStage())
        PlayerGoalStore::FixBrokenStageReferences(stage->Reference);
    // OfferHelper::PrepareAllContentForOffers();
    // Services::Iap::QzoIapService::Instance().SetUp();
}

void Wipe() {
    UnloadAll();
    PlayerData::DeleteAll();
    Quizora::User = nullptr;
}

void RestoreAfterRollback() {
    // While the game still loads, this waits: some stores are there already and must be read again, too.
    if (allLoaded && Com::Tarv::Sqlite::Database::TakeRolledBack()) FullReload();
}

void LoadBeforeUserData() {
    PlayerItemStore::Load();
    Model::PlayerChooseQuestionCategories::Load();
    LevelStore::Load();
}

}
