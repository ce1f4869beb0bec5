// Riddles made of offers: each tile is one, bought from left to right and top to bottom. Rows and whole puzzles may pay
// something extra.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "rewards/records/ItemAmountWithData.h"

namespace Model {

struct SetLto {
    std::string Reference;
    std::vector<std::string> EventsReference;
    std::vector<std::string> PuzzlesReference;
};

struct SetLtoPuzzle {
    std::string Reference;
    std::vector<std::string> RowsOfOffersReference; // all of the same length
    std::string QuestionReference;
    std::optional<ItemAmountWithData> FullCompletionReward;
};

struct SetLtoRow {
    std::string Reference;
    std::vector<std::string> OffersReference;
    std::optional<ItemAmountWithData> RowCompletionReward;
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

struct SetLtoStore : ReferenceStore<Model::SetLto> {};
struct SetLtoPuzzleStore : ReferenceStore<Model::SetLtoPuzzle> {};
struct SetLtoRowStore : ReferenceStore<Model::SetLtoRow> {};
