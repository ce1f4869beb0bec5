// A new player's first ten minutes, and the steps that come later.
#include "core/flow/EventManager.h"
#include "core/flow/keys/RewardKeys.h"
#include "engine/objects/Scene.h"
#include "events/EventService.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/stages/CarouselStageViewHelper.h"
#include "lobby/stages/screens/StageView.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/IMode.h"
#include "match/Parameters.h"
#include "match/screens/bets/BetButtons.h"
#include "player/PlayerStats.h"
#include "rewards/RewardPayloads.h"
#include "tests/lobby/LobbyPlayer.h"

#include <gmock/gmock.h>
#include <set>

using namespace LobbyPlayer;

namespace {

constexpr char const* Mirel = "expert_mirel_tavisk";

// Plays on until the step is the active one and something can be tapped. An active step without
// targets is not ready yet, and a test that acted then would tap into nothing. Each step reached
// this way also has its layout checked.
void PlayUntilStep(Driver& game, std::string const& step) {
    game.PlayOnUntil(
        [&](Sight const& sight) {
            return FTUEManager::IsActive() && FTUEManager::ActiveFTUE()->Reference == step && !sight.Targets.empty();
        },
        step);
    // "Tap to continue" never lies over what is said.
    auto const* const lesson = Scenes::FindObject("FTUEModal");
    auto const *const hint = lesson->FindBelow("hint"), *const bubble = lesson->FindBelow("bubble");
    EXPECT_FALSE(hint->ActiveInHierarchy() && PixelsOf(*hint).Overlaps(PixelsOf(*bubble))) << step;
}

// Waits for the stored completion, which can come later than the last tap.
void PlayUntilDone(Driver& game, std::string const& step) {
    game.PlayOnUntil([&](Sight const&) { return FTUEManager::IsComplete(step); }, "the end of " + step);
}

// A finished step is kept as an achievement, so removing that makes the step due again.
void MakePending(std::string const& step) { PlayerAchievementStore::Remove(step); }

TEST(Tutorial, LeadsFromTheSplashToTheFirstExpertsAnswer) {
    Driver game;
    game.Tap("guest");
    // The steps are waited for in the order in which a new player meets them; one that is left out
    // or comes too early leaves the wait unfulfilled.
    for (auto const* step : {"ftue_money_ladder_rules", "ftue_money_ladder_climb", "ftue_question_lifelines",
                             "ftue_phase_win", "ftue_lobby_giftbox", "ftue_lobby_giftbox_slot"})
        PlayUntilStep(game, step);
    auto const gems = Count("hard_currency");
    PlayUntilStep(game, "ftue_first_expert");
    Photograph(game, "tutorial-first-expert");
    EXPECT_EQ(Count("hard_currency"), gems) << "the first box opens for free";

    PlayUntilDone(game, "ftue_lobby_game_2_play");
    game.Tap("lower/play");
    PlayUntilStep(game, "ftue_question_use_expert_v2");
    Photograph(game, "tutorial-ask-expert");
    game.Tap("ftue_powerup_expert");
    game.Tap("Mirel Tavisk");
    game.WaitFor("I’m sure it’s");
    // The answer uses the expert up for now.
    EXPECT_FALSE(PlayerExpertStore::Get(Mirel)->CanUse());

    game.ReachLobby();
    EXPECT_EQ(PlayerStats::GetUserInstance()->GameCount, 2);
    EXPECT_TRUE(FTUEManager::IsComplete("ftue_lobby_collect_bank"));
    // What the tutorial does for the player is held in a transaction. By the time he is free in
    // the lobby, it must be closed.
    EXPECT_FALSE(FTUEManager::TransactionInProgress());
}

// A chain of steps, or a single one.
struct Lesson {
    std::string FirstStep;
    std::function<void(Driver&)> Prepare{};  // once
    std::function<void(Driver&)> Approach{}; // after each start of the game, where playing on does not lead to it
    bool Pays = false;                       // its last tap brings a present
    bool ComesAgain = true;                  // not when it speaks of a card that is revealed only once
};

// Follows the chain from the given step to the one without a successor, the first included. An
// unknown first step gives an empty list, and a chain that led back into itself would not end
// here.
std::vector<std::string> StepsOf(std::string const& firstStep) {
    std::vector<std::string> steps;
    for (auto step = FTUEStore::Get(firstStep); step; step = step->NextStep()) steps.push_back(step->Reference);
    return steps;
}

using Belongings = std::map<std::string, std::int64_t>;

// A snapshot for comparison: the count of each item, and the filled box cells and expert upgrades,
// which are no items but can be gained or lost by a lesson as well.
Belongings WhatThePlayerHas() {
    Belongings has;
    for (auto const& item : ItemStore::All()) has[item->Reference] = Count(item->Reference);
    has["boxes"] = std::ranges::count_if(GiftBoxCellStore::All(), [](auto const& cell) { return cell->HasBox(); });
    has["upgrades"] = PlayerExpertStore::NumUpgradesMade();
    return has;
}

void ComeBack(Driver& game) {
    game.WaitUntil(
        [] {
            // The name of the scene may already fit while it is still being loaded, so both are
            // asked.
            auto const scene = Scenes::Running().Name();
            return (scene == "Game" || scene == "Lobby") && !Quizora::Instance().SceneLoadInProgress();
        },
        "the game to go on");
}

// Each time the lesson begins anew, the player has what he had at first, less the price of a match that he left.
void KillAtEveryStep(Driver& game, Lesson const& lesson) {
    SCOPED_TRACE(lesson.FirstStep);
    // Leads to the first step once more and takes stock there. Comparing at the same point each
    // time makes the snapshots comparable, whatever was gained on the way back to it.
    auto const begin = [&] {
        // Many lessons have no Approach, and calling an empty std::function directly would throw.
        SafeInvoke(lesson.Approach, game);
        PlayUntilStep(game, lesson.FirstStep);
        return WhatThePlayerHas();
    };
    // Preparation gives items and levels, so it comes before the first snapshot and is not
    // repeated after a kill.
    SafeInvoke(lesson.Prepare, game);
    Belongings const atFirst = begin();
    bool const inMatch = Scenes::Running().Name() == "Game";

    // For a chain of three steps the game is killed at the first, at the second and at the third.
    // After each kill the lesson must start from its first step again, and the next round plays on
    // from there to the step whose turn it is.
    for (std::string const& step : StepsOf(lesson.FirstStep)) {
        PlayUntilStep(game, step);
        game.Kill();
        ComeBack(game);
        // A lesson that comes again is led back to its beginning before the count; one that
        // doesn't is compared as the game stands after coming back.
        for (auto const& [item, count] : lesson.ComesAgain ? begin() : WhatThePlayerHas()) {
            // The entry price of a match left by the kill stays paid, so the coins may be fewer,
            // but never more. Everything else has to match exactly.
            if (inMatch && item == "soft_currency")
                EXPECT_LE(count, atFirst.at(item)) << "after " << step;
            else
                EXPECT_EQ(count, atFirst.at(item)) << item << " after " << step;
        }
    }
    // What follows plays the lesson to its end, which is impossible for one that doesn't return.
    if (!lesson.ComesAgain) return;
    PlayUntilDone(game, lesson.FirstStep);
    if (!lesson.Pays) return;

    // The other half of the promise: once the lesson is complete, a kill right behind the present
    // must neither take it away nor bring it a second time.
    Belongings const paid = WhatThePlayerHas();
    EXPECT_NE(paid, atFirst);
    game.Kill();
    ComeBack(game);
    EXPECT_TRUE(FTUEManager::IsComplete(lesson.FirstStep));
    EXPECT_EQ(WhatThePlayerHas(), paid);
}

void ReachAQuestion(Driver& game) {
    // A lesson may lie over a question that can already be answered, hence the look for dialogs.
    game.PlayOnUntil([&](Sight const& sight) { return game.CanAnswer() && sight.Dialogs.empty(); }, "a question");
}

void ReturnToLobby() { Quizora::Instance().TransitionToScene("Lobby", TransitionScene::Loader); }

void ReachLevel(int level) {
    // Gives just the missing experience, and moves the carousel's note along so that it doesn't
    // lag behind the level.
    Give("xp", LevelStore::XpRequired(level) - Count("xp"));
    CarouselStageViewHelper::UpdateLastUnlockedStageToHUS(level);
}

void StartAMatch(Driver& game) {
    // After a kill the player may come back to the lobby, while an earlier lesson may have left
    // him on the stage page. The detour through the lobby is taken only when that page isn't open.
    if (!game.See().Shows("StageView")) {
        game.ReachLobby();
        game.Tap("ftue_lobby_play");
    }
    game.Tap("lower/play");
}

// One new player goes through these in turn, so the order is that of the first two matches and
// each lesson starts where the one before it ended.
std::vector<Lesson> const firstLessons{
    {.FirstStep = "ftue_money_ladder_rules"},
    {.FirstStep = "ftue_second_chance",
     .Approach =
         [](Driver& game) {
             // Playing on would not lead to this lesson, since it is a wrong answer that calls it
             // up.
             ReachAQuestion(game);
             game.Answer(false);
         }},
    {.FirstStep = "ftue_question_lifelines"},
    {.FirstStep = "ftue_phase_win"},
    {.FirstStep = "ftue_lobby_giftbox"},
    {.FirstStep = "ftue_first_expert", .ComesAgain = false},
    {.FirstStep = "ftue_lobby_game_2_play"},
    {.FirstStep = "ftue_question_use_expert_v2", .Approach = StartAMatch},
    {.FirstStep = "ftue_lobby_collect_bank", .Pays = true},
};

// These can come to a player who has already finished the beginning. The caller makes each first
// step pending before it is prepared, and levels only rise from one lesson to the next, because
// they share one game.
std::vector<Lesson> const laterLessons{
    {.FirstStep = "ftue_first_duplicate_expert",
     .Prepare =
         [](Driver&) {
             // The expert has to be owned first, so that the two cards given next are duplicates.
             Give(Mirel);
             EventManager::Trigger(EventKeys::ShowObtainRewardsView, {.GrantedRewards = Give(Mirel, 2)});
         },
     .ComesAgain = false},
    {.FirstStep = "ftue_experts_screen_upgrade", .Approach = [](Driver& game) { game.Tap("Experts"); }, .Pays = true},
    {.FirstStep = "ftue_lobby_gacha_v2",
     .Prepare =
         [](Driver&) {
             ReachLevel(3);
             ReturnToLobby();
         },
     .Pays = true},
    {.FirstStep = "ftue_first_event",
     .Prepare =
         [](Driver& game) {
             ReachLevel(6);
             game.Wait(2);
             ReturnToLobby();
         }},
    {.FirstStep = "ftue_event_carousel",
     .Prepare =
         [](Driver&) {
             // One point is enough to count as the first progress. Without an active event, at(0)
             // throws and the test stops here.
             EventService::GetAllActiveCampaignCollectionEvents().at(0)->Progress()->AddProgress(1);
             ReturnToLobby();
         }},
    {.FirstStep = "ftue_first_event_complete",
     .Approach =
         [](Driver& game) {
             // This lesson waits on the page of the event, so the way there is tapped again after
             // each start.
             game.ReachLobby();
             game.Tap("ftue_lobby_events");
             game.Tap("ftue_event_carousel");
         }},
    {.FirstStep = "ftue_hard_currency_bets",
     .Prepare =
         [](Driver& game) {
             ReachLevel(10);
             Give("soft_currency", 10'000);
             game.Restart();
         },
     .Approach =
         [](Driver& game) {
             game.ReachLobby();
             game.Tap("ftue_lobby_play");
             game.WaitFor("FTUEModal");
         }},
};

TEST(Tutorial, AKillAtAnyStepOfTheFirstTwoMatchesNeitherStrandsNorPaysTwice) {
    Driver game;
    game.Tap("guest");
    for (Lesson const& lesson : firstLessons) KillAtEveryStep(game, lesson);
    game.ReachLobby();
    // Matches broken off by a kill must not be counted, however many there were.
    EXPECT_EQ(PlayerStats::GetUserInstance()->GameCount, 2);
    EXPECT_TRUE(PlayerExpertStore::Get(Mirel));
}

TEST(Tutorial, NorDoesAKillAtAnyLaterStep) {
    Driver game;
    EnterLobby(game);
    for (Lesson const& lesson : laterLessons) {
        game.ReachLobby();
        // Pending must come before the preparation, which may call the step up at once by loading
        // the lobby.
        MakePending(lesson.FirstStep);
        KillAtEveryStep(game, lesson);
    }
    game.ReachLobby();

    // The first match passes the carousel's step before anybody can see it.
    std::vector<std::string> tried{"ftue_stage_carousel"};
    for (auto const* lessons : {&firstLessons, &laterLessons})
        for (Lesson const& lesson : *lessons) tried.push_back(lesson.FirstStep);
    // Each step that has a trigger of its own must begin one of the lessons above, or be named as
    // an exception. A new one in the data fails here until it is added to a list.
    for (auto const& step : FTUEStore::All([](auto const& row) { return !row.Triggers.empty(); }))
        EXPECT_THAT(tried, testing::Contains(step->Reference));
}

TEST(Tutorial, QuittingByTheBackKeyTakesTheChainBack) {
    Driver game;
    EnterLobby(game);
    Give(Mirel, 3);
    MakePending("ftue_experts_screen_upgrade");
    game.Tap("Experts");
    PlayUntilStep(game, "ftue_experts_screen_upgrade_confirm");
    // These gems arrive while the chain is still unfinished. Quitting takes the state back to
    // before the chain, and the count below 1000 at the end shows that they went with it.
    Give("hard_currency", 1000);
    game.Back();
    game.Tap("leave");
    game.WaitUntil([&] { return game.HasQuit(); }, "the end");
    game.Restart();
    game.Tap("Experts");
    // The lesson begins again from its first step, and level 2 shows that the upgrade was made
    // once, not twice.
    PlayUntilDone(game, "ftue_experts_screen_upgrade");
    EXPECT_LT(Count("hard_currency"), 1000);
    EXPECT_EQ(PlayerExpertStore::Get(Mirel)->Level, 2);
}

TEST(Tutorial, WhoHasFoundALifelineIsNotMadeToBuyAnother) {
    Driver game;
    game.Tap("guest");
    ReachAQuestion(game);
    auto const gems = Count("hard_currency");
    // Uses up the whole stock, one lifeline on each question. Waiting until the question can no
    // longer be answered matters: otherwise the search for the next one would be content with the
    // same question.
    while (Count("powerup_fifty_fifty") > 0) {
        game.Tap("ftue_powerup_fifty_fifty");
        game.Answer(true);
        game.PlayOnUntil([&](Sight const&) { return !game.CanAnswer(); }, "the ladder");
        ReachAQuestion(game);
    }
    PlayUntilStep(game, "ftue_phase_win");
    // No step on the way to the end of the phase took gems for a new lifeline.
    EXPECT_EQ(Count("hard_currency"), gems);
}

TEST(Tutorial, TheFirstMistakeIsFree) {
    Driver game;
    game.Tap("guest");
    ReachAQuestion(game);
    auto const gems = Count("hard_currency");
    game.Answer(false);
    PlayUntilDone(game, "ftue_second_chance");
    // The same question takes a second answer after the lesson, and the chance cost no gems.
    game.Answer(true);
    EXPECT_EQ(Count("hard_currency"), gems);
}

TEST(Tutorial, TheExpertsTabExplainsItselfAndGivesTheFirstLesson) {
    Driver game;
    EnterLobby(game);
    MakePending("ftue_experts_screen_overview");
    MakePending("ftue_experts_screen_upgrade");
    Give("expert_zuri_askew", 3); // far down the list
    // Without coins the player could not pay for an upgrade himself, so reaching level 2 depends
    // on the lesson's help.
    SpendAll("soft_currency");

    game.Tap("Experts");
    // With both steps pending, the overview has to come first, and the lesson follows when it is
    // closed.
    game.WaitFor("ExpertInfoModal");
    game.Tap("ok");
    PlayUntilStep(game, "ftue_experts_screen_upgrade");
    Photograph(game, "tutorial-upgrade");
    game.ReachLobby();
    EXPECT_EQ(PlayerExpertStore::Get("expert_zuri_askew")->Level, 2);
    EXPECT_TRUE(FTUEManager::IsComplete("ftue_experts_screen_overview"));
    EXPECT_TRUE(FTUEManager::IsComplete("ftue_experts_screen_upgrade"));
}

TEST(Tutorial, TheFirstBoxOfTheShopIsAPresent) {
    Driver game;
    EnterLobby(game);
    Give("xp", LevelStore::XpRequired(3));
    MakePending("ftue_lobby_gacha_v2");
    // The stock is emptied before the lobby is loaded anew, so the box can't have been paid for
    // with gems.
    SpendAll("hard_currency");
    Quizora::Instance().TransitionToScene("Lobby", TransitionScene::Loader);
    PlayUntilStep(game, "ftue_lobby_gacha_select");
    Photograph(game, "tutorial-shop");
    PlayUntilDone(game, "ftue_lobby_gacha_v2");
    game.WaitFor("Tap to continue"); // the box has opened, though the player has no gem
    game.ReachLobby();
    game.Tap("Boxes");
    game.WaitFor("180"); // the next one has its price again
}

TEST(Tutorial, TheFirstEventPointsLeadToTheirEvent) {
    Driver game;
    EnterLobby(game);
    Give("xp", LevelStore::XpRequired(6));
    game.Wait(2);
    auto const events = EventService::GetAllActiveCampaignCollectionEvents();
    // The list is used through front() next, which is undefined for an empty vector.
    ASSERT_FALSE(events.empty());
    // The points must be there before the lobby is loaded, because they are what the lesson points
    // out.
    events.front()->Progress()->AddProgress(10);
    for (auto const* step : {"ftue_event_carousel", "ftue_first_event_complete"}) MakePending(step);
    Quizora::Instance().TransitionToScene("Lobby", TransitionScene::Loader);
    PlayUntilStep(game, "ftue_event_carousel_banner");
    Photograph(game, "tutorial-event");
    PlayUntilDone(game, "ftue_event_carousel");
    game.Wait(10);
    game.Back();
    PlayUntilDone(game, "ftue_first_event_complete");
}

TEST(Tutorial, TheFirstBetOfGemsIsDemonstratedAndFree) {
    // Without the season pass, which would introduce itself on its own page.
    Driver game({.Settings = {{"ab_test.battle_pass", "0"}}});
    EnterLobby(game);
    Give("xp", LevelStore::XpRequired(10));
    Give("soft_currency", 10'000);
    CarouselStageViewHelper::UpdateLastUnlockedStageToHUS(Quizora::User->Level);
    game.Restart();
    game.ReachLobby();
    // Made pending only in the lobby, so that the tap on play is what begins the lesson.
    MakePending("ftue_hard_currency_bets");
    auto const gems = Count("hard_currency");
    game.Tap("ftue_lobby_play");
    game.WaitFor("FTUEModal");
    game.Wait(2);
    Photograph(game, "tutorial-bets");
    auto const& bets =
        *Scenes::FindObject("Lobby")->GetBelow<StageView>()->Owner().FindBelow("gemBets")->Get<BetButtons>();
    // The demonstration has to start from the lowest bet, whatever was chosen before.
    EXPECT_EQ(bets.CurrentBet(), bets.MinBet());
    game.Tap("anywhere");
    // The bet rises by itself, one step at a time, and only the highest can be played.
    std::set<int> shown;
    game.WaitUntil(
        [&] {
            // Each look records the bet of that moment, and a set keeps a value once however long
            // it stays. The button to play becomes available at the end.
            shown.insert(bets.CurrentBet());
            return game.See().Find("lower/play") != nullptr;
        },
        "the demonstration");
    EXPECT_EQ(bets.CurrentBet(), bets.MaxBet());
    // As many different values as there are bets means that none was skipped: from 0 to 3 there
    // would have to be four. The next line excludes a range of a single bet, which would show no
    // rise.
    EXPECT_EQ(std::ssize(shown), bets.MaxBet() - bets.MinBet() + 1);
    EXPECT_GT(shown.size(), 1);
    EXPECT_EQ(game.See().Targets.size(), 1) << "a tap on anything else would end the lesson";
    Photograph(game, "tutorial-bets-play");
    game.PlayOnUntil([&](Sight const&) { return game.CanAnswer(); }, "the match");
    EXPECT_TRUE(FTUEManager::IsComplete("ftue_hard_currency_bets"));
    EXPECT_TRUE(Quizora::Instance().GameParameters()->Mode->HardCurrencyBet());
    // The match is played with a bet of gems, yet the stock is as it was before the lesson.
    EXPECT_EQ(Count("hard_currency"), gems);
}

TEST(Tutorial, AWaitingStepWithNothingToTapIsDroppedAndTheGameGoesOn) {
    Driver game;
    EnterLobby(game);
    for (auto const* step : {"ftue_phase_win", "ftue_question_lifelines"}) MakePending(step);
    using enum Model::FTUE::Trigger;
    // The last argument decides whether a step fits the moment: the same trigger is refused with 7
    // and accepted with 0.
    EXPECT_FALSE(FTUEManager::Trigger(PvPPhaseWin, *Quizora::User, 7));
    EXPECT_TRUE(FTUEManager::Trigger(PvPPhaseWin, *Quizora::User, 0));
    // Accepted although another step is already on the screen, so this one waits for its turn.
    EXPECT_TRUE(FTUEManager::Trigger(QuestionReached, *Quizora::User, 3)); // the lobby has no lifelines
    int resumed = 0;
    FTUEManager::SetOnAllComplete([&] { ++resumed; });

    // Early enough for the text to be still on its way.
    game.Wait(0.3);
    game.TapAt({0.5f, 0.5f});
    EXPECT_FALSE(FTUEManager::IsComplete("ftue_phase_win")) << "a tap while the text is typed does nothing";
    game.ReachLobby();
    EXPECT_TRUE(FTUEManager::IsComplete("ftue_phase_win"));
    // The waiting step was dropped rather than completed, so it stays due for a place that has
    // lifelines.
    EXPECT_FALSE(FTUEManager::IsComplete("ftue_question_lifelines"));
    // The callback reports the end of the whole queue, once, and not the end of each step.
    EXPECT_EQ(resumed, 1);
}

}
