// The box that a match has won, and the player's slots. The box may be traded up; then it flies into its slot, or warns
// that all are full.
#pragma once
#include "match/results/ResultsData.h"
#include "match/results/screens/ResultsSequence.h"

class Box;
namespace View {
class GiftBoxCell;
class GiftBoxCellContainer;
}

class ResultsGiftBox : public Component {
public:
    void Initialize(ResultsSequence& itsSequence, std::shared_ptr<ResultsData const> results, bool overflow);

    void QueueGiftBoxAnim(bool allowGiftboxUpgrade);
    void EnableGiftboxButtons();

    // The box has found a slot after all, or a better one took its place.
    void ReinitializeGiftBoxCells(bool overflow);
    void OnGiftboxUpgraded();

private:
    friend struct Describe<ResultsGiftBox>;
    void OfferUpgrade(View::GiftBoxCell const* rewardedCell, Callback onClose) const;
    void QueueOverflowWarning();
    void QueueLanding(Ref<View::GiftBoxCell> const& cell);

    Ref<Box> rewardBox;
    Ref<SceneObject> rewardBoxContainer;
    Ref<SceneObject> checkmark;
    Ref<SceneObject> giftBoxCellOverflowWarningIcon;
    Ref<SceneObject> giftBoxCellOverflowWarningText;
    Ref<View::GiftBoxCellContainer> giftBoxCellContainer;

    Ref<ResultsSequence> sequence;
    std::shared_ptr<ResultsData const> data;
    bool giftBoxCellsOverflow = false;
    bool giftboxUpgraded = false;
};
