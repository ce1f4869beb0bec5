// Shows what a gift box can hold, and offers the one thing to do with it now: start its wait, skip the wait, open it,
// or buy it. The scene's controller carries that out.
#pragma once
#include "events/giftboxes/BoxPayloads.h"
#include "ui/dialogs/GenericModal.h"
#include "ui/instantiators/PrefabInstantiator.h"

// A bare name is enough here, since these types appear only in Ref members, reference parameters
// and the return type of a declaration. A source file that calls CheckTime or reads a purchase
// success needs the full type.
class BoxContentsDisplay;
class BoxPreviewModalBottomInfoLayout;
class MultipleCollectionEventTooltipShower;
class RewardedAdButtonController;
struct RemainingTimeData;
struct StorePurchaseSuccessData;
namespace View {
class GiftboxCyclingEventPointsDisplay;
}

class BoxPreviewModal : public GenericModal {
public:
    using Data = BoxPreviewModalData;

    // A caller with nothing to do afterwards may leave onClosed out; it is then an empty Callback,
    // not an undefined one.
    void Initialize(Data const& preview, Callback onClosed = {});
    // Answering false keeps the preview in view while another modal lies over it.
    bool HideWhenOtherModalShowsOnTop() const override { return false; }

protected:
    void OnHideComplete() override;

private:
    // The description names private fields through member pointers, which would not compile
    // without this friendship.
    friend struct Describe<BoxPreviewModal>;

    void SetUpButtons();
    std::string HeaderPrefix(int boxLevel) const;
    void ShowEventPoints(int boxLevel);
    void UpdateBonusDropInfo();
    void UpdateVipBadge();

    void ShowAction();
    void ShowOnly(JButton& button);
    void ShowRushPrice(JButton& button);
    RemainingTimeData CheckTime();
    void OnSpeedUpAdViewed();
    void AfterAction();
    void Buy();
    void ShowBoughtDeal(StorePurchaseSuccessData const& success);

    Ref<Utilities::PrefabInstantiator> giftBoxInstantiator;
    Ref<Utilities::PrefabInstantiator> bonusItemIconInstantiator;
    Ref<BoxPreviewModalBottomInfoLayout> bottomLayout;
    Ref<BoxContentsDisplay> contents;
    Ref<JButton> buyButton;
    Ref<JButton> rushButton;
    Ref<JButton> openNowButton;
    Ref<JButton> startButton;
    Ref<JButton> claimButton;
    Ref<JButton> helpButton;
    Ref<Text> boxNameText;
    Ref<Text> bonusInfoText;
    Ref<Text> vipBonusAmountText;
    Ref<Text> speedUpBoxAdButtonDescription;
    Ref<SceneObject> eventPointsContainGroup;
    Ref<SceneObject> bonusInfoSection;
    Ref<SceneObject> vipSection;
    Ref<Image> backgroundImage;
    Ref<View::GiftboxCyclingEventPointsDisplay> cyclingEventPoints;
    Ref<MultipleCollectionEventTooltipShower> collectionPtsTooltipShower;
    Ref<RewardedAdButtonController> speedUpBoxAdButtonController;

    // Held as a value, so the modal has a preview record of its own for as long as it lives.
    Data data;
    Callback onComplete;
    // The values given here and to the two fields below hold from construction on, so code that
    // runs before Initialize still reads false, 0 and false.
    bool suppressGiftBoxDismissTrigger = false;
    int shownRushPrice = 0;
    bool awaitsDeal = false;
};
