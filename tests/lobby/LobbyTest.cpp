// The lobby by taps: its greetings, its banners, its pages, and the way into a match.
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/settings/SettingsStore.h"
#include "engine/objects/Scene.h"
#include "events/criteria/PlayerDynamicCriteriaStore.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/GiftBoxGrind.h"
#include "lobby/MatchStart.h"
#include "lobby/cosmetics/PlayerProfileViewData.h"
#include "lobby/features/FeatureManager.h"
#include "lobby/screens/LobbyController.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/IMode.h"
#include "player/PlayerStreaksProgress.h"
#include "rewards/RewardPayloads.h"
#include "tests/lobby/LobbyFixture.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

class LobbyTest : public LobbyFixture {
protected:
    // Looked up at each call, because a change of scene replaces the object. The lobby must be
    // running, as nothing here checks for a missing one.
    static LobbyController& Lobby() { return *Scenes::FindObject("/Lobby")->Get<LobbyController>(); }

    // As if the player had once had more slots.
    static void LeaveBoxesWithoutSlot(int count) {
        // With 4 slots and a count of 2 the store is told to have 6.
        SettingsStore::SetValue("giftbox_cell_count", NumberText(GiftBoxCellStore::NumSlots() + count));
        // The store has to read the new number before the loop, or only the old slots would be
        // filled.
        GiftBoxCellStore::Load(true);
        // The call in the condition does the work: it places one won box after another until no
        // cell takes a further one.
        while (GiftBoxCellStore::UpdateGrantedGiftboxStatusAndAssignBoxToCell("bronze", "stage_01", "won", nullptr)) {
        }
    }
    // Assigned and not inserted, so it overrides a test's own value. The tests that write the xp
    // directly all start this way, and the setting has to be in place before the driver is built.
    void StartOnAFlatterCurve(std::string player, std::map<std::string, std::string> settings = {}) {
        settings["level_curve.maintain_current_level_if_curve_changed"] = "0";
        Start(std::move(player), std::move(settings));
    }
    // Which of these have the screen, one after the other, on the way to the lobby at rest.
    std::vector<std::string> Greetings(std::vector<std::string> const& kinds) {
        std::vector<std::string> seen;
        int calm = 0;
        game->PlayOnUntil(
            [&](Sight const& sight) {
                int atOnce = 0;
                for (auto const& kind : kinds) {
                    if (!Shows(kind)) continue;
                    ++atOnce;
                    if (seen.empty() || seen.back() != kind) seen.push_back(kind);
                }
                // Checked at each look on the way, not just at the end, so even a short overlap of
                // two greetings fails the test.
                EXPECT_LE(atOnce, 1) << sight.Description();
                // One look at a resting lobby proves little, since there may be a gap between two
                // greetings. Four in a row are needed, and any unrest starts the count again:
                // rest, rest, dialog, rest, rest, rest, rest counts 1, 2, 0, 1, 2, 3, 4.
                return (calm = sight.IsLobbyAtRest() ? calm + 1 : 0) == 4;
            },
            "the lobby");
        return seen;
    }
};

TEST_F(LobbyTest, LevelsThatCameWithoutAMatchAreCountedUpAndPaidOnce) {
    StartOnAFlatterCurve("first-day", {{"ab_test.vip", "0"}}); // whose offer would be the third thing to open
    PlayerItemStore::SetQuantity("xp", LevelStore::XpRequired(5));
    // From level 1 to 5 there are four rises, each with its reward: with 50 gems and a reward of
    // 10 the player must end at 90. Worked out before the restart, which is when the payment
    // comes.
    auto const paid = Owned("hard_currency") + 4 * SettingsStore::GetInt("level_up_reward_hard_currency");
    Return();
    Await("RetroactiveLevelUpModal");
    game->WaitFor("+4");
    Look("levels-owed");
    // The button is waited for because the count has to run to its end first.
    game->WaitUntil([&] { return game->See().Find("continue"); }, "the count");
    Look("levels-counted");
    game->Tap("continue");
    // The levels and two new parts of the game are enough at once: the rating can wait.
    EXPECT_THAT(Greetings({"LockedFeatureModal", "RatingPromptModal"}), ElementsAre("LockedFeatureModal"));
    EXPECT_EQ(Owned("hard_currency"), paid);
    EXPECT_TRUE(game->See().Shows(NumberText(paid))) << "the top bar";

    // After a kill the lobby must still know that these levels were paid: neither the dialog nor
    // the gems may come a second time.
    game->Kill();
    EXPECT_THAT(Greetings({"RetroactiveLevelUpModal"}), testing::IsEmpty());
    EXPECT_EQ(Owned("hard_currency"), paid);
}

