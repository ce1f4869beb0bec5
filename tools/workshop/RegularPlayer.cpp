/*
 * Plays the game's own logic as a person with certain habits would, with listeners where screens
 * would be. Arrive makes a visit to the lobby: it collects first and buys afterwards. PlayNext
 * plays one match and takes what the results offer. CanSpareGems guards the gems on the way,
 * CaresToPay the money, and WatchAd the ads. What was granted goes through Unpack, which may add a
 * card. While a league is being bought back, one flag holds back the gems for everything else.
 */
#include "tools/workshop/RegularPlayer.h"

#include "app/Quizora.h"
#include "backend/inbox/PopupPlan.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/SettingsStore.h"
#include "events/EndedEventRewards.h"
#include "events/EventService.h"
#include "events/battlepass/BattlePassRewardFlow.h"
#include "events/battlepass/BattlePassScheduler.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/bingo/BingoGoalEventProgressHandler.h"
#include "events/bingo/BingoRewardFlow.h"
#include "events/bingo/PlayerBingoGoalEventGoalProgressUpdater.h"
#include "events/blaster/TargetBlasterHelper.h"
#include "events/calendar/DailyCalendarHelper.h"
#include "events/capsules/VedodovurMachinePuller.h"
#include "events/capsules/records/StageVedodovurMachine.h"
#include "events/collection/CollectionEventReports.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/dice/DiceConsumer.h"
#include "events/dice/DiceEventScheduler.h"
#include "events/dice/DiceOfPurchases.h"
#include "events/eventshop/ShopEventHelper.h"
#include "events/experditions/ExperditionLogicInstance.h"
#include "events/experditions/ExperditionsMissionAssigner.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/GiftBoxGrants.h"
#include "events/giftboxes/GiftBoxGrind.h"
#include "events/giftboxes/GiftboxExtraAdCardHelper.h"
#include "events/giftboxes/free/MoneyPot.h"
#include "events/giftboxes/records/GiftBox.h"
#include "events/guests/ExpertEventHelper.h"
#include "events/leagues/LeagueSeason.h"
#include "events/leagues/LeaguesSaverHelper.h"
#include "events/piggybank/PiggyBankPayloads.h"
#include "events/piggybank/PiggyBankPlayerDataStore.h"
#include "events/piggybank/PiggyBankPreWarmerScheduler.h"
#include "events/piggybank/PiggyBankScheduler.h"
#include "events/puzzles/SetLtoProgressTracker.h"
#include "events/rivals/RivalEventHelper.h"
#include "events/rivals/RivalOpponentDataFactory.h"
#include "events/specialshop/SpecialShopEventScheduler.h"
#include "events/spinners/HighlightedSpinnerFlow.h"
#include "events/streaks/GiftboxStreakEventLadder.h"
#include "events/streaks/GiftboxStreakMatch.h"
#include "events/streaks/PlayerGiftboxStreakEventProgress.h"
#include "events/streaks/firststeps/EarlyEngagementEvents.h"
#include "events/streaks/gembash/GemBashEvents.h"
#include "events/tiers/DynamicEventSegmentationUpdater.h"
#include "events/tugofwar/TugOfWarRewards.h"
#include "lobby/cosmetics/CosmeticItemHelper.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/features/records/Feature.h"
#include "lobby/goals/GoalPlacementLogic.h"
#include "lobby/goals/GoalPlacementSchedulers.h"
#include "lobby/goals/PlayerAchievementHelper.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "lobby/goals/PlayerMetaGoal.h"
#include "lobby/goals/records/Achievement.h"
#include "lobby/popups/InboxPopupGift.h"
#include "lobby/rooms/LockedStagePaidConditionsFlow.h"
#include "lobby/rooms/LockedStageSchedule.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/Match.h"
#include "match/ModeFactory.h"
#include "match/Parameters.h"
#include "match/bets/HardCurrencyBetLogic.h"
#include "match/bets/ThemedStageBet.h"
#include "match/powerups/PowerUps.h"
#include "match/questions/PickACategoryFeatureLogic.h"
#include "match/results/ResultsAdBonus.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/RewardScaler.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "services/ads/records/AdPlacement.h"
#include "services/analytics/QuizoraLogger.h"
#include "shop/ads/RewardedAdFacade.h"
#include "shop/deals/HighlightedPurchaseScheduler.h"
#include "shop/deals/PlayerHighlightedPurchaseStore.h"
#include "shop/offers/OfferManager.h"
#include "shop/offers/stepup/PlayerStepUpOfferStore.h"
#include "shop/offers/stepup/StepUpOfferScheduler.h"
#include "shop/offers/stepup/StepUpOfferSteps.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/records/Offer.h"
#include "shop/records/Purchase.h"
#include "shop/vip/VIPHelper.h"

using Services::AdService::AdFacades::RewardedAdFacade;

// He spends gems on small things only while this many are left, which leaves him a pack of coins and an extra life.
static constexpr int gemsInReserve = 30;
// And for these he doesn't wait.
static constexpr int fewGems = 3;

using Place = Model::OfferGroup::Trigger;

static bool Owns(std::string const& item) { return Quizora::User->ItemCount(item) > 0; }

// Empty when he owns none and also when the match gives no outcome, so that a caller can simply go
// on to the next help.
static std::optional<Game::PowerUpOutcome> UseIfOwned(Game::Match& match, std::string const& powerUp) {
    return Owns(powerUp) ? match.UsePowerUp({.Powerup = PowerUpStore::Get(powerUp)}) : std::nullopt;
}

RegularPlayer::RegularPlayer(float knowledge, Ads habit, int seed, Kind givenKind)
    : SimulatedPlayer(knowledge, seed)
    , ads(habit)
    , kind(givenKind) {}

// The callbacks of BuyLeagueBack capture this player and are bound to this listener, so it has to
// end together with him.
RegularPlayer::~RegularPlayer() { listener.Destroy(); }

// Collect stands before all buying, so that prizes are in the purse when a price is weighed. The
// gold box stands last and gets only what the other wishes have left.
void RegularPlayer::Arrive() {
    // NextMatch offers a rematch only while this is set, so the last match of an earlier visit is
    // not continued.
    replay.reset();
    // An answer that is still owed no longer holds back the gems. TakeLeaguePrize, which Collect
    // calls, finds a purchase that is still noted and asks again.
    buyingLeagueBack = false;
    Collect();
    if (VIPHelper::EligibleForFreeTrial()) VIPHelper::RedeemVipProduct(*VIPHelper::GetSimpleVIPFreeTrialProduct());
    LookForOffers();
    TakePaidSteps();
    BuyPasses();
    SpendMoney();
    VisitTheatre();
    if (kind != Kind::Aloof) UncoverRiddles();
    TurnCapsuleMachine();
    BuyStyle();
    if (auto const box = GiftBoxStore::Get("shop_gold"); CanSpareGems(box->HardCurrencyCost))
        Unpack(GiftBoxGrants::Buy(*Quizora::User, *box, "store"));
}

// A thing for 20 gems needs 50 in the purse. During the purchase of a league nothing can be spared
// at all, since that price is paid only when the answer has come.
bool RegularPlayer::CanSpareGems(int price) const {
    return !buyingLeagueBack && Quizora::User->CanAfford(ItemStore::HARD_CURRENCY, price + gemsInReserve);
}

