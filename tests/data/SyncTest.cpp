/*
 * Plays two devices, each a folder of its own, against an inventory service in the same process,
 * and compares what ends up on both sides. A test opens a device, which loads the game from its
 * folder and signs in, changes the player through the running game and uploads; then it opens the
 * other device or reads the service's record. Requests and posted work are driven by hand, frame
 * by frame, so a test has to wait through WaitFor or Frames. The game, its database and the HTTP
 * layer are reached through globals, hence one loaded game at a time. Other tests replace the
 * server's answers or make the database refuse writes.
 */
#include "backend/Loopback.h"
#include "backend/inventory/InventoryService.h"
#include "core/web/ServiceConfig.h"
#include "core/web/WebController.h"
#include "data/PlayerDataEvents.h"
#include "data/local/UserDataStore.h"
#include "engine/services/Device.h"
#include "engine/services/Http.h"
#include "engine/services/MainThread.h"
#include "match/questions/QuestionStore.h"
#include "player/PlayerDataReviser.h"
#include "player/PlayerStats.h"
#include "player/RemoteDataUpdater.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "services/authentication/QzoAuthService.h"
#include "services/login/tokens/TokenHelper.h"
#include "support/Support.h"
#include "tests/data/LoadedGame.h"

namespace Remote = RemotePlayerDataManager;

namespace {

// One player with two devices, and the server between them.
class SyncTest : public testing::Test {
protected:
    // The service hangs its routes into the server before the start, and the address is asked for
    // after it, because both the service config and the web controller are given that address.
    SyncTest() {
        // SignIn builds its access token as the player's name plus "'s token", so the texts here
        // must keep that form.
        inventory.AddAccount("anna's token", "anna");
        inventory.AddAccount("ben's token", "ben");
        inventory.Serve(server.Routes());
        server.Start();
        Device::SetNetwork(Device::Network::Online);
        ServiceConfig::Connect({server.Address(), AuthTokenInfo::AccessToken});
        WebController::Initialize(server.Address());
    }

    // The interference is global. Left in place, an answer set by one test would also meet the
    // requests of the next.
    ~SyncTest() override { Http::SetInterference({}); }

    // Starts the game there and signs in, as the splash screen does.
    void Open(TempFolder const& device, char const* player = "anna") {
        // The old game has to be gone before the new one is built. Assigning alone would construct
        // the second while the first still lives, and destroy the first afterwards.
        game.reset();
        game = std::make_unique<LoadedGame>("{}", device.Path());
        // The token belongs to the device, so it can be read only once that device's data is
        // loaded. A device that never synced passes an empty one.
        Remote::Initialize(UserDataStore::GetString(Remote::INVENTORY_TOKEN, ""));
        SignIn(player);
    }
    // Also used without Open, on a game that is already running: that is how tests change the
    // player or the server while keeping what is in memory.
    void SignIn(std::string const& player) {
        Com::Tarv::Pelm::TarvAuthToken token;
        token.Id = player;
        token.AccessToken = player + "'s token";
        token.ValidRefreshToken = true;
        Com::Tarv::Pelm::TokenHelper::SetAuthToken(token);
        bool const byHand = Remote::IsNewUser();
        WaitFor([&](Callback done) { RemoteDataUpdater::BulkUpdate(byHand, done); });
    }
    // Counts on a confirmation: without one WaitFor fails the test. Tests that expect a refusal
    // call UploadPlayerData themselves and run a fixed number of frames.
    void Upload() {
        WaitFor([](Callback done) { RemoteDataUpdater::UploadPlayerData(done); });
    }

    // Runs frames until the callback has come, at most 2000 of them. If start calls back at once,
    // no frame runs. A missing answer is recorded as a failure, but the test goes on.
    static void WaitFor(std::function<void(Callback)> const& start) {
        bool done = false;
        start([&] { done = true; });
        for (int frame = 0; !done && frame < 2000; ++frame) Frame();
        EXPECT_TRUE(done) << "No answer came";
    }
    // Posted work goes first, so a request it starts can be answered in the same frame. Whatever
    // Step posts in turn runs in the next one.
    static void Frame() {
        MainThread::RunPosted();
        Http::WaitForAnswers();
        Http::Step();
    }
    // For work that has no callback to wait for, or whose callback must not come.
    static void Frames(int count) {
        while (count-- > 0) Frame();
    }

