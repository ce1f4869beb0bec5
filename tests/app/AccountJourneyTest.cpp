// Starting, signing in and staying signed in, against the local services and whatever a network does to them.
#include "app/Quizora.h"
#include "app/TestPlatforms.h"
#include "backend/inventory/InventoryService.h"
#include "backend/refdata/LiveRefData.h"
#include "core/flow/EventManager.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/SettingsStore.h"
#include "engine/services/SafeFile.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/stages/records/Stage.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/PlayerStats.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "services/authentication/QzoAuthService.h"
#include "services/authentication/StandAloneAuthHelper.h"
#include "services/login/tokens/TokenHelper.h"
#include "support/Support.h"
#include "tools/workshop/Driver.h"
#include "ui/dialogs/OfflineModalData.h"

namespace {

namespace fs = std::filesystem;
namespace TokenHelper = Com::Tarv::Pelm::TokenHelper;
constexpr char const* faults[]{"silence", "500", "broken", "wrong", "cut"};

class AccountJourneyTest : public testing::Test {
protected:
    // The splash's button leads to the first match; from the next start on, this player goes to the lobby.
    void Begin(std::string const& button = "guest") {
        game.Tap(button);
        game.WaitFor("Game");
        FTUEManager::Abort();
        for (auto const& step : FTUEStore::All())
            if (step->MarkComplete) PlayerAchievementStore::MarkComplete(step->Reference);
        PlayerStats::GetUserInstance()->SetGameCount(1);
        Restart();
    }
    void Restart() {
        game.Restart();
        game.ReachLobby();
    }
    // The same services, and a device that has never seen the game.
    void TakeNewDevice() {
        Upload();
        Quizora::Instance().FullGameReset(nullptr);
        game.WaitFor("guest");
    }
    void Upload() {
        game.SetPaused(true);
        game.Wait(0.2);
        game.SetPaused(false);
        game.Wait(0.2);
    }
    static void Earn(std::string const& item, int count) {
        TransactionData data("debug_grant");
        Quizora::User->UnsafeGrant(item, &data, count, true);
    }
    static std::int64_t Gems() { return PlayerItemStore::GetQuantity(ItemStore::HARD_CURRENCY); }
    static bool SignedIn() { return QzoAuthService::Instance().AuthStatus() == QzoAuthService::Status::Authenticated; }
    httplib::Client ClientWith(std::string const& token) {
        httplib::Client client(game.Services().Address());
        client.set_bearer_token_auth(token);
        return client;
    }