// What he pays for comes at once, as if the store had answered.
bool RegularPlayer::Buy(std::string const& product, std::string const& place) {
    StorePurchaseData const request{.Purchase = PurchaseStore::Get(product), .LoggingLocation = place};
    // Weighed as gems for a purchase within the game and as cents for one in the store.
    int const price = request.Purchase->GetInputQuantity();
    std::optional<StorePurchaseSuccessData> bought;
    if (!request.Purchase->InAppPurchase()) {
        if (CanSpareGems(price)) bought = PurchaseGrants::BuyWithCurrency(request);
    } else if (CaresToPay(price)) {
        // Starts the thrifty one's pause. Purchases with the game's own currency leave it alone.
        lastPayment = QzoSystemTime::Now();
        // The counter is raised before each use, so no two payments of this player share an id.
        bought = PurchaseGrants::Fulfill({.PurchaseId = "regular_" + std::to_string(++purchases), .ProductId = product},
                                         request);
    }
    // Callers learn only whether it worked, so the boxes among the rewards have to be looked into
    // here.
    if (bought) Unpack(bought->GrantedRewards);
    return bought.has_value();
}

// The thrifty one pays five dollars at most, and not again for two weeks.
bool RegularPlayer::CaresToPay(int cents) {
    constexpr int littleMoney = 500;
    // The lavish one pays any price, and every kind but these two pays none.
    if (kind != Kind::Thrifty) return kind == Kind::Lavish;
    // The bound itself is excluded: 499 cents pass and 500 do not. After a payment on the 1st the
    // next is possible from the 15th, at the same hour.
    return cents < littleMoney && QzoSystemTime::Now() - lastPayment >= std::chrono::days(14);
}

// The membership and the season's pass without a gap, each full piggy bank, and a chest of gems on Saturdays, when it
// often holds more.
void RegularPlayer::SpendMoney() {
    // For the thrifty one the order counts: the first thing here that he pays money for starts his
    // pause, and CaresToPay then refuses the rest.
    if (!VIPHelper::CheckIfVipIsActiveAndUpdateExpiryTracking()) Buy("vip_month", "store");
    if (auto const pass = Model::PlayerBattlePassStore::FirstActive(); pass && !pass->HasUnlockedPaidRewardTrack)
        Buy("season_premium", "store");
    if (auto const pig = Model::PiggyBankPlayerDataStore::Current();
        pig && pig->Bank->PointStorage()->UserReachedMaxPoints(*Quizora::User))
        Buy("piggy_bank", "store");
    auto const today = QzoSystemTime::Now().Date();
    // The exchange notes the day even when Buy refuses, so the chest is tried once on a Saturday,
    // however many visits that day has. On other days the left side is already false and the noted
    // day stays.
    if (today.Weekday() == DayOfWeek::Saturday && std::exchange(lastGems, today) != today) Buy("gems_3", "store");
}

// Triggers the places that everybody passes, then the page of each running event that has a
// feature. The aloof one stops before those pages.
void RegularPlayer::LookForOffers() {
    for (Place const place : {Place::EnterLobby, Place::EnterShop, Place::EnterLeagues}) TakeOffers({place});
    if (kind == Kind::Aloof) return;
    for (auto const& event : EventService::GetActiveEvents())
        if (auto const feature = event->Feature()) TakeOffers({Place::EnterEvent, feature->Reference});
}

// Of each that runs or begins there, the largest that he cares to pay for.
void RegularPlayer::TakeOffers(OfferTriggerData const& place) {
    // Comes before the list is read, so that an offer which begins just now is found in it.
    OfferManager::Trigger(place);
    for (auto const& running : OfferManager::CurrentlyActiveOffers()) {
        auto const offer = running.Offer();
        // From the back, which is the largest first as long as the choices rise. Of A, B and C he
        // tries C, then B, then A, and the first that Buy accepts ends the search in this offer.
        for (auto const& choice : offer->Choices | std::views::reverse)
            if (Buy(choice.PurchaseReference, "lto")) break;
    }
}

// One keeps a room open for longer, the other brings a streak's second row of prizes: he waits until it holds some.
void RegularPlayer::BuyPasses() {
    constexpr std::size_t prizesAtOnce = 4;
    // The lavish one gets himself more gems first when the pass costs more than he can spare: with
    // 90 gems a pass for 100 is out of reach, as the reserve makes it 130. For the others Buy just
    // returns false.
    auto const buy = [&](Model::Purchase const& pass, char const* place) {
        if (kind == Kind::Lavish && !pass.InAppPurchase() && !CanSpareGems(pass.GetInputQuantity()))
            Buy("gems_2", "mini_store");
        return Buy(pass.Reference, place);
    };
    // Buying the pass and granting its perk are two steps, and the second follows only when the
    // first has worked.
    for (auto const& room : Model::PlayerLockedStageStore::Instance().All())
        if (room.ShouldPromptPremiumPurchase() &&
            buy(*room.LockedStage->PremiumPurchase(), "locked_stage.premium_purchase_modal"))
            Model::LockedStagePaidConditionsFlow::GrantPaidConditionsPerk(*Quizora::User);
    // Rooms matter to every kind of player, but the ladder of the streak belongs to an event,
    // which the aloof one ignores.
    if (kind == Kind::Aloof ||
        !EventService::GetActiveDynamicEventOfType(Model::DynamicEvent::Types::GiftBoxStreakEvent))
        return;
    auto const ladder = GiftboxStreakEventLadder::ForPlayer();
    // With three prizes to claim he still waits, with four he buys.
    if (ladder && ladder->EligibleForPremiumTrackPurchase() && ladder->ClaimablePremiumRewards().size() >= prizesAtOnce)
        buy(*ladder->PremiumTrackPurchase, "premium_win_streak");
}

// A round of claiming. UpdateEvents runs before ClaimEvents, so that ended events are settled and
// new ones set up before any page is asked for prizes. Upgrades come last, when the coins of the
// whole round are in hand, those from ads included.
void RegularPlayer::Collect() {
    CelebrateNewStages();
    for (auto const& feature : FeatureManager::GetUnlockedFeatures())
        FeatureManager::SetAsIntroduced(feature->Reference);
    LockedStageSchedule::UpdateOnLobbyEnter();
    TakePiggyGift();
    OpenMail();
    TakeFreeSteps();
    TakeLeaguePrize();
    Unpack(DailyCalendarHelper::ClaimAndGrantCurrentDayReward());
    TurnWheels();
    TakeDeals();
    UpdateEvents();
    if (kind != Kind::Aloof) ClaimEvents();
    OpenBoxes();
    HurryBoxes();
    ClaimGoals();
    // Each place is watched until WatchAd refuses. That needs the row to become ineligible after
    // some views, which UpdateRelatedData in WatchAdInNeed has to bring about; otherwise the loop
    // would not end.
    if (Quizora::User->Level >= SettingsStore::GetInt(Model::Settings::AD_MIN_LEVEL))
        for (auto const* store : {"lobby", "mini_store"})
            while (WatchAd(store)) RewardedAdFacade::GrantAdSoftCurrency("store");
    UpgradeWithinMeans();
}

