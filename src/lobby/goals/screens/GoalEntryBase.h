// A row of the goals' page: a task, its bar and its reward. It glows, and can be claimed, once the player has seen its
// bar fill.
#pragma once
#include "core/Callback.h"
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"
#include "engine/values/Color.h"
#include "rewards/GrantedRewards.h"

class Image;
class ItemAmountDisplay;
class JButton;
class ProgressBar;
class Text;

class GoalEntryBase : public Component {
public:
    // Multiplied by the speed setting: a multiplier of 0.5 shortens the 2 to 1.
    static constexpr float PROGRESS_ANIMATION_TIME = 2;

    // From what the player saw last to what he has.
    virtual void UpdateProgress(bool animated, Callback onComplete = {});

protected:
    // What a subclass hands over to be drawn. It is a snapshot, so later progress reaches the row
    // through a new Initialize.
    struct Data {
        std::string Name;
        std::string Description;
        // A view without ownership: the characters behind it must outlive this struct, which the
        // row keeps.
        std::string_view IconName;
        // Empty when the goal has no reward to show.
        std::optional<Model::ItemAmountWithData> Reward;
        int Progress = 0;
        int ProgressRequirement = 0;
        // Where the bar starts; UpdateProgress takes it from here to Progress.
        int ProgressLastSeen = 0;
        // Achievements switch this and the bar off once complete; goals leave both on.
        bool ShowRewardSection = true;
        bool ShowProgressBar = true;
    };

    void Initialize(Data shown);
    // Overrides call this version first and then adjust what it has set.
    virtual void UpdateState();
    // Lets a subclass hide the button that UpdateState turns on, as ad goals do.
    JButton& DisabledClaimButton() const { return *disabledClaimButton; }

    // Decides which of the two claim buttons is on. Both subclasses answer false while progress is
    // unseen.
    virtual bool GetRewardClaimable() const = 0;
    virtual bool GetCompleted() const = 0;
    // None when there was nothing to claim.
    virtual std::optional<GrantedRewards> ClaimRewards() = 0;
    // Called by UpdateProgress ahead of the state refresh, since the answer above depends on it.
    virtual void RecordProgressSeen() = 0;

private:
    friend struct Describe<GoalEntryBase>;
    void OnClaim();

    std::shared_ptr<SpriteDictionary const> icons;
    Ref<Image> icon;
    Ref<Text> nameText;
    Ref<Text> description;
    Ref<ProgressBar> progressBar;
    Ref<SceneObject> claimSection;
    Ref<ItemAmountDisplay> rewardDisplay;
    // UpdateState turns on one button of this pair and turns off the other.
    Ref<JButton> claimButton;
    Ref<JButton> disabledClaimButton;
    Ref<SceneObject> infoBackgroundGlowed;
    Ref<Image> panelFrameImage;
    std::shared_ptr<Sprite const> panelFrame;
    std::shared_ptr<Sprite const> panelFrameGlowed;
    Ref<Image> rewardBackgroundImage;
    Color rewardBackgroundColor;
    Color rewardBackgroundGlowedColor;

    Data data;
    // Read from the settings in Initialize; it scales the bar's animation and is passed on to the
    // rewards view.
    float animationSpeedMultiplier = 1;
};

template <> struct Describe<GoalEntryBase> {
    using Self = GoalEntryBase;
    static constexpr std::string_view name = "GoalEntryBase";
    // Lists the scene's parts and looks; the data and the speed multiplier are left out because
    // Initialize sets them.
    static constexpr FieldList fields{
        Member<&Self::icons>,
        Member<&Self::icon>,
        Member<&Self::nameText>,
        Member<&Self::description>,
        Member<&Self::progressBar>,
        Member<&Self::claimSection>,
        Member<&Self::rewardDisplay>,
        Member<&Self::claimButton>,
        Member<&Self::disabledClaimButton>,
        Member<&Self::infoBackgroundGlowed>,
        Member<&Self::panelFrameImage>,
        Member<&Self::panelFrame>,
        Member<&Self::panelFrameGlowed>,
        Member<&Self::rewardBackgroundImage>,
        Member<&Self::rewardBackgroundColor>,
        Member<&Self::rewardBackgroundGlowedColor>,
    };
};