    Driver game;
};

TEST_F(AccountJourneyTest, AGuestKeepsHisNameAndWinningsThroughRestartsKillsAndDaysOffline) {
    Begin();
    std::string const id = AuthUserData::UserId(), name = AuthUserData::UserName();
    EXPECT_THAT(name, testing::MatchesRegex("Guest [0-9]{5}"));
    Earn("hard_currency", 7);
    auto const gems = Gems();
    game.Kill();
    game.ReachLobby();
    EXPECT_EQ(Gems(), gems);

    game.SetNetwork(false);
    game.MoveClock(72h);
    Restart();
    EXPECT_FALSE(QzoSystemTime::HasServerTime());
    Earn("hard_currency", 1);
    game.SetNetwork(true);
    Restart();
    EXPECT_TRUE(SignedIn());
    EXPECT_EQ(Gems(), gems + 1);
    EXPECT_EQ(AuthUserData::UserId(), id);
    EXPECT_EQ(AuthUserData::UserName(), name);
}

TEST_F(AccountJourneyTest, AFailedFirstSignInLeadsBackToTheButtons) {
    game.Tap("facebook");
    game.WaitFor("Not available");
    game.Back();
    for (char const* fault : faults) {
        SCOPED_TRACE(fault);
        game.Fault("/pelm/api/login", fault);
        game.Tap("guest");
        game.WaitFor("Not signed in");
        game.Tap("close");
    }
    game.Tap("guest");
    game.WaitFor("Game");
    EXPECT_GT(Gems(), 0);
}

TEST_F(AccountJourneyTest, NoFaultOfAnyServiceKeepsAKnownPlayerOutOrCostsHimAnything) {
    Begin();
    Complaints::Expect("depots/manifest");
    for (char const* service : {"/pelm", "/inventory", "/refds", "127.0.0.1"})
        for (char const* fault : faults) {
            SCOPED_TRACE(std::string(service) + " " + fault);
            Earn("hard_currency", 1);
            auto const gems = Gems();
            game.Fault(service, fault, 1000);
            game.Restart();
            game.WaitFor("Lobby", 120);
            EXPECT_EQ(Gems(), gems);
            game.ClearFaults();
        }
    auto const gems = Gems();
    Restart();
    Upload();
    auto const stored =
        game.Services().Get<InventoryService>().Record(AuthUserData::UserId(), "player_item:hard_currency");
    EXPECT_EQ(stored["quantity"], Json(gems));
}

TEST_F(AccountJourneyTest, ATokenIsRenewedInTimeAndARefusedOneRepairsItself) {
    Begin();
    std::string const id = AuthUserData::UserId();
    for (bool const revoked : {false, true}) {
        std::string const token = AuthTokenInfo::AccessToken();
        if (revoked) game.Services().Get<LoginService>().RevokeRefreshTokens(id);
        game.MoveClock(31min);
        game.WaitUntil([&] { return AuthTokenInfo::AccessToken() != token; }, "a new token");
        EXPECT_TRUE(AuthTokenInfo::IsValidRefreshToken());
        EXPECT_EQ(AuthUserData::UserId(), id);
    }
}

TEST_F(AccountJourneyTest, TheOfflineDialogBringsTheServersTimeBack) {
    Begin();
    game.SetNetwork(false);
    Restart();
    int closed = 0;
    EventManager::Trigger(EventKeys::ShowOfflineModal, {.Source = "test", .OnComplete = [&] { ++closed; }});
    game.Tap("Connect");
    game.WaitFor("No connection");
    game.Wait(1);
    game.Picture("build/journeys/offline.png");
    game.SetNetwork(true);
    game.Tap("Try again");
    game.Tap("goOn");
    game.Wait(1);
    EXPECT_EQ(closed, 1);
    EXPECT_TRUE(QzoSystemTime::HasServerTime());
    Earn("hard_currency", 3);
    Upload();
    auto const stored =
        game.Services().Get<InventoryService>().Record(AuthUserData::UserId(), "player_item:hard_currency");
    EXPECT_EQ(stored["quantity"], Json(Gems()));
}

TEST_F(AccountJourneyTest, AnotherDeviceTakesOverAndThePlayerFetchesHisGameBack) {
    Begin();
    Upload();
    auto const gems = Gems();
    ASSERT_EQ(ClientWith(AuthTokenInfo::AccessToken()).Post("/inventory/inventory/token")->status, 200);
    Earn("hard_currency", 5);
    game.SetPaused(true);
    game.WaitFor("ForceRestart");
    game.SetPaused(false);
    game.Picture("build/journeys/force-restart.png");
    game.Tap("Play here");
    game.ReachLobby();
    EXPECT_EQ(Gems(), gems) << "the server's copy counts";

    Quizora::Instance().TransitionToScene(SceneNames::Lobby, TransitionScene::Loader);
    Quizora::Instance().OnDeviceMutexViolation();
    game.WaitFor("ForceRestart");
}

TEST_F(AccountJourneyTest, AVersionThatIsTooOldEndsAtTheStoresDoor) {
    Begin();
    HttpResponse tooOld{.Status = 426, .Error = "426"};
    tooOld.Headers.Set("Tarv-Force-Update", "true");
    game.Interfere("/pelm", {false, tooOld}, 1000);
    game.Restart();
    game.WaitFor("ForceUpdate");
    game.Wait(1);
    game.Picture("build/journeys/force-update.png");
    game.Back();
    game.Wait(1);
    EXPECT_EQ(game.See().Scene, "ForceUpdate");
}

TEST_F(AccountJourneyTest, LeavingByTheBackKeyLosesNothing) {
    Begin();
    Earn("hard_currency", 9);
    auto const gems = Gems();
    game.Back();
    game.Tap("leave");
    game.WaitUntil([&] { return game.HasQuit(); }, "the end");
    Restart();
    EXPECT_EQ(Gems(), gems);
}

class LinkJourneyTest : public AccountJourneyTest {
protected:
    LinkJourneyTest() { TestFacebook::TrustedBy(game.Services()); }

