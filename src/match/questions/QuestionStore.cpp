/*
 * Keeps the bank of questions in the local SQLite database and brings new packs into it. Load
 * compares the packaged files with what the device holds, while the fetch functions ask for packs
 * from outside. Either way a pack enters through StorePack, which retires its old questions before
 * saving the new ones. BankState is shared by loading and fetching: it remembers whether the bank
 * is loaded, whether a new pack is wanted and which fetches are running or must wait. The
 * remaining functions look questions up or change their seen marks.
 */
#include "match/questions/QuestionStore.h"

#include "core/numbers/Numbers.h"
#include "core/texts/Language.h"
#include "core/texts/StringExtensions.h"
#include "data/local/Transaction.h"
#include "data/settings/SettingsStore.h"
#include "engine/assets/Packaged.h"
#include "engine/frame/Guard.h"
#include "engine/frame/RunState.h"
#include "engine/frame/Time.h"
#include "engine/services/Log.h"
#include "engine/services/Preferences.h"
#include "services/authentication/QzoAuthService.h"
#include "services/language/LocaleManager.h"

namespace Database = Com::Tarv::Sqlite::Database;
using Com::Tarv::Sqlite::Transaction;

namespace QuestionStore {
namespace {

struct BankState {
    bool loaded = false;
    bool newPackRequired = false;
    std::set<std::string> packsBeingFetched;
    // Clock times by pack reference. A pack without an entry reads as 0, which holds nothing back.
    std::map<std::string, double> refusedUntil; // the disk had no room for them
};
BankState& Bank() { return RunState<BankState>(); }

// Throws when the file is lacking, so a language without packaged questions stops Load before it
// counts as loaded.
std::string PackagedText(std::string const& prefix, std::string const& language) {
    auto const name = prefix + "_" + language;
    if (auto text = Packaged::Read("questions/" + name + ".json")) return *std::move(text);
    throw InvalidOperation("The game has no packaged questions " + name);
}

// A question needs two to four answers, none with an empty text and at least one correct. One that
// fails is logged and left out, and the rest of its pack is still stored.
bool CanBeAsked(Factory::Question const& question, Factory::Pack const& pack) {
    constexpr std::size_t buttons = 4;
    auto const& answers = question.Answers;
    bool const answerable = answers.size() > 1 && answers.size() <= buttons &&
                            std::ranges::any_of(answers, &Model::Answer::Correct) &&
                            std::ranges::none_of(answers, &std::string::empty, &Model::Answer::Text);
    bool const complete =
        answerable && !question.Reference.empty() && !question.Text.empty() && !question.Subject.empty();
    if (!complete) Log::Warning("A question of the pack " + pack.Reference + " is incomplete: " + question.Reference);
    return complete;
}

// A global pack's reference isn't put on its questions, which is why RetireQuestionsOf has to find
// them by number. A grade that can't be read as a number becomes difficulty 0, which no draw for a
// certain authored level matches.
Model::Question Stored(Factory::Question const& question, Factory::Pack const& pack) {
    return {.Reference = question.Reference,
            .Text = question.Text,
            .SubjectString = question.Subject,
            .PackReference = pack.Global ? "" : pack.Reference,
            .Locale = pack.Locale,
            .Inactive = question.Inactive,
            .AccurateDifficulty = question.Order,
            .Difficulty = ReadNumber<int>(question.Grade).value_or(0),
            .Answers = question.Answers};
}

// What a pack no longer has isn't asked any more. Questions of every match don't name their pack, but their numbers
// begin with its own: "en_02001" is one of "en_pack_2".
void RetireQuestionsOf(Factory::Pack const& pack) {
    if (!pack.Global)
        return Database::NonQuery("UPDATE questions SET inactive = 1 WHERE pack_reference = @0;", {pack.Reference});
    auto const name = StringExtensions::Split(pack.Reference, "_pack_");
    auto const number = name.size() == 2 ? ReadNumber<int>(name[1]) : std::nullopt;
    // A global pack whose reference doesn't have the form "en_pack_2" retires nothing.
    if (!number) return;
    // For "en_pack_2" this is "en_02", so the range runs from "en_02000" to "en_02999" and the
    // length must be 8. The length matters because texts compare letter by letter: without it pack
    // 10, from "en_10000" to "en_10999", would also take in "en_100000" of pack 100.
    std::string const start = std::string(name[0]) + (*number < 10 ? "_0" : "_") + NumberText(*number);
    Database::NonQuery(
        "UPDATE questions SET inactive = 1 WHERE reference BETWEEN @0 AND @1 AND LENGTH(reference) = @2;",
        {start + "000", start + "999", std::ssize(start) + 3});
}

int StoredVersion(std::string const& packReference) {
    auto rows = Database::ReadRecord<Factory::Pack>("reference", packReference);
    // A pack that isn't held counts as version -1, so that even version 0 is newer.
    return rows.Next() ? Database::ReadRow<Factory::Pack>(rows).ActiveVersion : -1;
}

bool HasPackOf(std::string const& language) { return Database::Exists<Factory::Pack>("locale", language); }

// A new build may bring packs that this device lacks, or has in an older version. And the game may have been killed
// between making the tables and filling them.
void StoreMissingPacks(std::string const& language) {
    std::string const key = "packaged_questions_" + language;
    // A fingerprint of both files. If it differs without need, that costs only a comparison of
    // versions, as packs already up to date are skipped.
    std::string const packaged = NumberText(
        std::hash<std::string>{}(PackagedText("questions", language) + PackagedText("canned_content", language)));
    // The fingerprint alone isn't enough: it is kept in the preferences, apart from the tables,
    // which may be empty all the same.
    if (Preferences::GetText(key) == packaged && HasPackOf(language)) return;
    LoadInitialQuestions(language, true);
    // Noted last, so that when loading throws, the next Load tries again.
    Preferences::SetText(key, packaged);
}

}

void Load(bool force) {
    if (Bank().loaded && !force) return;
    // A forced load also forgets running fetches, so their packs may be asked for again.
    Bank().packsBeingFetched.clear();
    StoreMissingPacks(Language::Key());
    Bank().loaded = true;
}

// Deletes no rows. It only makes the next Load check the packaged files again.
void Unload() { Bank().loaded = false; }

void LoadInitialQuestions(std::string const& language, bool checkIfPackAlreadyExists) {
    Transaction transaction;
    LoadBundledPackFile("questions", language, checkIfPackAlreadyExists);
    LoadBundledPackFile("canned_content", language, checkIfPackAlreadyExists);
    // Reached only when both files have been read and stored, as a missing one throws before.
    transaction.Commit();
}

void LoadBundledPackFile(std::string const& prefix, std::string const& language, bool checkIfPackAlreadyExists) {
    // With the check, a held version 3 lets a packaged 4 in and skips another 3. Without it, each
    // pack is stored again, even over a newer one.
    for (auto const& pack : FromJson<std::vector<Factory::Pack>>(Json::Parse(PackagedText(prefix, language))))
        if (!checkIfPackAlreadyExists || StoredVersion(pack.Reference) < pack.ActiveVersion) StorePack(pack);
}

void StorePack(Factory::Pack const& pack) {
    Transaction transaction;
    // Must come before the saving: the questions still in the pack are then written with their own
    // inactive value, and those it has dropped stay retired. The other way round, the new ones
    // would be retired as well.
    RetireQuestionsOf(pack);
    for (auto const& category : pack.Categories)
        for (auto const& question : category.Questions)
            if (CanBeAsked(question, pack))
                Database::Save(Stored(question, pack), "reference", {"seen", "starting_question"});
    Database::Save(pack);
    transaction.Commit();
}

bool IsPackReady(std::string const& packReference) {
    return Database::Exists<Factory::Pack>("reference", packReference);
}

void FetchPackIfRequired(Callback onComplete) {
    // Without a login nothing is fetched, but the caller still hears that it is over.
    if (!QzoAuthService::Instance().IsAuthenticated()) return void(SafeInvoke(onComplete));
    auto const locale = LocaleManager::Locale();
    // Building this takes the wish for a new pack and clears it in one step, so one call of
    // ForceNewPackRequired marks one request.
    Factory::Needs const needs{.PlayerLocale = locale,
                               .OwnedPacks = Database::All<Factory::Pack>(),
                               .NewPackRequired = std::exchange(Bank().newPackRequired, false),
                               .OnlyLocalized = OnlyLocalizedContent(locale)};
    Factory::FetchPacks(needs, StorePack, std::move(onComplete));
}

void FetchPack(std::string const& packReference, std::function<void(std::optional<Factory::Pack> const&)> callback) {
    constexpr double secondsUntilNextTry = 60;
    // The insertion stands last because it changes state: a call turned away for the login or the
    // wait must not leave the pack marked as being fetched. While a fetch runs, a second caller
    // gets none at once and doesn't share its result.
    if (!QzoAuthService::Instance().IsAuthenticated() || Time::RealNow() < Bank().refusedUntil[packReference] ||
        !Bank().packsBeingFetched.insert(packReference).second)
        return callback(std::nullopt);
    // Captures copies, since the references passed in may be gone by the time the answer comes.
    Factory::FetchPack(packReference, [=](std::optional<Factory::Pack> const& pack) {
        Bank().packsBeingFetched.erase(packReference);
        if (pack) Guard("a pack of questions", [&] { StorePack(*pack); });
        // Asks the database instead of trusting the attempt, so the caller gets a pack only if its
        // row is there.
        bool const stored = pack && IsPackReady(packReference);
        // Only a pack that arrived and isn't in the bank has to wait: refused at 1000, it may be
        // tried from 1060 on. One that never arrived can be asked for again at once.
        if (pack && !stored) Bank().refusedUntil[packReference] = Time::RealNow() + secondsUntilNextTry;
        callback(stored ? pack : std::nullopt);
    });
}

void ForceNewPackRequired() { Bank().newPackRequired = true; }

// Both must hold: the setting is on and the locale contains "en_IN".
bool OnlyLocalizedContent(std::string const& locale) {
    return SettingsStore::GetBool(Model::Settings::FORCE_LOCALIZED_CONTENT_FOR_SOME_LOCALES) &&
           locale.find("en_IN") != std::string::npos;
}

// Finds only questions in the game's current language; the same reference in another locale gives
// none. GetQuestions below doesn't look at the locale.
std::optional<Model::Question> GetQuestion(std::string const& reference) {
    auto rows = Database::ReadRecord<Model::Question>({"reference", "locale"}, {reference, Language::Key()});
    return rows.Next() ? std::optional(Database::ReadRow<Model::Question>(rows)) : std::nullopt;
}

std::vector<Model::Question> GetQuestions(std::vector<std::string> const& references) {
    return Database::WhereIn<Model::Question>("reference", {references.begin(), references.end()});
}

// With 41 as the highest mark in the bank, this question gets 42. Draws sort by the mark, so it
// goes behind everything shown earlier.
void MarkSeen(Model::Question& question) {
    question.Seen = true;
    // Only the mark, which rises with each question shown: a newer pack may have mended it since it was picked.
    Database::NonQuery("UPDATE questions SET seen = (SELECT MAX(seen) + 1 FROM questions) WHERE reference = @0;",
                       {question.Reference});
}

void ResetQuestions(std::string const& packReference) {
    Database::NonQuery("UPDATE questions SET seen = 0 WHERE pack_reference = @0;", {packReference});
}

void FetchAllGlobalPacks() { Factory::FetchAllGlobalPacks(Database::All<Factory::Pack>(), StorePack); }

// Gives all of them the same mark, so which was shown longest ago is lost.
void ForceAllGlobalSeen() { Database::NonQuery("UPDATE questions SET seen = 1 WHERE pack_reference = '';"); }

void ForceAllGlobalUnseen() { Database::NonQuery("UPDATE questions SET seen = 0 WHERE pack_reference = '';"); }

void ForceAllSeenForLocale(std::string const& locale) {
    Database::NonQuery("UPDATE questions SET seen = 1 WHERE pack_reference = '' AND locale = @0;", {locale});
}

// Has no condition, so it changes the questions of every pack.
void ForceAllQuestionsAsNonGlobal() { Database::NonQuery("UPDATE questions SET pack_reference = @0;", {"non-global"}); }

}