    // Looks up the global player on each call, since opening a device or changing the player can
    // put another object there.
    std::int64_t Count(char const* item) { return Quizora::User->ItemCount(item); }
    void Give(char const* item, int amount) {
        TransactionData data("test");
        Quizora::User->UnsafeGrant(item, &data, amount, true);
    }
    // The server keys a record by its kind and its reference with a colon between them, here
    // "player_item:soft_currency".
    std::int64_t CoinsOnTheServer() {
        return inventory.Record("anna", "player_item:soft_currency")["quantity"].AsInteger();
    }
    // With query_only set, SQLite fails writes on the connection with "attempt to write a readonly
    // database" and still serves reads. Tests that use it therefore expect that complaint, and
    // must switch it off before they want anything stored again.
    static void RefuseWrites(bool refuse) {
        Com::Tarv::Sqlite::Database::NonQuery(refuse ? "PRAGMA query_only = 1;" : "PRAGMA query_only = 0;");
        Com::Tarv::Sqlite::Database::Flush();
    }
    // In place of the server, which hears nothing.
    static void Answer(std::string const& method, std::string const& path, std::string const& body) {
        // The method must be equal, while the path may stand anywhere in the address. Other
        // requests get an empty interference and go on to the server. The lambda copies its texts
        // because it runs long after this call has returned.
        Http::SetInterference([=](HttpRequest const& request) -> Http::Interference {
            if (request.Method != method || request.Address.find(path) == std::string::npos) return {};
            return {false, HttpResponse{.Status = 200, .Body = body}};
        });
    }
    // Reason 1 adds the amount to the item, so a negative amount takes away: Gift(-400) turns 1000
    // coins into 600.
    Json Gift(int amount, int reason = 1) {
        return Json::Object().Set("item_reference", "soft_currency").Set("value", amount).Set("reason", reason);
    }

