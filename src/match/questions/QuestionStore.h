// The question bank: every question of every language the player has used, with a note of what was seen.
#pragma once
#include "match/questions/PackService.h"

namespace QuestionStore {

void Load(bool force = false);
void Unload();

// The packs that ship with the game. Those stored already in this version or a later one are left alone when they are
// checked for; the database can only be asked once it is open.
void LoadInitialQuestions(std::string const& language, bool checkIfPackAlreadyExists);
void LoadBundledPackFile(std::string const& prefix, std::string const& language, bool checkIfPackAlreadyExists);
// A question that is known keeps its mark of being seen; one that the pack no longer has isn't asked any more.
// Questions that lack a text or a right answer are left out.
void StorePack(Factory::Pack const& pack);
bool IsPackReady(std::string const& packReference);

// At the sign-in and after matches: updates, and new questions when few are left. The completion runs when all is
// stored, or at once while nobody is signed in.
void FetchPackIfRequired(Callback onComplete = {});
// The pack of a themed event. Nothing when it can't be had, or is on its way already.
void FetchPack(std::string const& packReference, std::function<void(std::optional<Factory::Pack> const&)> callback);
void ForceNewPackRequired();

// What to pick. Name only what matters: `Pick({.Difficulty = 3, .Quantity = 1})`.
struct Data {
    int Difficulty = 0; // 0: any
    int Quantity = 0;
    bool PreferLocal = false; // never ask for a new pack, however few questions are left
    bool OnlyUnseen = false;
    std::string PackReference; // of a themed pack
    std::vector<Model::Question::SubjectType> CategoriesFilter;
    std::vector<std::string> FilteredOutQuestions;
    std::vector<std::string> AlreadyTaken; // left out as well, but they still count as stock
};
// With fewer unseen questions of a kind, the next check fetches a pack.
inline constexpr int LOW_QUESTION_THRESHOLD = 30;
// Different questions in the player's language, drawn by chance: unseen ones first, then those shown longest ago. Fewer
// when the bank has no more.
std::vector<Model::Question> Pick(Data const& data);
std::optional<Model::Question> PickOne(Data data);
// Some countries have questions of their own, and want no others.
bool OnlyLocalizedContent(std::string const& locale);

// Only in the player's language.
std::optional<Model::Question> GetQuestion(std::string const& reference);
std::vector<Model::Question> GetQuestions(std::vector<std::string> const& references);
void MarkSeen(Model::Question& question);
// The questions of a themed pack count as never seen.
void ResetQuestions(std::string const& packReference);

// For the debug console. Global questions are those of every match.
void FetchAllGlobalPacks();
void ForceAllGlobalSeen();
void ForceAllGlobalUnseen();
void ForceAllSeenForLocale(std::string const& locale);
void ForceAllQuestionsAsNonGlobal();

}
