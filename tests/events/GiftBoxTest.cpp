/*
 * Plays gift boxes through a loaded game: drawing their cards, keeping won boxes in cells,
 * opening, rushing and upgrading them, the free boxes and the medal meter. The draw tests call
 * GiftBoxDraw directly with a fixed seed, so a failure repeats. The cell tests put a box into a
 * cell with Win, let time pass or restart the game, and then read the cells from the store again
 * to see what was saved. Gems, cells and counters live in stores shared by the whole game, so
 * tests that check exact gem amounts empty the purse first.
 */
#include "data/local/Transaction.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/EventService.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/GiftBoxDraw.h"
#include "events/giftboxes/GiftBoxGrants.h"
#include "events/giftboxes/GiftBoxGrind.h"
#include "events/giftboxes/GiftboxExtraAdCardHelper.h"
#include "events/giftboxes/free/FreeGiftboxStreak.h"
#include "events/giftboxes/free/MoneyPot.h"
#include "events/giftboxes/free/PlayerFreeGiftboxInitialBoxes.h"
#include "lobby/experts/records/Expert.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "rewards/RewardScaler.h"
#include "tests/data/LoadedGame.h"

using namespace std::chrono_literals;
using Rarity = Model::Item::Rarities;
namespace Grind = Model::GiftBoxGrind;
namespace MoneyPot = Model::MoneyPot;

