// Where people play, the services stand on the same clock as the game. One visit with that clock wrong, or two months
// away, takes nothing from the player.
#include "app/EveryFeature.h"
#include "core/numbers/Numbers.h"
#include "events/EventService.h"
#include "events/battlepass/BattlePassPoints.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/bingo/PlayerBingoGoalEventGoalProgress.h"
#include "events/bingo/PlayerBingoGoalEventProgress.h"
#include "events/guests/ExpertEventLeaderboardService.h"
#include "events/guests/PlayerExpertEventLeaderboardSupportDataStore.h"
#include "events/streaks/PlayerGiftboxStreakEventProgress.h"
#include "events/streaks/gembash/PlayerGemBashEventProgress.h"
#include "lobby/goals/PlayerGoal.h"
#include "lobby/goals/PlayerMetaGoal.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "player/PlayerStreaksProgress.h"
#include "shop/offers/stepup/PlayerStepUpOfferStore.h"
#include "shop/producers/PlayerItemProducerStore.h"
#include "shop/stamps/PlayerStampCardStore.h"
#include "shop/vip/VIPHelper.h"

#include <gmock/gmock.h>

using testing::IsEmpty;
using testing::Not;

namespace {

// Compares snapshots of what the player owns, taken before and after the game is started under a
// moved clock. Possessions flattens many stores into one map of names and counts, so that Losses
// needs a single rule for all of them.
class WrongClockTest : public EveryFeature {
protected:
    // What he has paid for, won or begun, each with a count that a visit may raise and never lower.
    using Owned = std::map<std::string, std::int64_t>;

    // The prefix in each key keeps stores apart, because an item and a room could share a
    // reference. Items with a count of zero are left out, so an item that is used up later shows
    // as missing rather than as zero.
    static Owned Possessions() {
        Owned owned;
        for (auto const& item : ItemStore::All())
            if (auto const count = PlayerItemStore::GetQuantity(item->Reference); count > 0)
                owned["item " + item->Reference] = count;
        for (auto const& event : EventService::GetActiveEvents())
            owned["points of " + event->Reference()] = event->Progress()->Progress;
        NotePasses(owned);
        NoteStreaksAndCards(owned);
        NoteGoals(owned);
        // The count here is the moment of expiry, so a fountain that would run dry earlier than
        // before is reported as a loss.
        for (auto const& fountain : Model::PlayerItemProducerStore::All())
            owned["fountain " + fountain.ItemProducer->Reference] = fountain.ExpirationDate().Ticks();
        for (auto const& card : Model::PlayerStampCardStore::All())
            owned["stamps " + NumberText(card.GenerationIndex)] = card.Rewards.ProgressMade;
        for (auto const& offer : Model::PlayerStepUpOfferStore::All())
            owned["steps of " + offer.StepUpOffer->Reference] = offer.RewardTrack.RewardsClaimed;
        // Being in the map is what counts for a room: one that is locked again drops out, and
        // Losses reports it as gone.
        for (auto const& room : Model::PlayerLockedStageStore::Instance().Unlocked())
            owned["room " + room->Reference] = 1;
        // Without a membership there is no entry. With one, an end that moves closer is a loss and
        // a later end is not.
        if (auto const end = VIPHelper::GetVipEndTime()) owned["membership"] = end->Ticks();
        return owned;
    }

    // The flags are stored as 0 or 1, so losing the premium track reads as 1 became 0. If no pass
    // is active any more, its three entries are missing, which counts as a loss as well.
    static void NotePasses(Owned& owned) {
        if (auto const pass = Model::PlayerBattlePassStore::FirstActive()) {
            owned["premium season"] = pass->HasUnlockedPaidRewardTrack;
            owned["crowns"] = pass->MaxProgressMade();
            owned["season's prizes claimed"] = pass->PaidRewardTrack.RewardsClaimed;
        }
        auto const streak = Model::PlayerGiftboxStreakEventProgressStore::LastRecorded();
        // A record can remain from an event the player is no longer enrolled in, so it is checked
        // before its numbers are used.
        if (streak && streak->EnrolledInActiveGiftboxStreakEvent()) {
            owned["premium streak"] = streak->PremiumTrackUnlocked;
            owned["rung of the streak"] = streak->CurrentTierIndex;
        }
    }

    static void NoteStreaksAndCards(Owned& owned) {
        owned["days in a row"] = PlayerStreaksProgress::Instance()->CurrentLoginStreak;
        owned["days with a match"] = PlayerStreaksProgress::Instance()->CurrentDailyGamePlayedStreak;
        auto const rush = Model::PlayerGemBashEventProgressStore::LastRecordedProgress();
        if (rush && rush->EnrolledInActiveEvent()) owned["gems of the rush"] = rush->GemSpendCount;
        auto const bingo = PlayerBingoGoalEventProgressStore::LastRecorded();
        // The stored goals are listed only while he is enrolled, so goals outside an active bingo
        // are not mistaken for his.
        if (bingo && bingo->EnrolledInActiveEvent())
            for (auto const& goal : PlayerBingoGoalEventGoalProgressStore::GetAllStoredPlayerBingoGoalEventGoals())
                owned["bingo " + goal->Reference] = goal->CurrentGoalProgress;
        for (auto const& guest : EventService::GetActiveLimitedTimeExperts())
            owned["ranking of " + guest.second->Reference()] = TakesPartInRanking(guest.second->Reference());
    }

