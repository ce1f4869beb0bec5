// The results of matches that were played by the rules, watched and tapped through.
#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/AccountKeys.h"
#include "data/local/Database.h"
#include "data/local/Transaction.h"
#include "data/local/UserDataStore.h"
#include "engine/objects/Scene.h"
#include "engine/text/Text.h"
#include "events/EventService.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/GiftBoxGrind.h"
#include "lobby/rating/RatingPromptTrigger.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/stages/PlayerStageDataManager.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/Match.h"
#include "match/ModeFactory.h"
#include "match/Parameters.h"
#include "match/bets/HardCurrencyBetLogic.h"
#include "match/questions/QuestionStore.h"
#include "match/results/ResultsData.h"
#include "match/results/screens/ResultsAvatar.h"
#include "match/screens/category/PickACategorySubjectButton.h"
#include "match/versus/PvpData.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/screens/topbar/TopBar.h"
#include "tools/workshop/Driver.h"
#include "ui/format/TextFormatter.h"

#include <gtest/gtest.h>

namespace {

using Settings = std::map<std::string, std::string>;

// Starts a real game, but plays the matches through their logic, without the question screen, and
// then opens the results scene on them. The tests thus decide exactly how a match ends and watch
// what the screen makes of it.
class ResultsScreenTest : public testing::Test {
protected:
    void Start(Settings settings = {}, std::string player = "third-day") {
        // Inserting leaves existing keys alone, so a setting given by the test wins over these
        // defaults.
        settings.insert({{"replay_discount.discount_chance_initial", "0"},
                         {"giftbox_upgrade_min_level", "999"},
                         {"ab_test.rewarded_replace_interstitials", "0"},
                         {"ab_test.vip", "0"}, // a player of that level is asked once
                         {"ab_test.mini_challenges", "0"}});
        game.emplace(DriverOptions{.Language = language, .Player = std::move(player), .Settings = std::move(settings)});
        // A box that is won needs a free slot; full slots would bring up the dialog about them.
        for (auto const& cell : GiftBoxCellStore::All()) cell->ForceEmptyCell();
        // The XP lie on the threshold of the present level, as far from the next one as they can
        // be. Tests that want a new level set them to one point below it.
        SetXp(LevelStore::XpRequired(Quizora::User->Level));
        // A fixed purse, from which some tests work out the exact amount after a match.
        PlayerItemStore::SetQuantity("soft_currency", 5000);
    }
    static void SetXp(std::int64_t xp) { PlayerItemStore::SetQuantity("xp", xp); }

    void TearDown() override {
        // The check for the game matters when a test fails before Start has built it.
        if (HasFailure() && game) game->Picture("build/journeys/results-failure.png");
    }

    static std::shared_ptr<Game::IMode> ModeAgainst(int opponentMisses) {
        Game::MatchOrder order{.Stage = StageUnlockHelper::GetUserLastUnlockedStage(), .Source = "test"};
        // Misses are counted from 1 but questions from 0: an opponent who misses the second one
        // loses at index 1.
        order.OverrideAILosingQuestionIndex = opponentMisses - 1;
        return Game::ModeFactory::GetPvPMode(*Quizora::User, order, 20);
    }
    // The player gets so many right, and then walks away or misses.
    ResultsData const& Finish(int opponentMisses, int right) { return Finish(ModeAgainst(opponentMisses), right); }
    // The order matters: the match is played to its end and moved to its results before the scene
    // opens, and the scene gets the same mode through the parameters. The rewards are therefore
    // already in the player's account when the first frame shows.
    ResultsData const& Finish(std::shared_ptr<Game::IMode> const& mode, int right) {
        Game::Match match(mode);
        // The hooks are taken out of the member, so they serve one match and the next call starts
        // without them.
        match.Logic().AddSubscribers(std::exchange(moreHooks, {}));
        Play(match, right);
        match.TransitionToResults();
        Quizora::Instance().SetGameParameters(std::make_shared<Game::Parameters>(mode));
        Quizora::Instance().TransitionToScene("Results", TransitionScene::Loader);
        AwaitScene("Results");
        return *match.Results();
    }
    // With 4 right, the questions at index 0 to 3 are answered correctly; at index 4 the player
    // walks away, or gives a wrong answer if that isn't possible. With 0 this happens at the first
    // question.
    static void Play(Game::Match& match, int right) {
        while (match.NextQuestion()) {
            auto const& question = match.Question();
            if (question.Index < right)
                match.Answer(question.CorrectAnswerIndex());
            else if (!match.WalkAway())
                match.Answer(question.GetWrongAnswerQuestionIndices().front());
            // No second chance is taken, so a miss stands. Completing the question afterwards lets
            // the loop ask for the next one.
            match.DeclineLifelines();
            match.CompleteQuestion();
        }
    }