namespace {

using Cards = std::vector<Model::ItemAmountWithData>;

// The static helpers work on the game's global stores. They therefore need the game member to be
// loaded, although they never name it.
struct GiftBoxTest : testing::Test {
    // An event that puts its points into every box of a match, and one that has none for boxes.
    LoadedGame game{R"({"collection_event": [{
        "reference": "cats", "type": "TugOfWar", "collection_point": "cats_vs_dogs_point",
        "start_time": "2027-01-01T00:00:00Z", "end_time": "2028-01-01T00:00:00Z"}, {
        "reference": "treasure", "type": "BasicCollection", "collection_point": "treasure_point",
        "start_time": "2027-01-01T00:00:00Z", "end_time": "2028-01-01T00:00:00Z", "guarantee_gift_box_points": true,
        "gift_box_points": [
            {"gift_box": "bronze", "min": 5, "max": 10, "weight": 30}, {"gift_box": "silver", "min": 5, "max": 10, "weight": 30},
            {"gift_box": "gold", "min": 5, "max": 10, "weight": 30}, {"gift_box": "diamond", "min": 5, "max": 10, "weight": 30}]}]})"};

    void Give(std::string const& item, std::int64_t amount) {
        TransactionData data("test");
        game.Player().UnsafeGrant(item, &data, amount, false);
    }
    std::int64_t Gems() { return game.Player().ItemCount(ItemStore::HARD_CURRENCY); }
    void SpendAllGems() { game.Player().Consume(ItemStore::HARD_CURRENCY, nullptr, Gems()); }
    static int Opened() { return Model::GiftBoxForcedDrawTracker::BoxesOpened(); }
    // Returns null when no cell takes the box. Otherwise the cell is found by its JustRewarded
    // mark and not by its box, so the first marked cell is the one returned. The match id matters
    // to callers because the seed of the draw comes from it.
    static GiftBoxCellStore::Cell Win(std::string const& box, std::string const& matchId = "match") {
        if (!GiftBoxCellStore::UpdateGrantedGiftboxStatusAndAssignBoxToCell(box, "stage_01", matchId, nullptr))
            return nullptr;
        return ListExtensions::Find(GiftBoxCellStore::All(), [](auto const& cell) { return cell->JustRewarded; });
    }

    // The extra card that may be bought is expected to be exactly one and is not among the
    // returned cards. The caller's Random is taken by reference, so one draw after another goes on
    // in the same sequence instead of repeating the first result.
    static Cards Draw(Model::GiftBox const& box, int stage, CollectionEvents const& events, Random& rand) {
        auto const drawn = GiftBoxDraw(box, stage, stage, 1, events, rand).Open(false);
        EXPECT_EQ(drawn.PotentialExtraCards.size(), 1u) << box.Reference;
        return drawn.ItemsToGrant.BaseItemAmounts;
    }
    static int CountOf(Cards const& cards, Rarity rarity) {
        return static_cast<int>(std::ranges::count_if(
            cards, [&](auto const& card) { return ItemStore::Get(card.ItemReference)->Rarity == rarity; }));
    }

    // QUIZORA_BOX_DRAWS asks for a longer run: so many draws of each box.
    static int Draws(int usually) {
        // The value replaces the usual number and does not multiply it: with 5000 set, the preview
        // test draws each box 5000 times, however many stages there are.
        char const* const asked = std::getenv("QUIZORA_BOX_DRAWS");
        return asked ? std::atoi(asked) : usually;
    }

    // A failed ASSERT leaves this helper but not the test that called it, so a second call with
    // other events still runs.
    static void ExpectEveryPreviewToHold(CollectionEvents const& events, bool checksRarities) {
        auto const stages = static_cast<int>(StageStore::CampaignStages().size());
        Random rand(7);
        for (auto const& box : GiftBoxStore::All())
            for (int number = 0; number < Draws(6 * stages); ++number) {
                // The draws go round the stages: with 10 stages, draw 23 is made at stage 3, and
                // the usual 6 * stages draws visit each stage six times.
                int const stage = number % stages;
                Cards const cards = Draw(*box, stage, events, rand);
                // Coins and event points take places among the ItemCount cards. They do not come
                // on top of them, so the size stays the same with and without events.
                ASSERT_EQ(std::ssize(cards), box->ItemCount) << box->Reference;
                ASSERT_TRUE(std::ranges::all_of(cards, [](auto const& card) { return card.Amount() > 0; }))
                    << box->Reference;
                // The preview promises a minimum, so more cards of a rarity are fine. Without
                // checksRarities the bound is 0 and the check can't fail.
                for (Rarity const rarity : {Rarity::Uncommon, Rarity::Rare, Rarity::Epic})
                    ASSERT_GE(CountOf(cards, rarity), checksRarities ? box->MinCardsOfRarity(rarity) : 0)
                        << box->Reference << " at stage " << stage;

                // The promises on coins and points are about the whole box, so the amounts are
                // added up by item before they are compared.
                Model::ItemAmounts total;
                for (auto const& card : cards) total.Add(card.ItemAmount());
                // Both bounds pass through the same scaling as the stage and the box ask for.
                // Comparing with the unscaled minimum and maximum would fail wherever the scaling
                // changes an amount.
                auto const coins = [&](int amount) {
                    return RewardScaler::ScaleSoftCurrencyForGiftBox(amount, stage, box->CoinScaleMod);
                };
                ASSERT_THAT(total.Amount(ItemStore::SOFT_CURRENCY),
                            testing::AllOf(testing::Ge(coins(box->MinSoftCurrency())),
                                           testing::Le(coins(box->MaxSoftCurrency()))))
                    << box->Reference;
                // An event that has no points for this box sets no expectation. One that has them
                // must show up in each draw, because the event above is set to guarantee its
                // points.
                for (auto const& event : events)
                    if (event->GetCollectionGiftBoxPointsForReference(box->Reference))
                        ASSERT_GT(total.Amount(event->CollectionPointReference()), 0) << box->Reference;
            }
    }
};

// The first run has no events and the second has both. The points of an event need a place in the
// box, and they must not push out a promised rarity or the coins.
TEST_F(GiftBoxTest, EveryBoxKeepsThePromisesOfItsPreviewAtEveryStage) {
    ExpectEveryPreviewToHold({}, true);
    ExpectEveryPreviewToHold({EventService::GetCollectionEvent("cats"), EventService::GetCollectionEvent("treasure")},
                             true);
}

