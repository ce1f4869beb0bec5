// The lobby's home tab: banners, the player, the way into a match, his gift boxes, and buttons to the features. Their
// pages cover it, one over the other.
#pragma once
#include "engine/frame/Event.h"
#include "engine/values/Color.h"
#include "lobby/screens/navigation/LobbyNavigationPanel.h"
#include "lobby/stages/records/Stage.h"

class EventButton;
class EventView;
struct EventViewData;
class GoalsView;
class HomePanelEventListContainer;
class HomeSubView;
class HomeSubViewStack;
class Image;
class JButton;
class LeaguesButton;
class LTOButton;
class LevelRequirementIcon;
class LobbySecondFromTopBannerCarousel;
class LobbyTopBannerCarousel;
class LobbyEventBannerTickerController;
class NotificationBadgeButton;
class ProgressBar;
class SetLtoButton;
class StageView;
class Text;
class UserAvatarDisplay;
namespace View {
class FreeCoins;
class GiftBoxCellContainer;
class LeaderboardView;
class LockedStageButtonController;
class LockedStageView;
class HighlightedSpinnerCarouselView;
class PlayerProfileView;
struct PlayerProfileViewData;
class StageUnlock;
struct StageUnlockData;
}
namespace View::StepUpOffer {
class StepUpOfferButton;
}

// The event page and the room page are single objects that get reused. Showing one takes it out of
// the page stack, fills it anew and only then shows it, so a request for a page that is already
// open refills it instead of piling up a second one.
class HomeView : public LobbyNavigationPanel {
public:
    // With the place of the player's last unlocked stage in the campaign.
    void Initialize(int startStageIdx);
    bool IsInitialized() const { return isInitialized; }

    // Pages.
    void ShowStageView() { ShowStageViewWithSpecificFocus({}); }
    // The room page leaves for a neighbouring stage through here: it first goes back to home, then
    // passes that stage's Reference.
    void ShowStageViewWithSpecificFocus(std::string const& stageReference);
    void UpdateStartStageIndex(int index);
    void ShowPlayerProfileView(View::PlayerProfileViewData const& player);
    void ShowStageUnlock(View::StageUnlockData const& data);
    void ShowGoalsView(Callback onComplete);
    // data.Evnt must be set, as it is dereferenced at once. The call also marks the event as
    // introduced and stamps the time of the view, so it changes the event's progress and not just
    // the screen.
    void ShowEventView(EventViewData const& data);
    void ShowLeaderboardsView(Callback onClosed);
    // What was to run when the page closes, for the caller to run later; none when the page isn't on top.
    std::optional<Callback> CloseLeaderboardsViewIfActive();
    // True when a page was open.
    bool CloseSubView();
    bool HandleBackButton();
    // Whether a page covers the home content now.
    Event<bool>& CoverChanged();

    void OnActiveEventsChanged(std::vector<StageStore::Row> const& activeStages);
    void InitializeGiftBoxCells();
    bool GiftBoxCellsAreUpToDate() const;

    // For the tutorial.
    void FTUEPulsePlayButton();
    bool FreeCoinsPanelActive() const;
    void SetMoneyPotFTUETagsBasedOnABTest();

    void OnHide(bool playAnimation, Callback onComplete) override;
    void Update() override;

private:
    friend struct Describe<HomeView>;
    // The event list and the room page receive this as their way back to the home content.
    Callback BackToHomeAction();
    void InitializeStages(int startStageIdx);
    void InitializePlayer();
    void InitializeGoals();
    void InitializeLeagues();
    void InitializeEvents();
    void UpdateEvents();
    // Does nothing until the ticker has been initialized, which InitializeEvents does only while
    // the test for collection events in the lobby is active.
    void RefreshEventBannerTicker();
    void RefreshSetLTOButton();
    void InitializeMailbox();
    void InitializeAdTheatre();
    void InitializeCalendar();
    void InitializeBanners();
    void InitializeSpinners();
    void ShowSpinners(bool freeOnes);
    void ShowGoals();
    void UpdateGoalsNotificationBadge();
    void UpdatePlayerPlate();
    void UpdateStageMastery();
    void UpdateStepUpOffer();
    void UpdateOnlineDisplay();

