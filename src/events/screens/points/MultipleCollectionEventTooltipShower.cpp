/*
 * Ties two buttons to one tooltip: the first opens it, and the second, which is active just while
 * the tooltip is shown, closes it. Both go through ChangeVisibility, which keeps blocker and
 * tooltip in step.
 */
#include "events/screens/points/MultipleCollectionEventTooltipShower.h"

#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<MultipleCollectionEventTooltipShower> {
    using Self = MultipleCollectionEventTooltipShower;
    static constexpr std::string_view name = "MultipleCollectionEventTooltipShower";
    static constexpr FieldList fields{
        Member<&Self::showButton>,
        Member<&Self::rayBlockerButton>,
        Member<&Self::tooltip>,
    };
};
template struct Registered<MultipleCollectionEventTooltipShower>;

void MultipleCollectionEventTooltipShower::Initialize(MultipleCollectionPointsTooltip::Data const& data) {
    tooltip->Initialize(data);
    showButton->SetAction([this] { ChangeVisibility(true); });
    rayBlockerButton->SetAction([this] { ChangeVisibility(false); });
    // Begins closed, whatever state the objects were in before.
    ChangeVisibility(false);
}

void MultipleCollectionEventTooltipShower::ChangeVisibility(bool shown) {
    rayBlockerButton->SetActive(shown);
    tooltip->ToggleVisibility(shown);
}

// Affects the opening button alone, so a tooltip that is already open can still be closed.
void MultipleCollectionEventTooltipShower::SetInteractable(bool on) { showButton->SetInteractable(on); }
