/*
 * Runs the game in a hidden window against local services, and makes a drive repeatable by
 * supplying the clock, chance, the network's faults and the names. The constructor puts these into
 * hooks that the whole process shares, and CleanUp takes them out, so two drivers at once would
 * disturb each other. Time passes in Frame, which waits for answers, computes one step of the game
 * and throws on a complaint. Waits, taps and PlayOnUntil are built on it and see the game through
 * Sight. Restart, TakeDevice and Kill replace the run while the services live on.
 */
#include "tools/workshop/Driver.h"

#include "backend/GameRun.h"
#include "backend/LocalServer.h"
#include "core/chance/Random.h"
#include "core/collections/ListExtensions.h"
#include "core/numbers/Numbers.h"
#include "core/time/DeviceClock.h"
#include "data/local/Database.h"
#include "data/settings/SettingsStore.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Window.h"
#include "engine/input/Input.h"
#include "engine/layout/Screen.h"
#include "engine/services/Browser.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Device.h"
#include "engine/services/Guid.h"
#include "engine/services/Memory.h"
#include "engine/services/Preferences.h"
#include "engine/services/SafeFile.h"
#include "engine/services/SystemNotice.h"
#include "match/screens/question/Answer.h"
#include "services/language/LocaleManager.h"
#include "tools/workshop/StartingPlayers.h"

#include <fstream>

namespace fs = std::filesystem;

namespace {

Engine::Options WindowOf(std::string const& shape) {
    static std::map<std::string, std::pair<int, int>> const shapes{
        {"phone", {640, 1136}}, {"long", {640, 1422}}, {"tablet", {900, 1200}}, {"wide", {1600, 1000}}};
    auto const found = shapes.find(shape);
    if (found == shapes.end()) throw DriveFailure("A screen is a phone, long, tablet or wide, not " + shape);
    return {.width = found->second.first, .height = found->second.second, .hidden = true};
}

std::string LocaleOf(std::string const& language) {
    static std::map<std::string, std::string> const locales{
        {"en", "en_US"}, {"de", "de_DE"}, {"es", "es_ES"}, {"hi", "hi_IN"}, {"ru", "ru_RU"}};
    auto const found = locales.find(language);
    if (found == locales.end()) throw DriveFailure("The game does not speak " + language);
    return found->second;
}

fs::path NewTemporaryFolder() {
    // mkdtemp writes the name it chose over the six X, so the same string is the path afterwards.
    std::string pattern = (fs::temp_directory_path() / "quizora-drive-XXXXXX").string();
    if (!mkdtemp(pattern.data())) throw DriveFailure("No temporary folder can be made at " + pattern);
    return pattern;
}

// What a box holds and which tests a player is in follow from such names. The game and its services draw apart, since
// their threads don't keep an order.
struct DrawnNames {
    Random game, services;

    static DrawnNames& Present() {
        static DrawnNames names{Random(0), Random(0)};
        return names;
    }
};
// Call it on the thread that plays the game: its id decides from which of the two sequences a name
// is drawn.
void DrawNamesFrom(DrawnNames const& start) {
    static std::mutex lock;
    DrawnNames::Present() = start;
    Guid::SetSource([gameThread = std::this_thread::get_id()](std::size_t count) {
        // Several threads of the services may want a name at once, and would otherwise change the
        // same generator together.
        std::scoped_lock const held(lock);
        Random& random =
            std::this_thread::get_id() == gameThread ? DrawnNames::Present().game : DrawnNames::Present().services;
        std::string bytes(count, '\0');
        for (char& byte : bytes) byte = static_cast<char>(random.Next(256));
        return bytes;
    });
}

// Everything that a player's past has left behind: files, the time, and what chance brings next.
struct Past {
    using Key = std::tuple<std::string, std::string, std::string, int, DateTime, std::map<std::string, std::string>>;

