/*
 * Runs the home tab of the lobby: it connects buttons, badges and banners to events on the bus and
 * opens the pages that cover the tab. Initialize has to come first, since it makes most of the
 * pages and sets the flag that Update waits for; the profile and the spinner carousel are made on
 * first use. Every page is shown through one shared stack, and several are first taken out of it,
 * so that a page asked for again moves to the top instead of standing there twice. Leagues, ad
 * theatre and spinners check for server time when pressed and otherwise lead to the offline
 * dialog.
 */
#include "lobby/screens/home/HomeView.h"

#include "app/Quizora.h"
#include "core/flow/keys/AccountKeys.h"
#include "core/flow/keys/LeagueKeys.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/ABTests.h"
#include "events/EventPayloads.h"
#include "events/calendar/DailyCalendarHelper.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/free/MoneyPot.h"
#include "events/giftboxes/screens/banners/FreeCoins.h"
#include "events/giftboxes/screens/slots/GiftBoxCellContainer.h"
#include "events/leagues/LeaguesHelper.h"
#include "events/leagues/screens/LeaderboardView.h"
#include "events/leagues/screens/LeaguesButton.h"
#include "events/screens/banners/EventButton.h"
#include "events/screens/ticker/LobbyEventBannerTickerController.h"
#include "lobby/LobbyUIConfigurationReader.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "lobby/cosmetics/screens/profile/PlayerProfileView.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/features/screens/LevelRequirementIcon.h"
#include "lobby/goals/GoalPlacementLogic.h"
#include "lobby/goals/GoalPlacementSchedulers.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/goals/screens/GoalsView.h"
#include "lobby/rooms/screens/LockedStageButtonController.h"
#include "lobby/screens/home/HomeSubViewStack.h"
#include "lobby/screens/home/LobbySecondFromTopBannerCarousel.h"
#include "lobby/screens/home/LobbyTopBannerCarousel.h"
#include "lobby/screens/home/PlayButtonPulse.h"
#include "lobby/stages/PlayerStageDataManager.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/stages/screens/StageUnlock.h"
#include "lobby/stages/screens/StageView.h"
#include "lobby/tutorial/records/FTUE.h"
#include "player/User.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "rewards/mailbox/screens/MailboxView.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/analytics/reports/LobbyReports.h"
#include "services/authentication/AuthUserData.h"
#include "shop/ads/screens/theatre/AdTheatreInfoModal.h"
#include "shop/ads/screens/theatre/AdTheatreView.h"
#include "shop/ads/screens/theatre/AdTheatreViewController.h"
#include "shop/offers/LTOModalData.h"
#include "shop/offers/OfferManager.h"
#include "shop/offers/screens/LTOButton.h"
#include "shop/offers/stepup/PlayerStepUpOfferStore.h"
#include "shop/offers/stepup/StepUpOfferScheduler.h"
#include "shop/offers/stepup/screens/StepUpOfferButton.h"
#include "shop/store/GoToStoreData.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/buttons/NotificationBadgeButton.h"
#include "ui/dialogs/OfflineModalData.h"
#include "ui/format/TextFormatter.h"
#include "ui/progress/ProgressBar.h"

#include "events/spinners/screens/HighlightedSpinnerBannerController.h"
#include "events/spinners/screens/HighlightedSpinnerCarouselView.h"

