// Ads for a reward, as a player meets them.
#include "core/flow/keys/LobbyKeys.h"
#include "engine/frame/Time.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "lobby/stages/records/Stage.h"
#include "match/ModeFactory.h"
#include "match/Parameters.h"
#include "match/screens/GameController.h"
#include "player/PlayerStats.h"
#include "shop/ads/RewardedAdPromptModalData.h"
#include "tests/shop/ShopJourney.h"

using AdScreenTest = ShopJourney;

TEST_F(AdScreenTest, AnAdPaysOnlyWhenFinishedAndWithinItsCap) {
    Start();
    auto const placement = AdPlacementStore::Get("lobby");
    auto const before = Coins();
    LackCoins();
    game->Tap("ad/button");
    Look("ad");
    // Leaves the ad before its end, which must neither pay nor use up one of the ads allowed.
    game->Back();
    game->Tap("ok");
    EXPECT_EQ(Coins(), before);
    EXPECT_EQ(Model::AdTracker::AdsWatchedDay(*placement), 0);

    for (int watched = 1; watched <= placement->MaxAdsPerPeriod; ++watched) {
        game->Wait(5);
        WatchAd();
        game->Tap("claim");
        AwaitNoDialog();
        // The sum is reckoned from the balance at the start, so every ad must pay exactly once and
        // LackCoins must not change the balance.
        EXPECT_EQ(Coins(),
                  before + watched * Services::AdService::AdFacades::RewardedAdFacade::AdSoftCurrency().Amount());
        LackCoins();
    }
    game->Tap("ad/button");
    game->WaitFor(Language::Translate("rewarded_ad.tooltip.limit_reached"));
    // Just over an hour, so the test holds as long as the placement's period is no longer than
    // that.
    game->MoveClock(61min);
    EXPECT_TRUE(placement->IsEligible());
}

TEST_F(AdScreenTest, ABeginnerWithoutCoinsWatchesAnAdAndPlaysOn) {
    game.emplace(DriverOptions{.Player = "first-day"});
    // The test is about level 1; with any other player it would prove nothing, so it stops here.
    ASSERT_EQ(Quizora::User->Level, 1);
    PlayerItemStore::SetQuantity("soft_currency", 0);
    game->Tap("content/play");
    // Without coins this tap leads to the offer of an ad. The same button starts the match once
    // the reward is claimed.
    game->Tap("lower/play");
    game->Wait(1);
    WatchAd();
    game->Tap("claim");
    AwaitNoDialog();
    game->Tap("lower/play");
    game->WaitFor("Game");
}

TEST_F(AdScreenTest, ThePromptCanBeClaimedAgainAndCountsDeclines) {
    Start();
    std::string heard;
    RewardedAdPromptModalData const offer{.OnAdView = [&](auto const&) { heard += "paid "; },
                                          .OnClose = [&] { heard += "closed "; },
                                          .ItemToRewardReference = "hard_currency",
                                          .ItemToRewardQuantity = 2,
                                          .Title = Language::Translate("rewarded_interstitial_ad.watch_title"),
                                          .AdPlacementReference = "ad_theatre"};
    // The first round ends with the claim button and the second with the back key; the ad was
    // watched in both, so each must pay once and then close. Reusing one offer shows that its
    // callbacks survive being called.
    for (bool const byBackKey : {false, true}) {
        EventManager::Trigger(EventKeys::ShowRewardedAdPromptModal, offer);
        Look("prompt");
        game->Wait(4);
        WatchAd();
        game->Wait(1);
        byBackKey ? game->Back() : game->Tap("claim");
        AwaitNoDialog();
        game->Wait(1);
    }
    EventManager::Trigger(EventKeys::ShowRewardedAdPromptModal, offer);
    game->Tap("close");
    game->Wait(1);
    EXPECT_EQ(heard, "paid closed paid closed closed ");
    // Only the third prompt was closed without an ad. Leaving with the back key after watching is
    // no decline.
    EXPECT_EQ(InterstitialAdOnRewardedAdDeclines::NumberOfRewardedAdDeclines(), 1);
}

TEST_F(AdScreenTest, AnAdWatchedForAGoalCountsForIt) {
    Start({{"ab_test.retention_goals", "1"}});
    ReenterLobby();
    auto const goal = PlayerGoalStore::AllActive().front();
    // Turns an active goal into one for watching ads but keeps its own dates, so it is still
    // running when the ad ends.
    goal->SetNewGoalAndLog(*GoalPlacementStore::DailyGoalPlacement(), *GoalStore::Get("retention.ads"), *Quizora::User,
                           goal->StartDate, goal->ExpirationDate(), *PlayerStats::GetUserInstance());
    EventManager::Trigger(EventKeys::GoToPanel, "Home");
    game->Tap("goals/button");
    game->Tap("goalsTab");
    WatchAd();
    EXPECT_EQ(goal->Progress, 1);
}

