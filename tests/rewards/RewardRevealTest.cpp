/*
 * Checks that reward screens catch up with a purse that is already filled: rewards are granted
 * first, the currency bar holds them back, and flights and cards then add them to what is shown.
 * The first group plays reveals on a bare screen and counts how many have closed. The second runs
 * the lobby frame by frame through a driver and waits for a flag that the closing callback sets.
 * The claim tests follow a gift from its modal to its end, and the last tests check the milestones
 * and saved progress of reward tracks without a screen.
 */
#include "core/flow/EventManager.h"
#include "core/flow/keys/RewardKeys.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "rewards/screens/items/RewardTierListEntry.h"
#include "rewards/screens/reveal/PostAnimationsDecorator.h"
#include "rewards/screens/reveal/RewardItemAnimationSequencer.h"
#include "rewards/tracks/PlayerRewardTrackStore.h"
#include "tests/rewards/RewardScreen.h"
#include "tools/workshop/Driver.h"
#include "ui/format/TextFormatter.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct Reveals : testing::Test, RewardScreen {
    // Compares the whole content of a text, so "×3" is not found in "×30".
    bool Shows(std::string const& wanted) {
        return std::ranges::any_of(view.Owner().GetAllBelow<Text>(),
                                   [&](Text* text) { return text->Content() == wanted; });
    }
    // Checks the amount the bar reports and also the text drawn in its panel, so a label that was
    // not refreshed fails even when the amount is right.
    void ExpectTheBarToShowWhatThePlayerOwns() {
        for (auto const& [item, panel] : {std::pair{"soft_currency", "coins"}, {"hard_currency", "gems"}}) {
            EXPECT_EQ(TopBar::DisplayedAmount(item), game.Player().ItemCount(item));
            EXPECT_EQ(TextOf(bar, panel), TextFormatter::Commas(game.Player().ItemCount(item)));
        }
    }
    // The count is the total of closed reveals since the test began, not the number still to come.
    // After 60 seconds it gives up and returns, so a stuck reveal does not hang the run and the
    // caller has to check closed itself.
    double SecondsUntilClosed(int count) {
        double seconds = 0;
        for (; closed < count && seconds < 60; seconds += 0.1) Wait(0.1);
        return seconds;
    }

    std::vector<Model::ItemAmountWithData> const mixed{
        {"soft_currency", 1500}, {"powerup_crowd", 3}, {"hard_currency", 7}};
};

TEST_F(Reveals, CardsCountUpAndCurrenciesFlyIn) {
    // Read before the reveal, which adds the rewards to the player at once.
    std::int64_t const before = game.Player().ItemCount("powerup_crowd");
    Reveal(mixed);
    EXPECT_EQ(TopBar::DisplayedAmount("soft_currency"), game.Player().ItemCount("soft_currency") - 1500);
    // Goes frame by frame to stop as soon as the card shows its amount, while its total is still
    // the old one. A longer wait could step past that moment and miss the count from before to
    // before + 3.
    for (int frame = 0; frame < 600 && !Shows("×3"); ++frame) Wait(frameSeconds);
    EXPECT_TRUE(Shows(std::to_string(before)));
    Wait(3);
    EXPECT_TRUE(Shows(std::to_string(before + 3)));
    SecondsUntilClosed(1);
    EXPECT_EQ(closed, 1);
    ExpectTheBarToShowWhatThePlayerOwns();
}

TEST_F(Reveals, SkippingAtAnyMomentEndsOnWhatThePlayerOwns) {
    int round = 0;
    // The pauses make the taps fall at different stages of the reveal, from almost at once to well
    // after a card has settled. At most 200 taps are made, so the shortest pause still allows ten
    // seconds.
    for (double const pause : {0.05, 0.4, 0.8, 1.3, 2.1, 3.4}) {
        SCOPED_TRACE(pause);
        Reveal(mixed);
        ++round;
        for (int taps = 0; closed < round && taps < 200; ++taps) {
            Wait(pause);
            Input::Tap({320, 200});
        }
        // The extra time lets late flights land, and would also expose a reveal that closed twice.
        Wait(2);
        EXPECT_EQ(closed, round);
        ExpectTheBarToShowWhatThePlayerOwns();
    }
}