template <> struct Describe<HomeView> {
    using Base = LobbyNavigationPanel;
    static constexpr std::string_view name = "HomeView";
    static constexpr FieldList fields{
        Member<&HomeView::pages>,
        Member<&HomeView::campaignButton>,
        Member<&HomeView::giftBoxCellContainer>,
        Member<&HomeView::topBannerCarousel>,
        Member<&HomeView::secondFromTopBannerCarousel>,
        Member<&HomeView::freeGiftboxButton>,
        Member<&HomeView::lockedStageButtonController>,
        Member<&HomeView::avatar>,
        Member<&HomeView::levelText>,
        Member<&HomeView::nameText>,
        Member<&HomeView::xpBar>,
        Member<&HomeView::plateButton>,
        Member<&HomeView::stageMasterySection>,
        Member<&HomeView::stageMasteryText>,
        Member<&HomeView::eventButton>,
        Member<&HomeView::lobbyEventBannerTicker>,
        Member<&HomeView::goalsButton>,
        Member<&HomeView::goalsLevelRequirementIcon>,
        Member<&HomeView::leaguesButton>,
        Member<&HomeView::leaguesLevelRequirementIcon>,
        Member<&HomeView::adTheatreButton>,
        Member<&HomeView::calendarButton>,
        Member<&HomeView::mailboxButton>,
        Member<&HomeView::offerButton>,
        Member<&HomeView::stepUpOfferButton>,
        Member<&HomeView::setLTOButton>,
        Member<&HomeView::connectionIssueButton>,
        Member<&HomeView::lastPlace>,
        Member<&HomeView::offlineDisabledColor>,
        Member<&HomeView::offlineDisabledIcons>,
    };
};
template struct Registered<HomeView>;

void HomeView::Initialize(int startStageIdx) {
    InitializeStages(startStageIdx);
    InitializeLeagues();
    InitializePlayer();
    InitializeCalendar();
    InitializeSpinners();
    InitializeGoals();
    InitializeEvents();
    InitializeMailbox();
    offerButton->SetAction([] {
        // The last one may have ended since the button was drawn.
        if (OfferManager::HasActiveOffer())
            EventManager::Trigger(EventKeys::ShowLTOModal, {OfferManager::CurrentlyActiveOffers(), "lobbyIcon"});
    });
    // The schedule is brought up to date before the button looks for an active run.
    Model::StepUpOfferScheduler::Schedule();
    UpdateStepUpOffer();
    // One event serves both kinds of offer button; the single offer button is polled in Update
    // instead.
    Listen(EventKeys::LTOUpdate, [this] {
        UpdateStepUpOffer();
        RefreshSetLTOButton();
    });
    InitializeAdTheatre();
    InitializeBanners();
    InitializeGiftBoxCells();
    connectionIssueButton->Button()->SetAction(
        [] { EventManager::Trigger(EventKeys::ShowOfflineModal, {"network_indicator"}); });
    // Runs after the gift box cells are initialized, because it tints their buttons as well.
    UpdateOnlineDisplay();
    Listen(UtilitiesEventKeys::ServerTimeStateChange, [this](TimeSpan) { UpdateOnlineDisplay(); });
    Listen(EventKeys::CloseHomePanelSubView, [this] { CloseSubView(); });
    // Set last, so that Update touches no button or banner before all of them are set up.
    isInitialized = true;
}

void HomeView::Update() {
    // Nothing is refreshed while a page covers the tab. The plate, badge and banners catch up with
    // the first Update after the last page has closed.
    if (!isInitialized || pages->Top()) return;
    UpdatePlayerPlate();
    calendarButton->Badge()->SetExclamation(DailyCalendarHelper::EligibleToClaimToday());
    OfferManager::HasActiveOffer() ? offerButton->Show() : offerButton->Hide();
    topBannerCarousel->UpdateBanners();
    secondFromTopBannerCarousel->UpdateBanners();
}

// Shows the button for the first active run, or hides it if there is none. It only reads the
// state, so it has to be called again whenever a run begins or ends.
void HomeView::UpdateStepUpOffer() {
    auto const run = Model::PlayerStepUpOfferStore::FirstActive();
    if (!run) return stepUpOfferButton->Hide();
    // The action keeps its own copy of the offer, since run is gone when the button is pressed.
    stepUpOfferButton->Show(run->OfferEndDate,
                            [offer = run->StepUpOffer] { EventManager::Trigger(EventKeys::ShowStepUpOffer, offer); });
}

// Server time stands for being online. Without it the connection button appears, the last place is
// hidden, and the icons and gift box cells take the disabled tint; with it all of this is
// reversed.
void HomeView::UpdateOnlineDisplay() {
    bool const online = QzoSystemTime::HasServerTime();
    Color const tint = online ? Color{1, 1, 1, 1} : offlineDisabledColor;
    connectionIssueButton->Owner().SetActive(!online);
    lastPlace->SetActive(online);
    for (auto const& icon : offlineDisabledIcons) icon->SetTint(tint);
    giftBoxCellContainer->UpdateCellButtonColors(tint);
}

