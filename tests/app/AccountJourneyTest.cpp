// Starting, signing in and staying signed in, against the local services and whatever a network does to them.
#include "app/AccountJourney.h"
#include "app/records/LoadingTip.h"
#include "backend/inventory/InventoryService.h"
#include "backend/login/LoginService.h"
#include "backend/refdata/LiveRefData.h"
#include "core/flow/EventManager.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/Connection.h"
#include "data/local/Database.h"
#include "data/local/UserDataStore.h"
#include "data/settings/SettingsStore.h"
#include "engine/objects/Scene.h"
#include "engine/services/Preferences.h"
#include "lobby/stages/records/LockedStage.h"
#include "lobby/stages/records/Stage.h"
#include "player/RemoteDataUpdater.h"
#include "services/ads/network/HouseAdNetwork.h"
#include "services/language/records/Translation.h"
#include "services/login/tokens/TokenHelper.h"
#include "shop/purchases/QzoIapService.h"
#include "tools/workshop/FirstWeek.h"
#include "ui/dialogs/OfflineModalData.h"

namespace {

class AccountJourneyTest : public AccountJourney {
protected:
    // Looks into the service's own store and not into the game, so it sees only what has been
    // uploaded. Tests call Upload first when they want the latest count.
    Json GemsOnServer() {
        auto& inventory = game.Services().Get<InventoryService>();
        return inventory.Record(AuthUserData::UserId(), "player_item:hard_currency")["quantity"];
    }
    // Brings the game into the middle of a match, where a question waits for its answer.
    void ReachQuestion() {
        FirstWeek::StartMatch(game);
        game.PlayOnUntil([&](Sight const&) { return game.CanAnswer(); }, "a question");
    }
    // Another device signs in, and this one hears of it with its next upload.
    void LoseAccountToAnotherDevice() {
        // Asking for the inventory token with this account's access token is what a second device
        // does when it takes over. A failed ASSERT leaves only this helper, and the calling test
        // goes on.
        ASSERT_EQ(ClientWith(AuthTokenInfo::AccessToken()).Post("/inventory/inventory/token")->status, 200);
        // Gives the next upload a change to carry. These gems are lost with the takeover, so tests
        // take the count they compare with before calling this.
        Earn("hard_currency", 5);
        game.SetPaused(true);
        game.WaitFor("ForceRestart");
        game.SetPaused(false);
    }
};

TEST_F(AccountJourneyTest, AGuestKeepsHisNameAndWinningsThroughRestartsKillsAndDaysOffline) {
    Begin();
    // Noted at the start, as every later restart has to lead back to exactly this account.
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
    // Proves that the start really happened without the server, and that the gem below is earned
    // offline.
    EXPECT_FALSE(QzoSystemTime::HasServerTime());
    Earn("hard_currency", 1);
    game.SetNetwork(true);
    Restart();
    EXPECT_TRUE(SignedIn());
    // The offline gem has survived the reconnection: the server's older count didn't replace it.
    EXPECT_EQ(Gems(), gems + 1);
    EXPECT_EQ(AuthUserData::UserId(), id);
    EXPECT_EQ(AuthUserData::UserName(), name);
}

TEST_F(AccountJourneyTest, WhileTheServerTakesItsTimeANewPlayerReadsTipsForBeginners) {
    // At 0.3 seconds a tip, the five seconds of looking below have room for about 16 tips.
    SettingsStore::Override({{"loader.tips_update_period_seconds", "0.3"}});
    game.Fault("/pelm/api/login", "slow");
    game.Tap("guest");
    std::vector<std::string> read;
    for (int looks = 0; looks < 50; ++looks) {
        game.Wait(0.1);
        Sight const sight = game.See();
        // The screen shows only text, so the tip is found by comparing its translation with what
        // can be seen.
        auto const tip = LoadingTipStore::Find(
            [&](Model::LoadingTip const& one) { return sight.Shows(TranslationStore::GetText(one.ContentReference)); });
        ASSERT_TRUE(tip);
        EXPECT_EQ(tip->MinLevel, 0);
        // Notes a tip only when it differs from the last one. A tip shown twice in a row would
        // count once and push the number below 15.
        if (read.empty() || read.back() != tip->Reference) read.push_back(tip->Reference);
    }
    EXPECT_GE(read.size(), 15u) << "none shows twice in a row";
}

TEST_F(AccountJourneyTest, AnAdNetworkThatNeverAnswersKeepsNobodyOut) {
    using namespace Com::Tarv::Spotrel;
    // Takes the start options and does nothing with them, so whoever waits for the network to be
    // ready waits in vain.
    struct SilentNetwork : HouseAdNetwork {
        void Initialize(StartOptions const&) override {}
    };
    AdNetwork::Replace([] { return std::make_unique<SilentNetwork>(); });
    // The replacement has to be in place before the game starts and creates its network.
    game.Restart();
    game.Tap("guest");
    // Caught here so that a timeout can't skip the line below, which would leave the silent
    // network in place for later tests.
    EXPECT_NO_THROW(game.WaitFor("Game", 5));
    AdNetwork::Replace({});
}

TEST_F(AccountJourneyTest, AFailedFirstSignInLeadsBackToTheButtons) {
    game.Tap("facebook");
    game.WaitFor("Not available");
    game.Back();
    for (char const* fault : faults) {
        SCOPED_TRACE(fault);
        // Set before the tap, since the tap sends the request that is to fail.
        game.Fault("/pelm/api/login", fault);
        game.Tap("guest");
        game.WaitFor("Not signed in");
        game.Tap("close");
    }
    game.Tap("guest");
    game.WaitFor("Game");
    EXPECT_GT(Gems(), 0);
}

// Takes away what identifies a guest, in one place or several, and expects the same id, name and
// gems after each loss.
TEST_F(AccountJourneyTest, AGuestWhoseSignInDataWasLostComesBackToHisAccountAndName) {
    Begin();
    Earn("hard_currency", 700);
    Upload();
    auto const gems = Gems();
    std::string const player = AuthUserData::UserId(), name = AuthUserData::UserName();

    // The places that can lose their data: the login tables of the service, the preferences of the
    // device, and the guest's secret in the user data.
    struct Loss {
        bool Service, Preferences, Secret;
    };
    // The secret goes only in the last round, together with everything else. The rounds run on the
    // same account, so each also builds on the repair of the one before.
    for (Loss const loss : {Loss{false, true, false}, {true, false, false}, {true, true, false}, {true, true, true}}) {
        SCOPED_TRACE(testing::Message() << loss.Service << loss.Preferences << loss.Secret);
        // Goes straight to the service's database file, next to the device's folder, and leaves
        // the inventory untouched.
        if (loss.Service)
            Com::Tarv::Sqlite::Connection(game.DeviceFolder().parent_path() / "services" / "login.sqlite")
                .Execute("DELETE FROM users; DELETE FROM credentials; DELETE FROM refresh_tokens;");
        if (loss.Secret) UserDataStore::Set(QzoAuthService::STORED_GUEST_AUTH_CREDENTIAL, std::string());
        if (loss.Preferences) {
            Preferences::DeleteAll();
            Preferences::Save();
        }
        game.Kill();
        // Without preferences the game stops at the splash and waits for a button. In the other
        // round it finds its own way to the lobby.
        if (loss.Preferences) game.Tap("guest");
        game.ReachLobby();
        EXPECT_TRUE(SignedIn());
        EXPECT_EQ(AuthUserData::UserId(), player);
        EXPECT_EQ(AuthUserData::UserName(), name);
        EXPECT_EQ(Gems(), gems);
    }

    // Speaks to the login service directly, past the game, to try proofs that the game itself
    // wouldn't send.
    auto const signIn = [&](std::string const& secret) {
        Json const proof = Json::Object().Set("credential", secret).Set("user_id", player);
        return ClientWith("").Post("/pelm/api/login/guest", proof.Write(), "application/json");
    };
    EXPECT_EQ(signIn("another secret")->status, 401) << "an account that is listed";
    std::string const stranger = Json::Parse(signIn("")->body)["access_token"].AsText();
    // Asks the service whom the token belongs to: it may be anyone but this player, or knowing an
    // id would be enough to get into his account.
    EXPECT_NE(game.Services().Get<LoginService>().PlayerOf({.headers = {{"Authorization", "Bearer " + stranger}}}),
              player);
}

TEST_F(AccountJourneyTest, ANewPlayerWithoutTheServersCopyGoesBackToTheButtons) {
    // A thousand failures outlast every retry. The sign-in itself works, only the copy of the
    // player's data can't be had.
    game.Fault("/inventory/inventory", "500", 1000);
    game.Tap("guest");
    game.WaitFor("Not signed in", 60);
    game.Tap("close");
    game.ClearFaults();
    game.Tap("guest");
    game.WaitFor("Game");
    // The account from the second attempt must be a full one, whose winnings outlive a restart.
    Earn("hard_currency", 800);
    auto const gems = Gems();
    Restart();
    EXPECT_EQ(Gems(), gems);
}

TEST_F(AccountJourneyTest, NoFaultOfAnyServiceKeepsAKnownPlayerOutOrCostsHimAnything) {
    Begin();
    Complaints::Expect("depots/manifest");
    // Four services times five faults make twenty rounds, each with a start of its own.
    for (char const* service : {"/pelm", "/inventory", "/refds", "127.0.0.1"})
        for (char const* fault : faults) {
            SCOPED_TRACE(std::string(service) + " " + fault);
            // A new count in each round, so that falling back to an older copy shows up as a
            // missing gem.
            Earn("hard_currency", 1);
            auto const gems = Gems();
            game.Fault(service, fault, 1000);
            game.Restart();
            // Generous, because a service that stays silent is given up only after its waiting
            // time.
            game.WaitFor("Lobby", 120);
            EXPECT_EQ(Gems(), gems);
            game.ClearFaults();
        }
    auto const gems = Gems();
    Restart();
    Upload();
    // Not only the device kept the gems: once the faults are over, the server catches up with all
    // the rounds.
    EXPECT_EQ(GemsOnServer(), Json(gems));
}

// The count goes 72, 70, 72 while the answers are still on their way. If the late answer to the
// first upload made the game believe that the server holds 72, the last change would look sent
// already and the server would stay at 70.
TEST_F(AccountJourneyTest, ALateAnswerToAnUploadHidesNoLaterChange) {
    Begin();
    Upload();
    // Every answer takes a second, so both uploads below are still open when the count changes
    // again half a second later.
    game.Interfere("/inventory/inventory", {.DelaySeconds = 1});
    for (int const gems : {72, 70}) {
        PlayerItemStore::SetQuantity(ItemStore::HARD_CURRENCY, gems);
        RemoteDataUpdater::UploadPlayerData();
    }
    game.Wait(0.5);
    PlayerItemStore::SetQuantity(ItemStore::HARD_CURRENCY, 72);
    // Lets both late answers arrive before the upload that has to correct the server.
    game.Wait(2);
    Upload();
    EXPECT_EQ(GemsOnServer(), Json(72));
}

TEST_F(AccountJourneyTest, ATokenIsRenewedInTimeAndARefusedOneRepairsItself) {
    Begin();
    std::string const id = AuthUserData::UserId();
    // First the refresh token is good and a renewal is enough. Then it is revoked, and only a new
    // sign-in can help.
    for (bool const revoked : {false, true}) {
        // Read before the clock moves, or the comparison below might start from the renewed token.
        std::string const token = AuthTokenInfo::AccessToken();
        if (revoked) game.Services().Get<LoginService>().RevokeRefreshTokens(id);
        game.MoveClock(31min);
        game.WaitUntil([&] { return AuthTokenInfo::AccessToken() != token; }, "a new token");
        EXPECT_TRUE(AuthTokenInfo::IsValidRefreshToken());
        // Both ways must lead to the same player, as a repair that made a new guest would also
        // bring a new token.
        EXPECT_EQ(AuthUserData::UserId(), id);
    }
}

TEST_F(AccountJourneyTest, AnExpiredTokenIsRenewedWhateverBecomesOfTheFirstTriesAndNoSecretIsLogged) {
    Begin();
    std::string const id = AuthUserData::UserId();
    // Begins with the guest's secret. Each round adds the access and refresh tokens then in use,
    // before they are replaced.
    std::vector secrets{QzoAuthService::Instance().GetCredential(AuthProvidersHolder::Guest())};
    // From here on the log goes into a buffer, so it must start before the first renewal.
    testing::internal::CaptureStderr();
    for (char const* fault : {"silence", "slow", "500", "broken", "wrong", "cut", "401"}) {
        secrets.push_back(AuthTokenInfo::AccessToken());
        secrets.push_back(Com::Tarv::Pelm::TokenHelper::AuthToken()->RefreshToken);
        Earn("hard_currency", 1);
        // Spoils the first two tries, so that a later one can succeed.
        game.Fault("/pelm/api/refresh", fault, 2);
        game.MoveClock(2h);
        // Long enough for tries that have to run into their time limit first.
        game.WaitUntil(AuthTokenInfo::TokenIsValid, std::string("a new token after ") + fault, 150);
        game.Wait(1);
        game.ClearFaults();
    }
    std::string const log = testing::internal::GetCapturedStderr();
    // Without this, an empty or wrong capture would contain no secret either and the check below
    // would prove nothing.
    EXPECT_THAT(log, testing::HasSubstr("RefData")) << "this is the log";
    for (auto const& secret : secrets) EXPECT_EQ(log.find(secret), log.npos);
    Upload();
    EXPECT_EQ(AuthUserData::UserId(), id);
    EXPECT_EQ(GemsOnServer(), Json(Gems()));
}

TEST_F(AccountJourneyTest, TheOfflineDialogBringsTheServersTimeBack) {
    Begin();
    game.SetNetwork(false);
    Restart();
    // Counts instead of setting a flag, so that a second call after the second attempt would be
    // noticed.
    int closed = 0;
    EventManager::Trigger(EventKeys::ShowOfflineModal, {.Source = "test", .OnComplete = [&] { ++closed; }});
    // The first attempt fails for want of a network. The dialog has to stay and offer another.
    game.Tap("Connect");
    game.WaitFor("No connection");
    game.SetNetwork(true);
    game.Tap("Try again");
    game.Tap("goOn");
    game.Wait(1);
    // Reported once, on leaving the dialog, and not for the failed attempt as well.
    EXPECT_EQ(closed, 1);
    EXPECT_TRUE(QzoSystemTime::HasServerTime());
    Earn("hard_currency", 3);
    Upload();
    EXPECT_EQ(GemsOnServer(), Json(Gems()));
}

TEST_F(AccountJourneyTest, ALostSignInIsRepairedFromTheOfflineDialogAndTheLobbyStartsAnew) {
    Begin();
    game.Services().Get<LoginService>().RevokeRefreshTokens(AuthUserData::UserId());
    // With the refresh tokens revoked and the login failing, neither way to a new token is open
    // when the old one runs out.
    game.Fault("/pelm/api/login", "500");
    game.MoveClock(2h);
    game.Wait(2);
    ASSERT_FALSE(AuthTokenInfo::IsAuthenticated());
    // After a lost sign-in the dialog must not simply hand back to where it was opened, so its
    // completion counts as a failure. The way goes through the loader instead.
    EventManager::Trigger(EventKeys::ShowOfflineModal, {.OnComplete = [] { FAIL(); }});
    game.Tap("Connect");
    game.Tap("goOn");
    game.WaitFor("Loader");
    game.ReachLobby();
    EXPECT_TRUE(SignedIn());
}

TEST_F(AccountJourneyTest, WhatWasWonGoesUpAlsoWhenThePlayerClosesTheGameInAPayment) {
    Begin();
    Earn("hard_currency", 7);
    auto const gems = Gems();
    // Pretends that a payment is under way while the game is being closed.
    QzoIapService::Instance().OverridePurchaseInProgress(true);
    std::string const player = AuthUserData::UserId();
    // Not the fixture's Restart: reaching the lobby could upload as well and hide that closing the
    // game didn't.
    game.Restart();
    Json const onServer = game.Services().Get<InventoryService>().Record(player, "player_item:hard_currency");
    EXPECT_EQ(onServer["quantity"].AsInteger(), gems);
}

TEST_F(AccountJourneyTest, AnotherDeviceTakesOverAndThePlayerFetchesHisGameBack) {
    Begin();
    Upload();
    // Counted before the takeover, which adds gems that the server never accepts.
    auto const gems = Gems();
    LoseAccountToAnotherDevice();
    game.Tap("Play here");
    game.ReachLobby();
    EXPECT_EQ(Gems(), gems) << "the server's copy counts";

    Quizora::Instance().TransitionToScene(SceneNames::Lobby, TransitionScene::Loader);
    // Reports the takeover in the middle of a change of scene. The dialog must still come up and
    // not get lost with the old scene.
    Quizora::Instance().OnDeviceMutexViolation();
    game.WaitFor("ForceRestart");
}

TEST_F(AccountJourneyTest, WhoComesBackFromAnotherDeviceHearsOfItBeforeHePlaysOn) {
    Begin();
    auto another = ClientWith(AuthTokenInfo::AccessToken());
    // Once the game merely sleeps while the other device signs in, once it has been restarted
    // without a network in between.
    for (bool const startsOffline : {false, true}) {
        Upload();
        game.SetPaused(true);
        game.Wait(0.2);
        // Off only in the second round, so that the restart below can't hear of anything.
        game.SetNetwork(!startsOffline);
        if (startsOffline) Restart();
        ASSERT_EQ(another.Post("/inventory/inventory/token")->status, 200);
        game.SetNetwork(true);
        game.SetPaused(false);
        // No gems are earned here: coming back has to be enough to hear of the takeover, before
        // anything new is won and lost.
        game.WaitFor("ForceRestart");
        game.Tap("Play here");
        game.ReachLobby();
    }
}

TEST_F(AccountJourneyTest, ADeviceThatIsPutBackToAnOlderStateFetchesWhatWasPlayedSince) {
    Begin();
    game.SetPaused(true);
    game.Wait(0.2);
    // Brings everything into the files before they are copied. Otherwise the copy might miss the
    // latest changes.
    Com::Tarv::Sqlite::Database::Flush();
    std::filesystem::copy(game.DeviceFolder(), game.DeviceFolder().parent_path() / "restored",
                          std::filesystem::copy_options::recursive);
    game.MoveClock(24h);
    Restart();
    // Won after the copy was made, so only the server can give these back to the restored device.
    Earn("hard_currency", 500);
    auto const gems = Gems();
    game.SetPaused(true);
    game.Wait(0.2);
    // The device goes on from the copied folder, whose state is a day and 500 gems behind.
    game.TakeDevice("restored");
    game.ReachLobby();
    EXPECT_EQ(Gems(), gems);
}

TEST_F(AccountJourneyTest, AClockThatWasAheadOnceTakesNothingFromLaterVisits) {
    Begin();
    // The services share the wrong clock, so the server's time can't correct the game, and
    // everything saved in this visit is stamped two hours ahead.
    game.SetClockError(2h, Driver::ServicesAre::OnTheDevice);
    Restart();
    Upload();
    game.SetClockError({}, Driver::ServicesAre::OnTheDevice);
    Restart();
    // Once while the stamps of the earlier visit are still in the future, once after they have
    // passed.
    for (TimeSpan const later : {0h, 3h}) {
        game.MoveClock(later);
        Earn("hard_currency", 5);
        auto const gems = Gems();
        // A kill and not a restart, so the gems must already be kept when the game ends without
        // warning.
        game.Kill();
        game.ReachLobby();
        EXPECT_EQ(Gems(), gems) << later / 1h;
    }
}

TEST_F(AccountJourneyTest, TheServicesGoOnWhenTheClockIsSetWhileTheGameRuns) {
    Begin();
    // Moves the clock forwards, back to the right time and then behind it, as each jump can make a
    // token look expired or not yet valid.
    for (TimeSpan const error : {3h, 0h, -3h}) {
        game.SetClockError(error, Driver::ServicesAre::OnTheDevice);
        game.Wait(2);
        // Made anew in each round, because the game may have renewed its token after the jump.
        auto another = ClientWith(AuthTokenInfo::AccessToken());
        EXPECT_EQ(another.Post("/inventory/inventory/token")->status, 200) << error / 1h;
    }
}

TEST_F(AccountJourneyTest, ANewPlayerBeginsByTheServersClock) {
    // Only the device is wrong here, by more than a year, while the services keep the right time.
    game.SetClockError(366 * 24h);
    Begin();
    EXPECT_EQ(Quizora::User->DaysSinceInstall(), 0);
    game.SetClockError({});
    Restart();
    // An install date taken from the device would now lie 366 days in the future.
    EXPECT_EQ(Quizora::User->DaysSinceInstall(), 0);
}

TEST_F(AccountJourneyTest, ATakeOverEndsAMatchAndNoFaultOnTheWayBackOverwritesTheOtherDevicesGame) {
    Begin();
    ReachQuestion();
    // Two rounds disturb the sign-in and three the player's data on the way back. Only the first
    // round starts in the middle of a match, later ones start from the lobby.
    for (auto const& [service, fault] : {std::pair{"/pelm", "silence"},
                                         {"/pelm", "500"},
                                         {"/inventory", "broken"},
                                         {"/inventory", "wrong"},
                                         {"/inventory", "cut"}}) {
        SCOPED_TRACE(std::string(service) + " " + fault);
        Upload();
        // What the other device finds and what must still be there at the end, without the five
        // gems earned during the takeover.
        Json const gems = GemsOnServer();
        LoseAccountToAnotherDevice();
        game.Fault(service, fault, 2);
        game.Tap("Play here");
        game.WaitFor("Lobby", 120);
        game.ClearFaults();
        // The dangerous moment: with the faults gone, this device could send its own state over
        // the one on the server.
        Upload();
        Restart();
        EXPECT_EQ(GemsOnServer(), gems);
        EXPECT_EQ(Json(Gems()), gems);
    }
}

TEST_F(AccountJourneyTest, ASlowSignInDoesNotPullThePlayerOutOfTheSceneHeChoseMeanwhile) {
    Begin();
    QzoAuthService::Instance().Unauthenticate();
    // Keeps the sign-in open, so that the player can choose another scene while it is pending.
    game.Fault("/pelm", "silence");
    Quizora::Instance().TransitionToScene(SceneNames::Lobby, TransitionScene::Loader);
    ASSERT_FALSE(Quizora::Instance().SceneLoadInProgress()) << "the way to the lobby waits for the sign-in";
    Quizora::Instance().TransitionToScene(SceneNames::ForceUpdate, TransitionScene::Loader);
    game.WaitFor("ForceUpdate");
    // Long enough for the sign-in to end one way or the other. Its end must not carry out the old
    // wish for the lobby.
    game.Wait(90);
    EXPECT_EQ(game.See().Scene, "ForceUpdate");
}

TEST_F(AccountJourneyTest, TheWayToTheLobbyShowsThatItWaitsForASignInAndDoesNotWaitLong) {
    Begin();
    auto& account = QzoAuthService::Instance();
    account.Unauthenticate();
    // Slows two requests, enough for the lobby's own attempt and the one started beside it.
    game.Fault("/pelm/api/login", "slow", 2);
    Quizora::Instance().TransitionToScene(SceneNames::Lobby, TransitionScene::Loader);
    int otherAttemptEnded = 0;
    // A second attempt beside the lobby's: it must get its own success and may not be reported as
    // failed.
    account.ReattemptAuth([&] { ++otherAttemptEnded; }, [] { FAIL(); });
    game.Wait(1);
    EXPECT_TRUE(Scenes::FindObject("FullScreenOverlay")->ActiveSelf());
    // The lobby gives up waiting within these seconds and opens, while the sign-in goes on behind
    // it.
    game.WaitFor("Loader", 4);
    game.ReachLobby();
    game.WaitUntil(SignedIn, "the sign-in behind the lobby");
    // Leaves time for a second report to arrive, which the count below would show.
    game.Wait(2);
    EXPECT_EQ(otherAttemptEnded, 1);
}

TEST_F(AccountJourneyTest, EachOfTwoAttemptsToSignInHearsItsOwnEnd) {
    Begin();
    std::vector<std::string> heard;
    // Silence meets the first attempt only. The second gets its answer at once, so it ends first
    // and the first fails at its time limit.
    game.Fault("/pelm/api/login", "silence");
    // The callbacks run long after the loop, so they hold a copy of `attempt` and refer only to
    // `heard`, which lives to the end of the test.
    for (std::string const attempt : {"first", "second"})
        QzoAuthService::Instance().ReattemptAuth([&, attempt] { heard.push_back(attempt + " in"); },
                                                 [&, attempt] { heard.push_back(attempt + " failed"); });
    game.Wait(20);
    EXPECT_THAT(heard, testing::ElementsAre("second in", "first failed"));
}

TEST_F(AccountJourneyTest, ALateSignInDoesNotBringTheOldPlayerBackAfterAReset) {
    Begin();
    game.Fault("/pelm/api/login", "slow");
    // Its answer is still on its way when the reset wipes the player.
    QzoAuthService::Instance().ReattemptAuth({}, {});
    Quizora::Instance().FullGameReset(nullptr);
    game.Wait(12);
    // The id when nobody is signed in. The late answer must not put the old one in its place.
    EXPECT_EQ(AuthUserData::UserId(), "-1");
    EXPECT_TRUE(game.See().Find("guest"));
}

TEST_F(AccountJourneyTest, AVersionThatIsTooOldEndsAtTheStoresDoor) {
    Begin();
    // 426 is HTTP's "Upgrade Required". The game gets it together with a header that asks for the
    // update.
    HttpResponse tooOld{.Status = 426, .Error = "426"};
    tooOld.Headers.Set("Tarv-Force-Update", "true");
    game.Interfere("/pelm", {false, tooOld}, 1000);
    game.Restart();
    game.WaitFor("ForceUpdate");
    // The back key must not lead around the demand to update.
    game.Back();
    game.Wait(1);
    EXPECT_EQ(game.See().Scene, "ForceUpdate");
}

TEST_F(AccountJourneyTest, AVersionThatGrowsTooOldDuringAMatchLetsThePlayerFinishIt) {
    Begin();
    ReachQuestion();
    HttpResponse tooOld{.Status = 426, .Error = "426"};
    tooOld.Headers.Set("Tarv-Force-Update", "true");
    // Only the inventory answers this way, so the news comes with an upload during the match and
    // not with a sign-in.
    game.Interfere("/inventory", {false, tooOld}, 1000);
    Upload();
    // The demand has been noted, but the match is still on and the scene changes only after its
    // end.
    ASSERT_TRUE(Quizora::Instance().ShouldForceUpdate);
    game.PlayOnUntil([](Sight const& sight) { return sight.Scene == "ForceUpdate"; }, "the forced update");
    game.ClearFaults();
    Restart();
    // Begin set the count to 1, so 2 means that the interrupted player's match was finished and
    // counted.
    EXPECT_EQ(PlayerStats::GetUserInstance()->GameCount, 2);
}

TEST_F(AccountJourneyTest, LeavingByTheBackKeyLosesNothing) {
    Begin();
    Earn("hard_currency", 9);
    auto const gems = Gems();
    game.Back();
    game.Tap("leave");
    // Waits for the game to close by itself, so that what follows is a true new start.
    game.WaitUntil([&] { return game.HasQuit(); }, "the end");
    Restart();
    EXPECT_EQ(Gems(), gems);
}

TEST_F(AccountJourneyTest, WhereTheSwitchIsOnTheGamesServiceSignsInByItself) {
    SettingsStore::Override({{"ab_test.auto_playgames_auth", "1"}});
    game.Restart();
    game.WaitFor("guest"); // without that service, silently
    EXPECT_THAT(game.See().Dialogs, testing::IsEmpty());
    EXPECT_FALSE(game.See().Find("native"));

    // Lives until the end of the test and so through the restart, which has to find it.
    TestGamesService games;
    TestGamesService::TrustedBy(game.Services());
    game.Restart();
    // Nobody taps a button this time, so only the games service can have signed the player in.
    game.WaitFor("Game");
    game.Wait(1);
    EXPECT_EQ(AuthUserData::UserName(), "Grace");
    EXPECT_TRUE(QzoAuthService::Instance().AuthenticatedAsGuest()) << "a way back without the service";
}

TEST_F(AccountJourneyTest, BadRowsOfTheServerDoNotLockThePlayerOut) {
    Begin();
    auto const gems = Gems();
    auto& live = game.Services().Get<LiveRefData>();
    live.Set("settings", "splash.progress_bar_text_count", "value", "many");
    // Renaming a row amounts to losing it: the game looks for the old name and finds nothing.
    live.Set("settings", "guest_user_digit_count", "reference", "misspelt");
    live.Set("settings", "splash.progress_bar_max", "reference", "misspelt_too");
    Complaints::Expect("the shipped value takes its place");
    Restart();
    // A start without a network has only what the device holds, so the bad rows must not have
    // spoilt that either.
    game.SetNetwork(false);
    Restart();
    // The shipped value, the same five digits that a guest's name has.
    EXPECT_EQ(SettingsStore::GetInt("guest_user_digit_count"), 5);

    game.SetNetwork(true);
    // Each row is sound by itself, but together they leave no stage and no level to play.
    for (auto const& stage : StageStore::All()) live.Set("stage", stage->Reference, "active", false);
    for (auto const& level : LevelStore::All()) live.Set("level", level->Reference, "active", false);
    Complaints::Expect("the shipped ones take their place");
    Restart();
    Restart();
    EXPECT_EQ(Gems(), gems);
}

TEST_F(AccountJourneyTest, RowsOfTheServerThatDoNotFitTogetherNeverReachAScreen) {
    Begin();
    auto& live = game.Services().Get<LiveRefData>();
    auto const room = LockedStageStore::All().front();
    Complaints::Expect("the shipped ones take their place");
    // Spoils one field, starts the game and puts the field right again, so that each call tests
    // one mismatch alone. The check is that Restart reaches the lobby.
    auto const spoil = [&](std::string const& model, std::string const& row, char const* field, Json bad, Json good) {
        SCOPED_TRACE(model);
        live.Set(model, row, field, bad);
        Restart();
        // If the reference itself was spoilt, the row now goes by its bad name: "goals" has to be
        // looked up as "misspelt" to get its name back. A flag such as `active` leaves the row
        // where it was.
        live.Set(model, bad.IsText() ? bad.AsText() : row, field, good);
    };
    std::string const conditions = room->Conditions()->Reference;
    spoil("locked_stage_conditions", conditions, "reference", "misspelt", conditions);
    spoil("feature", "goals", "reference", "misspelt", "goals");
    // The row of the locked room stays and now points to a stage that is switched off.
    spoil("stage", room->LockedRoomReference, "active", false, true);
    auto const stage = StageStore::CampaignStages().front();
    live.Set("stage", stage->Reference, "question_tier_values", "");
    Restart();
    // The stage still finds its values, although the downloaded row no longer names any that
    // exist.
    EXPECT_TRUE(StageStore::Get(stage->Reference)->QuestionTierValues());
    live.Set("stage", stage->Reference, "question_tier_values", stage->QuestionTierValuesReference);

    // Falling back to shipped rows must not last: once the download fits together, its values have
    // to win over the shipped 5.
    live.Set("settings", "guest_user_digit_count", "value", "6");
    Restart();
    EXPECT_EQ(SettingsStore::GetInt("guest_user_digit_count"), 6) << "sound rows count again";
}

}
