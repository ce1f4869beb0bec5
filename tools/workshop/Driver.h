// Plays the real game without a display, with its local services, as fast as frames can be computed. `drive`, `monkey`
// and the journeys among the tests all go through it:
//
//     Driver game({.Player = "veteran"});
//     game.Tap("Play");
//     game.WaitFor("Game");
//     game.Picture("build/journeys/matchmaking.png");
//
// Whatever can't be done, and any crash report that was not expected (see Complaints), throws a DriveFailure.
#pragma once
#include "core/time/DateTime.h"
#include "engine/services/Http.h"
#include "tools/workshop/Complaints.h"
#include "tools/workshop/ShownTemplates.h"
#include "tools/workshop/Sight.h"

#include <atomic>
#include <map>

class GameRun;
class LocalServer;

struct DriveFailure : std::runtime_error {
    using std::runtime_error::runtime_error;
};
// The game is sound, but shows no such thing.
struct WaitedInVain : DriveFailure {
    using DriveFailure::DriveFailure;
};

struct DriverOptions {
    int Seed = 1;
    std::string Language = "en";
    std::string Shape = "phone"; // or long, tablet, wide
    // "new" stands before the splash's buttons; the others are in the lobby. See StartingPlayers.h.
    std::string Player = "new";
    std::map<std::string, std::string> Settings{};
    // Keeps the device and the services; without one, a temporary folder does. Whoever was played there before is
    // played on, and not before his last visit.
    std::filesystem::path Folder{};
    double Pace = 0.5; // seconds between two steps of `PlayOnUntil`
    DateTime Start = DateTime::Utc(2027, 3, 1, 12);
};

class Driver {
public:
    static constexpr double frameSeconds = 1. / 30;
    static constexpr int framesOfTouch = 3; // a person's finger rests for a tenth of a second on what it taps
    static constexpr double patience = 30;  // seconds of the game that a step waits for what it needs

    explicit Driver(DriverOptions given = {});
    ~Driver();

    void Frame();
    void Wait(double seconds);
    void WaitUntil(std::function<bool()> const& holds, std::string const& what, double seconds = patience);
    // Until `Sight::Shows` it.
    void WaitFor(std::string const& what, double seconds = patience);

    Sight See() const { return Sight::Take(); }
    // Waits until `Sight::Find` finds it and it stands still.
    void Tap(std::string const& what);
    void Tap(Sight::Target const& target) { Press(target.Pixel); }
    // Places are fractions of the screen, from its upper left corner.
    void TapAt(Vector2 place);
    void Drag(Vector2 from, Vector2 to);
    void Type(std::string const& text);
    void Back();
    // Waits for a question, and taps its right answer or a wrong one.
    void Answer(bool right);
    bool CanAnswer() const;
    // Answers right, follows the tutorial, closes dialogs and taps through rewards.
    void PlayOnUntil(std::function<bool(Sight const&)> const& holds, std::string const& what);
    void ReachLobby(std::function<void(Sight const&)> const& onTheWay = {});
    void Picture(std::filesystem::path const& file);

    // The device's clock and the services'.
    void MoveClock(TimeSpan by);
    // How far the device's clock is wrong. The services stand elsewhere and go right, or on the same device, as they do
    // where people play: then they are as wrong.
    enum class ServicesAre { Elsewhere, OnTheDevice };
    void SetClockError(TimeSpan ahead, ServicesAre services = ServicesAre::Elsewhere) {
        clockError = ahead;
        servicesError = services == ServicesAre::OnTheDevice ? ahead : TimeSpan{};
    }
    void SetNetwork(bool on);
    // The next requests whose address holds `path` meet this fate: silence, slow, 500, broken, wrong, cut, or a status.
    void Fault(std::string const& path, std::string const& kind, int times = 1);
    void ClearFaults() { faults.clear(); }
    // The same with an answer of one's own; without one the server answers.
    void Interfere(std::string const& path, Http::Interference interference, int times = 1);
    // What the game said while it was in the background, the oldest first.
    std::vector<std::string> const& Notices() const { return notices; }
    // How many pages it has opened in the browser.
    int PagesOpened() const { return pagesOpened; }
    // How long the faults since the last tap have held answers up.
    double SecondsOfDelay() const { return delayed; }

    // Gives the window another of the shapes that the options name.
    void Resize(std::string const& shape);
    void SetPaused(bool on);
    // Closes the window and starts again; or the same after a kill, of which the game hears nothing.
    void Restart();
    void Kill();
    // The same as a restart, on another of the player's devices; each keeps its own data. The first is "device".
    void TakeDevice(std::string const& name);
    // Fixes the moment of the next `Kill`, also in the middle of a frame: what the game writes or sends later is lost.
    void Freeze();
    // The game has ended by itself; only a restart goes on.
    bool HasQuit() const { return hasQuit; }

    ShownTemplates& Templates() { return templates; }
    LocalServer& Services() { return *services; }
    DriverOptions const& Options() const { return options; }
    std::filesystem::path DeviceFolder() const { return folder / device; }

    // The game was started anew.
    Event<> Started;
    // Before a finger comes down on that pixel.
    Event<Vector2> Tapping;
    // After each frame: the milliseconds of the processor that it took on the main thread.
    Event<double> FrameComputed;

private:
    struct PlannedFault {
        std::string path;
        Http::Interference interference;
        int times;
    };

    void StartGame();
    void EndGame();
    // A player who is not new has a past. The next one of this program who asks for the same goes on from there.
    void LiveThePast();
    void CleanUp();
    std::filesystem::path LastVisit() const { return folder / "last-visit"; }
    void Check();
    void Press(Vector2 pixel);
    Http::Interference FateOf(HttpRequest const& request);

    DriverOptions options;
    std::filesystem::path folder;
    std::string device = "device";
    std::atomic<TimeSpan> passed{}; // since the start; the services read it on their threads
    TimeSpan clockError{};
    std::atomic<TimeSpan> servicesError{};
    Complaints complaints;
    ShownTemplates templates;
    std::unique_ptr<LocalServer> services;
    std::unique_ptr<GameRun> run;
    std::vector<PlannedFault> faults;
    std::vector<std::string> notices;
    int pagesOpened = 0;
    double delayed = 0;
    bool online = true;
    bool frozen = false;
    bool hasQuit = false;
};
