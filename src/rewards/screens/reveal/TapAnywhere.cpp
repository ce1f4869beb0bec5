/*
 * Arms one button for a single tap. Both queue methods end in Await, which shows the button with
 * its hint and hooks up the callback. QueueSkip also keeps the queue in `running`, so that a tap
 * can move it to its next checkpoint.
 */
#include "rewards/screens/reveal/TapAnywhere.h"

#include "app/Quizora.h"
#include "data/settings/SettingsStore.h"
#include "player/User.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<TapAnywhere> {
    static constexpr std::string_view name = "TapAnywhere";
    static constexpr FieldList fields{Member<&TapAnywhere::button>, Member<&TapAnywhere::hint>};
};
template struct Registered<TapAnywhere>;

void TapAnywhere::QueueSkip(SkippableActionQueue& queue) {
    // Both the setting and the level must allow it; a level equal to the minimum is enough.
    if (!SettingsStore::GetBool(Model::Settings::ALLOW_SKIP_GIFTBOX_REWARDS) ||
        Quizora::User->Level < SettingsStore::GetInt(Model::Settings::MIN_SKIP_ANIMATION_LEVEL))
        return;
    // A step must not own its queue, so it reaches it through this object.
    running = queue;
    queue.EnqueueImmediateConsuming(
        [this] { Await([this] { SkippableActionQueue(running).SkipToNextCheckpoint(); }, "tap_to_skip"); });
}

void TapAnywhere::QueueGoOn(SkippableActionQueue& queue, std::string_view hintKey) {
    queue.Enqueue([this, hintKey](Callback resume) { Await(std::move(resume), hintKey); });
}

void TapAnywhere::Await(Callback onTap, std::string_view hintKey) {
    hint->SetText(TranslationStore::GetText(hintKey));
    button->SetActive(true);
    button->SetAction([this, onTap = std::move(onTap)] {
        // Stop removes the very action that is running, along with what it captured, so the
        // callback is copied first. Stopping before the call lets the callback arm the button
        // again.
        Callback const once = onTap;
        Stop();
        once();
    });
}

void TapAnywhere::Tap() { button->InvokeActionIfTappable(); }

void TapAnywhere::Stop() {
    button->RemoveActions();
    button->SetActive(false);
}
