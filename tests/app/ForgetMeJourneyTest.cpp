// "Forget me" in the settings: what is deleted, what stays, and what the player is told.
#include "app/AccountJourney.h"
#include "backend/support/SupportService.h"
#include "engine/services/Preferences.h"
#include "engine/services/SafeFile.h"
#include "events/leagues/LeaderboardHelper.h"
#include "events/leagues/LeaguesHelper.h"
#include "services/authentication/StandAloneAuthHelper.h"

#include <gmock/gmock.h>

using testing::IsEmpty;
using testing::SizeIs;

namespace {

class ForgetMeJourneyTest : public AccountJourney {
protected:
    ForgetMeJourneyTest()
        : AccountJourney({.Player = "third-day"}) {
        TestFacebook::TrustedBy(game.Services());
    }

    // Goes through the settings as a player would and returns right after the confirmation,
    // without waiting for an outcome, so each test names the message it expects. It needs a screen
    // where "settings" can be tapped, which is why a second attempt is preceded by going back
    // twice.
    void AskToBeForgotten() {
        game.Tap("settings");
        game.Tap("Forget me");
        game.WaitFor("Delete your data?");
        game.Tap("OK");
    }
    // Posts a support case over HTTP without going through the game, so a test can also write in
    // the name of a player who doesn't exist here. The ASSERT ends only this helper, not the
    // calling test.
    void WriteToSupport(std::string const& player) {
        httplib::Client client(game.Services().Address());
        Json const letter =
            Json::Object().Set("email", "ada@example.org").Set("text", "Hi").Set("category", "x").Set("guid", player);
        ASSERT_EQ(client.Post("/aid/api/opencase", letter.Write(), "application/json")->status, 200);
    }
    // On the device and at the services.
    std::vector<std::string> FilesWith(std::string const& words) {
        // The preferences are saved first, so that a value still held in memory can be found on
        // disk. The search starts one folder above the device's, which takes in the neighbouring
        // folders too; a file that can't be read counts as empty.
        Preferences::Save();
        std::vector<std::string> found;
        for (auto const& file : std::filesystem::recursive_directory_iterator(game.DeviceFolder().parent_path()))
            if (file.is_regular_file() && SafeFile::Read(file.path()).value_or("").find(words) != std::string::npos)
                found.push_back(file.path().filename());
        return found;
    }
    // Returns the cases of all players together, so the tests compare how many there are.
    std::vector<Json> Letters() { return game.Services().Get<SupportService>().Cases(); }

