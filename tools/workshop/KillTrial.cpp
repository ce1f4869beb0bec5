/*
 * Plays a valuable action once undisturbed, then replays it from the same saved folder with a
 * kill, a second tap or the back key in its way. Prepare must come first: it leaves the ready
 * folder, the possessions before and after, both clock times and the length, which Kill and
 * TapTwice only read. Games run in child processes, so results return as text that Play parses
 * into the members and Conclude into a verdict. Judge compares what is left with before and after,
 * may try the action again, and throws if the end is wrong.
 */
#include "tools/workshop/KillTrial.h"

#include "core/chance/Random.h"
#include "core/numbers/Numbers.h"
#include "core/time/DeviceClock.h"
#include "data/local/Database.h"
#include "engine/frame/Waiting.h"
#include "engine/input/Input.h"
#include "engine/objects/SceneObject.h"
#include "engine/services/SafeFile.h"
#include "events/leagues/LeaguesHelper.h"
#include "events/streaks/PlayerGiftboxStreakEventProgress.h"
#include "lobby/goals/PlayerAchievement.h"
#include "lobby/goals/PlayerGoal.h"
#include "shop/producers/PlayerItemProducerStore.h"
#include "shop/vip/VIPHelper.h"
#include "tools/workshop/Driver.h"
#include "tools/workshop/OwnProcess.h"
#include "tools/workshop/Script.h"
#include "tools/workshop/StoredChanges.h"

#include <iostream>
#include <sstream>
#include <thread>

namespace fs = std::filesystem;

namespace {

// Between a game and the next on its folder.
constexpr TimeSpan timeAside = 1s;

// A semicolon ends a command, so none can contain one. The script "a; b" runs "a" and then " b"
// with its blank, and an empty script runs nothing.
void Run(Driver& game, std::string const& commands) {
    std::istringstream script(commands);
    for (std::string command; std::getline(script, command, ';');) Script::Run(game, command, std::cout);
}

// Its rules draw the same in every frame, so that a prize is the same whenever it is drawn.
struct Game : Driver {
    Game(fs::path const& folder, DateTime start)
        : Driver({.Folder = folder, .Start = start}) {
        FrameComputed.AddForGood([](double) { Torvick::Rand() = Random(1); });
        Tapping.AddForGood([this](Vector2 pixel) { FollowTap(pixel); });
    }

    std::optional<KillTrial::SecondTap> Second;

private:
    void FollowTap(Vector2 pixel) {
        SceneObject* const button = Second ? ReceiverOfTap(pixel) : nullptr;
        if (!button) return;
        // With Frames at 3, the second touch comes framesOfTouch + 3 frames later. The choice of
        // key is copied, since TapTwice may have reset Second by then. A tap goes out only if the
        // same button still receives it, so it can't press what has come up in its place.
        Waiting::AtFrameEnd(*button->Components().front(), framesOfTouch + Second->Frames,
                            [=, onBackKey = Second->OnBackKey] {
                                if (onBackKey)
                                    Input::BackKey().Raise();
                                else if (ReceiverOfTap(pixel) == button)
                                    Input::Tap(pixel);
                            });
    }
};

void Settle(Driver& game) { Run(game, "lobby; wait 1; lobby"); }

// The old copy goes first: fs::copy without an overwrite option fails on files that exist, and
// leftovers of an earlier trial would mix with the new files.
void Copy(fs::path const& from, fs::path const& to) {
    fs::remove_all(to);
    fs::copy(from, to, fs::copy_options::recursive);
}

// Parse splits each line at its first tab, so a name must hold neither tab nor line break, and a
// value no line break.
std::string TextOf(Possessions const& possessions) {
    std::string text;
    for (auto const& [what, value] : possessions) text += what + '\t' + value + '\n';
    return text;
}

// Up to an empty line.
Possessions Parse(std::istream& text) {
    Possessions possessions;
    for (std::string line; std::getline(text, line) && !line.empty();)
        possessions[line.substr(0, line.find('\t'))] = line.substr(line.find('\t') + 1);
    return possessions;
}

// From {a: 5, b: 1} to {a: 3, c: 2}, this gives "a: 5 -> 3, b: 1 -> none, c: none -> 2".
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

// Goals count a match as far as it went, also when it is lost. Which ones a new day brings is chance.
void NoteGoals(Possessions& possessions) {
    for (auto const& goal : PlayerGoalStore::AllActive())
        if (goal->Progress > 0) possessions["goal " + goal->GoalReference] = NumberText(goal->Progress);
    for (auto const& achievement : PlayerData::ReadAllFromDB<Model::PlayerAchievement>())
        if (achievement->Achievement())
            possessions["achievement " + achievement->Reference] =
                NumberText(achievement->Progress) + " on tier " + NumberText(achievement->CurTierIndex);
}

Possessions Owned(ValuableAction const& action) {
    auto possessions = Belongings::InFile();
    if (action.IfDone != ValuableAction::Again::Lost) NoteGoals(possessions);
    // As the server has them.
    possessions["league points"] = NumberText(LeaguesHelper::LastSeenScore());
    if (auto const streak = Model::PlayerGiftboxStreakEventProgressStore::LastRecorded())
        possessions["hot streak"] = NumberText(streak->CurrentTierIndex);
    // Only the day is compared, because the time of day may differ from one run to the next.
    if (auto const end = VIPHelper::GetVipEndTime()) possessions["membership until"] = end->ToString("yyyy-MM-dd");
    for (auto const& fountain : Model::PlayerItemProducerStore::All())
        possessions["times paid by " + fountain.ItemProducer->Reference] = NumberText(fountain.TimesProduced);
    return possessions;
}

// Some greetings wait for the next start, and may bring something.
Possessions OwnedInTheEnd(Driver& game, ValuableAction const& action,
                          std::function<bool(Possessions const&)> const& isEnough = {}) {
    constexpr int mostStarts = 4;
    Settle(game);
    auto possessions = Owned(action);
    // The restart precedes the test, so even an isEnough that is content at once costs one start.
    // One that stays false runs all four, and the last result stands.
    for (int i = 0; i < mostStarts; ++i) {
        game.Restart();
        Settle(game);
        auto const before = std::exchange(possessions, Owned(action));
        if (isEnough ? isEnough(possessions) : possessions == before) break;
    }
    return possessions;
}

// The simulated store has taken the player's money, and the game has not confirmed it.
bool HasPaid(fs::path const& place) {
    return SafeFile::Read(place / "device/store_payments.json").value_or("").find("\"confirmed\":false") !=
           std::string::npos;
}

}

