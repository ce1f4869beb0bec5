/*
 * Switches one banner between four states: prizes to claim, points in progress, a countdown to the
 * next event, and coming soon. Each public Show method first goes through the private Show, which
 * records the state, stops both clocks, sets the frame and turns on the objects of that state.
 * Only then does it fill in its own button, bar or clock. The progress animation works on the bar
 * that ShowProgressPending has set up.
 */
#include "events/battlepass/screens/banners/BattlePassProgressBanner.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "events/battlepass/screens/CountDown.h"
#include "services/analytics/reports/LiveEventReports.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/ProgressBar.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<View::BattlePassProgressBanner> {
    using Self = View::BattlePassProgressBanner;
    static constexpr std::string_view name = "BattlePassProgressBanner";
    static constexpr FieldList fields{
        Member<&Self::bannerFrame>,
        Member<&Self::unclaimableFrame>,
        Member<&Self::claimableFrame>,
        Member<&Self::unclaimableContent>,
        Member<&Self::claimableContent>,
        Member<&Self::nextEventStateContent>,
        Member<&Self::comingSoonStateContent>,
        Member<&Self::unclaimableButton>,
        Member<&Self::claimButton>,
        Member<&Self::progressBar>,
        Member<&Self::countdownTimer>,
        Member<&Self::nextEventCountdown>,
    };
};
template struct Registered<View::BattlePassProgressBanner>;

namespace View {

// The clocks of the other states stand still.
void BattlePassProgressBanner::Show(State next, std::shared_ptr<Sprite const> const& frame) {
    state = next;
    // Both clocks stop here, so a method that needs one must start it after calling Show, or it
    // would stand still.
    countdownTimer->StopTicking();
    nextEventCountdown->StopTicking();
    bannerFrame->SetSprite(frame);
    std::pair<State, std::vector<Ref<SceneObject>> const*> const contents[]{
        {State::ProgressPending, &unclaimableContent},
        {State::CanBeClaimed, &claimableContent},
        {State::NextEventCountdown, &nextEventStateContent},
        {State::ComingSoon, &comingSoonStateContent}};
    // Everything is turned off before anything is turned on, because an object may stand in more
    // than one list. In a single pass, a later list of another state would turn off what the
    // chosen state had just turned on.
    for (auto const& [its, content] : contents)
        for (auto const& object : *content) object->SetActive(false);
    for (auto const& [its, content] : contents)
        for (auto const& object : *content)
            if (its == next) object->SetActive(true);
}

void BattlePassProgressBanner::ShowCanBeClaimed(Callback claimAction) {
    Show(State::CanBeClaimed, claimableFrame);
    // An empty action would replace the one set earlier, so it is skipped.
    if (claimAction) claimButton->SetAction(std::move(claimAction));
}

void BattlePassProgressBanner::ShowProgressPending(int currentValue, int maxValue, DateTime eventEndTime,
                                                   Callback onTimeUp) {
    Show(State::ProgressPending, unclaimableFrame);
    // Before there is anything to claim, a press on the banner opens the battle pass panel.
    unclaimableButton->SetAction(
        EventManager::Action(EventKeys::OpenBattlePassPanel, QuizoraLogger::LocationContext::EventBanner));
    progressBar->SetMaxProgress(static_cast<float>(maxValue));
    progressBar->SetProgress(static_cast<float>(currentValue));
    // Starts again the clock that Show has just stopped. It uses the default formatter, as none is
    // given.
    CountDown(*countdownTimer, eventEndTime, std::move(onTimeUp));
}

void BattlePassProgressBanner::ShowNextEventStartTime(DateTime nextEventStartTime, Callback onStartTimeReached) {
    Show(State::NextEventCountdown, unclaimableFrame);
    // This clock puts the time left into a translated sentence, so the formatter returns the whole
    // text and not just the duration.
    CountDown(*nextEventCountdown, nextEventStartTime, std::move(onStartTimeReached), [](TimeSpan left) {
        return TranslationStore::Format("battle_pass.lobby_banner.starts_in", {TextFormatter::LongDuration(left)});
    });
}

void BattlePassProgressBanner::ShowGenericComingSoonBlurb() { Show(State::ComingSoon, unclaimableFrame); }

void BattlePassProgressBanner::AnimateToProgressMade(int progressMade, float duration, Callback onComplete) {
    progressBar->AnimateProgress(static_cast<float>(progressMade), duration, {}, std::move(onComplete));
}

void BattlePassProgressBanner::CancelProgressBarAnimation() { progressBar->CancelProgressAnimation(); }

}
