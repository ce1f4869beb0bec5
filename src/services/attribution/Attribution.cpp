/*
 * Keeps the install date, the money spent, a first launch mark and the last tracking status in the
 * preferences, so that they outlast a run. Initialize hands over the user before it starts the
 * kit, then sets up the date keeper and handles a first launch. Revenue is added to the stored
 * total, and that total alone gives the conversion value, which goes to the log. A tracking status
 * reaches the analytics only when it differs from the stored one.
 */
#include "services/attribution/Attribution.h"

#include "core/numbers/Numbers.h"
#include "core/scheduling/SingletonBehaviour.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "engine/Engine.h"
#include "engine/services/Preferences.h"
#include "services/analytics/events/StandardEvents.h"
#include "services/analytics/runtime/OndexAnalytics.h"

namespace Com::Tarv::InstallAttribution {

std::string AttributionStatus::LoggingStatus() const {
    // In the order of AttStatus, since the status is the index: Accepted is 3 and gives
    // "accepted".
    static constexpr std::array words{"not_determined", "disabled", "denied", "accepted", "inapplicable"};
    return words.at(static_cast<std::size_t>(Status));
}

namespace Attribution {
namespace {

constexpr char const* INSTALL_DATE_KEY = "com_tarv_install_attribution_install_date";
constexpr char const* FIRST_LAUNCH_KEY = "com_tarv_install_attribution_first_launch";
constexpr char const* TOTAL_SPENT_KEY = "com_tarv_install_attribution_total_spent";
constexpr char const* LAST_ATT_STATUS_KEY = "com_tarv_install_attribution_last_att_status";
constexpr int MAX_HOURS_TO_TRACK = 24;
constexpr float NET_REVENUE_MULTIPLIER = 0.7f;
constexpr std::array NetRevenueThresholds{0.0f, 0.01f, 5.0f, 7.0f, 9.0f, 12.0f, 21.0f};

// The install date is the first time in front, and is stamped anew only when the clock has moved back behind it.
struct InstallDateKeeper : SingletonBehaviour<InstallDateKeeper> {
    void Awake() override {
        OnEnterForeground();
        Engine::Paused().Add(*this, [](bool paused) {
            if (!paused) OnEnterForeground();
        });
    }
    static void OnEnterForeground() {
        // Below 0 also stands for a date that is missing or can't be read, so those are stamped
        // here, too.
        if (HoursSinceInstall() < 0)
            Preferences::SetText(INSTALL_DATE_KEY, TimeTools::StringFromDate(QzoSystemTime::Now()));
    }
};

void UpdateConversionValue() { ::Log::Info("[SKAN] Updating conversion value to " + NumberText(ConversionValue())); }

void ProcessFirstLaunch() {
    if (Preferences::GetInt(FIRST_LAUNCH_KEY) != 0) return;
    UpdateConversionValue();
    Preferences::SetInt(FIRST_LAUNCH_KEY, 1);
}

void ProcessAttributionStatus(AttributionStatus status) {
    if (Preferences::GetText(LAST_ATT_STATUS_KEY) == status.LoggingStatus()) return;
    Preferences::SetText(LAST_ATT_STATUS_KEY, status.LoggingStatus());
    auto& analytics = Ondex::OndexAnalytics::Instance();
    // Renewed before Send, which stamps the event with the context of the moment.
    analytics.UpdateDeviceInfo();
    analytics.Send(Ondex::GenericEvent("application", "app_tracking_status_change")
                       .AddEventData("status", status.LoggingStatus()));
}
}

void Initialize(std::string const& appToken, AttributionEnvironment environment,
                std::optional<AttributionUserContext> const& user) {
    if (user) UpdateUserContext(*user);
    AttributionSdk::Instance().Start(appToken, environment == AttributionEnvironment::Production);
    InstallDateKeeper::Instance();
    ProcessFirstLaunch();
}

void UpdateUserContext(AttributionUserContext const& user) {
    AttributionSdk::Parameters session;
    if (user.Authenticated)
        session = {{"user_id", user.UserId}, {"user_name", user.UserName}, {"fb_id", user.FacebookId}};
    auto& sdk = AttributionSdk::Instance();
    // For a player who isn't signed in the list is empty, and so wipes what the last one left.
    sdk.CallbackParameters = sdk.PartnerParameters = session;
}

void TrackEvent(std::string const& eventToken) { AttributionSdk::Instance().TrackEvent(eventToken); }

std::optional<AttributionSource> GetAttributionSource() {
    auto const& record = AttributionSdk::Instance().Attribution;
    return record ? std::optional(AttributionSource{*record}) : std::nullopt;
}

void WipePrivateData() { AttributionSdk::Instance().ForgetMe(); }

void TrackUsdRevenue(float usd) {
    // 24 itself still counts, and so does the -1 of an unknown date.
    if (HoursSinceInstall() > MAX_HOURS_TO_TRACK) return;
    Preferences::SetFloat(TOTAL_SPENT_KEY, TotalSpent() + usd);
    UpdateConversionValue();
}

float TotalSpent() { return Preferences::GetFloat(TOTAL_SPENT_KEY); }

int HoursSinceInstall() {
    std::string const stored = Preferences::GetText(INSTALL_DATE_KEY);
    if (stored.empty()) return -1;
    try {
        return ToInteger<int>(TotalHours(QzoSystemTime::Now() - TimeTools::UTCDateFromString(stored)));
    } catch (Failure const&) {
        return -1;
    }
}

int ConversionValue() {
    float const net = TotalSpent() * NET_REVENUE_MULTIPLIER;
    // Each threshold reached adds one: 11 spent is 7.7 net, which reaches 0, 0.01, 5 and 7 and
    // gives 4. With nothing spent, only 0 is reached, which gives 1; a total below 0 reaches none
    // and is lifted to 1.
    return std::max(
        1, static_cast<int>(std::ranges::count_if(NetRevenueThresholds, [net](float least) { return net >= least; })));
}

void ShowAppTrackingTransparency(std::function<void(AttributionStatus)> const& answered) {
    // The status here is the default one, inapplicable, so calling this again sends nothing new.
    ProcessAttributionStatus(TrackingAuthorizationStatus());
    if (answered) answered(TrackingAuthorizationStatus());
}

void AttributionStatusChanged(std::string_view statusCode) {
    // Text that is no number becomes 4, which is inapplicable, as is each code outside 0 to 3.
    ProcessAttributionStatus(AttributionStatus(ReadNumber<int>(statusCode).value_or(4)));
}
}
}
