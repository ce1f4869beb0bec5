#include "tools/workshop/Script.h"

#include "app/Quizora.h"
#include "backend/calendar/EventCalendar.h"
#include "core/collections/ListExtensions.h"
#include "core/numbers/Numbers.h"
#include "debug/ConsoleCommands.h"
#include "engine/assets/Packaged.h"
#include "engine/objects/SceneObject.h"
#include "events/leagues/LeaguesHelper.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/screens/topbar/TopBar.h"
#include "services/language/records/Translation.h"
#include "services/notifications/NativeNotifications.h"
#include "tools/workshop/Chronicle.h"
#include "tools/workshop/FirstWeek.h"
#include "tools/workshop/Showcase.h"

#include <sstream>

namespace {

DateTime const firstMonday = DateTime::Utc(2027, 3, 1);

// What stands behind a command's name.
class Arguments {
public:
    explicit Arguments(std::string const& text)
        : words(text) {}

    std::string Word(std::string const& otherwise = "") {
        std::string word;
        if (words >> word) return word;
        if (otherwise.empty()) throw DriveFailure("The command needs more words");
        return otherwise;
    }
    template <class T> T Number(std::string const& otherwise = "") { return ParseNumber<T>(Word(otherwise)); }
    Vector2 Place() { return {Number<float>(), Number<float>()}; }
    std::string Rest() {
        std::string rest;
        std::getline(words >> std::ws, rest);
        rest.erase(rest.find_last_not_of(' ') + 1);
        return rest;
    }
    // Something on the screen; "@key" is that text in the game's language.
    std::string What() {
        auto const rest = Rest();
        return rest.starts_with('@') ? TranslationStore::GetText(rest.substr(1)) : rest;
    }

private:
    std::istringstream words;
};

// "+3d", "-2h", "90m", "5s"
TimeSpan SpanOf(std::string_view text) {
    static std::map<char, TimeSpan> const units{{'d', 24h}, {'h', 1h}, {'m', 1min}, {'s', 1s}};
    auto const unit = units.find(text.back());
    if (unit == units.end()) throw DriveFailure("A time ends in d, h, m or s");
    if (text.starts_with('+')) text.remove_prefix(1);
    return ParseNumber<int>(text.substr(0, text.size() - 1)) * unit->second;
}

void Grant(std::string const& item, int count) {
    if (!Quizora::User) throw DriveFailure("No player is loaded yet");
    TransactionData data("debug_grant");
    Quizora::User->UnsafeGrant(item, &data, count, true);
}

void Own(std::string const& item, int count) {
    if (!Quizora::User) throw DriveFailure("No player is loaded yet");
    PlayerItemStore::SetQuantity(item, count);
    TopBar::UpdateValues(false);
}

std::string Standing() {
    auto const tier = LeaguesHelper::MostRecentTier();
    return NumberText(Quizora::User->ItemCount(ItemStore::SOFT_CURRENCY)) + " coins, " +
           NumberText(Quizora::User->ItemCount(ItemStore::HARD_CURRENCY)) + " gems" +
           (tier ? ", league " + tier->Reference : "");
}

// What begins on each of the twelve weeks' days, by the pattern's name.
std::string Calendar() {
    std::map<TimeSpan, std::set<std::string>> beginnings;
    for (auto const& [model, rows] : EventCalendar(Packaged::Folder() / "server" / "calendar").RowsOfOneCycle())
        for (auto const& row : rows) {
            if (!row.Values.Find("start_time") || !row.Values.Find("end_time")) continue;
            auto const start = DateTime::ParseIso(row.Values["start_time"].AsText());
            auto const length = DateTime::ParseIso(row.Values["end_time"].AsText()) - start;
            auto const& reference = row.Values["reference"].AsText();
            auto const sinceFirst = (start - firstMonday) % EventCalendar::CYCLE;
            beginnings[sinceFirst < TimeSpan{} ? sinceFirst + EventCalendar::CYCLE : sinceFirst].insert(
                reference.substr(0, reference.rfind('_')) + " for " + NumberText(length / 1h) + " h");
        }
    constexpr char const* days[]{"Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday", "Sunday"};
    std::string lines;
    for (auto const& [since, names] : beginnings)
        lines += "--start " + NumberText(since / 24h) + ", " + days[since / 24h % 7] +
                 (firstMonday + since).ToString(" HH:mm: ") + ListExtensions::Join(names, ", ") + "\n";
    return lines;
}

struct Command {
    std::string_view usage;
    std::string_view help;
    void (*run)(Driver&, Arguments&, std::ostream&);

