// What a player feels of the game's speed and size, each figure beside its limit. It fails when one is over.
// Every measurement has a process of its own, so that a start is cold and no memory is left from another.
//
//     FirstWeekBench [start | week | matches]
#include <SDL2/SDL.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

#include "app/Quizora.h"
#include "backend/GameRun.h"
#include "core/time/DeviceClock.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Program.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Window.h"
#include "engine/objects/Scene.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Log.h"
#include "support/Support.h"
#include "tools/workshop/Driver.h"
#include "tools/workshop/FirstWeek.h"

namespace {

namespace fs = std::filesystem;
using Clock = std::chrono::steady_clock;

// Measures start times, frame times, memory and disk use, prints each figure with its limit and
// turns the verdict into the exit code. A forked child cannot change this variable in its parent,
// so its verdict travels back as its exit status. What a later measurement needs goes through the
// shared temporary folder: one child prepares the veteran whom the next one starts, and
// ManyMatches leaves its memory figure and its player for FreshStart. The order of the calls in
// main therefore matters.
bool allHold = true;

void Tell(char const* what, double figure, double limit, char const* unit) {
    // A figure equal to its limit fails. For whole counts a limit of 1 thus means none at all.
    bool const holds = figure < limit;
    std::printf("%-58s %8.2f   under %6g %-3s %s\n", what, figure, limit, unit, holds ? "" : "  TOO MUCH");
    std::fflush(stdout);
    allHold = allHold && holds;
}

void InOwnProcess(std::function<void()> const& measure) {
    // Text still in the buffer would be copied into the child and printed twice.
    std::fflush(stdout);
    if (pid_t const child = fork()) {
        // Stays at -1, and so counts as a failure, if there is no child to wait for. A child that
        // crashes gives a status other than 0 as well.
        int status = -1;
        waitpid(child, &status, 0);
        allHold = allHold && status == 0;
        return;
    }
    try {
        measure();
    } catch (std::exception const& failure) {
        std::printf("Failed: %s\n", failure.what());
        allHold = false;
    }
    std::fflush(stdout);
    // Leaves without unwinding into main, whose locals and remaining measurements belong to the
    // parent. It does not flush the output either, hence the line before.
    std::_Exit(allHold ? 0 : 1);
}

// The game as the program runs it: by the real clock, with its own services, drawing every frame.
class InAWindow {
public:
    explicit InAWindow(fs::path const& folder) {
        // The environment and the folder have to be set before the game is made, which is why run
        // is an optional that is filled last.
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        setenv("DISPLAY", "", 0); // or the game would not draw
        DataFolder::Set(folder);
        run.emplace(GameRun::Options{});
    }

    // Since the start.
    double SecondsUntil(std::function<bool()> const& holds) {
        for (auto last = Clock::now(); !holds();) {
            if (last - begin > 20s) throw std::runtime_error("The game does not start\n" + Sight::Take().Description());
            // Aims at 60 frames a second but passes on the time that really went by. After a frame
            // of 30 ms the moment to wake has already passed, so the next frame starts at once and
            // is told of some 30 ms.
            std::this_thread::sleep_until(last + 16667us);
            auto const before = std::exchange(last, Clock::now());
            Engine::Frame(std::chrono::duration<double>(last - before).count());
        }
        return std::chrono::duration<double>(Clock::now() - begin).count();
    }

    double FramesDrawnAfter(SDL_WindowEventID what) {
        // The event is only queued here, and the frames that follow take it up. They run without
        // pauses, each told that a sixtieth of a second has passed.
        SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = static_cast<Uint8>(what)}};
        SDL_PushEvent(&event);
        auto const before = Window::FramesShown();
        for (int frame = 0; frame < 20; ++frame) Engine::Frame(1. / 60);
        return static_cast<double>(Window::FramesShown() - before);
    }

private:
    // Set before the constructor's body runs, so the measured time includes making the game.
    Clock::time_point begin = Clock::now();
    std::optional<GameRun> run;
};

void FirstStart(fs::path const& folder) {
    InAWindow game(folder);
    Tell("First start to the splash's buttons", game.SecondsUntil([] { return Sight::Take().Find("guest"); }), 2, "s");
}

void MakeAVeteran(fs::path const& folder) {
    // The Driver is a temporary and gone at the end of this statement, so the game is closed
    // before its folders are moved. It starts an hour back because the next start goes by the real
    // clock.
    Driver({.Player = "veteran", .Folder = folder, .Start = DeviceClock::UtcNow() - 1h});
    fs::rename(folder / "services", folder / "device/services");
}

void SecondStart(fs::path const& folder) {
    InAWindow game(folder / "device");
    auto const inTheLobby = [] {
        // The lobby's name alone is not enough, as its loading may still be in progress.
        return Scenes::Running().Name() == SceneNames::Lobby && !Quizora::Instance().SceneLoadInProgress();
    };
    Tell("A veteran's start to the lobby", game.SecondsUntil(inTheLobby), 1, "s");
    Tell("Frames drawn in a minimised window, of 20", game.FramesDrawnAfter(SDL_WINDOWEVENT_MINIMIZED), 1, "");
    Tell("Frames left out when it is back, of 20", 20 - game.FramesDrawnAfter(SDL_WINDOWEVENT_RESTORED), 1, "");
}

double AnonymousMegabytes() {
    std::ifstream status("/proc/self/status");
    // Reads word by word until the label, whose next word is the number in kilobytes. Pages mapped
    // from files are not part of it.
    for (std::string word; status >> word;)
        if (double kilobytes = 0; word == "RssAnon:" && status >> kilobytes) return kilobytes / 1024;
    throw std::runtime_error("The system does not say how much memory is in use");
}

