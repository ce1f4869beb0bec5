// The few events that the vendor's app analytics hear of, too. Before its kit is ready they are passed over.
#pragma once
#include "core/BasicSingleton.h"

#include <cstdint>
#include <string>

namespace Utilities::AppSdkUtils {

class AppAnalyticsLogger : public BasicSingleton<AppAnalyticsLogger> {
public:
    void SetUserId(std::string const& userId);
    void SendPostScoreEvent(std::string const& stageReference, int tier);
    void SendLevelUpEvent(int newLevel);
    void SendPresentOfferEvent(std::string const& offerReference);
    void SendABJoinEvent(std::string const& testName, std::string const& assignedGroup);
    void SendVirtualCurrencyEvent(std::string const& eventName, std::string const& itemReference, std::int64_t delta);
    void SendLoginEvent(std::string const& loginType);
};
}