void KillTrial::MakePlayer(fs::path const& folder, std::string const& player) {
    fs::create_directories(folder);
    OwnProcess::Run(folder / "log", [&] {
        Driver const game({.Player = player, .Folder = folder / "game"});
        return std::string();
    }).Answered();
}

// Keeps only a reference to the action, which must outlive the trial.
KillTrial::KillTrial(ValuableAction const& chosen, fs::path place)
    : action(chosen)
    , folder(std::move(place)) {
    fs::create_directories(folder);
}

// onBegin runs between the approach and the action, so counting or killing starts there and leaves
// out the approach. Settle still belongs to the action, and so do the changes stored on the way
// back to the lobby.
void KillTrial::Act(Driver& game, std::function<void()> const& onBegin) const {
    Run(game, action.Approach);
    onBegin();
    Run(game, action.Act);
    Settle(game);
}

// Plays in a process of its own, and brings back what that has noted in this trial. Returns when it ended.
DateTime KillTrial::Play(fs::path const& log, std::function<DateTime()> const& play) {
    // What play assigns to members stays in the child, so length, before and after are written out
    // there and read back here. An empty line parts the two lists. Members that play leaves alone
    // travel along unchanged.
    std::istringstream notes(OwnProcess::Run(log, [&] {
                                 auto const end = play();
                                 return NumberText(end.Ticks()) + ' ' + NumberText(length.Change) + ' ' +
                                        NumberText(length.Delay.count()) + '\n' + TextOf(before) + '\n' + TextOf(after);
                             }).Answered());
    std::int64_t ticks = 0, delay = 0;
    notes >> ticks >> length.Change >> delay >> std::ws;
    length.Delay = std::chrono::microseconds(delay);
    before = Parse(notes);
    after = Parse(notes);
    return DateTime(ticks, DateTimeKind::Utc);
}

void KillTrial::Prepare(fs::path const& player) {
    using enum ValuableAction::Again;
    auto const log = folder / "log", ready = folder / "ready", undisturbed = folder / "undisturbed";
    Copy(player / "game", ready);
    begin = Play(log, [&] {
        Game game(ready, DriverOptions().Start);
        Settle(game);
        Run(game, action.Preparation);
        game.Restart();
        Settle(game);
        before = Owned(action);
        return DeviceClock::UtcNow();
    });
    // The action is played on a copy, since Kill and TapTwice still need ready as it was.
    Copy(ready, undisturbed);
    end = Play(log,
               [&] {
                   Game game(undisturbed, begin);
                   Settle(game);
                   std::chrono::steady_clock::time_point start;
                   Act(game, [&] {
                       // PlayUntilKilled commits in the same way; otherwise the number of a change
                       // would mean another moment there than in this count.
                       Com::Tarv::Sqlite::Database::CommitEachAlone();
                       StoredChanges::Count();
                       start = std::chrono::steady_clock::now();
                   });
                   length = {StoredChanges::Counted(), std::chrono::duration_cast<std::chrono::microseconds>(
                                                           std::chrono::steady_clock::now() - start)};
                   // An action that is completed ByItself gets all four starts here; for the
                   // others, one is enough.
                   after = OwnedInTheEnd(game, action, [&](Possessions const&) { return action.IfDone != ByItself; });
                   return DeviceClock::UtcNow();
               }) +
          timeAside;
    // For a Lost action, before is measured again after a kill at change 0, so it includes what
    // the approach and the interruption themselves cost. The time returned by this Play isn't
    // needed, as end is already set.
    if (action.IfDone == Lost) {
        Copy(ready, undisturbed);
        PlayAndKill(undisturbed, {0}, log);
        Play(log, [&] {
            Game game(undisturbed, end);
            Settle(game);
            before = Owned(action);
            return end;
        });
    }
    // With both the same, Judge could not tell an action that was lost from one that was done.
    if (before == after) throw DriveFailure("It changes nothing that the player owns");
}

