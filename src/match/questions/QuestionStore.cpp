#include "match/questions/QuestionStore.h"

#include "core/numbers/Numbers.h"
#include "core/texts/Language.h"
#include "data/local/Transaction.h"
#include "engine/assets/Packaged.h"
#include "engine/services/Log.h"

namespace Database = Com::Tarv::Sqlite::Database;
using Com::Tarv::Sqlite::Transaction;

namespace QuestionStore {
namespace {

bool loaded = false;

std::vector<Factory::Pack> PackagedPacks(std::string const& prefix, std::string const& language) {
    auto const name = prefix + "_" + language;
    auto const text = Packaged::Read("questions/" + name + ".json");
    if (!text) throw InvalidOperation("The game has no packaged questions " + name);
    return FromJson<std::vector<Factory::Pack>>(Json::Parse(*text));
}

bool CanBeAsked(Factory::Question const& question, Factory::Pack const& pack) {
    bool const complete = !question.Reference.empty() && !question.Text.empty() && !question.Subject.empty();
    if (!complete) Log::Warning("A question of the pack " + pack.Reference + " is incomplete: " + question.Reference);
    return complete;
}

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

bool HasPackOf(std::string const& language) { return Database::Exists<Factory::Pack>("locale", language); }

}

void Load(bool force) {
    if (loaded && !force) return;
    // The game may have been killed between making the tables and filling them.
    if (auto const language = Language::Key(); !HasPackOf(language)) LoadInitialQuestions(language, true);
    loaded = true;
}

void Unload() { loaded = false; }

void LoadInitialQuestions(std::string const& language, bool checkIfPackAlreadyExists) {
    Transaction transaction;
    for (auto const* prefix : {"questions", "canned_content"})
        for (auto const& pack : PackagedPacks(prefix, language))
            if (!checkIfPackAlreadyExists || !IsPackReady(pack.Reference)) StorePack(pack);
    transaction.Commit();
}

void StorePack(Factory::Pack const& pack) {
    Transaction transaction;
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

std::optional<Model::Question> GetQuestion(std::string const& reference) {
    auto rows = Database::ReadRecord<Model::Question>({"reference", "locale"}, {reference, Language::Key()});
    return rows.Next() ? std::optional(Database::ReadRow<Model::Question>(rows)) : std::nullopt;
}

std::vector<Model::Question> GetQuestions(std::vector<std::string> const& references) {
    return Database::WhereIn<Model::Question>("reference", {references.begin(), references.end()});
}

void MarkSeen(Model::Question& question) {
    question.Seen = true;
    Database::Save(question);
}

void ResetQuestions(std::string const& packReference) {
    Database::NonQuery("UPDATE questions SET seen = 0 WHERE pack_reference = @0;", {packReference});
}

}
