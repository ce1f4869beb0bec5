// The stages in a row, to swipe through and to play at. Stages that have opened since the last look are revealed here,
// one after the other. The rooms that are open for a while have a page of their own, between two of the stages.
#pragma once
#include "core/flow/ActionQueue.h"
#include "engine/frame/Routine.h"
#include "lobby/screens/home/HomeSubView.h"
#include "lobby/stages/records/Stage.h"

class GenericCarousel;
class JButton;
class StageBackdrop;
class StageInfoSection;
class StageLockedSection;
class StageMachine;
class StagePopups;
class StageViewStage;
class Text;
class ThemedStageInfo;
class TweenAnimator;
namespace Utilities {
class MultiPrefabInstantiator;
class PrefabInstantiator;
}
namespace View {
class LockedStageButtonController;
class StageMasteryView;
}

class StageView : public HomeSubView {
public:
    // Told which stage the player leaves.
    using ScrollToRooms = std::function<void(std::string const& stageReference)>;
    struct Rooms {
        std::vector<std::shared_ptr<Model::LockedStage const>> Open;
        ScrollToRooms ScrollRight;
        ScrollToRooms ScrollLeft;
    };

    // The rooms stand before the first stage of an event, or else before the first one above the player's level.
    static int LockedStageSlot(std::vector<StageStore::Row> const& stages, int userLevel);

    void Initialize(std::vector<StageStore::Row> const& stages, int startIndex, Callback back);
    void SetRooms(Rooms openRooms);
    // The place in the campaign.
    void UpdateStartStageIndex(int index) { startStageIdx = index; }
    // The carousel follows when it is shown next; price and prizes do at once, for a discount may have ended.
    void OnActiveEventsChanged(std::vector<StageStore::Row> stages);
    // Without a stage that it knows, it begins at the start stage.
    void Show(std::string const& stageReference = {});
    void PlayStage();

    void OnShown() override;
    void OnHidden() override;
    void OnClosed() override;
    bool HandleBackButton() override;

private:
    friend struct Describe<StageView>;
    void BuildCarousel(std::vector<StageStore::Row> const& stages);
    int IndexOf(std::string const& stageReference) const;
    void FocusAtOnce(int index);
    void OnPreFocus(int index);
    void UpdateStageInfo(bool keepBets = false);
    void FollowEvents();
    bool ShowUniqueStageInfo();
    void SetUpLockedStageNavigation();

    void CancelReveal();
    void RevealNextStage(int destination);
    void EndReveal(int revealed, int destination);
    void EnableInputOnPlayButton();
    void BlockInputOnPlayButton();

    void RunTutorialAndOfferTriggers();
    void OnFtueStateChanged();
    Routine OnHardCurrencyBetFtueSecondStep();

    Ref<StageBackdrop> backdrop;
    Ref<GenericCarousel> stageCarousel;
    Ref<Utilities::MultiPrefabInstantiator> stageInstantiator;
    Ref<JButton> previousArrow;
    Ref<JButton> nextArrow;
    Ref<Text> stageNameText;
    Ref<ThemedStageInfo> themedStageInfo;
    Ref<StageInfoSection> stageInfo;
    Ref<Utilities::PrefabInstantiator> uniqueStageInfoInstantiator;
    Ref<StageLockedSection> lockedSection;
    Ref<View::StageMasteryView> masteryView;
    Ref<StageMachine> machine;
    Ref<View::LockedStageButtonController> lockedStageButtonController;
    Ref<StagePopups> popups;
    Ref<JButton> backButton;
    Ref<JButton> playButton;
    Ref<TweenAnimator> animator;

    std::vector<Ref<StageViewStage>> stageList;
    Ref<StageViewStage> currentStage;
    std::optional<std::vector<StageStore::Row>> newActiveStages;
    int startStageIdx = 0;
    Rooms rooms;
    int lockedStageIndex = 0;
    ActionQueue reveal;
    bool revealing = false;
    bool celebrating = false; // a new stage's page covers this one
    RoutineHandle betDemonstration;
    bool enableFreePlayForHardCurrencyBetFtue = false;
};
