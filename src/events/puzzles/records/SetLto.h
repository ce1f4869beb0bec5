// Riddles in pictures made of tiles. Each tile is an offer; they are bought in order, from left to right and top to
// bottom, one picture after the other. A whole picture or its rows may pay something extra.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {

struct SetLtoRow {
    std::string Reference;
    std::vector<std::string> OffersReference; // groups of offers
    std::optional<ItemAmountWithData> RowCompletionReward;

    std::vector<std::shared_ptr<OfferGroup const>> Offers() const;
    bool HasRowCompletionReward() const { return RowCompletionReward.has_value(); }
};

struct SetLtoPuzzle {
    std::string Reference;
    std::vector<std::string> RowsOfOffersReference; // all of the same length
    std::string QuestionReference;
    std::optional<ItemAmountWithData> FullCompletionReward; // with it, the rows pay nothing

    std::vector<std::shared_ptr<SetLtoRow const>> RowsOfOffers() const;
    std::vector<std::shared_ptr<OfferGroup const>> OfferGroups() const; // tile by tile
    std::string Question() const;
    int Width() const;
    int Height() const { return static_cast<int>(RowsOfOffersReference.size()); }
    int OfferCount() const { return Width() * Height(); }
    bool HasFullCompletionReward() const { return FullCompletionReward.has_value(); }
    bool ContainsRowCompletionReward() const;
    int RoxIndexOfTile(int progressWithinPuzzle) const { return progressWithinPuzzle / Width(); }
    bool IsRowComplete(int progressWithinPuzzle, int rowIndex) const {
        return progressWithinPuzzle >= Width() * (rowIndex + 1);
    }
};

// `totalProgress` is how many tiles of the whole set are bought, which is also the number of the next one.
struct SetLto {
    std::string Reference;
    std::vector<std::string> EventsReference;
    std::vector<std::string> PuzzlesReference;

    // A puzzle that can't be laid out is reported and left out.
    std::vector<std::shared_ptr<SetLtoPuzzle const>> Puzzles() const;
    int TotalOfferCount() const;
    int GetMinProgressRequired(int puzzleIndex) const;
    int GetOffersCompletedInPuzzle(int totalProgress, int puzzleIndex) const;
    bool IsPuzzleComplete(int totalProgress, int puzzleIndex) const;
    int FirstIncompleteOrLastCompletePuzzleIndex(int totalProgress) const;
};

}

template <> struct Describe<Model::SetLto> {
    static constexpr std::string_view name = "SetLto";
    static constexpr FieldList fields{
        Member<&Model::SetLto::Reference>,
        Field{"events", &Model::SetLto::EventsReference, To<Model::DynamicEvent>},
        Field{"puzzles", &Model::SetLto::PuzzlesReference, To<Model::SetLtoPuzzle>},
    };
};

template <> struct Describe<Model::SetLtoPuzzle> {
    static constexpr std::string_view name = "SetLtoPuzzle";
    static constexpr FieldList fields{
        Member<&Model::SetLtoPuzzle::Reference>,
        Field{"rows_of_offers", &Model::SetLtoPuzzle::RowsOfOffersReference, To<Model::SetLtoRow>},
        Field{"question", &Model::SetLtoPuzzle::QuestionReference, To<Model::Translation>},
        Member<&Model::SetLtoPuzzle::FullCompletionReward>,
    };
};

template <> struct Describe<Model::SetLtoRow> {
    static constexpr std::string_view name = "SetLtoRow";
    static constexpr FieldList fields{
        Member<&Model::SetLtoRow::Reference>,
        Field{"offers", &Model::SetLtoRow::OffersReference, To<Model::OfferGroup>},
        Member<&Model::SetLtoRow::RowCompletionReward>,
    };
};

struct SetLtoStore : ReferenceStore<Model::SetLto> {
    // The one whose event runs for the player, or none.
    static Row GetActive();
};
struct SetLtoPuzzleStore : ReferenceStore<Model::SetLtoPuzzle> {};
struct SetLtoRowStore : ReferenceStore<Model::SetLtoRow> {};
