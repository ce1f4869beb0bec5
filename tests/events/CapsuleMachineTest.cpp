/*
 * Checks a machine that is emptied capsule by capsule for gems: its draws, prices, bets and
 * discounts, its last prize and what its window lists. Most tests take a puller from the fixture's
 * Machine() and pull; the gems, the puller and the stored machine must then agree. A puller keeps
 * what it read when it was made, so after a restart the tests fetch a new one and compare it with
 * the old state. ForgetfulStore stands in where storage doesn't matter, and there the puller is
 * built by hand. Experiments and settings are reached through static calls, so they are set before
 * the pulls they influence.
 */
#include "app/RollbackRecovery.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "events/EndedEventRewards.h"
#include "events/EventService.h"
#include "events/capsules/VedodovurMachineViewModel.h"
#include "events/capsules/records/StageVedodovurMachine.h"
#include "lobby/stages/records/Stage.h"
#include "player/PlayerStats.h"
#include "rewards/RewardScaler.h"
#include "tests/data/LoadedGame.h"

using Eligibility = IVedodovurMachineBetScaler::Eligibility;
using Setting = Model::Settings;

namespace {

struct CapsuleMachineTest : testing::Test {
    CapsuleMachineTest() {
        ABTests::SetActive(ABTests::VEDODOVUR_DISCOUNT, true);
        // A discount that was lost on leaving couldn't be followed across a restart, as the
        // discount test does.
        SettingsStore::SetBool(Setting::VEDODOVUR_DISCOUNT_DISCOUNT_LOST_ON_EXIT, false);
        // At level 1 the bets are still locked, so tests that need them raise the level and then
        // make the machine again.
        game.Player().Level = 1;
        Give(ItemStore::HARD_CURRENCY, 5000);
    }

    void Give(std::string const& item, std::int64_t amount) {
        TransactionData data("test");
        game.Player().UnsafeGrant(item, &data, amount, false);
    }
    std::int64_t Gems() { return game.Player().ItemCount(ItemStore::HARD_CURRENCY); }
    static std::unique_ptr<VedodovurMachinePuller> Machine(std::string_view stage = "stage_01") {
        // Each call makes a new puller, owned by the caller, from what is stored for the stage.
        // Two of them for the same stage are separate objects, which lets a test compare one in
        // use with the stored state.
        return VedodovurMachinePullerFactory::GetStageVedodovurMachinePullerForGameplay(*StageStore::Get(stage));
    }
    // The callback runs in the middle of the pull, after payment, so a test can break the pull
    // there by throwing.
    auto Pull(VedodovurMachinePuller& machine, VedodovurCurrentBet const& bet = {}, Callback const& paid = {}) {
        return machine.PullItem(game.Player(), RewardScaler::GetDefaultCurrencyScalingIndex(), bet, paid);
    }
    VedodovurCurrentBet Bet(VedodovurMachinePuller& machine, unsigned index) {
        // The index counts within the bets open to the player now; at() throws if the level hasn't
        // unlocked that many.
        return machine.GetBetList().Bets.at(index);
    }
    // Fixes the chance of a discount. Lowest and base chance get the same value, and both success
    // and failure reset to it, so after a machine's first pull the chance is the same whatever
    // happened before.
    void Pin(float chance) {
        for (auto const setting :
             {Setting::VEDODOVUR_DISCOUNT_DISCOUNT_CHANCE_MIN, Setting::VEDODOVUR_DISCOUNT_DISCOUNT_CHANCE_BASE})
            SettingsStore::SetValue(setting, DisplayText(chance));
        SettingsStore::SetBool(Setting::VEDODOVUR_DISCOUNT_RESET_CHANCE_ON_FAILURE, true);
        SettingsStore::SetBool(Setting::VEDODOVUR_DISCOUNT_RESET_CHANCE_ON_SUCCESS, true);
    }

    LoadedGame game;
};

// The machine in memory alone: many draws, and no waiting for the disk.
struct ForgetfulStore : IPlayerVedodovurMachineStore {
    std::shared_ptr<PlayerVedodovurMachine> GetMachine(PlayerVedodovurMachine::Machine const& machine,
                                                       PlayerStats const& stats) override {
        // The machine asked for matters only while nothing is known; later calls return the same
        // object whichever row they name. To change to another row, set known to null first.
        if (!known) known = std::make_shared<PlayerVedodovurMachine>(machine, stats);
        return known;
    }
    // Nothing to write: the callers share the one object, so their changes are already in it.
    void WriteMachine(std::shared_ptr<PlayerVedodovurMachine> const&) override {}
    std::shared_ptr<PlayerVedodovurMachine> known;
};

}