    // HomeViewRooms.cpp
    void InitializeLockedStages(std::vector<StageStore::Row> const& stages);
    // Needs the room page to exist and lockedStagesToShow to hold at least one room, because it
    // links the first and the last room to the stages beside them.
    void JoinRoomsAndStages(std::vector<StageStore::Row> const& stages);
    // Gives a position in lockedStagesToShow. An unknown reference gives 0, so the result is a
    // usable index only while that list has a room in it.
    int IndexOfRoom(std::string const& reference) const;
    // The index counts within lockedStagesToShow. The source is "lobby" when the lobby's room
    // button asks, and none when the request comes from an event or from scrolling over from a
    // stage.
    void ShowLockedStage(int index, std::optional<std::string> const& source);

    Ref<HomeSubViewStack> pages;
    Ref<JButton> campaignButton;
    Ref<View::GiftBoxCellContainer> giftBoxCellContainer;
    Ref<LobbyTopBannerCarousel> topBannerCarousel;
    Ref<LobbySecondFromTopBannerCarousel> secondFromTopBannerCarousel;
    Ref<View::FreeCoins> freeGiftboxButton;
    // Set up only when a room is unlocked and the setting for the lobby button is on. It stands
    // for the first room in the list.
    Ref<View::LockedStageButtonController> lockedStageButtonController;
    Ref<UserAvatarDisplay> avatar;
    Ref<Text> levelText;
    Ref<Text> nameText;
    Ref<ProgressBar> xpBar;
    Ref<JButton> plateButton;
    Ref<SceneObject> stageMasterySection;
    Ref<Text> stageMasteryText;
    Ref<EventButton> eventButton;
    Ref<LobbyEventBannerTickerController> lobbyEventBannerTicker;
    Ref<NotificationBadgeButton> goalsButton;
    Ref<LevelRequirementIcon> goalsLevelRequirementIcon;
    Ref<NotificationBadgeButton> mailboxButton;
    Ref<LTOButton> offerButton;
    Ref<View::StepUpOffer::StepUpOfferButton> stepUpOfferButton;
    Ref<SetLtoButton> setLTOButton;
    Ref<NotificationBadgeButton> adTheatreButton;
    Ref<NotificationBadgeButton> calendarButton;
    Ref<NotificationBadgeButton> connectionIssueButton;
    // At the right side. Offers stand there, and without server time the warning.
    Ref<SceneObject> lastPlace;
    Color offlineDisabledColor;
    std::vector<Ref<Image>> offlineDisabledIcons;

    Ref<LeaguesButton> leaguesButton;
    Ref<LevelRequirementIcon> leaguesLevelRequirementIcon;
    Ref<GoalsView> goalsView;
    Ref<View::LeaderboardView> leaderboardsView;
    Ref<EventView> eventView;
    // The event button opens this list only while events have no tab of their own, but
    // UpdateEvents asks it for fresh contents either way.
    Ref<HomePanelEventListContainer> eventListView;
    Ref<StageView> stageView;
    Ref<View::StageUnlock> stageUnlock;
    // Created only when a room is unlocked. Code that uses it relies on InitializeLockedStages
    // having got past its check for an empty list.
    Ref<View::LockedStageView> lockedStageView;
    // The room page and the stage page are both given this list, and the indexes for
    // ShowLockedStage follow its order. Changing it without handing it to them again would make an
    // index mean different rooms in different places.
    std::vector<std::shared_ptr<Model::LockedStage const>> lockedStagesToShow;
    Ref<View::HighlightedSpinnerCarouselView> spinnersView;
    Ref<View::PlayerProfileView> profileView;
    bool isInitialized = false;
};
