// A new player's first ten minutes, and the steps that come later.
#include "core/flow/EventManager.h"
#include "engine/objects/Scene.h"
#include "events/EventService.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/stages/CarouselStageViewHelper.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/IMode.h"
#include "match/Parameters.h"
#include "player/PlayerStats.h"
#include "tests/lobby/LobbyPlayer.h"

#include <gtest/gtest.h>

using namespace LobbyPlayer;

namespace {

constexpr char const* Mirel = "expert_mirel_tavisk";

void PlayUntilStep(Driver& game, std::string const& step) {
    game.PlayOnUntil(
        [&](Sight const& sight) {
            return FTUEManager::IsActive() && FTUEManager::ActiveFTUE()->Reference == step && !sight.Targets.empty();
        },
        step);
}

void PlayUntilDone(Driver& game, std::string const& step) {
    game.PlayOnUntil([&](Sight const&) { return FTUEManager::IsComplete(step); }, "the end of " + step);
}

void MakePending(std::string const& step) { PlayerAchievementStore::Remove(step); }

TEST(Tutorial, LeadsFromTheSplashToTheFirstExpertsAnswer) {
    Driver game;
    game.Tap("guest");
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
    EXPECT_FALSE(PlayerExpertStore::Get(Mirel)->CanUse());

    game.ReachLobby();
    EXPECT_EQ(PlayerStats::GetUserInstance()->GameCount, 2);
    EXPECT_TRUE(FTUEManager::IsComplete("ftue_lobby_collect_bank"));
    EXPECT_FALSE(FTUEManager::TransactionInProgress());
}

TEST(Tutorial, AKillAtAnyStepOfTheFirstBoxNeitherLosesItNorPaysItTwice) {
    Driver game;
    game.Tap("guest");
    PlayUntilStep(game, "ftue_lobby_giftbox");
    auto const coins = Count("soft_currency");
    for (auto const* step : {"ftue_lobby_giftbox_slot", "ftue_lobby_giftbox_start", "ftue_lobby_giftbox_rush"}) {
        SCOPED_TRACE(step);
        PlayUntilStep(game, step);
        game.Kill();
        PlayUntilStep(game, "ftue_lobby_giftbox");
        EXPECT_EQ(Count("soft_currency"), coins);
        EXPECT_FALSE(GiftBoxCellStore::HasActiveCell());
    }

    PlayUntilStep(game, "ftue_first_expert");
    auto const coinsWithTheBox = Count("soft_currency");
    game.Kill();
    PlayUntilStep(game, "ftue_lobby_game_2_play");
    EXPECT_EQ(Count("soft_currency"), coinsWithTheBox);
    EXPECT_TRUE(PlayerExpertStore::Get(Mirel));
    EXPECT_EQ(Count(Mirel), 0);
    EXPECT_TRUE(std::ranges::none_of(GiftBoxCellStore::All(), [](auto const& cell) { return cell->HasBox(); }));
}

TEST(Tutorial, TheFirstMistakeIsFree) {
    Driver game;
    game.Tap("guest");
    game.PlayOnUntil([&](Sight const& sight) { return game.CanAnswer() && sight.Dialogs.empty(); }, "a question");
    auto const gems = Count("hard_currency");
    game.Answer(false);
    PlayUntilDone(game, "ftue_second_chance");
    game.Answer(true);
    EXPECT_EQ(Count("hard_currency"), gems);
}

TEST(Tutorial, TheExpertsTabExplainsItselfAndGivesTheFirstLesson) {
    Driver game;
    EnterLobby(game);
    MakePending("ftue_experts_screen_overview");
    MakePending("ftue_experts_screen_upgrade");
    Give("expert_zuri_askew", 3); // far down the list
    SpendAll("soft_currency");

    game.Tap("Experts");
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
    ASSERT_FALSE(events.empty());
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

TEST(Tutorial, TheFirstBetOfGemsIsFree) {
    Driver game;
    EnterLobby(game);
    Give("xp", LevelStore::XpRequired(10));
    Give("soft_currency", 10'000);
    CarouselStageViewHelper::UpdateLastUnlockedStageToHUS(Quizora::User->Level);
    game.Restart();
    game.ReachLobby();
    MakePending("ftue_hard_currency_bets");
    auto const gems = Count("hard_currency");
    game.Tap("ftue_lobby_play");
    game.WaitFor("FTUEModal");
    game.Wait(2);
    Photograph(game, "tutorial-bets");
    PlayUntilStep(game, "ftue_hard_currency_bets_start_game");
    Photograph(game, "tutorial-bets-play");
    game.PlayOnUntil([&](Sight const&) { return game.CanAnswer(); }, "the match");
    EXPECT_TRUE(FTUEManager::IsComplete("ftue_hard_currency_bets"));
    EXPECT_TRUE(Quizora::Instance().GameParameters()->Mode->HardCurrencyBet());
    EXPECT_EQ(Count("hard_currency"), gems);
}

TEST(Tutorial, AWaitingStepWithNothingToTapIsDroppedAndTheGameGoesOn) {
    Driver game;
    EnterLobby(game);
    for (auto const* step : {"ftue_phase_win", "ftue_question_lifelines"}) MakePending(step);
    using enum Model::FTUE::Trigger;
    EXPECT_FALSE(FTUEManager::Trigger(PvPPhaseWin, *Quizora::User, 7));
    EXPECT_TRUE(FTUEManager::Trigger(PvPPhaseWin, *Quizora::User, 0));
    EXPECT_TRUE(FTUEManager::Trigger(QuestionReached, *Quizora::User, 3)); // the lobby has no lifelines
    int resumed = 0;
    FTUEManager::SetOnAllComplete([&] { ++resumed; });

    game.Wait(0.3);
    game.TapAt({0.5f, 0.5f});
    EXPECT_FALSE(FTUEManager::IsComplete("ftue_phase_win")) << "a tap while the text is typed does nothing";
    game.ReachLobby();
    EXPECT_TRUE(FTUEManager::IsComplete("ftue_phase_win"));
    EXPECT_FALSE(FTUEManager::IsComplete("ftue_question_lifelines"));
    EXPECT_EQ(resumed, 1);
}

}
