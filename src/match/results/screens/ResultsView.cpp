/*
 * Shows how the match ended and plays its rewards as one queue of steps. Initialize sets the texts
 * and amounts, puts the level and top bar back to their values before the match, then queues the
 * steps that count them up again and starts the queue. The payout comes first, then the gift box,
 * stage mastery and the other features, and finally the buttons. Afterwards a viewed ad or a box
 * that found its slot adds further steps and starts the queue again. The speed multiplier comes
 * from ResultsSequence, which therefore is initialised first.
 */
#include "match/results/screens/ResultsView.h"

#include "app/Quizora.h"
#include "core/flow/keys/LeagueKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "core/scene/LayoutExtensions.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/results/ResultsPayloads.h"
#include "match/results/screens/ResultsAvatar.h"
#include "match/results/screens/sections/ResultsBattlePass.h"
#include "match/results/screens/sections/ResultsEventPoints.h"
#include "match/results/screens/sections/ResultsExits.h"
#include "match/results/screens/sections/ResultsGiftBox.h"
#include "match/results/screens/sections/ResultsMedals.h"
#include "match/results/screens/sections/ResultsRewardTile.h"
#include "match/results/screens/sections/ResultsRewardsLayoutManager.h"
#include "match/results/screens/sections/ResultsRooms.h"
#include "match/results/screens/sections/ResultsStageMastery.h"
#include "match/screens/GameSceneTopBarConfigurer.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/ItemNames.h"
#include "rewards/screens/topbar/TopBar.h"
#include "services/ads/records/AdPlacement.h"
#include "shop/ads/InterstitialAdOnRewardedAdDeclines.h"
#include "shop/ads/QzoAdsService.h"
#include "shop/ads/RewardedAdPromptModalData.h"
#include "shop/store/GoToStoreData.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenAnimator.h"

template <> struct Describe<ResultsView> {
    static constexpr std::string_view name = "ResultsView";
    static constexpr FieldList fields{
        Member<&ResultsView::sequence>,
        Member<&ResultsView::playerAvatar>,
        Member<&ResultsView::opponentAvatar>,
        Member<&ResultsView::winBanner>,
        Member<&ResultsView::lossOrTieBanner>,
        Member<&ResultsView::lossOrTieBannerText>,
        Member<&ResultsView::confetti>,
        Member<&ResultsView::prizeCaption>,
        Member<&ResultsView::cashText>,
        Member<&ResultsView::rewardsLayoutManager>,
        Member<&ResultsView::softCurrency>,
        Member<&ResultsView::coinIconRect>,
        Member<&ResultsView::piggyBankGemRect>,
        Member<&ResultsView::piggyBankGemTotal>,
        Member<&ResultsView::xp>,
        Member<&ResultsView::xpInstantiator>,
        Member<&ResultsView::eventPoints>,
        Member<&ResultsView::giftBox>,
        Member<&ResultsView::stageMastery>,
        Member<&ResultsView::medals>,
        Member<&ResultsView::battlePass>,
        Member<&ResultsView::rooms>,
        Member<&ResultsView::exits>,
    };
};
template struct Registered<ResultsView>;

// Has the shape of a queue step: the queue's resume becomes onClose, so the sequence waits until
// the dialog is closed. The level is read when the dialog is shown.
static void ShowLevelUp(Callback onClose) {
    EventManager::Trigger(EventKeys::ShowLevelUpModal, {std::move(onClose), Quizora::User->Level});
}

// Setting up.

void ResultsView::Initialize(Setup newSetup) {
    // Comes first, because the methods below read the match and the replay from setup.
    setup = std::move(newSetup);
    sequence->Initialize();
    ShowOutcome();
    InitializeRewardsDisplay();
    exits->Initialize(*sequence, setup.Replay, setup.ReplayDisplayManager, setup.ConfirmReturn);

    // The user's total already contains the XP of this match, so the level starts lower and
    // QueueLevelAnim fills it. With a total of 1200 and 50 gained, it starts at 1150. This needs
    // xp to be initialised, which InitializeRewardsDisplay has done.
    playerAvatar->Avatar().ChangeLevelValues(Quizora::User->TotalXp() - xp->Total());
    // The same for the currencies: they are taken off the display here, and the flying icons add
    // them back.
    TopBar::ChangeValues(-setup.Data->TotalSoftCurrency(), -setup.Data->TotalHardCurrency(), false);
    TopBar::ChangePiggyBankValue(-setup.Data->PiggyBankEquivalentHardCurrencyAdded);

    QueueAnimations();
    sequence->Queue.Start();
}

