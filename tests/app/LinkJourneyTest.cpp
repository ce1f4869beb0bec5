// Linking other accounts, choosing between two, and what stays private.
#include "app/AccountJourney.h"
#include "core/flow/EventManager.h"
#include "data/settings/SettingsStore.h"
#include "engine/services/SafeFile.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "scenes/accounts/FacebookSignInModal.h"
#include "services/authentication/StandAloneAuthHelper.h"
#include "services/language/LocaleManager.h"
#include "services/language/records/Translation.h"
#include "services/social/FriendManager.h"
#include "tools/workshop/Inspector.h"
#include "ui/dialogs/OfflineModalData.h"

namespace {

namespace fs = std::filesystem;

class LinkJourneyTest : public AccountJourney {
protected:
    explicit LinkJourneyTest(DriverOptions options = {})
        : AccountJourney(std::move(options)) {
        TestFacebook::TrustedBy(game.Services());
    }

    // An account that is linked to Facebook, and on the device another that is not. Both are worth keeping.
    void BeginTwice() {
        Begin("facebook");
        Earn("xp", 900);
        // The thousand is a marker: the first account now holds at least that much, so fewer than
        // 1000 gems on the new device show that nothing was carried over.
        Earn("hard_currency", 1000);
        linkedId = AuthUserData::UserId();
        linkedGems = Gems();
        TakeNewDevice();
        Begin();
        EXPECT_NE(AuthUserData::UserId(), linkedId);
        // The second account starts at level 1 with nothing earned. Tests that want the player to
        // be asked which account to keep must earn something first.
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
    // Each step ends by closing its message, so the next wait can't be satisfied by the text of
    // the step before.
    auto const tell = [&](auto action, auto& provider, std::string const& result) {
        action(provider);
        game.WaitFor(result);
        game.Tap("panel/close");
        game.Wait(1);
    };
    using namespace StandAloneAuthHelper;
    // The baseline for the reward: three sign-ins succeed below, two of them with Facebook, yet
    // only one more letter may arrive.
    auto const letters = MailboxMessageStore::UnseenCount();
    facebook.Cancels = true;
    tell(SignIn, AuthProvidersHolder::Facebook(), "Not signed in");
    facebook.Cancels = false;
    tell(SignIn, AuthProvidersHolder::Facebook(), "now safe");
    EXPECT_EQ(AuthUserData::UserName(), "Ada L");
    // Facebook can't be disconnected while it is the only account. After the native one is linked,
    // the same request is granted.
    tell(SignOut, AuthProvidersHolder::Facebook(), "only account");
    tell(SignIn, AuthProvidersHolder::Native(), "now safe");
    tell(SignOut, AuthProvidersHolder::Facebook(), "disconnected");
    tell(SignIn, AuthProvidersHolder::Facebook(), "now safe");
    EXPECT_EQ(MailboxMessageStore::UnseenCount(), letters + 1);
}

TEST_F(LinkJourneyTest, TheLobbyOffersFacebookOnceAndOnlyWhereItIsAvailable) {
    SettingsStore::Override({{"fb_incentive_popup_min_level", "1"}});
    // Without an SDK Facebook isn't available, so the start must neither make the offer nor mark
    // it as seen; otherwise it would be missing once Facebook is there.
    FacebookSdk::Replace(nullptr);
    Begin();
    EXPECT_FALSE(StandAloneAuthHelper::HasSeenFBIncentiveModal());
    FacebookSdk::Replace(&facebook);
    game.Restart();
    game.WaitFor("FacebookSignInModal");
    game.Tap("signIn");
    game.WaitFor("now safe");
    game.Wait(1);
    // Exactly one dialog may be left, the message of success. The offer itself has to be gone by
    // then.
    EXPECT_THAT(game.See().Dialogs, testing::ElementsAre("ConfirmationModal"));
    EXPECT_FALSE(StandAloneAuthHelper::ShouldShowFBIncentiveModal());
}

TEST_F(LinkJourneyTest, ThePlayerMayGoBackToHisOtherAccount) {
    BeginTwice();
    // The experience makes this account worth keeping. Without it the sign-in would switch to the
    // linked account without asking.
    Earn("xp", 600);
    StandAloneAuthHelper::SignIn(AuthProvidersHolder::Facebook());
    game.Tap("other/choose");
    game.WaitFor("Splash");
    game.WaitFor("Lobby");
    EXPECT_EQ(AuthUserData::UserId(), linkedId);
    EXPECT_EQ(Gems(), linkedGems);
    // After the switch the state is uploaded and the game restarted, to show that the abandoned
    // account's smaller balance doesn't overwrite the chosen one.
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
    // Reads the name stored for the guest credential, not the one displayed, so that it can be
    // compared across two devices.
    auto const guestName = [] {
        return QzoAuthService::Instance().StoredPlayerNameForPlatform(AuthProvidersHolder::Guest());
    };
    std::string const name = guestName();
    EXPECT_TRUE(name.starts_with("Guest ")) << name;
    // A device without any local state proves where the credential went: Facebook now leads to the
    // account that was kept, and the guest name comes along.
    TakeNewDevice();
    game.Tap("facebook");
    game.WaitFor("Lobby");
    EXPECT_EQ(AuthUserData::UserId(), own);
    EXPECT_EQ(guestName(), name);
}

TEST_F(LinkJourneyTest, AnAccountWithNothingInItLosesWithoutAQuestionButNeverByAFault) {
    BeginTwice();
    // Each fault hits one of the requests needed to compare the two accounts. If the other account
    // can't be read, the sign-in must fail instead of deciding by guesswork that one of them is
    // empty.
    for (char const* path : {"/pelm/api/link", "/userprofiles", "/inventory/public"})
        for (char const* fault : faults) {
            SCOPED_TRACE(std::string(path) + " " + fault);
            game.Fault(path, fault);
            StandAloneAuthHelper::SignIn(AuthProvidersHolder::Facebook());
            game.WaitFor("Not signed in", 90);
            game.Tap("panel/close");
            game.Wait(0.5);
        }
    // Slowness alone is no failure: the answers come late, and the empty account then gives way
    // without a question.
    game.Fault("127.0.0.1", "slow", 3);
    StandAloneAuthHelper::SignIn(AuthProvidersHolder::Facebook());
    game.WaitUntil([&] { return AuthUserData::UserId() == linkedId; }, "the other account");
}

TEST_F(LinkJourneyTest, WithoutTheResolverACredentialOfAnotherAccountIsOnlyRefused) {
    // Overridden before both accounts begin, so the sign-in finds the resolver switched off. The
    // conflict then ends in a message, and the player keeps his own id.
    SettingsStore::Override({{"ab_test.conflict_resolver", "0"}});
    BeginTwice();
    std::string const own = AuthUserData::UserId();
    StandAloneAuthHelper::SignIn(AuthProvidersHolder::Facebook());
    game.WaitFor(TranslationStore::GetText("auth.conflict"));
    EXPECT_EQ(AuthUserData::UserId(), own);
}

TEST_F(LinkJourneyTest, OfThePlayersFriendsThoseWhoPlayAreFound) {
    Begin("facebook");
    std::string const friendsId = AuthUserData::UserId();
    TakeNewDevice();
    facebook.LogOut();
    // The list names one person who never played and the first player. The expected result is
    // exactly that first player's id, so the unknown one must be left out.
    facebook.Friends = R"({"data": [{"id": "7"}, {"id": "1815"}]})";
    // A new Facebook id makes the second sign-in another person; with the old one it would lead
    // back to the first account.
    facebook.Id = "1791";
    Begin("facebook");
    bool loaded = false;
    FriendManager::LoadFacebookFriendsIfAvailable([&] { loaded = true; });
    game.WaitUntil([&] { return loaded; }, "the friends");
    ASSERT_THAT(FriendManager::GetFriendIds(FriendManager::FACEBOOK), testing::ElementsAre(friendsId));
    // Friends are shown by first name only, without the initial that the player sees in his own
    // name.
    EXPECT_EQ(FriendManager::GetFriends().front()->DisplayName, "Ada");
}

TEST_F(LinkJourneyTest, NobodyReadsWhatIsAnothers) {
    BeginTwice();
    std::string const token = AuthTokenInfo::AccessToken();
    auto stranger = ClientWith(token);
    EXPECT_EQ(stranger.Get("/userprofiles/api/user/" + linkedId)->status, 403);
    // Asks for a public and a private field together. The answer must contain the experience, so
    // that an empty reply can't pass, and must leave out the currency.
    std::string const query = R"({"fields": ["xp", "hard_currency"], "user_ids": [")" + linkedId + "\"]}";
    std::string const profile = stranger.Post("/userprofiles/api/query_users/", query, "application/json")->body;
    std::string const inventory = stranger.Get("/inventory/inventory/public?userId=" + linkedId)->body;
    for (auto const& answer : {profile, inventory}) {
        EXPECT_THAT(answer, testing::HasSubstr("xp"));
        EXPECT_THAT(answer, testing::Not(testing::ContainsRegex("[:\"]hard_currency\"|credential|total_spent")));
    }
    // A single added character has to make the token invalid.
    EXPECT_EQ(ClientWith(token + "A").Get("/inventory/inventory")->status, 401);