    // The name alone isn't enough, since a load may still be in progress under it. The extra frame
    // lets the new scene run once before a test looks at it.
    void AwaitScene(std::string const& name) {
        game->WaitUntil([&] { return Scenes::Running().Name() == name && !Quizora::Instance().SceneLoadInProgress(); },
                        name);
        game->Frame();
    }
    void AwaitObject(std::string const& name) {
        // Looked up once, so the object must already exist in the results scene, even if hidden;
        // the wait is for it to become active.
        SceneObject const& object = *Scenes::FindObject("Results")->FindBelow(name);
        game->WaitUntil([&] { return object.ActiveInHierarchy(); }, name);
    }
    void WatchAd(std::string const& button) {
        game->Tap(button);
        game->Tap("HouseAdPage/continue");
    }
    // Taps wherever that hurries things, and notes the dialogs on the way.
    std::vector<std::string> TapThrough() {
        // A dialog is noted when the topmost one changes, not on every look, and an empty name
        // stands for no dialog. One that closes and opens again is listed twice, which lets tests
        // count how often a level was celebrated.
        std::vector<std::string> dialogs;
        game->PlayOnUntil(
            [&](Sight const& sight) {
                auto const top = sight.Dialogs.empty() ? "" : sight.Dialogs.back();
                if (dialogs.empty() || dialogs.back() != top) dialogs.push_back(top);
                // Either button means that the results have run to their end, whichever way out
                // they offer.
                return sight.Find("playAgain") || sight.Find("exits/continue");
            },
            "the buttons of the results");
        return dialogs;
    }
    static std::int64_t Owned(std::string const& item) { return Quizora::User->ItemCount(item); }
    void ExpectTrueCounters() {
        // The counters roll up to their amounts, so they get time to finish before they are
        // compared with what the player owns.
        game->Wait(2);
        for (auto const* item : {"soft_currency", "hard_currency"})
            EXPECT_EQ(TopBar::DisplayedAmount(item), Owned(item)) << item;
    }
    void Picture(std::string const& name, double after = 0) {
        game->Wait(after);
        game->Picture("build/journeys/results-" + name + ".png");
    }

