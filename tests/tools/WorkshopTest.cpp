// The tools that play the game must notice what is wrong, or every journey built on them passes for nothing.
#include <gmock/gmock.h>

#include "app/Quizora.h"
#include "core/texts/Format.h"
#include "core/time/QzoSystemTime.h"
#include "engine/assets/Sprites.h"
#include "engine/assets/Template.h"
#include "engine/motion/Animator.h"
#include "engine/objects/Scene.h"
#include "engine/text/Text.h"
#include "events/EventService.h"
#include "events/LiveDynamicEvent.h"
#include "events/dice/PlayerDiceEvent.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/progress/PlayerEventProgressStore.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/features/FeatureManager.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/screens/topbar/TopBar.h"
#include "services/analytics/QuizoraLogger.h"
#include "support/Support.h"
#include "tools/workshop/Inspector.h"
#include "tools/workshop/Ledger.h"
#include "tools/workshop/Script.h"
#include "tools/workshop/Watchman.h"
#include "ui/dialogs/OfflineModalData.h"
#include "ui/sound/SoundManager.h"

#include <sstream>

using testing::HasSubstr;
using testing::ThrowsMessage;

// Taps the dialog by its words, as a journey does. Once the answer has come, `Connect` can no
// longer be tapped, and the failure has to carry the words `Try again`. ReachLobby() must then get
// past the open dialog without help.
TEST(Workshop, ADialogIsTappedThroughTheRealHitTest) {
    Driver game({.Player = "third-day"});
    game.SetNetwork(false);
    EventManager::Trigger(EventKeys::ShowOfflineModal, OfflineModalData{});
    game.Tap("Connect");
    game.WaitFor("No connection");
    EXPECT_FALSE(game.See().Find("NavigationBarCell")) << "the dialog covers the lobby";
    EXPECT_THAT([&] { game.Tap("Connect"); }, ThrowsMessage<DriveFailure>(HasSubstr("Try again")));

    game.ReachLobby();
    EXPECT_TRUE(game.See().Dialogs.empty());
}

TEST(Workshop, WhatGoesWrongInAFrameFailsTheDrive) {
    Driver game;
    SceneObject& splash = *Scenes::FindObject("Splash");
    // The callback is due after 0.1 seconds and the wait below lasts 1, so the exception is thrown
    // inside a frame. It has to arrive as a DriveFailure that still carries the original words.
    Waiting::After(*splash.Components().front(), 0.1f, [] { throw std::runtime_error("a broken callback"); });
    EXPECT_THAT([&] { game.Wait(1); }, ThrowsMessage<DriveFailure>(HasSubstr("a broken callback")));

    Complaints::Expect("a broken callback");

    // Asking for an unknown text does not throw by itself. The next frame has to report it, with
    // the key in the message.
    TranslationStore::GetText("no." + std::string("such.text"));
    EXPECT_THAT([&] { game.Frame(); }, ThrowsMessage<DriveFailure>(HasSubstr("no.such.text")));

    // The animator belongs to a real template, so that only the trigger is wrong and not the
    // object it is set on.
    Animator& animator = *Template::Get("match/Answer")->Instantiate(&splash).GetBelow<Animator>();
    for (auto const& [mistake, make] : std::vector<std::pair<std::string, Callback>>{
             {"NoSuchTrigger", [&] { animator.SetTrigger("NoSuchTrigger"); }},
             {"NoSuchSound", [] { SoundManager::PlaySound("NoSuchSound"); }},
             {"no/picture", [] { Sprites::Find("no/picture"); }},
             {"P0", [] { Format("{0:P0}", {0.5}); }},
         }) {
        // The mistake is made outside the check, so an exception from the call itself would fail
        // the test. Mistakes of this kind are collected and come out with the following frame.
        make();
        EXPECT_THAT([&] { game.Frame(); }, ThrowsMessage<DriveFailure>(HasSubstr(mistake)));
        Complaints::Expect(mistake);
    }
}

// Shows that the checks stay quiet when all is well, and that a wrong figure in the top bar alone
// is noticed. The grant by script has to pass CheckMoney(), unlike a quantity that is set
// directly, which the next test tries.
TEST(Workshop, TheVeteranHasAPastAndTheInspectorWatchesHisMoney) {
    Driver game({.Player = "veteran"});
    EXPECT_GE(Quizora::User->DaysSinceInstall(), 20);
    EXPECT_GE(PlayerStats::GetUserInstance()->GameCount, 20);
    EXPECT_TRUE(FeatureManager::IsAvailable(FeatureManager::GOALS));

    Inspector inspector(game);
    inspector.CheckMoney();
    EXPECT_TRUE(Inspector::TopBarIsRight());
    // Nothing is granted or spent here. The bar is told of a change that the player's items know
    // nothing of.
    TopBar::ChangeValues(5, 0, false);
    EXPECT_FALSE(Inspector::TopBarIsRight());

    std::ostringstream unread;
    Script::Run(game, "grant soft_currency 70", unread);
    inspector.CheckMoney();
    // The possessions are noted before the kill and compared after it, so this order must stay. A
    // grant that had not reached the disk would show up as a loss.
    inspector.NotePossessions();
    game.Kill();
    inspector.CheckPossessions();
}