TEST_F(AdScreenTest, TheTheatrePaysForWatchedAdsAndRenews) {
    Start();
    ReenterLobby();
    EventManager::Trigger(EventKeys::GoToPanel, "Home");
    game->Tap("theatre/button");
    Look("theatre");
    // The number of ads is left to the data; the loop ends when the reward can be claimed, and the
    // limit of ten keeps a theatre that never pays from running on forever.
    for (int ads = 0; !game->See().Find("claim"); ++ads) {
        ASSERT_LT(ads, 10);
        WatchAd();
        game->Wait(5);
    }
    Look("theatre-claim");
    game->Tap("claim");
    game->PlayOnUntil([](Sight const& sight) { return sight.Find("shop") && !sight.Find("claim"); }, "the list");
    game->MoveClock(25h);
    game->Wait(3);
    EXPECT_TRUE(game->See().Find("ad/button"));

    // The next day begins during the ad that finishes a goal.
    for (char const* reference : {"ad_theatre.one", "ad_theatre.two", "ad_theatre.three"}) {
        auto const goal = PlayerGoalStore::GetAllAssociatedWithGoal(reference).front();
        // One step short of the end, so that a single ad completes the goals.
        Utilities::PlayerGoalHelper::SetApplyAndLogProgress(goal, goal->ProgressRequirement - 1);
    }
    game->Tap("ad/button");
    // The day changes while the ad is still up. The goals it was watched for must be paid all the
    // same and not be lost to the new day's set.
    game->MoveClock(24h);
    game->Tap("continue");
    game->WaitFor("ItemClaimModal");
}

// Bronze and silver are both switched on, which gives the two ads that the last test counts.
std::map<std::string, std::string> const adsOnLadder{{"ab_test.interstitial_mladder", "1"},
                                                     {"interstitial_mladder.ladder_interstitial_enable", "1"},
                                                     {"interstitial_mladder.bronze_interstitial_enable", "1"},
                                                     {"interstitial_mladder.silver_interstitial_enable", "1"}};

TEST_F(AdScreenTest, AnAdAfterTheLastQuestionLeadsOnToTheResults) {
    Start(adsOnLadder);
    Game::MatchOrder order{.Stage = StageStore::GetFirstCampaignStage(), .Source = "test"};
    order.OverrideAILosingQuestionIndex = 14; // the last one, which brings the winner his box
    // The match is put together by hand, because the question at which the opponent fails has to
    // be fixed beforehand.
    Quizora::Instance().SetGameParameters(
        std::make_shared<Game::Parameters>(Game::ModeFactory::GetPvPMode(*Quizora::User, order, 5)));
    Quizora::Instance().TransitionToScene("Game", TransitionScene::PvPLoader);
    bool adAtTheEnd = false;
    game->PlayOnUntil(
        [&](Sight const& sight) {
            // The scene may not be there yet or may be gone already, so each pointer is checked
            // before the next step.
            auto const* const scene = Scenes::FindObject("Game");
            auto const* const match = scene ? scene->Get<GameController>()->Match() : nullptr;
            // The condition is asked again and again, and the ad is up for only some of that time,
            // so a single sighting is kept. Results that exist while the Game scene still stands
            // mark the end of the match.
            adAtTheEnd |= match && match->Results() && QzoAdsService::Instance().AdInProgress();
            return sight.Scene == "Results";
        },
        "the results");
    EXPECT_TRUE(adAtTheEnd);
}

TEST_F(AdScreenTest, TheLaddersAdsComeAtItsBoxesAndHoldTheMatch) {
    Start(adsOnLadder);
    BeginMatch();
    auto const adIsUp = [] { return QzoAdsService::Instance().AdInProgress(); };
    int ads = 0;
    // Each round plays on to an ad or to the results and counts an ad once it has gone. Reaching
    // the results leaves the loop without counting.
    for (;; ++ads) {
        game->PlayOnUntil([&](Sight const& sight) { return adIsUp() || sight.Scene == "Results"; }, "an ad or the end");
        if (!adIsUp()) break;
        EXPECT_FALSE(game->CanAnswer());
        // A scale of 0 stops the game's clock, so the time for a question does not run out behind
        // the ad.
        EXPECT_EQ(Time::Scale(), 0);
        game->WaitUntil([&] { return !adIsUp(); }, "the end of the ad");
    }
    EXPECT_EQ(ads, 2);
}
