// A rung of a streak event's ladder: its number, its prize, and with the streak pass on offer the second prize.
#pragma once
#include "core/Callback.h"
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"
#include "engine/values/Color.h"
#include "events/streaks/records/GiftBoxStreakEvent.h"

class Image;
class ItemAmountDisplay;
class JButton;
class Text;
class TweenAnimator;
template <class T> struct Describe;

// Initialize has to come before the animations, since RewardGrantAnimation takes its prizes from
// the stored data. The ladder around it can place things on the rung through AvatarAnchor and
// RewardLayoutRect.
class GiftBoxStreakRewardTierListEntry : public Component {
public:
    struct Data {
        std::string EventReference;
        // Counted from zero at the bottom, and also printed as it is: the rung with index 0 shows
        // the number 0.
        int TierIndex = 0;
        // The number of rungs on the whole ladder, needed to tell how far this one is from the
        // top.
        int TierCount = 0;
        bool ShowHighlightedBackground = false;
        bool ShowTierCompleteGraphic = false;
        bool ShowLostOnTierGraphic = false;
        std::optional<Model::ItemAmountWithData> MainReward;
        // Has no effect while MainReward is empty.
        bool MainRewardClaimed = false;
        bool ShowPremiumTrack = false;
        // Shows the lock, withholds the second prize's checkmark and is required for the section
        // to react to taps.
        bool ShowPremiumTrackLock = false;
        std::optional<Model::ItemAmountWithData> PremiumReward;
        bool PremiumRewardClaimed = false;
        // May be empty, in which case the locked section is shown but cannot be tapped.
        Callback LockedPremiumRewardTapAction;
    };

    void Initialize(Data const& shown);

    // Turning the highlight on also removes the failed icon; turning it off leaves that icon
    // alone.
    void AnimateHighlightStatus(bool on, Callback onComplete = {});
    void AnimateCompleteStatus(Callback onComplete);
    // Once the streak that passed it is lost.
    void ShowIncomplete();
    void AnimateTargetMissed(Callback onComplete = {});
    void RewardGrantAnimation(Callback onComplete);

    SceneObject& AvatarAnchor() const { return *avatarAnchor; }
    SceneObject& RewardLayoutRect(bool premium) const;

private:
    friend struct Describe<GiftBoxStreakRewardTierListEntry>;

    void ShowReward(ItemAmountDisplay& display, std::optional<Model::ItemAmountWithData> const& reward) const;
    void ShowPremiumSection();

    // Holds the frame pictures, looked up by the names "gold", "silver" and "bronze".
    std::shared_ptr<SpriteDictionary const> frames;
    Ref<Image> frame;
    Ref<Text> tierText;
    Color numberOnFrame;
    Color numberElsewhere;
    Ref<SceneObject> highlight;
    Ref<SceneObject> darkOverlay;
    Ref<SceneObject> tierCheckmark;
    Ref<SceneObject> tierFailedIcon;
    Ref<ItemAmountDisplay> mainRewardDisplay;
    Ref<SceneObject> mainRewardCheckMark;
    Ref<SceneObject> premiumRewardContainer;
    Ref<SceneObject> premiumSectionTop3Background;
    Ref<JButton> premiumRewardSectionButton;
    Ref<ItemAmountDisplay> premiumRewardDisplay;
    Ref<SceneObject> premiumRewardCheckMark;
    Ref<SceneObject> premiumSectionLockedIcon;
    Ref<SceneObject> avatarAnchor;
    Ref<TweenAnimator> tweenAnimator;
    Data data;
};
