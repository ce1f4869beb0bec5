// Payments for real money, from the request to the claim, while store, service, disk and process fail.
#include "shop/records/Purchase.h"
#include "app/Quizora.h"
#include "backend/purchases/PurchaseService.h"
#include "core/flow/EventManager.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Database.h"
#include "debug/ConsoleCommands.h"
#include "engine/frame/RunState.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "scenes/BaseController.h"
#include "services/authentication/QzoAuthService.h"
#include "services/purchases/billing/SimulatedStore.h"
#include "services/purchases/library/IapCallbackManager.h"
#include "services/purchases/library/IapManager.h"
#include "shop/producers/PlayerItemProducerStore.h"
#include "shop/purchases/LatePurchases.h"
#include "shop/purchases/QzoIapService.h"
#include "shop/stamps/PlayerStampCardStore.h"
#include "shop/stamps/StampCardScheduler.h"
#include "shop/store/StorePurchaseData.h"
#include "tools/workshop/Driver.h"
#include "tools/workshop/FirstWeek.h"

#include <gtest/gtest.h>

namespace {

namespace IapCallbackManager = Com::Tarv::Iap::IapCallbackManager;
using Com::Tarv::Iap::SimulatedStore;
using Outcome = SimulatedStore::Outcome;

// Doubled by the bonus of a first purchase.
constexpr int firstPack = 100, laterPack = 50;

// The tests drive a first-day player through purchases on the simulated store. Request only asks,
// Buy also waits for the answer, StartAnew lifts the faults, kills and restarts, and
// ExpectNothingOpen looks for what a finished payment must not leave behind. Answers collect as a
// plus or a minus in their order, and gems count from gemsAtStart.
class PurchaseTest : public testing::Test {
protected:
    PurchaseTest() { Settle(); }

    static SimulatedStore::Script& Script() { return RunState<SimulatedStore::Script>(); }
    static SimulatedStore& Store() {
        return static_cast<SimulatedStore&>(*Com::Tarv::Iap::IapManager::Instance().StoreController());
    }
    std::int64_t GemsGained() const { return Quizora::User->ItemCount("hard_currency") - gemsAtStart; }

    void Settle() {
        game.ReachLobby();
        game.WaitUntil([] { return QzoIapService::Instance().IAPManagerInitialized(); }, "the store");
        game.Wait(0.5);
    }
    // An outcome is the store's answer; with nullopt the dialog stays on the screen for the test
    // to tap or leave. The ears are told again with each request, so that they also hear in a run
    // that was started since.
    void Request(std::optional<Outcome> answer, std::string const& purchase = "gems_1") {
        ears->Listen(EventKeys::StorePurchaseSuccess, [this](auto const&) { answers += "+"; });
        ears->Listen(EventKeys::StorePurchaseFailure, [this] { answers += "-"; });
        Script().Answer = answer;
        EventManager::Trigger(EventKeys::StorePurchaseRequest, {PurchaseStore::Get(purchase), "store"});
    }
    void Buy(Outcome answer = Outcome::Bought, std::string const& purchase = "gems_1") {
        std::size_t const before = answers.size();
        Request(answer, purchase);
        game.WaitUntil([&] { return answers.size() > before; }, "an answer");
        game.Wait(0.5);
    }
    void StartAnew() {
        game.ClearFaults();
        game.Kill();
        Settle();
    }
    void ExpectNothingOpen() {
        EXPECT_EQ(game.Services().Get<PurchaseService>().UnclaimedPayments(), 0);
        EXPECT_FALSE(std::filesystem::exists(game.DeviceFolder() / "purchase_ids_to_claim.bin"));
        EXPECT_EQ(Store().Product("com.tarv.quizora.001")->TransactionId, "");
        EXPECT_FALSE(QzoIapService::Instance().PurchaseInProgress());
    }
    // Both forms go by the name refuse, so switching off also drops a trigger of that name that a
    // test made itself.
    static void RefuseGrants(bool on) {
        Com::Tarv::Sqlite::Database::NonQuery(
            on ? "CREATE TEMP TRIGGER refuse BEFORE INSERT ON player_data WHEN NEW.model = 'granted_purchases' "
                 "BEGIN SELECT RAISE(ABORT, 'refused'); END"
               : "DROP TRIGGER refuse");
    }

