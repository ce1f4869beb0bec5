// The game's clock. It follows the server's time rather than the device's, so that a player who turns the clock of the
// device gains nothing. Every timer, streak, event and daily reset reads `QzoSystemTime::Now`.
#pragma once
#include "core/time/DateTime.h"

namespace Com::Tarv::Utilities::SystemTime {

// In UTC. Until the server has told the time, it goes on from where the game was left, as far as the device's clock has
// moved since: but by no leap of more than a month, and never back.
DateTime Now();
DateTime LastMidnight();
DateTime Epoch();

// False between a pause of the app and the next answer of the server; `Now` goes on as before meanwhile.
bool HasServerTime();
// Returns how far the clock jumped.
TimeSpan SetServerTime(DateTime time);
bool RemoveServerTime();
DateTime ConvertMillisToDateTimeUtc(std::int64_t milliseconds);

// What the device's own clock shows at that moment, in its time zone.
DateTime ToDeviceTime(DateTime systemTime);
// How far `Now` is ahead of the device.
TimeSpan DisplacedTime();

bool IsOnline();

// Time travel, for the debug console. The permanent one is only noted for the developer; every start begins in the
// present.
void Travel(TimeSpan delta);
void TravelPermanent(TimeSpan delta);
void WritePermanentTimeDisplacement();
void TravelPermanentNextRun(TimeSpan delta);
void Freeze();
// Back from `Travel` and `Freeze`.
void Return();
void ReturnPermanent();
void ResetPermanentNextRun();
}

namespace QzoSystemTime {

using namespace Com::Tarv::Utilities::SystemTime;

// These two also tell everybody who listens to UtilitiesEventKeys::ServerTimeStateChange.
void SetServerTime(DateTime time);
void RemoveServerTime();
}