// Pages.

bool HomeView::CloseSubView() { return pages->CloseSubView(); }

// The page on top is asked first and is closed only if it declines. With no page open the answer
// is false, which leaves the key to the caller.
bool HomeView::HandleBackButton() { return (pages->Top() && pages->Top()->HandleBackButton()) || CloseSubView(); }

Event<bool>& HomeView::CoverChanged() { return pages->CoverChanged; }

// Closes every open page at once, whereas the actions built on CloseSubView only go back to the
// page below.
Callback HomeView::BackToHomeAction() {
    return [this] { pages->BackToHome(); };
}

void HomeView::OnHide(bool playAnimation, Callback onComplete) {
    LobbyNavigationPanel::OnHide(playAnimation, std::move(onComplete));
    // Clears the stack when the tab is left, so that it shows its own content on return and not a
    // page from before.
    pages->BackToHome();
}

// Stages.

void HomeView::InitializeStages(int startStageIdx) {
    stageView = pages->Create<StageView>("StageView");
    stageUnlock = pages->Create<View::StageUnlock>("StageUnlock");
    auto const stages = StageStore::GetActiveStages();
    stageView->Initialize(stages, startStageIdx, BackToHomeAction());
    InitializeLockedStages(stages);
    campaignButton->SetAction([this] { ShowStageView(); });
    UpdateStageMastery();
}

void HomeView::ShowStageViewWithSpecificFocus(std::string const& stageReference) {
    // If the page is open already, this closes its old entry before it is pushed again on top.
    pages->TakeOut(*stageView);
    pages->ShowSubView(*stageView);
    // The focus is set after the page has been activated and its OnShown has run.
    stageView->Show(stageReference);
}

void HomeView::UpdateStartStageIndex(int index) { stageView->UpdateStartStageIndex(index); }

void HomeView::ShowStageUnlock(View::StageUnlockData const& data) {
    // An earlier celebration is closed before Initialize replaces its data, so its closing still
    // works with what it was shown with.
    pages->TakeOut(*stageUnlock);
    // The stage is opened before the index is read, so that the stage view starts from the newly
    // unlocked stage.
    StageUnlocking::Open(*data.Stage, Quizora::User->Level);
    UpdateStartStageIndex(StageUnlockHelper::GetUserLastUnlockedStageIndex());
    stageUnlock->Initialize(data, [this] { CloseSubView(); });
    pages->ShowSubView(*stageUnlock);
}

void HomeView::ShowPlayerProfileView(View::PlayerProfileViewData const& player) {
    // Made once and kept; later requests only bring new display data.
    if (!profileView) {
        profileView = pages->Create<View::PlayerProfileView>("PlayerProfileView");
        profileView->Initialize();
        profileView->SetBackAction([this] { CloseSubView(); });
    }
    pages->TakeOut(*profileView);
    // Shown first: a page that is put away forgets what it has asked the server.
    pages->ShowSubView(*profileView);
    profileView->SetDisplayData(player);
}

void HomeView::UpdateStageMastery() {
    // Only the section's visibility depends on the test. The star count is written either way, so
    // the text is current if the section is shown.
    stageMasterySection->SetActive(ABTests::IsActive(ABTests::STAGE_MASTERY));
    auto const stars = PlayerStageDataManager::CountMasteryStars(Quizora::User->Level);
    stageMasteryText->SetText(TextFormatter::Fraction(stars.Earned, stars.Possible));
}

void HomeView::FTUEPulsePlayButton() { PlayButtonPulse::Schedule(*campaignButton); }

// The player.

void HomeView::InitializePlayer() {
    avatar->InitializeForLocalUser(true);
    // Avatar and name plate share this action. It goes over the bus instead of calling
    // ShowPlayerProfileView directly.
    auto const showProfile = [] {
        EventManager::Trigger(EventKeys::ShowPlayerProfileView, View::PlayerProfileViewData::Own("lobby"));
    };
    avatar->SetOnClickAction(showProfile);
    plateButton->SetAction(showProfile);
    UpdatePlayerPlate();
}