TEST_F(CapsuleMachineTest, IsEmptiedCapsuleByCapsuleAndPaysItsLastPrizeOnce) {
    // Without discounts the price has to rise with every pull, which the comparison with the last
    // price relies on.
    Pin(0);
    auto machine = Machine();
    int const total = machine->NumCapsulesTotal();
    std::set<std::string> drawn;
    int lastPrice = 0;
    for (int pull = 0; pull < total; ++pull) {
        // The restart falls halfway, while the drawn capsules and the last price are kept by the
        // test. A capsule that came back, or a price that began anew, would show in the second
        // half.
        if (pull == total / 2) {
            game.Restart(); // and comes back to what was left
            machine = Machine();
        }
        EXPECT_FALSE(machine->IsMachineCompleteRewardClaimable());
        auto const price = machine->CostForNextPull({});
        EXPECT_EQ(price.ItemReference, ItemStore::HARD_CURRENCY);
        EXPECT_GT(price.Amount, lastPrice);
        lastPrice = price.Amount;

        auto const before = Gems();
        auto const result = Pull(*machine);
        ASSERT_TRUE(result);
        EXPECT_TRUE(drawn.insert(result->CapsuleReference).second) << result->CapsuleReference << " came twice";
        // The capsule may itself hold gems, so they are added back: a price of 10 and a prize of
        // 80 leave 70 more than before.
        EXPECT_EQ(Gems(),
                  before - price.Amount + result->GrantedRewards.AllItemsGranted().Amount(ItemStore::HARD_CURRENCY));
        EXPECT_EQ(machine->NumCapsulesRemaining(), total - pull - 1);
    }
    auto const before = Gems();
    // An empty machine gives no result and takes no payment.
    EXPECT_FALSE(Pull(*machine));
    EXPECT_EQ(Gems(), before);

    game.Restart();
    machine = Machine();
    EXPECT_TRUE(machine->IsMachineCompleteRewardClaimable());
    // The last prize is paid once: a second claim fails on the same puller, and after another
    // restart it fails on a new one too, so the claim is stored.
    EXPECT_TRUE(machine->ClaimMachineCompleteReward(game.Player(), {}));
    EXPECT_FALSE(machine->ClaimMachineCompleteReward(game.Player(), {}));
    game.Restart();
    EXPECT_FALSE(Machine()->ClaimMachineCompleteReward(game.Player(), {}));
    // Machines are kept by stage, and the pulls at the first have taken nothing from the second.
    EXPECT_EQ(Machine("stage_02")->NumCapsulesRemaining(), Machine("stage_02")->NumCapsulesTotal());
}

// A failure in the middle of a pull takes back the payment, the capsule and the prize, and the machine goes on from
// there.
TEST_F(CapsuleMachineTest, AFailedPullNeverHappened) {
    auto const machine = Machine();
    // One good pull first, so that the failure meets a machine already in use and has something to
    // go back to.
    Pull(*machine);
    auto const left = machine->NumCapsulesRemaining();
    auto const before = Gems();
    EXPECT_THROW(Pull(*machine, {}, [] { throw std::runtime_error("The screen broke."); }), std::runtime_error);
    RollbackRecovery::Run();
    EXPECT_EQ(Gems(), before);

    // The same puller goes on after the failure, and one capsule fewer is left than before it. The
    // fresh puller must say the same, so memory and storage haven't drifted apart.
    EXPECT_TRUE(Pull(*machine));
    EXPECT_EQ(machine->NumCapsulesRemaining(), left - 1);
    EXPECT_EQ(Machine()->NumCapsulesRemaining(), left - 1);
}