std::string KillTrial::Effect() const { return Difference(before, after); }

void KillTrial::PlayAndKill(fs::path const& place, Moment moment, fs::path const& log) const {
    auto const played = OwnProcess::Run(log, [&] { return PlayUntilKilled(place, moment), std::string(); });
    if (!played.Killed) played.Answered();
}

void KillTrial::PlayUntilKilled(fs::path const& place, Moment moment) const {
    Game game(place, begin);
    Settle(game);
    Act(game, [&] {
        Com::Tarv::Sqlite::Database::CommitEachAlone();
        // A moment of {3, 500us} goes by the count of stored changes, and {-1, 500us} by the clock
        // alone, in a thread that sleeps while the action goes on.
        if (moment.Change >= 0) return StoredChanges::KillAfter(moment.Change, moment.Delay);
        std::thread([=] {
            std::this_thread::sleep_for(moment.Delay);
            StoredChanges::Kill();
        }).detach();
    });
    // If the action is over before its moment comes, the process still dies here and doesn't close
    // the game in an orderly way.
    StoredChanges::Kill();
}

// Whoever sees it undone does it again, and whoever has his prize tries for a second.
void KillTrial::TryAgain(Driver& game, Verdict verdict) const try {
    using enum ValuableAction::Again;
    if (verdict == Verdict::Halfway && action.HowToGoOn) return Run(game, action.HowToGoOn);
    // A Refused action is tried even after it succeeded, to see that no second prize comes. A
    // Possible one may rightly pay again, so it is repeated only while it is incomplete.
    if (action.IfDone == Refused || (action.IfDone == Possible && verdict != Verdict::After)) Act(game, [] {});
} catch (WaitedInVain const& failure) {
    std::cout << "It can't be done again: " << failure.what() << std::endl;
}

KillTrial::Verdict KillTrial::Judge(Driver& game, bool hasPaid) const {
    Settle(game);
    auto const left = Owned(action);
    auto const verdict = left == after ? Verdict::After : left == before ? Verdict::Before : Verdict::Halfway;
    // A payment gets no second try: the purchase must be complete once the game has settled.
    if (hasPaid && verdict != Verdict::After)
        throw DriveFailure("The player has paid, and was left with " + Difference(before, left));
    TryAgain(game, verdict);
    // Only a Lost action that is found undone may stay so. If the undisturbed game went from 100
    // coins to 80, a Refused action found at 100 must still reach 80 after TryAgain.
    bool const isLost = verdict == Verdict::Before && action.IfDone == ValuableAction::Again::Lost;
    auto const& due = isLost ? before : after;
    auto const last = OwnedInTheEnd(game, action, [&](Possessions const& owned) { return owned == due; });
    if (last != due)
        throw DriveFailure("The player was left with " + Difference(before, left) + "; in the end, there was " +
                           Difference(before, last) + " instead of " + Difference(before, due));
    return verdict;
}

// In a process of its own; only a failure leaves its files.
KillTrial::Verdict KillTrial::Conclude(std::string const& name,
                                       std::function<Verdict(fs::path const&)> const& play) const {
    auto const place = folder / name, log = folder / (name + ".log");
    auto const verdict = static_cast<Verdict>(
        ParseNumber<int>(OwnProcess::Run(log, [&] { return NumberText(static_cast<int>(play(place))); }).Answered()));
    fs::remove_all(place);
    fs::remove(log);
    return verdict;
}

KillTrial::Verdict KillTrial::Kill(Moment moment) const {
    auto const name = NumberText(moment.Change) + "-" + NumberText(moment.Delay.count());
    Copy(folder / "ready", folder / name);
    PlayAndKill(folder / name, moment, folder / (name + ".log"));
    return Conclude(name, [&](fs::path const& place) {
        // Read before the game starts, because a running game may confirm the payment and remove
        // the trace.
        bool const hasPaid = HasPaid(place);
        Game game(place, end);
        return Judge(game, hasPaid);
    });
}

KillTrial::Verdict KillTrial::TapTwice(SecondTap second) const {
    auto const name = (second.OnBackKey ? "back-" : "twice-") + NumberText(second.Frames);
    Copy(folder / "ready", folder / name);
    return Conclude(name, [&](fs::path const& place) {
        Game game(place, begin);
        Settle(game);
        game.Interfere("", {.DelaySeconds = 0.7}, std::numeric_limits<int>::max());
        // On the way there, the back key would only lead away.
        if (!second.OnBackKey) game.Second = second;
        try {
            Act(game, [&] { game.Second = second; });
        } catch (WaitedInVain const& failure) {
            std::cout << "That changed the way: " << failure.what() << std::endl;
        }
        // Otherwise the taps of Judge would be doubled too.
        game.Second.reset();
        game.ClearFaults();
        return Judge(game, false);
    });
}