void ResultsView::ShowOutcome() {
    ResultsData const& data = *setup.Data;
    bool const versus = data.OpponentData != nullptr;
    // The light needs just a match that was not lost, while crown and name also need an opponent.
    // In a tie both players get crown and light, since neither has lost and neither has won.
    playerAvatar->InitializeForLocalUser(!data.Lost(), !data.Lost() && versus, versus);
    playerAvatar->Avatar().ToggleUserLevel(true);
    // Alone on the screen, the player moves to the middle.
    if (!versus) RectTransformExtensions::SetAnchoredPositionX(playerAvatar->Transform(), 0);
    opponentAvatar->InitializeForOpponent(data.OpponentData.get(), !data.Won(), true);

    winBanner->SetActive(data.Won());
    confetti->SetActive(data.Won());
    lossOrTieBanner->SetActive(!data.Won());
    // After a win this sets the text for a tie, which does no harm as the banner is hidden.
    lossOrTieBannerText->SetText(
        TranslationStore::GetText(data.Lost() ? "results_banner_lost" : "results_banner_tied"));
    SoundManager::SetMusic(data.Lost() ? "home" : "victory");
    // A tie counts as a success here: it plays the victory music and shows the prize if the mode
    // has a money ladder.
    bool const prize = !data.Lost() && setup.Replay->FinishedMode().HasMoneyLadder();
    prizeCaption->SetActive(prize);
    cashText->SetText(prize ? data.FinalTierCashStr : TranslationStore::GetText("results_rewards"));
}

void ResultsView::InitializeRewardsDisplay() {
    ResultsData const& data = *setup.Data;
    softCurrency->Initialize(*sequence, data.BaseSoftCurrencyReward, data.BonusSoftCurrencyReward);
    xp->Initialize(*sequence, data.BaseXpReward, data.BonusXpReward);
    eventPoints->Initialize(*sequence, data, ResultsRooms::UnseenPoints(data));
    giftBox->Initialize(*sequence, setup.Data, setup.GiftBoxCellsOverflow);
    // Asks eventPoints what it has to show, so it must follow the initialisation of eventPoints.
    rewardsLayoutManager->Initialize(
        data.PlayerRewards.ContainsGiftBox(), data.PlayerRewards.Amounts.GetTotalAmount(ItemStore::SOFT_CURRENCY) != 0,
        true, eventPoints->AnyEventPointRewards(), data.PiggyBankEquivalentHardCurrencyAdded > 0);
    piggyBankGemTotal->SetText(TextFormatter::Commas(data.PiggyBankEquivalentHardCurrencyAdded));
}

// The sequence.

void ResultsView::QueueAnimations() {
    SkippableActionQueue& queue = sequence->Queue;
    queue.Enqueue([this](Callback resume) { sequence->Transitioner().PlayEnterAnimation(resume); });
    QueuePayout();
    sequence->QueueMajorUnskippableCheckpoint();
    sequence->QueueSkipAllButtonDisappearAnimation();
    giftBox->QueueGiftBoxAnim(setup.Info.AllowGiftboxUpgrade);
    sequence->QueueMajorUnskippableCheckpoint();

    sequence->QueueSkipForWhoSkippedAll();
    stageMastery->QueueStageMasteryAnim(*sequence, *setup.Data->Stage, setup.Data->FinalTierCash);
    queue.EnqueueSkipCheckpoint();
    // Makes up for a level dialog that was skipped in the payout. The condition is a lambda
    // because the flag can change only once the queue is playing.
    queue.Enqueue(&ShowLevelUp, nullptr, [this] { return levelUpModalSkipped; });
    QueueOtherFeatures();

    sequence->QueueAction([this] { ShowActionButtons(); });
    sequence->QueueAction([this] { ShowQueuedMiniStore(); });
    if (setup.Info.CanOpenBox) sequence->QueueAction([this] { giftBox->EnableGiftboxButtons(); });
    // Stays last: the controller reads this to decide how the back button acts and whether a
    // rating prompt may appear.
    sequence->QueueAction([this] { animationsComplete = true; });
}