    // The order of these members matters. The inventory puts its database into serverFolder, which
    // must exist first, and the game comes last so that it is destroyed before the server and the
    // folders it works with.
    TempFolder phone, tablet, serverFolder;
    InventoryService inventory{serverFolder / "inventory.sqlite"};
    Loopback server;
    std::unique_ptr<LoadedGame> game;
};

// The first stock of 1000 coins plus 234 makes the 1234 the tablet must show. Level and install
// date have to travel along, or the tablet would look like a new installation.
TEST_F(SyncTest, ProgressFollowsTheAccount) {
    Open(phone);
    EXPECT_EQ(Count("soft_currency"), 1000);
    EXPECT_TRUE(UserDataStore::Exists("created_at"));
    auto const installed = Quizora::User->InstallDate();
    Give("soft_currency", 234);
    Give("xp", 500);
    Upload();
    EXPECT_EQ(PlayerData::GetDirtyCount(), 0);

    Open(tablet);
    EXPECT_EQ(Count("soft_currency"), 1234);
    EXPECT_EQ(Quizora::User->Level, LevelStore::GetLevel(500));
    EXPECT_EQ(Quizora::User->InstallDate(), installed);
    Give("soft_currency", 1);
    Upload();

    // The phone was left behind: its own changes are refused, and its next sign-in brings the newer copy.
    game.reset();
    // Loaded by hand and not with Open, because the upload has to leave with the phone's old token
    // before a sign-in can renew it.
    game = std::make_unique<LoadedGame>("{}", phone.Path());
    Give("soft_currency", 5000);
    Remote::Initialize(UserDataStore::GetString(Remote::INVENTORY_TOKEN, ""));
    RemoteDataUpdater::UploadPlayerData([] { FAIL() << "An old token was accepted"; });
    Frames(50);
    SignIn("anna");
    // The tablet's 1234 + 1. The 5000 given on the phone are lost with its outdated copy.
    EXPECT_EQ(Count("soft_currency"), 1235);
}

// Nothing changes between the first upload and the second. The 1234 can reach the emptied server
// only if the sign-in makes records due again that had already been confirmed.
TEST_F(SyncTest, AServerThatLostItsRecordsGetsThemBack) {
    Open(phone);
    Give("soft_currency", 234);
    Upload();
    inventory.Forget("anna");
    Open(phone);
    EXPECT_EQ(Count("soft_currency"), 1234);
    Upload();
    EXPECT_EQ(CoinsOnTheServer(), 1234);
    Open(tablet);
    EXPECT_EQ(Count("soft_currency"), 1234);
}

TEST_F(SyncTest, WhoeverOwnsSomethingIsNoBeginner) {
    Open(phone);
    Give("soft_currency", 5000);
    // Removes the mark that the first stock was given, once through the data layer under its full
    // key and once straight from the table, where the reference stands without the "user_data:"
    // prefix. With the mark gone, the coins themselves must show that this is no new player: 1000
    // + 5000 stay 6000.
    PlayerData::DeleteLocal({"user_data:initial_values_set"});
    Com::Tarv::Sqlite::Database::NonQuery("DELETE FROM player_data WHERE reference = 'initial_values_set';");
    Open(phone);
    EXPECT_EQ(Count("soft_currency"), 6000);
}

TEST_F(SyncTest, AnotherPlayerOnThisDeviceGetsNothingOfTheFirst) {
    Open(phone);
    Give("xp", 5000);
    Upload();
    // Drops the first player's token while the game keeps running, so the second sign-in meets a
    // device still full of the first one's data.
    Remote::SetInventoryTokenNull();
    SignIn("ben");
    EXPECT_EQ(Quizora::User->Level, 1);
    EXPECT_EQ(Count("soft_currency"), 1000);
    // 60 XP must bring 3 hard currency on top of the first 25. They would not come if the highest
    // level already rewarded were still that of the first player, who had 5000 XP.
    Give("xp", 60);
    EXPECT_EQ(Count("hard_currency"), 25 + 3);
}

TEST_F(SyncTest, WhatWasMeantForOnePlayerNeverGoesToTheNext) {
    Open(phone);
    inventory.Issue("anna", Gift(-400));
    // Fetches the removal while the game is running, where it waits and is not applied at once.
    // The player changes while it is still waiting, so it must be dropped for ben and fetched
    // again for anna, whose 1000 coins then become 600.
    RemoteDataUpdater::GetInventoryRevisions();
    Frames(50);
    Remote::SetInventoryTokenNull();
    SignIn("ben");
    EXPECT_EQ(Count("soft_currency"), 1000);
    Remote::SetInventoryTokenNull();
    SignIn("anna");
    EXPECT_EQ(Count("soft_currency"), 600);
}

TEST_F(SyncTest, ASignInBringsNewQuestionsAndWhatTheServerForesees) {
    auto const shipped = R"({"reference": "update", "locale": "en", "active_version": 1, "global": true})";
    // The handlers keep their own copy of the text, since they run when a request comes in, after
    // this helper has returned.
    auto const answer = [](std::string text) {
        return [text](auto&, auto& response) { response.set_content(text, "application/json"); };
    };
    auto const listed = [&](std::string const& name, std::string const& locale, int version) {
        return Json::Object()
            .Set("reference", name)
            .Set("url", server.Address("/packs/" + name))
            .Set("locale", locale)
            .Set("active_version", version)
            .Set("global", true);
    };
    auto list = Json::Array();
    // The first pack has no route, so its download fails before the others get their turn and must
    // not hold them up.
    list.Add(listed("gone", "en_US", 1)).Add(listed("update", "de", 2)).Add(listed("country", "en_US", 1));
    list.Add(listed("more", "en", 1)).Add(listed("too much", "en", 1)).Add(listed("foreign", "de_AT", 1));
    server.Routes().Get("/factory/api/packs", answer(list.Write()));
    // One handler serves four packs. The name caught by the pattern goes into the pack and into
    // its question, so "/packs/more" yields the question "q_more".
    server.Routes().Get("/packs/(update|country|more|foreign)", [](auto& request, auto& response) {
        auto const name = request.matches[1].str();
        response.set_content(R"({"reference": ")" + name + R"(", "locale": "en", "active_version": 2, "global": true,
            "categories": [{"questions": [{"reference": "q_)" +
                                 name + R"(", "text": "?", "subject": "Science",
            "answers": [{"text": "a", "correct": true}, {"text": "b"}]}]}]})",
                             "application/json");
    });
    server.Routes().Get("/userprofiles/api/user/anna",
                        answer(R"({"predicted_lto": "gems", "predicted_segment": "12", "predicted_segment_2": "x"})"));

    Open(phone);
    EXPECT_TRUE(QuestionStore::GetQuestion("q_country"));
    // The sign-in is expected to bring the pack listed for en_US, while the general English one
    // waits for the fetch below and the one for de_AT stays away.
    EXPECT_FALSE(QuestionStore::IsPackReady("more"));
    EXPECT_FALSE(QuestionStore::IsPackReady("foreign"));
    // This stored pack has version 1 and no questions, so "q_update" has to come from the version
    // 2 that the server offers.
    QuestionStore::StorePack(FromJson<Factory::Pack>(Json::Parse(shipped)));
    QuestionStore::ForceNewPackRequired();
    WaitFor(QuestionStore::FetchPackIfRequired);
    EXPECT_TRUE(QuestionStore::GetQuestion("q_update"));
    EXPECT_TRUE(QuestionStore::GetQuestion("q_more"));
    EXPECT_FALSE(QuestionStore::IsPackReady("too much"));

    auto const stats = PlayerStats::GetUserInstance();
    EXPECT_EQ(stats->PredictedLto, "gems");
    EXPECT_EQ(stats->PredictedSegment(), 12);
    // The prediction "x" is no number and must read as absent, not as segment 0.
    EXPECT_EQ(stats->PredictedSegment2(), std::nullopt);
}