// Now and then the golden one, too.
void RegularPlayer::TurnWheels() {
    constexpr int oneRoundIn = 60;
    // The wheels are scheduled and their spins refreshed before the loop below reads them.
    Model::HighlightedSpinnerScheduler::Schedule();
    Model::PlayerHighlightedSpinnerStore::RefreshNumberOfSpinsIfTimerRefreshed();
    Model::HighlightedSpinnerFlow flow(*Quizora::User);
    // The winnings come through this event and not as a result of the spin. The flow lives only as
    // long as this method, and the handler with it.
    flow.SpinnerGaveRewardEvent.AddForGood([this](auto const&, GrantedRewards const& granted) { Unpack(granted); });
    using namespace Model::HighlightedSpinnerTicketInspector;
    for (auto const& wheel : Model::PlayerHighlightedSpinnerStore::AllPlayerHighlightedSpinners()) {
        if (CanGrantFreeSpinTicket(wheel)) flow.TryFreeSpin(wheel, random);
        // The draw is made only where a paid ticket is possible at all, and lets one chance in
        // sixty through.
        if (!CanPurchasePayToSpinTicket(wheel) || random.Next(oneRoundIn) != 0) continue;
        auto const ticket = wheel.TicketSource->PayToSpin();
        // The reserve is checked before the purchase, and the wheel turns only when the ticket has
        // really been bought.
        if (CanSpareGems(ticket->GetInputQuantity()) && PurchaseGrants::BuyWithCurrency({.Purchase = ticket}))
            flow.TryPayToSpin(wheel, random);
    }
}

// The free one, and now and then another.
void RegularPlayer::TakeDeals() {
    constexpr int oneRoundIn = 120;
    Model::HighlightedPurchaseScheduler::Schedule();
    auto const deals = Model::PlayerHighlightedPurchaseStore::LastRecordedCurrentlyHighlightedPurchases();
    int index = 0;
    for (auto const& deal : deals.HighlightedPurchases()) {
        // Counts the deals that are skipped, too, because the purchase names its place among all
        // of them: when the first two are passed over, the third still goes in as 2.
        int const place = index++;
        auto const offer = deal->PurchaseModel();
        if (deals.IsPurchased(*deal) || offer->InputItem != ItemStore::HARD_CURRENCY) continue;
        // A free deal has to be told apart, since CanSpareGems would ask for the reserve of 30
        // gems even at a price of 0.
        bool const free = offer->GetInputQuantity() == 0;
        if (!free && (random.Next(oneRoundIn) != 0 || !CanSpareGems(offer->GetInputQuantity()))) continue;
        if (auto const taken = PurchaseGrants::BuyWithCurrency({.Purchase = offer, .HighlightedPurchaseIndex = place}))
            Unpack(taken->GrantedRewards);
    }
}

// He likes to be seen in something new.
void RegularPlayer::BuyStyle() {
    constexpr int oneVisitIn = 30;
    if (random.Next(oneVisitIn) != 0) return;
    // Finds a single item, so a visit brings one new thing at most. The reserve is part of the
    // search, so something too dear does not hide something he can have.
    auto wanted = EquippableItemStore::Find([&](auto const& item) {
        return !item.IsOwned() && item.IsPurchasable() && item.PurchaseType == ItemStore::HARD_CURRENCY &&
               CanSpareGems(item.PurchaseCost);
    });
    if (wanted) CosmeticItemHelper::MakePurchase(*wanted);
}

// Now and then, one capsule at any bet: of an event's machine while there is one, else of the stage's he is on.
void RegularPlayer::TurnCapsuleMachine() {
    constexpr int oneVisitIn = 5;
    if (random.Next(oneVisitIn) != 0) return;
    // Without an event the code below turns to the stage's machine, and so it always does for the
    // aloof one.
    auto const event = kind == Kind::Aloof
                           ? nullptr
                           : EventService::GetActiveDynamicEventOfType(Model::DynamicEvent::Types::Vedodovur);
    auto const stage = StageUnlockHelper::GetUserLastUnlockedStage();
    // The level matters only for the stage's machine. That of an event is open to him at any
    // level.
    if (!event && Quizora::User->Level < stage->StageVedodovurMachine()->UnlockLevel) return;
    using namespace VedodovurMachinePullerFactory;
    auto const machine =
        event ? GetEventVedodovurMachinePullerForGameplay(event->Row().VedodovurEventMachineReference, event)
              : GetStageVedodovurMachinePullerForGameplay(*stage);
    auto const bets = machine->GetBetList().Bets;
    // A machine without bets is asked with none. The same choice then serves for the cost, the
    // pull and the last prize, so that all three agree.
    auto const bet = bets.empty() ? std::nullopt : std::optional(bets[random.Next(static_cast<int>(bets.size()))]);
    if (!machine->HasItemsLeftInMachine() || !CanSpareGems(machine->CostForNextPull(bet).Amount)) return;
    if (auto const pull = machine->PullItem(*Quizora::User, RewardScaler::GetDefaultCurrencyScalingIndex(), bet))
        Unpack(pull->GrantedRewards);
    // Asked for after every attempt, since the capsule just drawn may have been the last. Without
    // such a prize nothing is unpacked.
    if (auto const last = machine->ClaimMachineCompleteReward(*Quizora::User, bet)) Unpack(*last);
}

// Tiles are bargains: as many as he can spare the gems for.
void RegularPlayer::UncoverRiddles() {
    std::vector<GrantedRewards> prizes;
    // Buy returns no more than yes or no, so the prizes of the tiles are caught here. They are
    // kept aside and unpacked when the buying is over.
    listener->Listen(EventKeys::SetLtoTileBought, [&](BoughtSetLtoTile const& tile) { prizes.push_back(tile.Reward); });
    // The set and its progress are read anew each time round, as every tile that is bought changes
    // them.
    while (auto const set = SetLtoStore::GetActive()) {
        Model::SetLtoProgressTracker const tracker(set);
        if (tracker.IsComplete()) break;
        int const puzzle = tracker.FirstIncompleteOrLastCompletePuzzleIndex();
        // The number of uncovered tiles is also the index of the next one: with 3 uncovered, index
        // 3 is the fourth. For a full puzzle at would throw, so a complete set has to leave the
        // loop before.
        auto const next = static_cast<std::size_t>(tracker.GetProgressCompletedInPuzzle(puzzle));
        auto const& tile = tracker.GetPlayerOffers(puzzle).at(next).Offer()->Choices.front();
        if (!Buy(tile.PurchaseReference, "lto")) break;
    }
    // The handler refers to the local list, so it must be gone before this method returns.
    listener->RemoveListenersForAllEvents();
    for (auto const& prize : prizes) Unpack(prize);
}

// Of a step-up offer, as far as it goes without money.
void RegularPlayer::TakeFreeSteps() {
    Model::StepUpOfferScheduler::Schedule();
    // Asks for the run again after each claim, because the claim may have finished it. Empty
    // rewards mean that nothing more is to be had for free.
    while (auto const run = Model::PlayerStepUpOfferStore::FirstActive()) {
        auto const rewards = Model::StepUpOfferSteps::ClaimFreeStep(*run->StepUpOffer);
        if (rewards.empty()) return;
        for (auto const& granted : rewards) Unpack(granted);
    }
}

// And as long as he cares to pay for the next one.
void RegularPlayer::TakePaidSteps() {
    // Pays for one step and then takes the free ones behind it, so that the next step is again one
    // with a price. The free ones at the very beginning have to be taken before, as Collect does
    // in Arrive.
    while (auto const run = Model::PlayerStepUpOfferStore::FirstActive()) {
        auto const step = run->NextStep();
        // A run without a next step and a step without a purchase both end as null here, and
        // either one stops him.
        auto const price = step ? run->PurchaseFor(*step) : nullptr;
        if (!price || !Buy(price->Reference, "step_up_offer.modal")) return;
        TakeFreeSteps();
    }
}