    Game::LogicSubscribers moreHooks;
    // Read by Start, so a test has to set it before that call.
    std::string language = "en";
    // Empty until Start, because settings, language and player must be known when the game is
    // built.
    std::optional<Driver> game;
};

TEST_F(ResultsScreenTest, AWinIsPaidInStepByStepAndPlayedAgainAtItsDiscount) {
    // With a chance of 1 the discount is certain.
    Start({{"replay_discount.discount_chance_initial", "1"}});
    // Medals need a grind that is running, or the meter would have nothing to show.
    Model::GiftBoxGrind::BeginGrindIfNecessary();
    auto const& results = Finish(4, 12);
    // The account holds the winnings already, while the counter begins at the amount before them
    // and catches up step by step.
    EXPECT_EQ(TopBar::DisplayedAmount("soft_currency"), Owned("soft_currency") - results.TotalSoftCurrency());
    Picture("coins", 1);
    AwaitObject("meter");
    Picture("medals", 0.7);
    game->WaitFor("ReplayDiscountCelebrateDiscountModal");
    Picture("discount", 1);
    game->Tap("Great!");
    ExpectTrueCounters();
    Picture("won");

    // Leaving would give up the discount, so the player is asked first and can stay.
    game->Tap("home");
    Picture("forfeit", 1);
    game->Tap("stay");
    auto const coins = Owned("soft_currency");
    int const price = results.Stage->BaseCost.Amount;
    game->Tap("playAgain");
    AwaitScene("Game");
    // The charge comes after the scene has opened, hence the wait for a change.
    game->WaitUntil([&] { return Owned("soft_currency") != coins; }, "the charge");
    // The first discount is 10 percent; a price of 560 would become 504.
    EXPECT_EQ(Owned("soft_currency"), coins - price * 9 / 10);
}

TEST_F(ResultsScreenTest, SkippedAtAnyMomentItEndsOnWhatThePlayerOwnsAndCelebratesALevelOnce) {
    Start();
    // The moments are spread over the run of the results, so that the skip cuts into different
    // steps, the very first included.
    for (double const moment : {0.0, 1.2, 2.0, 3.2}) {
        SCOPED_TRACE(moment);
        for (auto const& cell : GiftBoxCellStore::All()) cell->ForceEmptyCell();
        // One point short of the next level, set again in each round because the match before has
        // lifted the player by one.
        SetXp(LevelStore::XpRequired(Quizora::User->Level + 1) - 1);
        Finish(2, 4);
        game->Wait(moment);
        game->Tap("skip");
        // Skipping may neither swallow the celebration nor bring it a second time.
        EXPECT_EQ(std::ranges::count(TapThrough(), "LevelUpModal"), 1);
        ExpectTrueCounters();
        EXPECT_TRUE(game->See().Shows("View")) << "the box is in its slot";
    }
}

TEST_F(ResultsScreenTest, SkippingLeadsStraightToTheBox) {
    Start();
    for (auto const& cell : GiftBoxCellStore::All()) cell->ForceEmptyCell();
    Finish(2, 4);
    game->Wait(1);
    game->Tap("skip");
    // No further taps here, unlike in the test above: the skip alone has to bring the box into its
    // slot within a second.
    game->Wait(1);
    EXPECT_TRUE(game->See().Shows("View")) << "the box is in its slot";
}

TEST_F(ResultsScreenTest, ThePlainVariantPlaysALossAndATieAndLeadsHome) {
    language = "de";
    // Turns off the newer animations, the skip button, the discount and the mastery together, so
    // the results run in their simplest form.
    Start({{"ab_test.ux_polished_rewards_screen_animations", "0"},
           {"ab_test.results_animations_skip", "0"},
           {"ab_test.replay_discount", "0"},
           {"ab_test.stage_mastery", "0"}});
    // The opponent would hold out until the ninth question, so a player who stops after three has
    // lost.
    Finish(9, 3);
    EXPECT_FALSE(game->See().Find("skip"));
    TapThrough();
    EXPECT_TRUE(game->See().Shows("Niederlage"));
    Picture("lost", 1);
    game->Back();
    AwaitScene("Lobby");
    game->ReachLobby();

    // An opponent who misses the sixth question has five right, the same as the player, which
    // makes a tie.
    Finish(6, 5);
    EXPECT_TRUE(game->See().Shows("Unentschieden"));
    Picture("tie", 1);
    game->Back();
    // After the loss the back key led straight home; after the tie it brings up a question that
    // has to be confirmed.
    Picture("leave", 1);
    game->Tap("Verlassen");
    AwaitScene("Lobby");
}

TEST_F(ResultsScreenTest, ABoxThatFindsNoSlotTakesTheOneThatIsOpened) {
    Start();
    // Fills every slot, so the box of the coming match has nowhere to go.
    for (auto const& cell : GiftBoxCellStore::All()) cell->SetGiftBox("bronze", "stage_01", "earlier", nullptr);
    GiftBoxCellStore::All().back()->StartOpen();
    // Starting to open the last box and moving a day ahead makes it ready, so it can be emptied
    // without paying.
    game->MoveClock(24h);
    Finish(2, 15);
    TapThrough();
    EXPECT_TRUE(game->See().Shows("Your slots are full"));
    Picture("full", 1);
    // Both ways out, the back key and the home button, must warn about the box. The back key then
    // closes the warning and returns to the results.
    for (bool const byKey : {true, false}) {
        byKey ? game->Back() : game->Tap("home");
        game->WaitFor("this box would be lost");
        game->Back();
    }

    // The last slot, whose box is ready. Opening it frees the place for the new one.
    game->Tap("gift_box_cell3/button");
    game->WaitFor("boxes/anywhere");
    game->PlayOnUntil([](Sight const& sight) { return sight.Find("playAgain") != nullptr; }, "the results");
    game->WaitFor("gift_box_cell3/button");
    // The slots were filled with bronze, so gold in the last one can only be the box of this
    // match, and a count of one shows that it wasn't stored twice.
    EXPECT_EQ(GiftBoxCellStore::All().back()->GiftBoxReference, "gold");
    EXPECT_EQ(GiftBoxCellStore::GetCount("gold"), 1);
    EXPECT_FALSE(game->See().Shows("Your slots are full"));
    ExpectTrueCounters();
}

TEST_F(ResultsScreenTest, AdsDoubleCoinsXpAndTheGemsOfALevel) {
    Start({{"rewarded_ad_results_coin_multiplier", "2"}});
    auto const& results = Finish(2, 6);
    TapThrough();
    auto const coins = Owned("soft_currency"), gems = Owned("hard_currency");
    WatchAd("coins/ad/ad/button");
    game->Wait(4);
    // A multiplier of 2 adds the match's coins once more on top of those already paid.
    EXPECT_EQ(Owned("soft_currency"), coins + results.TotalSoftCurrency());
    EXPECT_FALSE(game->See().Find("coins/ad/ad/button"));

    // Set after the match, so that the XP of the ad, not those of the match, bring the new level.
    SetXp(LevelStore::XpRequired(Quizora::User->Level + 1) - 1);
    WatchAd("xp/ad/ad/button");
    game->WaitFor("LevelUpModal");
    Picture("level", 1);
    WatchAd("Double it");
    TapThrough();
    // A level brings 3 gems, and the second ad doubles them to 6.
    EXPECT_EQ(Owned("hard_currency"), gems + 2 * 3);
    ExpectTrueCounters();
}

TEST_F(ResultsScreenTest, AVeteranLowersAGemBetToNoneAndPicksASubjectForTheNextMatch) {
    language = "hi";
    Start({}, "veteran");
    auto const stage = StageUnlockHelper::GetUserLastUnlockedStage();
    auto const bets = HardCurrencyBetLogic::Factory::ConstructForCampaignMode();
    auto const bet = bets.GetAvailableBetsForStage(*stage).Bets.at(0);
    // Recorded as the player's choice for the stage, so the results offer a bet that can be
    // lowered.
    bets.RecordBetSelected(*stage, bet);
    PlayerItemStore::SetQuantity("hard_currency", 100);
    Finish(Game::ModeFactory::Get(*Quizora::User, {.Stage = stage, .Source = "test", .HardCurrencyBet = bet}, 20), 0);
    TapThrough();
    Picture("bets", 1);

    // Taken once the results are done, so that what follows is the cost of the next match alone.
    auto const coins = Owned("soft_currency"), gems = Owned("hard_currency");
    game->Tap("gemBets/less");
    game->Tap("playAgain");
    game->Tap("reroll");
    EXPECT_LT(Owned("soft_currency"), coins);
    // Only the 2 gems of the reroll are gone. Had the bet not been lowered to none, its stake
    // would be missing too.
    EXPECT_EQ(Owned("hard_currency"), gems - 2);
    Picture("subjects", 1);
    game->Tap("s2");
    Picture("subject", 1);
    // Read from the button before the match starts, while the choice of subjects is still on the
    // screen.
    auto const subject = Scenes::FindObject("s2")->Get<View::PickACategorySubjectButton>()->SubjectAndCost()->Subject;
    game->Tap("view/start");
    game->Answer(true);
    // The subject cost 5 gems on top of the 2 for the reroll.
    EXPECT_EQ(Owned("hard_currency"), gems - 2 - 5);
    EXPECT_EQ(Quizora::Instance().GameParameters()->Mode->TierInfos()[2].Question.Subject(), subject);
}

TEST_F(ResultsScreenTest, AMatchInARoomMovesItsTrackOnceAndIsReplayedAtTheRoomsPrice) {
    language = "ru";
    Start({{"locked_rooms.applies_live_ops", "0"}}, "veteran"); // so that only its own points come
    auto& rooms = Model::PlayerLockedStageStore::Instance();
    // The room is unlocked and written to the store, so that the match below can be played in it.
    Model::LockedStageController room(LockedStageStore::Get("carnival"));
    room.TransitState(Model::LockedStageController::State::UnlockedState);
    rooms.Write(room);

    auto const& results = Finish(
        Game::ModeFactory::Get(*Quizora::User, {.Stage = room.LockedStage->LockedRoom(), .Source = "test"}, 20), 15);
    // Without a reward on the track there would be nothing to claim, and the tap below would fail
    // for an unclear reason.
    ASSERT_FALSE(results.LockedStageGrantedRewards.empty());
    AwaitObject("track");
    Picture("room", 1.5);
    game->Tap("claim");
    TapThrough();
    ExpectTrueCounters();
    Picture("room-end");
    EXPECT_TRUE(game->See().Find("gift_box_cell0/button")) << "the slots are back";
    // What the player has seen has caught up with what was earned, so the track has no movement
    // left to show.
    EXPECT_EQ(rooms.All().at(0).RewardTrack.ProgressObserved, rooms.All().at(0).RewardTrack.ProgressMade);

    // Settles that no event took part, so the missing ad button below can't be put down to points
    // of an event.
    ASSERT_TRUE(results.EventsWithPoints().empty());
    EXPECT_TRUE(game->See().Find("xp/ad/ad/button"));
    EXPECT_FALSE(game->See().Find("pointsAd/ad/button")) << "a room's points are not multiplied";

    // The button must name the room's own price, and the charge below must match it.
    EXPECT_EQ(Scenes::FindObject("playAgain")->FindBelow("price")->GetBelow<Text>()->Content(),
              TextFormatter::Commas(room.CostToPlay.Amount));
    auto const coins = Owned("soft_currency");
    game->Tap("playAgain");
    game->WaitUntil([&] { return Owned("soft_currency") != coins; }, "the charge");
    EXPECT_EQ(Owned("soft_currency"), coins - room.CostToPlay.Amount);
}

TEST_F(ResultsScreenTest, ABoxIsTradedUpAndAnEmptyPurseLeadsToTheStore) {
    // Lowers the level from which upgrades are offered, against the 999 that Start would otherwise
    // set.
    Start({{"giftbox_upgrade_min_level", "1"}, {"ab_test.rewarded_replace_interstitials", "1"}}, "veteran");
    PlayerItemStore::SetQuantity("hard_currency", 500);
    // A round ends with the offer or, without one, with the button for the next match.
    auto const offered = [&](Sight const& sight) {
        return sight.Shows("GiftboxUpgradeModal") || sight.Find("playAgain");
    };
    // The offer comes by chance.
    for (int tries = 0; tries < 30 && !game->See().Shows("GiftboxUpgradeModal"); ++tries) {
        for (auto const& cell : GiftBoxCellStore::All()) cell->ForceEmptyCell();
        SetXp(LevelStore::XpRequired(Quizora::User->Level));
        Finish(2, 3);
        game->PlayOnUntil(offered, "the offer");
    }
    game->Tap("buy");
    TapThrough();
    // The bronze box was exchanged, not joined by a second one.
    EXPECT_EQ(GiftBoxCellStore::GetCount("bronze"), 0);
    EXPECT_LT(Owned("hard_currency"), 500);
    ExpectTrueCounters();
    Picture("traded");

    // An empty purse turns the button for the next match into the way to the store.
    PlayerItemStore::SetQuantity("soft_currency", 0);
    game->Tap("playAgain");
    game->WaitFor("Not enough coins for another match");
    Picture("store", 1);

    // Gems that were lacking for coins lead back to the coins.
    PlayerItemStore::SetQuantity("hard_currency", 0);
    // Waits for the page to come to rest, then scrolls up to the packs before it picks one and
    // confirms.
    auto const buy = [&](char const* pack) {
        game->Wait(1);
        game->Drag({0.5f, 0.8f}, {0.5f, 0.5f}); // offers stand above it
        game->Tap(pack);
        game->Tap("buy");
    };
    buy("coins_1");
    // There are no gems for the coins, so the dialog leads on to the gems.
    game->Tap("column/store");
    buy("gems_1");
    game->Tap("pay");
    game->Tap("page/back");
    // Buying gems alone doesn't help, as the coins are still lacking, so the line must still be
    // there.
    game->WaitFor("Not enough coins for another match");

    // The line goes once there are coins, and a counter's plus takes away the dialog above the store.
    buy("coins_1");
    game->WaitUntil([&] { return game->See().Dialogs.empty(); }, "the coins");
    // Scrolls back to the top, so that the line is missing because it has gone and not because it
    // is out of view.
    game->Drag({0.5f, 0.5f}, {0.5f, 0.8f});
    game->Wait(1);
    EXPECT_FALSE(game->See().Shows("Not enough coins for another match"));
    // Opens the dialog of a pack and leaves it open, so that the plus of the gem counter has
    // something to take away.
    game->Tap("coins_1");
    game->Tap("gems/store");
    game->Wait(1);
    EXPECT_TRUE(game->See().Dialogs.empty());
    buy("gems_1");
    game->Tap("pay");
    game->Tap("page/back");
    game->WaitFor("coins_1");
    EXPECT_FALSE(game->See().Shows("Not enough coins for another match")) << "nor does it come back";
    game->Back();
    game->Tap("home");
    // After several matches a discount may be on offer.
    game->Wait(1);
    // Whether this question comes depends on the discounts of the matches before, so both ways are
    // accepted.
    if (game->See().Shows("ReplayDiscountForfeitDiscountModal")) game->Tap("leave");
    AwaitScene("Lobby");
}

TEST_F(ResultsScreenTest, EventPointsCountIntoTheirWalletAndAnAdTriplesThem) {
    Start({{"rewarded_ad_results_event_multiplier", "3"}}, "veteran");
    auto const& results = Finish(2, 12);
    auto const [event, points] = results.EventsWithPoints().at(0);
    // The points of the match are already in this amount, as they were granted before the scene
    // opened.
    auto const wallet = event->ResultsWalletAmount(0);
    AwaitObject("wallet");
    Picture("points", 0.6);
    TapThrough();

    WatchAd("pointsAd/ad/button");
    AwaitObject("wallet");
    Text const& owned = *Scenes::FindObject("owned")->Get<Text>();
    // The counter must start from the amount with the single points and then run up from there.
    EXPECT_EQ(owned.Content(), TextFormatter::Cash(wallet));
    // Three times the points means two more shares: 10 points would add 20.
    game->WaitUntil([&, total = wallet + 2 * points] { return owned.Content() == TextFormatter::Cash(total); },
                    "the count");
    Picture("points-tripled");
    // The account is checked as well, since the counter alone would only prove the animation.
    EXPECT_EQ(event->ResultsWalletAmount(0), wallet + 2 * points);
}

TEST_F(ResultsScreenTest, WhoMinimisesAfterPlayAgainStillPlaysForTheEvents) {
    Start({}, "veteran");
    Finish(2, 0);
    TapThrough();
    game->Tap("playAgain");
    // The pause falls between the tap and the new scene, while the next match is being made ready.
    game->SetPaused(true);
    game->Wait(5);
    game->SetPaused(false);
    AwaitScene("Game");
    EXPECT_FALSE(Quizora::Instance().GameParameters()->Mode->ApplicableCollectionEvents().empty());
}

TEST_F(ResultsScreenTest, NobodyIsAskedForARatingOverTheShop) {
    Start();
    Finish(2, 4);
    TapThrough();
    game->Tap("gems/store");
    game->Wait(1);
    // Raised by hand while the store covers the results.
    EventManager::Trigger(EventKeys::RatingPromptQualified,
                          std::make_shared<Utilities::RatingPrompt::RatingPromptTrigger>());
    game->Wait(2);
    EXPECT_FALSE(game->See().Shows("RatingPromptModal"));
    game->Back();
    // The request was held back, not dropped: it appears once the store is closed.
    game->WaitFor("RatingPromptModal");
}

TEST_F(ResultsScreenTest, ASecondTapOnTheShopsWayBackStartsNoMatch) {
    Start();
    Finish(2, 4);
    TapThrough();
    game->Tap("gems/store");
    game->Wait(1);
    // Kept from before the first tap, so the second one hits the same place although the store is
    // already closing and the results lie beneath it.
    Sight const shop = game->See();
    for (int tap = 0; tap < 2; ++tap) game->Tap(*shop.Find("page/back"));
    game->Wait(2);
    EXPECT_TRUE(game->See().Find("playAgain"));
}

TEST_F(ResultsScreenTest, ATapTooManyOnABoxStartsNoMatch) {
    Start({}, "veteran");
    PlayerItemStore::SetQuantity("hard_currency", 100);
    Finish(4, 12);
    TapThrough();
    // A copy of the place, because the button is covered as soon as the box opens.
    auto const play = *game->See().Find("playAgain");
    // Opens the slot, starts the box and pays gems to have it ready at once.
    for (auto const* way : {"gift_box_cell0/button", "actions/start", "actions/rush"}) game->Tap(way);
    AwaitObject("boxes");
    SceneObject const& boxes = *Scenes::FindObject("Results")->FindBelow("boxes");
    // Taps where the button for the next match lies for as long as the box covers it, except when
    // cards have to be discarded to get on.
    while (boxes.ActiveInHierarchy()) {
        Sight const sight = game->See();
        auto const* const noMoreCards = sight.Find("discard");
        game->Tap(noMoreCards ? *noMoreCards : play);
    }
    // The one tap too many: it comes right after the box has closed, when the button has just
    // reappeared.
    game->Tap(play);
    game->Wait(2);
    EXPECT_TRUE(game->See().Find("playAgain"));
}

TEST_F(ResultsScreenTest, EveryBounceOfTheAvatarTakesAsLongAsTheFirst) {
    Start();
    Finish(9, 3);
    TapThrough();
    ResultsAvatar& avatar = *Scenes::FindObject("Results")->GetBelow<ResultsAvatar>();
    // Counts the frames until the animation reports its end. The limit of 300 keeps a lost
    // callback from running forever, and the second afterwards lets the avatar settle before the
    // next bounce.
    auto const frames = [&](float factor) {
        int count = 0;
        bool done = false;
        avatar.PlayAvatarBounceAnimation(factor, [&] { done = true; });
        for (; !done && count < 300; ++count) game->Frame();
        game->Wait(1);
        return count;
    };
    int const fast = frames(0.5f);
    // The same factor must take the same number of frames again, so nothing of the first bounce
    // may speed up or slow down the second.
    EXPECT_EQ(frames(0.5f), fast);
    // Twice the factor takes twice as long. The 3 frames allow for rounding to whole frames.
    EXPECT_NEAR(frames(1), 2 * fast, 3);
}

TEST_F(ResultsScreenTest, AReplayWithoutQuestionsCostsNothingAndEndsInTheLobby) {
    Start();
    Finish(9, 3);
    TapThrough();
    // Noted before the questions run out, so that a charge for a match that can't be made would
    // show.
    auto const coins = Owned("soft_currency");
    QuestionStore::ForceAllQuestionsAsNonGlobal();
    // Announces the complaint that this failure is meant to cause.
    Complaints::Expect("No match could be made");
    game->Tap("playAgain");
    game->WaitFor("No match right now");
    game->Tap("ok");
    AwaitScene("Lobby");
    EXPECT_EQ(Owned("soft_currency"), coins);
}

TEST_F(ResultsScreenTest, AHookThatFailsInsideItsTransactionCostsNoPrize) {
    struct Failing : Game::DefaultLogicSubscriber {
        void GameEnd(Game::Logic const&, ResultsData&) override {
            // The exception leaves while this transaction is open, so it is unwound inside the
            // larger one that holds the rewards. That outer one must still go through.
            Com::Tarv::Sqlite::Transaction const transaction;
            throw InvalidOperation("out of order");
        }
    };
    Start();
    Complaints::Expect("out of order");
    moreHooks = {std::make_shared<Failing>()};
    auto const& results = Finish(2, 6);
    TapThrough();
    ExpectTrueCounters();
    // From the 5000 of Start the price of the match is gone and its full winnings have come.
    EXPECT_EQ(Owned("soft_currency"), 5000 - results.Stage->BaseCost.Amount + results.TotalSoftCurrency());
    EXPECT_EQ(GiftBoxCellStore::GetCount("bronze"), 1);
}

TEST_F(ResultsScreenTest, APrizeThatCouldNotBeStoredIsNotShownAsPaid) {
    struct Refused : Game::DefaultLogicSubscriber {
        void GameEnd(Game::Logic const&, ResultsData&) override {
            // The table doesn't exist, so the write fails. Unlike the hook above, this one doesn't
            // throw anything itself.
            Com::Tarv::Sqlite::Database::NonQuery("INSERT INTO nowhere VALUES (1);");
        }
    };
    Start();
    Complaints::Expect("refused a write");
    // One point short of a level, so that a celebration would certainly follow if the XP counted.
    SetXp(LevelStore::XpRequired(Quizora::User->Level + 1) - 1);
    moreHooks = {std::make_shared<Refused>()};
    auto const& results = Finish(2, 6);
    // The price stays paid, but nothing of the winnings has arrived.
    EXPECT_EQ(Owned("soft_currency"), 5000 - results.Stage->BaseCost.Amount);
    // The results themselves are emptied too, so the screen has nothing to show that the player
    // doesn't own.
    EXPECT_EQ(results.TotalSoftCurrency(), 0);
    EXPECT_FALSE(results.PlayerRewards.ContainsGiftBox());
    EXPECT_EQ(std::ranges::count(TapThrough(), "LevelUpModal"), 0);
    ExpectTrueCounters();
    Picture("unsaved");
}

TEST_F(ResultsScreenTest, WhoTapsThroughIsAtTheNextQuestionWithinFifteenSeconds) {
    Start({{"ab_test.replay_discount", "0"}});
    // The second question is missed: in the race, or after it is won.
    for (int const opponentMisses : {9, 1}) {
        // Back to the threshold of the level, so that no celebration adds to the time of one
        // round.
        SetXp(LevelStore::XpRequired(Quizora::User->Level));
        // This match runs in the game scene, not through Finish, because the way from the last
        // answer to the results belongs to what is measured.
        Quizora::Instance().SetGameParameters(std::make_shared<Game::Parameters>(ModeAgainst(opponentMisses)));
        Quizora::Instance().TransitionToScene("Game", TransitionScene::Loader);
        AwaitScene("Game");
        for (bool const right : {true, false}) game->Answer(right);

        double seconds = 0;
        bool pastResults = false;
        Referable const clock;
        game->FrameComputed.Add(clock, [&](double) {
            // Time is counted in frames of the game, so the speed of the machine has no influence.
            // Frames in the scene of an ad don't count.
            if (Scenes::Running().Name() != "InterstitialAd") seconds += Driver::frameSeconds;
            // Remembered once it was true. Without it, a question of the old match could pass for
            // the next one.
            pastResults |= Scenes::Running().Name() == "Results";
        });
        game->WaitUntil(
            [&] {
                auto const sight = game->See();
                // Taps the first button found in this order, one per look, and reports false so
                // that the wait goes on with a fresh view.
                for (auto const* button : {"decline", "okay", "skip", "playAgain", "anywhere"})
                    if (sight.Find(button)) return game->Tap(button), false;
                return pastResults && game->CanAnswer();
            },
            "the next question");
        EXPECT_LT(seconds, 15) << opponentMisses;
    }
}

TEST_F(ResultsScreenTest, LevelsThatANewCurveGaveAreCelebratedInTheLobby) {
    Start();
    int const level = Quizora::User->Level;
    auto const gems = Owned("hard_currency");
    // XP, stored level and the count of pending levels are raised together, which leaves the state
    // of a player whom a new curve has lifted by one level. The restart makes the game read it
    // anew.
    SetXp(LevelStore::XpRequired(level + 1));
    UserDataStore::Set(Model::User::STORED_LEVEL_KEY, level + 1);
    UserDataStore::Set(Model::User::PENDING_RETROACTIVE_LEVELS_KEY, 1);
    game->Restart();
    game->WaitFor("RetroactiveLevelUpModal");
    Picture("retroactive", 2);
    game->WaitFor("Claim");
    Picture("retroactive-end", 1);
    game->ReachLobby();
    // The 3 gems of one level, paid once although the player reached it without a match.
    EXPECT_EQ(Owned("hard_currency"), gems + 3);
    ExpectTrueCounters();
}

// A veteran wins a match that brings coins, XP, a level, a box, medals and the points of an event.
class ResultsKillTest : public ResultsScreenTest {
protected:
    using Ledger = std::map<std::string, std::int64_t>;