TEST_F(LobbyTest, ItGreetsWithOneThingAtATime) {
    StartOnAFlatterCurve("first-day", {{"ab_test.stage_unlock_rewards", "0"}});
    PlayerItemStore::SetQuantity("xp", LevelStore::XpRequired(3));
    LeaveBoxesWithoutSlot(2);
    auto const coins = Owned("soft_currency");
    Return();
    Await("RetroactiveLevelUpModal");
    // Whatever has the slots read anew must not cost the boxes that wait.
    EventManager::Trigger(EventKeys::GiftBoxCellCountUpdated);
    // Who has turned to a page is not disturbed there.
    EventManager::Trigger(EventKeys::GoToPanel, "Customization");
    game->Tap("continue");
    game->Wait(1);
    EventManager::Trigger(EventKeys::ShowPlayerProfileView, View::PlayerProfileViewData::Own("lobby"));
    // Time enough for a waiting greeting to push itself in front of the profile, which it must not
    // do.
    game->Wait(3);
    EXPECT_TRUE(Shows("PlayerProfileView"));
    // Here the order matters as well as the kinds. Both waiting boxes may open one after the other
    // and still give a single entry, as Greetings does not repeat the kind it saw last.
    EXPECT_THAT(Greetings({"StageUnlock", "BoxOpenView", "LockedFeatureModal"}),
                ElementsAre("StageUnlock", "BoxOpenView", "LockedFeatureModal"));
    EXPECT_GT(Owned("soft_currency"), coins);
    // The slots are still full, so the boxes that were opened are those without a slot.
    EXPECT_FALSE(GiftBoxCellStore::AnyFreeCells());

    Return();
    EXPECT_THAT(Greetings({"StageUnlock", "BoxOpenView", "LockedFeatureModal"}), testing::IsEmpty());
}

TEST_F(LobbyTest, AnIntroductionEndsOnceHoweverItIsLeft) {
    Start("third-day");
    // The cases are an introduction without an event, one whose event has no listener, one that
    // really leads to the goals, and one left by Back. An empty way stands for Back: the choice
    // below looks at the first character, which is then the terminating zero.
    for (auto const& [key, way] :
         {std::pair{"", "go"}, {"NobodyListens", "go"}, {"ShowGoals", "go"}, {"ShowGoals", ""}}) {
        SCOPED_TRACE(std::string(key) + " " + way);
        // A copy, so that the changed event key does not stay behind in the store for the next
        // case.
        auto const feature = std::make_shared<Model::Feature>(*FeatureStore::Get(FeatureManager::GOALS));
        feature->EventKey = key;
        int ends = 0;
        EventManager::Trigger(EventKeys::ShowLockedFeatureModal,
                              std::make_shared<LockedFeatureModalData>(feature, [&] { ++ends; }));
        game->Wait(1);
        *way ? game->Tap(way) : game->Back();
        // Reaching the lobby first gives a second, late call of the callback time to show up in
        // the count. It also keeps the counter alive, which the callback holds by reference.
        game->ReachLobby();
        EXPECT_EQ(ends, 1);
    }
}

TEST_F(LobbyTest, ThePassIsIntroducedOnlyWithItsTab) {
    StartOnAFlatterCurve("first-day", {{"ab_test.battle_pass", "0"}});
    PlayerItemStore::SetQuantity("xp", LevelStore::XpRequired(7));
    Return();
    game->ReachLobby();
    // Without this the two checks below would also pass for a player whose level is simply too
    // low.
    ASSERT_TRUE(FeatureManager::IsAvailable(FeatureManager::BATTLE_PASS));
    EXPECT_FALSE(FeatureManager::Introduced(FeatureManager::BATTLE_PASS));
    EXPECT_TRUE(FeatureManager::GetUnlockedFeatures().empty()) << "and nothing waits for its introduction";
}

TEST_F(LobbyTest, BannersTakeTurnsUntilOneHasSomethingToClaim) {
    Start("veteran");
    Model::PlayerDynamicCriteriaStore::Instance().AddProgress(Model::DynamicCriteria::FulfillmentType::FinishGame, 3);
    Return();
    game->ReachLobby();
    auto const inView = [&](char const* button) { return game->See().Find(button) != nullptr; };
    // Ask only for a button that is in view: the result of Find is used unchecked. The place is
    // that of the whole banner among its siblings, not of the button within it.
    auto const placeOf = [&](char const* button) { return game->See().Find(button)->Object->Parent()->SiblingIndex(); };
    game->WaitUntil([&] { return inView("roomBanner/button"); }, "the room");
    // Kept now, because the room's button is out of view by the time the medals are compared with
    // it.
    auto const room = placeOf("roomBanner/button");
    Look("banner-room");
    // Both conditions, since during the change the old banner may still be visible beside the new
    // one.
    game->WaitUntil([&] { return inView("medals/info") && !inView("roomBanner/button"); }, "the medals");
    EXPECT_LT(room, placeOf("medals/info")) << "the room has the higher priority";

    // Full progress at one stroke, which gives the medals something to claim.
    Model::GiftBoxGrind::AddNewProgressIfPossible(Quizora::User->Level, *StageUnlockHelper::GetUserLastUnlockedStage(),
                                                  nullptr, Model::GiftBoxGrind::MaxProgress(), 14, false);
    for (int second = 0; second < 12; ++second) {
        game->Wait(1);
        // Looked at each second, so a short turn to another banner is caught too. Stopping at the
        // first miss also protects the lookup below, which needs the button in view.
        ASSERT_TRUE(inView("medals/collect")) << "after " << second;
    }
    // The order has turned round: the medals stood behind the room before and now come first.
    EXPECT_EQ(placeOf("medals/collect"), 0u);
    Look("banner-claim");
    game->Tap("medals/collect");
    game->ReachLobby();
    game->WaitUntil([&] { return inView("roomBanner/button"); }, "the room again");
}