// At sign-in the removal works at once, 1000 - 100 = 900, while the gift lies in the mailbox until
// it is opened and makes 1400.
TEST_F(SyncTest, AGiftOfTheServerArrivesExactlyOnce) {
    inventory.Issue("anna", Gift(500));
    inventory.Issue("anna", Gift(-100));
    Open(phone);
    EXPECT_EQ(Count("soft_currency"), 900);
    // An assertion that ends the test, because the next line dereferences the latest message.
    ASSERT_EQ(MailboxMessageStore::UnseenCount(), 1);
    MailboxMessageStore::GetLatest()->Open(*Quizora::User);
    EXPECT_EQ(Count("soft_currency"), 1400);

    // Offered again until an upload has told the server.
    Open(phone);
    EXPECT_EQ(Count("soft_currency"), 1400);
    EXPECT_EQ(MailboxMessageStore::AllValid().size(), 0u);
    // Both revisions are remembered as applied, which keeps the repeated offer from counting
    // twice. Once an upload has told the server, the list can be emptied.
    EXPECT_EQ(PlayerDataReviser::AppliedRevisions().size(), 2u);
    Upload();
    EXPECT_TRUE(PlayerDataReviser::AppliedRevisions().empty());
    Open(tablet);
    EXPECT_EQ(Count("soft_currency"), 1400);
    EXPECT_EQ(MailboxMessageStore::AllValid().size(), 0u);

    // While playing, gifts come at once and removals wait for the lobby.
    inventory.Issue("anna", Gift(7));
    inventory.Issue("anna", Gift(-400));
    RemoteDataUpdater::GetInventoryRevisions();
    Frames(50);
    EXPECT_EQ(MailboxMessageStore::AllValid().size(), 1u);
    EXPECT_EQ(Count("soft_currency"), 1400);
    // Stands in for the lobby: the waiting removal is applied now, 1400 - 400 = 1000. The gift of
    // 7 is still unopened mail and does not count.
    PlayerDataReviser::ApplyRevisions(Remote::Revisions(), *Quizora::User);
    EXPECT_EQ(Count("soft_currency"), 1000);
}

