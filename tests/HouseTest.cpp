// The house stands as long as no floor leans on one above it: what a file of src/ may include depends on its room.
#include <fstream>
#include <regex>
#include <set>

#include <gtest/gtest.h>

namespace fs = std::filesystem;

namespace {
// Must equal the 5s in the table below: the ban on screens and the open doors both depend on it.
constexpr int featureFloor = 5;

// From the ground up. Only the features share a floor, and may include each other.
int FloorOf(std::string_view file) {
    static constexpr std::pair<std::string_view, int> rooms[]{
        {"engine", 0},  {"core", 1},  {"data", 2},  {"services", 3}, {"ui", 4},   {"player", 5}, {"scenes", 5},
        {"rewards", 5}, {"match", 5}, {"lobby", 5}, {"events", 5},   {"shop", 5}, {"app", 6},    {"debug", 7},
    };
    // Without a slash, find returns npos and the whole name counts as the room, so a file lying
    // directly in the house, such as Main.cpp, gets -1.
    std::string_view const room = file.substr(0, file.find('/'));
    for (auto const& [name, floor] : rooms)
        if (name == room) return floor;
    // LeaningIncludes skips files with -1. As a target, -1 is below every floor, so an include
    // from outside the table raises no objection.
    return -1;
}

// Headers of app (6) that feature code (5) may include all the same. Lower floors gain nothing
// from this.
bool IsOpenDoor(std::string_view file) { return file == "app/Quizora.h" || file.starts_with("app/records/"); }
bool IsScreen(std::string_view file) { return file.starts_with("scenes/") || file.find("/screens/") != file.npos; }
// match/Ladder.cpp is a rule, match/screens/LadderView.h is a screen, and both are on floor 5.
bool IsRule(std::string_view file) { return FloorOf(file) == featureFloor && !IsScreen(file); }

// Why `file` may not include `other`; empty when it may.
std::string_view Objection(std::string_view file, std::string_view other) {
    // Has to come before the comparison of floors, which would let a rule include a screen on its
    // own floor.
    if (IsRule(file) && IsScreen(other)) return "rules run without a screen";
    if (FloorOf(other) <= FloorOf(file)) return {};
    // From here on the include leads upwards. The two folder cases only choose a more telling
    // reason, as neither engine (0) nor core (1) could use an open door.
    if (file.starts_with("engine/")) return "the engine knows nothing of the game";
    if (file.starts_with("core/flow/")) return "core/flow stands on core alone";
    if (IsOpenDoor(other) && FloorOf(file) == featureFloor) return {};
    return "that is a higher floor";
}

std::vector<std::string> LeaningIncludes(fs::path const& house) {
    std::vector<std::string> objections;
    for (auto const& entry : fs::recursive_directory_iterator(house)) {
        // Relative to the house, so that the first part of the path is the room, as FloorOf
        // expects.
        std::string const file = entry.path().lexically_relative(house);
        if (!entry.is_regular_file() || FloorOf(file) < 0) continue;
        std::ifstream text(entry.path());
        std::string line;
        // The count goes up in the loop header, so lines skipped by `continue` are still counted
        // and the reported number fits the file.
        for (int number = 1; std::getline(text, line); ++number) {
            static constexpr std::string_view begin = "#include \"";
            if (!line.starts_with(begin)) continue;
            // For #include "core/Failures.h" the closing quote is at 25 and the prefix is 10 long,
            // which leaves the 15 characters of the path.
            std::string const other = line.substr(begin.size(), line.rfind('"') - begin.size());
            if (auto const why = Objection(file, other); !why.empty())
                objections.push_back("src/" + file + ":" + std::to_string(number) + ": includes " + other + ", but " +
                                     std::string(why));
        }
    }
    return objections;
}

// Which classes there are, and what each of them listens to.
struct Listeners {
    // Class name to the name of its first base, both without namespaces: `class PlatformIcon :
    // public Component` gives PlatformIcon -> Component.
    std::map<std::string, std::string> Bases;
    std::map<std::string, std::set<std::string>> Keys;