    fs::path Folder;
    TimeSpan Passed{};
    Random Rules, Effects;
    DrawnNames Names;
    std::vector<std::string> Notices;

    static std::map<Key, Past>& All() {
        // The kept folders have to outlive the drivers that copy from them, so they are removed
        // only when the program ends.
        static struct Pasts : std::map<Key, Past> {
            ~Pasts() {
                std::error_code ignored;
                for (auto const& [key, past] : *this) fs::remove_all(past.Folder, ignored);
            }
        } all;
        return all;
    }
};

// Places count from the top and pixels from the bottom. On a screen of 640 by 1136 the place
// (0.25, 0.1) is the pixel (160, 1022.4).
Vector2 PixelAt(Vector2 place) { return Screen::Size() * Vector2{place.x, 1 - place.y}; }

// The buttons that lead on without asking anything of the player.
Sight::Target const* WayOn(Sight const& sight) {
    if (sight.Shows("ForfeitDiscountModal")) return sight.Find("leave"); // after a match, and at a capsule machine
    // A box is lost when the slots are full.
    if (auto const* leave = sight.Find("QuitOverlay/frame/panel/content/leave"); leave && sight.Scene == "Results")
        return leave;
    // A new player's second chance is free, and can't be declined.
    if (sight.Shows("TryAgainLifelineModal") && !sight.Find("decline")) return sight.Find("life/buy");
    // The last subject on offer is the free one.
    if (auto const* start = sight.Find("subjects/view/start")) return start;
    // A subject is picked only while no start button is in sight. Going backwards finds the last
    // one first.
    for (auto const& target : sight.Targets | std::views::reverse)
        if (target.Path.find("/subjects/view/subjects/") != std::string::npos) return &target;
    // The order of the targets decides, not that of the names. The result points into the sight
    // and is good only as long as that lives.
    for (auto const& target : sight.Targets)
        for (std::string_view const name :
             {"/anywhere", "/stay", "/continue", "/today/claim", "/home", "/page/back", "/discard", "/panel/close"})
            if (target.Path.ends_with(name)) return &target;
    return nullptr;
}

HttpResponse NoAnswer() { return {.Error = "The connection was lost"}; }

// The words are tried before the number, so "503" becomes an answer with that status and the error
// "503 Refused". Anything else throws before a fault is planned.
Http::Interference InterferenceOf(std::string const& kind) {
    if (kind == "silence") return {false, NoAnswer(), 15};
    // Without an answer of its own this one lets the server's through, late.
    if (kind == "slow") return {true, std::nullopt, 8};
    if (kind == "cut") return {true, NoAnswer()};
    if (kind == "broken") return {true, HttpResponse{.Status = 200, .Body = "{\"token\": \"ab"}};
    if (kind == "wrong") return {false, HttpResponse{.Status = 200, .Body = "<html>Welcome to our hotel</html>"}};
    if (auto const status = ReadNumber<long>(kind))
        return {false, HttpResponse{.Status = *status, .Body = "Refused", .Error = kind + " Refused"}};
    throw DriveFailure("A fault is silence, slow, cut, broken, wrong or a status, not " + kind);
}
}