void RegularPlayer::TakePiggyGift() {
    Model::PiggyBankScheduler::Update();
    // The gift is granted by this handler while the call below runs, so it has to listen before
    // that call and is removed right after it.
    listener->Listen(EventKeys::ShowPiggyBankPreWarmerModal,
                     [](auto const& gift) { PiggyBankPreWarmerScheduler::GrantOnce(gift.Reward); });
    PiggyBankPreWarmerScheduler::ShowPreWarmerIfQualified({});
    listener->RemoveListenersForAllEvents();
}

// With the gift of the popup that greets him these days.
void RegularPlayer::OpenMail() {
    // Read once and then shared by all players of the process.
    static PopupPlan const popups = PopupPlan::Shipped();
    auto const popup = popups.At(QzoSystemTime::Now());
    // Who installed the game on the 1st gets the gift from the 8th on.
    if (popup && Quizora::User->DaysSinceInstall() >= 7) InboxPopupGift::Grant(popup->Shown.Action, popup->Id);
    for (auto const& letter : MailboxMessageStore::AllValid()) Unpack(letter->Open(*Quizora::User));
}

// Who was moved down stays for some gems, if he can spare them.
void RegularPlayer::TakeLeaguePrize() {
    auto const season = LeaguesHelper::PendingSeasonResult();
    // During a purchase the season stays pending, and its prize must not be granted here while the
    // answer may still change it.
    if (!season || buyingLeagueBack) return;
    // A purchase that was noted earlier is taken up again without another look at the gems. Any
    // other has to be allowed and within his means.
    if (LeaguesSaverHelper::IsBeingBought(*season) ||
        (LeaguesSaverHelper::EligibleToShowLeagueSaver(season) &&
         CanSpareGems(LeaguesSaverHelper::GetSaverCost(*season->PrevTier()).Amount)))
        return BuyLeagueBack(season);
    // Reached only by those who don't buy their league back. For the others the callback in
    // BuyLeagueBack grants the prize.
    LeaguesHelper::GrantRewards(*season);
    Unpack(season->GrantedRewards);
}

// The prize waits for the server's answer.
void RegularPlayer::BuyLeagueBack(std::shared_ptr<LeagueSeasonRolloverData> const& season) {
    // May run long after this method has returned, so it holds the season by a shared pointer of
    // its own.
    auto const settle = [this, season](bool restored) {
        buyingLeagueBack = false;
        auto const saved =
            restored ? LeaguesSaverHelper::PayForSavedTier(*Quizora::User, *season, std::nullopt) : nullptr;
        // Only a payment that went through ends here. When the league was not restored, or the
        // payment failed, the purchase is forgotten and he gets the plain prize of the season, so
        // that he does not go without.
        if (saved) return Unpack(saved->GrantedRewards);
        LeaguesSaverHelper::ForgetPurchase();
        LeaguesHelper::GrantRewards(*season);
        Unpack(season->GrantedRewards);
    };
    // Set before the request goes out. Should the answer come within the call itself, settle has
    // already cleared the flag, and setting it afterwards would block his gems for the rest of the
    // visit.
    buyingLeagueBack = LeaguesSaverHelper::NotePurchase(*season);
    LeaguesHelper::RestorePreviousHigherTier(WhileAlive(listener.Get(), [settle] { settle(true); }),
                                             WhileAlive(listener.Get(), [settle] { settle(false); }));
}

// Matches.

bool RegularPlayer::PlayNext() {
    // False means that he can pay for no stage and has found no coins either, so the visit has no
    // further match.
    if (!StageToPlay() && !FindCoins()) return false;
    auto const mode = NextMatch();
    if (!mode) throw std::runtime_error("No match could be made");
    // Noted before the match, since WatchAdsAfterMatch tells by it whether a level was gained.
    int const levelBefore = Quizora::User->Level;
    boughtLifeThisMatch = false;
    // Has to happen before the first question is asked, because a chosen subject loads the
    // questions anew.
    ChooseSubject(*mode);
    auto const targets =
        mode->Stage()->IsTargetBlasterStage() ? mode->ApplicableEvents().front()->AsDynamicEvent() : nullptr;
    // Read before the match, whose result may move the tier. KeepTarget needs the one that was
    // played.
    int const tier = targets ? TargetBlasterHelper::GetCurrentTierIndex(*targets, true) : 0;
    auto const results = PlayThrough(mode);
    if (targets) KeepTarget(*results, *targets, tier);
    KeepStreak(*mode);
    TradeUpBox(*results);
    WatchAdsAfterMatch(*results, *mode, levelBefore);
    TakeOffers({Place::EnterResults});
    if (results->Lost()) TakeOffers({Place::AfterLoseGameEnterLobby});
    // Keeps the finished match, so that NextMatch can offer to play it again.
    replay.emplace(mode);
    return true;
}

// What the dialog offers to a player who is out of coins: an ad, and the store.
bool RegularPlayer::FindCoins() {
    while (!StageToPlay()) {
        // WatchAdInNeed does not ask for his habit, so even a player who shuns ads watches one
        // here. The pack is bought without CanSpareGems, because this is the need that the reserve
        // is kept for.
        if (WatchAdInNeed("lobby"))
            RewardedAdFacade::GrantAdSoftCurrency("pop-up");
        else if (auto const pack = PurchaseStore::Get("coins_1");
                 !Quizora::User->CanAfford(pack->InputItem, pack->GetInputQuantity()) ||
                 !PurchaseGrants::BuyWithCurrency({.Purchase = pack, .LoggingLocation = "store"}))
            return false;
    }
    // Counts once for each rescue, however many ads it took, and not when no coins were found.
    ++timesBroke;
    return true;
}

std::shared_ptr<Game::IMode> RegularPlayer::NextMatch() {
    // The choices go from the rarest to the plainest: a themed room, an open room, a target stage,
    // and at last the stage he can pay for anyway.
    if (auto const themed = kind == Kind::Aloof ? nullptr : ThemedMatch()) return themed;
    auto stage = OpenRoom();
    if (!stage && kind != Kind::Aloof) stage = TargetStage();
    // Bets in gems belong to the plain stage only. A room or a target stage is played without one.
    auto const bet = stage ? nullptr : ChooseBet(*StageToPlay());
    if (!stage) stage = StageToPlay();
    // A rematch needs the very stage that was just chosen. The bet is set anew before Prepare, so
    // that the one of the last match is not carried over.
    if (replay && replay->FinishedMode().Stage()->Reference == stage->Reference && replay->CanPlayAgain()) {
        replay->HardCurrencyBet = bet;
        if (replay->Prepare({})) return Quizora::Instance().GameParameters()->Mode;
    }
    // Whoever gets here with a finished match plays elsewhere or could not prepare the rematch, so
    // it is given up before a new mode is made.
    if (replay) replay->Decline();
    ReplayDiscountDiscounter::ResetPlayerDataForFirstReplay();
    return Game::ModeFactory::Get(*Quizora::User, {.Stage = stage, .Source = "lobby", .HardCurrencyBet = bet},
                                  PlayerStats::GetUserInstance()->GameCount);
}

