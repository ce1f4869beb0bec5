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
    return SettingsStore::GetBool("qzo_live.show_banner") && IsWithinTimeToShow() && GetBannerSprite();
}

QuizoraLiveEventBannerData ConstructEventBannerData() {
    return {.TitleText = TranslationStore::GetText("qzo_live.event_title"),
            .ClockLabel = TranslationStore::GetText("event_view.info_section.timer_label"),
            .BannerImage = GetBannerSprite(),
            .TimeRemaining = [] { return GetEndTime() - QzoSystemTime::Now(); },
            .OnButtonPressed = [] { Browser::Open(SettingsStore::GetString("qzo_live.url").value_or("")); }};
}

DateTime GetStartTime() {
    return GetEndTime() - std::chrono::hours(SettingsStore::GetInt("qzo_live.banner_display_duration_hours"));
}

DateTime GetEndTime() { return SettingsStore::GetDateTime("qzo_live.banner_display_end_time"); }

bool IsWithinTimeToShow() {
    DateTime const now = QzoSystemTime::Now();
    return GetStartTime() <= now && now <= GetEndTime();
}

}
