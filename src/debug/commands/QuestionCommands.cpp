// The question bank.
#include "data/local/Tables.h"
#include "debug/commands/CommandTables.h"
#include "match/questions/QuestionStore.h"

namespace ConsoleCommands {
namespace {

namespace Database = Com::Tarv::Sqlite::Database;

// With a wrong entry marked as the right one: for the reports of players.
void QuestionCorrupt(std::string const& questionReference) {
    // Replaces the text, brings the answers to a fixed number, changes the first of them and then
    // saves the question.
    auto question = QuestionStore::GetQuestion(questionReference);
    // An unknown reference ends the command here, before anything is written.
    if (!question) return;
    question->Text = "Bad Question Text";
    // Guarantees that front() below has an answer to work on, even if the question had none. Two
    // answers are filled up with two default ones, and of six the last two are dropped.
    question->Answers.resize(4);
    // The old flag is read before the new answer replaces it, so the value stored is the opposite
    // of what was there.
    question->Answers.front() = {"bad answer text", !question->Answers.front().Correct};
    // Until this call only the question in memory has changed.
    Database::Save(*question, "reference", {"seen", "starting_question"});
}

}

ConsoleTable QuestionCommands() {
    static ConsoleCommand const commands[]{
        {"QuestionMarkAllSeenForLocale", "locale", "Mark all question content with given locale as seen",
         QuestionStore::ForceAllSeenForLocale},
        {"QuestionMarkAllGlobalSeen", "", "Mark all global question content as seen",
         QuestionStore::ForceAllGlobalSeen},
        {"QuestionMarkAllGlobalUnseen", "", "Mark all global question content as unseen",
         QuestionStore::ForceAllGlobalUnseen},
        {"QuestionForcePackRequired", "", "force low content flag", QuestionStore::ForceNewPackRequired},
        {"QuestionFetchGlobalPack", "", "fetch a global question pack",
         [] {
             // The flag has to be set first, because the fetch depends on a pack being required.
             QuestionStore::ForceNewPackRequired();
             QuestionStore::FetchPackIfRequired();
         }},
        {"QuestionFetchAllGlobalPacks", "", "fetch all global packs", QuestionStore::FetchAllGlobalPacks},
        {"QuestionCorrupt", "questionReference",
         "corrupt the specified question with wrong question and answer text, and set the wrong entry as correct",
         QuestionCorrupt},
        {"QuestionSetAllToNonGlobal", "", "Forces all downloaded questions to become non-global",
         QuestionStore::ForceAllQuestionsAsNonGlobal},
        {"QuestionSetPackVersion", "packReference version", "set the version of the specified pack",
         [](std::string const& packReference, int version) {
             // The values are bound by position, so the version comes first here although the
             // command takes it second. A reference that matches no pack changes no rows.
             Database::NonQuery("UPDATE question_packs SET active_version = @0 WHERE reference = @1",
                                {version, packReference});
         }},
        {"QuestionForceAllPacksToInitialVersion", "", "Force sets the version of all downloaded packs to 1",
         [] { Database::NonQuery("UPDATE question_packs SET active_version = @0", {1}); }},
        {"QuestionGetInfo", "questionReference", "Get question info", QuestionStore::GetQuestion},
    };
    return commands;
}

}
