// Puzzles whose tiles are offers: what a purchase uncovers, and what each tile pays.
#include "events/EventService.h"
#include "events/puzzles/SetLtoProgressTracker.h"
#include "lobby/cosmetics/CosmeticItemSources.h"
#include "shop/offers/PlayerOfferStore.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/records/Purchase.h"
#include "tests/data/LoadedGame.h"

namespace {

// Six tiles in two rows that pay, then four tiles that pay together.
constexpr char const* oneSet = R"({
    "dynamic_event": [
        {"reference": "march", "type": "SetLto", "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-03T00:00:00Z"},
        {"reference": "april", "type": "SetLto", "start_time": "2027-04-01T00:00:00Z", "end_time": "2027-04-03T00:00:00Z"}],
    "set_lto": [{"reference": "set", "events": ["march", "april"], "puzzles": ["six", "four"]}],
    "set_lto_puzzle": [
        {"reference": "six", "rows_of_offers": ["a", "b"], "question": "riddle.egg"},
        {"reference": "four", "rows_of_offers": ["c", "d"], "question": "riddle.egg",
         "full_completion_reward": {"item": "hat_crown", "base_amount": 1, "alternate_reward": "owned_cosmetic"}}],
    "set_lto_row": [
        {"reference": "a", "offers": ["riddle_1_1", "riddle_1_2", "riddle_1_3"], "row_completion_reward": {"item": "powerup_jump_question", "base_amount": 2}},
        {"reference": "b", "offers": ["riddle_1_4", "riddle_1_5", "riddle_1_6"], "row_completion_reward": {"item": "powerup_jump_question", "base_amount": 5}},
        {"reference": "c", "offers": ["riddle_2_2", "riddle_2_3"], "row_completion_reward": {"item": "powerup_jump_question", "base_amount": 100}},
        {"reference": "d", "offers": ["riddle_2_4", "riddle_2_5"]}]})";

// Checks the rules of the puzzles on a small set of its own, without any page. Two events, in
// March and in April, share the set, whose first picture pays by rows and whose second pays as a
// whole. Tests buy tiles with gems and then compare three things: the tracker's progress, the
// items owned and the offers. Progress belongs to the event that is running, so the events must be
// checked after each load, in the constructor as well as in ComeBack.
struct PuzzleTest : testing::Test {
    PuzzleTest() {
        EventService::CheckContentReadinessForEvents();
        game.Player().UnsafeGrant("hard_currency", nullptr, 1000, true);
    }
    static Model::SetLto const& Set() { return *SetLtoStore::Get("set"); }
    // Looks the set up by name and not as the active one, so that progress can still be read after
    // the event has ended.
    static Model::SetLtoProgressTracker Tracker() { return Model::SetLtoProgressTracker(SetLtoStore::Get("set")); }
    // Takes the end of the name: "1_2" buys riddle_1_2. True means that the purchase went through,
    // not that a tile was uncovered.
    static bool Buy(std::string const& tile) {
        return PurchaseGrants::BuyWithCurrency({.Purchase = PurchaseStore::Get("riddle_" + tile)}).has_value();
    }
    std::int64_t Owned(char const* item) { return game.Player().ItemCount(item); }
    void ComeBack() {
        game.Restart();
        EventService::CheckContentReadinessForEvents();
    }

    LoadedGame game{oneSet};
};

}

TEST_F(PuzzleTest, TilesAreCountedAcrossThePictures) {
    EXPECT_EQ(Set().TotalOfferCount(), 10);
    // Tiles bought, the index of the picture they lead to, and how many fall to each picture. Of 9
    // tiles, 6 fill the first and 3 go to the second. 20 is more than the set has: the counts stop
    // at 6 and 4, and the index stays on the last picture.
    for (auto const& [bought, puzzle, inFirst, inSecond] : std::vector<std::array<int, 4>>{
             {0, 0, 0, 0}, {3, 0, 3, 0}, {5, 0, 5, 0}, {6, 1, 6, 0}, {9, 1, 6, 3}, {10, 1, 6, 4}, {20, 1, 6, 4}}) {
        EXPECT_EQ(Set().FirstIncompleteOrLastCompletePuzzleIndex(bought), puzzle) << bought;
        EXPECT_EQ(Set().GetOffersCompletedInPuzzle(bought, 0), inFirst) << bought;
        EXPECT_EQ(Set().GetOffersCompletedInPuzzle(bought, 1), inSecond) << bought;
        EXPECT_EQ(Set().IsPuzzleComplete(bought, 0), inFirst == 6) << bought;
    }
}