// The reference holds a colon itself, so a key may be split at its first colon only. Otherwise the
// deletion would look for another record than the one uploaded.
TEST_F(SyncTest, DeletedRecordsLeaveTheServerToo) {
    Open(phone);
    UserDataStore::Set("note:with colons", "x");
    Upload();
    EXPECT_FALSE(inventory.Record("anna", "user_data:note:with colons").IsNull());
    UserDataStore::Delete("note:with colons");
    Upload();
    // The deletion may still be under way when the upload reports back, so more frames run before
    // the server is asked.
    Frames(50);
    EXPECT_TRUE(inventory.Record("anna", "user_data:note:with colons").IsNull());
    EXPECT_EQ(PlayerData::GetDeletedCount(), 0);
}

TEST_F(SyncTest, WhatTheServerCantTakeOrReadStaysOnTheDevice) {
    Complaints::Expect("player_item:hard_currency");
    Open(phone);
    Upload();
    // The emoji takes two UTF-16 units, which makes these values 100 and 101 units long. The
    // server takes the first and not the second, so the limit lies between them. Counted in code
    // points they would be 99 and 100.
    UserDataStore::Set("short", std::string(98, 'x') + "😀");
    UserDataStore::Set("long", std::string(99, 'x') + "😀");
    // Goes past the data layer to cut the JSON short, and sets dirty so that the next upload comes
    // across the row. The server must keep the 25 from the first upload.
    Com::Tarv::Sqlite::Database::NonQuery(
        "UPDATE player_data SET json = '{\"quantity\":', dirty = 1 WHERE reference = 'hard_currency';");
    Upload();
    EXPECT_FALSE(inventory.Record("anna", "user_data:short")["value"].IsNull());
    EXPECT_TRUE(inventory.Record("anna", "user_data:long")["value"].IsNull());
    EXPECT_EQ(inventory.Record("anna", "player_item:hard_currency")["quantity"].AsInteger(), 25);
    EXPECT_EQ(PlayerData::GetDirtyCount(), 1);
}

TEST_F(SyncTest, OthersSeeTheProfileAndNoSecrets) {
    Open(phone);
    UserDataStore::Set("stored_guest_auth_credential", "secret");
    Give("xp", 60);
    Upload();
    Open(tablet, "ben");
    Remote::Copy shown;
    // Ben's device asks for anna's profile. Wherever the credential is held back, it must be
    // missing from the copy that arrives here, while her XP is in it.
    WaitFor([&](Callback done) {
        Remote::GetPlayerStats("anna",
                               [&shown, done](Remote::Copy copy) {
                                   shown = std::move(copy);
                                   done();
                               },
                               {});
    });
    std::set<std::string> names;
    for (auto const& item : *shown->Items) names.insert(item["reference"].AsText());
    EXPECT_TRUE(names.contains("player_item:xp"));
    EXPECT_FALSE(names.contains("user_data:stored_guest_auth_credential"));
}

// Whatever it says, the player goes on with what is on this device.
TEST_F(SyncTest, AServerThatTalksNonsenseChangesNothing) {
    Open(phone);
    Give("soft_currency", 5);
    // The answers run from no JSON at all to well-formed objects with a token but missing,
    // mistyped or unknown items. The later ones matter most, as they could pass for a copy until
    // their items are read.
    for (auto const* answer : {"", "null", "<html>", R"({"token":"new"})", R"({"token":"new","items":[5]})",
                               R"({"token":"new","items":[{"reference":"player_item:xp"},{"reference":"nothing"}]})",
                               R"({"token":5,"items":[],"revisions":{}})"}) {
        SCOPED_TRACE(answer);
        Loopback broken;
        // Answers the token request properly, so that the nonsense arrives where the player's data
        // is expected. It is registered before the general route, whose pattern matches this path
        // as well.
        broken.Routes().Get("/inventory/inventory/token", [](auto&, auto& response) {
            response.set_content(R"({"token":"another"})", "application/json");
        });
        broken.Routes().Get("/inventory/.*",
                            [&](auto&, auto& response) { response.set_content(answer, "text/plain"); });
        broken.Start();
        WebController::Initialize(broken.Address());
        // Signs in without reloading the game. The 5 coins were never uploaded, so this device
        // holds the sole copy of them: 1000 + 5 must survive each answer.
        SignIn("anna");
        EXPECT_EQ(Count("soft_currency"), 1005);
    }
}