TEST_F(Reveals, ASecondRevealWaitsForTheFirst) {
    Reveal(mixed);
    Wait(0.5);
    // Starts half a second into the first reveal, so it has to queue. Both must close, and the
    // view must then be switched off.
    Reveal({{"soft_currency", 40}, {"powerup_fifty_fifty", 2}});
    SecondsUntilClosed(2);
    EXPECT_EQ(closed, 2);
    EXPECT_FALSE(view.IsActive());
    ExpectTheBarToShowWhatThePlayerOwns();
}

TEST_F(Reveals, AFastRevealLeavesTheNextOneAsSlowAsEver) {
    Reveal({{"powerup_crowd", 1}});
    double const usual = SecondsUntilClosed(1);
    Reveal({{"powerup_crowd", 1}, {"powerup_fifty_fifty", 1}}, 0.5f);
    SecondsUntilClosed(2);
    Reveal({{"powerup_crowd", 1}});
    // Time is measured in steps of 0.1 seconds, so 0.15 forgives a difference of one step but not
    // of two. A speed left over from the middle reveal would fall outside it.
    EXPECT_NEAR(SecondsUntilClosed(3), usual, 0.15);
}

TEST_F(Reveals, EveryItemOfTheCatalogueHasACard) {
    int round = 0;
    for (auto const& item : ItemStore::All()) {
        using enum Model::Item::Types;
        if (item->Type == GiftBox || item->Type == VIPProduct || item->Reference == ItemStore::IAP) continue;
        Reveal({{item->Reference, 2}}, 0.05f);
        SecondsUntilClosed(++round);
        // Stops at the first item that does not close. Otherwise closed would stay one behind
        // round, and each later item would wait out the full 60 seconds.
        ASSERT_EQ(closed, round) << item->Reference;
    }
}

TEST_F(Reveals, AnItemIsDrawnByItsKindItsAmountAndItsVariant) {
    using Icon = ItemIconDescriptor;
    using Amount = Model::ItemAmount;
    // One coin has its own icon, while 0 and 2 show several. A variant picks its own picture where
    // there is one, as with the briefcase of gems; the crowd has none for a heap and falls back to
    // its plain icon.
    for (auto const& [icon, expected] : std::vector<std::pair<Icon, std::string>>{
             {Amount{"soft_currency", 1}, "coin"},
             {Amount{"soft_currency", 0}, "coins"},
             {Icon("hard_currency", "briefcase"), "gem-case"},
             {Icon("powerup_crowd", "heap"), "crowd"},
             {Icon("gold"), "box"},
             {Icon(Model::Item::Types::Expert), "expert-card"},
             {ItemIconHelper::GetEventRewardIconDescriptor({"soft_currency", 2}), "coins"},
         })
        EXPECT_EQ(ItemIconHelper::Instance().GetIconPrefab(icon), Template::Get("items/icons/" + expected)) << expected;
    EXPECT_FALSE(ItemIconHelper::Instance().GetIconPrefab(Icon("no_such_item")));
}

TEST_F(Reveals, ATierRowChangesItsMarks) {
    SceneObject& object = Put("blaster/Tier");
    auto& row = *object.Get<RewardTierListEntry>();
    // Waits a second for the animations to end, then lists the marks that are active and fully
    // opaque; a mark without a CanvasGroup counts as opaque. The result follows the order of the
    // names here, which the expectations must keep.
    auto const marks = [&] {
        Wait(1);
        std::vector<std::string> seen;
        for (std::string const name : {"now", "hit", "missed", "claimed"}) {
            SceneObject& mark = *object.Find(name);
            auto const* group = mark.Get<CanvasGroup>();
            if (mark.ActiveSelf() && (!group || group->Alpha() == 1)) seen.push_back(name);
        }
        return seen;
    };
    row.Initialize(3, Model::ItemAmountWithData("hard_currency", 5), false, false, false, false);
    // Each of the three animations has to take away the mark of the one before, so just one is
    // left each time.
    row.AnimateTargetMissed();
    EXPECT_THAT(marks(), ElementsAre("missed"));
    row.AnimateHighlightStatus(true);
    EXPECT_THAT(marks(), ElementsAre("now"));
    row.AnimateCompleteStatus(true);
    EXPECT_THAT(marks(), ElementsAre("hit"));
    // Cancelling must drop the callback as well as the animation, and then set the marks directly,
    // so that three of them stand together.
    row.RewardGrantAnimation([] { ADD_FAILURE() << "it was cancelled"; });
    row.CancelAnimationAndForceSetCheckmarkState(true);
    row.CancelAnimationAndForceSetHighlight(true);
    EXPECT_THAT(marks(), ElementsAre("now", "hit", "claimed"));
}