    std::string const secret = QzoAuthService::Instance().GetCredential(AuthProvidersHolder::Guest());
    int filesWithSecrets = 0;
    for (auto const& file : fs::recursive_directory_iterator(game.DeviceFolder().parent_path())) {
        std::string const content = file.is_regular_file() ? SafeFile::Read(file).value_or("") : "";
        // Only files that contain the guest credential or the access token matter here; all others
        // may have any permissions.
        if (content.find(secret) == content.npos && content.find(token) == content.npos) continue;
        ++filesWithSecrets;
        // Removes the owner's bits and expects nothing to remain: 0600 leaves 0, while 0644 would
        // leave 0044 and fail.
        EXPECT_EQ(file.status().permissions() & ~fs::perms::owner_all, fs::perms::none) << file;
    }
    // Guards against a search that finds nothing and would therefore pass without checking a
    // single file.
    EXPECT_GE(filesWithSecrets, 2);

    game.MoveClock(2h);
    EXPECT_EQ(stranger.Get("/inventory/inventory")->status, 401) << "too old";
}

// The monkey has no other account and no other device, so these screens are looked at here.
class AccountScreenTest : public testing::WithParamInterface<DriverOptions>, public LinkJourneyTest {
protected:
    AccountScreenTest()
        : LinkJourneyTest(GetParam()) {}