    std::string_view Name() const { return usage.substr(0, usage.find(' ')); }
};

Command const commands[]{
    {"see", "the scene, its dialogs, its texts and what can be tapped",
     [](Driver& game, Arguments&, std::ostream& out) { out << game.See().Description() << std::flush; }},
    {"tap WHAT", "by a text, its @key, a tag or the end of a path; waits for it up to 30 s",
     [](Driver& game, Arguments& given, std::ostream&) { game.Tap(given.What()); }},
    {"try WHAT", "taps it if it can be tapped now",
     [](Driver& game, Arguments& given, std::ostream&) {
         if (auto const what = given.What(); game.See().Find(what)) game.Tap(what);
     }},
    {"touch X Y", "taps a place: 0 0 is the upper left corner, 1 1 the lower right",
     [](Driver& game, Arguments& given, std::ostream&) { game.TapAt(given.Place()); }},
    {"drag X Y X Y", "from one place to another",
     [](Driver& game, Arguments& given, std::ostream&) {
         Vector2 const from = given.Place();
         game.Drag(from, given.Place());
     }},
    {"type TEXT", "into the selected field",
     [](Driver& game, Arguments& given, std::ostream&) { game.Type(given.Rest()); }},
    {"back", "the device's back key", [](Driver& game, Arguments&, std::ostream&) { game.Back(); }},
    {"wait SECONDS|WHAT", "so long, or until a scene, dialog or text shows",
     [](Driver& game, Arguments& given, std::ostream&) {
         auto const what = given.What();
         auto const seconds = ReadNumber<double>(what);
         seconds ? game.Wait(*seconds) : game.WaitFor(what);
     }},
    {"answer right|wrong", "waits for a question and taps such an answer",
     [](Driver& game, Arguments& given, std::ostream&) { game.Answer(given.Word() == "right"); }},
    {"until WHAT|question", "answers right, follows the tutorial and closes dialogs until that shows",
     [](Driver& game, Arguments& given, std::ostream&) {
         auto const what = given.What();
         game.PlayOnUntil(
             [&](Sight const& sight) {
                 if (what == "question") return game.CanAnswer();
                 return sight.Shows(what) || std::ranges::count(sight.Components, what) > 0;
             },
             what);
     }},
    {"lobby", "the same until the lobby is at rest; who is new signs in as a guest",
     [](Driver& game, Arguments&, std::ostream&) {
         game.ReachLobby([&](Sight const& sight) {
             if (auto const* guest = sight.Find("signIn/guest")) game.Tap(*guest);
         });
     }},
    {"match RIGHT", "from the lobby to the lobby, with so many right answers",
     [](Driver& game, Arguments& given, std::ostream&) { FirstWeek::PlayMatch(game, given.Number<int>()); }},
    {"days COUNT [MATCHES]", "three visits a day, by taps; says what greets the player, and fails when it is too much",
     [](Driver& game, Arguments& given, std::ostream& out) {
         FirstWeek::Play(game, {given.Number<int>(), given.Number<int>("2"), [&](FirstWeek::Visit const& visit) {
                                    out << visit.Description() << std::endl;
                                    if (auto const complaint = visit.Complaint(); !complaint.empty())
                                        throw DriveFailure(complaint);
                                }});
     }},
    {"weeks COUNT [FOLDER]", "lives all events, too, and sums up what came; with pictures of each return",
     [](Driver& game, Arguments& given, std::ostream& out) {
         int const weeks = given.Number<int>();
         Chronicle chronicle(game, given.Rest());
         std::string complaints;
         FirstWeek::Plan const plan{.Days = 7 * weeks,
                                    .MatchesAVisit = 1,
                                    .AfterVisit =
                                        [&](FirstWeek::Visit const& visit) {
                                            out << visit.Description() << "; leaves with " << Standing() << std::endl;
                                            chronicle.NoteVisit(visit);
                                            if (auto const complaint = visit.Complaint(); !complaint.empty())
                                                complaints += "day " + NumberText(visit.Day) + ": " + complaint + "\n";
                                        },
                                    .OnReturn = [&](int day) { chronicle.NoteReturn(day); },
                                    .LivesEvents = true};
         try {
             FirstWeek::Play(game, plan);
         } catch (std::exception const&) {
             out << chronicle.Summary() << std::flush;
             throw;
         }
         out << chronicle.Summary() << std::flush;
         complaints += chronicle.Complaint();
         if (!complaints.empty()) throw DriveFailure(complaints);
     }},
    {"picture FILE", "of the screen, as PNG",
     [](Driver& game, Arguments& given, std::ostream&) { game.Picture(given.Rest()); }},
    {"photo NAME [SECONDS]", "lets the screen settle, 1.5 s or so long, and leaves NAME.png",
     [](Driver& game, Arguments& given, std::ostream&) {
         auto const name = given.Word();
         game.Wait(given.Number<double>("1.5"));
         game.Picture(name + ".png");
     }},
    {"show SCREEN", "calls up a screen that is rarely seen; `show ?` lists them",
     [](Driver& game, Arguments& given, std::ostream&) { Showcase::Show(game, given.Word()); }},
    {"clock +3d", "moves the clock by days, hours (h), minutes (m) or seconds (s)",
     [](Driver& game, Arguments& given, std::ostream&) { game.MoveClock(SpanOf(given.Word())); }},
    {"calendar", "which events begin on which of the calendar's days",
     [](Driver&, Arguments&, std::ostream& out) { out << Calendar() << std::flush; }},
    {"misclock +365d [all]", "puts the device's clock that far wrong, with `all` the services', too; +0d puts it right",
     [](Driver& game, Arguments& given, std::ostream&) {
         auto const error = SpanOf(given.Word());
         auto const whose = given.Word("device");
         if (whose != "device" && whose != "all") throw DriveFailure("A wrong clock is the device's, or all are wrong");
         using enum Driver::ServicesAre;
         game.SetClockError(error, whose == "all" ? OnTheDevice : Elsewhere);
     }},
    {"device NAME", "closes the game and starts it on another device of the player; the first is `device`",
     [](Driver& game, Arguments& given, std::ostream&) { game.TakeDevice(given.Word()); }},
    {"network on|off", "",
     [](Driver& game, Arguments& given, std::ostream&) { game.SetNetwork(given.Word() == "on"); }},
    {"fault PATH KIND [TIMES]", "for the next requests with PATH: silence, slow, cut, broken, wrong, or a status",
     [](Driver& game, Arguments& given, std::ostream&) {
         auto const path = given.Word(), kind = given.Word();
         game.Fault(path, kind, given.Number<int>("1"));
     }},
    {"shape SHAPE", "resizes the window: phone, long, tablet or wide",
     [](Driver& game, Arguments& given, std::ostream&) { game.Resize(given.Word()); }},
    {"pause", "the game goes into the background",
     [](Driver& game, Arguments&, std::ostream&) { game.SetPaused(true); }},
    {"resume", "and comes back", [](Driver& game, Arguments&, std::ostream&) { game.SetPaused(false); }},
    {"notices", "what the game said in the background, and what it is going to say there",
     [](Driver& game, Arguments&, std::ostream& out) {
         for (auto const& text : game.Notices()) out << "said: " << text << "\n";
         for (auto const& notice : NativeNotifications::Instance().Scheduled())
             out << notice.Time.ToString("yyyy-MM-dd HH:mm") << " " << notice.GroupId << ": " << notice.Message << "\n";
     }},
    {"restart", "closes the game and starts it again", [](Driver& game, Arguments&, std::ostream&) { game.Restart(); }},
    {"kill", "the same without warning", [](Driver& game, Arguments&, std::ostream&) { game.Kill(); }},
    {"grant ITEM COUNT", "gives the player something: xp, soft_currency, hard_currency...",
     [](Driver&, Arguments& given, std::ostream&) {
         auto const item = given.Word();
         Grant(item, given.Number<int>());
     }},
    {"own ITEM COUNT", "leaves the player with exactly so many",
     [](Driver&, Arguments& given, std::ostream&) {
         auto const item = given.Word();
         Own(item, given.Number<int>());
     }},
    {"debug COMMAND", "runs a command of the debug console; `debug ?` lists them, `debug ? box` those about boxes",
     [](Driver& game, Arguments& given, std::ostream& out) {
         auto const report = ConsoleCommands::Run(given.Rest());
         game.Wait(1.5); // until counters have run, and scenes have changed
         out << report << (report.empty() || report.ends_with('\n') ? "" : "\n") << std::flush;
     }},
    {"expect WORDS", "crash reports with these words are no failure",
     [](Driver&, Arguments& given, std::ostream&) { Complaints::Expect(given.Rest()); }},
};
}