// In the lobby, where boxes open and the scene shows what follows a reveal.
struct LobbyReveals : testing::Test {
    static GrantedRewards Grant(std::vector<Model::ItemAmountWithData> const& rewards) {
        TransactionData data("test_reward_receive");
        return Quizora::User->Grant(rewards, data);
    }
    static SceneObject* Source() { return TopBar::GetCurrencyIcon("soft_currency"); }

    // Runs the game for the pause and then taps, up to 100 times, until done is set. In each frame
    // the bar may lag behind the purse but must not run ahead of it, which would show money the
    // player does not have.
    void TapThrough(double pause) {
        for (int taps = 0; !done && taps < 100; ++taps) {
            for (double waited = 0; waited < pause && !done; waited += Driver::frameSeconds) {
                game.Frame();
                for (auto const* item : {"soft_currency", "hard_currency"})
                    ASSERT_LE(TopBar::DisplayedAmount(item), Quizora::User->ItemCount(item)) << item;
            }
            // No tap is sent once the reveal is over, as it would land on whatever lies beneath.
            if (!done) game.TapAt({0.5f, 0.9f});
        }
        // Clears the flag as it is checked, so that the next case in a loop waits for its own end.
        EXPECT_TRUE(std::exchange(done, false));
        for (auto const* item : {"soft_currency", "hard_currency"})
            EXPECT_EQ(TopBar::DisplayedAmount(item), Quizora::User->ItemCount(item)) << item;
    }

    Driver game{{.Player = "third-day", .Settings = {{"ab_test.box_extra_card", "0"}}}};
    bool done = false;
};

TEST_F(LobbyReveals, TheBarEndsOnWhatThePlayerOwnsWhereverTheMoneyWas) {
    // With each cosmetic already owned, a random outfit has nothing new to give and turns into
    // gems.
    for (auto const& item : ItemStore::All())
        if (item->Type == Model::Item::Types::Cosmetic) PlayerItemStore::SetQuantity(item->Reference, 1);
    struct Case {
        char const* what;
        std::vector<Model::ItemAmountWithData> rewards;
        double pause;
        bool flies = true;
    };
    // Only the first entry names Case; the type of the list is deduced from it, and the others
    // would not compile without it.
    for (auto const& [what, rewards, pause, flies] : {
             Case{"coins that fly after a box", {{"bronze", 1}, {"soft_currency", 700}}, 2.5},
             {"a box that is skipped with the flight before it", {{"soft_currency", 700}, {"bronze", 1}}, 0.5},
             {"gems in place of an outfit", {{"random_outfit", 1}}, 1},
             {"gems with nowhere to fly from", {{"hard_currency", 4}}, 1, false},
         }) {
        SCOPED_TRACE(what);
        // Grant runs while the arguments are built, so the purse is full before the view opens.
        // Without a source rect the gems cannot fly, yet the bar must still reach the right
        // amount.
        EventManager::Trigger(EventKeys::ShowObtainRewardsView, {.GrantedRewards = Grant(rewards),
                                                                 .OnClose = [&] { done = true; },
                                                                 .CurrencyLayoutRect = flies ? Source() : nullptr,
                                                                 .EnableAnimationSkipping = true});
        TapThrough(pause);
    }
}

