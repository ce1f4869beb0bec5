#include "tools/workshop/Monkey.h"

#include "core/numbers/Numbers.h"
#include "data/refdata/depots/DepotCompiler.h"
#include "engine/assets/Packaged.h"
#include "engine/layout/Screen.h"
#include "engine/text/Text.h"
#include "events/EventService.h"
#include "tools/workshop/Script.h"

#include <sstream>

namespace {

// So many steps away from the lobby the monkey stops its mischief, and after the second number it counts as lost.
constexpr int stepsUntilCareful = 150, stepsUntilLost = 700;
// Then a dialog has to go by its own buttons or the back key.
constexpr int stepsUntilDialogCloses = 40;

std::string PlaceText(Vector2 pixel) {
    return std::to_string(pixel.x / Screen::Size().x) + " " + std::to_string(1 - pixel.y / Screen::Size().y);
}

// The rows of a list share a path; their first text tells them apart, but for its numbers.
std::string NameOf(Sight::Target const& target) {
    std::string name = target.Path + " " + target.Label.substr(0, target.Label.find(" | "));
    std::erase_if(name, [](char letter) { return letter >= '0' && letter <= '9'; });
    return name;
}

std::vector<std::pair<Text const*, Vector2>> PlacesOfTexts(Sight const& sight) {
    std::vector<std::pair<Text const*, Vector2>> places;
    for (auto const& text : sight.Texts)
        places.emplace_back(text.Get(), text ? text->Transform().Position() : Vector2{});
    return places;
}
}

DriverOptions Monkey::OptionsFor(int seed) {
    constexpr char const* languages[]{"en", "de", "hi", "ru", "es"};
    constexpr char const* shapes[]{"phone", "long", "phone", "tablet"};
    constexpr char const* players[]{"new", "third-day", "veteran"};
    auto const number = static_cast<unsigned>(seed);
    DriverOptions options{.Seed = seed,
                          .Language = languages[number % 5],
                          .Shape = shapes[number / 2 % 4],
                          .Player = players[number % 3]};
    // Any 84 seeds in a row begin on all days of the calendar's twelve weeks.
    options.Start += std::chrono::days(number * 11 % 84);
    // Every other seed plays the shipped world.
    if (number % 2 == 1) return options;
    Random random(seed);
    auto rows = Com::Tarv::RefData::ReadSourceRows(Packaged::Folder() / "server/rows", "settings");
    for (auto const& row : rows["settings"]) {
        auto const& key = row.Values["reference"].AsText();
        if (key.starts_with("ab_test.") && random.NextDouble() < 0.25)
            options.Settings[key] = row.Values["value"] == Json("0") ? "1" : "0";
    }
    options.Settings["ab_test_non_boolean.host_portrait"] = NumberText(random.Next(4));
    return options;
}

Monkey::Monkey(Driver& driver)
    : game(driver)
    , inspector(driver)
    , ledger(driver)
    , random(driver.Options().Seed) {}

void Monkey::Play(int taps) {
    for (int step = 0; step < taps; ++step) {
        WatchTheTopBar();
        Sight const sight = WaitForSomethingToTap();
        WatchTheWayHome(sight);
        WatchTheDialog(sight);
        Step(sight);
        Do("wait " + std::string(OneOf({"0.1", "0.3", "0.5", "0.5", "1", "2"})));
    }
}

void Monkey::Do(std::string const& command, std::string const& button) {
    commands.push_back(command);
    std::ostringstream unread;
    if (!command.starts_with("wait")) ledger.NoteDeed(button);
    Script::Run(game, command, unread);
    inspector.CheckMoney();
    ledger.Check();
}

// A screen is at rest when none of its texts moves for a moment.
Sight Monkey::Look() {
    auto const before = PlacesOfTexts(game.See());
    Do("wait 0.1");
    Sight sight = game.See();
    ledger.NoteTexts(sight);
    if (PlacesOfTexts(sight) == before) inspector.CheckLooks(sight);
    return sight;
}

Sight Monkey::WaitForSomethingToTap() {
    constexpr double betweenLooks = 0.5;
    for (double waited = 0;; waited += betweenLooks) {
        if (game.HasQuit()) StartAgain("restart");
        Sight sight = Look();
        if (!sight.Targets.empty() && !game.HasQuit()) return sight;
        // The game may wait for an answer that the monkey holds up, too.
        if (waited > Driver::patience + game.SecondsOfDelay())
            throw DriveFailure("Nothing can be tapped\n" + sight.Description());
        Do("wait 0.4");
    }
}

void Monkey::WatchTheWayHome(Sight const& sight) {
    stepsAway = sight.Scene == "Lobby" && sight.Dialogs.empty() ? 0 : stepsAway + 1;
    if (stepsAway > stepsUntilLost) throw DriveFailure("No way leads to the lobby\n" + sight.Description());
    if (offline && (stepsAway > stepsUntilCareful || Chance(0.05))) {
        offline = false;
        Do("network on");
    }
}

// Others may open and close on top of it meanwhile.
void Monkey::WatchTheDialog(Sight const& sight) {
    if (sight.Dialogs.empty()) return stepsWithDialog.clear();
    if (std::string const top = sight.Dialogs.back(); ++stepsWithDialog[top] > stepsUntilDialogCloses) {
        CloseDialog(top);
        stepsWithDialog.clear();
    }
}

