/*
 * Runs every check over a bank and adds what it finds to one list of mistakes, without stopping at
 * the first. Some checks look at a single entry, the others compare entries or count over the
 * whole bank. Most of them rest on Letters, which turns UTF-8 into single characters, and on
 * WordsOf, which cuts those into lower-case words. All rely on the right answer being the first of
 * the four.
 */
#include "Checks.h"

#include <clocale>
#include <cwctype>

#include <ft2build.h>
#include FT_FREETYPE_H

#include "craft/Process.h"

namespace {

// What the card and a button hold in the smallest letters that read well.
constexpr std::size_t longestText = 110;
// Counted in characters, not bytes; an answer of exactly 28 still passes.
constexpr std::size_t longestAnswer = 28;
// By how much a trick may be better than guessing.
constexpr double allowedAdvantage = 0.05;

using Words = std::vector<std::wstring>;

std::wstring Letters(std::string const& text) {
    // mbstowcs reads bytes by the current locale, so this must come first. Being static, it
    // happens once.
    [[maybe_unused]] static bool const readsUtf8 = std::setlocale(LC_CTYPE, "C.UTF-8");
    // No character takes less than one byte, so the length in bytes is always room enough; "é"
    // fills two bytes and leaves one letter.
    std::wstring letters(text.size(), L'\0');
    auto const count = std::mbstowcs(letters.data(), text.c_str(), letters.size());
    // For a malformed text mbstowcs returns the highest std::size_t, which is above any length.
    if (count > letters.size()) throw Failure("This is no UTF-8: " + text);
    letters.resize(count);
    return letters;
}

// Vowel signs of this script are marks rather than letters, and without this test they could cut a
// word in two. The range ends before the danda, which closes a sentence and so does part words.
bool IsDevanagari(wchar_t letter) { return letter >= 0x900 && letter < 0x964; }

// The last word is the one being built. A sign that is no letter closes it only if it has begun,
// so several in a row leave no empty words: "Rock 'n' Roll" gives rock, n, roll.
Words WordsOf(std::string const& text) {
    Words words(1);
    for (wchar_t const letter : Letters(text))
        if (std::iswalnum(static_cast<wint_t>(letter)) || IsDevanagari(letter))
            words.back() += static_cast<wchar_t>(std::towlower(static_cast<wint_t>(letter)));
        else if (!words.back().empty())
            words.emplace_back();
    // Left over when the text is empty or ends in a separator.
    if (words.back().empty()) words.pop_back();
    return words;
}

// Every sign that the game's fonts can draw, one with the other.
std::set<FT_ULong> DrawnSigns() {
    std::set<FT_ULong> signs;
    FT_Library library = nullptr;
    if (FT_Init_FreeType(&library)) throw Failure("FreeType does not start");
    for (auto const& file : Split(FONT_FILES, ':')) {
        FT_Face font = nullptr;
        if (FT_New_Face(library, file.c_str(), 0, &font)) throw Failure("The font " + file + " can't be read");
        FT_UInt glyph = 0;
        // FreeType sets the glyph to 0 after the last character, which ends the loop.
        for (auto sign = FT_Get_First_Char(font, &glyph); glyph; sign = FT_Get_Next_Char(font, sign, &glyph))
            signs.insert(sign);
    }
    // This also closes the faces opened from the library.
    FT_Done_FreeType(library);
    return signs;
}

bool CanBeDrawn(std::string const& text) {
    // The fonts are read at the first call only, since this is asked five times for each entry.
    static std::set const signs = DrawnSigns();
    return std::ranges::all_of(Letters(text), [](wchar_t sign) { return signs.contains(static_cast<FT_ULong>(sign)); });
}

void CheckAlone(Entry const& entry, std::vector<Failure>& mistakes) {
    auto const refuse = [&](std::string const& why) { mistakes.emplace_back(entry.Origin, why); };
    if (Letters(entry.Text).size() > longestText) refuse("the text is too long for its card");
    for (auto const& answer : entry.Answers)
        if (Letters(answer).size() > longestAnswer) refuse("\"" + answer + "\" is too long for its button");
    if (!CanBeDrawn(entry.Text)) refuse("the fonts lack a sign of the text");
    for (auto const& answer : entry.Answers)
        if (!CanBeDrawn(answer)) refuse("the fonts lack a sign of \"" + answer + "\"");
    // A set keeps equal answers once, so a single pair leaves three of four.
    if (std::set(entry.Answers.begin(), entry.Answers.end()).size() < entry.Answers.size())
        refuse("two answers are the same");

    Words const text = WordsOf(entry.Text), right = WordsOf(entry.Answers[0]);
    // An answer such as "A" would be found as an article in many an honest question.
    bool const isSingleLetter = Letters(entry.Answers[0]).size() < 2;
    // Whole words in a row are compared, so "Rome" is not found in "Romeo", but "mount everest" is
    // found in "Is Mount Everest high?".
    if (!isSingleLetter && !right.empty() && !std::ranges::search(text, right).empty())
        refuse("the answer stands in its question");
}

// Two questions are near repeats when they lead to the same answer and share most of their rarer words, or when each
// names the other's answer and they are otherwise alike. "Everest" and "Mount Everest" are the same. Those of a themed
// room mix with the others in its matches, about one subject, and so are held to more.
class Repeats {
public:
    // Keeps a reference to the bank's entries, so the bank must outlive this object. Each question
    // is listed once under a word, even if it uses the word twice; otherwise the word would seem
    // more common than it is.
    explicit Repeats(Bank const& bank)
        : entries(bank.Entries) {
        for (auto const& entry : entries) {
            auto const& all = texts.emplace_back(WordsOf(entry.Text));
            answers.push_back(WordsOf(entry.Answers[0]));
            for (auto const& word : std::set(all.begin(), all.end())) usedIn[word].push_back(texts.size() - 1);
        }
    }