// Gives the first unlocked room whose entry he could pay matchesInReserve times over, or null,
// which sends NextMatch on to the other stages.
StageStore::Row RegularPlayer::OpenRoom() const {
    for (auto const& room : Model::PlayerLockedStageStore::Instance().All())
        if (room.IsUnlocked() &&
            Quizora::User->CanAfford(room.CostToPlay.ItemReference, matchesInReserve * room.CostToPlay.Amount))
            return room.LockedStage->LockedRoom();
    return nullptr;
}

// One match in three, while the event runs.
StageStore::Row RegularPlayer::TargetStage() {
    constexpr int oneMatchIn = 3;
    auto const event = EventService::GetActiveDynamicEventOfType(Model::DynamicEvent::Types::TargetBlaster);
    auto const stage = event ? event->HighestUnlockedAffectedStage(Quizora::User->Level) : nullptr;
    // Widened to 64 bits, as the cost of a high stage times the reserve might not fit an int.
    bool const affordable = stage && Quizora::User->CanAfford(stage->BaseCost.ItemReference,
                                                              std::int64_t{matchesInReserve} * stage->BaseCost.Amount);
    // The draw comes last, so chance is used up only when the stage is a real choice.
    return affordable && random.Next(oneMatchIn) == 0 ? stage : nullptr;
}

// After a miss he stays where he was, if that costs little.
void RegularPlayer::KeepTarget(ResultsData const& results, LiveDynamicEvent const& event, int tierPlayed) {
    Unpack(results.AuxillaryGrantedRewardsNotYetAnimated);
    // Carries the tier from before the match, which PlayNext has noted, and not the present one.
    TargetBlasterHelper::ResultsData outcome{.OldTierIndex = tierPlayed, .Won = results.Won()};
    // This method does not ask whether he missed. The outcome says so, and SaveStreakProgress gets
    // it along.
    if (CanSpareGems(static_cast<int>(TargetBlasterHelper::GetSaveCost(event, tierPlayed))))
        TargetBlasterHelper::SaveStreakProgress(outcome, event, *Quizora::User, *results.Stage);
}

// What he has won so far is worth some gems.
void RegularPlayer::KeepStreak(Game::IMode const& mode) {
    // Streaks exist only in modes of this base. Any other mode gives null here and is passed over.
    auto const* const versus = dynamic_cast<Game::BasePvPMode const*>(&mode);
    auto const streak = versus ? versus->Streak : nullptr;
    if (streak && streak->CanRevertStreak() && CanSpareGems(streak->HardCurrencyCostToSaveStreak()))
        streak->SaveStreak(*Quizora::User, mode.Stage()->Reference, "");
}

// As the results offer it; he takes one offer in ten.
void RegularPlayer::TradeUpBox(ResultsData const& results) {
    constexpr int oneBoxIn = 10;
    // The draw is made only when a box was won, and lets one in ten through.
    if (!results.PlayerRewards.ContainsGiftBox() || random.Next(oneBoxIn) != 0) return;
    auto const won = GiftBoxStore::Get(results.PlayerRewards.GiftBoxReference);
    // A box that has no better one above it cannot be traded up, whatever he owns.
    if (!won || !won->UpgradeResult() || !CanSpareGems(won->UpgradeCost)) return;
    // Besides the box itself the upgrade needs the slot that it went into, which is found by its
    // JustRewarded mark.
    Unpack(GiftBoxGrants::Upgrade(*Quizora::User,
                                  {.AwardedGiftbox = won->Reference,
                                   .AffectedGiftboxCell = ListExtensions::Find(
                                       GiftBoxCellStore::All(), [](auto const& cell) { return cell->JustRewarded; }),
                                   .StageRef = results.Stage->Reference,
                                   .CollectionEvents = results.AffectingCollectionEvents,
                                   .MatchId = QuizoraLogger::MatchId(),
                                   .Location = "results",
                                   .Bet = results.Bet}));
}

// Before one match in twenty he picks the subject of the first questions.
void RegularPlayer::ChooseSubject(Game::IMode& mode) {
    constexpr int oneMatchIn = 20;
    auto const* const logic = mode.PickACategoryLogic();
    // Null stands for a mode that offers no choice of subject.
    if (!logic || !logic->EligibleForPickACategory() || random.Next(oneMatchIn) != 0) return;
    auto const offered = logic->RollInitialCategories();
    auto const& choice = offered.RolledCategories.front();
    // The charge stands last, so that nothing is taken for a choice he cannot spare the gems for.
    // A free one skips the reserve but is charged like the others, and the questions are loaded
    // only when that has worked.
    if ((choice.IsFree() || CanSpareGems(choice.Cost->Amount)) && logic->ChargeUserToChooseCategory(choice))
        mode.LoadQuestions(CategorySelection{choice.Subject, offered.NumQuestionsAffected});
}

// While a themed room is open, half of his matches, at any bet that leaves him a reserve.
std::shared_ptr<Game::IMode> RegularPlayer::ThemedMatch() {
    auto const room = ListExtensions::Find(StageStore::GetActiveEventStages(),
                                           [](auto const& stage) { return stage->IsThemedEventStage(); });
    if (!room || random.Next(2) == 0) return nullptr;
    auto const highest = StageUnlockHelper::GetUserLastUnlockedStage();
    // Next leaves out its bound, so the + 1 lets the highest bet be drawn, too.
    auto const bet = std::make_shared<Game::ThemedStageBet>(random.Next(Game::ThemedStageBet::MaxIndex + 1), *highest);
    int const price = bet->GetCost(*room).TotalCost.Amount(ItemStore::SOFT_CURRENCY);
    // Null is no failure here: NextMatch then goes on to the other stages.
    if (!Quizora::User->CanAfford(ItemStore::SOFT_CURRENCY, matchesInReserve * price)) return nullptr;
    return Game::ModeFactory::Get(*Quizora::User, {.Stage = room, .Source = "lobby", .ThemedBet = bet},
                                  PlayerStats::GetUserInstance()->GameCount);
}

// Now and then, any of those that he can spare the gems for.
std::shared_ptr<HardCurrencyBet const> RegularPlayer::ChooseBet(Model::Stage const& stage) {
    constexpr int oneMatchIn = 10;
    if (random.Next(oneMatchIn) != 0) return nullptr;
    auto bets = HardCurrencyBetLogic::Factory::ConstructForCampaignMode().GetAvailableBetsForStage(stage).Bets;
    // The list is thinned before the draw, so a dear bet does not make him go without while a
    // cheaper one is in reach.
    std::erase_if(bets, [&](auto const& bet) { return !CanSpareGems(bet->HardCurrencyCost); });
    return bets.empty() ? nullptr : bets[random.Next(static_cast<int>(bets.size()))];
}

