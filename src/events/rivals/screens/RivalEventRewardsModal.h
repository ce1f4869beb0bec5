// How a rivalry went. The player's answer settles it.
#pragma once
#include "events/rivals/RivalPayloads.h"
#include "ui/dialogs/GenericModal.h"

class ItemAmountDisplay;
class RivalEventCorners;
class Text;

class RivalEventRewardsModal : public GenericModal {
public:
    using Data = RivalEventRewardsModalData;
    void Initialize(Data const& rivalryData);

private:
    friend struct Describe<RivalEventRewardsModal>;
    // Seconds from the closing of the reward view to the modal's own dismissal.
    static constexpr float TIME_TO_CLOSE_AFTER_CLAIM = 0.55f;

    // Does its work once, whichever button comes first.
    void Settle();

    Ref<RivalEventCorners> corners;
    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<ItemAmountDisplay> userScore;
    Ref<ItemAmountDisplay> opponentScore;
    Ref<JButton> claimButton;
    Ref<JButton> continueButton;
    Ref<Text> title;
    Ref<Text> rewardTitle;
    Ref<SceneObject> rewardsContainer;
    Ref<SceneObject> lossNoRewardsContainer;

    // A copy, since the buttons need it after Initialize. Settle empties its grant callback, and
    // that is the mark of a settled rivalry.
    Data data;
};
