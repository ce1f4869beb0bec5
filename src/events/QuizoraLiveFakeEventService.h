// The list of events can promote a live show outside the game. It is no event: settings alone say when it shows.
#pragma once
#include "core/Callback.h"
#include "core/time/DateTime.h"

#include <memory>
#include <string>

struct Sprite;

struct QuizoraLiveEventBannerData {
    std::string TitleText;
    std::string ClockLabel;
    std::shared_ptr<Sprite const> BannerImage;
    std::function<TimeSpan()> TimeRemaining;
    Callback OnButtonPressed;
};

namespace Services::Event::QuizoraLiveFakeEventService {

bool ShouldShowFakeEventBanner();
QuizoraLiveEventBannerData ConstructEventBannerData();

// Both ends belong to the time in which it shows.
DateTime GetStartTime();
DateTime GetEndTime();
bool IsWithinTimeToShow();

// For the console. What it sets holds until the settings load again.
std::string GetDebugInfo();
void DebugSetSettings(bool show, DateTime start, int durationInHours);

}
