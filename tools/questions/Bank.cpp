/*
 * Turns a folder of one language into a Bank. Bank::Read goes through the subject table and reads
 * one file for each subject, and ReadLine splits and checks each question line with the help of
 * WholeNumber and PackOf. These helpers throw a Failure that carries the place, and Bank::Read
 * catches it line by line, so one bad line costs only itself and an editor sees all such mistakes
 * in one run.
 */
#include "Bank.h"

#include "craft/Process.h"

#include <sstream>

namespace {

std::map<std::string, std::string> const subjectsByFile{
    {"arts", "Arts & Literature"}, {"entertainment", "Entertainment"}, {"geography", "Geography"},
    {"history", "History"},        {"language", "Language"},           {"lifestyle", "Lifestyle"},
    {"science", "Science"},        {"sports", "Sports & Hobbies"},
};

// The whole text must be digits, with a minus at most: "4a", " 4", an empty text and a number too
// large for int all give nothing. Callers check the range themselves.
std::optional<int> WholeNumber(std::string_view text) {
    int number = 0;
    auto const [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

int PackOf(std::string const& reference, std::string const& language, Place const& place) {
    if (reference.starts_with("quillby")) return Bank::starterPack; // the game asks for this one by its name
    std::string const start = language + "_";
    auto const number = reference.starts_with(start) && reference.size() == start.size() + 5
                            ? WholeNumber(std::string_view(reference).substr(start.size()))
                            : std::nullopt;
    // "en_01007" gives 1007 and so pack 1; 90999 still belongs to pack 90, while 91000 is refused.
    // "-1007" has five characters too, hence the test for negative numbers.
    if (!number || *number < 0 || *number / 1000 > Bank::starterPack)
        throw Failure(place, "a reference looks like " + start + "01007");
    return *number / 1000;
}

// An int holds these seconds until 2088.
int VersionOf(std::filesystem::path const& file) {
    auto const changed = std::chrono::file_clock::to_sys(std::filesystem::last_write_time(file));
    auto const since2020 = changed - std::chrono::sys_days(std::chrono::year(2020) / 1 / 1);
    return static_cast<int>(std::chrono::duration_cast<std::chrono::seconds>(since2020).count());
}

Entry ReadLine(std::string const& line, Place const& place, std::string const& language, std::string const& subject) {
    auto const fields = Split(line, '|');
    if (fields.size() != 7) throw Failure(place, "a question has a reference, a level, a text and four answers");
    // A blank would become part of the answer, and "Almond " would no longer equal "Almond" when
    // answers are compared.
    for (auto const& field : fields)
        if (field.starts_with(' ') || field.ends_with(' ')) throw Failure(place, "a blank stands beside a '|'");
    auto const level = WholeNumber(fields[1]);
    if (!level || *level < 1 || *level > Bank::highestLevel) throw Failure(place, "the level is from 1 to 15");
    return {place,   fields[0], PackOf(fields[0], language, place),          *level,
            subject, fields[2], {fields[3], fields[4], fields[5], fields[6]}};
}
}

Bank Bank::Read(std::filesystem::path const& folder, std::vector<Failure>& mistakes) {
    Bank bank{.Folder = folder, .Language = folder.filename()};
    for (auto const& entry : std::filesystem::directory_iterator(folder))
        if (!subjectsByFile.contains(entry.path().stem()))
            mistakes.emplace_back(Place{entry.path(), 1}, "this is no subject");
    for (auto const& [name, subject] : subjectsByFile) {
        Place place{folder / (name + ".txt")};
        std::istringstream lines(ReadFile(place.File));
        bank.Version = std::max(bank.Version, VersionOf(place.File));
        // The line is counted before it is read, so remarks and empty lines count too and a
        // mistake names the line that the editor sees.
        for (std::string line; ++place.Line, std::getline(lines, line);) {
            if (line.empty() || line.starts_with('#')) continue;
            try {
                bank.Entries.push_back(ReadLine(line, place, bank.Language, subject));
            } catch (Failure const& mistake) {
                mistakes.push_back(mistake);
            }
        }
    }
    return bank;
}
