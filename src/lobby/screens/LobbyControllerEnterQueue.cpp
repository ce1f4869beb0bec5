// What greets the player in the lobby, one thing after the other. Which steps there are is settled at the start.
#include "lobby/screens/LobbyController.h"

#include "app/Quizora.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/SessionData.h"
#include "data/local/UserDataStore.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/EndedEventRewards.h"
#include "events/EventService.h"
#include "events/calendar/DailyCalendarHelper.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/leagues/LeaguesHelper.h"
#include "events/leagues/LeaguesSaverHelper.h"
#include "events/leagues/screens/LeagueSeasonResultsFlow.h"
#include "events/piggybank/PiggyBankPreWarmerScheduler.h"
#include "events/piggybank/PiggyBankScheduler.h"
#include "events/rivals/RivalEventHelper.h"
#include "events/rivals/RivalPayloads.h"
#include "events/screens/dialogs/EventEndingSoonModal.h"
#include "events/streaks/firststeps/EarlyEngagementEvents.h"
#include "lobby/LobbyTutorials.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/goals/GoalPlacementLogic.h"
#include "lobby/goals/GoalPlacementSchedulers.h"
#include "lobby/popups/screens/InboxPopupMessageController.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/rooms/screens/LockedStagePremiumPurchaseModal.h"
#include "lobby/screens/home/HomeView.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "lobby/stages/StageUnlocking.h"
#include "lobby/stages/records/LockedStage.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/results/screens/dialogs/RetroactiveLevelUpModal.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/LateRewards.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/topbar/TopBar.h"
#include "scenes/accounts/FacebookSignInModal.h"
#include "services/authentication/SamePlayer.h"
#include "services/authentication/StandAloneAuthHelper.h"
#include "services/consent/AppTrackingTransparencyHelper.h"
#include "shop/offers/stepup/PlayerStepUpOfferStore.h"
#include "shop/offers/stepup/StepUpOfferScheduler.h"
#include "shop/offers/stepup/screens/StepUpOfferModal.h"
#include "shop/purchases/LatePurchases.h"
#include "shop/store/OfferTriggerData.h"
#include "shop/vip/VIPHelper.h"
#include "shop/vip/VipUpsellModalData.h"
#include "ui/ScreenKit.h"

// Builds the whole row of greetings and then starts it. A queued step gets a resume callback and
// has to see that it is called, or the steps behind it wait. The methods decide now whether to
// queue something, while much of the work is left to the step's turn, so that a queue dropped by a
// match does not use up what was not yet shown. The order of the calls is the order in which
// things are queued.
void LobbyController::QueueEnterActions() {
    greetings.Enqueue(Greeting::Due,
                      [](Callback resume) { AppTrackingTransparencyHelper::ShowModal(false, true, resume); });
    QueueLateRewards();
    QueueLatePurchases(greetings);
    QueueRetroactiveLevelUp();
    QueueStageUnlocks();
    QueueOverflowGiftBoxes(greetings);
    QueueLeagueResults();
    QueueLeaguesOrGoalsView();
    greetings.Enqueue(Greeting::Due, [this](Callback resume) { RunLobbyEnterTutorials(resume); });
    QueueUnlockedFeatures();
    QueueDailyCalendar();
    QueueVipPrompt();
    QueuePiggyBank();
    QueueOffers();
    QueueStepUpOffer();
    greetings.EnqueueImmediateConsuming([this] { homePanel->FTUEPulsePlayButton(); });
    QueueLockedStageExpiryPrompts();
    QueueEarlyEngagementReminder();
    QueueEventEndingSoonModal();
    QueueBattlePassPrompt();
    QueueWaitingRatingPrompt();
    QueueInboxPopups();
    // Has to stay last: its step looks at whether the queue is empty and whether an inbox popup
    // was shown, so the other steps must be queued before it.
    QueueActionqueueDependantActions();
    greetings.Start();
}