// There are few of these a day, so he keeps the one for coins for a match that paid well.
void RegularPlayer::WatchAdsAfterMatch(ResultsData& results, Game::IMode const& mode, int levelBefore) {
    // Has to come first, since the reward that is compared below is worked out here.
    results.CalculateBaseAndBonusCurrencyAndXP();
    ResultsAdBonus bonus(results, mode);
    // Whether a bonus is on offer is asked again each time, as the ad before may have used it up.
    // That question stands before WatchAd, so no ad is counted for nothing.
    auto const take = [&](char const* placement) {
        if (ResultsAdBonus::OnOffer() && WatchAd(placement)) bonus.OnAdViewed(placement);
    };
    // Paid well means more than the entry cost: with an entry of 1000, a reward of 1500 is worth
    // the ad and one of 1000 is not.
    if (results.BaseSoftCurrencyReward > mode.EntryPrice().Amount(ItemStore::SOFT_CURRENCY))
        take(ResultsAdBonus::COINS);
    // Without points for any event it is always the experience. With some, the draw decides evenly
    // between the two.
    if (results.Won())
        take(results.EventsWithPoints().empty() || random.Next(2) ? ResultsAdBonus::XP : ResultsAdBonus::EVENT_POINTS);
    // Does not go through take, so it does not depend on whether the other bonuses are still on
    // offer.
    if (WatchAd(ResultsAdBonus::REPLACE_INTERSTITIAL)) bonus.OnAdViewed(ResultsAdBonus::REPLACE_INTERSTITIAL);

    // Compared only after the bonuses, so that a level reached through their experience counts as
    // well.
    if (Quizora::User->Level == levelBefore || !WatchAd("level_up")) return;
    TransactionData reason("ads_reward_receive", "level_up");
    Quizora::User->UnsafeGrant(ItemStore::HARD_CURRENCY, &reason,
                               SettingsStore::GetInt(Model::Settings::LEVEL_UP_REWARD_HARD_CURRENCY), true);
}

// Who doesn't know uses what he owns, the surest help first. Without any he takes the money, or else guesses.
void RegularPlayer::FaceQuestion(Game::Match& match) {
    std::optional<int> answer;
    // Each round tries his own knowledge, an expert and the crowd, in this order. Swapping the
    // question starts a new round, and the loop ends with an answer or when no swap can be used.
    do {
        if (Knows(match)) answer = match.Question().CorrectAnswerIndex();
        if (!answer) answer = AskExpert(match);
        // The empty outcome in the first case keeps the crowd unused when there is already an
        // answer.
        if (auto const crowd = answer ? std::nullopt : UseIfOwned(match, ItemStore::POWERUP_AUDIENCE))
            answer = ListExtensions::MaxElementIdx(crowd->CrowdShares);
    } while (!answer && UseIfOwned(match, ItemStore::POWERUP_QUESTION_SWAP));

    if (!answer || !match.Answer(*answer)) {
        // Walking away may be refused, and then he has to go on and guess.
        if (MissCostsMoney(match) && match.WalkAway()) return;
        // The outcome is ignored: with or without this help the guess follows.
        UseIfOwned(match, ItemStore::POWERUP_FIFTY_FIFTY);
        Guess(match);
    }
    while (TakeExtraLife(match)) Guess(match);
}

// The rested expert who knows the subject best. None unless that one names the answer.
std::optional<int> RegularPlayer::AskExpert(Game::Match& match) {
    auto experts = PlayerExpertStore::All();
    std::erase_if(experts, [](auto const& expert) { return !expert->CanUse(); });
    // Also guards the search below, which must not run on an empty list.
    if (experts.empty() || !Owns(ItemStore::POWERUP_EXPERT_ITEM)) return std::nullopt;
    auto const subject = match.Question().Question.Subject();
    auto const best =
        std::ranges::max(experts, {}, [&](auto const& expert) { return expert->GetSubjectStat(subject); });
    // The response is made before it is used, and the match gets this very one, so that he acts on
    // the same words that the match has recorded.
    auto const response = Game::PowerUps::GetExpertResponse(best, match.Question(), match.TotalQuestions());
    auto const outcome = match.UseExpert(response);
    // By now the expert has been asked, so one who does not name the answer has been used all the
    // same. FaceQuestion goes on with the crowd.
    if (!outcome || response.Type != Game::PowerUps::ExpertResponseType::CORRECT) return std::nullopt;
    return outcome->ExpertAnswers.front();
}

// He buys one a match at most, and only with the top in sight.
bool RegularPlayer::TakeExtraLife(Game::Match& match) {
    constexpr int rungsInSight = 3;
    auto const life = PowerUpStore::Get(ItemStore::POWERUP_EXTRA_LIFE);
    if (!match.MayUse(*life)) return false;
    // A life that is free or already his skips the three tests below, which are about the price
    // only.
    bool const free = match.Lifelines().Free;
    if (!free && !Owns(life->Reference)) {
        // In a match of 15 questions an index of 11 is too early and 12 is near enough.
        if (match.Question().Index < match.TotalQuestions() - rungsInSight) return false;
        if (!CanSpareGems(match.Tracker().CalcInGameCostForPowerup(*life))) return false;
        // Stands last, so that the flag is set only by a life that passed the other tests.
        // PlayNext clears it before each match.
        if (std::exchange(boughtLifeThisMatch, true)) return false;
    }
    return match.UsePowerUp({.Powerup = life, .Free = free}).has_value();
}

// The lobby.

void RegularPlayer::OpenBoxes() {
    auto& user = *Quizora::User;
    std::vector<GrantedRewards> opened;
    // The contents of the boxes come through this event. They are gathered and unpacked only after
    // the listener has been removed, since the handler refers to a local list.
    listener->Listen(EventKeys::GiftBoxCollectRewards,
                     [&](BoxOpenViewData const& box) { opened.push_back(box.GrantedRewards); });
    Unpack(Model::MoneyPot::ClaimNext(user, "lobby"));
    TendBoxes();
    Model::GiftBoxGrind::CollectGiftBoxIfPossible(user);
    // Comes after the collecting, so that a finished round makes way for the next one in the same
    // visit.
    if (!Model::GiftBoxGrind::InCooldownForNextGrind()) Model::GiftBoxGrind::BeginGrindIfNecessary();
    listener->RemoveListenersForAllEvents();
    for (auto const& box : opened) Unpack(box);
}

// With all slots full the next box would be lost. An ad or a few gems are worth it when they end the wait.
void RegularPlayer::HurryBoxes() {
    auto const cell = GiftBoxCellStore::Active();
    // While a slot is free, waiting costs nothing, and so neither an ad nor gems are spent.
    if (!cell || GiftBoxCellStore::AnyFreeCells()) return;
    TimeSpan const skipped =
        std::chrono::minutes(SettingsStore::GetInt(Model::Settings::REWARDED_AD_GIFT_BOX_TIME_MINUTES));
    // The ad has to cover all that remains: if it skips 30 minutes, a box with 25 left is worth it
    // and one with 40 is not. The gems are weighed only when the ad was not worth it or could not
    // be watched.
    if (cell->RemainingTime().AfterDiscount <= skipped && WatchAd("gift_box_time"))
        cell->SpeedUpBoxFromAd(skipped);
    else if (cell->CompleteCost() <= fewGems && CanSpareGems(cell->CompleteCost()))
        cell->QuickComplete(*Quizora::User, "lobby");
    // Collect has already been through the boxes, so another round is needed for the one that was
    // just finished.
    OpenBoxes();
}

// What the opening of boxes does on screen: the last may offer one more card.
void RegularPlayer::Unpack(std::optional<GrantedRewards> const& rewards) {
    // Takes nothing at all as well as rewards without a box, so callers can pass on whatever a
    // claim returned.
    if (!rewards || rewards->GiftBoxRewards.empty()) return;
    // Looks at the first box and the last of its contents only. The rewards themselves are not
    // granted here, just the additional card.
    auto const& [box, contents] = *rewards->GiftBoxRewards.begin();
    auto const& cards = contents.back().PotentialExtraGiftBoxCards;
    // The roll comes before the ad, so no ad is counted when no card is offered.
    if (!cards.empty() && GiftboxExtraAdCardHelper::RollForExtraCard(GiftBoxStore::Get(box).get()) &&
        WatchAd(GiftboxExtraAdCardHelper::AD_PLACEMENT))
        GiftboxExtraAdCardHelper::GrantBonusCard(cards.front());
}