void Script::Run(Driver& game, std::string const& line, std::ostream& out) {
    Arguments given(line);
    auto const name = given.Word("#");
    if (name.starts_with('#')) return;
    auto const command = std::ranges::find(commands, name, &Command::Name);
    if (command == std::end(commands)) throw DriveFailure("There is no command " + name);
    command->run(game, given, out);
}

std::string Script::Help() {
    constexpr std::size_t column = 26;
    std::string text =
        "Options:\n"
        "  --seed N\n"
        "  --language en|de|es|hi|ru\n"
        "  --shape phone|long|tablet|wide\n"
        "  --player new|third-day|veteran\n"
        "  --start DAYS              after Monday, 1 March 2027, when the calendar's twelve weeks begin\n"
        "  --set KEY=VALUE           a setting, also several times: --set ab_test.vip=0\n"
        "  --data FOLDER             keeps the player for the next time\n"
        "  --pace SECONDS            between the taps of until, lobby, match and days\n"
        "Commands:\n";
    for (auto const& command : commands)
        text += "  " + std::string(command.usage) + std::string(column - command.usage.size(), ' ') +
                std::string(command.help) + "\n";
    return text;
}

bool Script::ReadOption(DriverOptions& options, std::string_view name, std::string const& value) {
    if (name == "--seed")
        options.Seed = ParseNumber<int>(value);
    else if (name == "--language")
        options.Language = value;
    else if (name == "--shape")
        options.Shape = value;
    else if (name == "--player")
        options.Player = value;
    else if (name == "--start")
        options.Start = firstMonday + std::chrono::days(ParseNumber<int>(value)) + options.Start.TimeOfDay();
    else if (name == "--pace")
        options.Pace = ParseNumber<double>(value);
    else if (name == "--data")
        options.Folder = std::filesystem::absolute(value);
    else if (auto const equals = value.find('='); name == "--set" && equals != value.npos)
        options.Settings[value.substr(0, equals)] = value.substr(equals + 1);
    else
        return false;
    return true;
}

std::string Script::OptionsText(DriverOptions const& options) {
    std::string text = "--seed " + NumberText(options.Seed) + " --language " + options.Language + " --shape " +
                       options.Shape + " --player " + options.Player + " --start " +
                       NumberText((options.Start - firstMonday) / 24h);
    for (auto const& [key, value] : options.Settings) text += " --set " + key + "=" + value;
    return text;
}
