// A player who has everything running, and what comes after: a clock that was wrong, days without a network, another
// device. He lives by the rules as the simulated players do, so a feature that they learn is held to this, too.
#include "app/EveryFeature.h"

#include <gmock/gmock.h>

using testing::IsEmpty;
using testing::Not;

namespace {

using EveryFeatureTest = EveryFeature;

TEST_P(EveryFeatureTest, LosesNothingAndPaysOnceWhateverComesAfter) {
    LiveOneDay();
    LiveOneDay();

    // A day without a network.
    game.SetNetwork(false);
    LiveOneDay();
    auto const won = PlayerData::ReadAllFromDB<Model::PlayerItem>();
    game.SetPaused(true);
    game.SetNetwork(true);
    StartAnew();
    for (auto const& item : won)
        if (item->Reference != "battle_pass_point") // goes to the season pass now
            EXPECT_GE(PlayerItemStore::GetQuantity(item->Reference), item->Quantity) << item->Reference;

    LiveOneDay();
    ClaimEverything();
    for (TimeSpan const error : {TimeSpan(366 * 24h), TimeSpan(-366 * 24h)}) {
        SCOPED_TRACE("a clock that is wrong by so many days: " + NumberText(error / 24h));
        auto const stored = EverythingStored();
        game.SetPaused(true);
        game.SetNetwork(false);
        game.SetClockError(error);
        game.Restart();
        game.ReachLobby();
        EXPECT_THAT(Changes(stored, EverythingStored()), IsEmpty());
        game.SetNetwork(true);
        StartAnew();
        EXPECT_THAT(Claim(), IsEmpty());
        game.SetPaused(true);
        game.SetClockError({});
        StartAnew();
        EXPECT_THAT(Claim(), IsEmpty());
    }

    auto const stored = EverythingStored();
    MoveTo("another");
    game.Tap("facebook");
    Arrive();
    EXPECT_THAT(Changes(stored, EverythingStored()), IsEmpty());
    EXPECT_THAT(Claim(), IsEmpty());

    game.MoveClock(24h);
    StartAnew();
    EXPECT_THAT(Claim(), Not(IsEmpty()));
    ClaimEverything();
    MoveTo("device");
    Arrive();
    EXPECT_THAT(Claim(), IsEmpty()) << "this device had not heard of it";
}

// Between them, every kind of live event runs on one of his visits.
INSTANTIATE_TEST_SUITE_P(, EveryFeatureTest, testing::Values(0, 12, 24, 32), testing::PrintToStringParamName());

}