// The schedulers are updated before the goals are read. The goal above the others is claimed after
// them, so that one completed by these claims can be paid in the same round.
void RegularPlayer::ClaimGoals() {
    auto& user = *Quizora::User;
    Model::GoalPlacementSchedulerStore::Update(Model::GoalPlacementSchedulerStore::All());
    for (auto const& goal : PlayerGoalStore::AllActive())
        if (goal->CanClaimReward()) Unpack(Utilities::PlayerGoalHelper::ClaimGoal(*goal, user));
    Unpack(PlayerMetaGoalHelper::ClaimActiveMetaGoal(user));
    for (auto const& achievement : AchievementStore::AllEnabledAndVisible())
        if (PlayerAchievementStore::IsClaimable(achievement->Reference))
            Unpack(PlayerAchievementHelper::ClaimAndGrantNextClaimableRewards(achievement->Reference));
}

// The goal of watching an ad is met before the rewards are claimed, so that it is paid at once and
// counts for the card.
void RegularPlayer::ClaimBingo() {
    BingoGoalEventProgressHandler::CreateNewProgressIfNeeded();
    auto const ads = PlayerBingoGoalEventGoalProgressStore::GetBingoEventGoalProgressByType(
        Model::BingoGoals::BingoGoalTypes::WatchAd);
    // Without such a goal, or with one already claimed, no ad is watched.
    if (ads && !ads->IsGoalClaimed && WatchAd("bingo_goals"))
        PlayerBingoGoalEventGoalProgressUpdater::UpdateWatchAdGoal();
    auto const claimed = BingoRewardFlow::ClaimRewards(*Quizora::User);
    for (auto const& goal : claimed.Goals) Unpack(goal);
    Unpack(claimed.Card);
}

// While packs of coins bring dice, he treats himself to the smallest now and then.
void RegularPlayer::RollDice() {
    constexpr int oneRoundIn = 5;
    auto& user = *Quizora::User;
    DiceEventScheduler::Schedule(user);
    auto const pack = PurchaseStore::Get("coins_1");
    // Bought before the dice are rolled, so that those from the pack are rolled in the same round.
    // One round in five, and only while the pack brings any.
    if (DiceOfPurchases::CountFor(*pack) > 0 && CanSpareGems(pack->GetInputQuantity()) && random.Next(oneRoundIn) == 0)
        PurchaseGrants::BuyWithCurrency({.Purchase = pack, .LoggingLocation = "store"});
    for (auto const& [points, prize] : DiceConsumer::ConsumeAllUserDice(user).GrantedRewards) Unpack(prize);
}

// As the lobby begins them, and as their pages pay.
void RegularPlayer::ClaimDynamicEvents() {
    // Progress that is missing has to be made before the claims below can find anything to pay.
    GiftboxStreakEvents::InitializeMissingProgress();
    EarlyEngagementEvents::CreateNewProgressIfNeeded();
    GemBashEvents::UpdateEventTracking();
    ClaimBingo();
    RollDice();
    // Each helper gets every running event, whatever its type, and what it returns is all that is
    // unpacked.
    for (auto const& event : EventService::GetActiveDynamicEvents()) {
        for (auto const& [tier, prizes] : EarlyEngagementEvents::GrantTierRewards(*event, *Quizora::User))
            Unpack(prizes);
        Unpack(GemBashEvents::GrantAllReached(*event, *Quizora::User));
    }
    TakeDuel();
    TakeTugOfWarPrize();
}

// Which the page offers after some matches.
void RegularPlayer::WatchAdForPoints(LiveCollectionEvent& event, int points) {
    auto const placement = event.AdPlacement();
    // These tests stand before WatchAd, which counts the ad and updates its placement as soon as
    // it is called.
    if (!placement || event.AreAllRewardsClaimed() || !event.HasMetRewardedAdRequirements()) return;
    if (!WatchAd(placement->Reference)) return;
    auto reason = QuizoraLogger::CollectionEventAdWatched(event, points);
    Quizora::User->UnsafeGrant(event.CollectionPointReference(), &reason, points, false);
    // Begins the count towards the next offer anew, as this one has been used.
    event.ResetRewardedAdOfferProgress();
}

// He saves for the gems, and then buys the dearest thing he can.
void RegularPlayer::VisitMarket(LiveCollectionEvent const& event) {
    auto const shop = ShopEventHelper::GetInstance(event);
    // The shop stays the same throughout, so this only passes over an event without one. The loop
    // ends when nothing is left that he can pay for, which each purchase brings nearer.
    while (shop) {
        auto items = shop->GetShopItems();
        std::erase_if(items, [](auto const& item) { return item.IsLevelLocked() || item.Stock.SoldOut(); });
        // While gems are on sale, nothing else is looked at, even if he cannot pay for them yet.
        if (auto const gems = ListExtensions::Filter(
                items, [](auto const& item) { return item.Reward.ItemReference == ItemStore::HARD_CURRENCY; });
            !gems.empty())
            items = gems;
        // Has to come after the choice of the gems. The other way round, gems that are still too
        // dear would drop out first, and he would spend his savings on something else.
        std::erase_if(items, [&](auto const& item) { return !shop->CanAfford(item); });
        if (items.empty()) return;
        auto const chosen = ListExtensions::MaxItem(items, &ShopItem::Cost);
        Unpack(shop->MakePurchase(*Quizora::User, chosen, false));
    }
}

// Home first, then off again: the dearest missions that his tickets and experts allow.
void RegularPlayer::SendExperts(std::shared_ptr<LiveCollectionEvent> const& event) {
    auto logic = ExperditionLogicInstance::CreateLogicInstanceForExperditionEvent(event, *Quizora::User);
    if (!logic) return;
    for (auto const& mission : logic->GetMissions()) {
        // A price of 0 is passed over below, and one of up to three gems is paid at once, so that
        // the mission can be claimed in this visit.
        int const price = logic->HardCurrencyCostToSpeedUpMission(mission.PlayerMissionReference);
        if (price > 0 && price <= fewGems && CanSpareGems(price))
            logic->CompleteMissionAndConsumeHardCurrency(mission.PlayerMissionReference, price);
    }
    // Read again, because the missions that were just hurried have changed their state.
    auto missions = logic->GetMissions();
    std::ranges::stable_sort(missions, std::ranges::greater{}, &ExperditionMissionViewData::TicketCost);
    for (auto const& mission : missions)
        if (mission.State == ExperditionMissionViewData::States::Claimable)
            Unpack(logic->ClaimMissionAndGrantRewards(mission.PlayerMissionReference));
    // Comes after all the claims, so that the experts who have returned can be sent off again.
    for (auto const& mission : missions) {
        if (mission.State != ExperditionMissionViewData::States::Ready) continue;
        // Gathered anew for each mission, since the one before may have taken some of them.
        ExperditionLogicInstance::Experts free;
        for (auto const& expert : ExpertStore::All())
            if (logic->ExpertIsAssignable(*expert)) free.push_back(expert);
        auto const experts = ExperditionsMissionAssigner::AssignExperts(*mission.Mission, *mission.Category, free);
        // The assigner's choice may not be enough for the mission or the tickets may be short.
        // Then it is left for another visit.
        if (logic->CanStartMission(mission.PlayerMissionReference, experts))
            logic->StartMissionAndConsumeTickets(mission.PlayerMissionReference, experts, QzoSystemTime::Now());
    }
}

