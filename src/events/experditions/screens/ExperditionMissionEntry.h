// A mission in the list: ready to start, under way with its countdown, or to be claimed.
#pragma once
#include "core/flow/ActionQueue.h"
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"
#include "events/experditions/ExperditionLogicInstance.h"
#include "ui/tween/TweenCollection.h"

class Image;
class ItemAmountDisplay;
class JButton;
class LayoutElement;
class ProgressBar;
class SubjectDisplay;
class Text;
namespace View {
class ExpertItem;
class SimpleClock;
}

class ExperditionMissionEntry : public Component {
public:
    // The first four belong to buttons; RequestViewUpdate is called by the row itself when its
    // countdown ends.
    struct Actions {
        Callback Claim, SendExperts, GetTickets, Info, RequestViewUpdate;
    };

    // Can be called again on the same row: it stops running animations and sets the visibility of
    // each state-dependent part anew. userCanAffordMission matters only while the mission is
    // ready.
    void Initialize(ExperditionMissionViewData const& mission, int indexInList, Actions actions,
                    bool userCanAffordMission);
    // The panel finds the row of a claimed mission by this.
    std::string const& MissionReference() const { return missionReference; }

    // Once it is claimed: out to the right, and the rows below move up.
    void AnimateSlidingOutOfList(Callback onComplete);
    // Also puts the row at rest, with full icon width, no offset and normal height. Content hidden
    // by the slide stays hidden until Initialize.
    void CancelAllRunningAnimations();
    // The icon does not start turning again when the row is enabled; that takes a new Initialize.
    void OnDisable() override { CancelAllRunningAnimations(); }

private:
    friend struct Describe<ExperditionMissionEntry>;

    void SetTicketCost(ExperditionMissionViewData const& mission);
    void SetAssignedExperts(std::vector<ExpertStore::Row> const& experts);
    // The duration is the full length of the mission, not the time left; the progress is measured
    // against it.
    void StartClock(DateTime end, TimeSpan duration);
    void BeginSubjectIconIdleRotation();

    // Both dictionaries are keyed by the name of the mission's rarity.
    std::shared_ptr<ColorDictionary const> mainBackgroundColorsByRarity;
    std::shared_ptr<ColorDictionary const> rewardBackgroundColorsByRarity;
    Ref<SceneObject> mainContent;
    Ref<JButton> infoButton;
    Ref<SceneObject> speedUpButton;
    Ref<Image> tintableMainBackground;
    Ref<Image> tintableRewardBackground;
    Ref<SceneObject> mainSectionBorderGlow;
    Ref<ItemAmountDisplay> rewardDisplay;
    Ref<JButton> sendExpertsButton;
    Ref<JButton> claimButton;
    Ref<JButton> getTicketsButton;
    Ref<ProgressBar> timeRemainingProgressSlider;
    Ref<SubjectDisplay> subjectDisplay;
    Ref<SceneObject> subjectDisplayIcon;
    Ref<SceneObject> subjectDisplayIconStarburst;
    Ref<SceneObject> ticketCostContainer;
    Ref<Image> ticketCollectionPointIcon;
    Ref<Text> ticketCostText;
    Ref<SceneObject> timeCostContainer;
    Ref<Text> timeCostText;
    Ref<SceneObject> assignedExpertsContainer;
    // Its size limits how many experts a row can show.
    std::vector<Ref<View::ExpertItem>> assignedExperts;
    Ref<SceneObject> experditionCompleteText;
    Ref<View::SimpleClock> timeRemainingClock;

    std::string missionReference;
    int indexInList = 0;
    Callback requestViewUpdate;
    // Set only while the mission is under way.
    RunningTween subjectIconIdleRotationTween;
    // Holds the slide first and the closing of the gap afterwards.
    RunningTween missionSlideOutTween;
};