    // Each pair is judged once, and the mistake is put at the later question, naming the earlier
    // one.
    void Find(std::vector<Failure>& mistakes) const {
        for (std::size_t later = 0; later < entries.size(); ++later)
            for (std::size_t const earlier : Neighbours(later))
                if (earlier < later && AreAlike(earlier, later))
                    mistakes.emplace_back(entries[later].Origin,
                                          "this repeats " + entries[earlier].Reference + ": " + entries[earlier].Text);
    }

private:
    // The rarer the word, the heavier: among 999 questions a word used in 10 weighs log(100),
    // about 4.6, and one used in all of them almost nothing. The 1 that is added keeps even that
    // weight above zero.
    double Weight(std::wstring const& word) const {
        auto const found = usedIn.find(word);
        return std::log(static_cast<double>(entries.size() + 1) /
                        static_cast<double>(found == usedIn.end() ? 1 : found->second.size()));
    }

    // Spares comparing every pair. Words used by 60 questions or more are passed over, so two
    // questions that share only such words are never compared. The result contains the question
    // itself, which Find leaves out.
    std::set<std::size_t> Neighbours(std::size_t index) const {
        constexpr std::size_t common = 60;
        std::set<std::size_t> near;
        for (auto const& word : texts[index])
            if (auto const& users = usedIn.at(word); users.size() < common) near.insert(users.begin(), users.end());
        return near;
    }

    // From 0 to 1: how much of the shorter one's weight the two share. The higher the power, the less common words
    // count.
    double Likeness(Words const& first, Words const& second, int power = 1) const {
        std::set const one(first.begin(), first.end()), other(second.begin(), second.end());
        // With power 3, weights of 2 and 4 become 8 and 64, so the rare word counts eight times as
        // much instead of twice.
        auto const weight = [&](std::wstring const& word) { return std::pow(Weight(word), power); };
        double shared = 0, ofOne = 0, ofOther = 0;
        for (auto const& word : one) ofOne += weight(word), shared += other.contains(word) ? weight(word) : 0;
        for (auto const& word : other) ofOther += weight(word);
        // Dividing by the lighter one gives 1 when a short question is wholly contained in a long
        // one. It isn't zero here, because Neighbours pairs only questions that share a word.
        return shared / std::min(ofOne, ofOther);
    }

    static bool Holds(Words const& words, Words const& part) {
        return !part.empty() && !std::ranges::search(words, part).empty();
    }
    bool Names(std::size_t question, std::size_t answer) const { return Holds(texts[question], answers[answer]); }
    bool IsOfRoom(std::size_t question) const { return Bank::Rooms.contains(entries[question].Pack); }

    // With the same answer, sharing 0.6 of the weight is enough. If exactly one of the two is of a
    // room, 0.48 with cubed weights is enough as well.
    bool AreAlike(std::size_t one, std::size_t other) const {
        if (answers[one] == answers[other] || Holds(answers[one], answers[other]) ||
            Holds(answers[other], answers[one]))
            return Likeness(texts[one], texts[other]) >= 0.6 ||
                   (IsOfRoom(one) != IsOfRoom(other) && Likeness(texts[one], texts[other], 3) >= 0.48);
        // Catches a question turned round: one asks for the capital of France, the other which
        // country has Paris as its capital. The answers differ, so less likeness is asked for.
        return Names(one, other) && Names(other, one) && Likeness(texts[one], texts[other]) >= 0.3;
    }