// QUIZORA_CAPSULE_DRAWS asks for a longer run.
TEST_F(CapsuleMachineTest, PrizesComeAsOftenAsTheOddsSay) {
    char const* const asked = std::getenv("QUIZORA_CAPSULE_DRAWS");
    // Without the variable 2000 draws are made; the tolerance below grows with the number, so any
    // length of run can use it.
    int const draws = asked ? std::atoi(asked) : 2000;
    auto const stage = StageStore::Get("stage_01");
    ForgetfulStore store;
    StageVedodovurMachinePuller machine(
        store, store.GetMachine(stage->StageVedodovurMachine()->VedodovurMachine(), *PlayerStats::GetUserInstance()),
        std::make_unique<VedodovurMachineBetScaler>(game.Player(), VedodovurMachineBetScaler::Options()), 0, *stage);

    OrderedMap<std::string, int> came;
    OrderedMap<std::string, float> odds;
    // The odds are read while the machine is full, which is the state that every draw below starts
    // from.
    for (auto const type : machine.RemainingItemTypes())
        for (auto const& item : machine.RemainingItemsOfType(type))
            odds[item] = machine.OddsAndNumLeftForItem(item).Odds;
    // A fixed seed gives the same draws in each run, so the test doesn't fail now and then by
    // chance.
    Torvick::Rand() = Random(7);
    for (int draw = 0; draw < draws; ++draw) {
        // Pays for the coming draw, so that a long run doesn't stop for want of gems.
        Give(ItemStore::HARD_CURRENCY, 20);
        ASSERT_TRUE(Pull(machine));
        ++came[store.known->State().ClaimedRewards.front().ItemReference];
        // Puts all capsules back. Without it the odds would shift from draw to draw and could no
        // longer be compared with those of the full machine.
        machine.DebugResetProgress(0);
    }
    float total = 0;
    for (auto const& [item, chance] : odds) {
        total += chance;
        double const expected = draws * static_cast<double>(chance);
        // The spread of such a count is about the root of what is expected, and four times that is
        // allowed: odds of 0.05 in 2000 draws mean 100, give or take 40.
        EXPECT_NEAR(came[item], expected, 4 * std::sqrt(expected)) << item;
    }
    EXPECT_NEAR(total, 1, 0.001f);
}

TEST_F(CapsuleMachineTest, HigherBetsCostMoreAndMakePrizesBigger) {
    Pin(0);
    auto machine = Machine();
    EXPECT_EQ(machine->GetEligibilityForBetScaling(), Eligibility::EnabledButLocked);
    EXPECT_EQ(machine->GetBetList().Bets.size(), 1u);

    game.Player().Level = 8;
    machine = Machine();
    ASSERT_EQ(machine->GetEligibilityForBetScaling(), Eligibility::EnabledAndUnlocked);
    EXPECT_EQ(machine->GetBetList().InitiallySelectedBetIndex, 0u);
    // The second bet doubles the price of the same pull; an empty bet stands for the plain price.
    EXPECT_EQ(machine->CostForNextPull(Bet(*machine, 1)).Amount, 2 * machine->CostForNextPull({}).Amount);

    // Taken before the pull, because the drawn capsule is no longer among the remaining ones
    // afterwards. The prizes in it are already scaled by the third bet.
    auto const expected = machine->GetAllRemainingItemsInMachineByCapsule(
        RewardScaler::GetDefaultCurrencyScalingIndex(), Bet(*machine, 2));
    auto const result = Pull(*machine, Bet(*machine, 2));
    auto const& claim = machine->PlayerMachine()->State().ClaimedRewards.front();
    EXPECT_EQ(claim.ItemReference, expected.at(result->CapsuleReference).ItemReference);
    EXPECT_EQ(claim.AmountRewarded, expected.at(result->CapsuleReference).Amount());
    game.Restart();
    game.Player().Level = 8;
    // The bet last used is stored with the machine and comes up selected, where a machine without
    // pulls began at 0.
    EXPECT_EQ(Machine()->GetBetList().InitiallySelectedBetIndex, 2u);
}