    // Waits for the screen, has it inspected and saves a picture. The state only tells several
    // pictures of one screen apart, as in "de-OfflineModal-failure.png". Flaws are collected and
    // judged at the end of the test, so one bad screen doesn't hide the later ones.
    void LookAt(std::string const& screen, std::string const& state = "") {
        game.WaitFor(screen);
        game.Wait(1);
        inspector.CheckLooks(game.See());
        game.Picture("build/journeys/accounts/" + GetParam().Language + "-" + screen + state + ".png");
    }

    Inspector inspector{game};
};

TEST_P(AccountScreenTest, EveryTextFitsAndEveryButtonIsWithinReach) {
    BeginTwice();
    LocaleManager::SetLangKey(GetParam().Language); // the reset has forgotten it
    Restart();
    Earn("xp", 600);
    // A long number puts the layout to the test wherever the balance is displayed.
    Earn("soft_currency", 98'765'432);
    EventManager::Trigger(EventKeys::ShowFacebookSignInModal, {});
    LookAt("FacebookSignInModal");
    game.Tap("signIn");
    LookAt("AccountConflictModal");
    game.Tap("own/choose");
    LookAt("ConfirmationModal");
    game.Back();

    game.SetNetwork(false);
    EventManager::Trigger(EventKeys::ShowOfflineModal, {});
    LookAt("OfflineModal");
    game.Tap("connect");
    LookAt("OfflineModal", "-failure");
    game.SetNetwork(true);
    // Slow answers keep the connecting state on screen long enough to be looked at before success
    // replaces it.
    game.Fault("/pelm", "slow");
    game.Tap("again");
    LookAt("OfflineModal", "-connecting");
    game.WaitFor("goOn");
    LookAt("OfflineModal", "-success");

    Quizora::Instance().OnDeviceMutexViolation();
    LookAt("ForceRestart");
    Quizora::Instance().ShouldForceUpdate = true;
    game.Tap("button");
    LookAt("ForceUpdate");
    EXPECT_THAT(inspector.Blemishes(), testing::IsEmpty());
}

// The language also serves as the name of the run, so it must be different for each entry and
// consist of letters, digits or underscores.
INSTANTIATE_TEST_SUITE_P(, AccountScreenTest,
                         testing::Values(DriverOptions{.Language = "de"},
                                         DriverOptions{.Language = "hi", .Shape = "tablet"}),
                         [](auto const& run) { return run.param.Language; });

}
