/*
 * Changes the running game from the debug console: items, experts, boxes, XP, cosmetics, time,
 * logging and preferences. Item commands go through Give and TakeAll, which act on the loaded
 * player and pass along ConsoleCommands::transactionData. Where a screen shows the changed values,
 * the command then calls TopBar::UpdateValues or triggers ExpertDataUpdated. Logging and other
 * switches are plain preferences, and the switch of asset bundles unloads and reloads content
 * around the change.
 */
#include "debug/Cheats.h"

#include "app/Quizora.h"
#include "core/chance/Random.h"
#include "core/diagnostics/Log.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/numbers/MathTools.h"
#include "core/scheduling/GroupLock.h"
#include "core/texts/Utf8.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "data/settings/Settings.h"
#include "debug/ConsoleCommands.h"
#include "engine/Engine.h"
#include "engine/frame/Time.h"
#include "engine/graphics/Window.h"
#include "engine/services/Preferences.h"
#include "events/EventService.h"
#include "events/capsules/records/VedodovurMachine.h"
#include "events/giftboxes/GiftBoxCell.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/GiftboxExtraAdCardHelper.h"
#include "lobby/cosmetics/EquippedItems.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/stages/PlayerStageDataManager.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/topbar/TopBar.h"
#include "services/bundles/TempAssetBundle.h"
#include "shop/offers/OfferHelper.h"

using Com::Tarv::Sqlite::Transaction;