TEST_F(CapsuleMachineTest, PricesFollowTheirRowAndNoBetCostsAsMuchAsAnother) {
    Model::VedodovurCost cost{.BaseCost = 10, .CostScalingMod = 0.15f};
    EXPECT_EQ(cost.GetCost(0).Amount, 10);
    // The price grows by the same step each time: 10 * (1 + 3 * 0.15) is 14.5, and so 14.
    EXPECT_EQ(cost.GetCost(3).Amount, 14) << "fractions are dropped";
    // Each entry gives the first and the last pull of a range, both included, and their price:
    // pull 4 still costs 50 and pull 5 already 80. Pull 10 is in neither and goes back to the
    // formula, 10 * (1 + 10 * 0.15) = 25.
    cost.PiecewiseCost = {{0, 4, 50}, {5, 9, 80}};
    EXPECT_EQ(cost.GetCost(4).Amount, 50);
    EXPECT_EQ(cost.GetCost(5).Amount, 80);
    EXPECT_EQ(cost.GetCost(10).Amount, 25) << "beyond its ranges the price grows again";

    // Two tiers are the same, so both would cost 10; the second is raised by one to 11 to stay
    // apart from the first.
    Model::VedodovurCost const flat{
        .CostItemReference = "hard_currency", .BaseCost = 10, .BetTiersReference = {"single", "single", "double"}};
    // A default of 7 lies beyond the three bets, and the last one, index 2, is selected instead.
    VedodovurMachineBetScaler const scaler(game.Player(), {.BetScalingEnabled = true, .DefaultBetIndex = 7});
    auto const available = scaler.GetAvailableBets(flat, 0, 12, {}, 1.5f);
    EXPECT_THAT(ListExtensions::Map(available.Bets, [](auto const& bet) { return bet.FinalizedCost.Amount; }),
                testing::ElementsAre(10, 11, 20));
    EXPECT_EQ(available.InitiallySelectedBetIndex, 2u);
}

TEST_F(CapsuleMachineTest, ABetScalesEachKindOfPrizeInItsOwnWay) {
    Model::VedodovurBetTier const tier{.TopPrizeQuantityRewardMod = 1,
                                       .SoftCurrencyRewardMod = 1.5f,
                                       .HardCurrencyRewardMod = 2,
                                       .LifelineQuantityRewardMod = 2.5f,
                                       .ExpertQuantityRewardMod = 3,
                                       .GiftBoxRewardUpgradeSteps = -1};
    struct Case {
        Model::ItemAmountWithData Prize;
        bool IsTopPrize;
        Model::ItemAmountWithData Scaled;
    };
    // Soft currency goes to whole hundreds: 1250 * 1.5 is 1875 and gives 1900, while as a top
    // prize 1250 * 1 lies midway and gives 1200. Three lifelines times 2.5 are 7.5 and become 8.
    // The negative upgrade step doesn't lower an ordinary silver box, and as a top prize the box
    // still rises to gold. The hat has no factor of its own and stays as it is.
    for (auto const& [prize, isTopPrize, scaled] :
         std::vector<Case>{{{"soft_currency", 1250}, false, {"soft_currency", 1900}}, // in whole hundreds
                           {{"soft_currency", 1250}, true, {"soft_currency", 1200}},  // from the middle to the even one
                           {{"hard_currency", 15}, false, {"hard_currency", 30}},
                           {{"powerup_crowd", 3}, false, {"powerup_crowd", 8}},
                           {{"expert_mirel_tavisk", 2}, false, {"expert_mirel_tavisk", 6}},
                           {{"silver", 1}, false, {"silver", 1}},
                           {{"silver", 1}, true, {"gold", 1}},
                           {{"hat_cap", 1}, false, {"hat_cap", 1}}}) {
        auto const result = tier.ScaleReward(prize, isTopPrize);
        EXPECT_EQ(result.ItemReference, scaled.ItemReference);
        EXPECT_EQ(result.Amount(), scaled.Amount()) << prize.ItemReference;
    }
}

TEST_F(CapsuleMachineTest, ADiscountGrowsWithLuckAndGoesWithoutIt) {
    Pin(1);
    auto machine = Machine();
    // Computed anew at each use, since the full price changes with every pull.
    auto const full = [&] { return machine->BaseCostForNextPull({}).Amount; };
    Pull(*machine); // a new machine starts without a chance
    EXPECT_FALSE(machine->HasDiscount());
    // With the chance at 1 each pull from here on succeeds, and each success adds a tenth: 0.1,
    // then 0.2.
    EXPECT_TRUE(Pull(*machine)->DiscountTriggered);
    EXPECT_FLOAT_EQ(machine->CurrentDiscount(), 0.1f);
    EXPECT_EQ(machine->CostForNextPull({}).Amount, RoundToInt(0.9f * static_cast<float>(full())));
    EXPECT_TRUE(Pull(*machine)->DiscountTriggered);
    EXPECT_FLOAT_EQ(machine->CurrentDiscount(), 0.2f);

    game.Restart();
    // Set again after the restart, so that the check below concerns the stored discount and not
    // the state of the experiment.
    ABTests::SetActive(ABTests::VEDODOVUR_DISCOUNT, true);
    machine = Machine();
    EXPECT_FLOAT_EQ(machine->CurrentDiscount(), 0.2f);
    // With the experiment off the full price holds, although the machine still carries its
    // discount. Switching it on again lets the rest of the test go on.
    ABTests::SetActive(ABTests::VEDODOVUR_DISCOUNT, false);
    EXPECT_EQ(machine->CostForNextPull({}).Amount, full());
    ABTests::SetActive(ABTests::VEDODOVUR_DISCOUNT, true);

    // The chance is set on the machine itself, so the next pull must fail. One failure takes away
    // the whole discount of 0.2, not just its last step.
    machine->PlayerMachine()->UpdateDiscountChance(0);
    EXPECT_FALSE(Pull(*machine)->DiscountTriggered);
    EXPECT_FALSE(machine->HasDiscount());
}