TEST_F(SyncTest, ACopyThatCantBeStoredLeavesNoTokenBehind) {
    Complaints::Expect("readonly database");
    Open(phone);
    Upload();
    Open(tablet);
    Give("soft_currency", 90000);
    Upload();

    game.reset();
    game = std::make_unique<LoadedGame>("{}", phone.Path());
    Remote::Initialize(UserDataStore::GetString(Remote::INVENTORY_TOKEN, ""));
    // The phone is behind the tablet's 91000 coins, so this sign-in brings a newer copy that can't
    // be written. If the new token were kept with the old data, the phone would pass for up to
    // date and its next upload would replace the 91000.
    RefuseWrites(true);
    SignIn("anna");
    ASSERT_TRUE(Quizora::User);
    RefuseWrites(false);

    Open(phone);
    Give("soft_currency", 5);
    Upload();
    // 1000 + 90000 from the tablet and 5 from the phone: the second sign-in fetched the copy
    // again.
    EXPECT_EQ(CoinsOnTheServer(), 91005);
}

TEST_F(SyncTest, AWriteThatFailsIsTakenBack) {
    Complaints::Expect("readonly database");
    Open(phone);
    auto const* const user = Quizora::User.get();
    RefuseWrites(true);
    // More than one round, because a restore must leave things so that the next failed write can
    // be taken back too. Each time memory says 525 until it is set back to the stored 25.
    for (int tries = 0; tries < 3; ++tries) {
        Give("hard_currency", 500);
        Com::Tarv::Sqlite::Database::Flush();
        PlayerDataHelper::RestoreAfterRollback();
        EXPECT_EQ(Count("hard_currency"), 25);
    }
    // The player is restored in place. A new object would leave whoever holds the old one with a
    // dangling pointer.
    EXPECT_EQ(Quizora::User.get(), user);

    RefuseWrites(false);
    Give("hard_currency", 1);
    Upload();
    Open(tablet);
    EXPECT_EQ(Count("hard_currency"), 26);
}

TEST_F(SyncTest, ADamagedRowComesBackFromTheServerAndNeverReplacesItsCopy) {
    Complaints::Expect("player_item:soft_currency");
    Open(phone);
    Give("soft_currency", 50000);
    Upload();
    // JSON that is cut off, a quantity of the wrong type, and a list where an object belongs. Each
    // round ends with the row repaired from the server, ready for the next damage.
    for (char const* damaged : {R"({"quanti)", R"({"quantity":"x"})", "[]"}) {
        SCOPED_TRACE(damaged);
        Com::Tarv::Sqlite::Database::NonQuery(
            "UPDATE player_data SET json = @0, dirty = 1 WHERE reference = 'soft_currency';", {damaged});
        // Loads the damaged row without asking the server. The 5 coins given on top of it must not
        // go up, or they would replace the 51000 there.
        game->Restart();
        Give("soft_currency", 5);
        Upload();
        EXPECT_EQ(CoinsOnTheServer(), 51000);
        Open(phone);
        EXPECT_EQ(Count("soft_currency"), 51000);
    }
    // A repaired row must be free to go up again, or the player's coins would stay at 51000 on the
    // server for good.
    Give("soft_currency", 1);
    Upload();
    EXPECT_EQ(CoinsOnTheServer(), 51001);
}

