/*
 * Fills a banner from an EventBannerData and keeps its clock and badge up to date afterwards.
 * Initialize copies the data, then sets up the art, texts, badge, clock and button from that copy.
 * When the data brings a time source, the clock gets its time through Tick, which refreshes the
 * badge and the clock's visibility on the way. A repeated Initialize replaces the art and restarts
 * or stops the clock.
 */
#include "events/screens/banners/EventBanner.h"

#include "app/Quizora.h"
#include "core/flow/keys/LobbyKeys.h"
#include "events/LiveDynamicEvent.h"
#include "events/screens/banners/DynamicEventBannerCommonBackground.h"
#include "events/screens/banners/EventPromoRibbon.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<EventBanner> {
    static constexpr std::string_view name = "EventBanner";
    static constexpr FieldList fields{
        Member<&EventBanner::bannerContentInstantiator>,
        Member<&EventBanner::dynamicEventBannerBackgroundInstantiator>,
        Member<&EventBanner::titleText>,
        Member<&EventBanner::optionalSubtitleText, Optional>,
        Member<&EventBanner::clockContainer>,
        Member<&EventBanner::clock>,
        Member<&EventBanner::clockLabel>,
        Member<&EventBanner::button>,
        Member<&EventBanner::promoTextRibbon>,
        Member<&EventBanner::notificationsBadge>,
        Member<&EventBanner::optionalDarkeningOverlay, Optional>,
        Member<&EventBanner::optionalHighlightOverlay, Optional>,
    };
};
template struct Registered<EventBanner>;

void EventBanner::Initialize(EventBannerData const& newData) {
    // Must come first: the Show methods and Tick read the member, not the parameter.
    data = newData;
    ShowArt();
    Owner().SetTag(data.SceneNodeTag);
    titleText->SetText(data.Title);
    if (optionalSubtitleText) {
        optionalSubtitleText->Owner().SetActive(!data.Subtitle.empty());
        optionalSubtitleText->SetText(data.Subtitle);
    }
    ShowBadge();
    ShowClock();
    button->SetInteractable(bool(data.ButtonAction));
    button->SetAction([action = data.ButtonAction] { SafeInvoke(action); });
    data.AllowPromoTextRibbon ? promoTextRibbon->Initialize(*data.Evnt) : promoTextRibbon->SetActive(false);
    if (optionalDarkeningOverlay) optionalDarkeningOverlay->SetActive(data.UseDarkOverlay);
    if (optionalHighlightOverlay) optionalHighlightOverlay->SetActive(data.UseHighlightOverlay);
    // Sent last, when the banner is filled in and its tag is set, and only for a tagged one.
    if (!data.SceneNodeTag.empty()) EventManager::Trigger(EventKeys::FTUEHighlightObjectReady);
}

void EventBanner::ShowArt() {
    // Removes the art of an earlier Initialize even if the new event has none.
    bannerContentInstantiator->DestroyObject();
    if (auto const art = data.Evnt->BannerPrefab()) bannerContentInstantiator->Instantiate(art);

    dynamicEventBannerBackgroundInstantiator->DestroyObject();
    auto const dynamic = data.Evnt->AsDynamicEvent();
    // Only dynamic events whose row asks for it get the shared background; without accent colours
    // it keeps the tints of its prefab.
    if (!dynamic || !dynamic->Row().UseSharedDynamicEventBannerBg) return;
    Ref const background(dynamicEventBannerBackgroundInstantiator->Instantiate<DynamicEventBannerCommonBackground>());
    if (auto const colors = dynamic->AccentColors()) background->SetColor(*colors);
}

void EventBanner::ShowBadge() {
    notificationsBadge->SetActive(data.AllowNotificationBadge && data.Evnt->IsActive() &&
                                  data.Evnt->ShouldShowNotificationBadge(*Quizora::User));
}

void EventBanner::ShowClock() {
    clockContainer->SetActive(bool(data.GetTimeToDisplay));
    // An earlier Initialize may have left it ticking.
    if (!data.GetTimeToDisplay) return clock->StopTicking();
    clockLabel->SetText(data.ClockLabel);
    clock->Initialize([this] { return Tick(); });
    clock->SetText(data.GetTimeToDisplay());
    clock->StartTicking();
}

// A duel may end, and be worth a badge, when it is too late for another one.
TimeSpan EventBanner::Tick() {
    ShowBadge();
    TimeSpan const left = data.GetTimeToDisplay();
    clockContainer->SetActive(left > TimeSpan::zero());
    // Having no time left isn't enough to stop: while the event is still active the clock isn't
    // told to stop, so that later ticks can still change the badge.
    if (left <= TimeSpan::zero() && !data.Evnt->IsActive()) clock->StopTicking();
    return left;
}