void ResultsView::QueuePayout() {
    softCurrency->QueueBonusAnim();
    QueueSoftCurrencyAnim(softCurrency->Total());
    // Goes before the event points, because its last step switches the layout between the piggy
    // bank and them.
    QueuePiggyBankRewards(setup.Data->PiggyBankEquivalentHardCurrencyAdded);
    eventPoints->QueueEarnedEventPointsAnim();
    rooms->QueueLockedStageRewardAnim(*sequence, *setup.Data, *eventPoints);
    eventPoints->QueueAutoCycling();
    xp->QueueBonusAnim();
    QueueLevelAnim(xp->Total());
    medals->QueueGiftBoxGrindProgressAnim(*sequence, *setup.Data);
    battlePass->QueueBattlePassProgressAnimation(*sequence, *setup.Data);
}

// Used for the payout and again for an ad bonus, so the amount is passed in and not read from the
// tile. With nothing to collect it queues neither sound nor steps.
void ResultsView::QueueSoftCurrencyAnim(int amount) {
    if (amount <= 0) return;
    auto const fly = [=, this](Callback resume) {
        TopBar::ChangeValuesWithFlyingIcons(ItemStore::SOFT_CURRENCY, amount, "results_view", coinIconRect->Transform(),
                                            resume, sequence->AnimationSpeedMultiplier());
    };
    sequence->QueueAction([] { SoundManager::PlaySound("CollectBank"); });
    sequence->QueueIntermediateCheckpointSkipButton(sequence->Queue, Model::Settings::RESULTS_ALLOW_SKIP_SC_COLLECTION);
    // The cancel call names the same currency, amount and place as the flight it belongs to.
    sequence->Queue.Enqueue(
        fly, [=] { TopBar::CancelFlyingIconsAnimations(ItemStore::SOFT_CURRENCY, amount, "results_view"); });
    sequence->QueueIntermediateSkipButtonCheckpoint(sequence->Queue);
}

void ResultsView::QueuePiggyBankRewards(std::int64_t amount) {
    if (amount <= 0) return;
    SkippableActionQueue& queue = sequence->Queue;
    float const speed = sequence->AnimationSpeedMultiplier();
    sequence->QueueAction([] { SoundManager::PlaySound("CollectBank"); });
    sequence->QueueIntermediateCheckpointSkipButton(queue, Model::Settings::RESULTS_ALLOW_SKIP_PIGGY_COLLECTION);
    queue.Enqueue(
        [=, this](Callback resume) {
            TopBar::ChangePiggyBankValuesWithFlyingIcons(amount, "results_view", piggyBankGemRect->Transform(), resume,
                                                         speed);
        },
        [=] { TopBar::CancelPiggyBankFlyingIconsAnimations(amount, "results_view"); });
    // A skip still makes the switch, at factor 1 and without a callback, so the layout ends up the
    // same either way.
    queue.Enqueue(
        [=, this](Callback resume) {
            rewardsLayoutManager->ToggleEventsPointsAndPiggyBankActive(speed, std::move(resume));
        },
        [this] { rewardsLayoutManager->ToggleEventsPointsAndPiggyBankActive(1, {}); });
    sequence->QueueIntermediateSkipButtonCheckpoint(queue);
}

