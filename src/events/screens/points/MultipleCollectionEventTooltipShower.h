// Opens the bubble of event points at a tap; a tap anywhere else closes it.
#pragma once
#include "events/screens/points/MultipleCollectionPointsTooltip.h"

class JButton;

class MultipleCollectionEventTooltipShower : public Component {
public:
    void Initialize(MultipleCollectionPointsTooltip::Data const& data);
    void ChangeVisibility(bool shown);
    void SetInteractable(bool on);

private:
    friend struct Describe<MultipleCollectionEventTooltipShower>;

    Ref<JButton> showButton;
    Ref<JButton> rayBlockerButton;
    Ref<MultipleCollectionPointsTooltip> tooltip;
};