// What the window lists, and how the odds are grouped, is up to the machine's row.
TEST(CapsuleViewTest, TheScreenFollowsTheStyleOfTheMachine) {
    // The three rows share costs and rewards and differ in their style alone, so a difference in
    // what is listed can only come from there.
    LoadedGame game(R"({"vedodovur_machine": [
        {"reference": "rare", "costs": ["stages"], "rewards": ["stage_01"],
         "visual_style": {"rewards_list_visual_style": "Rarity", "num_rewards_to_show_for_rarity_visual_style": 3, "highlighted_rewards_min_rarity": "Rare",
                          "display_earned_items_at_end_of_list": true, "see_all_view_enabled": true, "see_all_view_show_odds": true, "see_all_view_sort_type": "ItemTypes"}},
        {"reference": "featured", "costs": ["stages"], "rewards": ["stage_01"],
         "visual_style": {"rewards_list_visual_style": "Featured", "see_all_view_enabled": true, "see_all_view_sort_type": "ItemRaritiesByType"}},
        {"reference": "plain", "costs": ["stages"], "rewards": ["stage_01"], "visual_style": {"see_all_view_enabled": true}}]})");
    ForgetfulStore store;
    auto const show = [&](std::string_view row, bool turned) {
        // Forgets the machine of the row before, or the store would hand it out again for this
        // one.
        store.known = nullptr;
        StageVedodovurMachinePuller machine(
            store, store.GetMachine(VedodovurMachineStore::Get(row), *PlayerStats::GetUserInstance()),
            std::make_unique<VedodovurMachineBetScaler>(game.Player(), VedodovurMachineBetScaler::Options()), 0,
            *StageStore::Get("stage_01"));
        if (turned) {
            store.known->AddClaimedReward({"capsules.stage_01.many_gems", "hard_currency", 80});
            // The prize was added past the puller, which has to build its caches again before it
            // counts that capsule as drawn.
            machine.PopulateCaches(0);
        }
        return VedodovurMachineViewModelFactory::Construct(machine, 0, Eligibility::Disabled, {}, 0, 8);
    };
    auto const rare = show("rare", true);
    ASSERT_EQ(rare.CapsulesToVisualize.size(), 3u);
    auto const& last = rare.CapsulesToVisualize.back();
    EXPECT_TRUE(last.Claimed) << "what was collected stands last";
    EXPECT_EQ(last.Item.Amount(), 80) << "with what it gave";
    EXPECT_FALSE(rare.CurrentBet);
    float odds = 0;
    int left = 0;
    // Sorted by item types, the groups have totals but no rows. Over all groups the odds make 1
    // and the numbers left add up to the capsules remaining, so no capsule is missing or counted
    // twice.
    for (auto const& type : *rare.SeeAllViewData) {
        EXPECT_TRUE(type.Rows.empty());
        odds += type.TotalOdds.value();
        left += type.TotalNumLeft.value();
    }
    EXPECT_NEAR(odds, 1, 0.001f);
    EXPECT_EQ(left, rare.NumCapsulesRemaining);

    auto const featured = show("featured", false);
    EXPECT_TRUE(featured.CapsulesToVisualize.empty());
    for (auto const& type : *featured.SeeAllViewData) {
        // Sorted by rarity within the type it is the other way round: rows, but no total for the
        // group.
        EXPECT_FALSE(type.TotalNumLeft || type.Rows.empty());
        EXPECT_FALSE(type.Rows.front().Odds) << "this one keeps its odds to itself";
    }
    auto const plain = show("plain", false);
    EXPECT_EQ(std::ssize(plain.CapsulesToVisualize), plain.NumCapsulesTotal);
    // The row switches the view on but names no way to sort it, and without one it stays off.
    EXPECT_FALSE(plain.SeeAllViewEnabled());
}

