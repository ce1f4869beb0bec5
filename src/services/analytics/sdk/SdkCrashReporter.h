// Tells the vendor's crash reports who plays, and of failures that the game survived. Before its kit is ready they are
// passed over.
#pragma once
#include "services/analytics/sdk/AppSdkInitializer.h"

namespace Utilities::AppSdkUtils {

class CrashReporter : public BasicSingleton<CrashReporter> {
public:
    void SetUserId(std::string const& userId) {
        if (CanSendCrashReports()) AppSdk::Instance().CrashUserId = userId;
    }
    void SendException(std::string const& name, std::string const& message, std::string const& stackTrace) {
        if (CanSendCrashReports())
            AppSdk::Instance().LogEvent("exception", {{"message", name + ": " + message}, {"stack_trace", stackTrace}});
    }

private:
    static bool CanSendCrashReports() { return AppSdkInitializer::Instance().Initialized(); }
};
}
