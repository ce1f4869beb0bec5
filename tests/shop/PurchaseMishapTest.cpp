// One table: each way a payment can go, each call of the service failing, and at each step a kill, a change of scene or
// a change of account. Whatever happens, the payer gets once what he paid for, and a healthy start leaves nothing open.
#include "app/AccountJourney.h"
#include "backend/purchases/PurchaseService.h"
#include "core/flow/EventManager.h"
#include "data/local/Database.h"
#include "engine/objects/Scene.h"
#include "player/RemoteDataUpdater.h"
#include "scenes/BaseController.h"
#include "services/purchases/billing/SimulatedStore.h"
#include "services/purchases/library/IapManager.h"
#include "shop/purchases/QzoIapService.h"
#include "shop/records/Purchase.h"
#include "shop/store/StorePurchaseData.h"

namespace {

using namespace Com::Tarv::Iap;
using Outcome = SimulatedStore::Outcome;

// The steps are those that the library reports, and three more: "request" while the library has yet to load,
// "granted" between the grant and its confirmation, and "rest" when nothing more happens.
struct Course {
    Outcome outcome;
    // Left empty when nothing fails. A name with a leading slash goes to Fault, and "disk" makes
    // the database refuse the grant.
    std::string failing; // a call of the service, or "disk"
    std::vector<std::string> steps;
};
Course const courses[]{
    {Outcome::Bought,
     "",
     {"request", "register_start", "native_start", "native_success", "granted", "mark_claimed_start",
      "mark_claimed_success"}},
    {Outcome::Bought, "/iap/api/purchases", {"request", "initialize_failed"}},
    {Outcome::Bought, "/register", {"register_start", "register_fail"}},
    {Outcome::Bought, "/payments", {"native_success", "granted", "rest"}},
    {Outcome::Bought, "/claim", {"mark_claimed_start", "rest"}},
    {Outcome::Bought, "disk", {"native_start", "rest"}},
    {Outcome::Cancelled, "", {"native_start", "native_fail"}},
    {Outcome::Declined, "/cancel", {"rest"}},
    {Outcome::Deferred, "", {"native_start", "defer"}},
};

enum class Mishap { Kill, SceneChange, AccountChange };

// Try makes one purchase, lets the mishap of the parameter strike at one step, recovers and counts
// the goods. The listeners report to Pass, which notes what was paid and, for a kill, freezes the
// game at the very step. The same account lives through the whole table, so payments and goods are
// running totals.
class PurchaseMishapTest : public AccountJourney, public testing::WithParamInterface<Mishap> {
protected:
    static constexpr char const *payer = "1815", *other = "1906";

    // The other account is opened first and the payer's on a new device after it, so both exist
    // before anybody switches. The gems are read once the payer is in, as the base for all later
    // counts.
    PurchaseMishapTest() {
        TestFacebook::TrustedBy(game.Services());
        facebook.Id = other;
        Begin("facebook");
        TakeNewDevice();
        facebook.Id = payer;
        Begin("facebook");
        gemsAtStart = Gems();
        Complaints::Expect("refused");
        AwaitStore();
    }

    void Try(Course const& course, std::string const& kind, std::string const& step) {
        Listen(step);
        if (step == "request" || step == "initialize_failed") IapManager::Instance().Unload();
        if (course.failing == "disk") RefuseGrants();
        if (course.failing.starts_with('/')) game.Fault(course.failing, kind, 99);
        RunState<SimulatedStore::Script>().Answer = course.outcome;
        EventManager::Trigger(EventKeys::StorePurchaseRequest, {PurchaseStore::Get("gems_1"), "store"});
        // Reported before any frame has run since the request. If this is the awaited step, the
        // loop below does not turn at all, and the mishap strikes right here.
        Pass("request");
        for (int frame = 0; frame < 20 && !reached; ++frame) game.Frame();
        // By now 20 frames have run or the step has come. Only a wait for "rest" is still to be
        // met here, and any other step that was not reached fails the next line.
        Pass("rest");
        ASSERT_TRUE(reached);

        Suffer();
        Recover();
        // A deferred payment is checked twice: before the approval it must have brought nothing,
        // and afterwards it counts as paid and its goods must be there.
        if (deferred) {
            ExpectGoodsOfAllPayments();
            Store().ApproveDeferredPayments();
            NotePayment();
            game.Wait(0.5);
        }
        ExpectGoodsOfAllPayments();
        ExpectNothingOpen();
    }

    int payments = 0;

private:
    static SimulatedStore& Store() { return static_cast<SimulatedStore&>(*IapManager::Instance().StoreController()); }
    static int Purchases() { return PlayerStats::GetUserInstance()->PurchasesCount; }
    // The trigger makes the insert of the granted purchase fail with the message that the
    // constructor expects. Being TEMP, it belongs to the database connection and ends with it.
    static void RefuseGrants() {
        Com::Tarv::Sqlite::Database::NonQuery(
            "CREATE TEMP TRIGGER refuse BEFORE INSERT ON player_data WHEN NEW.model = 'granted_purchases' "
            "BEGIN SELECT RAISE(ABORT, 'refused'); END");
    }