    std::string answers;
    Driver game{{.Player = "first-day"}};
    HiddenListener ears{"ears"};
    // Members are built in the order of their declaration, so game has to stand above: the user
    // whose gems are read comes with it.
    std::int64_t gemsAtStart = Quizora::User->ItemCount("hard_currency");
};

}

TEST_F(PurchaseTest, APaymentIsGrantedOnceAndOnlyTheFirstIsDoubled) {
    Request(std::nullopt);
    // The second request comes while the first is open. It gets no answer and no payment, as the
    // two pluses below belong to the tap and to Buy.
    Request(std::nullopt);
    game.WaitFor("payment is simulated");
    game.Tap("pay");
    game.Wait(6);
    EXPECT_EQ(GemsGained(), firstPack);
    Buy();
    ExpectNothingOpen();
    StartAnew();
    EXPECT_EQ(answers, "++");
    EXPECT_EQ(GemsGained(), firstPack + laterPack);
    EXPECT_EQ(PlayerStats::GetUserInstance()->TotalSpent, 198);
}

TEST_F(PurchaseTest, WhatIsNotPaidGrantsNothingAndIsAnswered) {
    // The cases build on each other in this order: the last one fails because the deferred payment
    // of the case before is still waiting.
    std::pair<std::function<void()>, char const*> const cases[]{
        {[&] { Buy(Outcome::Cancelled); }, "not charged"},
        {[&] { Buy(Outcome::Declined); }, "not charged"},
        {[&] { game.Fault("/register", "500", 2), Buy(); }, "not charged"},
        {[&] { Request(std::nullopt), game.WaitFor("payment is simulated"), game.Back(); }, "not charged"},
        {[&] { Buy(Outcome::Deferred); }, "needs approval"},
        {[&] { Buy(); }, "not charged"}, // while the deferred one waits
    };
    for (auto const& [attempt, message] : cases) {
        answers.clear();
        attempt();
        game.WaitFor(message);
        game.ReachLobby();
        game.Wait(5);
        EXPECT_EQ(answers, "-");
    }
    StartAnew();
    EXPECT_EQ(GemsGained(), 0);

    answers.clear();
    Store().ApproveDeferredPayments();
    game.Wait(1);
    // The attempts that failed have not used up the bonus of a first purchase, so the approved
    // payment still brings 100.
    EXPECT_EQ(GemsGained(), firstPack);
    EXPECT_EQ(answers, "");
    ExpectNothingOpen();
}

TEST_F(PurchaseTest, ALatePaymentStampsItsCardLikeAnyOther) {
    Quizora::User->UnsafeGrant("xp", nullptr, LevelStore::XpRequired(8), true);
    Model::StampCardScheduler::Schedule();
    // value throws if no card is active, so the cards have to be scheduled before this is called.
    auto const stamps = [] { return Model::PlayerStampCardStore::FirstActive().value().Rewards.ProgressMade; };
    Buy(Outcome::Deferred);
    game.Kill();
    Settle();
    EXPECT_EQ(stamps(), 0u);
    gemsAtStart = Quizora::User->ItemCount("hard_currency");
    Store().ApproveDeferredPayments();
    game.Wait(1);
    EXPECT_EQ(GemsGained(), firstPack);
    EXPECT_EQ(stamps(), 1u);
    StartAnew();
    EXPECT_EQ(stamps(), 1u);
    ExpectNothingOpen();
}