TEST_F(LobbyTest, TheHomePageSaysThatThereIsNoConnectionUntilThereIsOne) {
    Start("veteran");
    // Cut before the restart, so that the lobby has to come up without a connection.
    game->SetNetwork(false);
    Return();
    game->ReachLobby();
    Look("offline");
    game->Tap("offline/button");
    game->WaitFor("OfflineModal");
    // The network is back before the tap on Connect, so this attempt can succeed and the banner
    // has to go.
    game->SetNetwork(true);
    game->Tap("Connect");
    game->Tap("OK");
    game->WaitUntil([&] { return game->See().IsLobbyAtRest() && !game->See().Find("offline/button"); }, "a connection");
}

TEST_F(LobbyTest, TheConnectionComesBackByItselfWithTheNetwork) {
    Start("third-day");
    game->SetNetwork(false);
    Return();
    game->ReachLobby();
    game->Wait(15);
    EXPECT_TRUE(game->See().Find("offline/button"));
    game->SetNetwork(true);
    game->Fault("/pelm", "500"); // the first attempt may fail
    // Nothing is tapped after the network returns. If the fault hits the first attempt, the lobby
    // has to make another one by itself.
    game->WaitUntil([&] { return game->See().IsLobbyAtRest() && !game->See().Find("offline/button"); }, "a connection",
                    40);
}

TEST_F(LobbyTest, WhoComesBackAfterWeeksInTheBackgroundFindsTheNewEvents) {
    Start("veteran");
    game->ReachLobby();
    game->SetPaused(true);
    // The 60 days pass while the game is paused, so it meets the leap only when it resumes.
    game->MoveClock(60 * 24h);
    game->SetPaused(false);
    game->Wait(5);
    game->ReachLobby();
    game->Tap("Events");
    game->WaitFor("rows/Banner");
}

TEST_F(LobbyTest, WhoLeavesTheGameOpenIsGreetedOnEachNewDay) {
    Start("veteran");
    game->ReachLobby();
    for (int day = 1; day <= 4; ++day) {
        // On days 2 and 4 the player is in the shop when midnight comes, on days 1 and 3 at home.
        bool const elsewhere = day % 2 == 0;
        if (elsewhere) game->Tap("Shop");
        int const streak = PlayerStreaksProgress::Instance()->CurrentLoginStreak;
        // The token is renewed before midnight.
        game->MoveClock(DateTimeExtensions::StartOfNextDay(QzoSystemTime::Now()) - 10s - QzoSystemTime::Now());
        // The clock was set to 10 seconds before midnight, from 14:00 for instance by 9:59:50.
        // These 25 seconds therefore carry the game about 15 past it.
        game->Wait(25);
        EXPECT_EQ(PlayerStreaksProgress::Instance()->CurrentLoginStreak, streak) << "nobody is there";
        if (elsewhere) {
            EXPECT_TRUE(game->See().Dialogs.empty()) << "he is not at home";
            game->Tap("Lobby");
        }
        // The streak grows with the claim and not with the date, so it is compared on both sides
        // of this greeting. On even days the calendar has to wait for the return to the home tab.
        Until("DailyCalendarModal");
        game->Tap("claim");
        EXPECT_EQ(PlayerStreaksProgress::Instance()->CurrentLoginStreak, streak + 1);
        game->ReachLobby();
    }
    game->Tap("Events");
    game->WaitFor("rows/Banner");
}