// The folder is chosen from the options, so they have to be declared before it in the class.
Driver::Driver(DriverOptions given)
    : options(std::move(given))
    , folder(options.Folder.empty() ? NewTemporaryFolder() : options.Folder) {
    Memory::KeepCompact();
    // No destructor runs for an object whose constructor throws, so the hooks that were already
    // replaced have to be given back here.
    try {
        // SDL looks at this when it opens the sound, so it has to stand before the game starts.
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        auto const lastVisit = SafeFile::Read(LastVisit());
        // Time is counted from the start in the options. A last visit two days after it gives two
        // days, and one before it gives zero. A player whose past is still to be lived begins
        // below zero, by his age.
        passed = lastVisit ? std::max(DateTime::ParseIso(*lastVisit) - options.Start, TimeSpan{})
                           : -StartingPlayers::Age(options.Player);
        auto const rightTime = [this] { return options.Start + passed.load(); };
        // The thread that constructs the driver counts as the game's and gets the device's error.
        // Any other thread gets the services' error, which is atomic for that reason.
        DeviceClock::Replace(
            [this, rightTime, game = std::this_thread::get_id()] {
                return rightTime() + (std::this_thread::get_id() == game ? clockError : servicesError.load());
            },
            rightTime);
        // The generators have seeds of their own: with seed 1 the rules start from 1, the effects
        // from 2 and the names from 2000001 and 3000001.
        Torvick::Rand() = Random(options.Seed);
        EffectRand() = Random(options.Seed + 1);
        // A folder that was played in has used those names.
        if (!fs::exists(folder / "services"))
            DrawNamesFrom({Random(options.Seed + 2'000'000), Random(options.Seed + 3'000'000)});
        SettingsStore::Override(options.Settings);
        Browser::SetOpener([this](std::string const&) { return ++pagesOpened > 0; });
        SystemNotice::SetReceiver([this](auto const&, std::string const& text) {
            notices.push_back(text);
            return true;
        });
        Http::SetInterference([this](HttpRequest const& request) { return FateOf(request); });
        SetNetwork(true);
        bool const isNew = options.Player == "new";
        // A folder with a last visit already holds its player, and a new player has no past; both
        // begin with what the folder holds.
        if (isNew || lastVisit)
            services = std::make_unique<LocalServer>(folder / "services");
        else
            LiveThePast();
        StartGame();
        if (!isNew) StartingPlayers::Arrive(*this);
    } catch (...) {
        CleanUp();
        throw;
    }
}

Driver::~Driver() { CleanUp(); }

// Lives a past once and keeps its files, time, chance and notices. A later driver with the same
// key copies the files instead, and both ways end in the same steps, so both players go on alike.
void Driver::LiveThePast() {
    Past::Key const key{options.Player, options.Language, options.Shape, options.Seed, options.Start, options.Settings};
    auto known = Past::All().find(key);
    // In a folder of the caller's the past is lived even if it is known.
    if (known != Past::All().end() && options.Folder.empty()) {
        fs::copy(known->second.Folder, folder, fs::copy_options::recursive);
    } else {
        services = std::make_unique<LocalServer>(folder / "services");
        StartGame();
        StartingPlayers::Live(options.Player, *this);
        // The game and then the services have to be gone before the folder is copied, or they
        // could still be writing to it.
        EndGame();
        services.reset();
        Past const past{NewTemporaryFolder(), passed.load(),         Torvick::Rand(),
                        EffectRand(),         DrawnNames::Present(), notices};
        fs::copy(folder, past.Folder, fs::copy_options::recursive);
        known = Past::All().insert_or_assign(key, past).first;
    }
    // The server is built before the generators are put back, so what its construction draws here
    // is wound back.
    services = std::make_unique<LocalServer>(folder / "services");
    Past const& past = known->second;
    passed = past.Passed;
    Torvick::Rand() = past.Rules;
    EffectRand() = past.Effects;
    DrawnNames::Present() = past.Names;
    notices = past.Notices;
}

// Also runs after a constructor that failed halfway, so there may be no run yet. The run goes
// before the services, to which it holds a bare pointer.
void Driver::CleanUp() {
    if (run) run->Quit();
    run.reset();
    services.reset();
    Guid::SetSource({});
    Http::SetInterference({});
    Browser::SetOpener({});
    SystemNotice::SetReceiver({});
    SettingsStore::Override({});
    Device::SetNetwork(Device::Network::Detect);
    DeviceClock::Replace({});
    if (!options.Folder.empty()) {
        // The next driver in this folder reads this back as its last visit. The time is written in
        // whole seconds.
        std::ofstream(LastVisit()) << (options.Start + passed.load()).ToString("yyyy-MM-dd HH:mm:ss");
        return;
    }
    // An exception that left the destructor would end the program, so a folder that can't be
    // removed stays.
    std::error_code ignored;
    fs::remove_all(folder, ignored);
}

