// The shipped room: it opens after three matches, stays for a day (three with its pass), and is away for three.
#include "lobby/rooms/LockedStageRewardUpdater.h"
#include "lobby/rooms/LockedStageSchedule.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/rooms/screens/LockedStageRewardTrack.h"
#include "lobby/stages/StageOffer.h"
#include "tests/match/MatchFixture.h"

using namespace std::chrono_literals;
using Model::LockedStageController;
using State = LockedStageController::State;

namespace {

LockedStageStore::Row Carnival() { return LockedStageStore::Get("carnival"); }
LockedStageController Room() { return Model::PlayerLockedStageStore::Instance().GetPlayerLockedStage(*Carnival()); }
// Entering the lobby also moves the room on to its next state. Several tests call this for that
// effect and ignore the answer.
bool LobbyAnnouncesIt() { return !LockedStageSchedule::UpdateOnLobbyEnter().empty(); }

class RoomTest : public MatchFixture {
protected:
    RoomTest() { Set("ab_test.mini_challenges", "0"); }

    // Counts the parameter down, so zero or a negative number plays nothing.
    void PlayMatches(int count) {
        while (count-- > 0) {
            Begin(never);
            Play("w");
        }
    }
    // The level comes first because matches played below it don't count towards opening. The lobby
    // entry before the matches must stay silent and the one after them must announce the room. A
    // second entry would be silent again.
    void Open() {
        ReachLevel(10);
        ASSERT_FALSE(LobbyAnnouncesIt());
        PlayMatches(3);
        ASSERT_TRUE(LobbyAnnouncesIt());
    }
    // The old match is released before its mode is replaced, and the new one is built on the new
    // mode. The mode stays in the fixture so that a test can compare its prices with the page.
    void BeginInRoom() {
        match.reset();
        mode = std::dynamic_pointer_cast<Game::PvPMode>(
            Game::ModeFactory::Get(game.Player(), {.Stage = Carnival()->LockedRoom(), .Source = "test"}, 10));
        match.emplace(mode);
    }
    // Lets time pass without the game running, starts it again and enters the lobby once, so that
    // the state read at the end is up to date. The span may be negative, which sets the clock
    // back.
    State After(TimeSpan closed) {
        game.Pass(closed);
        game.Restart();
        LobbyAnnouncesIt();
        return Room().CurrentState();
    }
};

}

TEST_F(RoomTest, OpensClosesAndComesBackWhileTheGameIsClosed) {
    ReachLevel(7);
    LobbyAnnouncesIt();
    PlayMatches(3);
    EXPECT_FALSE(LobbyAnnouncesIt()) << "matches below the room's level don't count";
    Open();
    EXPECT_FALSE(LobbyAnnouncesIt());

    // The spans add up from the opening: 23h is still open, 24h is closed. The absence then lasts
    // 72h: after 71h the room is still away, one hour later it is merely locked and needs three
    // new matches.
    EXPECT_EQ(After(23h), State::UnlockedState);
    EXPECT_EQ(After(1h), State::CooldownState);
    EXPECT_EQ(After(71h), State::CooldownState);
    EXPECT_EQ(After(1h), State::LockedState);
    PlayMatches(3);
    EXPECT_TRUE(LobbyAnnouncesIt());
    EXPECT_EQ(LockedStageSchedule::ForecastOf(Room()).LockTime, game.now + 24h);
}

TEST_F(RoomTest, NoClockThatRunsAheadClosesItForGood) {
    Open();
    // Without the server's time the game has just the device's clock to go by. Two days ahead, the
    // room reads as closed, but that must not be stored as final: once the right time is back, the
    // same visit is open again.
    QzoSystemTime::RemoveServerTime();
    game.now += 48h;
    LobbyAnnouncesIt();
    EXPECT_FALSE(LockedStageSchedule::IsStillOpen(*Carnival()));
    game.now -= 48h;
    QzoSystemTime::SetServerTime(game.now);
    LobbyAnnouncesIt();
    EXPECT_TRUE(LockedStageSchedule::IsStillOpen(*Carnival()));
}

TEST_F(RoomTest, PrizesWonWhileTheClockWasSlowComeOnce) {
    Open();
    // The clock falls 40 days back right after the opening, and moving it forward by the same span
    // later returns to the moment of opening. The room is thus within its day at both ends, and
    // the progress of 70 must survive with no milestone left to pay again.
    ASSERT_EQ(After(-40 * 24h), State::UnlockedState);
    BeginInRoom();
    Play(std::string(15, 'r'));
    ASSERT_EQ(Room().RewardTrack.ProgressMade, 70u);
    EXPECT_EQ(After(40 * 24h), State::UnlockedState);
    EXPECT_EQ(Room().RewardTrack.ProgressMade, 70u);
    EXPECT_EQ(Room().RewardTrack.UnclaimedRewards().size(), 0u);
}

TEST_F(RoomTest, KeepsItsPriceAndPaysWhatItsPageShows) {
    Open();
    // The price is twice the base cost of stage_04 and belongs to the level at which the room
    // opened. Reaching level 20 afterwards must change neither the offer nor the mode.
    int const price = 2 * StageStore::Get("stage_04")->BaseCost.Amount;
    ReachLevel(20);
    StageOffer const offer{Carnival()->LockedRoom()};
    BeginInRoom();
    EXPECT_EQ(offer.GetStageCost().TotalCost.Amount("soft_currency"), price);
    EXPECT_EQ(mode->EntryPrice().Amount("soft_currency"), price);
    // The page's figure and the mode's last rung may differ by up to two coins.
    EXPECT_NEAR(offer.MaxCurrencyReward(), mode->TierInfos().back().CumulativeSoftCurrencyAmount, 2);
}