// What every lobby does, also for somebody who never looks at an event: those that ended pay him.
void RegularPlayer::UpdateEvents() {
    EventService::PerformSetupForEvents();
    EventService::CheckContentReadinessForEvents();
    EventService::CheckForEventChanges();
    EventService::CallEventSpecificUpdateLogic();
    // TakeDuel sees only an event that still runs, so a duel whose event is over has to be settled
    // here.
    if (auto const duel = RivalEventHelper::SettleOnceEventIsOver(*Quizora::User)) Unpack(duel->Granted);
    Unpack(EndedEventRewards::Claim(*Quizora::User).Granted);
    DynamicEventSegmentationUpdater::UpdatePlayerDynamicEventSegmentation(EventService::GetActiveDynamicEvents());
    BattlePassScheduler::Schedule();
    SpecialShopEventScheduler::Schedule();
}

// Handles each running event by its type. For those of no special type the points are applied in
// any case, since that happens while the argument for WatchAdForPoints is worked out, and only the
// additional points depend on the ad.
void RegularPlayer::ClaimEvents() {
    for (auto const& event : EventService::GetActiveCollectionEvents())
        if (event->Type() == LiveCollectionEvent::Types::Expert)
            ExpertEventHelper::ApplyPoints(*event, *Quizora::User);
        else if (event->Type() == LiveCollectionEvent::Types::Experdition)
            SendExperts(event);
        else if (event->Type() == LiveCollectionEvent::Types::Shop)
            VisitMarket(*event);
        else
            WatchAdForPoints(*event, event->ApplyPointsForCycle(*Quizora::User).AdRewardAmount);
    if (auto const pass = Model::PlayerBattlePassStore::FirstActive())
        for (auto const& prize : BattlePassRewardFlow::CollectRewards(*pass->BattlePassEvent, *Quizora::User))
            Unpack(prize);
    ClaimDynamicEvents();
}

// The dearest prize that leaves a reserve, and that a visit's matches can win.
void RegularPlayer::TakeDuel() {
    auto const event = EventService::GetActiveDynamicEventOfType(Model::DynamicEvent::Types::Rivals);
    if (!event) return;
    auto& user = *Quizora::User;
    // Pays a finished duel and returns to the choice of a prize, so that the next duel can begin
    // in the same visit. If one is still running, the state is another and the next line ends the
    // method.
    Unpack(RivalEventHelper::GrantRewardIfApplicableAndResetStateToBountySelection(*event, user));
    if (RivalEventHelper::GetState(*event) != RivalEventHelper::State::BountySelect) return;
    int const reserve = matchesInReserve * StageUnlockHelper::GetUserLastUnlockedStage()->BaseCost.Amount;
    auto bounties = RivalEventHelper::GetBounties(*event, user.Level, user.ItemCount(ItemStore::SOFT_CURRENCY));
    constexpr int matchesOfVisit = 3;
    // The reserve comes on top of the cost: with a reserve of 2000 coins, a prize for 5000 needs
    // 7000.
    std::erase_if(bounties, [&](auto const& bounty) {
        return bounty.TargetGames > matchesOfVisit ||
               !user.CanAfford(ItemStore::SOFT_CURRENCY, bounty.Cost.Amount + reserve);
    });
    if (bounties.empty()) return;
    // The last is the dearest as long as GetBounties lists them by rising cost. Another order
    // there would change his choice.
    auto const& chosen = bounties.back();
    RivalEventHelper::UpdateStateToActiveRivalry(
        *event, user, chosen, RivalOpponentDataFactory(event, user.Level, 0).MakeNameless(chosen.TargetGames),
        RivalEventHelper::GeneratePlayerTeamColor());
}

void RegularPlayer::TakeTugOfWarPrize() {
    // Letters of other types, and those without a result, are passed over.
    for (auto const& letter : MailboxMessageStore::AllValid())
        if (letter->MessageType == Model::MailboxMessage::TUG_OF_WAR)
            if (auto const result = TugOfWarRewards::GetRewardData(*letter)) Unpack(result->Grant(*Quizora::User));
}

// The cheapest first, as long as the reserve is left afterwards.
void RegularPlayer::UpgradeWithinMeans() {
    auto& user = *Quizora::User;
    // Twice the matches that are kept back for a duel, so experts get only what is well beyond his
    // needs.
    int const reserve = 2 * matchesInReserve * StageUnlockHelper::GetUserLastUnlockedStage()->BaseCost.Amount;
    auto const price = [](auto const& expert) { return expert->UpgradeCost().Amount(ItemStore::SOFT_CURRENCY); };
    auto experts = PlayerExpertStore::All();
    std::erase_if(experts, [&](auto const& expert) { return !expert->CanUpgrade(user); });
    // The purse is asked again before each one, since every upgrade takes from it. With 10000
    // coins and a reserve of 4000, an upgrade for 3000 leaves 7000, and the next for 4000 would
    // need 8000 and is not made.
    for (auto const& expert : ListExtensions::OrderedBy(experts, price))
        if (user.CanAfford(ItemStore::SOFT_CURRENCY, price(expert) + reserve)) expert->Upgrade(user, "experts");
}

// Each ad counts for the goal that it was watched for, and for the prize of them all.
void RegularPlayer::VisitTheatre() {
    auto const goalsOf = [](char const* placement) {
        return Model::PlayerGoalAssociationLogic(placement).WhereActive();
    };
    // Watches for one goal until it is complete before the next is touched. A refused ad ends only
    // the inner loop, and the next goal asks again.
    for (auto const& goal : goalsOf(Model::GoalPlacement::AD_THEATRE))
        while (!goal->ProgressCompleted() && WatchAd("ad_theatre")) {
            Utilities::PlayerGoalHelper::AddApplyAndLogProgress(goal, 1);
            for (auto const& prize : goalsOf(Model::GoalPlacement::AD_THEATRE_META))
                Utilities::PlayerGoalHelper::AddApplyAndLogProgress(prize, 1);
        }
    // Claims only after all the watching, and reads the goals anew, so that whatever this visit
    // has completed is paid in it.
    for (auto const* placement : {Model::GoalPlacement::AD_THEATRE, Model::GoalPlacement::AD_THEATRE_META})
        for (auto const& goal : goalsOf(placement))
            if (TransactionData reason("ads_reward_receive", "ad_theatre"); goal->CanClaimReward())
                Unpack(goal->ClaimReward(*Quizora::User, reason));
}

// His habit decides before the placement is asked, so a player who shuns ads changes nothing
// there.
bool RegularPlayer::WatchAd(std::string const& placement) { return ads == Ads::All && WatchAdInNeed(placement); }

// Grants nothing: true tells the caller that the ad was seen and the reward is now his to give. A
// placement that is unknown or not eligible returns false and counts no ad.
bool RegularPlayer::WatchAdInNeed(std::string const& placement) {
    auto const row = AdPlacementStore::Get(placement);
    if (!row || !row->IsEligible()) return false;
    RewardedAdFacade::UpdateRelatedData(*row);
    ++adsWatched;
    return true;
}
