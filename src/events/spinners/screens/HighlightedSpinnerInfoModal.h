// Explains the prize wheels, and shows the chances of the one in view.
#pragma once
#include "events/spinners/SpinnerPayloads.h"
#include "ui/dialogs/GenericModal.h"

class ItemAmountDisplay;
class Text;
namespace Utilities {
class MultiPrefabInstantiator;
}

class HighlightedSpinnerInfoModal : public GenericModal {
public:
    using Data = HighlightedSpinnerInfoModalData;
    void Initialize(Data const& data);

protected:
    void OnShowComplete() override;

private:
    friend struct Describe<HighlightedSpinnerInfoModal>;

    Ref<JButton> infoButton;
    Ref<Text> line1;
    Ref<Utilities::MultiPrefabInstantiator> odds;
};

// A prize of the wheel, and how often it comes.
class HighlightedSpinnerChance : public Component {
public:
    void Initialize(Model::ItemAmountWithData const& prize, float shareOfSpins);

private:
    friend struct Describe<HighlightedSpinnerChance>;

    Ref<ItemAmountDisplay> reward;
    Ref<Text> share;
};