void Driver::StartGame() {
    DataFolder::Set(DeviceFolder());
    // The process lives on through a restart, so the preferences have to be read again from the
    // folder just set, which may be another device's.
    Preferences::Reload();
    LocaleManager::SetDeviceLocaleOverride(LocaleOf(options.Language));
    hasQuit = false;
    run = std::make_unique<GameRun>(GameRun::Options{WindowOf(options.Shape), services.get()});
    // Listeners hear of the new run before its first frame.
    Started.Raise();
    Frame();
}

// Counts only the time in which this thread was computing, not its waits or the work of other
// threads. 2 seconds and 500000 nanoseconds give 2000.5.
static double ThreadMilliseconds() {
    timespec used{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
    return static_cast<double>(used.tv_sec) * 1e3 + static_cast<double>(used.tv_nsec) / 1e6;
}

void Driver::Frame() {
    // After the game has quit, time stands still: a Wait ends without effect, and a WaitUntil
    // fails unless its condition holds.
    if (hasQuit) return;
    passed = passed.load() + std::chrono::duration_cast<TimeSpan>(std::chrono::duration<double>(frameSeconds));
    // Answers are awaited before the step, so how fast the machine is doesn't decide in which
    // frame they arrive.
    Http::WaitForAnswers();
    double const before = ThreadMilliseconds();
    hasQuit = !Engine::Frame(frameSeconds);
    FrameComputed.Raise(ThreadMilliseconds() - before);
    templates.Look();
    Check();
}

void Driver::Check() {
    // Taking empties the list, so a complaint is thrown once and doesn't spoil the frames after
    // it.
    std::string const all = ListExtensions::Join(complaints.Take(), "\n");
    if (!all.empty()) throw DriveFailure(all);
}

void Driver::Wait(double seconds) {
    // Rounds up to whole frames: 0.05 seconds take two, and zero takes none.
    for (double waited = 0; waited < seconds; waited += frameSeconds) Frame();
}

void Driver::WaitUntil(std::function<bool()> const& holds, std::string const& what, double seconds) {
    constexpr double betweenLooks = 0.1;
    // The condition is asked before the first frame and once more when the time is up. The seconds
    // are the game's, not the real ones.
    for (double waited = 0; !holds(); waited += betweenLooks) {
        if (waited >= seconds) throw WaitedInVain("Waited in vain for " + what + "\n" + See().Description());
        Wait(betweenLooks);
    }
}

void Driver::WaitFor(std::string const& what, double seconds) {
    WaitUntil([&] { return See().Shows(what); }, "\"" + what + "\"", seconds);
}

void Driver::Tap(std::string const& what) {
    constexpr float stillWithin = 6; // pixels; a button that pulses counts as still
    std::optional<Vector2> pixel;
    // Needs two looks in a row that both find the target. From (100, 200) to (103, 204) it moved
    // by 5 pixels and counts as still. A look that misses it starts the comparison anew.
    auto const standsStill = [&] {
        Sight const sight = See();
        auto const* target = sight.Find(what);
        auto const before = std::exchange(pixel, target ? std::optional(target->Pixel) : std::nullopt);
        return pixel && before && (*pixel - *before).Length() < stillWithin;
    };
    WaitUntil(standsStill, "\"" + what + "\" to tap");
    Press(*pixel);
}

void Driver::TapAt(Vector2 place) { Press(PixelAt(place)); }

void Driver::Press(Vector2 pixel) {
    // Set back before the touch, since its own frames may already send requests that a fault
    // delays.
    delayed = 0;
    Tapping.Raise(pixel);
    Input::Press(pixel);
    for (int i = 0; i < framesOfTouch; ++i) Frame();
    Input::Release();
    // One more frame lets the game see that the finger is gone.
    Frame();
}

void Driver::Drag(Vector2 from, Vector2 to) {
    constexpr int steps = 8;
    Input::Press(PixelAt(from));
    for (int step = 1; step <= steps; ++step) {
        // The first of the eight moves already leaves the start and the last lands exactly on the
        // goal: from 0.2 to 0.8 the first is at 0.275.
        Input::Move(PixelAt(Lerp(from, to, static_cast<float>(step) / steps)));
        Frame();
    }
    Input::Release();
    Frame();
}

void Driver::Type(std::string const& text) {
    Input::Type(text);
    Frame();
}

void Driver::Back() {
    Input::BackKey().Raise();
    Frame();
}

// None while a tap would not reach such an answer.
static std::optional<Vector2> PlaceOfAnswer(bool right) {
    for (Sight::Target const& target : Sight::Take().Targets) {
        auto const* const answer = target.Object->Get<View::Answer>();
        if (answer && answer->IsCorrect() == right && answer->TakesTaps()) return target.Pixel;
    }
    return std::nullopt;
}

bool Driver::CanAnswer() const { return PlaceOfAnswer(true).has_value(); }

// The ladder before the question may want a tap.
void Driver::Answer(bool right) {
    std::optional<Vector2> place;
    WaitUntil(
        [&] {
            // This tap has a patience of its own, which doesn't count towards that of the answer.
            if (See().Find("ladder/anywhere")) Tap("ladder/anywhere");
            return (place = PlaceOfAnswer(right)).has_value();
        },
        right ? "the right answer" : "a wrong answer");
    // No frame was computed since the place was found, so it still holds.
    Press(*place);
}

void Driver::PlayOnUntil(std::function<bool(Sight const&)> const& holds, std::string const& what) {
    constexpr int mostSteps = 1000;
    // The back key gets one try at a dialog. If the same target is in front at the next attempt,
    // the key didn't help, and the later cases press that target instead.
    std::string lastLeft;
    for (int step = 0; step < mostSteps; ++step, Wait(options.Pace)) {
        Sight const sight = See();
        if (holds(sight)) return;
        // Nothing can be touched yet, but the loop still waits for its pace, so the game moves on.
        if (sight.Targets.empty() || sight.Settling || sight.Scene == "Splash") continue;
        // The last target is taken for the frontmost. The cases below go from the surest to the
        // crudest: a question, a known way on, the back key, and in the end whatever is in front.
        auto const& front = sight.Targets.back();
        bool const tutorial = sight.Shows("FTUEModal"); // there the back key would ask whether to quit
        if (CanAnswer() && sight.Dialogs.empty())
            Answer(true);
        else if (auto const* on = WayOn(sight))
            Press(on->Pixel);
        else if (!tutorial && !sight.Dialogs.empty() && std::exchange(lastLeft, front.Path) != front.Path)
            Back();
        else if (sight.Scene == "Lobby" && sight.Dialogs.empty() &&
                 (sight.Find("header/back") || sight.Find("PlayerProfileView/player/back")))
            Back();
        else if (sight.Scene == "Lobby" && front.Path.find("/topBar/") != std::string::npos)
            continue; // a page is still on its way in
        else if (!sight.Dialogs.empty() || (sight.Scene != "Game" && !sight.IsLobbyAtRest()))
            Press(front.Pixel);
    }
    throw WaitedInVain("No way leads to " + what + "\n" + See().Description());
}

// The greetings of the lobby come one after the other, so it has to stay calm for a while.
void Driver::ReachLobby(std::function<void(Sight const&)> const& onTheWay) {
    constexpr int calmLooks = 4;
    int calm = 0;
    PlayOnUntil(
        [&](Sight const& sight) {
            if (onTheWay) onTheWay(sight);
            // One look at a lobby that isn't at rest starts the count again. At a pace of half a
            // second, four calm looks span at least a second and a half.
            return (calm = sight.IsLobbyAtRest() ? calm + 1 : 0) == calmLooks;
        },
        "the lobby");
}

void Driver::Picture(fs::path const& file) {
    // A bare file name has no parent, and there is no folder to make.
    if (file.has_parent_path()) fs::create_directories(file.parent_path());
    Window::Screenshot().Save(file);
}

// Computes no frame, so the game meets the new time in the next one.
void Driver::MoveClock(TimeSpan by) { passed = passed.load() + by; }

void Driver::SetNetwork(bool on) {
    // The flag makes FateOf drop requests, and the device's setting is what the game can ask
    // about; they have to agree.
    online = on;
    Device::SetNetwork(on ? Device::Network::Online : Device::Network::Offline);
}

void Driver::Fault(std::string const& path, std::string const& kind, int times) {
    Interfere(path, InterferenceOf(kind), times);
}

void Driver::Interfere(std::string const& path, Http::Interference interference, int times) {
    faults.push_back({path, std::move(interference), times});
}

Http::Interference Driver::FateOf(HttpRequest const& request) {
    // Only the local server can be reached. A request to any other address ends like a lost
    // connection, as does each one while offline or frozen.
    if (!online || frozen || !request.Address.starts_with(services->Address())) return {false, NoAnswer()};
    // The earliest planned fault that fits and has uses left is taken. After one "silence" and two
    // "slow" for a path, the first request meets silence, the next two are slow and the fourth
    // goes through. Used up faults stay in the list with zero.
    for (auto& fault : faults)
        if (fault.times > 0 && request.Address.find(fault.path) != std::string::npos) {
            --fault.times;
            delayed += fault.interference.DelaySeconds;
            return fault.interference;
        }
    return {};
}

void Driver::Resize(std::string const& shape) {
    // An unknown shape throws here, before anything has changed. The shape is then kept in the
    // options, so that a restart opens the same window.
    auto const window = WindowOf(shape);
    Window::Open({}, window.width, window.height, window.hidden);
    options.Shape = shape;
}

void Driver::SetPaused(bool on) {
    Engine::Paused().Raise(on);
    Frame();
}

void Driver::EndGame() {
    run->Quit();
    // Requests sent while quitting are answered before the run is gone, and the check comes last
    // to catch complaints from taking it apart.
    Http::WaitForAnswers();
    run.reset();
    Check();
}

void Driver::Restart() {
    EndGame();
    StartGame();
}

void Driver::TakeDevice(std::string const& name) {
    EndGame();
    // Changed between the two runs, so what the old one writes on quitting stays in its own
    // device's folder.
    device = name;
    StartGame();
}

// The files are put aside as they are now, and brought back after whatever the game writes while it is taken apart.
void Driver::Freeze() {
    // A second call keeps the first copy. Kill calls this too, so an earlier Freeze decides which
    // moment survives.
    if (std::exchange(frozen, true)) return;
    Com::Tarv::Sqlite::Database::Flush();
    fs::path const aside = folder / "killed";
    fs::create_directories(aside);
    // A file may be gone between being listed and being copied, and that mustn't throw.
    std::error_code vanished;
    for (auto const& entry : fs::directory_iterator(DeviceFolder()))
        fs::copy(entry.path(), aside / entry.path().filename(), fs::copy_options::recursive, vanished);
}

void Driver::Kill() {
    Http::WaitForAnswers();
    Freeze();
    // The run is dropped without Quit. What its destructor still writes goes into the folder that
    // is thrown away below.
    run.reset();
    // Must be lifted before the new start, or the requests of the next run would be dropped too.
    frozen = false;
    // A folder can't be renamed onto one that holds files, so the old one has to go first.
    fs::remove_all(DeviceFolder());
    fs::rename(folder / "killed", DeviceFolder());
    Check();
    StartGame();
}