TEST_F(PurchaseTest, AnApprovedPaymentArrivesAtOnceWhateverBecameOfASecondTry) {
    // Each second try has to end in a minus and leave the deferred payment alone, whether it is
    // refused by the game or fails at the service.
    std::function<void()> const secondTries[]{
        [&] { game.Wait(5), Buy(); },
        [&] { Buy(); }, // within the cool-down
        [&] { game.Fault("/register", "500", 2), Buy(); },
        [&] { game.Fault("/register", "cut", 2), Buy(); },
        [&] { game.Wait(5), game.Fault("/cancel", "500", 2), Buy(); },
    };
    int expected = firstPack;
    for (auto const& secondTry : secondTries) {
        Buy(Outcome::Deferred);
        secondTry();
        Store().ApproveDeferredPayments();
        game.Wait(5);
        EXPECT_EQ(GemsGained(), expected);
        // The rounds expect 100, 150, 200, 250 and 300 gems. After the last one this stands at
        // 350, one pack too far, which is taken off again below.
        expected += laterPack;
        game.ReachLobby();
    }
    StartAnew();
    EXPECT_EQ(GemsGained(), expected - laterPack);
    EXPECT_EQ(answers, std::string(2 * std::size(secondTries), '-'));
    ExpectNothingOpen();
}

TEST_F(PurchaseTest, ALatePaymentIsShownInTheLobbyWhereverItWasGranted) {
    // Goes to the lobby and remembers whether the words were on the screen at any point of the
    // way, since a notice may be closed again before the lobby is reached.
    auto const sees = [&](std::string const& words) {
        bool seen = false;
        game.ReachLobby([&](Sight const& sight) { seen |= sight.Shows(words); });
        return seen;
    };
    for (bool const inMatch : {false, true}) {
        Buy(Outcome::Deferred, inMatch ? "gems_2" : "gems_1");
        game.ReachLobby();
        auto const before = GemsGained();
        if (inMatch) FirstWeek::StartMatch(game);
        Store().ApproveDeferredPayments();
        game.Wait(2);
        EXPECT_GT(GemsGained(), before);
        // In the lobby the notice comes at once; in a match it has to wait, though the gems are
        // already there.
        EXPECT_EQ(game.See().Shows("Here’s your purchase"), !inMatch);
        if (inMatch) Quizora::Instance().TransitionToScene(SceneNames::Lobby, TransitionScene::Loader), game.Wait(2);
        EXPECT_TRUE(sees("Here’s your purchase"));
        // The first walk has shown and closed the notice, so a second one must not find it.
        EXPECT_FALSE(sees("Here’s your purchase"));
        game.Wait(5);
    }
}

TEST(LatePaymentTest, IsShownAlsoToWhoFollowsAGreeting) {
    Driver visit({.Player = "third-day", .Settings = {{"ab_test.vip", "0"}}});
    visit.ReachLobby();
    ConsoleCommands::Run("EarlyEngagementEventShowReminderModal");
    visit.WaitFor("EarlyEngagementEventReminderModal");
    // The late purchase is put in by hand, without a payment, while the greeting is still open.
    LatePurchases::Add({.Purchase = nullptr,
                        .GrantedRewards = GrantedRewards(std::vector<Model::ItemAmount>{{"hard_currency", 100}})});
    EventManager::Trigger(EventKeys::PurchaseFirstTimeBonusesUpdated);
    visit.Tap("Play");
    visit.WaitFor("Entry");
    visit.Back();
    visit.WaitFor("Here’s your purchase");
}

// In the first half opening the shop brings the prices; in the second the returning network does
// it without a tap.
TEST_F(PurchaseTest, PricesComeWithTheNetworkOrWhenTheShopOpens) {
    game.Fault("/iap/api/purchases", "500", 4);
    game.Restart();
    game.ReachLobby();
    game.Wait(1);
    EXPECT_FALSE(QzoIapService::Instance().IAPManagerInitialized());
    game.ClearFaults();
    game.Tap("Shop");
    game.WaitUntil([] { return QzoIapService::Instance().IAPManagerInitialized(); }, "the prices");

    game.SetNetwork(false);
    game.Restart();
    game.ReachLobby();
    game.Wait(1);
    EXPECT_FALSE(QzoIapService::Instance().IAPManagerInitialized());
    game.SetNetwork(true);
    game.WaitUntil([] { return QzoIapService::Instance().IAPManagerInitialized(); }, "the prices", 60);
}

