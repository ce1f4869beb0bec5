/*
 * Works out what the season pass banner should show and redraws it only when that has changed.
 * Update compares the result of Wanted with the state it stored last and passes a difference to
 * Show. The status it returns comes from the fresh state, and the carousels use it to place or
 * drop the banner.
 */
#include "lobby/screens/home/LobbyBattlePassBanner.h"

#include "core/flow/EventManager.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/ABTests.h"
#include "events/LiveDynamicEvent.h"
#include "events/battlepass/BattlePassEvents.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/screens/home/LobbyBannerCarousel.h"
#include "services/analytics/reports/LiveEventReports.h"

LobbyBattlePassBanner::Shown LobbyBattlePassBanner::Wanted(bool announcesNext) {
    if (ABTests::IsInactive(ABTests::BATTLE_PASS) || !LobbyBannerCarousel::IsEnabled("battle_pass") ||
        !QzoSystemTime::HasServerTime() || FeatureManager::IsUnavailable(FeatureManager::BATTLE_PASS))
        return {};
    // A pass whose rewards are all claimed is treated like no pass at all and falls through to the
    // announcement of the next season.
    if (auto const pass = Model::PlayerBattlePassStore::FirstActive(); pass && pass->HasNotClaimedAllRewards()) {
        // Only the state is filled in here, so progress made while a reward waits causes no
        // redraw.
        if (pass->HasUnclaimedRewards()) return {State::CanBeClaimed};
        std::uint32_t const made = pass->MaxProgressMade();
        // The ceiling is looked up for the progress made. Both numbers and the end time take part
        // in the comparison, so a change in one of them redraws the banner.
        return {State::ProgressPending, Clamped<int>(made), Clamped<int>(pass->NextProgressCeiling(made)),
                pass->DynamicEvent()->EndTime()};
    }
    if (!announcesNext) return {};
    if (auto const next = BattlePassEvents::NextToStart())
        return {.ItsState = State::NextEventCountdown, .Until = next->StartTime()};
    return {State::ComingSoon};
}

void LobbyBattlePassBanner::Show(View::BattlePassProgressBanner& banner, Shown const& wanted) {
    switch (wanted.ItsState) {
    case State::CanBeClaimed:
        return banner.ShowCanBeClaimed(
            EventManager::Action(EventKeys::OpenBattlePassPanel, QuizoraLogger::LocationContext::EventBanner));
    case State::ProgressPending: return banner.ShowProgressPending(wanted.Progress, wanted.Ceiling, wanted.Until);
    case State::NextEventCountdown: return banner.ShowNextEventStartTime(wanted.Until, {});
    case State::ComingSoon: return banner.ShowGenericComingSoonBlurb();
    // Nothing is drawn or hidden here; the carousel switches the banner off because its status no
    // longer qualifies.
    case State::None: return;
    }
}

LobbyBattlePassBanner::Status LobbyBattlePassBanner::Update(View::BattlePassProgressBanner& banner,
                                                            bool announcesNext) {
    Shown const wanted = Wanted(announcesNext);
    if (!(wanted == shown)) Show(banner, shown = wanted);
    return {wanted.ItsState != State::None, wanted.ItsState == State::CanBeClaimed};
}