TEST_F(PuzzleTest, APurchaseUncoversTheNextTileAndPaysWhatItCompletes) {
    struct Step {
        char const* Tile;
        int Progress;
        int Paid; // in all
    };
    // Tiles count in their order only. 1_2 is bought too early and adds nothing, so it has to be
    // bought again after 1_1. The first row pays 2 and the second 5, which makes 7. The row of 2_2
    // and 2_3 names 100, but stays unpaid because its picture has a reward for the whole.
    for (auto const& [tile, progress, paid] : std::initializer_list<Step>{{"1_2", 0, 0}, // not its turn
                                                                          {"1_1", 1, 0},
                                                                          {"1_1", 1, 0}, // again
                                                                          {"1_2", 2, 0},
                                                                          {"1_3", 3, 2},
                                                                          {"1_4", 4, 2},
                                                                          {"1_5", 5, 2},
                                                                          {"1_6", 6, 7},
                                                                          {"2_2", 7, 7},
                                                                          {"2_3", 8, 7}, // no rows where the whole pays
                                                                          {"2_4", 9, 7}}) {
        // Also a tile out of turn or a repeated one is bought successfully; only the progress
        // tells them apart.
        EXPECT_TRUE(Buy(tile));
        EXPECT_EQ(Tracker().Progress(), progress) << tile;
        EXPECT_EQ(Owned("powerup_jump_question"), paid) << tile;
        // Restarts with one tile of the second row missing: the stored progress has to be enough
        // for that row to pay at the sixth tile.
        if (progress == 5) ComeBack();
    }
    // Nine of ten tiles are uncovered, and the picture's reward waits for the last.
    EXPECT_EQ(Owned("hat_crown"), 0);
    EXPECT_TRUE(Buy("2_5"));
    EXPECT_EQ(Owned("hat_crown"), 1);
    // The hat's source is the event during which it was won, not the set.
    EXPECT_TRUE(Model::CosmeticItemSources::IsItemFromSource("hat_crown", "march"));
    EXPECT_TRUE(Tracker().IsComplete());
    EXPECT_TRUE(Buy("2_5"));
    // A purchase after the last tile doesn't push the progress past the total.
    EXPECT_EQ(Tracker().Progress(), 10);
}

TEST_F(PuzzleTest, WithoutThePriceNothingIsUncovered) {
    // Takes every gem, so the price can't be met and the purchase must fail before it touches the
    // progress.
    game.Player().Consume("hard_currency", nullptr, Owned("hard_currency"));
    EXPECT_FALSE(Buy("1_1"));
    EXPECT_EQ(Tracker().Progress(), 0);
}

TEST_F(PuzzleTest, OffersRunAsLongAsTheEventAndBeginAnewWithTheNext) {
    auto offers = Tracker().GetPlayerOffers(0);
    ASSERT_EQ(offers.size(), 6u);
    EXPECT_EQ(offers[2].OfferReference, "riddle_1_3");
    // Each offer takes its end from the running event, 3 March, and not from the moment it was
    // made.
    for (auto const& offer : offers) EXPECT_EQ(offer.ExpiresAt, DateTime::Utc(2027, 3, 3));
    EXPECT_TRUE(Buy("1_1"));
    // The event still runs, so it is the sale alone that closes the offer.
    EXPECT_FALSE(PlayerOfferStore::Get("riddle_1_1")->Active()) << "it is sold";

    // What was paid for during the event counts after its end, but not in the next one.
    game.now = DateTime::Utc(2027, 3, 4);
    EXPECT_EQ(SetLtoStore::GetActive(), nullptr);
    // A day after the end no set is active, yet the purchase still adds to March's progress: from
    // 1 to 2.
    EXPECT_TRUE(Buy("1_2"));
    EXPECT_EQ(Tracker().Progress(), 2);
    game.now = DateTime::Utc(2027, 4, 2);
    ComeBack();
    // The set is the same, but April's event counts from nothing, and its offers end with it on 3
    // April.
    EXPECT_EQ(Tracker().Progress(), 0);
    EXPECT_EQ(Tracker().GetPlayerOffers(0)[0].ExpiresAt, DateTime::Utc(2027, 4, 3));
}

TEST(BrokenPuzzleTest, APictureWithoutTilesIsLeftOut) {
    // Has to be announced before the game loads its rows and checks the events, as the complaint
    // may come from either.
    Complaints::Expect("bare has no tiles");
    LoadedGame const game(R"({
        "dynamic_event": [{"reference": "march", "type": "SetLto", "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-03T00:00:00Z"}],
        "set_lto": [{"reference": "set", "events": ["march"], "puzzles": ["bare"]}],
        "set_lto_puzzle": [{"reference": "bare", "question": "riddle.egg"}]})");
    EventService::CheckContentReadinessForEvents();
    // The only picture has no rows and is dropped, which leaves the set with nothing to show, so
    // it doesn't become active although its event has dates.
    EXPECT_EQ(SetLtoStore::GetActive(), nullptr);
}