TEST_F(PurchaseTest, OfflineNothingStartsEvenWhenTheConnectionReturns) {
    // Without a server time the game takes itself for offline, though the driver's network stays
    // on.
    QzoSystemTime::RemoveServerTime();
    Request(Outcome::Bought);
    game.WaitFor("OfflineModal");
    QzoSystemTime::SetServerTime(QzoSystemTime::Now());
    game.ReachLobby();
    game.Wait(1);
    // The request was answered and is over. The returning time must not bring it back.
    EXPECT_EQ(answers, "-");
    EXPECT_EQ(GemsGained(), 0);
}

TEST_F(PurchaseTest, ASecondDialogWithinFiveSecondsFails) {
    Buy();
    Buy();
    EXPECT_EQ(answers, "+-");
    EXPECT_EQ(GemsGained(), firstPack);
}

TEST_F(PurchaseTest, AStoreThatCannotSellStillAnswers) {
    // Three ways to be unable to sell follow: the list of purchases does not load, the store does
    // not start, and the product is not listed.
    Com::Tarv::Iap::IapManager::Instance().Unload();
    game.Fault("/iap/api/purchases", "500", 2);
    Buy();
    game.WaitFor("not charged");
    game.ReachLobby();
    Script().FailsToStart = true;
    Buy();
    game.WaitFor("not charged");
    game.ReachLobby();
    // Assigning a whole Script also sets FailsToStart back to its default, so only the missing
    // product is left as a reason.
    Script() = {.UnlistedProducts = {"com.tarv.quizora.001"}};
    Buy();
    game.WaitFor("not charged");
    game.ReachLobby();
    Buy(Outcome::Bought, "gems_2");
    EXPECT_EQ(answers, "---+");
}

TEST_F(PurchaseTest, AKillAtAnyFrameLosesAndRepeatsNothing) {
    auto const payments = [] { return PlayerStats::GetUserInstance()->PurchasesCount; };
    for (int frames = 0; frames < 8; ++frames) {
        int const before = payments();
        answers.clear();
        Request(Outcome::Bought);
        for (int i = 0; i < frames; ++i) game.Frame();
        StartAnew();
        // A plus and exactly one counted payment must go together; without a plus the count stays
        // as it was, also after the restart.
        EXPECT_EQ(payments() - before, answers == "+" ? 1 : 0) << frames;
        ExpectNothingOpen();
    }
    ASSERT_GT(payments(), 0);
    // Three payments, for instance, make 100 + 2 * 50 = 200. How many there are depends on the
    // frames, so the count is asked and not written down.
    EXPECT_EQ(GemsGained(), firstPack + (payments() - 1) * laterPack);
}

TEST_F(PurchaseTest, AServiceThatHearsNothingRepeatsNothing) {
    int expected = firstPack;
    for (std::vector<std::string> const& deaf :
         {std::vector<std::string>{"/claim"}, {"/payments"}, {"/claim", "/payments"}}) {
        for (auto const& call : deaf) game.Fault(call, "500", 99);
        Buy();
        // As if the kill had come before it was written.
        std::filesystem::remove(game.DeviceFolder() / "purchase_ids_to_claim.bin");
        StartAnew();
        // A second start shows that the first has not left anything to be granted again. The
        // rounds end at 100, 150 and 200 gems.
        StartAnew();
        EXPECT_EQ(GemsGained(), expected);
        ExpectNothingOpen();
        expected += laterPack;
    }
}

