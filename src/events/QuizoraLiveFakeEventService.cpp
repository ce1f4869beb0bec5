#include "events/QuizoraLiveFakeEventService.h"

#include "core/time/QzoSystemTime.h"
#include "data/settings/SettingsStore.h"
#include "engine/services/Browser.h"
#include "services/bundles/TempAssetBundle.h"
#include "services/language/records/Translation.h"

namespace Services::Event::QuizoraLiveFakeEventService {

static std::shared_ptr<Sprite const> GetBannerSprite() {
    return TempAssetBundle::GetAsset<Sprite>("QzoLiveEventBanner");
}

bool ShouldShowFakeEventBanner() {
    return SettingsStore::GetBool(Model::Settings::QZO_LIVE_SHOW_BANNER) && IsWithinTimeToShow() && GetBannerSprite();
}

QuizoraLiveEventBannerData ConstructEventBannerData() {
    return {
        .TitleText = TranslationStore::GetText("qzo_live.event_title"),
        .ClockLabel = TranslationStore::GetText("event_view.info_section.timer_label"),
        .BannerImage = GetBannerSprite(),
        .TimeRemaining = [] { return GetEndTime() - QzoSystemTime::Now(); },
        .OnButtonPressed = [] { Browser::Open(SettingsStore::GetString(Model::Settings::QZO_LIVE_URL).value_or("")); }};
}

DateTime GetStartTime() {
    return GetEndTime() -
           std::chrono::hours(SettingsStore::GetInt(Model::Settings::QZO_LIVE_BANNER_DISPLAY_DURATION_HOURS));
}

DateTime GetEndTime() { return SettingsStore::GetDateTime(Model::Settings::QZO_LIVE_BANNER_DISPLAY_END_TIME); }

bool IsWithinTimeToShow() {
    DateTime const now = QzoSystemTime::Now();
    return GetStartTime() <= now && now <= GetEndTime();
}

}