void HomeView::UpdatePlayerPlate() {
    auto const xp = Quizora::User->XpForCurrentLevel();
    // At the top level there is nothing left to gain, so the bar is drawn full. With a span of 500
    // and 120 gained it shows 120 of 500 below the top level and 500 of 500 at it.
    bool const atTop = Quizora::User->Level >= LevelStore::MaxLevel();
    nameText->SetText(AuthUserData::UserName());
    levelText->SetText(NumberText(Quizora::User->Level));
    xpBar->SetMaxProgress(static_cast<float>(xp.Span));
    xpBar->SetProgress(static_cast<float>(atTop ? xp.Span : xp.Gained));
}

// Goals.

void HomeView::InitializeGoals() {
    goalsView = pages->Create<GoalsView>("GoalsView");
    goalsView->Initialize(BackToHomeAction());
    auto const feature = FeatureStore::Get(FeatureManager::GOALS);
    goalsLevelRequirementIcon->Initialize(feature->Enabled, feature->UnlockLevel);
    goalsButton->Button()->SetAction([this] { ShowGoals(); });
    // The schedulers are updated before the badge is first counted, so that the count rests on the
    // current goals.
    Model::GoalPlacementSchedulerStore::Update(Model::GoalPlacementSchedulerStore::All());
    UpdateGoalsNotificationBadge();
    for (auto const key : {EventKeys::GoalUpdate, EventKeys::AchievementUpdate, EventKeys::ActiveEventsChanged})
        Listen(key, [this] { UpdateGoalsNotificationBadge(); });
    // Stands apart from the loop because this event carries a payload, which the handler has to
    // accept although it ignores it.
    Listen(EventKeys::GoalComplete, [this](auto const&) { UpdateGoalsNotificationBadge(); });
}

// The way in from the button. The press is logged even when the feature is locked, but the offer
// trigger fires only if the page really opens. The ShowGoals request from the bus goes straight to
// ShowGoalsView and passes none of these steps.
void HomeView::ShowGoals() {
    QuizoraLogger::UIEvent("goals");
    if (FeatureManager::IsUnavailable(FeatureManager::GOALS))
        return EventManager::Trigger(EventKeys::ShowLockedFeatureModal, std::make_shared<LockedFeatureModalData>(
                                                                            FeatureStore::Get(FeatureManager::GOALS)));
    ShowGoalsView({});
    EventManager::Trigger(EventKeys::LTOTrigger, {Model::OfferGroup::Trigger::EnterGoals});
}

void HomeView::ShowGoalsView(Callback onComplete) {
    // Taken out before the callback is replaced; otherwise closing an older showing could run the
    // callback meant for the new one.
    pages->TakeOut(*goalsView);
    goalsView->SetOnComplete(std::move(onComplete));
    pages->ShowSubView(*goalsView);
}

void HomeView::UpdateGoalsNotificationBadge() {
    // While the feature is locked the badge is left as it is.
    if (FeatureManager::IsUnavailable(FeatureManager::GOALS)) return;
    // Those that its page lists; the ad theatre has goals, too.
    auto const daily = GoalPlacementStore::DailyGoalPlacement()->AssociatedPlayerGoals().WhereActive();
    auto const goals = std::ranges::count_if(daily, &Model::PlayerGoal::CanClaimReward);
    // Two claimable daily goals and one claimable achievement give a badge of 3.
    int const count = static_cast<int>(goals) + PlayerAchievementStore::NumberOfAchievementsWithClaimableRewards();
    goalsButton->Badge()->SetCount(count);
    if (ABTests::IsActive(ABTests::SHOW_COMPLETED_GOALS)) goalsButton->SetNotificationBadgeBackgroundActive(count > 0);
}

// Leagues, or the scoreboards in their place.