TEST_F(PurchaseTest, AGrantThatMissesTheDiskStaysOpenAndFollows) {
    Complaints::Expect("refused");
    for (bool const serviceKnows : {true, false}) {
        if (!serviceKnows) game.Fault("/payments", "500", 99);
        auto const before = GemsGained();
        RefuseGrants(true);
        Buy();
        game.WaitFor("running late");
        EXPECT_EQ(GemsGained(), before);
        StartAnew();
        // The first round brings the doubled pack and the second a plain one. A late grant still
        // gets the bonus it would have had on time.
        EXPECT_EQ(GemsGained() - before, serviceKnows ? firstPack : laterPack);
        ExpectNothingOpen();
    }
    EXPECT_EQ(answers, "--");
}

TEST_F(PurchaseTest, APaymentBetweenTwoScenesIsGrantedByTheNext) {
    Script().DelaySeconds = 1;
    Request(Outcome::Bought);
    game.Wait(0.5);
    // The payment comes after one second. Clearing the callbacks after half of it leaves nobody to
    // receive it, as between two scenes.
    QzoIapService::Instance().CallbackService().ClearQzoIapCallbacks();
    game.Wait(2);
    EXPECT_EQ(GemsGained(), 0);
    EXPECT_EQ(game.Services().Get<PurchaseService>().UnclaimedPayments(), 1);

    Quizora::Instance().TransitionToScene(SceneNames::Lobby, TransitionScene::Loader);
    game.WaitUntil([&] { return !answers.empty(); }, "the answer");
    Settle();
    EXPECT_EQ(answers, "+");
    EXPECT_EQ(GemsGained(), firstPack);
    ExpectNothingOpen();
}

TEST_F(PurchaseTest, APaymentInTheMiddleOfALessonWaitsForItsEnd) {
    for (bool const killed : {true, false}) {
        auto const before = GemsGained();
        Script().DelaySeconds = 1;
        Request(Outcome::Bought);
        game.Wait(0.5);
        FTUEManager::ActivateFTUE(FTUEStore::Get("ftue_money_ladder_rules"), true);
        game.Wait(2);
        EXPECT_EQ(GemsGained(), before);

        // Both ways out of the lesson are tried: a new start in the middle of it, and finishing it
        // in the same run.
        if (killed) game.Kill();
        while (FTUEManager::IsActive()) FTUEManager::OnComplete();
        Settle();
        EXPECT_EQ(GemsGained() - before, killed ? firstPack : laterPack);
        ExpectNothingOpen();
    }
}

TEST_F(PurchaseTest, AProducerPaidAsTheSceneLeavesStillProduces) {
    // The change of scene starts from within the report of native_success, so the grant meets a
    // scene that is leaving.
    IapCallbackManager::OnVerboseLog().AddForGood([](auto const&, auto const& step, auto const&) {
        if (step == "native_success") Quizora::Instance().TransitionToScene(SceneNames::Lobby, TransitionScene::Loader);
    });
    Request(Outcome::Bought, "gem_drip");
    game.Wait(2);
    EXPECT_EQ(Quizora::User->ItemCount("gem_drip"), 1);
    EXPECT_EQ(Model::PlayerItemProducerStore::All().size(), 1u);
}

TEST_F(PurchaseTest, APaymentIsNotGrantedToTheNextPlayer) {
    Script().DelaySeconds = 1;
    Complaints::Expect("refused");
    RefuseGrants(true);
    Buy();
    // Grants work again from here, so if the guest gets nothing, it is not the disk that held it
    // back.
    RefuseGrants(false);
    game.ReachLobby();

    Quizora::Instance().FullGameReset(nullptr);
    game.Tap("guest");
    game.WaitFor("Game");
    game.WaitUntil([] { return QzoIapService::Instance().IAPManagerInitialized(); }, "the store");
    game.Wait(1);
    EXPECT_EQ(PlayerStats::GetUserInstance()->PurchasesCount, 0);
    EXPECT_EQ(game.Services().Get<PurchaseService>().UnclaimedPayments(), 1);
}