TEST(Workshop, TheInspectorNoticesMoneyFromNowhereALossAndPoorLooks) {
    Driver game({.Player = "third-day"});
    game.ReachLobby();
    Inspector inspector(game);
    inspector.CheckLooks(game.See());
    // The lobby has to be without blemish first, or the findings below could not be put down to
    // the two things that this test spoils.
    ASSERT_THAT(inspector.Blemishes(), testing::IsEmpty());

    SceneObject& play = *game.See().Find("play")->Object;
    // 200 wide letters cannot fit the label, which has to give the finding about `room`.
    play.GetBelow<Text>()->SetText(std::string(200, 'W'));
    // A small button answers beside its picture, too, but not where a neighbour is.
    play.Transform().SetHeight(40);
    SceneObject& neighbour = Template::Get("buttons/Sunny")->Instantiate(play.Parent());
    neighbour.Transform().SetHeight(40);
    // Both buttons are 40 high and their positions lie 40 apart, so no gap is left between them
    // into which the small button could extend its touch area.
    neighbour.Transform().SetPosition(play.Transform().ToWorld({0, 40}));
    // The changes need a frame before they are looked at, and See() is called again because the
    // earlier view describes the old lobby.
    game.Frame();
    inspector.CheckLooks(game.See());
    EXPECT_THAT(inspector.Blemishes(), testing::Contains(testing::Pair(testing::_, HasSubstr("room"))));
    EXPECT_THAT(inspector.Blemishes(), testing::Contains(testing::Pair(testing::_, HasSubstr("units only"))));

    inspector.CheckMoney();
    inspector.NotePossessions();
    // Sets the quantity directly, without a transaction to explain it, so CheckMoney() has to
    // object. The possessions were noted before, which lets the same line serve as the loss that
    // CheckPossessions() finds after the kill.
    PlayerItemStore::SetQuantity("soft_currency", 1);
    EXPECT_THROW(inspector.CheckMoney(), DriveFailure);
    game.Kill();
    EXPECT_THROW(inspector.CheckPossessions(), DriveFailure);

    game.ReachLobby();
    // The change exists in memory only. It is noted as a possession, the kill drops it, and the
    // comparison has to miss it.
    GiftBoxCellStore::All().back()->GiftBoxReference = "gold"; // and nobody writes it
    inspector.NotePossessions();
    game.Kill();
    EXPECT_THROW(inspector.CheckPossessions(), DriveFailure);
}

// The store of points holds a limited number of records, and a new one may push out an old one.
// The inspector has to tell that from points that disappear for no reason.
TEST(Workshop, PointsThatMadeRoomAreNoLoss) {
    Driver game({.Player = "third-day"});
    Inspector inspector(game);
    auto const events = EventService::GetAllEvents();
    // There must be more events than records. Giving points to all of them then fills the store
    // and pushes some records out, and the rest of the test rests on that.
    ASSERT_GT(std::ssize(events), PlayerEventProgressStore::MAX_ITEMS);
    for (auto const& event : events) event->Progress()->OverWriteProgressAndApply(5);
    inspector.NotePossessions();
    // Asking for the progress of the first event, whose record has had to make way, brings it back
    // at the cost of another. Points noted a moment ago are gone, and yet this is no loss.
    events.front()->Progress();
    game.Kill();
    inspector.CheckPossessions();

    game.ReachLobby();
    inspector.NotePossessions();
    // Here a record is handed to another event without any need for room, so the missing points
    // have to be reported.
    PlayerEventProgressStore::All().front()->SetNewEvent("another");
    game.Kill();
    EXPECT_THAT([&] { inspector.CheckPossessions(); }, ThrowsMessage<DriveFailure>(HasSubstr("points")));
}