TEST_F(LobbyTest, WhatBeginsWhileTheEventsAreOpenMovesUpToThoseThatRun) {
    Start("veteran");
    game->ReachLobby();
    game->Tap("Events");
    game->WaitFor("rows/CompactBanner");
    auto const isIn = [&](std::string const& list) {
        // The look needs a name of its own, because the banner found is a pointer into it. A
        // banner that is missing for a moment counts as not in the list, so the wait below simply
        // goes on.
        auto const sight = game->See();
        auto const* const banner = sight.Find("Hot Streak");
        return banner && banner->Path.ends_with(list);
    };
    EXPECT_TRUE(isIn("rows/CompactBanner"));
    // The page stays open while the hours pass: the banner has to change its list without a
    // restart or another tap on the tab.
    game->MoveClock(4h);
    game->WaitUntil([&] { return isIn("rows/Banner"); }, "the event among those that run");
}

TEST_F(LobbyTest, APageGivesWayToTheOneBelowAndAnotherTabClosesAll) {
    Start("third-day");
    game->Tap("play");
    Await("StageMasteryView");
    // Asked for twice, the profile may open only once: a single tap on back must uncover the stage
    // page.
    for (int time = 0; time < 2; ++time)
        EventManager::Trigger(EventKeys::ShowPlayerProfileView, View::PlayerProfileViewData::Own("lobby"));
    Await("PlayerProfileView");
    game->Tap("back");
    Await("StageMasteryView");

    // Going to another tab and home again must have closed the stage page, although nobody went
    // back from it.
    EventManager::Trigger(EventKeys::GoToPanel, "Customization");
    game->Tap("Lobby");
    game->Wait(1);
    EXPECT_FALSE(Shows("StageMasteryView"));
    EXPECT_TRUE(game->See().IsLobbyAtRest());
}

TEST_F(LobbyTest, TheRatingWaitsForTheBoxAndSeveralNewHatsLeadToTheWardrobe) {
    Start("third-day");
    game->Tap("freeBox/collect");
    Await("BoxOpenView");
    // Earned while the box is still open, so the prompt has something to wait for.
    EarnRatingPrompt();
    EXPECT_THAT(Greetings({"BoxOpenView", "RatingPromptModal"}), ElementsAre("BoxOpenView", "RatingPromptModal"));

    TransactionData data("debug_grant");
    GrantedRewards hats = Quizora::User->UnsafeGrant("hat_top", &data, 1, true);
    // Both hats go into one bundle, so a single event shows them together and one tap on ok
    // decides where to go next.
    hats.Append(Quizora::User->UnsafeGrant("hat_helmet", &data, 1, true));
    EventManager::Trigger(EventKeys::ShowPostRewardAnimations, {.GrantedRewards = hats});
    game->Tap("ok");
    Await("CustomizationView");
}

TEST_F(LobbyTest, AStageThatIsLockedOrHasNoRulesIsRefusedAndAToolChoosesItsOwnMatch) {
    Start("veteran");
    bool started = false;
    // The test relies on the veteran being below this stage's level, as the refusal has to name
    // it.
    auto const last = StageStore::CampaignStages().back();
    Lobby().StartGame({.Stage = last, .OnGameStartedSuccessfully = [&] { started = true; }});
    game->WaitFor("opens at level " + NumberText(last->UnlockLevel));
    EXPECT_FALSE(started);
    game->ReachLobby();

    // A copy, so that the stage in the store remains a campaign stage for everything that follows.
    auto const ofNoKind = std::make_shared<Model::Stage>(*StageStore::GetFirstCampaignStage());
    ofNoKind->IsCampaignStage = false;
    // Announced beforehand, because the complaint is raised during the next call.
    Complaints::Expect("No match could be made");
    Lobby().StartGame({.Stage = ofNoKind, .OnGameStartedSuccessfully = [&] { started = true; }});
    Await("ConfirmationModal");
    EXPECT_FALSE(started);
    game->ReachLobby();

    Lobby().PvPStartGame({.SoftCurrencyBetIndex = 0});
    EXPECT_FALSE(Quizora::Instance().SceneLoadInProgress()) << "coin bets are switched off";

    PlayerItemStore::SetQuantity("hard_currency", 1000);
    // No stage is named and the bet index lies far beyond the list. The match must still come
    // about, on the last unlocked stage and for more than the lowest bet.
    Lobby().PvPStartGame({.HardCurrencyBetIndex = 99});
    game->WaitUntil([] { return Owned("hard_currency") < 1000; }, "the charge");
    auto const mode = Quizora::Instance().GameParameters()->Mode;
    EXPECT_EQ(mode->Stage(), StageUnlockHelper::GetUserLastUnlockedStage());
    // What left the purse has to be the match's own price: with 900 gems left it would be 100.
    EXPECT_EQ(1000 - Owned("hard_currency"), mode->EntryPrice().Amount("hard_currency"));
    EXPECT_GT(mode->EntryPrice().Amount("hard_currency"),
              MatchStart::ModeWithOverrides({.HardCurrencyBetIndex = 0})->EntryPrice().Amount("hard_currency"));
}