TEST_F(PurchaseTest, APaymentWaitsWhileThePlayersDataHasNotComeDown) {
    Complaints::Expect("refused");
    RefuseGrants(true);
    Buy();
    // He has played on another device since.
    httplib::Client otherDevice(game.Services().Address());
    otherDevice.set_bearer_token_auth(AuthTokenInfo::AccessToken());
    // Asks for an inventory token with this player's login, as another device of his would.
    ASSERT_EQ(otherDevice.Post("/inventory/inventory/token")->status, 200);

    game.Fault("create_new_token", "500", 99);
    game.Kill();
    game.ReachLobby();
    // This start cannot get its token, so it must leave the payment open for a later one that can.
    EXPECT_EQ(game.Services().Get<PurchaseService>().UnclaimedPayments(), 1);
    StartAnew();
    EXPECT_EQ(GemsGained(), firstPack);
    ExpectNothingOpen();
}

TEST_F(PurchaseTest, APackSurvivesThatAnotherDeviceHasTakenOver) {
    Complaints::Expect("token");
    auto expected = firstPack;
    for (bool const whileThisOneWasOff : {false, true}) {
        httplib::Client otherDevice(game.Services().Address());
        otherDevice.set_bearer_token_auth(AuthTokenInfo::AccessToken());
        ASSERT_EQ(otherDevice.Post("/inventory/inventory/token")->status, 200);
        if (whileThisOneWasOff) {
            // It asks once which version is the newest, and hears nothing.
            game.Fault("/inventory/inventory/token", "500");
            game.Kill();
            Settle();
        }
        Buy();
        EXPECT_EQ(GemsGained(), expected);
        // The gems are on this device, but the payment is not claimed while another one has taken
        // over.
        EXPECT_EQ(game.Services().Get<PurchaseService>().UnclaimedPayments(), 1);
        // Two starts, so that the pack is seen neither to vanish after the takeover nor to come a
        // second time.
        for (int starts = 0; starts < 2; ++starts) {
            StartAnew();
            EXPECT_EQ(GemsGained(), expected);
            ExpectNothingOpen();
        }
        expected += laterPack;
    }
}

TEST_F(PurchaseTest, AnUploadThatFailsIsRepeatedBeforeTheClaim) {
    game.Fault("/inventory/inventory", "500", 99);
    Buy();
    // A claim before the upload would close the payment while the goods exist only on this device.
    EXPECT_EQ(game.Services().Get<PurchaseService>().UnclaimedPayments(), 1);
    StartAnew();
    EXPECT_EQ(GemsGained(), firstPack);
    ExpectNothingOpen();
}

TEST_F(PurchaseTest, CoinsAndTheirPriceLandTogether) {
    auto const coins = [] { return Quizora::User->ItemCount("soft_currency"); };
    auto const before = coins();
    Complaints::Expect("refused");
    // Only the row of the coins is refused. If the price were written separately, the 10 gems
    // would be gone with nothing to show for it.
    Com::Tarv::Sqlite::Database::NonQuery(
        "CREATE TEMP TRIGGER refuse BEFORE INSERT ON player_data WHEN NEW.reference = "
        "'soft_currency' BEGIN SELECT RAISE(ABORT, 'refused'); END");
    Buy(Outcome::Bought, "coins_1");
    EXPECT_EQ(std::pair(GemsGained(), coins()), std::pair(std::int64_t{0}, before));
    RefuseGrants(false);
    game.ReachLobby();

    Buy(Outcome::Bought, "coins_1");
    Buy(Outcome::Bought, "coins_5");
    game.WaitFor("OutOfCurrencyModal");
    EXPECT_EQ(answers, "-+-");
    // One pack of 500 coins for 10 gems is all that went through. The refused try and coins_5,
    // which was too dear, left no mark.
    EXPECT_EQ(std::pair(GemsGained(), coins()), std::pair(std::int64_t{-10}, before + 500));
}
