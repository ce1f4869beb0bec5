// Target events: the ladder of targets with its prizes, and the match that is played for one.
#include "core/flow/EventManager.h"
#include "events/EventService.h"
#include "events/LiveDynamicEvent.h"
#include "events/blaster/TargetBlasterHelper.h"
#include "events/blaster/TargetBlasterMode.h"
#include "events/blaster/TargetBlasterPayloads.h"
#include "events/blaster/screens/TargetBlasterProgressController.h"
#include "lobby/stages/StageOffer.h"
#include "match/results/Replay.h"
#include "player/PlayerStreaksProgress.h"
#include "tests/match/MatchFixture.h"

using namespace TargetBlasterHelper;
using Behaviour = FinalTierCompleteBehaviour;

namespace {

// The prizes are powers of ten, so a sum of gems tells which tiers were paid: 11 is the first two.
// The event runs for 48 hours, so a jump of 72 hours from any moment within it leads past its end.
constexpr char const* threeTargets = R"({"dynamic_event": [
    {"reference": "targets", "type": "TargetBlaster", "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-03T00:00:00Z",
     "affected_stages": [{"specific_stage": "dart_club"}],
     "target_blaster_tiers": [
         {"target": 3, "reward": {"item": "hard_currency", "base_amount": 1}, "save_cost": 5, "jump_question_last_tier_available": 2},
         {"target": 4, "reward": {"item": "hard_currency", "base_amount": 10}, "save_cost": 7, "jump_question_last_tier_available": 3},
         {"target": 5, "reward": {"item": "hard_currency", "base_amount": 100}, "save_cost": 9}]}]})";

// Won and Lost hand a score straight to Update and skip the match, while PlayForTarget runs a
// whole match through the mode on the event's stage. Both ways move the same stored progress,
// which Place reads back.
class TargetBlasterTest : public MatchFixture {
protected:
    TargetBlasterTest()
        : MatchFixture(threeTargets) {
        EventService::CheckContentReadinessForEvents();
        ReachLevel(9);
        Own("hard_currency", 1000);
        // By default a miss sends the player back to the first tier, but prizes already paid stay
        // marked as paid. Tests that need other rules change these settings between two calls of
        // Update.
        Lose("1", "0");
        AtTheTop(0);
    }

    static void Lose(char const* tier, char const* rewards) {
        Set("target_blaster.reset_tier_on_loss", tier);
        Set("target_blaster.reset_rewards_on_loss", rewards);
    }
    static void AtTheTop(int behaviour) {
        Set("target_blaster.final_tier_complete_behaviour", std::to_string(behaviour));
    }
    static std::shared_ptr<LiveDynamicEvent> Event() { return EventService::GetDynamicEvent("targets"); }
    static StageStore::Row Club() { return StageStore::Get("dart_club"); }
    // The score is exactly the current target, the smallest that hits. Lost gives one less, so the
    // two stand on either side of the border.
    static TargetBlasterHelper::ResultsData Won() {
        return Update(GetCurrentTier(*Event()).Target, *Event(), *Quizora::User);
    }
    static TargetBlasterHelper::ResultsData Lost() {
        return Update(GetCurrentTier(*Event()).Target - 1, *Event(), *Quizora::User);
    }
    // The first number is the raw index, which can stand one past the last tier: 3 on this ladder
    // of indexes 0 to 2. The second is the next prize to be paid, and after a miss it can be ahead
    // of the first.
    static std::pair<int, int> Place() {
        return {GetCurrentTierIndex(*Event(), false), FirstUnclaimedRewardIndex(*Event())};
    }
    static std::int64_t Gems() { return Owned("hard_currency"); }

    // On the event's stage, by the letters of MatchFixture.
    ::ResultsData const& PlayForTarget(std::string_view moves) {
        // The mode follows the stored progress, so a second call plays for the target that the
        // first match led to. The returned results belong to `match`, which the next call
        // replaces, so read them before playing again.
        target = Game::ModeFactory::Get(*Quizora::User, {.Stage = Club(), .Source = "test"}, 10);
        match.emplace(target);
        Play(moves);
        return *match->Results();
    }

    // Kept beside the match because the tests ask the mode about replays, labels and lifelines
    // once the match is over.
    std::shared_ptr<Game::IMode> target;
};

}

