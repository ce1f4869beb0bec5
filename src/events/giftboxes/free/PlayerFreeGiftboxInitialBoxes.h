// A new player's first free boxes come sooner and are chosen by hand. Who gets them is decided once, at the first
// start.
#pragma once
#include "data/local/SinglePlayerRecord.h"
#include "events/giftboxes/records/FreeGiftBox.h"

namespace Model {

class PlayerFreeGiftboxInitialBoxes : public SinglePlayerRecord<PlayerFreeGiftboxInitialBoxes> {
public:
    PlayerFreeGiftboxInitialBoxes()
        : SinglePlayerRecord("free_giftbox_initial_boxes") {}

    static void Load(bool force = false);
    void SetEligibility(bool eligible);
    bool EligibleForInitialFreeGiftBox() const;
    bool AllInitialGiftBoxesGiven() const { return currentInitialBoxIndex >= GiftBoxInitialFreeStore::Count(); }

    // Of the box that is due; ask only while the player is eligible.
    std::string CurrentInitialGiftBoxReference() const { return Current()->Reference; }
    std::string GiftBoxReference() const { return Current()->GiftBoxReference; }
    int CurrentInterval() const { return Current()->IntervalMinutes; }

    void IncrementIndex();
    void Reset();

private:
    friend struct Describe<PlayerFreeGiftboxInitialBoxes>;

    GiftBoxInitialFreeStore::Row Current() const;

    int currentInitialBoxIndex = 0;
    bool eligibleForInitialGiftBoxes = false;
    bool initializedEligibility = false;
};

}

template <> struct Describe<Model::PlayerFreeGiftboxInitialBoxes> {
    using Record = Model::PlayerFreeGiftboxInitialBoxes;
    static constexpr std::string_view model = "free_giftbox_initial_boxes";
    static constexpr FieldList fields{
        Field{"current_initial_box_index", &Record::currentInitialBoxIndex},
        Field{"eligible_for_initial_gift_boxes", &Record::eligibleForInitialGiftBoxes},
        Field{"initialized_eligibility", &Record::initializedEligibility},
    };
};