TEST_F(RoomTest, ThePassLengthensThisVisitAndTheNext) {
    Open();
    DateTime const opened = game.now;
    EXPECT_EQ(LockedStageSchedule::PremiumExtensionHours(*Carnival()), 48);
    // The plain visit would end 24h after opening. The pass is bought at 20h and the lobby is next
    // entered at 25h, so an extension applied just in a running lobby would come too late. With it
    // the lock moves to 24 + 48 = 72h.
    game.Pass(20h);
    Own("carnival_pass", 1);
    EXPECT_EQ(After(5h), State::UnlockedState) << "also when the game ended with the purchase";
    EXPECT_EQ(LockedStageSchedule::ForecastOf(Room()).LockTime, opened + 72h);
    EXPECT_FALSE(Carnival()->CanPurchasePremium(game.Player()));

    // 25h + 47h reaches the 72h exactly, and the usual 72h of absence follow.
    EXPECT_EQ(After(47h), State::CooldownState);
    EXPECT_EQ(After(72h), State::LockedState);
    PlayMatches(3);
    ASSERT_TRUE(LobbyAnnouncesIt());
    EXPECT_EQ(After(25h), State::UnlockedState) << "the pass holds from the moment that the room opens";
}

TEST_F(RoomTest, OffersItsPassOnce) {
    Open();
    EXPECT_FALSE(Room().ShouldPromptPremiumPurchase());
    // The offer needs four matches beyond the three that opened the room. Once it is marked as
    // seen, further matches don't bring it back.
    PlayMatches(4);
    EXPECT_TRUE(Room().ShouldPromptPremiumPurchase());
    Room().MarkPromptAsSeen();
    EXPECT_FALSE(Room().ShouldPromptPremiumPurchase());
    PlayMatches(1);
    EXPECT_FALSE(Room().ShouldPromptPremiumPurchase()) << "not again after every match";
}

TEST_F(RoomTest, AMatchPaysEachMilestoneOnce) {
    Open();
    auto const halves = Owned("powerup_fifty_fifty");
    BeginInRoom();
    Play(std::string(15, 'r'));
    // One match can pass several milestones, and its results list each of them, here three.
    EXPECT_EQ(match->Results()->LockedStageGrantedRewards.size(), 3u);
    EXPECT_GE(Owned("powerup_fifty_fifty"), halves + 2);

    game.Restart();
    EXPECT_EQ(Room().RewardTrack.ProgressMade, 70u);
    BeginInRoom();
    // This match earns no points. The milestones passed before the restart must not be granted
    // again on the strength of the stored progress.
    Play("w");
    EXPECT_THAT(match->Results()->LockedStageGrantedRewards, testing::IsEmpty());
    EXPECT_EQ(Room().RewardTrack.ProgressMade, 70u);
}

TEST(RoomRowsTest, AMilestoneShowsAllItsRewards) {
    LoadedGame game(R"({"reward_track": [{"reference": "carnival", "one_time_rewards": [{"milestone": 5, "reward": [
        {"item": "hard_currency", "base_amount": 3}, {"item": "soft_currency", "base_amount": 40}]}]}]})");
    LobbyAnnouncesIt();
    ResultsData results;
    // Five points land exactly on the milestone, which must count as reached. Its two items arrive
    // as a single entry, so the count of entries is 1 while both amounts can be read from it.
    Game::LockedStageRewardUpdater(Carnival()).AddPoints(5, results);
    ASSERT_EQ(results.LockedStageGrantedRewards.size(), 1u);
    auto const shown = results.LockedStageGrantedRewards.front().second.AllItemsGranted();
    EXPECT_EQ(shown.Amount("hard_currency"), 3);
    EXPECT_EQ(shown.Amount("soft_currency"), 40);
}

TEST(RoomRowsTest, ARoomWhoseEveryCheckPassesComesToRest) {
    LoadedGame game(R"({"dynamic_criteria": [{"reference": "at_once", "type": "FinishGame", "enabled": true}],
                        "locked_stage_conditions": [{"reference": "carnival", "locks_when_any": ["at_once"]}]})");
    game.Player().Level = 10;
    // The closing condition already holds when the room is updated. The call has to return all the
    // same, with nothing announced and the room locked, instead of passing from state to state
    // without end.
    EXPECT_FALSE(LobbyAnnouncesIt());
    EXPECT_EQ(Room().CurrentState(), State::LockedState);
}

TEST(RoomTrackTest, TheBarFillsEvenlyFromNodeToNode) {
    View::LockedStageRewardTrack::Milestones const milestones{{10, {}}, {20, {}}, {120, {}}, {500, {}}};
    struct Case {
        int Shown, Progress;
        float Fill;
    };
    // Each shown node takes an equal share of the bar, however far apart the milestones lie. With
    // four shown, 70 is two shares plus half of the way from 20 to 120: 0.5 + 0.125 = 0.625. With
    // two shown, the last two milestones count and the bar starts at 20, so 70 gives half of one
    // half, 0.25. Progress beyond the end stays at 1, and with none shown the bar is full.
    for (auto const [shown, progress, fill] :
         {Case{4, 5, 0.125f}, {4, 20, 0.5f}, {4, 70, 0.625f}, {4, 900, 1}, {2, 20, 0}, {2, 70, 0.25f}, {0, 500, 1}})
        EXPECT_FLOAT_EQ(View::LockedStageRewardTrack::ProgressAsSliderPercentage(milestones, shown, progress), fill)
            << progress << " with " << shown;
}