namespace {
// What happened while the player was away. He may play on before he hears of it, and a match takes the lobby's queues
// with it: then the next lobby tells him. Meanwhile the top bar shows all that he owns.
struct Telling {
    // Kept next to the telling so that a later lobby can hold the same rewards back from its top
    // bar again.
    GrantedRewards Granted;
    // Must see to it that resume is called when the dialog is done, as the queue waits for it.
    std::function<void(Callback resume)> Tell;
};
// Held through StateOfPlayer rather than in the lobby, so the list outlasts a queue that a match
// has swept away.
struct Untold {
    std::vector<Telling> Tellings;
};

// Queues a step that tells whatever is first in the list when its turn comes, not one particular
// telling. The step does not read keptBack; capturing it keeps the shared rewards alive for as
// long as the step exists.
void TellNext(Greetings& queue, std::shared_ptr<GrantedRewards> const& keptBack) {
    queue.Enqueue(Greeting::Due, [keptBack](Callback const& resume) {
        // The telling leaves the list before it runs, so it is not told twice. An empty list just
        // lets the queue go on.
        auto& untold = StateOfPlayer<Untold>().Tellings;
        untold.empty() ? resume() : ListExtensions::PopFirst(untold).Tell(resume);
    });
}

// Adds one telling and one step, which keeps the two in balance. With two left over from before
// and one new, three steps tell them oldest first.
void Tell(Greetings& queue, std::shared_ptr<GrantedRewards> const& keptBack,
          std::function<void(Callback resume)> telling) {
    StateOfPlayer<Untold>().Tellings.push_back({*keptBack, std::move(telling)});
    TellNext(queue, keptBack);
}
}

// Gives each leftover telling a step in the new queue and holds its rewards back anew. It has to
// run before this lobby adds tellings of its own: those would otherwise get a second step and be
// held back twice.
void LobbyController::QueueWhatIsUntold() {
    for (auto& telling : StateOfPlayer<Untold>().Tellings) TellNext(greetings, TopBar::KeepBack(telling.Granted));
}

// Who has lost his stake hears of it, too.
static void QueueOutcomeOfRivalry(Greetings& queue) {
    // Settles the rivalry now and leaves just the dialog for later. No result means that there is
    // nothing to tell.
    auto settled = RivalEventHelper::SettleOnceEventIsOver(*Quizora::User);
    if (!settled) return;
    auto const keptBack = TopBar::KeepBack(settled->Granted);
    Tell(queue, keptBack, [outcome = *settled](Callback resume) {
        // The dialog expects a function that yields the rewards. The rivalry is settled by then,
        // so this one simply hands back the stored result.
        EventManager::Trigger(EventKeys::ShowRivalEventRewardsModal,
                              {outcome.Rivalry, [granted = outcome.Granted] { return granted; }, std::move(resume)});
    });
}

// Holds the rewards back from the top bar until they are told. The texts are fetched now and
// copied into the telling, since it may run in a later lobby.
static void QueueReveal(Greetings& queue, GrantedRewards granted, std::string const& title,
                        std::string_view descriptionKey) {
    auto const keptBack = TopBar::KeepBack(granted);
    std::string const description = TranslationStore::GetText(descriptionKey);
    Tell(queue, keptBack, [granted, title, description](Callback resume) {
        // Gift boxes and cosmetics each count as one more greeting, however many there are: three
        // boxes and two cosmetics add two. This is counted when the dialog opens, not when it is
        // queued.
        if (!granted.GiftBoxRewards.empty()) Greetings::CountAnother(Greeting::Due);
        if (!granted.AllItemsGranted().ByType(Model::Item::Types::Cosmetic).empty())
            Greetings::CountAnother(Greeting::Due);
        EventManager::Trigger(
            EventKeys::ShowItemClaimModal,
            {.Title = title, .GrantedRewards = granted, .Description = description, .OnComplete = resume});
    });
}

// They are granted at once, before the next event can move the player to another path; only the dialog waits.
void LobbyController::QueueRewardsOfEndedEvents(Greetings& queue) {
    // The rivalry goes first, so its outcome is told ahead of the other ended events.
    QueueOutcomeOfRivalry(queue);
    auto rewards = EndedEventRewards::Claim(*Quizora::User);
    if (rewards.Events.empty()) return;
    // A single event is named in the title, two or more share a general one. front() relies on the
    // check for an empty list above.
    std::string const title = rewards.Events.size() > 1 ? TranslationStore::GetText("event_ended.several")
                                                        : TranslationStore::Format("inactive_event_modal.title.ended",
                                                                                   {rewards.Events.front()->Name()});
    QueueReveal(queue, rewards.Granted, title, "event_ended.rewards_waiting");
}

