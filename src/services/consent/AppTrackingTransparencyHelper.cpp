#include "services/consent/AppTrackingTransparencyHelper.h"

#include "data/settings/SettingsStore.h"
#include "services/analytics/reports/SystemReports.h"
#include "services/attribution/Attribution.h"
#include "services/social/FacebookGateway.h"

void AppTrackingTransparencyHelper::ShowModal(bool alwaysShow, bool informFacebookSDK, Callback onComplete) {
    using namespace Com::Tarv::InstallAttribution;
    if (!alwaysShow && !SettingsStore::GetBool(Model::Settings::APP_TRACKING_TRANSPARENCY_MODAL_ENABLED_EXISTING_USERS))
        return void(SafeInvoke(onComplete));
    auto const before = Attribution::TrackingAuthorizationStatus();
    Attribution::ShowAppTrackingTransparency([=](AttributionStatus const& answer) {
        if (answer.Status != before.Status) QuizoraLogger::AppTrackingStatusChange(answer.LoggingStatus());
        if (informFacebookSDK) FacebookGateway::UpdateAdvertiserTrackingEnabled();
        SafeInvoke(onComplete);
    });
}
