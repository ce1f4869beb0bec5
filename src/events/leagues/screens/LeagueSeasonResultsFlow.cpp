/*
 * Queues the steps that follow a season's end and passes a season result from one to the next. A
 * step calls resume with the result the next one is to use, either at once to pass itself over or
 * when its dialog closes. A postponed purchase in the saver step calls onComplete instead of
 * resume, so the rewards are not granted and the later dialogs don't appear.
 */
#include "events/leagues/screens/LeagueSeasonResultsFlow.h"

#include "core/flow/ActionQueue.h"
#include "core/flow/keys/LeagueKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/leagues/LeaguePayloads.h"
#include "events/leagues/LeagueReports.h"
#include "events/leagues/LeaguesSaverHelper.h"
#include "events/leagues/screens/LeagueSaverModal.h"
#include "lobby/Greetings.h"
#include "ui/ScreenKit.h"

namespace LeagueSeasonResultsFlow {

using LeaguesHelper::SeasonResult;

void Begin(SeasonResult const& rolloverData, Callback onComplete) {
    // Whoever saves his tier goes on with another result.
    ActionQueueOf<SeasonResult> queue;
    using Resume = std::function<void(SeasonResult)>;
    queue.Enqueue([](Resume const& resume, SeasonResult const& result) {
        auto const& standings = result->PrevLeagueDisplayData;
        if (!standings || !standings->League || result->DidNotParticipate()) return resume(result);
        EventManager::Trigger(EventKeys::ShowLeagueRankChangeModal, {*standings, true, [=] { resume(result); }});
    });
    queue.Enqueue([onComplete](Resume const& resume, SeasonResult const& result) {
        bool const offered = LeaguesSaverHelper::EligibleToShowLeagueSaver(result);
        // A purchase already under way gets in even when the offer itself is no longer due, so
        // that it can be finished.
        if (!offered && !LeaguesSaverHelper::IsBeingBought(*result)) return resume(result);
        LeaguesSaverModalFlow::Begin(
            result, resume, [=] { resume(result); }, [onComplete] { SafeInvoke(onComplete); });
    });
    queue.Enqueue([](Resume const& resume, SeasonResult const& result) {
        ShowSeasonResultsModalAndGrantRewards(result, [=] { resume(result); });
    });
    queue.Enqueue([](Resume const& resume, SeasonResult const& result) {
        if (!result->IsValid()) return resume(result);
        EventManager::Trigger(EventKeys::ShowLeaguesAllTiersModal,
                              {result->NewTier()->Index, result->PrevTier()->Index, [=] { resume(result); }});
    });
    queue.EnqueueImmediateConsuming([onComplete] { SafeInvoke(onComplete); });
    queue.Start(rolloverData);
}

void ShowSeasonResultsModalAndGrantRewards(SeasonResult const& rolloverData, Callback onComplete) {
    bool const isValid = rolloverData->IsValid();
    // Granted before any dialog opens, so the dialogs only show what the player already has.
    // GrantedRewards is read after this call.
    LeaguesHelper::GrantRewards(*rolloverData);
    if (auto const& granted = rolloverData->GrantedRewards; granted && !granted->GiftBoxRewards.empty()) {
        Greetings::CountAnother(Greeting::Due);
        // The closure copies the old onComplete before the assignment replaces it: closing the
        // result opens the boxes, and closing the boxes goes on with the flow.
        onComplete = [granted = *granted, onComplete] {
            // Coins and gems have flown from the result.
            GrantedRewards boxes;
            boxes.GiftBoxRewards = granted.GiftBoxRewards;
            EventManager::Trigger(EventKeys::ShowBoxOpenView,
                                  {.GrantedRewards = std::move(boxes), .OnClose = onComplete});
        };
    }
    // An invalid result skips only its dialog. Its rewards are granted above, and any boxes are
    // still opened through onComplete.
    if (!isValid) return void(SafeInvoke(onComplete));
    QuizoraLogger::LeagueSeasonRollover(*rolloverData);
    EventManager::Trigger(EventKeys::ShowLeagueSeasonResultsModal, {rolloverData, onComplete});
}

}
