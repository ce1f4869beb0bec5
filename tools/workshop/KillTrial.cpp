#include "tools/workshop/KillTrial.h"

#include "core/chance/Random.h"
#include "core/numbers/Numbers.h"
#include "core/time/DeviceClock.h"
#include "data/local/Database.h"
#include "engine/services/SafeFile.h"
#include "shop/vip/VIPHelper.h"
#include "tools/workshop/Driver.h"
#include "tools/workshop/OwnProcess.h"
#include "tools/workshop/Script.h"
#include "tools/workshop/StoredChanges.h"

#include <iostream>
#include <sstream>
#include <thread>

namespace fs = std::filesystem;
using Microseconds = std::chrono::microseconds;

namespace {

// Between a game and the next on its folder.
constexpr TimeSpan timeAside = 10min;

void Run(Driver& game, std::string const& commands) {
    std::istringstream script(commands);
    for (std::string command; std::getline(script, command, ';');) Script::Run(game, command, std::cout);
}

void Settle(Driver& game) { Run(game, "lobby; wait 1; lobby"); }

void Copy(fs::path const& from, fs::path const& to) {
    fs::remove_all(to);
    fs::copy(from, to, fs::copy_options::recursive);
}

std::string TextOf(Possessions const& possessions) {
    std::string text;
    for (auto const& [what, value] : possessions) text += what + '\t' + value + '\n';
    return text;
}

Possessions Parse(std::istream& text) {
    Possessions possessions;
    for (std::string what, value; std::getline(text, what, '\t') && std::getline(text, value);) possessions[what] = value;
    return possessions;
}

std::string Difference(Possessions const& before, Possessions const& after) {
    std::string text;
    auto const note = [&](std::string const& what, std::string const& was, std::string const& is) {
        text += (text.empty() ? "" : ", ") + what + ": " + was + " -> " + is;
    };
    auto const in = [](Possessions const& possessions, std::string const& what) {
        auto const found = possessions.find(what);
        return found == possessions.end() ? "none" : found->second;
    };
    for (auto const& [what, value] : before)
        if (in(after, what) != value) note(what, value, in(after, what));
    for (auto const& [what, value] : after)
        if (!before.contains(what)) note(what, "none", value);
    return text.empty() ? "nothing" : text;
}

Possessions Owned() {
    auto possessions = Belongings::InFile();
    if (auto const end = VIPHelper::GetVipEndTime()) possessions["membership until"] = end->ToString("yyyy-MM-dd");
    return possessions;
}

// Some greetings wait for the next start, and may bring something.
Possessions OwnedInTheEnd(Driver& game, std::function<bool(Possessions const&)> const& isEnough = {}) {
    constexpr int mostStarts = 4;
    Settle(game);
    auto possessions = Owned();
    for (int i = 0; i < mostStarts; ++i) {
        game.Restart();
        Settle(game);
        auto const before = std::exchange(possessions, Owned());
        if (isEnough ? isEnough(possessions) : possessions == before) break;
    }
    return possessions;
}

// The simulated store has taken the player's money, and the game has not confirmed it.
bool HasPaid(fs::path const& place) {
    return SafeFile::Read(place / "device/store_payments.json").value_or("").find("\"confirmed\":false") != std::string::npos;
}

}

void KillTrial::MakePlayer(fs::path const& folder, int seed) {
    OwnProcess::Run(folder / "log", [&] {
        Driver const game({.Seed = seed, .Player = "veteran", .Folder = folder / "game"});
        return std::string();
    }).Answered();
}

KillTrial::KillTrial(ValuableAction const& chosen, fs::path place, int givenSeed)
    : action(chosen)
    , folder(std::move(place))
    , seed(givenSeed) {}

// The rules draw the same in every game, so that all bring the same prizes.
void KillTrial::Act(Driver& game, std::function<void()> const& onBegin) const {
    Run(game, action.Approach);
    Torvick::Rand() = Random(seed);
    onBegin();
    Run(game, action.Act);
    Settle(game);
}

