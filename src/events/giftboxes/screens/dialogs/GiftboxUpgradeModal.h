// After a won match: the box that was won beside the next better one, which gems would buy and open at once.
#pragma once
#include "events/giftboxes/BoxPayloads.h"
#include "ui/dialogs/GenericModal.h"
#include "ui/instantiators/PrefabInstantiator.h"

class BoxContentsDisplay;
class GiftboxUpgradeModalAnimator;
class MultipleCollectionEventTooltipShower;
namespace View {
class GiftboxCyclingEventPointsDisplay;
}

class GiftboxUpgradeModal : public GenericModal {
public:
    using Data = GiftboxUpgradeModalData;

    // The box that was won must have a better one.
    void Initialize(Data const& offer);
    // During the introduction the key does nothing.
    bool HandleBackButton() override { return !introAnimShown || GenericModal::HandleBackButton(); }

protected:
    void BeforeShow() override;
    void OnShowComplete() override;

private:
    friend struct Describe<GiftboxUpgradeModal>;

    void ShowEventPoints(std::string const& upgradeReference, int boxLevel);
    void SetIntroShown(bool shown);
    void Upgrade();

    Ref<Text> titleText;
    Ref<JButton> purchaseButton;
    Ref<JButton> helpButton;
    Ref<BoxContentsDisplay> curContents;
    Ref<BoxContentsDisplay> upgradedContents;
    Ref<SceneObject> eventPointRewards;
    Ref<View::GiftboxCyclingEventPointsDisplay> cyclingEventPoints;
    Ref<MultipleCollectionEventTooltipShower> eventPointsTooltipShower;
    Ref<Utilities::PrefabInstantiator> curGiftboxInstantiator;
    Ref<Utilities::PrefabInstantiator> upgradeGiftboxInstantiator;
    Ref<GiftboxUpgradeModalAnimator> contentAnimator;

    Data data;
    int upgradeCost = 0;
    bool introAnimShown = false;
};