// The promised rarities are taken out, and all experts are owned: one met for the first time leaves the pool.
TEST_F(GiftBoxTest, CardsOfNoPromisedRarityComeAsOftenAsTheirRowsWeigh) {
    using Type = Model::Item::Types;
    for (auto const& item : ItemStore::All())
        if (item->Type == Type::Expert) Give(item->Reference, 1);
    // The same stage goes to the filter that yields the weights and to the draws. With two
    // different stages the weights could describe another pool than the one drawn from.
    int const stage = static_cast<int>(StageStore::CampaignStages().size()) - 1;
    Random rand(11);
    for (auto const& shipped : GiftBoxStore::All()) {
        // A copy, because the store's own box is shared with other code and must keep its promised
        // rarities.
        Model::GiftBox box = *shipped;
        box.RarityMins = {};
        std::map<Type, std::map<Rarity, double>> weights, counts;
        std::map<Type, double> allWeights, allCounts;
        // Weights are summed by type and rarity, and the total is kept by type. The shares are
        // thus compared within a type, and the test says nothing about how often a type itself
        // comes.
        for (auto const& row :
             GiftBoxHelper::PreFilterRewardPoolBeforeApplyingConstraints(box.WeightedItems(), stage)) {
            auto const item = ItemStore::Get(row.Reward);
            weights[item->Type][item->Rarity] += row.Weight;
            allWeights[item->Type] += row.Weight;
        }
        for (int left = Draws(300); left > 0; --left)
            for (auto const& card : Draw(box, stage, {}, rand)) {
                auto const item = ItemStore::Get(card.ItemReference);
                ++counts[item->Type][item->Rarity];
                ++allCounts[item->Type];
            }
        for (Type const type : {Type::PowerUp, Type::Expert})
            for (auto const& [rarity, weight] : weights[type]) {
                // The tolerance is four standard deviations of a binomial count, plus 2 for
                // rarities that hardly ever come. With a share of 0.2 and 500 cards of the type,
                // 100 are expected, the tolerance is 4 * sqrt(80) + 2, about 37.8, and counts from
                // 63 to 137 pass. A rarity that never came is compared as 0.
                double const share = weight / allWeights[type], expected = share * allCounts[type];
                EXPECT_NEAR(counts[type][rarity], expected, 4 * std::sqrt(expected * (1 - share)) + 2)
                    << box.Reference << ", " << EnumExtensions::MemberName(type) << ", "
                    << EnumExtensions::MemberName(rarity);
            }
    }
}

TEST_F(GiftBoxTest, EveryBoxStillDrawsForAPlayerWhoOwnsEverything) {
    for (auto const& item : ItemStore::All())
        if (item->Type == Model::Item::Types::Expert || item->Type == Model::Item::Types::Cosmetic)
            Give(item->Reference, 1);
    Random rand(3);
    // One draw for each box and stage is enough here, since only the number of cards is checked:
    // what the player already owns must not leave a place empty.
    for (auto const& box : GiftBoxStore::All())
        for (int stage = 0; stage < std::ssize(StageStore::CampaignStages()); ++stage)
            ASSERT_EQ(std::ssize(Draw(*box, stage, {}, rand)), box->ItemCount) << box->Reference;
}

TEST_F(GiftBoxTest, ABoxThatPromisesARarityWhichItsPoolLacksStillOpens) {
    Model::GiftBox box = *GiftBoxStore::Get("bronze");
    // The whole box is promised in the fourth rarity, which the pool has none of at stage 0. The
    // draw has to complain and then fill all places with other cards.
    box.RarityMins = {0, 0, 0, box.ItemCount};
    Complaints::Expect("had no items with rarity");
    Random rand(1);
    EXPECT_EQ(std::ssize(Draw(box, 0, {}, rand)), box.ItemCount);
}