    TestFacebook facebook;
};

TEST_F(ForgetMeJourneyTest, ThePersonGoesAndThePlayerStays) {
    std::string const id = AuthUserData::UserId();
    WriteToSupport(id);
    // This letter is the control: two cases exist before the deletion, and exactly one, the
    // stranger's, may be left after it.
    WriteToSupport("somebody else");
    StandAloneAuthHelper::SignIn(AuthProvidersHolder::Facebook());
    game.WaitFor("Done!");
    game.Back();
    EXPECT_EQ(AuthUserData::UserName(), "Ada L");
    // The score and the progress carry the player's name into the league and leaderboard
    // databases, so there is something to erase beyond the account itself.
    LeaguesHelper::SendScoreAndRetryOnFail(5);
    LeaderboardHelper::SendProgressSelf(LeaderboardHelper::WIN_COINS, 5, false);
    game.Wait(1);
    // Without this check the empty result further down would prove nothing, because a search that
    // never finds the name would pass as well. Other files may hold the name too, hence the
    // superset.
    EXPECT_THAT(FilesWith("Ada L"), testing::IsSupersetOf({"leagues.sqlite", "scoreboards.sqlite"}));
    auto const gems = Gems();

    // Without a network the deletion has to admit that it is incomplete, and both letters must
    // still be there. The same request is then repeated online and has to succeed after the
    // earlier failure.
    game.SetNetwork(false);
    AskToBeForgotten();
    game.WaitFor("We couldn’t delete everything", 60);
    EXPECT_THAT(Letters(), SizeIs(2));
    game.Back();
    game.Back();
    game.Wait(1);

    game.SetNetwork(true);
    AskToBeForgotten();
    game.WaitFor("Your data has been deleted.");
    EXPECT_THAT(Letters(), SizeIs(1));
    EXPECT_FALSE(AuthProvidersHolder::Facebook().Authenticated());
    EXPECT_THAT(AuthUserData::UserName(), testing::StartsWith("Guest"));
    game.Wait(1);
    EXPECT_THAT(FilesWith("Ada L"), IsEmpty());
    // The restart shows that the result lasts: same player id and same gems, but no return of the
    // Facebook sign-in.
    Restart();
    EXPECT_EQ(AuthUserData::UserId(), id);
    EXPECT_EQ(Gems(), gems);
    EXPECT_FALSE(AuthProvidersHolder::Facebook().Authenticated());
}

TEST_F(ForgetMeJourneyTest, AnotherDeviceBringsThePersonBackNoMore) {
    StandAloneAuthHelper::SignIn(AuthProvidersHolder::Facebook());
    game.WaitFor("Done!");
    // The second device signs in to the same account through Facebook and so has its own copy of
    // the name. It is away while the first device deletes the data.
    game.TakeDevice("another");
    game.Tap("facebook");
    game.ReachLobby();
    game.TakeDevice("device");
    game.ReachLobby();
    AskToBeForgotten();
    game.WaitFor("Your data has been deleted.");
    game.TakeDevice("another");
    game.ReachLobby();
    // A device that still remembered the old name could send it along with this progress and so
    // bring it back to the services.
    LeaderboardHelper::SendProgressSelf(LeaderboardHelper::WIN_COINS, 5, false);
    game.Wait(1);
    EXPECT_THAT(FilesWith("Ada L"), IsEmpty());
}

TEST_F(ForgetMeJourneyTest, WhoOnlyHadFacebookComesBackAsAGuest) {
    Quizora::Instance().FullGameReset(nullptr);
    // While linking a guest fails, the account has Facebook as its only credential. The deletion
    // must then stop before it removes that one, or the player could never reach his account
    // again.
    game.Fault("link/guest", "500", 1000);
    Begin("facebook");
    std::string const id = AuthUserData::UserId();
    EXPECT_EQ(AuthUserData::UserName(), "Ada L");
    EXPECT_FALSE(AuthProvidersHolder::Guest().Authenticated());

    AskToBeForgotten();
    game.WaitFor("We couldn’t delete everything", 60);
    EXPECT_TRUE(AuthProvidersHolder::Facebook().Authenticated()) << "the only way back to what he has";
    game.Back();
    game.Back();
    game.Wait(1);

    game.ClearFaults();
    AskToBeForgotten();
    game.WaitFor("Your data has been deleted.");
    EXPECT_THAT(AuthUserData::UserName(), testing::StartsWith("Guest"));
    game.Wait(1);
    EXPECT_THAT(FilesWith("Ada L"), IsEmpty());
    // With Facebook logged out, the restart can reach the same id only through the guest
    // credential that the deletion has put in Facebook's place.
    facebook.LogOut();
    Restart();
    EXPECT_EQ(AuthUserData::UserId(), id);
    EXPECT_FALSE(AuthProvidersHolder::Facebook().Authenticated());
}

TEST_F(ForgetMeJourneyTest, ARefusedSignInIsNoSuccess) {
    StandAloneAuthHelper::SignIn(AuthProvidersHolder::Facebook());
    game.WaitFor("Done!");
    game.Back();
    // From here on Facebook has no session and turns down a new sign-in, so the deletion has to
    // report a failure although the network works.
    facebook.Cancels = true;
    facebook.LogOut();
    AskToBeForgotten();
    game.WaitFor("We couldn’t delete everything");
}

}