    struct Listening {
        bool on = false;
    };
    // Starts a new round with cleared notes. The listeners are added only while the flag in
    // RunState is not set, since a second set would write an answer twice.
    void Listen(std::string const& step) {
        awaitedStep = step;
        answers.clear();
        reached = paid = deferred = false;
        if (std::exchange(RunState<Listening>().on, true)) return;
        ears->Listen(EventKeys::StorePurchaseSuccess, [this](auto const&) { answers += "+"; });
        ears->Listen(EventKeys::StorePurchaseFailure, [this] { answers += "-"; });
        IapCallbackManager::OnVerboseLog().AddForGood(
            [this](auto const&, auto const& name, auto const&) { Pass(name); });
        IapCallbackManager::RegisterCallback(IapCallbackManager::IAPCallbackType::OnPurchaseSuccess, "test",
                                             [this](auto) { Pass("granted"); });
    }
    // Adds 1 at the first call of a round and 0 at any later one, because exchange returns the old
    // paid.
    void NotePayment() { payments += !std::exchange(paid, true); }
    void Pass(std::string const& step) {
        if (reached && GetParam() == Mishap::Kill) return;
        // A payment or a deferral is noted whatever step is awaited, so this stands before the
        // return.
        if (step == "native_success") NotePayment();
        if (step == "defer") deferred = true;
        if (step != awaitedStep || std::exchange(reached, true)) return;
        if (GetParam() == Mishap::Kill) game.Freeze();
    }

    void Suffer() {
        if (GetParam() == Mishap::SceneChange) ChangeScene();
        if (GetParam() == Mishap::AccountChange) ChangeAccountAndBack();
        // Exactly one answer must have come, so "" and "++" both fail. A plus is accepted only if
        // the round has a payment, while a minus may also stand for one that is granted later.
        if (GetParam() != Mishap::Kill) EXPECT_THAT(answers, testing::AnyOf("-", paid ? "+" : "-"));
    }
    void ChangeScene() {
        // The reference empties when the old scene is gone. Without it the wait could end at once
        // in the lobby that is being left.
        Ref const before(Scenes::Running().Top());
        Quizora::Instance().TransitionToScene(SceneNames::Lobby, TransitionScene::Loader);
        AwaitLobbyAfter(before);
        game.Wait(1);
        EXPECT_FALSE(QzoIapService::Instance().PurchaseInProgress());
        EXPECT_FALSE(Scenes::Running().Top().GetBelow<BaseController>()->FullScreenOverlayIsActive());
    }
    void ChangeAccountAndBack() {
        SwitchTo(other);
        // With the failures lifted, nothing here would hold a stray grant back, so the zero below
        // shows that the other account really gets nothing.
        game.ClearFaults();
        Com::Tarv::Sqlite::Database::NonQuery("DROP TRIGGER IF EXISTS refuse");
        QzoIapService::Instance().Load();
        AwaitStore();
        EXPECT_EQ(Purchases(), 0);
        EXPECT_FALSE(game.See().Shows("Sorry"));
        SwitchTo(payer);
    }
    // As the settings do it.
    void SwitchTo(std::string const& account) {
        Ref const before(Scenes::Running().Top());
        facebook.Id = account;
        RemoteDataUpdater::UploadPlayerData(
            [] { Quizora::Instance().FullGameReset(&AuthProvidersHolder::Facebook()); });
        AwaitLobbyAfter(before);
    }
    void Recover() {
        game.ClearFaults();
        // Coming back to the account was a start already.
        if (GetParam() != Mishap::AccountChange) game.Kill();
        AwaitLobbyAfter({});
        AwaitStore();
    }

    void AwaitLobbyAfter(Ref<SceneObject> const& before) {
        auto const arrived = [&] {
            return !before && Scenes::Running().Name() == SceneNames::Lobby &&
                   !Quizora::Instance().SceneLoadInProgress();
        };
        game.WaitUntil(arrived, "the lobby");
    }
    void AwaitStore() {
        game.WaitUntil([] { return QzoIapService::Instance().IAPManagerInitialized(); }, "the store");
        game.Wait(0.3);
    }

    // Only the first pack of 50 is doubled.
    void ExpectGoodsOfAllPayments() {
        EXPECT_EQ(Purchases(), payments);
        EXPECT_EQ(Gems() - gemsAtStart, 50 * (payments + (payments > 0)));
    }
    // A payment can stay open in the service, in the device's file and in the ledger of the
    // signed-in user, so all three are asked.
    void ExpectNothingOpen() {
        EXPECT_EQ(game.Services().Get<PurchaseService>().UnclaimedPayments(), 0);
        EXPECT_FALSE(std::filesystem::exists(game.DeviceFolder() / "purchase_ids_to_claim.bin"));
        EXPECT_THAT(PaymentLedger(AuthUserData::UserId()).Payments(), testing::IsEmpty());
    }

    TestFacebook facebook;
    HiddenListener ears{"ears"};
    std::int64_t gemsAtStart = 0;
    std::string awaitedStep, answers;
    bool reached = false, paid = false, deferred = false;
};

TEST_P(PurchaseMishapTest, EveryPaymentIsGrantedOnceToItsPayer) {
    for (Course const& course : courses)
        for (std::string const kind : {"500", "cut", "wrong"}) { // refused, done and the answer lost, or a hotel's page
            // What a lost answer leaves behind shows at the next start, so one mishap is enough for it.
            if (kind != "500" && (!course.failing.starts_with('/') || GetParam() != Mishap::Kill)) continue;
            for (auto const& step : course.steps) {
                SCOPED_TRACE(testing::Message() << "outcome " << static_cast<int>(course.outcome) << ", failing \""
                                                << course.failing << "\" (" << kind << "), at " << step);
                EXPECT_NO_THROW(Try(course, kind, step));
                if (HasFailure()) return;
            }
        }
    // Guards against a table that passes because hardly anything was paid.
    EXPECT_GT(payments, 10);
}

// Goes by the index in the suite, so the names have to stand in the order of the values given
// below.
std::string NameOfMishap(testing::TestParamInfo<Mishap> const& mishap) {
    return std::array{"Kill", "SceneChange", "AccountChange"}.at(mishap.index);
}
INSTANTIATE_TEST_SUITE_P(, PurchaseMishapTest,
                         testing::Values(Mishap::Kill, Mishap::SceneChange, Mishap::AccountChange), NameOfMishap);

}