TEST_F(GiftBoxTest, ABoxWithNothingLeftToDrawOpensEmpty) {
    Model::GiftBox box = *GiftBoxStore::Get("bronze");
    box.ItemPoolId = "withdrawn";
    Complaints::Expect("had no items with rarity");
    Random rand(1);
    // Calls GiftBoxDraw itself, because the Draw helper expects one extra card and an empty pool
    // has none to offer.
    auto const drawn = GiftBoxDraw(box, 0, 0, 1, {}, rand).Open(false);
    EXPECT_THAT(drawn.ItemsToGrant.BaseItemAmounts, testing::IsEmpty());
    EXPECT_THAT(drawn.PotentialExtraCards, testing::IsEmpty());
}

TEST_F(GiftBoxTest, AWonBoxHoldsTheSameHoweverOftenTheGameRestarts) {
    // Draws the stored box as its opening would, with the seed made from the match id. Nothing is
    // granted, so the box can be looked at before it is collected.
    auto const peek = [&] {
        auto const cell = GiftBoxCellStore::All().front();
        Random rand(GiftBoxHelper::SeedOf(cell->MatchId()));
        return ListExtensions::Map(Draw(*cell->GetGiftBoxModel(), 0, {}, rand),
                                   [](auto const& card) { return card.ItemAmount(); });
    };
    Win("gold");
    auto const promised = peek();
    game.Restart();
    auto const cell = GiftBoxCellStore::All().front();
    // The amounts are read before the box is collected, and just for the promised items. The
    // difference afterwards is what the box really gave.
    Model::ItemAmounts before;
    for (auto const& card : promised)
        before[card.ItemReference] = static_cast<int>(game.Player().ItemCount(card.ItemReference));
    cell->CollectRewards(game.Player(), "lobby");
    for (std::string const currency : {ItemStore::SOFT_CURRENCY, ItemStore::HARD_CURRENCY})
        if (before.contains(currency))
            EXPECT_EQ(game.Player().ItemCount(currency) - before.Amount(currency),
                      Model::ItemAmounts(promised).Amount(currency));
    // Without this the loop above could skip both currencies and the test would pass without
    // having compared anything.
    EXPECT_TRUE(before.contains(ItemStore::SOFT_CURRENCY));
}

TEST_F(GiftBoxTest, TheSecondBoxHoldsThePromisedExpert) {
    ABTests::SetActive("rigged_boxes", true);
    // The first box must be collected, not merely won, before the second is asked for its rewards.
    // The match ids differ so that the two boxes count as won in different matches.
    Win("bronze", "one")->CollectRewards(game.Player(), "lobby");
    auto const cards = Win("bronze", "two")->GetGiftBoxRewards(game.Player()).ItemsToGrant.BaseItemAmounts;
    EXPECT_THAT(cards,
                testing::Contains(testing::Field(&Model::ItemAmountWithData::ItemReference, "expert_tobin_marsh")));
}

TEST_F(GiftBoxTest, ABoxWaitsIsSpedUpAndIsCollectedOnce) {
    auto cell = Win("silver");
    // Five hours are far more than the 60 minutes the box needs, and yet the whole time remains,
    // because the clock runs from StartOpen and not from the win.
    game.Pass(5h);
    EXPECT_EQ(cell->RemainingTime().AfterDiscount, 60min) << "it waits until it is started";
    cell->StartOpen();
    game.Pass(15min);
    // Of 60 minutes 15 have passed and the ad takes 30 off, which leaves 15. The restart checks
    // that both the start and the discount were saved.
    cell->SpeedUpBoxFromAd(30min);
    game.Restart();
    cell = GiftBoxCellStore::Active();
    ASSERT_TRUE(cell);
    EXPECT_EQ(cell->RemainingTime().AfterDiscount, 15min);
    EXPECT_EQ(cell->CompleteCost(), 2);

    game.Pass(15min);
    ASSERT_TRUE(cell->IsReadyToCollect());
    GiftBoxCellStore::Load(true);
    // The cell held since before the reload and the cell the store hands out after it both ask for
    // the rewards, and the box may be opened just once. The lookup by Reference must still find a
    // cell whose box was already collected.
    cell->CollectRewards(game.Player(), "lobby");
    GiftBoxCellStore::Get(cell->Reference)->CollectRewards(game.Player(), "lobby");
    EXPECT_EQ(Opened(), 1);
    EXPECT_EQ(Win("silver")->RemainingTime().AfterDiscount, 60min) << "the next box inherits no discount";
}