// What an offer that has ended still owed, or a letter that a full mailbox had no room for.
void LobbyController::QueueLateRewards() {
    // The rewards are taken out here, and from then on the list of untold things carries them
    // until the dialog is shown.
    if (auto const granted = LateRewards::Take(); !granted.IsEmpty())
        QueueReveal(greetings, granted, TranslationStore::GetText("item_claim_modal.default_title"),
                    "item_claim_modal.you_earned");
}

void LobbyController::QueueLatePurchases(Greetings& queue) {
    // Each purchase gets a telling of its own with a copy of the purchase, because the loop
    // variable is gone by the time it is shown.
    for (auto& purchase : LatePurchases::Take()) {
        auto const keptBack = TopBar::KeepBack(purchase.GrantedRewards);
        Tell(queue, keptBack, [purchase](Callback resume) { LatePurchases::Show(purchase, std::move(resume)); });
    }
}

void LobbyController::QueueRetroactiveLevelUp() {
    auto const levels = Quizora::User->PendingRetroactiveLevels();
    if (!levels) return;
    // The rewards are granted when the turn comes, so they stay pending if the queue is dropped
    // first. The level is read before granting: at level 12 with 3 pending levels, the dialog goes
    // from 9 to 12. If nothing is pending any more, it gets empty rewards.
    greetings.Enqueue(Greeting::Due, [this, levels = *levels](Callback resume) {
        int const level = Quizora::User->Level;
        auto const granted = Quizora::User->GrantAndClearPendingRetroactiveLevelRewards().value_or(GrantedRewards());
        Modals().Show<RetroactiveLevelUpModal>(RetroactiveLevelUpModalData{level - levels, level, granted, resume});
    });
}

// Where stages bring gifts, the carousel celebrates them.
void LobbyController::QueueStageUnlocks() {
    auto const celebrate = [this](StageStore::Row const& stage) {
        greetings.Enqueue(Greeting::Due, [this, stage](Callback resume) { CelebrateStage({stage, resume}); });
    };
    // The new stage is noted whether or not it is celebrated here; the test decides just about the
    // celebration. Do not move the call behind that condition, or the stage would go unnoted while
    // the test is active.
    auto const stage = StageUnlocking::NoteNewStage(Quizora::User->Level);
    if (stage && ABTests::IsInactive(ABTests::STAGE_UNLOCK_REWARDS)) celebrate(stage);
    homePanel->UpdateStartStageIndex(StageUnlockHelper::GetUserLastUnlockedStageIndex());
    // Rooms unlocked by other means are celebrated whatever the test says.
    for (auto const& room : recentlyUnlockedLockedStages) celebrate(StageStore::Get(room->LockedRoomReference));
}

// Each box is looked up when its turn comes: the slots may have been read anew by then.
void LobbyController::QueueOverflowGiftBoxes(Greetings& queue) {
    // The number of steps is fixed now, the boxes are not. With three boxes now and one left
    // later, the first step opens it and the other two simply resume.
    for (auto count = GiftBoxCellStore::OverflowCellsFromMigration().size(); count > 0; --count)
        queue.Enqueue(Greeting::Due, [this](Callback resume) {
            auto& withoutSlot = GiftBoxCellStore::OverflowCellsFromMigration();
            if (withoutSlot.empty()) return resume();
            // The cell is taken off the list before its rewards are collected, so the next step
            // cannot pick it again. Delete follows as soon as CollectRewards returns, without
            // waiting for resume.
            auto const cell = ListExtensions::PopFirst(withoutSlot);
            cell->CollectRewards(*Quizora::User, Name(), resume);
            cell->Delete();
        });
}

void LobbyController::QueueLeagueResults() {
    if (auto const result = LeaguesHelper::PendingSeasonResult())
        greetings.Enqueue(Greeting::Due, [result](Callback resume) {
            // The offer that may follow the results is counted in advance, as it appears within
            // this step and has none of its own in the queue.
            if (LeaguesSaverHelper::EligibleToShowLeagueSaver(result)) Greetings::CountAnother(Greeting::Offer);
            LeagueSeasonResultsFlow::Begin(result, resume);
        });
}

