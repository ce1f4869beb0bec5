#include "tools/workshop/Showcase.h"

#include "app/Quizora.h"
#include "backend/LocalServer.h"
#include "backend/inbox/PopupPlan.h"
#include "backend/inventory/InventoryService.h"
#include "backend/refdata/LiveRefData.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/texts/StringExtensions.h"
#include "core/time/DeviceClock.h"
#include "data/local/UserDataStore.h"
#include "engine/objects/Scene.h"
#include "events/EventService.h"
#include "events/LiveDynamicEvent.h"
#include "events/battlepass/BattlePassPayloads.h"
#include "events/battlepass/BattlePassPoints.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/capsules/VedodovurMachinePuller.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/collection/screens/CollectionEventCompletedModal.h"
#include "events/criteria/PlayerDynamicCriteriaStore.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/GiftBoxGrants.h"
#include "events/giftboxes/records/FreeGiftBox.h"
#include "events/leagues/LeaguePayloads.h"
#include "events/leagues/LeaguesHelper.h"
#include "events/leagues/screens/LeagueSeasonResultsFlow.h"
#include "events/piggybank/PiggyBankPayloads.h"
#include "events/piggybank/PiggyBankPreWarmerScheduler.h"
#include "events/puzzles/SetLtoProgressTracker.h"
#include "events/rivals/RivalPayloads.h"
#include "events/screens/dialogs/EventEndingSoonModal.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "lobby/popups/screens/InboxPopupMessageController.h"
#include "lobby/rating/screens/RatingPromptModal.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/questions/PlayerChooseQuestionCategories.h"
#include "match/results/ResultsPayloads.h"
#include "match/results/screens/dialogs/RetroactiveLevelUpModal.h"
#include "player/User.h"
#include "player/accounts/AccountLinkConflictResolver.h"
#include "rewards/ItemNames.h"
#include "rewards/RewardPayloads.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "scenes/BaseModals.h"
#include "scenes/accounts/FacebookSignInModal.h"
#include "services/authentication/AuthUserData.h"
#include "services/consent/AdConsent.h"
#include "services/inbox/QuizoraInboxService.h"
#include "services/language/LanguageService.h"
#include "services/language/records/Translation.h"
#include "shop/ads/QzoAdsService.h"
#include "shop/ads/RewardedAdPromptModalData.h"
#include "shop/offers/LTOModalData.h"
#include "shop/offers/OfferManager.h"
#include "shop/purchases/LatePurchases.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/records/Offer.h"
#include "shop/vip/VIPHelper.h"
#include "shop/vip/VIPTargetedMessagingHelper.h"
#include "tools/workshop/Driver.h"
#include "tools/workshop/TestPlatforms.h"