TEST_F(TargetBlasterTest, EachTargetIsPaidOnTheWayUpAndOnlyOnce) {
    EXPECT_EQ(Won().GrantedRewards.AllItemsGranted().Amount("hard_currency"), 1);
    EXPECT_EQ(Won().NewTierIndex, 2);
    EXPECT_EQ(Gems(), 1011);

    auto const missed = Lost();
    EXPECT_FALSE(missed.Won);
    EXPECT_EQ(missed.NewTierIndex, 0);
    // The player is back on tier 0 while the next unpaid prize is still that of tier 2. The next
    // two wins therefore pay nothing, and the third pays 100.
    EXPECT_EQ(Place(), std::pair(0, 2));
    EXPECT_TRUE(Won().GrantedRewards.IsEmpty()) << "it was paid before the miss";
    Won();
    EXPECT_EQ(Gems(), 1011);
    EXPECT_EQ(Won().GrantedRewards.AllItemsGranted().Amount("hard_currency"), 100);
}

TEST_F(TargetBlasterTest, WhatAMissCostsIsASetting) {
    Won();
    Lose("0", "0");
    EXPECT_EQ(Lost().NewTierIndex, 1);
    EXPECT_EQ(Place(), std::pair(1, 1));
    // Now the marks of paid prizes go as well, so the next hit on tier 0 pays its gem a second
    // time.
    Lose("1", "1");
    Lost();
    EXPECT_EQ(Place(), std::pair(0, 0));
    EXPECT_FALSE(Won().GrantedRewards.IsEmpty()) << "the way up pays again";
}

TEST_F(TargetBlasterTest, TheTopTargetLeadsWhereTheSettingSays) {
    struct Case {
        int Setting;
        Behaviour Leads;
        int NewTier;
        std::pair<int, int> Stored;
        bool GoesOn;
    };
    // Setting 0 begins again at the bottom, 1 keeps the player on the last target, and 7 gives
    // None and leaves him one past it. With 2 the result names tier 2 while 3 is stored, so the
    // reported and the stored place are checked apart.
    for (auto const& [setting, leads, newTier, stored, goesOn] :
         {Case{0, Behaviour::ResetProgress, 0, {0, 0}, true}, Case{1, Behaviour::MaintainTopPosition, 2, {2, 2}, true},
          Case{7, Behaviour::None, 3, {3, 3}, true}, Case{2, Behaviour::EndEvent, 2, {3, 3}, false}}) {
        AtTheTop(setting);
        // The cases share one fixture, so the ladder starts afresh here. Otherwise the place and
        // the count of completed ladders would carry over from the case before, and the count
        // would not be 1 each time.
        Event()->Progress()->SetNewEvent("targets");
        Won();
        Won();
        auto const top = Won();
        EXPECT_EQ(top.FinalTierCompleteBehaviour, leads) << setting;
        EXPECT_EQ(top.WonFinalTier(), leads != Behaviour::None) << setting;
        EXPECT_EQ(top.NewTierIndex, newTier) << setting;
        EXPECT_EQ(top.TimesCompletedFinalTier, 1) << setting;
        EXPECT_EQ(Place(), stored) << setting;
        EXPECT_EQ(Event()->IsActive(), goesOn) << setting;
        // The restart shows that the count was saved and not just held in memory. The events have
        // to be set up again before Event() is asked, as in the constructor.
        game.Restart();
        EventService::CheckContentReadinessForEvents();
        EXPECT_EQ(Event()->Progress()->CurrentTierLoop, 1) << "the count is stored, " << setting;
    }
}

TEST_F(TargetBlasterTest, APlaceAboveTheLadderCountsAsItsTop) {
    AtTheTop(7);
    // Three wins climb from 0 to 3, and the last two are played above the ladder, where the index
    // must not grow. For the target and for OldTierIndex, 3 is taken as 2, the tier that asks for
    // 5.
    for (int match = 0; match < 5; ++match) Won();
    EXPECT_EQ(Place(), std::pair(3, 3));
    EXPECT_EQ(GetCurrentTier(*Event()).Target, 5);
    EXPECT_EQ(Lost().OldTierIndex, 2);
}

