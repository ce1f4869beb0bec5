// Checks the questions that editors wrote (see Bank.h) and makes the packs that the game and its server read.
//
//   questions BANKS OUTPUT
//
// BANKS has a folder for each language. OUTPUT/questions/questions_LANGUAGE.json and canned_content_LANGUAGE.json ship
// with the game; OUTPUT/server/packs/ holds what the question service offers.
#include "Checks.h"
#include "craft/Cache.h"

#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>
#include <random>

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

namespace {

// Each place is the right one once in every four questions of a level, in an order that nobody can learn.
class Places {
public:
    Json Shuffled(Entry const& entry) {
        auto& left = leftByLevel[entry.Level];
        if (left.empty()) left = {0, 1, 2, 3};
        std::vector<std::string> wrong(entry.Answers.begin() + 1, entry.Answers.end());
        int const right = TakeOne(left);
        Json answers;
        for (int place = 0; place < 4; ++place)
            answers.push_back(
                {{"text", place == right ? entry.Answers[0] : TakeOne(wrong)}, {"correct", place == right}});
        return answers;
    }

private:
    template <class T> T TakeOne(std::vector<T>& from) {
        std::swap(from[chance() % from.size()], from.back());
        T taken = std::move(from.back());
        from.pop_back();
        return taken;
    }

    std::mt19937 chance;
    std::map<int, std::vector<int>> leftByLevel;
};

// The pack of a themed room is asked for by the room's name, which in other languages ends in their key.
std::string NameOf(Bank const& bank, int number) {
    if (auto const room = Bank::Rooms.find(number); room != Bank::Rooms.end())
        return bank.Language == "en" ? room->second : room->second + "_" + bank.Language;
    return bank.Language + "_" + (number == Bank::starterPack ? "canned" : "pack_" + std::to_string(number));
}

Json PackOf(Bank const& bank, int number) {
    Places places;
    Json questions;
    for (auto const& entry : bank.Entries)
        if (entry.Pack == number)
            questions.push_back({{"reference", entry.Reference},
                                 {"text", entry.Text},
                                 {"subject", entry.Subject},
                                 {"inactive", false},
                                 {"grade", std::to_string(entry.Level)},
                                 {"order", entry.Level},
                                 {"answers", places.Shuffled(entry)}});
    bool const forEveryMatch = number != Bank::starterPack && !Bank::Rooms.contains(number);
    return {{"reference", NameOf(bank, number)},
            {"locale", bank.Language},
            {"id", 0},
            {"active_version", bank.Version},
            {"global", forEveryMatch},
            {"categories", Json::array({Json{{"questions", questions}}})}};
}

// What the last build made, by reference.
std::map<std::string, Json> FormerPacks(fs::path const& output) {
    std::map<std::string, Json> packs;
    for (auto const* folder : {"questions", "server/packs"}) {
        if (!fs::exists(output / folder)) continue;
        for (auto const& file : fs::directory_iterator(output / folder)) {
            std::ifstream in(file.path());
            Json const content = Json::parse(in, nullptr, false);
            for (Json const& pack : content.is_array() ? content : Json::array({content}))
                if (pack.is_object()) packs[pack.value("reference", "")] = pack;
        }
    }
    return packs;
}

// A pack that has not changed keeps its version, so that nobody fetches it again.
Json WithVersion(Json pack, std::map<std::string, Json> const& former) {
    auto const known = former.find(pack["reference"]);
    if (known == former.end()) return pack;
    int const version = known->second.value("active_version", 0);
    int const next = std::max(pack["active_version"].get<int>(), version + 1);
    pack["active_version"] = version;
    if (pack != known->second) pack["active_version"] = next;
    return pack;
}

void WritePacks(Bank const& bank, fs::path const& output, std::set<fs::path>& written) {
    auto const former = FormerPacks(output);
    auto const write = [&](fs::path const& file, Json const& content) {
        fs::create_directories(file.parent_path());
        if (!(std::ofstream(file) << content.dump() << std::flush)) throw Failure(file.string() + " can't be written");
        written.insert(file);
    };
    std::set<int> numbers;
    for (auto const& entry : bank.Entries) numbers.insert(entry.Pack);
    Json shipped = Json::array(), starters = Json::array();
    for (int const number : numbers) {
        Json const pack = WithVersion(PackOf(bank, number), former);
        if (number == Bank::starterPack)
            starters.push_back(pack);
        else if (number < Bank::firstServerPack)
            shipped.push_back(pack);
        else
            write(output / "server/packs" / (pack["reference"].get<std::string>() + ".json"), pack);
    }
    write(output / "questions" / ("questions_" + bank.Language + ".json"), shipped);
    write(output / "questions" / ("canned_content_" + bank.Language + ".json"), starters);
}
}

int main(int count, char** arguments) try {
    if (count != 3) throw Failure("usage: questions BANKS OUTPUT");
    std::vector<Failure> mistakes;
    std::vector<Bank> banks;
    for (auto const& folder : fs::directory_iterator(arguments[1]))
        if (folder.is_directory()) Check(banks.emplace_back(Bank::Read(folder.path(), mistakes)), mistakes);
    for (auto const& mistake : mistakes) std::cerr << mistake.what() << '\n';
    if (!mistakes.empty()) return 1;

    fs::path const output = arguments[2];
    std::set<fs::path> written;
    for (auto const& bank : banks) WritePacks(bank, output, written);
    for (auto const* folder : {"questions", "server/packs"})
        if (fs::exists(output / folder)) RemoveOthers(output / folder, written);
} catch (std::exception const& failure) {
    std::cerr << failure.what() << '\n';
    return 1;
}