// Flies the XP to the level panel, bounces the avatar when polished, and then fills the level. A
// tap may cut this short up to the checkpoint.
void ResultsView::QueueLevelAnim(int xpGained) {
    SkippableActionQueue& queue = sequence->Queue;
    float const speed = sequence->AnimationSpeedMultiplier();
    // Taken when the steps are queued, so for an ad bonus the grant has to be made before this is
    // called.
    std::int64_t const totalXp = Quizora::User->TotalXp();
    Ref const avatar(playerAvatar->Avatar());

    sequence->QueueIntermediateCheckpointSkipButton(queue, Model::Settings::RESULTS_ALLOW_SKIP_XP_COLLECTION);
    sequence->QueueFlight(queue, {ResultsSequence::Polished() ? "xp_polish" : "xp", xpGained, xpInstantiator,
                                  *avatar->GetLevelPanel(), Sprites::Find("items/xp")});
    // On a skip the bounce starts anew without a callback, which replaces the stored resume. The
    // clip therefore cannot resume a step that the queue has already left.
    if (ResultsSequence::Polished())
        queue.Enqueue([=, this](Callback resume) { playerAvatar->PlayAvatarBounceAnimation(speed, resume); },
                      [this] { playerAvatar->PlayAvatarBounceAnimation(1); });
    // If skipped, the level jumps straight to the final total.
    queue.Enqueue([=](Callback resume) { avatar->AnimateLevelValues(totalXp - xpGained, totalXp, resume, speed); },
                  [=] { avatar->ChangeLevelValues(totalXp); });
    sequence->QueueIntermediateSkipButtonCheckpoint(queue);

    // Queued behind the checkpoint, so a tap that ends the XP section does not swallow the dialog.
    // If the skip button passes over it, the flag lets QueueAnimations show it later.
    if (setup.Data->JustLevelled) queue.Enqueue(&ShowLevelUp, [this] { levelUpModalSkipped = true; });
    // The multiplier serves as seconds: the pause is one second at factor 1 and half a second at
    // 0.5.
    sequence->QueueDelay(speed);
}

void ResultsView::QueueOtherFeatures() {
    SkippableActionQueue& queue = sequence->Queue;
    // The lambda copies the action, as the loop's reference is gone by the time the step plays.
    for (auto const& action : setup.Data->GetAdditionalActionsSortedByPriority())
        queue.Enqueue([action](Callback resume) { action->Play(resume); });
    rooms->QueueUnlockedLockedStages(*sequence, setup.RecentlyUnlockedLockedStages);
    // The controller answers this event and must call resume, or the queue would stand still. Who
    // skipped everything does not see the league view.
    queue.Enqueue([](Callback resume) { EventManager::Trigger(EventKeys::ShowResultsLeaguesView, resume); }, nullptr,
                  [this] { return !sequence->SkippedAll(); });
    queue.Enqueue([this](Callback resume) { setup.TriggerLTO(resume); });
    QueueWatchRewardedAdInsteadOfInterstitial();
    QueueFullSlotsLesson();
    queue.Enqueue(
        [this](Callback resume) { setup.ReplayDisplayManager->QueueCelebrationModal(resume, *setup.Data->Stage); });
    // With no prompt waiting, this step resumes at once. Prompts that come later are picked up by
    // the controller's Update.
    queue.Enqueue([this](Callback resume) { ShowRatingPromptIfQueued(resume); });
}

void ResultsView::QueueWatchRewardedAdInsteadOfInterstitial() {
    if (ABTests::IsInactive(ABTests::REWARDED_REPLACE_INTERSTITIALS)) return;
    // Asked when the step's turn comes, not while queueing, so it sees the ads available at that
    // moment. The last test spaces the offers: an interval of 3 allows games 3, 6 and 9, and the
    // maximum with 1 turns an interval of 0 into one offer per game instead of a division by zero.
    auto const due = [] {
        auto const placement = AdPlacementStore::Get(ResultsAdBonus::REPLACE_INTERSTITIAL);
        return InterstitialAdOnRewardedAdDeclines::ShouldShowRewardedAdPromptAtGameEnd() &&
               QzoAdsService::Instance().RewardedAd().CanShowForPlacement(placement) &&
               // The pacing of ads could only trade this offer for an ad that nobody chose.
               PlayerStats::GetUserInstance()->GameCount % std::max(placement->GamesInterval, 1) == 0;
    };
    auto const prompt = [this](Callback resume) {
        // Looked up once, so the amount in the text and the amount in the payload agree.
        auto const reward = ResultsAdBonus::ReplaceInterstitialReward();
        EventManager::Trigger(
            EventKeys::ShowRewardedAdPromptModal,
            {.OnAdView = setup.OnAdViewed,
             .OnClose = resume,
             .ItemToRewardReference = reward.ItemReference,
             .ItemToRewardQuantity = reward.Amount,
             .Title = TranslationStore::GetText("rewarded_interstitial_ad.watch_title"),
             .Description = TranslationStore::Format(
                 "rewarded_interstitial_ad.watch_description",
                 {reward.Amount, ItemNameHelper::GetItemNameInSentence(*ItemStore::Get(reward.ItemReference))}),
             .AdPlacementReference = ResultsAdBonus::REPLACE_INTERSTITIAL});
    };
    sequence->Queue.Enqueue(prompt, nullptr, due);
}