void HomeView::InitializeLeagues() {
    leaderboardsView = pages->Create<View::LeaderboardView>("LeaderboardView");
    leaderboardsView->Initialize([this] { CloseSubView(); });
    // Server time is checked at each press, so the button works again as soon as the connection is
    // back. The offer trigger follows only when the page has opened.
    leaguesButton->Initialize([this] {
        if (!QzoSystemTime::HasServerTime())
            return EventManager::Trigger(EventKeys::ShowOfflineModal, {"leaderboards"});
        ShowLeaderboardsView({});
        EventManager::Trigger(EventKeys::LTOTrigger, {Model::OfferGroup::Trigger::EnterLeagues});
    });
    // Here the icon is always enabled, whereas for the goals that comes from the feature's own
    // row.
    leaguesLevelRequirementIcon->Initialize(true, LeaguesHelper::ActiveLeagueUnlockLevel());
    Listen(EventKeys::LeaguesUpdated, [this] { leaguesButton->UpdateRankArrows(LeaguesHelper::CachedLeagueData()); });
}

void HomeView::ShowLeaderboardsView(Callback onClosed) {
    // The same order as for the goals: the old showing is closed before its callback is replaced.
    pages->TakeOut(*leaderboardsView);
    leaderboardsView->SetOnClosed(std::move(onClosed));
    pages->ShowSubView(*leaderboardsView);
}

// Answers nothing unless the leaderboards are on top. Otherwise the callback is taken before the
// page closes, so that it passes to the caller instead of running on closing. It may be an empty
// one, because the leagues button opens the page without a callback.
std::optional<Callback> HomeView::CloseLeaderboardsViewIfActive() {
    if (pages->Top() != leaderboardsView.Get()) return std::nullopt;
    auto onClosed = leaderboardsView->TakeOnClosed();
    CloseSubView();
    return onClosed;
}

// Live events.

void HomeView::OnActiveEventsChanged(std::vector<StageStore::Row> const& activeStages) {
    stageView->OnActiveEventsChanged(activeStages);
    UpdateEvents();
}

// The ad theatre.

void HomeView::InitializeAdTheatre() {
    // The page has no member of its own; the button's action holds the reference to it.
    Ref const page(pages->Create<View::AdTheatreView>("AdTheatreView"));
    adTheatreButton->Owner().SetActive(View::AdTheatreViewController::IsOpen());
    adTheatreButton->Button()->SetAction([this, page] {
        if (!QzoSystemTime::HasServerTime()) return EventManager::Trigger(EventKeys::ShowOfflineModal, {"ad_theatre"});
        // Carries data for both shops, because GoToStore decides only on arrival which of them
        // will serve.
        GoToStoreData const forCoins{std::make_shared<MiniStoreData>(ItemStore::SOFT_CURRENCY, "user"),
                                     LobbyStoreData{ItemStore::SOFT_CURRENCY}};
        // The view is initialized anew at each press, before it is shown.
        page->Owner().Get<View::AdTheatreViewController>()->InitializeView(
            [this] { CloseSubView(); }, EventManager::Action(EventKeys::ShowAdTheatreInfoModal),
            EventManager::Action(EventKeys::GoToStore, forCoins));
        pages->ShowSubView(*page);
    });
}

// The prize wheels.

void HomeView::InitializeSpinners() {
    // The two actions of the banner differ only in the kind of spinner that the carousel is to
    // begin with.
    topBannerCarousel->SpinnerBanner().Initialize([this] { ShowSpinners(true); }, [this] { ShowSpinners(false); });
}

void HomeView::ShowSpinners(bool freeOnes) {
    if (!QzoSystemTime::HasServerTime()) return EventManager::Trigger(EventKeys::ShowOfflineModal, {"spinner"});
    using namespace View::HighlightedSpinnerOrder;
    auto const wanted = freeOnes ? FreeSpinnersSortedByTimeTilReady() : PaidOnlySpinnersSortedByCostQuantity();
    // With no spinner of the wanted kind there is nothing to focus on, and wanted.front() below
    // needs an entry.
    if (wanted.empty()) return;
    if (!spinnersView)
        spinnersView = pages->Create<View::HighlightedSpinnerCarouselView>("HighlightedSpinnerCarouselView");
    // The carousel is reused, but each visit starts with a new flow. It gets the general carousel
    // order; the list in wanted only decides which spinner is in focus first.
    spinnersView->Initialize(SpinnerOrderInCarousel(), std::make_unique<Model::HighlightedSpinnerFlow>(*Quizora::User),
                             [this] { CloseSubView(); });
    spinnersView->FocusImmediately(wanted.front());
    pages->ShowSubView(*spinnersView);
}