    // An account that is linked to Facebook, and on the device another that is not. Both are worth keeping.
    void BeginTwice() {
        Begin("facebook");
        Earn("xp", 900);
        Earn("hard_currency", 1000);
        linkedId = AuthUserData::UserId();
        linkedGems = Gems();
        TakeNewDevice();
        Begin();
        EXPECT_NE(AuthUserData::UserId(), linkedId);
        EXPECT_LT(Gems(), 1000) << "nothing of the old player stays";
        EXPECT_EQ(Quizora::User->Level, 1);
    }

    TestFacebook facebook;
    std::string linkedId;
    std::int64_t linkedGems = 0;
};

TEST_F(LinkJourneyTest, LinkingPaysOnceAndTheLastAccountCannotBeGivenUp) {
    TestGamesService games;
    TestGamesService::TrustedBy(game.Services());
    Begin();
    auto const tell = [&](auto action, auto& provider, std::string const& result) {
        action(provider);
        game.WaitFor(result);
        game.Tap("panel/close");
        game.Wait(1);
    };
    using namespace StandAloneAuthHelper;
    auto const letters = MailboxMessageStore::UnseenCount();
    facebook.Cancels = true;
    tell(SignIn, AuthProvidersHolder::Facebook(), "Not signed in");
    facebook.Cancels = false;
    tell(SignIn, AuthProvidersHolder::Facebook(), "now safe");
    EXPECT_EQ(AuthUserData::UserName(), "Ada L");
    tell(SignOut, AuthProvidersHolder::Facebook(), "only account");
    tell(SignIn, AuthProvidersHolder::Native(), "now safe");
    tell(SignOut, AuthProvidersHolder::Facebook(), "disconnected");
    tell(SignIn, AuthProvidersHolder::Facebook(), "now safe");
    EXPECT_EQ(MailboxMessageStore::UnseenCount(), letters + 1);
}

TEST_F(LinkJourneyTest, TheLobbyOffersFacebookOnceAndOnlyWhereItIsAvailable) {
    SettingsStore::Override({{"fb_incentive_popup_min_level", "1"}});
    FacebookSdk::Replace(nullptr);
    Begin();
    EXPECT_FALSE(StandAloneAuthHelper::HasSeenFBIncentiveModal());
    FacebookSdk::Replace(&facebook);
    game.Restart();
    game.WaitFor("FacebookSignInModal");
    game.Wait(1);
    game.Picture("build/journeys/facebook-offer.png");
    game.Tap("signIn");
    game.WaitFor("now safe");
    game.Wait(1);
    EXPECT_THAT(game.See().Dialogs, testing::ElementsAre("ConfirmationModal"));
    EXPECT_FALSE(StandAloneAuthHelper::ShouldShowFBIncentiveModal());
}

TEST_F(AccountJourneyTest, WhereTheSwitchIsOnTheGamesServiceSignsInByItself) {
    SettingsStore::Override({{"ab_test.auto_playgames_auth", "1"}});
    game.Restart();
    game.WaitFor("guest"); // without that service, silently
    EXPECT_THAT(game.See().Dialogs, testing::IsEmpty());
    EXPECT_FALSE(game.See().Find("native"));

    TestGamesService games;
    TestGamesService::TrustedBy(game.Services());
    game.Restart();
    game.WaitFor("Game");
    game.Wait(1);
    EXPECT_EQ(AuthUserData::UserName(), "Grace");
    EXPECT_TRUE(QzoAuthService::Instance().AuthenticatedAsGuest()) << "a way back without the service";
}

TEST_F(LinkJourneyTest, ThePlayerMayGoBackToHisOtherAccount) {
    BeginTwice();
    Earn("xp", 600);
    StandAloneAuthHelper::SignIn(AuthProvidersHolder::Facebook());
    game.WaitFor("AccountConflictModal");
    game.Wait(1);
    game.Picture("build/journeys/account-conflict.png");
    game.Tap("other/choose");
    game.WaitFor("Splash");
    game.WaitFor("Lobby");
    EXPECT_EQ(AuthUserData::UserId(), linkedId);
    EXPECT_EQ(Gems(), linkedGems);
    Upload();
    Restart();
    EXPECT_GE(Gems(), linkedGems);
}

TEST_F(LinkJourneyTest, OrKeepThisOneWhichThenGetsTheCredential) {
    BeginTwice();
    Earn("xp", 600);
    std::string const own = AuthUserData::UserId();
    StandAloneAuthHelper::SignIn(AuthProvidersHolder::Facebook());
    game.Tap("own/choose");
    game.WaitFor("now safe");
    TakeNewDevice();
    game.Tap("facebook");
    game.WaitFor("Lobby");
    EXPECT_EQ(AuthUserData::UserId(), own);
}

TEST_F(LinkJourneyTest, AnAccountWithNothingInItLosesWithoutAQuestionButNeverByAFault) {
    BeginTwice();
    for (char const* path : {"/pelm/api/link", "/userprofiles", "/inventory/public"})
        for (char const* fault : {"500", "broken", "wrong"}) {
            SCOPED_TRACE(std::string(path) + " " + fault);
            game.Fault(path, fault);
            StandAloneAuthHelper::SignIn(AuthProvidersHolder::Facebook());
            game.WaitFor("Not signed in");
            game.Tap("panel/close");
            game.Wait(0.5);
        }
    StandAloneAuthHelper::SignIn(AuthProvidersHolder::Facebook());
    game.WaitUntil([&] { return AuthUserData::UserId() == linkedId; }, "the other account");
}

TEST_F(LinkJourneyTest, NobodyReadsWhatIsAnothers) {
    BeginTwice();
    std::string const token = AuthTokenInfo::AccessToken();
    auto stranger = ClientWith(token);
    EXPECT_EQ(stranger.Get("/userprofiles/api/user/" + linkedId)->status, 403);
    std::string const query = R"({"fields": ["xp", "hard_currency"], "user_ids": [")" + linkedId + "\"]}";
    std::string const profile = stranger.Post("/userprofiles/api/query_users/", query, "application/json")->body;
    std::string const inventory = stranger.Get("/inventory/inventory/public?userId=" + linkedId)->body;
    for (auto const& answer : {profile, inventory}) {
        EXPECT_THAT(answer, testing::HasSubstr("xp"));
        EXPECT_THAT(answer, testing::Not(testing::ContainsRegex("[:\"]hard_currency\"|credential|total_spent")));
    }
    EXPECT_EQ(ClientWith(token + "A").Get("/inventory/inventory")->status, 401);