double MegabytesIn(fs::path const& folder) {
    std::uintmax_t bytes = 0;
    std::error_code vanished;
    // The game may delete a file between its listing and this question. Such a file is skipped
    // instead of ending the measurement.
    for (auto const& entry : fs::recursive_directory_iterator(folder))
        if (auto const size = entry.file_size(vanished); !vanished) bytes += size;
    return static_cast<double>(bytes) / (1 << 20);
}

// Textures get to the driver only when they are drawn, and without a GPU they lie in ordinary memory.
void DrawNowAndThen(Driver& game, Referable const& owner, double& mostMemory) {
    game.FrameComputed.Add(owner, [&mostMemory, frame = 0](double) mutable {
        // Only one frame in 300 is drawn and measured. The drawing comes first, or textures not
        // yet handed over would be missing from the figure.
        if (++frame % 300 != 0) return;
        Window::Screenshot();
        mostMemory = std::max(mostMemory, AnonymousMegabytes());
    });
}

void Week() {
    Program::BatchAsOnAGpu();
    Driver game;
    Referable const listener;
    std::vector<double> frames;
    double mostCalls = 0, mostMemory = 0;
    game.FrameComputed.Add(listener, [&](double milliseconds) {
        frames.push_back(milliseconds);
        mostCalls = std::max(mostCalls, static_cast<double>(Renderer::LastDrawing().calls));
    });
    DrawNowAndThen(game, listener, mostMemory);
    FirstWeek::Play(game, {.Days = 7});
    std::ranges::sort(frames);
    // Of 1000 sorted frames this takes index 990, so the nine slowest do not count.
    Tell("The first week: 99 frames in 100, outside the driver", frames[frames.size() * 99 / 100], 4, "ms");
    Tell("Most draw calls in a frame, batched as for a GPU", mostCalls, 100, "");
    Tell("Most anonymous memory in it", mostMemory, 250, "MB");
}

// What the driver holds on to differs by some megabytes from one match to the next.
double MiddleOfTheLastTen(std::vector<double> const& figures) {
    // Needs at least ten figures; the callers give 200 and 20. The result is the mean of the fifth
    // and sixth in order, so a single outlier does not move it.
    std::vector<double> ten(figures.end() - 10, figures.end());
    std::ranges::sort(ten);
    return (ten[4] + ten[5]) / 2;
}

double MemoryAfter(
    int matches, Driver& game, std::function<void()> const& matchPlayed = [] {}) {
    std::vector<double> memory;
    for (int match = 0; match < matches; ++match) {
        // Every third match differs from the others. The last ten of 200 and the last ten of 20
        // both contain three of these, so the two runs are compared over the same mix.
        FirstWeek::PlayMatch(game, match % 3 == 0 ? 15 : 9);
        Window::Screenshot();
        memory.push_back(AnonymousMegabytes());
        matchPlayed();
    }
    return MiddleOfTheLastTen(memory);
}

void ManyMatches(fs::path const& folder, fs::path const& result) {
    Driver game({.Player = "veteran", .Folder = folder});
    Referable const listener;
    double mostMemory = 0;
    DrawNowAndThen(game, listener, mostMemory);
    std::vector<double> disk;
    double const memory = MemoryAfter(200, game, [&] { disk.push_back(MegabytesIn(folder)); });
    Tell("Most anonymous memory in 200 matches", mostMemory, 250, "MB");
    Tell("The data folder after them, with the services'", disk.back(), 50, "MB");
    // Index 99 is the size after the hundredth match, since the callback adds one entry per match.
    Tell("Its growth in the second hundred", disk.back() - disk[99], 1, "MB");
    // The figure must go to a file, as this process ends before the other one starts.
    std::ofstream(result) << memory;
}

// Whoever plays that much reaches rooms with larger pictures: only a new start of the same player's game tells what
// the long one has left over. A few percent are no leak: after some 400 matches the memory stays the same.
void FreshStart(fs::path const& folder, fs::path const& result) {
    // No player is named: the game goes on with the one that ManyMatches left in this folder.
    Driver game({.Folder = folder});
    Referable const listener;
    double mostMemory = 0;
    DrawNowAndThen(game, listener, mostMemory);
    double after200 = 0;
    std::ifstream(result) >> after200;
    // With 210 MB after the long run and 200 MB after the new start this gives 5 percent.
    Tell("Memory after 200 matches, over that after a new start", (after200 / MemoryAfter(20, game) - 1) * 100, 8, "%");
}
}

int main(int count, char** arguments) {
    // Without an argument all three parts run.
    auto const wanted = [&](std::string_view part) { return count < 2 || part == arguments[1]; };
    // Set before any fork, so that each child inherits it.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Log::SetLowestLevel(Log::Level::Error);
    TempFolder const folder;
    if (wanted("start")) {
        InOwnProcess([&] { FirstStart(folder / "new"); });
        InOwnProcess([&] { MakeAVeteran(folder / "veteran"); });
        InOwnProcess([&] { SecondStart(folder / "veteran"); });
    }
    if (wanted("week")) InOwnProcess(Week);
    if (wanted("matches")) {
        InOwnProcess([&] { ManyMatches(folder / "matches", folder / "memory"); });
        InOwnProcess([&] { FreshStart(folder / "matches", folder / "memory"); });
    }
    return allHold ? 0 : 1;
}
