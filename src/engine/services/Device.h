// What the game is and what it runs on, as servers and support want to know it. A fact that the system keeps to itself
// is an empty text.
#pragma once
#include <string>

namespace Device {
inline constexpr char const* ProductName = "Quizora";
inline constexpr char const* ProductVersion = "55.0.0";
inline constexpr char const* ProductIdentifier = "com.tarv.quizora";

std::string Manufacturer();
std::string Model();
std::string SystemName();
std::string SystemVersion();

// Made once and kept in the data folder, apart from the preferences: a reset of the game does not change it.
std::string Id();

struct Size {
    int Width = 0;
    int Height = 0;
};
Size Screen();

int MemoryMegabytes();
// What the game itself holds at the moment.
int UsedMemoryMegabytes();

std::string Language(); // "de"
std::string Country();  // "AT", or empty
std::string TimeZone(); // "Europe/Vienna"
// Seconds ahead of UTC in winter.
int TimeZoneOffset();

// Whether there is any network; the internet beyond it may still be silent.
bool IsOnline();
// Says it is so whatever the network says: for a server on this machine, and for tests. `Detect` asks the system again.
enum class Network { Detect, Online, Offline };
void SetNetwork(Network network);
}