namespace {

BaseModals& LobbyModals() { return *Scenes::FindObject("Lobby")->GetBelow<BaseModals>(); }
auto RunningEvent() { return EventService::GetActiveCollectionEvents().at(0); }

GrantedRewards Granted(std::string const& item, int count) {
    TransactionData data("debug_grant");
    return Quizora::User->UnsafeGrant(item, &data, count, true);
}

void ShowAccountConflict(Driver& game) {
    auto const conflict = std::make_shared<AccountConflictData>();
    conflict->User1 = {.Xp = 600, .SoftCurrency = 1250, .HardCurrency = 20, .Winnings = 4300, .UserId = "own"};
    conflict->User2 = {.Xp = 9000, .SoftCurrency = 48200, .HardCurrency = 310, .Winnings = 573400, .UserId = "other"};
    conflict->User1.LastOnline = conflict->User2.LastOnline =
        Services::Language::LanguageService::ShortDate(game.Options().Start);
    conflict->User1.Complete = conflict->User2.Complete = true;
    conflict->OnChosen = [](std::string const&) {};
    EventManager::Trigger(EventKeys::ShowAccountConflictModal, conflict);
}

LeaguesHelper::LeagueDisplayData Standings(Driver& game) {
    auto const known = [] { return LeaguesHelper::CachedLeagueData() && LeaguesHelper::CachedLeagueData()->League; };
    game.WaitUntil(known, "the standings of the league");
    return *LeaguesHelper::CachedLeagueData();
}

void ShowLeagueClimb(Driver& game) {
    auto standings = Standings(game);
    auto const self = std::ranges::find(standings.Entries, true, &LeaguesHelper::LeagueDisplayDataEntry::IsSelf);
    standings.RankChangeData = {.PrevRank = 24, .NewRank = self->Rank};
    EventManager::Trigger(EventKeys::ShowLeagueRankChangeModal, {standings, false, {}});
}

// Among the scholars, with this place.
void EndSeason(Driver& game, char const* newTier, int rank) {
    auto standings = Standings(game);
    standings.LeagueTier = LeaguesHelper::GetLeagueTierOrDefaultFromReference("scholar");
    standings.PercentPromote = standings.PercentDemote = 20;
    standings.RankChangeData = {.PrevRank = rank, .NewRank = rank};
    auto const result = std::make_shared<LeagueSeasonRolloverData>(standings);
    result->PrevTierReference = "scholar";
    result->NewTierReference = newTier;
    result->TierIndexDelta = result->NewTier()->Index - result->PrevTier()->Index;
    result->PrevEndingRank = rank;
    result->PrevEndingScore = 4800;
    result->PrevTierNumUsersInBucket = 50;
    result->Write();
    LeagueSeasonResultsFlow::Begin(result);
}

// One of each kind, whatever the player has deserved.
void ShowOffers(Driver&) {
    for (auto const& offer : OfferStore::All())
        if (!offer->PlayerOfferExists() && offer->Type != Model::Offer::Types::EventEnd &&
            offer->ShopPlacement() != Model::ShopPlacements::None)
            OfferManager::ProvideRegularOffer(*offer, Model::OfferGroup::Trigger::EnterLobby);
    // Those of a start without network are hidden.
    if (OfferManager::HasActiveOffer())
        EventManager::Trigger(EventKeys::ShowLTOModal, {OfferManager::CurrentlyActiveOffers(), "lobbyIcon"});
}

// Needs a puzzle event. Who buys the next tile completes the first picture.
void LeaveOneTile(Driver&) {
    Model::SetLtoProgressTracker const tracker(SetLtoStore::GetActive());
    auto const tiles = tracker.GetPlayerOffers(0);
    for (auto next = static_cast<std::size_t>(tracker.Progress()); next + 1 < tiles.size(); ++next)
        PurchaseGrants::BuyWithCurrency({.Purchase = tiles[next].Offer()->Choices.front().Purchase()});
}

// Against nobody in particular.
void EndDuel(std::int64_t ownCoins, std::int64_t rivalsCoins) {
    ActiveRivalry duel{.PlayerScore = ownCoins};
    duel.Opponent.Name = "Ada";
    duel.Opponent.Hat = "hat_top";
    duel.Opponent.CurrentScore = rivalsCoins;
    duel.GeneratedBounty.Reward = {ItemStore::SOFT_CURRENCY, 11000};
    EventManager::Trigger(EventKeys::ShowRivalEventRewardsModal, {duel, [] { return GrantedRewards(); }, {}});
}

void ShowAdBreak(Driver& game) {
    auto& ad = QzoAdsService::Instance().InterstitialAd();
    ad.LoadIfNecessary();
    game.WaitUntil([&] { return ad.CanShow(); }, "an ad");
    Quizora::Instance().TransitionToScene(SceneNames::Lobby, TransitionScene::InterstitialAd);
}

void ShowAdPrompt(Driver&) {
    EventManager::Trigger(EventKeys::ShowRewardedAdPromptModal,
                          {.OnAdView = [](auto const&) { Granted(ItemStore::HARD_CURRENCY, 2); },
                           .ItemToRewardReference = ItemStore::HARD_CURRENCY,
                           .ItemToRewardQuantity = 2,
                           .Title = TranslationStore::GetText("rewarded_interstitial_ad.watch_title"),
                           .Description = TranslationStore::Format(
                               "rewarded_interstitial_ad.watch_description",
                               {2, ItemNameHelper::GetItemNameInSentence(*ItemStore::Get("hard_currency"))}),
                           .AdPlacementReference = "level_up"});
}

// On the highest stage; who turns its machine once more empties it.
void LeaveOneCapsule(Driver&) {
    auto const stage = StageUnlockHelper::GetUserLastUnlockedStage();
    auto const machine = VedodovurMachinePullerFactory::GetStageVedodovurMachinePullerForGameplay(*stage);
    while (machine->NumCapsulesRemaining() > 1) {
        Granted(ItemStore::HARD_CURRENCY, 50);
        machine->PullItem(*Quizora::User, 0, {});
    }
}

// Needs the event that runs.
void ReachLastTarget(Driver&) {
    auto const event = EventService::GetActiveDynamicEventOfType(Model::DynamicEvent::Types::TargetBlaster);
    event->Progress()->OverWriteProgressAndApply(static_cast<int>(event->Row().TargetBlasterTiers.size()) - 1);
}

void ShowLegend(Driver&) {
    GrantedRewards last;
    for (auto const& expert : PlayerExpertStore::GetExpertsForStage("stage_01"))
        if (!expert->Legendary && !PlayerExpertStore::Get(expert->Reference)) last = Granted(expert->Reference, 1);
    EventManager::Trigger(EventKeys::ShowPostRewardAnimations, ShowPostRewardAnimationsData{last, [] {}});
}

void ShowStreakBox(Driver&) {
    GrantedRewards box = Granted("basic_super", 1);
    box.GiftBoxStreakBonus = GiftBoxStreakBonusStore::All().at(0);
    EventManager::Trigger(EventKeys::ShowBoxOpenView, {.GrantedRewards = box});
}

void ShowExtraCard(Driver& game) {
    game.Services().Get<LiveRefData>().Set("gift_box", "gold", "bonus_card_chance", 1);
    game.Restart();
    game.ReachLobby();
    GetRewardsResult const drawn{
        Model::ItemsToGrant({{"soft_currency", 1200}, {"powerup_fifty_fifty", 2}, {"expert_mirel_tavisk", 4}}),
        {Model::ItemsToGrant({{"powerup_crowd", 3}})}};
    EventManager::Trigger(
        EventKeys::ShowBoxOpenView,
        {.GrantedRewards = GiftBoxGrants::GrantDrawn(*Quizora::User, "gold", drawn, TransactionData("debug_grant"))});
}

// The shop sells cards of an expert in place of coins.
void SellExpert(Driver& game) {
    game.Services().Get<LiveRefData>().Set("purchase", "coins_3", "output",
                                           Json::Parse(R"([{"item": "expert_mirel_tavisk", "base_amount": 5}])"));
    game.Restart();
    game.ReachLobby();
}

void ShowBoxInSlot(Driver& game) {
    GiftBoxCellStore::All().back()->SetGiftBox("gold", "stage_01", "showcase", nullptr);
    game.Restart();
    game.ReachLobby();
}

void ShowBoxUpgrade(Driver&) {
    EventManager::Trigger(EventKeys::ShowGiftboxUpgradeModal,
                          std::make_shared<GiftboxUpgradeModalData>("bronze", nullptr, "stage_01",
                                                                    CollectionEvents{RunningEvent()}, "showcase"));
}

void ShowLevelsGained(Driver&) {
    int const level = Quizora::User->Level;
    LobbyModals().Show<RetroactiveLevelUpModal>(
        RetroactiveLevelUpModalData{level - 1, level, Granted("hard_currency", 10), [] {}});
}

void ShowFeature(Driver&) {
    EventManager::Trigger(EventKeys::ShowLockedFeatureModal,
                          std::make_shared<LockedFeatureModalData>(FeatureStore::Get(FeatureManager::GOALS)));
}

// What the room waits for; the lobby reveals it when it is next entered.
void EarnRoom(Driver&) {
    Model::PlayerDynamicCriteriaStore::Instance().AddProgress(Model::DynamicCriteria::FulfillmentType::FinishGame, 4);
}

// Needs the season that runs.
Model::PlayerBattlePass SeasonPass() { return Model::PlayerBattlePassStore::FirstActive().value(); }

void ShowSeasonPrompt(EventKey<Model::PlayerBattlePass> key) { EventManager::Trigger(key, SeasonPass()); }

void ReachGoal(Driver&) {
    auto const goal = PlayerGoalStore::AllActive().at(0);
    Utilities::PlayerGoalHelper::SetApplyAndLogProgress(goal, goal->ProgressRequirement);
}

// The next box that brings crowns reaches the day's limit, also with the premium pass.
void LeaveOneCrown(Driver&) {
    auto const pass = SeasonPass();
    int const limit = pass.PointLimits(*Quizora::User)->MaximumPointsEarnableDuringPeriod;
    BattlePassPoints::Add(ItemStore::BATTLE_PASS_POINT, limit - 1, BattlePassPoints::Source::Debug, "showcase");
}

// From now on, and for no other game of this program.
void InstallFacebook(Driver& game) {
    static TestFacebook facebook;
    TestFacebook::TrustedBy(game.Services());
}

// Who has come by the player's link. The reward is with the server, and comes with the next start.
void BringLatePayment(Driver&) {
    LatePurchases::Add({.Purchase = nullptr, .GrantedRewards = Granted("hard_currency", 100)});
    EventManager::Trigger(EventKeys::PurchaseFirstTimeBonusesUpdated);
}

void InviteFriend(Driver& game) {
    game.Services().Get<InventoryService>().Issue(
        AuthUserData::UserId(),
        Json::Object().Set("value", "friend::" + StringExtensions::EncodeToBase64("Ada") + "::").Set("reason", 2));
}

void ShowSeasonSlot(Driver&) {
    EventManager::Trigger(EventKeys::ShowBattlePassExtraBoxSlotPerkModal, {SeasonPass(), "gold", "stage_01"});
}

// Of the tug of war that runs or has just ended.
void EndTugOfWar(int teamRank, int ownRank) {
    auto const event = EventService::GetMostRecentEventWithPointType("cats_vs_dogs_point");
    auto const letter = Model::MailboxMessage::NewTugOfWarResult(event->Reference(), teamRank, event->Name(), ownRank);
    MailboxMessageStore::AddNewMessage(letter);
    letter->Open(*Quizora::User);
}

// One of each kind but the tug of war's; dice are only there while their event runs.
void SendLetters(Driver&) {
    using Letter = Model::MailboxMessage;
    auto const send = MailboxMessageStore::AddNewMessage;
    for (char const* const gift :
         {"vip_product", "premium_win_streak_voucher", "random_lifeline", "random_outfit", "piggy_bank_point", "xp"})
        send(Letter::NewAdminGrantItem(gift, 1, ""));
    send(Letter::NewLeaderboardReward("hard_currency", 40, "leaderboard.week", 2));
    send(Letter::NewFacebookInviteReward("Ada", ""));
    send(Letter::NewFacebookSignInReward());
    send(Letter::NewDiceEventReward(5, "showcase"));
    send(Letter::NewExpertEventLeaderboardReward("", {"soft_currency", 5000}, 7, "", 50, ""));
}

// On the next day that brings one.
void ShowPopup(Driver& game) {
    for (auto const popups = PopupPlan::Shipped(); !popups.At(DeviceClock::UtcNow());) game.MoveClock(24h);
    game.Wait(2);
    game.SetPaused(true); // the server hears since when the player is here
    game.SetPaused(false);
    game.Wait(1);
    Services::Inbox::QuizoraInboxService::Instance().RetrieveInboxMessages();
    game.Wait(1);
    Scenes::Running().Top().GetBelow<InboxPopupMessageController>()->ShowLobbyEnterMessages();
}

void ShowVipMessage(Driver&) {
    VIPHelper::DebugResetEverything();
    VIPTargetedMessagingHelper::ShowTargetedMessageModalForBenefitType(Model::VIPBenefit::Types::MilestoneAtSilverBox,
                                                                       {}, {{ItemStore::SOFT_CURRENCY, 1200}});
}

void GoTo(char const* scene) { Quizora::Instance().TransitionToScene(scene, TransitionScene::Loader); }

std::pair<std::string_view, void (*)(Driver&)> const screens[]{
    {"account-conflict", ShowAccountConflict},
    {"ad-break", ShowAdBreak},
    {"ad-consent", [](Driver&) { EventManager::Trigger(EventKeys::ShowAdConsentPopup, {}); }},
    {"ad-prompt", ShowAdPrompt},
    {"box-in-slot", ShowBoxInSlot},
    {"box-upgrade", ShowBoxUpgrade},
    {"duel-lost", [](Driver&) { EndDuel(9800, 12430); }},
    {"duel-tied", [](Driver&) { EndDuel(9800, 9800); }},
    {"duel-won", [](Driver&) { EndDuel(12430, 9800); }},
    {"event-completed",
     [](Driver&) { EventManager::Trigger(EventKeys::ShowCollectionEventCompletedModal, {.Event = RunningEvent()}); }},
    {"event-ending",
     [](Driver&) {
         LobbyModals().Show<EventEndingSoonModal>(EventEndingSoonModalData{RunningEvent(), [] {}});
     }},
    {"expert-deal", SellExpert},
    {"extra-card", ShowExtraCard},
    {"facebook", [](Driver&) { EventManager::Trigger(EventKeys::ShowFacebookSignInModal, {}); }},
    {"favourites", [](Driver&) { Model::PlayerChooseQuestionCategories::Instance()->Reset(); }},
    {"facebook-kit", InstallFacebook},
    {"feature", ShowFeature},
    {"force-restart", [](Driver&) { GoTo(SceneNames::ForceRestart); }},
    {"force-update", [](Driver&) { GoTo(SceneNames::ForceUpdate); }},
    {"invited-friend", InviteFriend},
    {"last-capsule", LeaveOneCapsule},
    {"last-crown", LeaveOneCrown},
    {"last-target", ReachLastTarget},
    {"late-payment", BringLatePayment},
    {"legend", ShowLegend},
    {"league-climb", ShowLeagueClimb},
    {"league-down", [](Driver& game) { EndSeason(game, "quizzer", 43); }},
    {"league-up", [](Driver& game) { EndSeason(game, "master", 1); }},
    {"level-up",
     [](Driver&) {
         EventManager::Trigger(EventKeys::ShowLevelUpModal, {[] {}, Quizora::User->Level});
     }},
    {"letters", SendLetters},
    {"levels-gained", ShowLevelsGained},
    {"mail",
     [](Driver&) {
         MailboxMessageStore::AddNewMessage(Model::MailboxMessage::NewAdminGrantItem("hard_currency", 25, ""));
     }},
    {"offers", ShowOffers},
    {"piggy-gift",
     [](Driver&) {
         UserDataStore::Set("already_shown_pre_warmer", false);
         PiggyBankPreWarmerScheduler::ShowPreWarmerIfQualified({});
     }},
    {"piggy-burst",
     [](Driver&) {
         EventManager::Trigger(EventKeys::ShowPiggyBankOpenView,
                               {Granted("hard_currency", 214), PiggyBankViewState::Overflowing, {}});
     }},
    {"popup", ShowPopup},
    {"rating", [](Driver&) { LobbyModals().Show<RatingPromptModal>(RatingPromptModal::Data::Get({}, true, [] {})); }},
    {"reached-goal", ReachGoal},
    {"riddle", LeaveOneTile},
    {"room", EarnRoom},
    {"season-limit", [](Driver&) { ShowSeasonPrompt(EventKeys::ShowBattlePassLimitReachedModal); }},
    {"season-perks", [](Driver&) { ShowSeasonPrompt(EventKeys::ShowBattlePassPerksModal); }},
    {"season-points", [](Driver&) { ShowSeasonPrompt(EventKeys::ShowBattlePassExtraPointsModal); }},
    {"season-slot", ShowSeasonSlot},
    {"streak-box", ShowStreakBox},
    {"tug-lost", [](Driver&) { EndTugOfWar(2, 12); }},
    {"tug-won", [](Driver&) { EndTugOfWar(1, 3); }},
    {"vip-message", ShowVipMessage},
};
}

void Showcase::Show(Driver& game, std::string_view name) {
    std::string known;
    for (auto const& [candidate, show] : screens) {
        if (candidate == name) return show(game);
        known += " " + std::string(candidate);
    }
    throw DriveFailure("What can be shown is one of:" + known);
}