TEST(Workshop, TheLedgerNoticesWhatNoAnnouncementTells) {
    // While there are dice.
    Driver game({.Player = "veteran", .Start = DateTime::Utc(2027, 3, 17, 17)});
    Ledger ledger(game);
    ledger.NoteTexts(game.See());
    ledger.Check();
    // Expects a complaint with these words, then lets NoteDeed() close the matter and checks that
    // the ledger is content again. Each case therefore starts from a clean state and cannot be
    // blamed on the one before.
    auto const fails = [&](std::string const& words) {
        EXPECT_THAT([&] { ledger.Check(); }, ThrowsMessage<DriveFailure>(HasSubstr(words)));
        ledger.NoteDeed();
        ledger.Check();
    };

    auto const expert = PlayerExpertStore::Find([](auto const& owned) { return !owned.IsMaxLevel(); });
    // Five cards more than the upgrade costs, so that some remain after it. Those are what the
    // line after the upgrade takes away.
    PlayerItemStore::SetQuantity(expert->Reference, expert->CardCost() + 5);
    PlayerItemStore::SetQuantity("soft_currency", 1'000'000);
    ledger.Check();
    ASSERT_TRUE(expert->Upgrade(*Quizora::User, "here"));
    PlayerItemStore::SetQuantity(expert->Reference, 0);
    fails("cards");

    TransactionData const price("gift_box_rush_spend");
    Quizora::User->Consume("hard_currency", &price, 37);
    fails("paid 37");

    // Checks first, so a prize won before must have been accepted before the next one is given.
    // The prize is taken by value because UnsafeGrant() gets a pointer to it, while the ones below
    // are constants.
    auto const win = [&](TransactionData prize) {
        ledger.Check();
        Quizora::User->UnsafeGrant("hard_currency", &prize, 10, true);
        game.Frame();
    };
    TransactionData const ofTier("event_tier_reward_claim", "path"), ofDice("dice_reward_receive", "dice");
    TransactionData const ofTarget("event_tier_reward_claim", "target", EventData().SetEventClass("target_blaster"));
    for (auto const& prize : {ofTier, ofDice, ofTarget}) {
        win(prize);
        // The same prize twice: the check at the start of this second call shows that the first
        // was in order, and fails() then expects the second to be refused.
        win(prize);
        fails("came again");
    }
    // Targets pay anew after a miss.
    QuizoraLogger::NewMatchId();
    win(ofTarget);
    ledger.Check();
    // Long after their event only luck brings dice. Once its points have made room, they begin its path anew.
    game.MoveClock(std::chrono::days(14));
    win(ofDice);
    fails("came again");
    auto const event = PlayerDiceEventStore::LastRecorded()->DynamicEvent();
    // Gives the record of the dice event to another event, as happens when room is needed. The win
    // after it is accepted, although the same win was refused just before.
    event->Progress()->SetNewEvent("another");
    win(ofDice);
    ledger.Check();
    // Brings the points of the event back on record. One prize has been accepted since it began
    // anew, so the next is a repetition again.
    event->Progress();
    win(ofDice);
    fails("came again");
}

// The test never runs a frame, which to the watchman is the same as one that does not end. The
// flag is atomic because it is not this waiting loop that sets it, and it is declared first so
// that it outlives the watchman.
TEST(Workshop, TheWatchmanNoticesAFrameThatDoesNotEnd) {
    Driver game;
    std::atomic<bool> hangs = false;
    Watchman const watchman(game, 300ms, [&] { hangs = true; });
    // Looks every 10 ms and stops as soon as the alarm has come. The limit of 2000 looks gives a
    // busy machine some 20 seconds for an alarm that is due after 300 ms.
    for (int looks = 0; !hangs && looks < 2000; ++looks) std::this_thread::sleep_for(10ms);
    EXPECT_TRUE(hangs);
}

TEST(Workshop, AFolderIsPlayedOnAfterTheLastVisit) {
    // Declared before both games, so the folder is still there when the second one opens it.
    TempFolder const folder;
    DriverOptions const options{.Player = "third-day", .Folder = folder.Path()};
    DateTime left;
    std::int64_t coins = 0;
    {
        // The inner block ends the first game before the second starts on the same folder.
        Driver game(options);
        Script::Run(game, "grant soft_currency 70", std::cout);
        coins = Quizora::User->ItemCount("soft_currency");
        game.MoveClock(72h);
        left = QzoSystemTime::Now();
    }
    Driver game(options);
    game.ReachLobby();
    // The clock was moved 72 hours ahead before leaving. The second visit has to go on from there:
    // a start at the usual time of this player would be days too early.
    EXPECT_GE(QzoSystemTime::Now(), left - 1s);
    EXPECT_LT(QzoSystemTime::Now(), left + 1h);
    // More coins are allowed, since reaching the lobby again may bring some. Fewer would mean that
    // the grant was not kept.
    EXPECT_GE(Quizora::User->ItemCount("soft_currency"), coins);
}

TEST(Workshop, AWrongClockMisleadsTheGameOnlyWhereTheServicesShareIt) {
    Driver game({.Player = "third-day"});
    DateTime const now = QzoSystemTime::Now();
    // The number is the error in days that remains after a restart. A clock that is wrong on the
    // device alone is corrected to 0, one that the services share stays 40 days ahead, and the
    // last row shows that +0d takes even that back.
    for (auto const& [command, error] :
         {std::pair("misclock +40d", 0), {"misclock +40d all", 40}, {"misclock +0d", 0}}) {
        std::ostringstream out;
        Script::Run(game, command, out);
        game.Restart();
        game.ReachLobby();
        // Dividing by 24 hours drops the remainder, so the time that the game itself spends
        // between the two readings does not count.
        EXPECT_EQ((QzoSystemTime::Now() - now) / 24h, error) << command;
    }
}