// What has opened on top of it instead is closed first.
bool Monkey::HasGone(std::string const& dialog) {
    constexpr int mostOnTop = 6;
    for (int closed = 0; closed < mostOnTop; ++closed) {
        Do("wait 2");
        auto const dialogs = game.See().Dialogs;
        if (game.HasQuit() || dialogs.empty()) return true;
        if (dialogs.back() == dialog) return false;
        Do("back");
    }
    return true;
}

void Monkey::CloseDialog(std::string const& dialog) {
    if (std::exchange(offline, false)) Do("network on");
    // Out of its pages, too.
    for (int tries = 0; tries < 3; ++tries) {
        Do("back");
        if (HasGone(dialog)) return;
    }
    for (auto const& target : game.See().Targets) {
        Do("touch " + PlaceText(target.Pixel) + " # " + target.Path);
        if (HasGone(dialog)) return;
    }
    throw DriveFailure("Nothing closes " + dialog + "\n" + game.See().Description());
}

// On the lobby's first page: what the player turned his back on is shown when he comes home.
void Monkey::WatchTheTopBar() {
    constexpr int secondsToCatchUp = 10;
    auto const isHome = [&] {
        Sight const sight = game.See();
        return sight.IsLobbyAtRest() && sight.Find("content/play");
    };
    for (int waited = 0; !game.HasQuit() && !Inspector::TopBarIsRight() && isHome(); ++waited) {
        if (waited == secondsToCatchUp)
            throw DriveFailure("The top bar does not show the player's money\n" + game.See().Description());
        Do("wait 1");
    }
}

void Monkey::Step(Sight const& sight) {
    if (Chance(0.02) && stepsAway < stepsUntilCareful) return Mischief();
    if (sight.IsLobbyAtRest()) {
        skill = OneOf({0.6, 0.95});
        if (Chance(0.05)) return Luck();
        if (auto const* play = sight.Find("content/play"); play && Chance(0.1)) return Tap(*play);
    }
    if (Chance(0.04)) return Do("back");
    if (Chance(0.05)) return Drag();
    if (Chance(0.01)) return Do("type monkey@quizora.example");
    // By chance alone it would never climb the ladder.
    if (game.CanAnswer() && Chance(skill)) return Do("answer right");
    Tap(Choose(sight));
}

// What takes a player weeks, and opens stages, events and their prizes.
void Monkey::Luck() {
    std::vector<std::string> gifts{"grant soft_currency 20000",
                                   "grant hard_currency 300",
                                   "grant dice_event_die 3",
                                   "grant battle_pass_point 200",
                                   "grant piggy_bank_point 2000",
                                   "grant xp 2000",
                                   "debug BoxFillAllCells",
                                   "show room",
                                   "show letters",
                                   "show offers"};
    for (auto const& event : EventService::GetActiveCollectionEvents())
        gifts.push_back("grant " + event->CollectionPointReference() + " " + OneOf({"5", "40"}));
    std::string const gift = gifts[random.Next(static_cast<int>(gifts.size()))];
    Do(gift);
    // What an event still owes comes after its end.
    bool const eventEnds = gift.ends_with(" 40") && Chance(0.3);
    if (eventEnds) Do("clock +8d");
    // Levels and rooms come with matches, after which the lobby is made anew.
    if (eventEnds || gift == "grant xp 2000" || gift == "show room") StartAgain("restart");
}

Sight::Target const& Monkey::Choose(Sight const& sight) {
    Sight::Target const* chosen = nullptr;
    double best = -1;
    for (auto const& target : sight.Targets)
        if (double const appeal = random.NextDouble() / (1 + timesTapped[NameOf(target)]); appeal > best) {
            best = appeal;
            chosen = &target;
        }
    return *chosen;
}

void Monkey::Tap(Sight::Target const& target) {
    ++timesTapped[NameOf(target)];
    std::string const command = "touch " + PlaceText(target.Pixel) + " # " + target.Path;
    // The second tap may undo what the first one did.
    bool twice = Chance(0.1);
    auto const tap = [&] {
        inspector.NoteTap();
        Do(command, target.Label);
        if (std::exchange(twice, false)) Do(command);
        Do("wait 0.2");
        return inspector.CheckTap(target);
    };
    // What seems dead is tapped again, while it is there.
    for (int tries = 4; tries > 0 && !tap(); --tries)
        if (!game.See().Find(target.Path)) break;
}

void Monkey::Drag() {
    auto const place = [&] { return std::to_string(0.1 + 0.8 * random.NextDouble()); };
    std::string const first = place(), second = place(), across = place();
    Do("drag " + (Chance(0.5) ? first + " " + across + " " + second + " " + across
                              : across + " " + first + " " + across + " " + second));
}

void Monkey::Mischief() {
    switch (random.Next(8)) {
    case 0: return StartAgain("kill");
    case 1: return StartAgain(OneOf({"kill", "restart"}));
    case 2: offline = true; return Do("network off");
    case 3: {
        // An answer that makes no sense is reported, and so is a download that is no depot.
        Do("expect Error parsing GET");
        Do("expect the shipped one takes its place");
        std::string const kind = OneOf({"silence", "slow", "cut", "broken", "wrong", "500"});
        return Do("fault / " + kind + " " + NumberText(1 + random.Next(3)));
    }
    case 4:
        Do("pause");
        Do("clock " + std::string(OneOf({"+5m", "+3h", "+1d"})));
        return Do("resume");
    default: return Do("clock " + std::string(OneOf({"+10m", "+3h", "+9h", "+1d", "+3d", "+8d", "-1h"})));
    }
}

void Monkey::StartAgain(std::string const& how) {
    inspector.NotePossessions();
    Do(how);
    inspector.CheckPossessions();
}
