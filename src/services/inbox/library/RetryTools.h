// Paces the claims that are sent again. All share one wait, which doubles with each failure.
#pragma once
#include "core/Callback.h"
#include "core/scheduling/SingletonBehaviour.h"

namespace Com::Tarv::Inbox {

// A singleton that holds the wait before a claim is sent again. OnFailure schedules the request,
// and OnSuccess puts the wait and its multiplier back to their start.
class RetryTools : public SingletonBehaviour<RetryTools> {
public:
    static constexpr float INITIAL_DISPATCH_BACKOFF = 0.1f, MAX_DISPATCH_BACKOFF = 10; // seconds
    // Caps the multiplier, not the seconds: 0.1 times 10,000 is 1,000, which is clamped to 10
    // anyway, but the doubling can't overflow the int.
    static constexpr int MaxBackoff = 10'000;

    void OnSuccess() { ResetExponentialDispatchBackoff(); }
    void OnFailure(Callback sendRequestAction) { WaitForExponentialBackoff(std::move(sendRequestAction)); }

private:
    void WaitForExponentialBackoff(Callback sendRequestAction);
    void BumpExponentialDispatchBackoff();
    void ResetExponentialDispatchBackoff();

    // At 0 the first retry has no delay.
    float dispatchBackoff = 0;
    int dispatchBackoffMultiplier = 1;
};

}

template <> struct Describe<Com::Tarv::Inbox::RetryTools> {
    static constexpr std::string_view name = "RetryTools";
    static constexpr FieldList<> fields{};
};