static bool WasShownToday(std::string const& key) {
    // Compares calendar days, not a span of 24 hours: something shown at 23:50 may be shown again
    // at 00:10.
    return UserDataStore::GetDateTime(key, DateTime()).Date() == QzoSystemTime::Now().Date();
}
static void NoteShown(std::string const& key) {
    // Stored as text but read back by GetDateTime above, so the two formats have to match.
    UserDataStore::Set(key, TimeTools::StringFromDate(QzoSystemTime::Now()));
}

void LobbyController::QueueLeaguesOrGoalsView() {
    // Leagues win over goals: once they are due, the goals are not even looked at on this visit.
    if (LeaguesHelper::ShouldShowLeaguesOnLobbyEnter(Quizora::User->Level))
        return greetings.Enqueue(Greeting::News, [this](Callback resume) {
            // Server time is checked when the turn comes. Without it the page is skipped and the
            // queue goes on.
            QzoSystemTime::HasServerTime() ? Home().ShowLeaderboardsView(resume) : resume();
        });
    if (!Utilities::GoalPlacementHelper::UpdateAndDetermineIfShouldShowCoreGoalsOnLobbyEnter(
            *Quizora::User, *PlayerStats::GetUserInstance()))
        return;
    // A goal that was reached is worth the page after each match. A step towards one is so once a day, while the player
    // is new.
    auto const daily = GoalPlacementStore::DailyGoalPlacement()->AssociatedPlayerGoals();
    // One claimable goal among those with unseen progress is enough.
    bool const reached =
        std::ranges::any_of(daily.WhereActiveUnseenProgress(), [](auto const& goal) { return goal->CanClaimReward(); });
    static constexpr char const* SHOWN_KEY = "goals_shown_at";
    constexpr int daysToLearn = 7;
    // A reached goal passes both limits. Without one, the page comes on days 0 to 6 after the
    // install, if it was not shown today; on day 7 it no longer does.
    if (!reached && (Quizora::User->DaysSinceInstall() >= daysToLearn || WasShownToday(SHOWN_KEY))) return;
    greetings.Enqueue(Greeting::News, [this](Callback resume) {
        // Noted when the page opens, so a queue that was dropped does not use up the day. A page
        // shown for a reached goal uses it up as well.
        NoteShown(SHOWN_KEY);
        Home().ShowGoalsView(resume);
    });
}

// Once in a run of the game.
void LobbyController::QueueDailyCalendar() {
    using enum DailyCalendarHelper::Eligibility;
    // The cheap session flag is tested first. The player's own setting can also keep the calendar
    // from opening by itself.
    if (SessionData::CalendarModalShownAutomatically || !DailyCalendarHelper::EligibleToClaimToday() ||
        DailyCalendarHelper::EligibleForCalendar(*Quizora::User) != Eligible ||
        !SettingsStore::GetBool(Model::Settings::AUTO_SHOW_DAILY_CALENDAR))
        return;
    greetings.Enqueue(Greeting::News, [this](Callback resume) {
        // Set when the calendar opens rather than when it is queued, so a dropped queue leaves the
        // chance for the next lobby in the same run.
        SessionData::CalendarModalShownAutomatically = true;
        ShowCalendarModal(true, std::move(resume));
    });
}

void LobbyController::QueueVipPrompt() {
    // A renewal takes precedence: if one is due, the upsell is not asked about, and the reason
    // given to the dialog is the renewal.
    bool const renew = VIPHelper::ShouldShowVIPRenewPrompt();
    if (!renew && !VIPHelper::ShouldUpsellVIPPurchase(Quizora::User.get())) return;
    greetings.Enqueue(Greeting::Offer, [renew](Callback resume) {
        auto const offer = VipUpsellModalData::ForSimplePurchase(renew ? VipUpsellShowReason::RenewPrompt
                                                                       : VipUpsellShowReason::UpsellPrompt);
        // The offer is looked up when the turn comes and may be missing by then. Otherwise resume
        // serves as all three callbacks, so whichever of them the dialog calls, the queue goes on.
        if (!offer) return resume();
        offer->SetCallbacks(resume, resume, resume);
        EventManager::Trigger(EventKeys::ShowVipUpsellModal, offer);
    });
}

