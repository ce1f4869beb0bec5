// Whether the player must agree to personalised ads, and has. The question is asked in the network's own dialog.
#pragma once
#include <cstdint>
#include <functional>

namespace Com::Tarv::Spotrel {

enum class ConsentStatus : std::int32_t { NotRequired, Unknown, NotConsented, Consented };

namespace GdprHandler {

// Unknown when the network can't tell.
ConsentStatus GetCurrentGdprStatus();
bool AllowsPersonalizedAds();
// Nobody is called back when there is nothing to ask.
void GetConsentIfApplicable(bool showForPreviouslyNotConsented = false,
                            std::function<void(ConsentStatus)> onConsentUpdated = {});

// The dialog has been dismissed on this device.
bool RequestedGdprConsent();
void SetRequestedGdprConsent(bool requested);

}
}