TEST_F(GiftBoxTest, AnOpenedBoxCountsBeforeItIsShown) {
    Give("gold", 2);
    // The restart comes before any opening is shown, so progress that was counted on showing the
    // boxes would be lost here.
    game.Restart();
    EXPECT_EQ(PlayerAchievementStore::GetProgress("gold_box"), 2);
}

TEST_F(GiftBoxTest, RushingCostsGemsAndNeedsThem) {
    SpendAllGems();
    auto const cell = Win("silver");
    // The full 60 minutes of a silver box cost 6 gems. With 5 the call is refused and must not
    // start the box either. One more gem is exactly enough, and nothing remains.
    Give(ItemStore::HARD_CURRENCY, 5);
    EXPECT_FALSE(cell->QuickComplete(game.Player(), "lobby"));
    EXPECT_FALSE(cell->HasStarted);
    Give(ItemStore::HARD_CURRENCY, 1);
    EXPECT_TRUE(cell->QuickComplete(game.Player(), "lobby"));
    EXPECT_EQ(Gems(), 0);
    game.Restart();
    // No time has passed since the win, so the box is ready only if the paid rush itself was
    // saved.
    EXPECT_TRUE(GiftBoxCellStore::All().front()->IsReadyToCollect());
}

TEST_F(GiftBoxTest, FewerSlotsKeepTheDearestBoxesAndCopyNoneTwice) {
    for (char const* box : {"bronze", "silver", "diamond", "gold"}) ASSERT_TRUE(Win(box));
    EXPECT_FALSE(Win("bronze")) << "all slots are full";
    SettingsStore::SetValue("giftbox_cell_count", "3");
    // The smaller number of slots takes effect when the cells are loaded. Four boxes then meet
    // three slots, and the bronze one gives way although it was won first.
    GiftBoxCellStore::Load(true);
    ASSERT_EQ(GiftBoxCellStore::OverflowCellsFromMigration().size(), 1u);
    auto const homeless = GiftBoxCellStore::OverflowCellsFromMigration().front();
    EXPECT_EQ(homeless->GiftBoxReference, "bronze");
    // A box without a slot can still be collected. It has to be deleted afterwards, and the next
    // load must neither bring it back nor store one of the others twice.
    homeless->CollectRewards(game.Player(), "lobby");
    homeless->Delete();

    GiftBoxCellStore::Load(true);
    EXPECT_THAT(GiftBoxCellStore::OverflowCellsFromMigration(), testing::IsEmpty());
    for (char const* box : {"silver", "diamond", "gold"}) EXPECT_EQ(GiftBoxCellStore::GetCount(box), 1) << box;
}

TEST_F(GiftBoxTest, AnUpgradeIsPaidAndTakesTheWonBoxAtOnce) {
    SpendAllGems();
    // Win runs while the offer is being built, so the bronze box already lies in its cell when the
    // upgrade is first tried.
    GiftboxUpgradeModalData const offer{
        .AwardedGiftbox = "bronze", .AffectedGiftboxCell = Win("bronze"), .StageRef = "stage_01", .MatchId = "match"};
    EXPECT_FALSE(GiftBoxGrants::Upgrade(game.Player(), offer));
    EXPECT_EQ(Opened(), 0);

    Give(ItemStore::HARD_CURRENCY, 100);
    auto const opened = GiftBoxGrants::Upgrade(game.Player(), offer);
    ASSERT_TRUE(opened && opened->GiftBoxRewards.contains("silver"));
    EXPECT_FALSE(GiftBoxGrants::Upgrade(game.Player(), offer)) << "the box is gone";
    game.Restart();
    EXPECT_EQ(GiftBoxCellStore::GetCount("bronze"), 0);
    // The opened box may hold gems itself, so they are added back: from 100 gems the price goes
    // off and what the box gave comes on.
    EXPECT_EQ(Gems(), 100 - GiftBoxStore::Get("bronze")->UpgradeCost +
                          opened->AllItemsGranted().Amount(ItemStore::HARD_CURRENCY));
}