TEST_F(LobbyReveals, TheBarFollowsThePurseByItself) {
    game.ReachLobby();
    auto const shown = [] { return TopBar::DisplayedAmount("soft_currency"); };
    std::int64_t const before = shown();
    TransactionData const data("test_spend");
    // Spending shows at once, with no frame in between, whereas a gain waits to be animated.
    Quizora::User->Consume("soft_currency", &data, 50);
    EXPECT_EQ(shown(), before - 50);

    GrantedRewards shownLater = Grant({{"soft_currency", 30}});
    // While this handle lives, its 30 coins stay off the bar. The 7 granted next are handed to no
    // view and still arrive by themselves: -50 + 7 gives -43, and releasing the handle adds 30 for
    // -13.
    auto keptBack = TopBar::KeepBack(shownLater);
    GrantedRewards const dropped = Grant({{"soft_currency", 7}});
    EXPECT_EQ(shown(), before - 50);
    game.Wait(3);
    EXPECT_EQ(shown(), before - 43);
    keptBack.reset();
    game.Wait(3);
    EXPECT_EQ(shown(), before - 13);
}

TEST_F(LobbyReveals, ARowOfDisplaysIsShownPartByPartAndItsBoxLast) {
    using Amount = Model::ItemAmount;
    // Supplies only what the sequencer cannot know about a display: its amount and the place its
    // currency flies from.
    struct Row : RewardItemAnimationSequencer<Amount> {
        using RewardItemAnimationSequencer::RewardItemAnimationSequencer;
        Amount GetItemAmount(Amount const& display) const override { return display; }
        RectTransform& GetLayoutRect(Amount const&) const override { return Source()->Transform(); }
    };
    for (auto const& item : ItemStore::All())
        if (item->Type == Model::Item::Types::Cosmetic) PlayerItemStore::SetQuantity(item->Reference, 1);
    std::int64_t const coins = Quizora::User->ItemCount("soft_currency");
    auto const granted = Grant({{"bronze", 1}, {"random_outfit", 2}, {"soft_currency", 700}, {"hard_currency", 4}});
    std::int64_t shownBeforeTheBox = 0;
    auto const row =
        std::make_shared<Row>(granted, granted.GrantedItems.BaseItemAmounts.AsItemAmountsList(), [&](Callback resume) {
            shownBeforeTheBox = TopBar::DisplayedAmount("soft_currency");
            resume();
        });
    ActionQueue queue = PostAnimationsDecorator(granted, row).SequenceAnimation();
    // Queued behind the whole sequence and before the start, so TapThrough ends only when the row
    // and its box have finished.
    queue.EnqueueImmediateConsuming([&] { done = true; });
    queue.Start();
    TapThrough(1);
    // The box was granted first, yet the 700 coins are on the bar before it opens, which shows
    // that the box was moved to the end.
    EXPECT_EQ(shownBeforeTheBox, coins + 700);
}

TEST(Claims, AClaimInTheLobbyShowsEverythingAndEndsOnce) {
    Driver game({.Player = "third-day"});
    TransactionData data("test_reward_receive");
    auto const granted = Quizora::User->Grant(
        {{"soft_currency", 2500}, {"powerup_crowd", 3}, {"expert_mirel_tavisk", 4}, {"hard_currency", 9}}, data);
    int completed = 0;
    EventManager::Trigger(
        EventKeys::ShowItemClaimModal,
        {.Title = "A gift", .GrantedRewards = granted, .ShowConfetti = true, .OnComplete = [&] { ++completed; }});
    game.Wait(1);
    game.Tap("Claim");
    game.Wait(0.5);
    // The cards come one after another: the three crowd items first, then the four expert cards.
    game.WaitFor("×3");
    game.Wait(3);
    game.WaitFor("×4");
    game.Wait(3);
    game.WaitUntil([&] { return completed > 0; }, "the end of the claim");
    game.ReachLobby();
    // Checked after returning to the lobby rather than at the first completion, so a second call
    // would be counted too.
    EXPECT_EQ(completed, 1);
    for (auto const* item : {"soft_currency", "hard_currency"})
        EXPECT_EQ(TopBar::DisplayedAmount(item), Quizora::User->ItemCount(item));
}

