// A button that plays a rewarded ad at one placement. It follows that placement's rules by itself, and calls back only
// when an ad was watched to its end; the reward is the feature's to grant.
//
//     <use template="ads/RewardedAdButton" name="ad" label.text="@results.double"/>
//
//     ad->Initialize("level_up", "pop-up", [this] { DoubleTheReward(); });
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "engine/frame/Event.h"
#include "engine/frame/Routine.h"
#include "engine/values/Describe.h"

class RewardedAdButtonView;
namespace Model {
struct AdPlacement;
}

class RewardedAdButtonController : public EventListeningBehaviour {
public:
    void Initialize(std::string const& placementReference, std::string location, Callback onAdViewed);
    // Every purchase hides the button, too, until this or `Initialize` brings it back.
    void ToggleForceHidden(bool active);
    void SetInteractable(bool interactable);
    void UpdateAdButton();

    // False where the button is not there at all.
    bool EligibleForAdAsideFromAdLimit() const;

    // From the tap that starts an ad until all is said about it.
    bool IsShowingAd = false;
    // Every tap, in every state.
    Event<> ButtonHitEvent;

    void OnEnable() override { poll = StartRoutine(Poll()); }
    void OnDisable() override { poll.Stop(); }

private:
    friend struct Describe<RewardedAdButtonController>;

    void ListenToView();
    Routine Poll();
    void WatchAd();
    void OnRewardedAdViewed(bool watched);
    void OnRewardedAdFlowComplete(bool watched);

    Ref<RewardedAdButtonView> adButton;
    std::shared_ptr<Model::AdPlacement const> placement;
    std::string location;
    Callback onAdViewed;
    bool forceHidden = false;
    bool listening = false;
    RoutineHandle poll;
};
