// The season pass, and the goals, tracks and rooms that it shares its parts with.
#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/numbers/Numbers.h"
#include "core/time/QzoSystemTime.h"
#include "debug/commands/CommandTables.h"
#include "events/battlepass/BattlePassEvents.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/criteria/PlayerDynamicCriteriaStore.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/rooms/screens/LockedStagePremiumPurchaseModal.h"
#include "lobby/stages/records/Stage.h"
#include "player/User.h"
#include "rewards/tracks/PlayerRewardTrackStore.h"

namespace ConsoleCommands {
namespace {

// Returns a copy of the player's pass. Whoever changes it must hand it to
// PlayerBattlePassStore::Write, as MakeProgress and BattlePassEventResetClaim do, or the change is
// lost.
Model::PlayerBattlePass PassOf(std::string const& battlePassEvent) {
    auto const pass = Model::PlayerBattlePassStore::Find(*Existing<BattlePassEventStore>(battlePassEvent));
    if (!pass) throw KeyNotFound("The player has no pass of " + battlePassEvent);
    return *pass;
}

Json ReportOf(Model::PlayerBattlePass const& pass) {
    return Json::Object()
        .Set("event", pass.BattlePassEvent->Reference)
        .Set("premium", pass.HasUnlockedPaidRewardTrack)
        .Set("free_points", pass.FreeRewardTrack.ProgressMade)
        .Set("free_claimed", pass.FreeRewardTrack.RewardsClaimed)
        .Set("premium_points", pass.PaidRewardTrack.ProgressMade)
        .Set("premium_claimed", pass.PaidRewardTrack.RewardsClaimed);
}

// Gains and losses take different paths. Points from 1 upwards go through the pass's own rule for
// adding points, with the present time and the Debug source; zero and negative values change both
// tracks directly.
void MakeProgress(std::string const& battlePassEvent, int progress) {
    auto pass = PassOf(battlePassEvent);
    if (progress >= 1) {
        // The cast to unsigned keeps the value, because progress is at least 1 in this branch.
        pass.AddPointsWithinPeriod(QzoSystemTime::Now(), static_cast<std::uint32_t>(progress),
                                   Model::BattlePassEvent::PointSource::Debug, *Quizora::User);
    } else {
        // The sum is made in 64 signed bits because an unsigned 32-bit 30 plus -50 would wrap to
        // 4294967276. This way it is -20, which is clamped to 0.
        for (auto* track : {&pass.FreeRewardTrack, &pass.PaidRewardTrack})
            track->ProgressMade = Clamped<std::uint32_t>(std::int64_t{track->ProgressMade} + progress);
    }
    Model::PlayerBattlePassStore::Write(pass);
}

// The key is a template argument and not a captured value: ConsoleCommand takes a plain function
// pointer, which a lambda with captures can't become. A player without a pass of the event gets
// KeyNotFound, and no dialog is triggered.
template <auto const& key> void ShowPassModal(std::string const& battlePassEvent) {
    EventManager::Trigger(key, PassOf(battlePassEvent));
}

// When the player of that tier sees one of its dialogs.
template <auto settings> Json PromptSettings(std::string const& battlePassEvent) {
    // Asks the event alone, so unlike ShowPassModal it also answers when the player has no pass of
    // it.
    return ToJson(settings(*Existing<BattlePassEventStore>(battlePassEvent)));
}

// Empty means that the player has no record of the criteria yet, which is different from a record
// with no progress. The log and the command that adds progress each treat that case in their own
// way.
std::optional<Model::PlayerDynamicCriteria> TrackedCriteria(std::string const& reference) {
    auto const criteria = Existing<DynamicCriteriaStore>(reference);
    auto const& store = Model::PlayerDynamicCriteriaStore::Instance();
    if (!store.HasPlayerDynamicCriteria(*criteria)) return std::nullopt;
    return store.GetPlayerDynamicCriteria(*criteria);
}

Json DynamicCriteriaLog(std::string const& reference) {
    auto const record = TrackedCriteria(reference);
    // Without a record the report is an empty Json, not one with zeros.
    if (!record) return {};
    return Json::Object()
        .Set("progress", record->ProgressMade())
        .Set("requirement", record->Criteria->Requirement)
        .Set("enabled", record->Enabled())
        .Set("since", ToJson(record->StartDate));
}

Json DynamicCriteriaAddProgress(std::string const& reference, int progressAmount) {
    // Criteria without a record start one that counts from now. value_or builds this fallback even
    // if a record exists, but then drops it; nothing is stored before the Write below.
    auto record = TrackedCriteria(reference).value_or(
        Model::PlayerDynamicCriteria{Existing<DynamicCriteriaStore>(reference), QzoSystemTime::Now()});
    record.StoredProgress = Clamped<std::uint32_t>(record.ProgressMade() + progressAmount);
    Model::PlayerDynamicCriteriaStore::Instance().Write(record);
    // Reads the record back from the store, so the report shows what was kept and not merely what
    // was asked for.
    return DynamicCriteriaLog(reference);
}

// Reports the room's state together with the progress on the criteria that can end that state.
Json LockedStageLog(std::string const& reference) {
    auto const room = Existing<LockedStageStore>(reference);
    auto const& store = Model::PlayerLockedStageStore::Instance();
    if (!store.HasPlayerLockedStage(*room)) return {};
    auto const controller = store.GetPlayerLockedStage(*room);
    using State = Model::LockedStageController::State;
    bool const locked = controller.CurrentState() == State::LockedState;
    auto criteria = Json::Object();
    // Each state has its own list: a locked room shows what unlocks it, an unlocked one what locks
    // it again, and any other state counts as cooling down and shows what ends that. The same two
    // tests choose the name of the state below, so the two must be changed together.
    for (auto const& record : locked                    ? controller.UnlocksWhenAny()
                              : controller.IsUnlocked() ? controller.LocksWhenAny()
                                                        : controller.CooldownOverWhenAny())
        criteria.Set(record.Criteria->Reference, record.ProgressMade());
    return Json::Object()
        .Set("state", locked                    ? "locked"
                      : controller.IsUnlocked() ? "unlocked"
                                                : "cooling down")
        .Set("until_any", criteria);
}

void LockedStageUnlock(std::string const& reference) {
    auto const room = Existing<LockedStageStore>(reference);
    // Even this command keeps the level rule. With an UnlockLevel of 10, a player of level 9 is
    // refused and one of level 10 passes. The test comes before the controller is touched, so a
    // refusal changes nothing.
    if (int const level = room->LockedRoom()->UnlockLevel; Quizora::User->Level < level)
        throw InvalidOperation(reference + " opens to nobody below level " + NumberText(level));
    auto& store = Model::PlayerLockedStageStore::Instance();
    // A room that the player has no record of gets a new controller. Either way this is a local
    // object, so the new state lasts only through the Write at the end.
    auto controller =
        store.HasPlayerLockedStage(*room) ? store.GetPlayerLockedStage(*room) : Model::LockedStageController(room);
    controller.TransitState(Model::LockedStageController::State::UnlockedState);
    store.Write(controller);
}

void RewardTrackAddProgress(std::string const& reference, int progress) {
    auto const track = Existing<RewardTrackStore>(reference);
    auto& store = Model::PlayerRewardTrackStore::Instance();
    auto record =
        store.HasPlayerRewardTrack(*track) ? store.GetPlayerRewardTrack(*track) : Model::PlayerRewardTrack(track);
    // Negative progress takes points away. As the sum is made in 64 signed bits, 40 with -100
    // gives -60 and is clamped to 0, and a sum above 4294967295 stays at that limit. The count of
    // claimed rewards isn't touched here.
    record.ProgressMade = Clamped<std::uint32_t>(std::int64_t{record.ProgressMade} + progress);
    store.Write(record);
}

}

ConsoleTable BattlePassCommands() {
    static ConsoleCommand const commands[]{
        {"BattlePassEventLog", "", "Logs all active battle pass events and progression",
         [] {
             auto passes = Json::Array();
             // Each pass goes through the same ReportOf, and a player without passes gets an empty
             // array.
             for (auto const& pass : Model::PlayerBattlePassStore::All()) passes.Add(ReportOf(pass));
             return passes;
         }},
        {"BattlePassEventMakeProgress", "battlePassEvent progress=0", "Make Progress for battle pass event",
         MakeProgress},
        {"BattlePassEventResetClaim", "battlePassEvent", "Allows all rewards to be reclaimed for battle pass event",
         [](std::string const& battlePassEvent) {
             auto pass = PassOf(battlePassEvent);
             // Only the claims go back to zero, on both tracks. The points stay, so rewards
             // already reached can be claimed again without earning them anew.
             pass.FreeRewardTrack.RewardsClaimed = pass.PaidRewardTrack.RewardsClaimed = 0;
             Model::PlayerBattlePassStore::Write(pass);
         }},
        {"BattlePassShowPerksModal", "battlePassEvent", "Show Battle Pass Perks Modal",
         ShowPassModal<EventKeys::ShowBattlePassPerksModal>},
        {"BattlePassPerksModalLog", "battlePassEvent", "Log Battle Pass Perk modal prompt criterias",
         PromptSettings<BattlePassEvents::PerksModalSettings>},
        {"BattlePassShowLimitReachedModal", "battlePassEvent", "Show Battle Pass Limit Reached Modal",
         ShowPassModal<EventKeys::ShowBattlePassLimitReachedModal>},
        {"BattlePassLimitReachedModalLog", "battlePassEvent", "Log Battle Pass Limit Reached modal prompt criterias",
         PromptSettings<BattlePassEvents::PointsLimitModalSetting>},
        {"BattlePassShowExtraPointsModal", "battlePassEvent", "Show Battle Pass Extra Points Modal",
         ShowPassModal<EventKeys::ShowBattlePassExtraPointsModal>},
        {"BattlePassExtraPointModalLog", "battlePassEvent", "Log Battle Pass Extra Point modal prompt criterias",
         PromptSettings<BattlePassEvents::ExtraPointsModalSettings>},

        {"DynamicCriteriaLog", "dynamicCriteriaReference", "Details Player Progress on Dynamic Criteria ",
         DynamicCriteriaLog},
        {"DynamicCriteriaAddProgress", "dynamicCriteriaReference progressAmount", "Adds Progress on Dynamic Criteria ",
         DynamicCriteriaAddProgress},
        {"LockedStageLog", "lockedStageReference", "Details Player Progress on Locked Stage", LockedStageLog},
        {"LockedStagePremiumPurchaseModalShow", "lockedStageReference", "Shows Locked Stage Premium Purchase modal",
         [](std::string const& lockedStageReference) {
             // The event carries the room's record itself, not its reference, so the name is
             // looked up before anything is triggered. Neither the player's level nor the state of
             // the room is asked.
             EventManager::Trigger(EventKeys::ShowLockedStagePremiumPurchaseModal,
                                   Existing<LockedStageStore>(lockedStageReference));
         }},
        {"LockedStageUnlock", "lockedStageReference", "Forces Locked Stage to become unlocked", LockedStageUnlock},
        {"RewardTrackAddProgress", "rewardTrackReference progress", "Adds Progress Made To Reward Track",
         RewardTrackAddProgress},
    };
    return commands;
}

}