TEST_F(GiftBoxTest, TheExtraCardComesOnlyForItsPrice) {
    SpendAllGems();
    Give(ItemStore::HARD_CURRENCY, 4);
    auto const crowds = [&] { return game.Player().ItemCount("powerup_crowd"); };
    auto const before = crowds();
    // The price is 3 and the purse holds 4. The first attempt leaves 1 gem, the second can't be
    // paid, and so the two cards come once.
    for (int attempt = 0; attempt < 2; ++attempt)
        GiftboxExtraAdCardHelper::AttemptToPurchaseBonusCardWithHardCurrency(
            3, Model::ItemsToGrant(Cards{{"powerup_crowd", 2}}, {}), [](auto) {});
    EXPECT_EQ(Gems(), 1);
    EXPECT_EQ(crowds(), before + 2);
}

TEST_F(GiftBoxTest, FreeBoxesBeginWithTheChosenOnesAndThenMakeAStreak) {
    Model::PlayerFreeGiftboxInitialBoxes::Instance()->SetEligibility(true);
    std::vector<std::string> boxes;
    std::vector<TimeSpan> waits;
    for (int claim = 0; claim < 8; ++claim) {
        auto const opened = MoneyPot::ClaimNext(game.Player(), "lobby");
        ASSERT_TRUE(opened) << claim;
        EXPECT_EQ(opened->GiftBoxStreakBonus != nullptr, claim == 7);
        // The refused claim is made before the wait is read, so a claim that comes too early and
        // still restarted the clock or skipped a box would show in the lists below.
        EXPECT_FALSE(MoneyPot::ClaimNext(game.Player(), "lobby")) << "too early, and nothing moves on";
        boxes.push_back(opened->GiftBoxRewards.begin()->first);
        waits.push_back(MoneyPot::TimeRemaining());
        game.Pass(waits.back() + 1s);
        // A restart in the middle of the row: the bonus on the eighth claim comes only if the
        // earlier claims were saved.
        if (claim == 4) game.Restart();
    }
    EXPECT_THAT(boxes, testing::ElementsAre("basic", "basic", "basic_super", "basic", "basic", "basic", "basic",
                                            "basic_super"));
    EXPECT_THAT(waits, testing::ElementsAre(30min, 2h, 4h, 4h, 4h, 4h, 4h, 4h));
}

TEST_F(GiftBoxTest, TheMedalMeterGivesOneBoxAndThenRests) {
    // Returns how many medals the meter took, which may be fewer than offered. A new round is not
    // begun during the rest, so medals won then are refused.
    auto const add = [&](int medals) {
        if (!Grind::InCooldownForNextGrind()) Grind::BeginGrindIfNecessary();
        return Grind::AddNewProgressIfPossible(game.Player().Level, *StageUnlockHelper::GetUserLastUnlockedStage(),
                                               nullptr, medals, 0, false);
    };
    EXPECT_EQ(add(8), 8);
    Grind::CollectGiftBoxIfPossible(game.Player());
    EXPECT_EQ(Opened(), 0);
    // The meter holds 10: after 8 there is room for 2 of the 3, and the third is dropped instead
    // of being kept for the next round.
    EXPECT_EQ(add(3), 2);
    game.Restart();
    // The full meter survives the restart, and collecting it twice opens one box. The rest begins
    // with that and lasts 12 hours, in which no medal counts.
    Grind::CollectGiftBoxIfPossible(game.Player());
    Grind::CollectGiftBoxIfPossible(game.Player());
    EXPECT_EQ(Opened(), 1);
    EXPECT_EQ(add(3), 0);
    game.Pass(12h + 1s);
    EXPECT_EQ(add(3), 3);
}

}