TEST_F(TargetBlasterTest, GemsKeepTheTierOfALostMatchOnce) {
    Won();
    auto missed = Lost();
    // Keeping tier 1 costs 7, the price of the tier that was lost. Six gems would cover the 5 of
    // tier 0, so this amount tells the two prices apart.
    Own("hard_currency", 6);
    EXPECT_FALSE(SaveStreakProgress(missed, *Event(), *Quizora::User, *Club()));
    EXPECT_EQ(Place(), std::pair(0, 1));

    Own("hard_currency", 100);
    // A paid save writes the tier back to the stored progress and also changes `missed` itself. A
    // second call with the same object is refused and takes nothing, so 100 - 7 = 93 gems remain.
    EXPECT_TRUE(SaveStreakProgress(missed, *Event(), *Quizora::User, *Club()));
    EXPECT_TRUE(missed.TierSaved);
    EXPECT_EQ(missed.NewTierIndex, 1);
    EXPECT_EQ(Place(), std::pair(1, 1));
    EXPECT_FALSE(SaveStreakProgress(missed, *Event(), *Quizora::User, *Club())) << "a second tap";
    EXPECT_EQ(Gems(), 93);

    missed = Lost();
    game.now = game.now + std::chrono::hours(72);
    EXPECT_FALSE(SaveStreakProgress(missed, *Event(), *Quizora::User, *Club())) << "the event is over";
    EXPECT_EQ(Gems(), 93);
}

TEST_F(TargetBlasterTest, AMatchHasAsManyQuestionsAsItsTargetAndAllMustBeRight) {
    auto const before = PlayerStats::GetUserInstance();
    // Copied as a number, because `before` is read again after the matches.
    float const average = before->AverageCorrectQuestions();
    int const streak = PlayerStreaksProgress::Instance()->CurrentTopPrizeWinStreak;
    auto const coins = Owned("soft_currency");

    auto const& won = PlayForTarget("rrr");
    EXPECT_TRUE(won.Won());
    // Experience follows the last stage the player unlocked, while the fee checked below is that
    // of the event's stage.
    EXPECT_EQ(won.PlayerRewards.Amounts.GetTotalAmount("xp"), StageUnlockHelper::GetUserLastUnlockedStage()->XpReward);
    EXPECT_FALSE(won.PlayerRewards.ContainsGiftBox());
    EXPECT_EQ(won.TotalHardCurrency(), 1);
    EXPECT_EQ(Owned("soft_currency"), coins - Club()->BaseCost.Amount);
    EXPECT_TRUE(target->EligibleToPlayAgain());
    EXPECT_EQ(target->PlayAgainButtonLabel(), "Next target");
    // The hit moved the player on to the target of 4, and the next match has one question for each
    // right answer it asks for.
    EXPECT_EQ(target->ConstructReplayMode(0)->TierInfos().size(), 4u);

    // Three right answers were enough for the first target, but here the fourth must be right too.
    // The miss leads back to the first tier, hence the other label.
    EXPECT_TRUE(PlayForTarget("rrrw").Lost());
    EXPECT_EQ(target->PlayAgainButtonLabel(), "Start again");
    EXPECT_EQ(before->GameCount, 12);
    EXPECT_EQ(before->AverageCorrectQuestions(), average) << "ordinary matches stay as hard as they are";
    EXPECT_EQ(PlayerStreaksProgress::Instance()->CurrentTopPrizeWinStreak, streak);
}

TEST_F(TargetBlasterTest, ItIsPlayedWithoutDiscountAndWithLimitedLifelines) {
    // The discount is switched on with a chance of 1, so it is not luck that keeps it away from
    // this match.
    Set("ab_test.replay_discount", "1");
    Set("replay_discount.discount_chance_initial", "1");
    PlayForTarget("w");
    EXPECT_FALSE(Replay(target).DiscountTriggered());

    auto const price = StageOffer{Club()}.GetStageCost();
    EXPECT_EQ(price.TotalCost.Amount("soft_currency"), Club()->BaseCost.Amount);
    EXPECT_EQ(price.CostWithoutDiscountDaysReduction.Amount("soft_currency"),
              StageUnlockHelper::GetUserLastUnlockedStage()->BaseCost.Amount);
    EXPECT_TRUE(Game::TargetBlasterMode::GetCost(*Club(), Event().get(), true).TotalCost.AsItemAmountsList().empty());

    Set("target_blaster.extra_lives_per_game", "0");
    Set("target_blaster.extra_lives_per_question", "1");
    // With 0 as the limit per game, the nine in the second argument do not count against the
    // player. One in the first argument already meets the limit of 1 per question.
    EXPECT_TRUE(target->CanUseExtraLifeLifeline(0, 9, false));
    EXPECT_FALSE(target->CanUseExtraLifeLifeline(1, 0, true));
    Game::Logic logic(*target);
    // The first tier has 2 as its last question to jump. That counts from one while the index
    // counts from zero, so indexes 0 and 1 may be jumped and index 2, the deciding third question,
    // may not.
    for (auto const& [question, allowed] : {std::pair(0, true), {1, true}, {2, false}}) {
        logic.ActiveQuestion.SetTier(question, target->TierInfos().at(question));
        EXPECT_EQ(target->CanUseJumpQuestionLifeline(*Quizora::User, logic.ActiveQuestion, false), allowed) << question;
    }
}