    // Puts the player where the next win moves every entry of the books: free slots, one point
    // short of a level and a fresh grind for the medals.
    void Prepare() {
        for (auto const& cell : GiftBoxCellStore::All()) cell->ForceEmptyCell();
        // Granted, not set: the next start would take XP that the stored level does not know of for a new level curve.
        TransactionData data("debug_grant");
        auto const lacking = LevelStore::XpRequired(Quizora::User->Level + 1) - 1 - Owned("xp");
        Quizora::User->UnsafeGrant("xp", &data, static_cast<int>(lacking), true);
        PlayerItemStore::SetQuantity("soft_currency", 1'000'000);
        Model::GiftBoxGrind::ResetProgress();
        Model::GiftBoxGrind::BeginGrindIfNecessary();
    }
    // Everything a match can change, in one map, so that two moments can be compared at a stroke.
    // Mastery is summed over all stages and points over the active collection events.
    static Ledger Books() {
        auto const stats = PlayerStats::GetUserInstance();
        Ledger books{{"level", Quizora::User->Level},
                     {"matches", stats->GameCount},
                     {"races", Model::PvpData::PvpGamesPlayed()},
                     {"winnings", stats->TotalWinnings},
                     {"medals", Model::GiftBoxGrind::ProgressMade()},
                     {"boxes", GiftBoxCellStore::GetCount("silver")}};
        for (auto const* item : {"soft_currency", "hard_currency", "xp"}) books[item] = Owned(item);
        for (auto const& stage : StageStore::All())
            books["mastery"] += PlayerStageDataManager::GetCashTotalForStage(stage->Reference);
        for (auto const& event : EventService::GetActiveEvents())
            if (auto const collection = event->AsCollectionEvent())
                books["points"] += collection->ResultsWalletAmount(0);
        return books;
    }
    // By then the game has met the server again, whose copy must neither undo nor repeat anything.
    Ledger BooksAfterKill() {
        // The second in the lobby leaves time for the exchange with the server before the books
        // are read.
        game->Kill();
        AwaitScene("Lobby");
        game->Wait(1);
        return Books();
    }
};

TEST_F(ResultsKillTest, AKillWhileTheRewardsAreWrittenLeavesNoneOfThem) {
    struct LastHook : Game::DefaultLogicSubscriber {
        // Freezes the game in the middle of handing out the rewards, so that the kill later finds
        // the storage as it was at this moment.
        void GameEnd(Game::Logic const&, ResultsData&) override { game->Freeze(); }
        Driver* game = nullptr;
    };
    Start({}, "veteran");
    Prepare();
    Ledger charged;
    {
        Game::Match match(ModeAgainst(2));
        auto const hook = std::make_shared<LastHook>();
        hook->game = &*game;
        match.Logic().AddSubscribers({hook});
        match.Charge();
        // The price has been paid by now and is meant to stay so; this is the state that has to
        // come back after the kill.
        charged = Books();
        Play(match, 12);
    }
    // Within the running game every entry has grown. This proves that the rewards had really been
    // granted, so their absence after the kill means something.
    for (auto const& [entry, amount] : Books()) EXPECT_GT(amount, charged[entry]) << entry;
    EXPECT_EQ(BooksAfterKill(), charged);
}

TEST_F(ResultsKillTest, AKillAtAnyStepOfTheResultsKeepsEverythingOnce) {
    Start({{"rewarded_ad_results_coin_multiplier", "2"}}, "veteran");
    auto const until = [&](std::string const& what) {
        game->PlayOnUntil([&](Sight const& sight) { return sight.Shows(what); }, what);
    };
    // Each step names a point of the results and knows how to get there. The first does nothing,
    // so the kill comes as early as the scene allows.
    std::vector<std::pair<std::string, std::function<void()>>> const steps{
        {"the first frame", [] {}},
        {"the event's wallet", [&] { AwaitObject("wallet"); }},
        {"the new level", [&] { until("LevelUpModal"); }},
        {"the buttons", [&] { TapThrough(); }},
    };
    for (auto const& [step, reach] : steps) {
        SCOPED_TRACE(step);
        Prepare();
        Finish(2, 12);
        // Taken before any animation has run, since the results only show what is already granted.
        // However far they get, the books after the kill must equal these.
        auto const granted = Books();
        reach();
        EXPECT_EQ(BooksAfterKill(), granted);
        // Clears the lobby's own dialogs, so that the next round starts from the same place.
        game->ReachLobby();
    }

    Prepare();
    int const coins = Finish(2, 12).TotalSoftCurrency();
    auto doubled = Books();
    doubled["soft_currency"] += coins;
    TapThrough();
    WatchAd("coins/ad/ad/button");
    // Compares the whole ledger, so the ad may change the coins and nothing else. The kill follows
    // as soon as they are booked, and they must survive it.
    game->WaitUntil([&] { return Books() == doubled; }, "the coins of the ad");
    EXPECT_EQ(BooksAfterKill(), doubled);
}

}
