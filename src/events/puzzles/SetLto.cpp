/*
 * Resolves a set's references into puzzles, rows and offer groups, and turns one running count of
 * bought tiles into a place within them. Tiles are numbered row by row and puzzle after puzzle.
 * Puzzles leaves out those that cannot be laid out, and the sums and indices below use that
 * filtered list, so a puzzle index is not a position in PuzzlesReference.
 */
#include "events/puzzles/records/SetLto.h"

#include "core/collections/ListExtensions.h"
#include "core/diagnostics/Log.h"
#include "engine/frame/RunState.h"
#include "events/puzzles/SetLtoProgressTracker.h"
#include "services/language/records/Translation.h"
#include "shop/records/OfferGroup.h"

namespace Model {

// Keeps one entry for each reference, in order, so that a place in the list is the tile's place in
// its row. SetLtoProgressTracker checks the entries for null.
std::vector<std::shared_ptr<OfferGroup const>> SetLtoRow::Offers() const {
    return ListExtensions::Map(OffersReference, [](auto const& group) { return OfferGroupStore::Get(group); });
}

std::vector<std::shared_ptr<SetLtoRow const>> SetLtoPuzzle::RowsOfOffers() const {
    return ListExtensions::Map(RowsOfOffersReference, [](auto const& row) { return SetLtoRowStore::Get(row); });
}

// With rows of 3, entry 4 is the second tile of the second row. The rows are used without a null
// check, which holds for puzzles that come from Puzzles.
std::vector<std::shared_ptr<OfferGroup const>> SetLtoPuzzle::OfferGroups() const {
    std::vector<std::shared_ptr<OfferGroup const>> tiles;
    for (auto const& row : RowsOfOffers())
        for (auto& group : row->Offers()) tiles.push_back(std::move(group));
    return tiles;
}

std::string SetLtoPuzzle::Question() const { return TranslationStore::GetText(QuestionReference); }

// The first row stands for all; CanBeLaidOut makes sure that the others match. No rows, or a first
// row that is not found, give 0.
int SetLtoPuzzle::Width() const {
    auto const first = RowsOfOffersReference.empty() ? nullptr : SetLtoRowStore::Get(RowsOfOffersReference.front());
    return first ? static_cast<int>(first->OffersReference.size()) : 0;
}

bool SetLtoPuzzle::ContainsRowCompletionReward() const {
    return std::ranges::any_of(RowsOfOffers(), [](auto const& row) { return row->HasRowCompletionReward(); });
}

namespace {

// Lasts for one run, so that a broken puzzle is logged once, although Puzzles is called for nearly
// every calculation here.
struct BrokenPuzzles {
    std::set<std::string> Reported;
};

// A missing puzzle counts as width 0 and fails. Rows of 3, 3 and 2 offers fail as well, and so
// does a row that is not found.
bool CanBeLaidOut(std::shared_ptr<SetLtoPuzzle const> const& puzzle) {
    auto const width = puzzle ? static_cast<std::size_t>(puzzle->Width()) : 0;
    return width > 0 && std::ranges::all_of(puzzle->RowsOfOffers(), [&](auto const& row) {
               return row && row->OffersReference.size() == width;
           });
}

}

std::vector<std::shared_ptr<SetLtoPuzzle const>> SetLto::Puzzles() const {
    std::vector<std::shared_ptr<SetLtoPuzzle const>> puzzles;
    for (auto const& reference : PuzzlesReference)
        if (auto puzzle = SetLtoPuzzleStore::Get(reference); CanBeLaidOut(puzzle))
            puzzles.push_back(std::move(puzzle));
        else if (RunState<BrokenPuzzles>().Reported.insert(reference).second)
            Com::Tarv::Utilities::Log::Exception("SetLto", reference + " has no tiles, or rows of different lengths");
    return puzzles;
}

int SetLto::TotalOfferCount() const { return GetMinProgressRequired(static_cast<int>(Puzzles().size())); }

// Counts the tiles before the puzzle. With puzzles of 9 and 6 offers, index 0 gives 0, index 1
// gives 9 and index 2 gives 15; a higher index still gives 15, as there is nothing more to take.
int SetLto::GetMinProgressRequired(int puzzleIndex) const {
    int tiles = 0;
    for (auto const& puzzle : Puzzles() | std::views::take(puzzleIndex)) tiles += puzzle->OfferCount();
    return tiles;
}

int SetLto::GetOffersCompletedInPuzzle(int totalProgress, int puzzleIndex) const {
    int const before = GetMinProgressRequired(puzzleIndex);
    // With those puzzles and a progress of 11, puzzle 0 gives 9 and puzzle 1 gives 2. A puzzle not
    // yet reached gives 0.
    return std::clamp(totalProgress - before, 0, GetMinProgressRequired(puzzleIndex + 1) - before);
}

bool SetLto::IsPuzzleComplete(int totalProgress, int puzzleIndex) const {
    return totalProgress >= GetMinProgressRequired(puzzleIndex + 1);
}

// Progress 9 gives puzzle 1 there, and 15 stays at 1, the last. A set without puzzles gives 0,
// which is then no valid index.
int SetLto::FirstIncompleteOrLastCompletePuzzleIndex(int totalProgress) const {
    int const last = static_cast<int>(Puzzles().size()) - 1;
    int index = 0;
    while (index < last && IsPuzzleComplete(totalProgress, index)) ++index;
    return index;
}

}

// The first match in the store's order wins; null when no set has an active event.
SetLtoStore::Row SetLtoStore::GetActive() {
    for (auto const& set : All())
        if (Model::SetLtoProgressTracker(set).ActiveEvent()) return set;
    return nullptr;
}
