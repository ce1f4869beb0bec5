/*
 * Drives the game frame by frame: `Run` paces the frames by the clock, and `Frame` steps the
 * engine's systems in a fixed order. `Start` has to come first, since it ties listeners to the
 * system events, sets how scenes are built and opens the window or sets a bare screen size. `Quit`
 * only sets a flag and saves; the frame under way still finishes, returns false and so ends `Run`.
 * After that, `Linger` can keep requests going without a picture, and `Stop` clears what is
 * pending, so that `Start` can follow again.
 */
#include "engine/Engine.h"

#include "engine/assets/Packaged.h"
#include "engine/assets/Sprites.h"
#include "engine/assets/Template.h"
#include "engine/audio/Audio.h"
#include "engine/frame/Routine.h"
#include "engine/frame/Time.h"
#include "engine/frame/Waiting.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Window.h"
#include "engine/input/Input.h"
#include "engine/input/SystemEvents.h"
#include "engine/layout/Layout.h"
#include "engine/layout/Screen.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/Scene.h"
#include "engine/objects/SceneQueue.h"
#include "engine/services/Http.h"
#include "engine/services/MainThread.h"
#include "engine/services/Preferences.h"

static bool quitting = false;
static int framesPerSecond = 60;
static bool inBackground = false;
// Minus infinity stands for "never paused": now minus that is plus infinity, so any test for
// enough seconds since the return passes.
static double lastReturn = -std::numeric_limits<double>::infinity();

// Like the other events here, this one is made at its first use, so a listener can be added before
// `Start` and during static initialisation.
Event<bool>& Engine::Paused() {
    static Event<bool> event;
    return event;
}
Event<bool>& Engine::Focused() {
    static Event<bool> event;
    return event;
}
Event<>& Engine::WindowClosed() {
    static Event<> event;
    return event;
}
Event<>& Engine::LowMemory() {
    static Event<> event;
    return event;
}
Event<>& Engine::Quitting() {
    static Event<> event;
    return event;
}

double Engine::SecondsSinceReturn() { return inBackground ? 0 : Time::RealNow() - lastReturn; }

// A scene is the template of its name, or starts empty.
static std::unique_ptr<SceneObject> BuildScene(std::string const& name) {
    // For "Lobby", the file asked for is "templates/scenes/Lobby.xml", while the template goes by
    // "scenes/Lobby".
    std::string const file = "scenes/" + name;
    return Packaged::Has("templates/" + file + ".xml") ? Template::Get(file)->Build() : nullptr;
}

void Engine::Start(Options const& options) {
    // Without this, the first frame after an earlier `Quit` would return false at once.
    quitting = false;
    inBackground = false;
    lastReturn = -std::numeric_limits<double>::infinity();
    // Static, so that a second `Start` adds no second listener. The time is also noted when a
    // pause begins, but it counts only once `inBackground` is false again.
    [[maybe_unused]] static auto const followsPauses = Paused().Add([](bool paused) {
        inBackground = paused;
        lastReturn = Time::RealNow();
        if (paused) Preferences::Save(); // the game may never come back
    });
    [[maybe_unused]] static auto const isSilentMeanwhile = Paused().Add(Audio::Hold);
    [[maybe_unused]] static auto const makesRoom = LowMemory().Add(Sprites::FreeUnused);
    Scenes::SetBuilder(BuildScene);
    if (options.screen)
        Window::Open(options.title, options.width, options.height, options.hidden);
    else
        Screen::SetSize({static_cast<float>(options.width), static_cast<float>(options.height)});
}
// At least 1, because `Run` divides by it: 0 becomes 1, and 1000 becomes 240.
void Engine::SetTargetFrameRate(int to) { framesPerSecond = std::clamp(to, 1, 240); }

void Engine::Quit() {
    // The flag is set before the event is raised, so a listener that calls `Quit` again returns
    // here and nothing runs twice.
    if (std::exchange(quitting, true)) return;
    Quitting().Raise();
    Window::RememberPlace();
    // Saved last, so that preferences set by the listeners are included.
    Guard("Preferences", Preferences::Save);
}

void Engine::Linger(std::function<bool()> const& isAwaited, double seconds) {
    constexpr double longestWait = 1; // another request may never be answered
    constexpr double shortestStep = 0.05;
    Window::Hide();
    Audio::Silence();
    for (double const end = Time::RealNow() + seconds; isAwaited() && Time::RealNow() < end;) {
        auto const start = std::chrono::steady_clock::now();
        // With 0.3 seconds left it waits 0.3 at most, otherwise up to a second, and then asks
        // `isAwaited` again.
        Http::WaitForAnswers(std::min(longestWait, end - Time::RealNow()));
        std::chrono::duration<double> const waited = std::chrono::steady_clock::now() - start;
        // Game time moves on even when the wait returns at once: 0.01 seconds count as 0.05, while
        // 0.8 stay 0.8.
        Time::Advance(std::max(waited.count(), shortestStep));
        MainThread::RunPosted();
        Http::Step();
    }
}

void Engine::Stop() {
    Input::CancelPress();
    SceneQueue::Clear();
    Http::CancelAll();
    // After the requests are cancelled, so that anything posted until then is dropped too.
    MainThread::ForgetPosted();
    Input::SetEnabled(true);
    Time::SetScale(1);
}

bool Engine::Frame(double seconds) {
    Time::Advance(seconds);
    Window::Measure();

    // What came from outside is handled before the updates, so they see it in this same frame.
    SystemEvents::Pump();
    MainThread::RunPosted();
    Http::Step();

    Lifecycle::RunStarts();
    Lifecycle::RunUpdates();

    Routines::Step();
    Waiting::Step();
    Tweens::Step(Time::Delta());
    Animator::StepAll(Time::Delta());
    Audio::Step(Time::Delta());

    // Objects that updates, routines or motion have just made get their start before they are laid
    // out.
    Lifecycle::RunStarts();
    Layout::Settle();

    Lifecycle::RunLateUpdates();
    Lifecycle::RunStarts();
    Tweens::ShowStarts();
    // Late updates and the starts after them may have moved or added something, so the layout
    // settles once more before drawing.
    Layout::Settle();
    Renderer::Prepare();

    if (Window::HasGpu()) Renderer::Compose();
    Window::Show();

    Time::BeginEnd();
    Routines::StepFrameEnd();
    Waiting::StepFrameEnd();
    // Destroyed objects are freed after the last routines and waits of the frame, and the scene
    // queue moves on only after that.
    Lifecycle::FreeDestroyed();
    SceneQueue::Step();
    return !quitting;
}

void Engine::Run() {
    using Clock = std::chrono::steady_clock;
    auto last = Clock::now(), due = last;
    for (bool going = true; going;) {
        // By the clock and not from frame to frame: late awakenings would add up to a missed picture. What took longer
        // than a frame is not made up for.
        std::chrono::nanoseconds const interval(1'000'000'000 / framesPerSecond);
        // At 60 frames a second the interval is about 16.7 ms. After a hang of 100 ms, `due` is
        // one interval before now instead of five, so the sleep returns at once and no burst of
        // frames follows.
        due = std::max(due + interval, Clock::now() - interval);
        std::this_thread::sleep_until(due);
        auto const now = Clock::now();
        going = Frame(std::chrono::duration<double>(now - last).count());
        last = now;
    }
}
