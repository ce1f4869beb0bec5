/*
 * Opens the dialogs of a target event while the results play. Each Play hands its onComplete to a
 * dialog instead of calling it, so the step lasts until that dialog calls back.
 */
#include "events/blaster/TargetBlasterResultsActions.h"

#include "core/flow/EventManager.h"
#include "data/settings/SettingsStore.h"
#include "events/blaster/TargetBlasterPayloads.h"

void TargetBlasterRankChangeAndSaveStreakResultsAction::Play(Callback onComplete) {
    // The results may be gone by then, and this step with them.
    auto const showRankChange = [event = targetBlasterEvent, onComplete](auto const& results) {
        // Captures copies of the event and the callback, not this.
        EventManager::Trigger(EventKeys::ShowTargetBlasterRankChangeModal, {event, results, onComplete});
    };
    bool const offersSaver = SettingsStore::GetBool(Model::Settings::TARGET_BLASTER_STREAK_SAVER_ENABLED) &&
                             TargetBlasterHelper::CanSaveStreak(targetBlasterResults, *targetBlasterEvent);
    if (!offersSaver) return showRankChange(targetBlasterResults);
    // The rank change is the saver's OnClose, so it shows the results the saver passes back, and
    // onComplete waits for the second dialog.
    EventManager::Trigger(EventKeys::ShowTargetBlasterStreakSaverModal,
                          {targetBlasterEvent, stage, showRankChange, targetBlasterResults});
}

void TargetBlasterCompleteResultsAction::Play(Callback onComplete) {
    EventManager::Trigger(EventKeys::ShowTargetBlasterCompleteModal,
                          {finalTierCompleteBehaviour, std::move(onComplete)});
}
