// Asks the vendor's kit once whether this device has what it needs. Until it says yes, it is told nothing.
#pragma once
#include "services/analytics/sdk/AppSdk.h"

namespace Utilities::AppSdkUtils {

class AppSdkInitializer : public BasicSingleton<AppSdkInitializer> {
public:
    using Listener = std::function<void(AppSdk::DependencyStatus)>;

    // The answer comes in a later frame.
    void Initialize();
    bool Initialized() const { return lastSeenDependencyStatus == AppSdk::DependencyStatus::Available; }
    // At once after a good answer; else with the next answer, whatever it is.
    void CallOnceInitialized(Listener listener);

private:
    void CallAllOnInitializedActions(AppSdk::DependencyStatus status);

    std::vector<Listener> onInitializedActions;
    AppSdk::DependencyStatus lastSeenDependencyStatus = AppSdk::DependencyStatus::UnavailableInvalid;
};
}
