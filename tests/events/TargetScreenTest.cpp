// A week of targets by taps: a hit whose prize is a box, and a miss that gems make good.
#include "core/flow/keys/RewardKeys.h"
#include "events/LiveDynamicEvent.h"
#include "events/blaster/TargetBlasterHelper.h"
#include "tests/events/EventJourney.h"

using namespace std::chrono_literals;

// The tests put the player on a tier through the stored progress, then play and answer the dialogs
// by taps. What the screens show is checked against the progress, the purse and the count of
// opened boxes. Targets() dereferences the active event, so such an event must be running whenever
// a helper uses it.
class TargetScreenTest : public EventJourney {
protected:
    TargetScreenTest() {
        game.emplace(DriverOptions{.Language = Language(), .Player = "veteran", .Settings = {{"ab_test.vip", "0"}}});
        ComeBack(37h);
        PlayerItemStore::SetQuantity("soft_currency", 20'000);
    }
    static LiveDynamicEvent& Targets() {
        return *EventService::GetActiveDynamicEventOfType(Model::DynamicEvent::Types::TargetBlaster);
    }
    void AimAt(int tier) {
        // The place is written before the page is opened, so that the wall and the match both
        // start from this tier.
        Targets().Progress()->OverWriteProgressAndApply(tier);
        GoTo("Events");
        game->Tap(Targets().Name());
        game->Wait(1);
        Picture("target-wall-" + std::to_string(tier));
        game->Tap("go");
        game->Tap("lower/play");
    }
    void Reach(char const* what) {
        game->PlayOnUntil([what](Sight const& sight) { return sight.Shows(what); }, what);
    }
    static int Place() { return TargetBlasterHelper::GetCurrentTierIndex(Targets(), false); }
};

TEST_F(TargetScreenTest, APrizeThatCoversTheLadderIsRevealedOnce) {
    auto const& tiers = Targets().Row().TargetBlasterTiers;
    auto const box = std::ranges::find_if(tiers, [](auto const& tier) {
        return ItemStore::TypeOf(tier.Reward.ItemReference) == Model::Item::Types::GiftBox;
    });
    // Without a tier that pays a box, the difference below would be an index past the ladder, so
    // the test stops here.
    ASSERT_NE(box, tiers.end());
    int const tier = static_cast<int>(box - tiers.begin());
    int const opened = Opened();
    int reveals = 0;
    AimAt(tier);
    Reach("TargetBlasterRankChangeModal");
    // Listening starts at the rank dialog, so `reveals` counts just what follows it. `opened` was
    // read before the match and covers the whole way.
    HiddenListener listener("reveals");
    listener->Listen(EventKeys::BoxOpenViewBegin, [&] { ++reveals; });
    Reach("playAgain");
    EXPECT_EQ(reveals, 1);
    EXPECT_EQ(Opened(), opened + 1);
    EXPECT_EQ(Place(), tier + 1);
    EXPECT_TRUE(game->See().Shows("Next target"));
    listener.Destroy();
}

TEST_F(TargetScreenTest, WhoLacksGemsForHisPlaceGetsToTheStoreAndBack) {
    AimAt(2);
    // The purse is emptied once the match has begun, so the lack of gems is first felt at the
    // saver.
    PlayerItemStore::SetQuantity("hard_currency", 0);
    game->PlayOnUntil([&](Sight const&) { return game->CanAnswer(); }, "a question");
    game->Answer(false);
    game->Tap("decline");
    game->WaitFor("TargetBlasterStreakSaverModal");
    // The loss is already stored while the saver is open, and saving puts the place back. Leaving
    // the dialog unpaid therefore needs no undoing.
    EXPECT_EQ(Place(), 0);

    game->Tap("save");
    game->WaitFor("Not enough gems to keep your place");
    game->Back();
    game->WaitFor("TargetBlasterStreakSaverModal");
    EXPECT_EQ(Place(), 0);
    PlayerItemStore::SetQuantity("hard_currency", 100);
    game->Tap("save");
    game->WaitFor("playAgain");
    EXPECT_EQ(Place(), 2);
    EXPECT_EQ(Gems(), 100 - TargetBlasterHelper::GetSaveCost(Targets(), 2));
    EXPECT_TRUE(game->See().Shows("Try again"));
}
