/*
 * Posts the device check to the main thread and gives its result to the waiting listeners.
 */
#include "services/analytics/sdk/AppSdkInitializer.h"

#include "engine/services/MainThread.h"

namespace Utilities::AppSdkUtils {

void AppSdkInitializer::Initialize() {
    if (!Initialized())
        MainThread::Post([] { Instance().CallAllOnInitializedActions(AppSdk::Instance().Dependencies); });
}

void AppSdkInitializer::CallOnceInitialized(Listener listener) {
    if (!listener) return;
    Initialized() ? listener(lastSeenDependencyStatus) : onInitializedActions.push_back(std::move(listener));
}

void AppSdkInitializer::CallAllOnInitializedActions(AppSdk::DependencyStatus status) {
    lastSeenDependencyStatus = status;
    // The list is emptied before the first listener runs, so each hears once, and one that signs
    // up during the loop can't disturb it.
    for (Listener const& listener : std::exchange(onInitializedActions, {})) listener(status);
}
}