// Events share few places; what was paid for at a stage is never given up for them.
TEST_F(CapsuleMachineTest, OnlyEventsMakeRoomForEvents) {
    SettingsStore::SetValue(Setting::MAX_NUM_VEDODOVUR_MACHINES_TO_REMEMBER, "2");
    // Loaded again once the limit is set, so that the store works with room for two.
    PlayerVedodovurMachineStore::Load(true);
    // The stages are pulled at first and so are the longest unused; if age alone decided, they
    // would have to go before any event.
    for (auto const& stage : StageStore::CampaignStages()) Pull(*Machine(stage->Reference));

    auto& store = *PlayerVedodovurMachineStore::Instance();
    auto const& stats = *PlayerStats::GetUserInstance();
    std::vector<PlayerVedodovurMachine::Machine> events;
    for (char const* const name : {"first", "second", "third"}) {
        // A copy of a stage's row under a new name, which the store therefore treats as a machine
        // of its own that belongs to no stage.
        auto row = std::make_shared<Model::VedodovurMachine>(*VedodovurMachineStore::Get("stage_01"));
        row->Reference = name;
        events.push_back(row);
        // An hour between them gives each machine its own time of last use, so it is certain which
        // one is the oldest.
        game.Pass(std::chrono::hours(1));
        auto const machine = store.GetMachine(row, stats);
        machine->UpdateLastUseTimeToNow();
        // One claimed capsule marks the machine: if it later reads 0, the store has forgotten it
        // and made a new one.
        machine->AddClaimedReward({"capsule", "soft_currency", 5});
        store.WriteMachine(machine);
    }
    auto const drawnFrom = [&](auto const& row) { return store.GetMachine(row, stats)->NumCapsulesDrawn(); };
    // Three events compete for two places, and the one used longest ago has lost its own.
    EXPECT_THAT(ListExtensions::Map(events, drawnFrom), testing::ElementsAre(0, 1, 1));
    for (auto const& stage : StageStore::CampaignStages())
        EXPECT_EQ(drawnFrom(stage->StageVedodovurMachine()->VedodovurMachine()), 1) << stage->Reference;
}

// Who empties the machine of an event and leaves before its last prize finds that prize once the event has ended.
TEST(CapsuleEventTest, TheLastPrizeWaitsForThePlayer) {
    LoadedGame game(R"({
        "dynamic_event": [{"reference": "sweets", "type": "Vedodovur", "vedodovur_event_machine": "sweets",
                           "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-03T00:00:00Z"},
                          {"reference": "lost", "type": "Vedodovur", "vedodovur_event_machine": "gone",
                           "start_time": "2027-03-01T00:00:00Z", "end_time": "2027-03-03T00:00:00Z"}],
        "vedodovur_machine": [{"reference": "sweets", "costs": ["events"], "rewards": ["events"]}]})");
    auto& user = game.Player();
    TransactionData gift("test");
    user.UnsafeGrant(ItemStore::HARD_CURRENCY, &gift, 5000, false);
    EXPECT_TRUE(EventService::GetEvent("sweets")->IsActive());
    // Its dates are those of the other event, but the machine it names isn't in the data, so it
    // never becomes active.
    EXPECT_FALSE(EventService::GetEvent("lost")->IsActive());

    auto const machine = VedodovurMachinePullerFactory::GetEventVedodovurMachinePullerForGameplay(
        "sweets", EventService::GetEvent("sweets"));
    for (int left = machine->NumCapsulesTotal(); left > 0; --left) {
        // Asked before every pull: while the event is running nothing may be paid out for it.
        EXPECT_TRUE(EndedEventRewards::Claim(user).Events.empty());
        EXPECT_TRUE(machine->PullItem(user, 0, {}));
    }
    EXPECT_TRUE(machine->IsMachineCompleteRewardClaimable());
    // Now the event is over and its last prize unclaimed. The first claim finds it and the second
    // finds nothing, so it is paid once.
    game.Pass(std::chrono::days(3));
    EXPECT_EQ(EndedEventRewards::Claim(user).Events.size(), 1u);
    EXPECT_TRUE(EndedEventRewards::Claim(user).Events.empty());
}