TEST_F(SyncTest, AnAnswerWithoutATokenWipesNoProgress) {
    Open(phone);
    Upload();
    std::int64_t coins = 1000;
    // Valid JSON, yet no token in it. Each round gives 5 coins that are not uploaded, so 1005,
    // 1010 and 1015 exist on this device alone and must outlast the sign-in.
    for (char const* answer : {"{}", "null", R"({"error":"busy"})"}) {
        Give("soft_currency", 5);
        Answer("GET", "/inventory/token", answer);
        Open(phone);
        EXPECT_EQ(Count("soft_currency"), coins += 5) << answer;
    }
}

TEST_F(SyncTest, AWebPageConfirmsNoUpload) {
    inventory.Issue("anna", Gift(-100));
    Open(phone);
    // Networks with a login page answer any request with status 200 and HTML. Taken for a
    // confirmation, that would end the upload although the server has heard nothing.
    Answer("POST", "/inventory/inventory", "<html>Welcome to our hotel</html>");
    RemoteDataUpdater::UploadPlayerData([] { FAIL() << "The page passed for a confirmation"; });
    Frames(50);
    Http::SetInterference({});
    Open(phone);
    Upload();
    // The server still offers the removal at the second sign-in, as no upload reached it. Applied
    // twice, it would leave 800.
    EXPECT_EQ(CoinsOnTheServer(), 900);
}

TEST_F(SyncTest, ALevelThatIsNoWholeNumberFollowsFromTheXp) {
    Open(phone);
    Give("xp", 500);
    // The text "4.0" doesn't parse as a whole number. The tablet receives it with the rest and
    // must work out the level from the 500 XP.
    UserDataStore::Set("level", "4.0");
    Upload();
    Open(tablet);
    ASSERT_TRUE(Quizora::User);
    EXPECT_EQ(Quizora::User->Level, LevelStore::GetLevel(500));
}

TEST_F(SyncTest, ARecordWrittenAgainDuringItsDeletionGoesUpAgain) {
    Open(phone);
    UserDataStore::Set("note", "old");
    Upload();
    UserDataStore::Delete("note");
    // No frame runs between the two uploads, so the note is written again before the answer to its
    // deletion is in. That answer must not settle the new record as well, or the tablet would end
    // up with the empty fallback.
    RemoteDataUpdater::UploadPlayerData({});
    UserDataStore::Set("note", "new");
    RemoteDataUpdater::UploadPlayerData({});
    Frames(100);
    Upload();
    Open(tablet);
    EXPECT_EQ(UserDataStore::GetString("note", ""), "new");
}

TEST_F(SyncTest, ABadRevisionSpoilsNoOtherAndNoKey) {
    Open(phone);
    UserDataStore::Set("note", "kept");
    // The first revision has a list for a reference and the second puts a number where the note
    // holds text. Both must fail alone, so that the third still takes its 100 coins.
    Answer("GET", "/revision", R"({"revisions": [
        {"id": "a", "item_reference": ["soft_currency"], "value": 1},
        {"id": "b", "reason": 3, "item_reference": "user_data:note", "attribute": "value", "value": 7},
        {"id": "c", "reason": 1, "item_reference": "soft_currency", "value": -100}]})");
    Open(phone);
    EXPECT_EQ(Count("soft_currency"), 900);
    EXPECT_EQ(UserDataStore::GetString("note", ""), "kept");
}

// One revision as the server words it and what must come of it. An empty error means that the
// adjustment event reports none.
struct RevisionCase {
    char const* revision;
    char const* error;
    std::int64_t softCurrency; // afterwards, with mail opened
};