void ResultsView::QueueFullSlotsLesson() {
    auto const allFull = [] { return !GiftBoxCellStore::AnyFreeCells(); };
    // Checked now and again before both steps: a slot that becomes free while the results play
    // cancels the lesson, and one that was free at the start means it is not queued at all.
    if (!allFull()) return;
    sequence->QueueDelay(0.1f, allFull);
    sequence->QueueAction([] { FTUEManager::Trigger(Model::FTUE::Trigger::MaxGiftBoxes, *Quizora::User); }, allFull);
}

void ResultsView::ShowRatingPromptIfQueued(Callback onComplete) {
    // The trigger is taken out before the prompt is shown, so the queue's step and the
    // controller's Update cannot both show it.
    if (auto const trigger = std::exchange(queuedRatingPromptTrigger, nullptr))
        return setup.ShowRatingPrompt(trigger, std::move(onComplete));
    SafeInvoke(onComplete);
}

// The player's turn.

void ResultsView::ShowActionButtons() {
    using namespace GameSceneTopBarConfigurer;
    // Steps queued later, for an ad bonus or a box granted late, must not be treated as skipped.
    sequence->ForgetSkip();
    ConfigureTopBarForViewState(ViewState::ResultsAfterAnimation);
    // What was granted on the side may have had its dialog skipped.
    TopBar::UpdateValues();
    exits->Show(setup.Info.CanPlayAgain);
    ShowRewardAdButtonsIfEligible();
}

void ResultsView::ShowRewardAdButtonsIfEligible() {
    if (!ResultsAdBonus::OnOffer()) return;
    // A reward of zero gets no offer, as there is nothing for an ad to add to.
    if (xp->Total() > 0) xp->AdButton().Offer(ResultsAdBonus::XP, setup.OnAdViewed);
    eventPoints->OfferAd(setup.OnAdViewed);
    if (softCurrency->Total() > 0) softCurrency->AdButton().Offer(ResultsAdBonus::COINS, setup.OnAdViewed);
}

void ResultsView::ShowQueuedMiniStore() {
    auto const store = setup.Data->QueuedMiniStoreDataAtGameEnd;
    if (!store || !SettingsStore::GetBool(Model::Settings::SHOW_QUEUED_MINI_STORE_AT_RESULTS_END)) return;
    // The lambda shares ownership of the shop data, which keeps it alive through the delay. The
    // queue does not wait for this, so the steps behind it run on.
    Waiting::After(*this, DELAY_BEFORE_SHOW_MINI_STORE, [store] {
        EventManager::Trigger(EventKeys::GoToStore, {.MiniStoreData = store, .PreferMiniStore = true});
    });
}

// Follows the grant made by the controller and animates just the extra amount, not the whole
// reward again. Coins or XP without an amount fall through to the event points.
void ResultsView::ShowAdMultiplierAnim(std::string_view placement, ResultsAdBonus::Granted const& bonus) {
    if (placement == ResultsAdBonus::COINS && bonus.Amount) {
        softCurrency->QueueAdBonusCount(*bonus.Amount);
        QueueSoftCurrencyAnim(*bonus.Amount);
    } else if (placement == ResultsAdBonus::XP && bonus.Amount) {
        xp->QueueAdBonusCount(*bonus.Amount);
        QueueLevelAnim(*bonus.Amount);
    } else if (bonus.EventPoints)
        eventPoints->QueueEventPointsAdMultiplierAnim(*bonus.EventPoints);
    // The new steps lie at the end of the queue, which needs starting again once its first run is
    // over.
    sequence->Queue.Start();
}

void ResultsView::RepeatGiftBoxAnim(bool canOpenBox) {
    // False means no upgrade is offered this time. The box buttons are enabled behind the
    // animation, as in the first run.
    giftBox->QueueGiftBoxAnim(false);
    if (canOpenBox) sequence->QueueAction([this] { giftBox->EnableGiftboxButtons(); });
    sequence->Queue.Start();
}