TEST(Claims, AHatThatComesWithABoxIsCelebratedOnce) {
    Driver game({.Player = "third-day"});
    TransactionData data("test_reward_receive");
    auto const granted = Quizora::User->Grant({{"basic", 1}, {"hat_crown", 1}}, data);
    bool completed = false, celebrated = false;
    int celebrations = 0;
    EventManager::Trigger(EventKeys::ShowItemClaimModal,
                          {.Title = "A gift", .GrantedRewards = granted, .OnComplete = [&] { completed = true; }});
    game.PlayOnUntil(
        [&](Sight const& sight) {
            // exchange returns the previous sight, so only the change from hidden to shown is
            // counted. A modal that stays for many frames counts once, and one that comes back
            // counts again.
            bool const before = std::exchange(celebrated, sight.Shows("CosmeticItemReceivedModal"));
            celebrations += celebrated && !before;
            return completed;
        },
        "the end of the claim");
    EXPECT_EQ(celebrations, 1);
}

// The ladder's milestones are listed out of order on purpose of the ordering test, and the second
// repeating reward has an interval of 0, so it comes once and must not loop for ever.
constexpr char const* someTracks = R"({"reward_track": [
    {"reference": "ladder", "initial_progress": 3, "one_time_rewards": [
        {"milestone": 30, "reward": [{"item": "hard_currency", "base_amount": 3}]}, {"milestone": 10},
        {"milestone": 20, "reward": [{"item": "hard_currency", "base_amount": 2}]}]},
    {"reference": "endless", "one_time_rewards": [{"milestone": 20}],
     "repeating_rewards": [{"first_milestone": 5, "repeating_inverval": 10}, {"first_milestone": 7, "repeating_inverval": 0}]}]})";

TEST(RewardTracks, MilestonesComeInOrder) {
    LoadedGame game(someTracks);
    auto const ladder = RewardTrackStore::Get("ladder"), endless = RewardTrackStore::Get("endless");
    std::vector<int> points;
    for (auto const& milestone : endless->MilestonesBetween(0, 35)) points.push_back(milestone.Milestone);
    // The repeating reward gives 5, 15, 25 and 35, the one with no interval gives 7, and 20 comes
    // from the single milestone. The upper bound is included, but the next milestone after 35 is
    // 45, not 35 itself.
    EXPECT_THAT(points, ElementsAre(5, 7, 15, 20, 25, 35));
    EXPECT_EQ(endless->NextMilestoneFrom(35)->Milestone, 45);
    EXPECT_EQ(ladder->NextMilestoneFrom(20)->Milestone, 30);
    EXPECT_FALSE(ladder->NextMilestoneFrom(30));

    // With progress 25 and claims up to 10, only the milestone at 20 is open, worth 2 gems. The
    // last one is at 30, so 5 of 10 further points still count. A track with repeating rewards is
    // not full even at 1000.
    Model::PlayerRewardTrack const player(ladder, 25, 10, 0);
    ASSERT_EQ(player.UnclaimedRewards().size(), 1);
    EXPECT_EQ(player.UnclaimedRewards()[0].second.Amount(), 2);
    EXPECT_EQ(player.PointsEarnableAfterLimit(10), 5);
    EXPECT_EQ(player.HighestClaimableMilestoneNumberForProgress(25), 2);
    EXPECT_FALSE(Model::PlayerRewardTrack(endless, 1000, 0, 0).IsAtMaxProgressMade());
}

TEST(RewardTracks, ProgressOutlivesADepotThatLacksItsTrack) {
    LoadedGame game(someTracks);
    auto& store = Model::PlayerRewardTrackStore::Instance();
    auto const retired = std::make_shared<Model::RewardTrack>(Model::RewardTrack{.Reference = "retired"});
    auto const ladder = RewardTrackStore::Get("ladder");
    // This track is not in the loaded data. After the restart the store leaves it out, but its
    // saved row must keep the 9 points.
    store.Write({retired, 9, 0, 0});
    store.Write(Model::PlayerRewardTrack(ladder));
    game.Restart();

    // Written from the track alone, the ladder starts at its initial progress of 3.
    EXPECT_EQ(store.GetPlayerRewardTrack(*ladder).ProgressMade, 3);
    EXPECT_FALSE(store.HasPlayerRewardTrack(*retired));
    EXPECT_EQ((*PlayerData::ReadAsDictionary("player_reward_track", "retired"))["progress_made"], 9);
    store.Delete(*ladder);
    game.Restart();
    // The retired row does not show up here either, so deleting the ladder leaves the store empty.
    EXPECT_TRUE(store.All().empty());
}

}