void LobbyController::RunLobbyEnterTutorials(Callback resume) {
    int const gamesPlayed = PlayerStats::GetUserInstance()->GameCount;
    // The top bar is refreshed here because the grant has changed the balance before a tutorial
    // begins.
    if (LobbyTutorials::GrantEnoughSoftCurrencyToNotGetStuckInFTUE(*Quizora::User, gamesPlayed))
        TopBar::UpdateValues(false);
    // Read once, so that the tags and the tutorials go by the same answer. The tags are set before
    // TriggerOnEnter, which may start a tutorial that uses them.
    bool const showsFreeBox = homePanel->FreeCoinsPanelActive();
    if (showsFreeBox) homePanel->SetMoneyPotFTUETagsBasedOnABTest();
    LobbyTutorials::TriggerOnEnter(*Quizora::User, showsFreeBox);
    // Asked after TriggerOnEnter, since that call may have started a tutorial. If none is active,
    // the queue goes on at once; otherwise it waits until all are complete.
    if (!FTUEManager::IsActive()) return resume();
    FTUEManager::SetOnAllComplete(resume);
}

// After a defeat, only what it calls for is shown. The others begin all the same.
void LobbyController::QueueOffers() {
    using Trigger = Model::OfferGroup::Trigger;
    // Settled once for both triggers. The inner lambdas copy it, because they run long after this
    // method and its locals are gone.
    bool const showActive = ABTests::IsActive(ABTests::AUTO_LTO_POPUP) && !SessionData::LTOModalShownAutomatically;
    auto const enqueue = [&](Trigger trigger, Greeting kind) {
        // Starting the offers is a step apart from showing them and comes first, so the dialog
        // step finds them begun.
        greetings.EnqueueImmediateConsuming([this, trigger] { StartLTOs({trigger}); });
        greetings.Enqueue(kind, [=, this](Callback resume) { ShowNewLTOs({trigger}, showActive, resume); });
    };
    // After a lost match, four steps are queued: the offers for a defeat are started and shown as
    // Remedy, then those for entering the lobby as Offer. After a win, or with no match behind,
    // there are just the last two.
    if (auto const& lastMatch = Quizora::Instance().ResultsData(); lastMatch && lastMatch->Lost())
        enqueue(Trigger::AfterLoseGameEnterLobby, Greeting::Remedy);
    enqueue(Trigger::EnterLobby, Greeting::Offer);
}

// Once a day; its button stays.
void LobbyController::QueueStepUpOffer() {
    // Scheduled before the lookup, so that a run beginning now is found on this same visit.
    Model::StepUpOfferScheduler::Schedule();
    auto const run = Model::PlayerStepUpOfferStore::FirstActive();
    static constexpr char const* SHOWN_KEY = "step_up_offer_shown_at";
    if (!run || WasShownToday(SHOWN_KEY)) return;
    greetings.Enqueue(Greeting::Offer, [this, offer = run->StepUpOffer](Callback resume) {
        // Noted at its turn, so the day is not used up if the queue ends before.
        NoteShown(SHOWN_KEY);
        Modals().Show<View::StepUpOffer::StepUpOfferModal>(StepUpOfferModalData{offer, "enter_lobby", resume});
    });
}

void LobbyController::QueueUnlockedFeatures() {
    for (auto const& feature : FeatureManager::GetUnlockedFeatures())
        greetings.Enqueue(Greeting::Due, [this, feature](Callback resume) {
            ShowLockedFeatureModal({feature, resume});
        });
}

void LobbyController::QueuePiggyBank() {
    // These functions are handed over directly and receive resume themselves. Their kinds differ:
    // a new bank is Due, the pre-warmer is News and the dialog to buy is an Offer.
    greetings.Enqueue(Greeting::Due, Model::PiggyBankScheduler::ShowNewPiggyBank);
    greetings.Enqueue(Greeting::News, PiggyBankPreWarmerScheduler::ShowPreWarmerIfQualified);
    greetings.Enqueue(Greeting::Offer, TopBar::LobbyEnterTriggerPiggyBankModal);
}