namespace Cheats {
namespace {

constexpr char const* sdAssetsKey = "force_sd_asset_bundles";
constexpr char const* powerUps[]{ItemStore::POWERUP_FIFTY_FIFTY,     ItemStore::POWERUP_AUDIENCE,
                                 ItemStore::POWERUP_QUESTION_SWAP,   ItemStore::POWERUP_EXTRA_LIFE,
                                 ItemStore::POWERUP_MILESTONE_MAKER, ItemStore::POWERUP_EXPERT_ITEM};

// Asked anew at each use, so a command that comes before the player is loaded fails with a clear
// message instead of following a null pointer.
Model::User& Player() {
    if (!Quizora::User) throw InvalidOperation("No player is loaded yet");
    return *Quizora::User;
}

void Give(std::string const& item, std::int64_t quantity) {
    // The grant gets a copy, so nothing it may write there stays in the shared transactionData for
    // later commands.
    auto data = ConsoleCommands::transactionData;
    Player().UnsafeGrant(item, &data, quantity, true);
}

// Takes as many as the store counts at this moment. That may be zero, as callers don't check
// first.
void TakeAll(std::string const& item) {
    Player().Consume(item, &ConsoleCommands::transactionData, PlayerItemStore::GetQuantity(item));
}

// Running a command twice doesn't pile up second copies.
void GiveMissing(std::string const& item) {
    if (PlayerItemStore::GetQuantity(item) == 0) Give(item, 1);
}

std::vector<ExpertStore::Row> CommonExperts() {
    return ExpertStore::All([](Model::Expert const& expert) { return !expert.Legendary; });
}

void AnnounceExperts() { EventManager::Trigger(EventKeys::ExpertDataUpdated); }

// So much XP is missing to the next level.
std::int64_t XpToNextLevel() {
    // With a span of 500 and 120 gained, 380 are missing.
    auto const xp = Player().XpForCurrentLevel();
    return xp.Span - xp.Gained;
}

// Covers the same four holders of content as LoadCurrentAssetBundles. A new one has to go into
// both, or a switch of variants would leave it with its old bundles.
void UnloadCurrentAssetBundles() {
    for (auto const& machine : VedodovurMachineStore::All()) machine->UnloadContent();
    OfferHelper::UnloadAllContentForOffers();
    EventService::PerformContentUnload();
    TempAssetBundle::UnloadTempAssetBundle();
}

void LoadCurrentAssetBundles(Callback onComplete) {
    // Each loader takes its own key from the lock that carries onComplete, so the number of
    // machines needn't be known beforehand.
    GroupLock lock(std::move(onComplete));
    for (auto const& machine : VedodovurMachineStore::All()) machine->PrepareContent(lock.GetNewKey());
    OfferHelper::PrepareAllContentForOffers(lock.GetNewKey());
    EventService::PerformSetupForEvents(lock.GetNewKey());
    TempAssetBundle::UpdateState(lock.GetNewKey());
}

}

void ItemMakeRich() {
    Give(ItemStore::SOFT_CURRENCY, 1'000'000'000);
    Give(ItemStore::HARD_CURRENCY, 100'000);
    // The milestone maker and the expert item are not among these, though PowerupConsumeAll takes
    // them away as well.
    for (auto const* powerUp : {ItemStore::POWERUP_FIFTY_FIFTY, ItemStore::POWERUP_AUDIENCE,
                                ItemStore::POWERUP_QUESTION_SWAP, ItemStore::POWERUP_EXTRA_LIFE})
        Give(powerUp, 20);
    TopBar::UpdateValues();
}

void ItemGrant(std::string const& item, int quantity) {
    Give(item, quantity);
    TopBar::UpdateValues();
}

void ItemConsume(std::string const& item, int quantity) {
    // Asking for more than there is takes what there is: 50 with 8 in stock consumes 8. The type
    // is spelled out because std::min needs both sides alike, and `quantity` is an int.
    Player().Consume(item, &ConsoleCommands::transactionData,
                     std::min<std::int64_t>(quantity, Player().ItemCount(item)));
    TopBar::UpdateValues();
}

std::int64_t ItemCount(std::string const& item) { return Player().ItemCount(item); }

void ItemMakePoor() {
    CurrencyConsumeAll();
    ExpertConsumeAll();
    PowerupConsumeAll();
}

void CurrencyConsumeAll() {
    TakeAll(ItemStore::SOFT_CURRENCY);
    TakeAll(ItemStore::HARD_CURRENCY);
    TopBar::UpdateValues();
}

void PowerupConsumeAll() { std::ranges::for_each(powerUps, TakeAll); }

void ExpertGrantAll() {
    for (auto const& expert : CommonExperts()) Give(expert->Reference, 1);
    AnnounceExperts();
}

void ExpertGrantAndMaxOutAll() {
    for (auto const& expert : CommonExperts()) {
        Give(expert->Reference, 1);
        // Looked up after the grant, so that an expert who was new to the player can be found. If
        // there is still none, the loop doesn't run.
        auto const owned = PlayerExpertStore::Get(expert->Reference);
        while (owned && !owned->IsMaxLevel()) {
            // Hands out the price of the next level just before the upgrade, round by round, since
            // the cost is asked anew for each level. A refused upgrade has to end the loop, which
            // would otherwise give out prices forever.
            for (auto const& price : owned->UpgradeCost().AsItemAmountsList()) Give(price.ItemReference, price.Amount);
            if (!owned->Upgrade(Player(), "")) break;
        }
    }
    AnnounceExperts();
}

// The items go first, then the stored rows, and the forced load then replaces what the store still
// has in memory. Unlike the grants, this includes legendary experts.
void ExpertConsumeAll() {
    for (auto const& expert : ExpertStore::AllKeys()) TakeAll(expert);
    PlayerData::DeleteAll<Model::PlayerExpert>();
    PlayerExpertStore::Load(true);
    AnnounceExperts();
}

void ExpertRecoverAll() {
    for (auto const& expert : PlayerExpertStore::All()) {
        // Pays the cost of the completion in advance, so the player's own balance doesn't decide
        // whether it works.
        Give(ItemStore::HARD_CURRENCY, expert->CompleteCost());
        expert->QuickComplete(Player());
    }
}

void ExpertRecover(std::string const& expertReference, int secsToRecover) {
    // An expert the player doesn't have is passed over without a word.
    if (auto const expert = PlayerExpertStore::Get(expertReference)) expert->DebugSetToRecover(secsToRecover);
}

void ExpertCooldownAll() {
    for (auto const& expert : PlayerExpertStore::All()) expert->Use();
}

void ExpertResetLevelAll() {
    for (auto const& expert : PlayerExpertStore::All()) expert->ResetLevel();
    AnnounceExperts();
}

// Takes away all experts of the stage, the legendary included, and grants back one of each other
// in a single call, whose rewards go to the view. A stage without a legendary expert is left
// untouched.
void ExpertGrantLegendaryForStage(std::string const& stage) {
    auto const experts = PlayerExpertStore::GetExpertsForStage(stage);
    if (std::ranges::none_of(
            experts, &Model::Expert::Legendary, [](auto const& expert) -> auto& { return *expert; }))
        return;
    std::vector<Model::ItemAmountWithData> others;
    for (auto const& expert : experts) {
        TakeAll(expert->Reference);
        if (!expert->Legendary) others.emplace_back(expert->Reference, 1);
    }
    auto data = ConsoleCommands::transactionData;
    EventManager::Trigger(EventKeys::ShowObtainRewardsView, {.GrantedRewards = Player().Grant(others, data)});
}

void StageMasterySetCashTotal(std::string const& stage, int value) {
    PlayerStageDataManager::SetCashTotalForStage(stage, value);
}

void BoxFillAllCells() {
    auto& chance = Torvick::Rand();
    auto const oneOf = [&](auto const&... references) {
        std::string const all[]{references...};
        // Three names have the indices 0 to 2, so the count serves as a bound that must not be
        // drawn itself.
        return all[chance.Next(0, sizeof...(references))];
    };
    // The condition does all the work: each call tries to put a box of a random kind and stage
    // into a cell, and the first refusal ends the loop.
    while (GiftBoxCellStore::UpdateGrantedGiftboxStatusAndAssignBoxToCell(
        oneOf("bronze", "silver", "gold"), oneOf("stage_03", "stage_04", "stage_05"), "", nullptr)) {
    }
}

void BoxCollectAll() {
    for (auto const& cell : GiftBoxCellStore::All()) cell->CollectRewards(Player(), "console");
}

void BoxExtraAdCardToggleForceChanceToBe100() {
    // A reference, so that the helper's own flag is flipped and not a copy.
    bool& always = GiftboxExtraAdCardHelper::DebugAlwaysRollTrueForExtraCard;
    always = !always;
}

void BoxExtraAdCardEnableWithMaximumChance() {
    using Model::Settings;
    for (std::string_view const setting :
         {Settings::AB_TEST_BOX_EXTRA_CARD, Settings::BOX_EXTRA_CARD_IMPULSE_PURCHASE_ENABLED,
          Settings::BOX_EXTRA_CARD_REWARDED_AD_ENABLED,
          Settings::BOX_EXTRA_CARD_ALLOW_DRAWS_IF_INELIGIBLE_FOR_REWARDED_AD})
        ConsoleCommands::SetSetting(std::string(setting), "1");
    // Set, not toggled: running the command again leaves it on.
    GiftboxExtraAdCardHelper::DebugAlwaysRollTrueForExtraCard = true;
}

// Stops one XP short: with 380 missing, it gives 379.
void XPAlmostLevel() { Give(ItemStore::XP, XpToNextLevel() - 1); }

void XPLevel(int levels) {
    // The missing XP is worked out afresh in each round, because every grant changes it. Zero or a
    // negative count does nothing.
    for (int i = 0; i < levels; ++i) Give(ItemStore::XP, XpToNextLevel());
}

// The stored level goes with the XP. Otherwise the next load sees a new level curve, and gives all of it back.
void XPReset() {
    // One transaction holds the XP and both stored values, so that they change together.
    Transaction transaction;
    TakeAll(ItemStore::XP);
    UserDataStore::Set(Model::User::STORED_XP_PERCENT_KEY, 0);
    UserDataStore::Set(Model::User::STORED_LEVEL_KEY, 1);
    transaction.Commit();
}

void XPResetFull() {
    XPReset();
    // XPReset touches only the stored level. The loaded player keeps his old one until this line.
    Player().Level = 1;
}

void XPPrintLevelInfo() {
    ::Log::Info("Current level    : " + NumberText(Player().Level));
    ::Log::Info("Current xp       : " + NumberText(Player().TotalXp()));
    ::Log::Info("Max level        : " + NumberText(LevelStore::MaxLevel()));
    ::Log::Info("Xp for max level : " + NumberText(LevelStore::MaxLevelXp()));
}

void CosmeticsGrantBySlot(Model::EquippableItem::Slots slot) {
    for (auto const& item : EquippableItemStore::All([&](auto const& row) { return row.Slot == slot; }))
        GiveMissing(item->Reference);
}

void CosmeticsConsumeBySlot(Model::EquippableItem::Slots slot) {
    for (auto const& item : EquippableItemStore::All([&](auto const& row) { return row.Slot == slot; }))
        TakeAll(item->Reference);
    Model::EquippedItems::RecordNewItemSeen(slot);
    Model::EquippedItems::UnEquipSlot(slot); // nobody wears what he no longer has
}

void GameSetTimeScale(float scale) { Time::SetScale(scale); }

void GameFrameRateSet(int fps) {
    Engine::SetTargetFrameRate(fps);
    // Vertical sync would tie the rate to the display, whatever target was set.
    Window::SetVerticalSync(false);
}

// Switches between normal and 4.3 times the speed. Any other scale, such as 2, goes back to 1
// first. The tolerance is there because floats are seldom exactly equal.
void GameFast() { Time::SetScale(MathTools::ApproximatelyWithinRange(Time::Scale(), 1.f, 0.001f) ? 4.3f : 1); }

void GameToggleCheats() {
    SetPref("Debug_DisplayCorrectAnswer", 1 - Preferences::GetInt("Debug_DisplayCorrectAnswer"));
}

// Lower case makes "Ads" and "ads" share the key "log_ads".
std::string LogTag(std::string const& logName) { return "log_" + Utf8::ToLower(logName); }

// A log type counts as enabled when its key exists, whatever the value. That is why LogDisable
// deletes the key instead of storing 0, which ToggleLoggingPref would still take for enabled.
void LogEnable(std::string const& logType) { Preferences::SetInt(LogTag(logType), 1); }
void LogDisable(std::string const& logType) { Preferences::Delete(LogTag(logType)); }
void LogEnableAll() { SetAllLogPrefs(true); }
void LogDisableAll() { SetAllLogPrefs(false); }

void SetAllLogPrefs(bool state) {
    for (std::string_view const type : Com::Tarv::Utilities::Log::LogTypes)
        (state ? LogEnable : LogDisable)(std::string(type));
}

void ToggleLoggingPref(std::string const& logName) {
    (Preferences::Has(LogTag(logName)) ? LogDisable : LogEnable)(logName);
}

// The first parameter is ignored. Only 1 counts as enabled, so a key with any other value is
// toggled to 1.
void TogglePref(std::string const&, std::string const& key) { SetPref(key, !PrefEnabled(key)); }
void SetPref(std::string const& key, int enabled) { Preferences::SetInt(key, enabled); }
bool PrefEnabled(std::string const& name) { return Preferences::GetInt(name) == 1; }
int CurrentSDAssetPref() { return Preferences::GetInt(sdAssetsKey); }

void ToggleSDVariantBundles(Callback onComplete) {
    // The order matters: the content is released before the preference changes, and loaded again
    // only after it, so that the load already finds the new choice.
    UnloadCurrentAssetBundles();
    TogglePref("", sdAssetsKey);
    LoadCurrentAssetBundles(std::move(onComplete));
}

}