void KillTrial::Prepare(fs::path const& player) {
    auto const log = folder / "log";
    auto const ready = folder / "ready", undisturbed = folder / "undisturbed";
    Copy(player / "game", ready);
    begin = DateTime(ParseNumber<std::int64_t>(
        OwnProcess::Run(log, [&] {
            Driver game({.Folder = ready});
            Settle(game);
            Run(game, action.Preparation);
            game.Restart();
            Settle(game);
            return NumberText(DeviceClock::UtcNow().Ticks());
        }).Answered()), DateTimeKind::Utc);

    Copy(ready, undisturbed);
    std::istringstream facts(OwnProcess::Run(log, [&] {
        Driver game({.Folder = undisturbed, .Start = begin});
        Settle(game);
        std::chrono::steady_clock::time_point start;
        Act(game, [&] {
            Com::Tarv::Sqlite::Database::CommitEachAlone();
            StoredChanges::Count();
            start = std::chrono::steady_clock::now();
        });
        auto const took = std::chrono::duration_cast<Microseconds>(std::chrono::steady_clock::now() - start);
        return NumberText(DeviceClock::UtcNow().Ticks()) + ' ' + NumberText(StoredChanges::Counted()) + ' ' +
               NumberText(took.count());
    }).Answered());
    std::int64_t ticks = 0, delay = 0;
    facts >> ticks >> length.Change >> delay;
    length.Delay = Microseconds(delay);
    end = DateTime(ticks, DateTimeKind::Utc) + timeAside;

    auto const ownedAt = [&](DateTime start) {
        std::istringstream text(OwnProcess::Run(log, [&] {
            Driver game({.Folder = undisturbed, .Start = start});
            return TextOf(OwnedInTheEnd(game));
        }).Answered());
        return Parse(text);
    };
    after = ownedAt(end);
    Copy(ready, undisturbed);
    before = ownedAt(action.IfDone == ValuableAction::Again::ByItself ? begin : end);
    if (before == after) throw DriveFailure("It changes nothing that the player owns");
}

std::string KillTrial::Effect() const { return Difference(before, after); }

void KillTrial::PlayUntilKilled(fs::path const& place, Moment moment) const {
    Driver game({.Folder = place, .Start = begin});
    Settle(game);
    Act(game, [&] {
        Com::Tarv::Sqlite::Database::CommitEachAlone();
        if (moment.Change >= 0) return StoredChanges::KillAfter(moment.Change, moment.Delay);
        std::thread([=] {
            std::this_thread::sleep_for(moment.Delay);
            StoredChanges::Kill();
        }).detach();
    });
    StoredChanges::Kill();
}

// Whoever sees it undone does it again, and whoever has his prize tries for a second.
void KillTrial::TryAgain(Driver& game, bool isDone) const {
    using enum ValuableAction::Again;
    if (action.IfDone == ByItself || (isDone && action.IfDone == Possible)) return;
    try {
        Act(game, [] {});
    } catch (DriveFailure const& failure) {
        if (!isDone) throw;
        std::cout << "It can't be done again: " << failure.what() << std::endl;
    }
}

KillTrial::Verdict KillTrial::Judge(fs::path const& place) const {
    bool const hasPaid = HasPaid(place);
    Driver game({.Folder = place, .Start = end});
    Settle(game);
    auto const left = Owned();
    auto const verdict = left == after ? Verdict::After : left == before ? Verdict::Before : Verdict::Halfway;
    if (hasPaid && verdict != Verdict::After)
        throw DriveFailure("The player has paid, and the kill left " + Difference(before, left));
    TryAgain(game, verdict == Verdict::After);
    auto const last = OwnedInTheEnd(game, [&](Possessions const& owned) { return owned == after; });
    if (last != after)
        throw DriveFailure("The kill left " + Difference(before, left) + "; in the end, there was " +
                           Difference(before, last) + " instead of " + Difference(before, after));
    return verdict;
}

KillTrial::Verdict KillTrial::Kill(Moment moment, std::string const& name) const {
    auto const game = folder / name, log = folder / (name + ".log");
    Copy(folder / "ready", game);
    if (auto const played = OwnProcess::Run(log, [&] { return PlayUntilKilled(game, moment), std::string(); });
        !played.Killed)
        played.Answered();
    auto const verdict = static_cast<Verdict>(ParseNumber<int>(
        OwnProcess::Run(log, [&] { return NumberText(static_cast<int>(Judge(game))); }).Answered()));
    fs::remove_all(game);
    fs::remove(log);
    return verdict;
}