void LobbyController::QueueLockedStageExpiryPrompts() {
    // Each room that asks for it gets its own prompt. The step copies the stage record, as it runs
    // after the loop has ended.
    for (auto const& room : Model::PlayerLockedStageStore::Instance().All())
        if (room.ShouldPromptPremiumPurchase())
            greetings.Enqueue(Greeting::Offer, [this, row = room.LockedStage](Callback resume) {
                Modals().Show<LockedStagePremiumPurchaseModal>(row, resume);
            });
}

void LobbyController::QueueEarlyEngagementReminder() {
    if (!EarlyEngagementEvents::ShouldShowReminder()) return;
    greetings.Enqueue(Greeting::News, [this](Callback resume) {
        // Asked again, because time may have run out while other greetings were shown. The
        // reminder is taken only now, so a dropped queue does not consume it.
        if (!EarlyEngagementEvents::ShouldShowReminder()) return resume();
        auto reminder = EarlyEngagementEvents::TakeReminder(resume);
        // The old action is copied into the new lambda before the assignment replaces it, so go()
        // does not call itself. The queue is cancelled first, or further greetings would come up
        // over the place the player is going to.
        reminder.GoButtonAction = [this, go = reminder.GoButtonAction] {
            greetings.Cancel();
            go();
        };
        EventManager::Trigger(EventKeys::ShowEarlyEngagementEventReminderModal, reminder);
    });
}

void LobbyController::QueueEventEndingSoonModal() {
    // Takes the first event that qualifies, so at most one such dialog comes per visit.
    auto const event = ListExtensions::Find(EventService::GetActiveEvents(), [](auto const& one) {
        return EventService::EligibleToShowEventEndingSoonModal(*one);
    });
    if (!event) return;
    greetings.Enqueue(Greeting::News, [this, event](Callback resume) {
        // The event may have ended while this step was waiting. It is recorded as shown after this
        // check, when the dialog is about to open.
        if (!event->IsActive()) return resume();
        EventService::EventEndingSoonModalRecordShown(*event);
        // Who goes to the event is not called back by what else would have greeted him.
        auto const onFollow = [this] { greetings.Cancel(); };
        Modals().Show<EventEndingSoonModal>(EventEndingSoonModalData{event, resume, onFollow});
    });
}

// A new stage is a moment to ask for a rating, but not over the greetings that come with it.
void LobbyController::QueueWaitingRatingPrompt() {
    // Queued without a condition, so a trigger that is set while earlier greetings run is still
    // seen. The exchange clears it, and the same trigger does not ask twice.
    greetings.Enqueue(Greeting::News, [this](Callback resume) {
        auto const trigger = std::exchange(queuedRatingPromptTrigger, nullptr);
        trigger ? ShowRatingPromptModal(trigger, resume) : resume();
    });
}

// The queue goes on at once: most days there is no popup, and then nobody would say so.
void LobbyController::QueueInboxPopups() {
    // Both kinds of messages are tried first, and then one News greeting is counted if a popup is
    // up, whichever of them brought it.
    auto const greet = [this] {
        popups->ShowLobbyEnterMessages();
        popups->ShowMessagesForEventsIfNotYetSeen();
        if (popups->Shown()) Greetings::CountAnother(Greeting::News);
    };
    // The condition is handed over with the step instead of being tested here, so it can take
    // account of the greetings that came before.
    greetings.EnqueueImmediateConsuming(
        greet, [] { return QzoSystemTime::HasServerTime() && Greetings::MayOpen(Greeting::News); });
}

void LobbyController::QueueActionqueueDependantActions() {
    if (!StandAloneAuthHelper::ShouldShowFBIncentiveModal()) return;
    greetings.Enqueue(Greeting::News, [this](Callback resume) {
        // The sign-in is offered when nothing more is waiting and no popup is up. It is marked as
        // seen just in that case, so a crowded visit leaves it for another time. The queue resumes
        // at once either way, without waiting for the dialog.
        if (greetings.IsEmpty() && !popups->Shown()) {
            EventManager::Trigger(EventKeys::ShowFacebookSignInModal, {});
            StandAloneAuthHelper::SetHasSeenFBIncentiveModal(true);
        }
        resume();
    });
}