TEST_F(SyncTest, RevisionsKeepTheirBoundsAndBrokenOnesAreTakenOut) {
    Open(phone);
    // Each case starts from 1000 coins. A bound cuts the change short, so +50 up to 1020 gives
    // 1020, but it never turns it round: with an upper bound of 900 the player keeps 1000. Taking
    // 5000 would end below zero and takes nothing. Reason 3 sets the attribute, here to 3, where
    // the others add.
    for (auto const& [revision, error, softCurrency] : {
             RevisionCase{R"({"item_reference":"soft_currency","value":50,"upper_bound":1020})", "", 1020},
             {R"({"item_reference":"soft_currency","value":50,"upper_bound":900})", "", 1000},
             {R"({"item_reference":"soft_currency","value":-50,"lower_bound":980})", "", 980},
             {R"({"item_reference":"soft_currency","value":-50,"lower_bound":2000})", "", 1000},
             {R"({"item_reference":"soft_currency","value":-5000})", "", 1000},
             {R"({"item_reference":"soft_currency","value":5.5})", "non-integer value", 1000},
             {R"({"item_reference":"nothing","value":5})", "invalid reference", 1000},
             {R"({"reason":2,"value":"x::QW5uYQ==::"})", "", 1000},
             {R"({"reason":2,"value":"x::!!!::7"})", "invalid value", 1000},
             {R"({"reason":2,"value":"x::::"})", "invalid value", 1000},
             {R"({"reason":2})", "null value", 1000},
             {R"({"reason":3,"item_reference":"player_item:soft_currency","attribute":"quantity","value":3})", "", 3},
             {R"({"reason":3,"item_reference":"player_item:none","attribute":"quantity","value":3})",
              "reference not found", 1000},
             {R"({"reason":3,"item_reference":"a:b:c","attribute":"x","value":3})", "invalid reference or attribute",
              1000},
         }) {
        SCOPED_TRACE(revision);
        PlayerItemStore::SetQuantity("soft_currency", 1000);
        std::string reported;
        // The handler writes to a variable of this round, so it is replaced below before that
        // variable goes out of scope.
        PlayerDataEvents::InventoryAdjustment = [&](auto&, auto& what) { reported = what; };
        auto made = FromJson<Remote::InventoryRevision>(Json::Parse(revision));
        made.Id = revision;
        PlayerDataReviser::Revisions revisions{{made.Id, made}};
        // A true result means that stored data was changed underneath the loaded player, who must
        // be read again before the coins are counted.
        if (PlayerDataReviser::ApplyRevisions(revisions, *Quizora::User)) PlayerDataHelper::FullReload();
        PlayerDataEvents::InventoryAdjustment = [](auto&&...) {};
        for (auto const& message : MailboxMessageStore::AllValid()) message->Open(*Quizora::User);
        EXPECT_EQ(reported, error);
        EXPECT_EQ(Count("soft_currency"), softCurrency);
        // Broken revisions are noted as applied too. Otherwise the server would go on offering
        // them.
        EXPECT_EQ(PlayerDataReviser::AppliedRevisions().back(), revision);
    }
}

// A load normally keeps a stored level that is higher than the XP allows, as when the curve
// changes. A correction must lower the level itself, or the player would stay at 12 with the XP of
// level 5. It is tried once by setting the quantity and once by taking the difference away.
TEST_F(SyncTest, ACorrectionOfExperienceOutlivesTheNextLoads) {
    Open(phone);
    int const before = LevelStore::XpRequired(12) + 7, after = LevelStore::XpRequired(5) + 3;
    for (std::string const& revision :
         {R"("reason":3,"item_reference":"player_item:xp","attribute":"quantity","value":)" + std::to_string(after),
          R"("reason":1,"item_reference":"xp","value":)" + std::to_string(after - before)}) {
        SCOPED_TRACE(revision);
        Quizora::User->UnsafeGrant("xp", nullptr, before - Count("xp"), true);
        ASSERT_EQ(Quizora::User->Level, 12);
        auto made = FromJson<Remote::InventoryRevision>(Json::Parse("{" + revision + "}"));
        made.Id = revision;
        PlayerDataReviser::Revisions revisions{{made.Id, made}};
        PlayerDataReviser::ApplyRevisions(revisions, *Quizora::User);
        // Loaded twice, since a first load can look right and still store something that misleads
        // the second.
        for (int load = 0; load < 2; ++load) {
            PlayerDataHelper::FullReload();
            EXPECT_EQ(Count("xp"), after);
            EXPECT_EQ(Quizora::User->Level, 5);
        }
    }
}

}