TEST_F(TargetBlasterTest, OnceTheEventIsOverNoOtherMatchBegins) {
    PlayForTarget("rrr");
    game.now = game.now + std::chrono::hours(72);
    EXPECT_FALSE(target->EligibleToPlayAgain());
    // A caller that does not ask EligibleToPlayAgain first still gets no mode here.
    EXPECT_FALSE(target->ConstructReplayMode(0));
}

TEST_F(TargetBlasterTest, TheSaverComesBeforeTheMoveOnTheLadder) {
    std::vector<std::string> shown;
    HiddenListener listener("dialogs");
    listener->Listen(EventKeys::ShowTargetBlasterStreakSaverModal, [&](TargetBlasterStreakSaverModalData const& data) {
        shown.push_back("saver");
        // The results go back unchanged, which is how a player declines to save. The loss stands,
        // and the rank dialog follows.
        data.OnClose(data.TargetBlasterResults);
    });
    listener->Listen(EventKeys::ShowTargetBlasterRankChangeModal, [&](TargetBlasterRankChangeModalData const& data) {
        shown.push_back("rank");
        data.OnClose();
    });
    listener->Listen(EventKeys::ShowTargetBlasterCompleteModal, [&](TargetBlasterCompleteModalData const& data) {
        shown.push_back("complete");
        data.OnClose();
    });
    auto const play = [&](std::string_view moves) {
        shown.clear();
        int over = 0;
        auto const actions = PlayForTarget(moves).GetAdditionalActionsSortedByPriority();
        // Each action reports its end through the callback, and it can do so only once its dialog
        // is closed. A listener that did not call OnClose would leave `over` short of the number
        // of actions.
        for (auto const& action : actions) action->Play([&] { ++over; });
        EXPECT_EQ(over, std::ssize(actions));
        return shown;
    };
    using Dialogs = std::vector<std::string>;
    EXPECT_EQ(play("w"), Dialogs{"rank"}) << "nothing to save on the first tier";
    EXPECT_EQ(play("rrr"), Dialogs{"rank"});
    // The outer parentheses keep the comma inside the braces from splitting the macro's arguments.
    EXPECT_EQ(play("w"), (Dialogs{"saver", "rank"}));
    Set("target_blaster.streak_saver_enabled", "0");
    // The player must leave the first tier before the miss, since on that tier the saver stays
    // away whatever the setting says.
    play("rrr");
    EXPECT_EQ(play("w"), Dialogs{"rank"});
    play("rrr");
    play("rrrr");
    EXPECT_EQ(play("rrrrr"), (Dialogs{"rank", "complete"}));
    listener.Destroy();
}

TEST_F(TargetBlasterTest, ALongLadderIsShownAroundThePlayer) {
    auto const shown = [](int rungs, int player) {
        std::vector<Model::QuestionTierInfo> ladder(rungs);
        // The window holds 15 tiers, with six below the player where there is room: place 10 shows
        // 4 to 18. Place 17 would end at 25, so the window slides down to 5 to 19. A ladder of 8
        // is shown whole. The rows are made alike, so their indexes come from this call.
        auto const part = TargetBlasterProgressController::GetTierSubsetToDisplay(ladder, player, 15);
        return std::pair(part.front().Index, part.back().Index);
    };
    EXPECT_EQ(shown(20, 10), std::pair(4, 18));
    EXPECT_EQ(shown(20, 17), std::pair(5, 19));
    EXPECT_EQ(shown(20, 6), std::pair(0, 14));
    EXPECT_EQ(shown(8, 7), std::pair(0, 7));
}