    // Or has its reward already.
    static bool TakesPartInRanking(std::string const& event) {
        ExpertEventLeaderboardService::GetLastKnownRank(event); // as his page does
        auto const record = PlayerExpertEventLeaderboardSupportDataStore::Instance();
        // The stored result must belong to this very event. If it does and the reward is claimed,
        // a ranking that no longer runs is not a loss.
        bool const isPaid =
            record->PreviousLeaderboard().EventReference == event && record->PreviousLeaderboardRewardClaimed();
        return isPaid || ExpertEventLeaderboardService::GetLeaderboardForRunningExpertEvent(event);
    }

    // Progress and claim have separate entries, so a claimed goal that becomes claimable again is
    // noticed even if its progress is unchanged. A goal that stops being active goes missing.
    static void NoteGoals(Owned& owned) {
        for (auto const& goal : PlayerGoalStore::AllActive()) {
            owned["goal " + goal->GoalReference] = goal->Progress;
            owned["goal claimed " + goal->GoalReference] = goal->RewardClaimed;
        }
        if (auto const stars = PlayerMetaGoalHelper::GetActiveMetaGoal())
            owned["stars of " + stars->Reference] = stars->Progress;
    }

    // Walks through the earlier snapshot only, so anything gained since is ignored. With 5 before,
    // 5 or 7 now is fine, 3 gives "5 became 3" and a missing name gives "5 became nothing". A
    // missing name is a loss even if its count was 0.
    static std::vector<std::string> Losses(Owned const& before, Owned const& now) {
        std::vector<std::string> losses;
        for (auto const& [name, count] : before)
            if (auto const found = now.find(name); found == now.end() || found->second < count)
                losses.push_back(name + ": " + NumberText(count) + " became " +
                                 (found == now.end() ? "nothing" : NumberText(found->second)));
        return losses;
    }

    // What he does not happen to buy himself on these days.
    static void BuyWhatIsMissing() {
        // A fountain needs both the item itself and a record of when it started, and Possessions
        // reads the two from different stores.
        for (auto const& producer : ItemProducerStore::All()) {
            PlayerItemStore::SetQuantity(producer->Reference, 1);
            Model::PlayerItemProducerStore::Write({producer, QzoSystemTime::Now()});
        }
        auto streak = Model::PlayerGiftboxStreakEventProgressStore::LastRecorded();
        // Leaves only the streak out; the fountains have been bought by now.
        if (!streak || !streak->EnrolledInActiveGiftboxStreakEvent()) return;
        streak->PremiumTrackUnlocked = true;
        // The highest rung is raised together with the current one, so that the record does not
        // claim a rung above the highest reached.
        streak->CurrentTierIndex = streak->HighestReachedTierIndex = 3;
        Model::PlayerGiftboxStreakEventProgressStore::Write(*streak);
    }

    // Two starts make one visit: the first runs with the error, the second after it was taken
    // back. What the caller reads afterwards is therefore the state under the right clock,
    // including whatever the wrong one left behind.
    void VisitWithClockWrongBy(TimeSpan error) {
        game.SetPaused(true);
        game.SetClockError(error, Driver::ServicesAre::OnTheDevice);
        StartAnew();
        game.SetPaused(true);
        game.SetClockError({});
        StartAnew();
    }
};

TEST_P(WrongClockTest, TakesNothing) {
    LiveOneDay();
    LiveOneDay();
    BuyWhatIsMissing();
    // Things written straight into the stores go through one ordinary start before the snapshot,
    // so that what such a start changes is not blamed on the clock.
    StartAnew();
    auto const owned = Possessions();
    // Each round is compared with the same first snapshot, so a loss stays visible in later
    // rounds. The errors do not add up, because each visit ends with the error at zero; -40 is a
    // clock that runs behind.
    for (int const days : {1, 5, 10, 40, -40, 366}) {
        VisitWithClockWrongBy(days * 24h);
        EXPECT_THAT(Losses(owned, Possessions()), IsEmpty()) << "after a visit with the clock wrong by days: " << days;
    }
}

TEST_P(WrongClockTest, TwoMonthsAwayPayWhatWasWon) {
    LiveOneDay();
    for (auto const& event : EventService::GetActiveCollectionEvents())
        EventService::GrantCollectionPoints(*Quizora::User, *event, 2000);
    BattlePassPoints::Add("battle_pass_point", 60, BattlePassPoints::Source::Debug, "test");
    std::vector<std::string> owing;
    // Keeps references rather than the events themselves, which are looked up afresh after the
    // restart.
    for (auto const& event : EventService::GetActiveEvents())
        if (event->Kind().PayOnceEnded && event->HasClaimableReward(*Quizora::User))
            owing.push_back(event->Reference());
    // With nothing owing, the loop at the end would check nothing and the test would still pass.
    ASSERT_THAT(owing, Not(IsEmpty()));
    game.SetPaused(true);
    game.MoveClock(51 * 24h);
    StartAnew();
    for (auto const& reference : owing) {
        auto const event = EventService::GetEvent(reference);
        // Has to stop the test here, because the next line uses the event.
        ASSERT_TRUE(event) << reference << " is forgotten";
        EXPECT_FALSE(event->HasClaimableReward(*Quizora::User)) << reference << " has not paid";
    }
}

// Each test runs once for each of the four values. The test bodies do not read the value
// themselves.
INSTANTIATE_TEST_SUITE_P(, WrongClockTest, testing::Values(0, 12, 24, 32), testing::PrintToStringParamName());

}
