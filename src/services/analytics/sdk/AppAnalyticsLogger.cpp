/*
 * Turns a few moments of the game into named events with parameters and hands them to the vendor's
 * kit. The events go through Tell, which first asks whether the kit is ready; SetUserId asks the
 * same for itself.
 */
#include "services/analytics/sdk/AppAnalyticsLogger.h"

#include "services/analytics/sdk/AppSdkInitializer.h"

namespace Utilities::AppSdkUtils {
namespace {

// Asked anew at each call, so events begin to flow as soon as the check has gone well.
bool CanSendAppAnalytics() { return AppSdkInitializer::Instance().Initialized(); }

void Tell(std::string name, std::vector<Json::Member> parameters) {
    if (CanSendAppAnalytics()) AppSdk::Instance().LogEvent(std::move(name), std::move(parameters));
}
}

void AppAnalyticsLogger::SetUserId(std::string const& userId) {
    if (CanSendAppAnalytics()) AppSdk::Instance().AnalyticsUserId = userId;
}

void AppAnalyticsLogger::SendPostScoreEvent(std::string const& stageReference, int tier) {
    Tell("post_score", {{"level", stageReference}, {"score", tier}});
}

void AppAnalyticsLogger::SendLevelUpEvent(int newLevel) { Tell("level_up", {{"level", newLevel}}); }

void AppAnalyticsLogger::SendPresentOfferEvent(std::string const& offerReference) {
    Tell("present_offer", {{"item_id", offerReference}});
}

void AppAnalyticsLogger::SendABJoinEvent(std::string const& testName, std::string const& assignedGroup) {
    Tell("ab_join", {{"test_name", testName}, {"test_group", assignedGroup}});
}

void AppAnalyticsLogger::SendVirtualCurrencyEvent(std::string const& eventName, std::string const& itemReference,
                                                  std::int64_t delta) {
    // The sign picks the name and stays in the value: 50 is earned with 50, -30 is spent with -30,
    // and 0 counts as spent.
    Tell(delta > 0 ? "earn_virtual_currency" : "spend_virtual_currency",
         {{"item_name", eventName}, {"virtual_currency_name", itemReference}, {"value", delta}});
}

void AppAnalyticsLogger::SendLoginEvent(std::string const& loginType) { Tell("login", {{"method", loginType}}); }
}
