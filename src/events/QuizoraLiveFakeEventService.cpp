/*
 * Builds the banner of the live show and decides from settings when it is visible. The end time
 * and the duration are stored, and the start is derived from them. Settings are read again at each
 * call, so a change takes effect at once, also for a banner that already exists.
 */
#include "events/QuizoraLiveFakeEventService.h"

#include "core/numbers/Numbers.h"
#include "core/texts/Format.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "core/web/BrowserPage.h"
#include "data/settings/SettingsStore.h"
#include "services/bundles/TempAssetBundle.h"
#include "services/language/records/Translation.h"

namespace Services::Event::QuizoraLiveFakeEventService {

static std::shared_ptr<Sprite const> GetBannerSprite() {
    return TempAssetBundle::GetAsset<Sprite>("QzoLiveEventBanner");
}

bool ShouldShowFakeEventBanner() {
    // The picture is asked for last, only within the time; until it can be had, the banner stays
    // away.
    return SettingsStore::GetBool(Model::Settings::QZO_LIVE_SHOW_BANNER) && IsWithinTimeToShow() && GetBannerSprite();
}

QuizoraLiveEventBannerData ConstructEventBannerData() {
    return {.TitleText = TranslationStore::GetText("qzo_live.event_title"),
            .ClockLabel = TranslationStore::GetText("event_view.info_section.timer_label"),
            .BannerImage = GetBannerSprite(),
            .TimeRemaining = [] { return GetEndTime() - QzoSystemTime::Now(); },
            .OnButtonPressed =
                [] { OpenBrowserPage(SettingsStore::GetString(Model::Settings::QZO_LIVE_URL).value_or("")); }};
}

DateTime GetStartTime() {
    // With an end on Sunday at 20:00 and 48 hours, the banner starts on Friday at 20:00. Moving
    // the end therefore moves the start as well.
    return GetEndTime() -
           std::chrono::hours(SettingsStore::GetInt(Model::Settings::QZO_LIVE_BANNER_DISPLAY_DURATION_HOURS));
}

DateTime GetEndTime() { return SettingsStore::GetDateTime(Model::Settings::QZO_LIVE_BANNER_DISPLAY_END_TIME); }

bool IsWithinTimeToShow() {
    DateTime const now = QzoSystemTime::Now();
    return GetStartTime() <= now && now <= GetEndTime();
}

std::string GetDebugInfo() {
    return Format("shows: {0}, from {1} to {2}",
                  {SettingsStore::GetBool(Model::Settings::QZO_LIVE_SHOW_BANNER) ? "yes" : "no",
                   TimeTools::StringFromDate(GetStartTime()), TimeTools::StringFromDate(GetEndTime())});
}

void DebugSetSettings(bool show, DateTime start, int durationInHours) {
    using Model::Settings;
    SettingsStore::SetBool(Settings::QZO_LIVE_SHOW_BANNER, show);
    // Only the end is stored, so it is worked out from `start`: 10:00 and 3 hours give 13:00, and
    // `GetStartTime` takes the 3 hours off again. Both values have to be written together, or the
    // start shifts.
    SettingsStore::SetValue(Settings::QZO_LIVE_BANNER_DISPLAY_END_TIME,
                            TimeTools::StringFromDate(start + std::chrono::hours(durationInHours)));
    SettingsStore::SetValue(Settings::QZO_LIVE_BANNER_DISPLAY_DURATION_HOURS, NumberText(durationInHours));
}

}
