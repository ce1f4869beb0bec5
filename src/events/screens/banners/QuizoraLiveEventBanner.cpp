/*
 * Fills the banner of a live show from its data and counts the remaining time down to zero, where
 * the clock is stopped from within its own time source.
 */
#include "events/screens/banners/QuizoraLiveEventBanner.h"

#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/progress/SimpleClock.h"

template <> struct Describe<View::QuizoraLiveEventBanner> {
    using Self = View::QuizoraLiveEventBanner;
    static constexpr std::string_view name = "QuizoraLiveEventBanner";
    static constexpr FieldList fields{
        Member<&Self::bannerImage>, Member<&Self::titleText>, Member<&Self::clockLabel>,
        Member<&Self::clock>,       Member<&Self::button>,
    };
};
template struct Registered<View::QuizoraLiveEventBanner>;

void View::QuizoraLiveEventBanner::Initialize(Data const& data) {
    titleText->SetText(data.TitleText);
    bannerImage->SetSprite(data.BannerImage);
    clockLabel->SetText(data.ClockLabel);
    clock->Initialize([this, timeRemaining = data.TimeRemaining] {
        // Clamped, since the source may go below zero: two seconds past the end, max(-2, 0) gives
        // 0, and the equality test below relies on that.
        TimeSpan const left = std::max(timeRemaining(), TimeSpan::zero());
        if (left == TimeSpan::zero()) clock->StopTicking();
        return left;
    });
    clock->StartTicking();
    button->SetAction([action = data.OnButtonPressed] { SafeInvoke(action); });
}
