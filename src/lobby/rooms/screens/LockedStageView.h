// The page of the rooms that are open for a while, one at a time: what a match there costs and brings, the room's
// track, and how long it stays. Its arrows lead to the other rooms, and past the last one back to the stages.
#pragma once
#include "engine/motion/Tween.h"
#include "lobby/screens/home/HomeSubView.h"
#include "lobby/stages/records/LockedStage.h"

class JButton;
class StageBackdrop;
class StageInfoSection;
class StagePopups;
class StageRibbons;
class StageViewStage;
class Text;
class TweenAnimator;

namespace View {

class LockedStageLockForecastController;
class LockedStageRewardTrack;

class LockedStageView : public HomeSubView {
public:
    // Told the stage of the room that the player leaves. None: there is no way out on that side.
    using ScrollOut = std::function<void(std::string const& stageReference)>;

    void Initialize(std::vector<LockedStageStore::Row> rooms, Callback back, ScrollOut toStageBefore,
                    ScrollOut toStageAfter);
    // With a source, the entry is logged.
    void Show(int index, std::optional<std::string> const& source = {});
    void PlayStage();

    // The picture of one stage slides out, that of another comes in from the left or from the right.
    void ScrollLeft(std::string const& from, std::string const& to, Callback onComplete);
    void ScrollRight(std::string const& from, std::string const& to, Callback onComplete);
    void ScrollLeftShow(int index, std::string const& from);
    void ScrollRightShow(int index, std::string const& from);

    void OnShown() override;
    void OnHidden() override;
    bool HandleBackButton() override;

private:
    friend struct Describe<LockedStageView>;
    Model::LockedStage const& Room() const { return *lockedStages.at(currentLockedStageIndex); }
    void ReloadRoom();
    void UpdateLockedStageRewards();
    void UpdateLockForecast();
    void UpdateScrollButtons();
    void ShowLockedStageInfoModal() const;
    void Slide(std::string const& from, std::string const& to, float side, Callback onComplete);
    void ResetScroll();

    Ref<StageBackdrop> backdrop;
    Ref<StageViewStage> stagePicture;
    Ref<StageViewStage> leavingPicture;
    Ref<Text> stageNameText;
    Ref<StageInfoSection> stageInfo;
    Ref<StageRibbons> ribbons;
    Ref<LockedStageRewardTrack> lockedStageRewardTrack;
    Ref<LockedStageLockForecastController> lockForecastController;
    Ref<StagePopups> popups;
    Ref<JButton> backButton;
    Ref<JButton> playButton;
    Ref<JButton> lockedStageInfoModal;
    Ref<JButton> scrollLeft;
    Ref<JButton> scrollRight;
    Ref<TweenAnimator> animator;
    float tweenTime = 0.35f;
    Ease positionTweenType = Ease::OutExpo;

    std::vector<LockedStageStore::Row> lockedStages;
    int currentLockedStageIndex = 0;
    ScrollOut scrollToStageBeforeLockedStage;
    ScrollOut scrollToStageAfterLockedStage;
};

}
