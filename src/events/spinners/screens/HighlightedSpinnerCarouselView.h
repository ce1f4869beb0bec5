// The page of the prize wheels: one to a page, with what a spin takes below it.
#pragma once
#include "engine/objects/Ref.h"
#include "events/spinners/HighlightedSpinnerFlow.h"
#include "lobby/screens/home/HomeSubView.h"

class GenericCarousel;
class HighlightedSpinnerWheelView;
class JButton;
class PurchasePrice;
class Text;
namespace Utilities {
class MultiPrefabInstantiator;
}

namespace View {

class SimpleClock;

// Initialize has to come before the page is focused or shown, because both work on the wheel in
// view.
class HighlightedSpinnerCarouselView : public HomeSubView {
public:
    using PlayerSpinner = Model::PlayerHighlightedSpinner;

    // In the order in which they are shown; there must be one at least.
    void Initialize(std::vector<PlayerSpinner> const& playerSpinners,
                    std::unique_ptr<Model::HighlightedSpinnerFlow> flow, Callback backAction);
    // Jumps without animation to the wheel with the same spinner row, or to the first page if
    // there is none.
    void FocusImmediately(PlayerSpinner const& spinner);

    void OnShown() override;
    void OnHidden() override;
    // True while a wheel is landing, which claims the back button so that the prize isn't skipped.
    bool HandleBackButton() override { return landingFor.has_value(); }

private:
    friend struct Describe<HighlightedSpinnerCarouselView>;
    // A copy of the player's state with the view that shows it. UpdateSpinners replaces the copy;
    // the view stays and is only filled anew when the prizes change.
    struct Wheel {
        PlayerSpinner Spinner;
        Ref<HighlightedSpinnerWheelView> View;
    };

    // The reference points into wheels and doesn't outlive a new Initialize.
    Wheel& InView();
    void DisplayRewardReceived(Model::ItemAmountWithData const& reward, GrantedRewards const& granted);
    void OnLanded();
    void Reveal();
    void AdvanceOrIdleSpin();
    void EnableNonSpinnerElements();
    void DisableNonSpinnerElements();
    void Scroll(int step);
    void UpdateNavigation();
    void HideFooter();
    void UpdateFooter();
    void UpdateSpinners();
    void UpdateSpinnerTimer();
    void UpdateNumberOfSpins();
    void ShowPaidFooter(PlayerSpinner const& spinner);
    void UpdateBackdrop();
    void OpenInfoModal();

    // Active from the moment a prize is known until the controls are given back.
    std::vector<Ref<SceneObject>> overlays;
    Ref<SceneObject> freeBackdrop;
    Ref<SceneObject> paidBackdrop;
    Ref<JButton> goBackButton;
    Ref<JButton> infoButton;
    Ref<GenericCarousel> carousel;
    // Paid and free wheels are made by different instantiators but stand in the same carousel row.
    Ref<Utilities::MultiPrefabInstantiator> freeWheelInstantiator;
    Ref<Utilities::MultiPrefabInstantiator> paidWheelInstantiator;
    Ref<JButton> nextWheelButton;
    Ref<JButton> previousWheelButton;
    Ref<SceneObject> goToPremiumSign;
    Ref<JButton> spinButton;
    Ref<SceneObject> moreValueSign;
    Ref<Text> moreValueText;
    Ref<JButton> purchaseButton;
    Ref<PurchasePrice> purchaseValue;
    Ref<SceneObject> countdown;
    Ref<Text> timerTextBody;
    Ref<SimpleClock> spinnerRefreshCountdown;
    Ref<SceneObject> numSpinsLeft;
    Ref<Text> numSpinsLeftText;

    // In page order: the carousel's index is used directly as the index here.
    std::vector<Wheel> wheels;
    // Owned by the page. Its events call back into this object.
    std::unique_ptr<Model::HighlightedSpinnerFlow> spinnerFlow;
    std::optional<GrantedRewards> landingFor; // until the wheel shows it; the page can't be left meanwhile
    // What TopBar::KeepBack returned for the latest prize; replaced by the next spin and dropped
    // when the page is hidden.
    std::shared_ptr<GrantedRewards> keptBack;
};

}