    // Goes by the text of single lines and doesn't parse C++. Each call adds to both maps, so a
    // test can read the house first and an invented snippet after it.
    void Read(std::istream& text) {
        static std::regex const derived(R"(^(?:class|struct) (\w+)(?: final)? : (?:public )?(?:\w+::)*(\w+))");
        static std::regex const method(R"(^\S.*?(\w+)::~?\w+\()"), key(R"(\w*EventKeys::(\w+))");
        std::string line, reader, loop;
        std::smatch found;
        while (std::getline(text, line)) {
            // Only unindented lines with a colon can open a class or a method body, which spares
            // the other lines both regexes.
            bool const outermost = !line.empty() && line[0] != ' ' && line.find(':') != line.npos;
            if (outermost && std::regex_search(line, found, derived)) Bases[found[1]] = found[2];
            if (outermost && std::regex_search(line, found, method)) reader = found[1];
            // Gathers the text since the last `for (`, because a `Listen(key` in a loop names its
            // events only in the list that the loop runs over.
            if (line.find("for (") != line.npos) loop.clear();
            loop += line;
            auto const call = line.find(" Listen(");
            if (call == line.npos) continue;
            bool const toEach = line.find("Listen(key", call) != line.npos;
            // A direct call is cut at its first comma, so keys used inside the callback don't
            // count as listened to. If the line has no comma, the length is larger than what is
            // left and substr takes the rest.
            std::string const keys = toEach ? loop : line.substr(call, line.find(',', call) - call);
            for (std::sregex_iterator one(keys.begin(), keys.end(), key), end; one != end; ++one)
                Keys[reader].insert((*one)[1]);
        }
    }
    void ReadHouse() {
        // The path is relative, so the tests must run from the folder that contains src.
        for (auto const& entry : fs::recursive_directory_iterator("src"))
            if (entry.is_regular_file()) {
                std::ifstream text(entry.path());
                Read(text);
            }
    }
    // Climbs from base to base until GenericModal turns up. GenericModal itself is no dialog here,
    // nor is a class whose chain ends elsewhere.
    bool IsDialog(std::string const& name) const {
        auto const known = Bases.find(name);
        // Namespaces are dropped, so a class may seem to derive from itself. Without the second
        // check that would recurse for ever.
        if (known == Bases.end() || known->second == name) return false;
        return known->second == "GenericModal" || IsDialog(known->second);
    }
    // Compares each class that listens with all its ancestors, not just the nearest, and writes a
    // line for each key found in both.
    std::string Silenced() const {
        std::string all;
        for (auto const& [name, keys] : Keys)
            for (auto base = Bases.find(name); base != Bases.end(); base = Bases.find(base->second))
                for (auto const& key : keys)
                    if (auto const heard = Keys.find(base->second); heard != Keys.end() && heard->second.contains(key))
                        all += name + " listens to " + key + ", so " + base->second + " doesn't hear it any more\n";
        return all;
    }
};
}

TEST(House, NoFloorLeansOnOneAboveIt) {
    std::string all;
    for (std::string const& objection : LeaningIncludes("src")) all += objection + "\n";
    // Comparing the text instead of a count makes a failure print each offending include with its
    // file and line.
    EXPECT_EQ(all, "");
}

// Tries the rules on plain path strings, so that the test above can't pass merely because
// Objection lets everything through.
TEST(House, ALeaningIncludeIsNoticed) {
    EXPECT_NE(Objection("engine/Engine.cpp", "core/Failures.h"), "");
    EXPECT_NE(Objection("engine/Engine.cpp", "core/flow/EventKey.h"), "");
    EXPECT_NE(Objection("core/Torvick.cpp", "data/local/Database.h"), "");
    EXPECT_NE(Objection("ui/JButton.cpp", "shop/Shop.h"), "");
    EXPECT_NE(Objection("core/flow/EventManager.cpp", "data/local/Database.h"), "");
    EXPECT_NE(Objection("match/Ladder.cpp", "match/screens/LadderView.h"), "");
    EXPECT_NE(Objection("player/User.cpp", "scenes/BaseController.h"), "");
    EXPECT_NE(Objection("data/local/Database.cpp", "player/User.h"), "");
    EXPECT_EQ(Objection("scenes/BaseController.cpp", "shop/screens/Store.h"), "");
    EXPECT_NE(Objection("ui/JButton.cpp", "player/User.h"), "");
    EXPECT_NE(Objection("services/Ads.cpp", "rewards/records/Item.h"), "");
    EXPECT_NE(Objection("services/Ads.cpp", "ui/JButton.h"), "");
    EXPECT_NE(Objection("app/Boot.cpp", "debug/ConsoleCommands.h"), "") << "players' games don't know the console";
    EXPECT_EQ(Objection("shop/Shop.cpp", "app/Quizora.h"), "");
    EXPECT_EQ(Objection("shop/Shop.cpp", "match/Ladder.h"), "");
}

// `Listen` replaces what was there, without a word.
TEST(House, NobodyTakesAnEventFromHisBaseClass) {
    Listeners listeners;
    listeners.ReadHouse();
    // Shows that reading found something. With empty maps the next check would pass without having
    // tested anything.
    ASSERT_TRUE(listeners.Keys["BaseController"].contains("LevelUp"));
    EXPECT_EQ(listeners.Silenced(), "");

    // The snippet gives only the method and its key. That LobbyController descends from a class
    // listening to LevelUp must come from the house read before.
    std::istringstream careless("void LobbyController::Start() {\n    Listen(EventKeys::LevelUp, [] {});\n}");
    listeners.Read(careless);
    EXPECT_NE(listeners.Silenced(), "");
}

// Without a row nothing opens, and nobody says why.
TEST(House, EveryDialogHasItsRow) {
    Listeners house;
    house.ReadHouse();
    std::set<std::string> named;
    // A class that others derive from needs no row of its own, so every base counts as named.
    for (auto const& [name, base] : house.Bases) named.insert(base); // dialogs are made of the last in line
    std::ifstream table("src/app/dialogs/DialogTable.cpp");
    std::string const rows(std::istreambuf_iterator(table), {});
    static std::regex const row(R"(Dialog<(?:\w+::)*(\w+)>\()");
    for (std::sregex_iterator one(rows.begin(), rows.end(), row), end; one != end; ++one) named.insert((*one)[1]);
    // Makes sure that dialogs are recognised at all, as the loop below would otherwise find
    // nothing to complain of.
    ASSERT_TRUE(house.IsDialog("OfflineModal"));
    for (auto const& [name, base] : house.Bases)
        if (house.IsDialog(name) && !named.contains(name))
            ADD_FAILURE() << name << " has no row in app/dialogs/DialogTable.cpp";
}