    std::vector<Entry> const& entries;
    std::vector<Words> texts, answers;
    std::unordered_map<std::wstring, std::vector<std::size_t>> usedIn;
};

void CheckReferences(Bank const& bank, std::vector<Failure>& mistakes) {
    std::set<std::string> used;
    for (auto const& entry : bank.Entries)
        if (!used.insert(entry.Reference).second)
            mistakes.emplace_back(entry.Origin, "another question has this reference");
}

void CheckForGaps(Bank const& bank, std::vector<Failure>& mistakes) {
    // A file gets its set even when none of its questions ship; then all 15 levels are reported
    // for it. Starter questions don't fill a gap, as their pack is above the limit too.
    std::map<std::string, std::set<int>> levelsByFile;
    for (auto const& entry : bank.Entries)
        if (auto& levels = levelsByFile[entry.Origin.File]; entry.Pack < Bank::firstServerPack)
            levels.insert(entry.Level);
    for (auto const& [file, levels] : levelsByFile)
        for (int level = 1; level <= Bank::highestLevel; ++level)
            if (!levels.contains(level))
                mistakes.emplace_back(Place{file, 1}, "no question of level " + std::to_string(level) + " ships");
}

// The number in an answer such as "1,200 km" or "1969"; none when there are several or none. Separators are passed
// over, which keeps the order among answers that are written alike.
std::optional<double> NumberIn(std::string const& answer) {
    constexpr std::string_view digits = "0123456789";
    // Words before and after the digits fall away: "1,200 km" leaves "1,200", read as 1, 12, 120,
    // 1200. In "10-12" the hyphen lies between the digits, so there is no number.
    auto const first = answer.find_first_of(digits), last = answer.find_last_of(digits);
    if (first == answer.npos) return std::nullopt;
    double number = 0;
    for (char const letter : answer.substr(first, last - first + 1))
        if (digits.find(letter) != digits.npos)
            number = number * 10 + (letter - '0');
        else if (std::string_view(",. ").find(letter) == digits.npos)
            return std::nullopt;
    return number;
}

// How often a trick is right; where it leaves a choice, it guesses.
struct Trick {
    std::string name;
    double wins = 0, tries = 0;

    // If the trick fits two answers and the right one is among them, that is half a win. If it
    // fits none, as with a middle number among four equal ones, the question doesn't count as a
    // try.
    void Try(std::array<double, 4> const& values, std::function<bool(double)> const& takes) {
        auto const taken = std::ranges::count_if(values, takes);
        if (taken == 0) return;
        ++tries;
        if (takes(values[0])) wins += 1 / static_cast<double>(taken);
    }
};

void CheckTricks(Bank const& bank, std::vector<Failure>& mistakes) {
    Trick longest{"the longest answer"}, shortest{"the shortest answer"}, middle{"a middle number"};
    for (auto const& entry : bank.Entries) {
        std::array<double, 4> lengths{}, numbers{};
        bool numeric = true;
        for (std::size_t i = 0; i < entry.Answers.size(); ++i) {
            lengths[i] = static_cast<double>(Letters(entry.Answers[i]).size());
            auto const number = NumberIn(entry.Answers[i]);
            // One answer without a number takes the question out of the middle trick, so the 0
            // stored for it is never compared.
            numeric = numeric && number;
            numbers[i] = number.value_or(0);
        }
        longest.Try(lengths, [&](double length) { return length == std::ranges::max(lengths); });
        shortest.Try(lengths, [&](double length) { return length == std::ranges::min(lengths); });
        // Of 1, 5, 8 and 9 the trick takes 5 or 8; if 5 is right, it wins half.
        if (numeric)
            middle.Try(numbers, [&](double number) {
                return number > std::ranges::min(numbers) && number < std::ranges::max(numbers);
            });
    }
    // Guessing is right in 25 of 100, so a trick is reported above 30. Four answers of equal
    // length add a quarter win to a try, just what guessing brings.
    for (auto const& trick : {longest, shortest, middle})
        if (trick.tries > 0 && trick.wins / trick.tries > 0.25 + allowedAdvantage)
            mistakes.emplace_back(bank.Folder.string() + ": whoever takes " + trick.name + " is right " +
                                  std::to_string(std::lround(100 * trick.wins / trick.tries)) + " times in 100");
}
}

void Check(Bank const& bank, std::vector<Failure>& mistakes) {
    for (auto const& entry : bank.Entries) CheckAlone(entry, mistakes);
    CheckReferences(bank, mistakes);
    Repeats(bank).Find(mistakes);
    CheckForGaps(bank, mistakes);
    CheckTricks(bank, mistakes);
}
