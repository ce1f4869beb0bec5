// The licensor counts who plays the game and what is bought in it. Each event is encrypted with his key, waits on this
// device, and is sent until he confirms it. Without a key (see BuildSettings.h) nothing is collected, kept or sent.
#pragma once
#include "engine/values/Json.h"

#include <optional>
#include <string>

namespace Krev::DataCollection {

// Each one doubles as the end of an address.
enum class Stage { CryptoVerify, Dev, Prod };

bool Enabled();
// After each sign-in.
void Init(std::string const& playerId, std::string const& appName, std::string const& appVersion, Stage stage);

void TrackSessionStart();
// Where the player came from. The same source is told once.
void TrackAppInstall(std::string const& attribution);
// Nothing is told of a minor.
void TrackFacebookConnected(std::string const& email = "", std::string const& firstName = "",
                            std::string const& lastName = "");
bool FacebookConnectionTracked();
void TrackUserAge(int age);
void TrackUserAge(bool isMinor);
void TrackMarketingOptIn(bool optInStatus, std::string const& email = "", std::string const& firstName = "",
                         std::string const& lastName = "");
// An object of texts.
void TrackCustomPayload(Json fields);
void TrackInAppPurchase(std::string const& productId, float productPriceLocal, std::string const& currencyCode);
// Once for each step.
void TrackFtueProgress(int stepNumber);

// Entries for a sweepstake wait in a queue of their own, which is sent when it starts and when one is added.
void TrackSweepstakesEntry(std::string const& email, std::string const& sweepstakesId, int quantity,
                           std::string const& firstName = "", std::string const& lastName = "");
void StartSweepstakes(bool isSandboxEnvironment);

// What still waits for the licensor is never sent.
void ForgetWaitingEvents();

// None while the device doesn't tell.
std::optional<std::string> GetCountry();

// "Android OS 10 / API-29" is ANDROID, version 10.
struct OperatingSystem {
    std::string Name;
    std::string Version;
    bool operator==(OperatingSystem const&) const = default;
};
OperatingSystem GetDeviceOSInfo(std::string_view description);

// For the debug console: tells in the log what is tracked, without what is personal.
inline bool loggingEnabled = false;

}