void HomeView::InitializeCalendar() {
    using enum DailyCalendarHelper::Eligibility;
    // A player who is eligible but offline keeps the button. His press sends false for
    // autoTrigger, so ShowCalendarModal answers with the offline dialog instead of staying silent.
    calendarButton->Owner().SetActive(DailyCalendarHelper::EligibleForCalendar(*Quizora::User) != NotEligible);
    calendarButton->Button()->SetAction([] { EventManager::Trigger(EventKeys::ShowCalendarModal, false); });
}

// The mailbox.

void HomeView::InitializeMailbox() {
    Ref const page(pages->Create<MailboxView>("MailboxView"));
    page->Initialize(BackToHomeAction());
    // Used three times: now, on new mail, and after the mailbox has been opened.
    Callback const updateBadge = [this] { mailboxButton->Badge()->SetCount(MailboxMessageStore::UnseenCount()); };
    updateBadge();
    Listen(EventKeys::NewMail, updateBadge);
    mailboxButton->Button()->SetAction([this, page, updateBadge] {
        // The count is logged before the messages are marked as seen. With 3 unseen the log gets
        // 3; read after MarkAllSeen it would have lost them.
        QuizoraLogger::MailboxButton(MailboxMessageStore::UnseenCount());
        pages->ShowSubView(*page);
        MailboxMessageStore::MarkAllSeen();
        updateBadge();
    });
}

// Banners and gift boxes.

void HomeView::InitializeBanners() {
    using namespace LobbyUIConfigurationReader;
    topBannerCarousel->Initialize();
    secondFromTopBannerCarousel->Initialize(
        lockedStagesToShow, [this](std::string const& room) { ShowLockedStage(IndexOfRoom(room), "lobby"); });
    Listen(EventKeys::LockedStageUnlockStatusUpdated,
           [this] { secondFromTopBannerCarousel->ReloadLockedStageBanner(); });

    // The free box has its own button only in this configuration. Elsewhere the button is neither
    // initialized nor shown, and even here it stays hidden while the money pot is not visible.
    bool const standsAlone = FreeBoxBannerPosition() == FreeBoxBannerPositions::RightColumnStandaloneButton;
    if (standsAlone) freeGiftboxButton->Initialize("lobby");
    freeGiftboxButton->Owner().SetActive(standsAlone && Model::MoneyPot::IsVisible());
}

void HomeView::InitializeGiftBoxCells() { giftBoxCellContainer->Initialize(GiftBoxCellStore::All(), true); }
bool HomeView::GiftBoxCellsAreUpToDate() const { return giftBoxCellContainer->IsUpToDate(); }

bool HomeView::FreeCoinsPanelActive() const {
    // The free coins can stand in either place, so both are asked.
    return freeGiftboxButton->Owner().ActiveSelf() || topBannerCarousel->IsShowingMoneyPot();
}

// Puts the highlight tag of the tutorial step on whichever place offers the free coins. It reads
// whether the standalone button is active, so it must run after InitializeBanners has settled
// that.
void HomeView::SetMoneyPotFTUETagsBasedOnABTest() {
    auto const step = FTUEStore::Find(
        [](Model::FTUE const& one) { return std::ranges::count(one.Triggers, Model::FTUE::Trigger::BankReady) > 0; });
    // Without such a step, or without a highlight to take the tag from, both tags stay as they
    // are.
    if (!step || step->Highlight.empty()) return;
    bool const standsAlone = freeGiftboxButton->Owner().ActiveSelf();
    // One object gets the tag and the other loses it, so a search by tag cannot find the wrong one
    // of the two.
    freeGiftboxButton->Owner().SetTag(standsAlone ? step->Highlight.front() : "Untagged");
    topBannerCarousel->Owner().SetTag(standsAlone ? "Untagged" : step->Highlight.front());
}