    std::string const secret = QzoAuthService::Instance().GetCredential(AuthProvidersHolder::Guest());
    int filesWithSecrets = 0;
    for (auto const& file : fs::recursive_directory_iterator(game.DeviceFolder().parent_path())) {
        std::string const content = file.is_regular_file() ? SafeFile::Read(file).value_or("") : "";
        if (content.find(secret) == content.npos && content.find(token) == content.npos) continue;
        ++filesWithSecrets;
        EXPECT_EQ(file.status().permissions() & ~fs::perms::owner_all, fs::perms::none) << file;
    }
    EXPECT_GE(filesWithSecrets, 2);

    game.MoveClock(2h);
    EXPECT_EQ(stranger.Get("/inventory/inventory")->status, 401) << "too old";
}

TEST_F(AccountJourneyTest, BadRowsOfTheServerDoNotLockThePlayerOut) {
    Begin();
    auto const gems = Gems();
    auto& live = game.Services().Get<LiveRefData>();
    live.Set("settings", "splash.progress_bar_text_count", "value", "many");
    live.Set("settings", "guest_user_digit_count", "reference", "misspelt");
    live.Set("settings", "splash.progress_bar_max", "reference", "misspelt_too");
    Complaints::Expect("the shipped value takes its place");
    Restart();
    game.SetNetwork(false);
    Restart();
    EXPECT_EQ(SettingsStore::GetInt("guest_user_digit_count"), 5);

    game.SetNetwork(true);
    for (auto const& stage : StageStore::All()) live.Set("stage", stage->Reference, "active", false);
    for (auto const& level : LevelStore::All()) live.Set("level", level->Reference, "active", false);
    Complaints::Expect("the shipped ones take their place");
    Restart();
    Restart();
    EXPECT_EQ(Gems(), gems);
}

}
