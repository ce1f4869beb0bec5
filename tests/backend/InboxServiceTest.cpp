/*
 * Delivers popup messages over a loopback server and checks who gets them, when, and what marking
 * them as read does. The fixture hands the service its clock, the caller's name and the player's
 * first day as functions, so a test changes now or began and simply asks again. A separate test
 * needs no server: it walks through the shipped plan day by day and compares it with the packaged
 * pictures, panels and item rows.
 */
#include "backend/inbox/InboxService.h"
#include "backend/Loopback.h"
#include "backend/leagues/ShippedRows.h"
#include "core/Failures.h"
#include "core/texts/StringExtensions.h"
#include "core/time/DeviceClock.h"
#include "engine/assets/Packaged.h"
#include "engine/services/SafeFile.h"
#include "services/inbox/proto/mark_read_request.pb.h"
#include "services/inbox/proto/popup_message.pb.h"
#include "services/inbox/proto/user_inbox_response.pb.h"
#include "support/Support.h"

#include <gmock/gmock.h>
#include <set>

using namespace std::chrono_literals;

namespace {

class InboxServiceTest : public testing::Test {
protected:
    // The routes are in place before the server starts to listen.
    InboxServiceTest() {
        DeviceClock::Replace([this] { return now; });
        inbox.Serve(server.Routes());
        server.Start();
    }
    // The replaced clock reads a member of this fixture, so it has to go before the fixture does.
    ~InboxServiceTest() override { DeviceClock::Replace({}); }

    // The server expects the words True and False. An empty body parses as a response without
    // messages, which is how the tests see that nothing is due.
    tarv::inbox::UserInboxResponse Inbox(std::string const& showRead = "False") {
        auto const answer = httplib::Client(server.Address()).Get("/inbox/api/messages?show_read=" + showRead);
        EXPECT_EQ(answer->status, 200);
        tarv::inbox::UserInboxResponse messages;
        EXPECT_TRUE(messages.ParseFromString(answer->body));
        return messages;
    }

    DateTime const firstStart = DateTime::Utc(2026, 1, 9, 16);
    DateTime now = firstStart + 1h;
    // Thirty days before the first turn, so the quiet first week is over unless a test moves this.
    std::optional<DateTime> began = firstStart - std::chrono::days(30);
    TempFolder folder;
    InboxService inbox{folder / "inbox.sqlite", PopupPlan::Shipped(),
                       [](auto const& request) -> std::optional<std::string> {
                           // A request with the Stranger header belongs to nobody, which the
                           // service answers with 401.
                           return request.has_header("Stranger") ? std::nullopt : std::optional<std::string>("anna");
                       },
                       [this](auto const&) { return began; }};
    // Declared after the service so that it is destroyed first, and its routes do not outlive what
    // they call.
    Loopback server;
};

}

TEST_F(InboxServiceTest, APopupComesInEachLanguageAndGoesOnceItIsRead) {
    auto const sent = Inbox();
    ASSERT_EQ(sent.system_messages_size(), 5);
    std::set<std::string> ids, triggers;
    httplib::Client client(server.Address());
    for (auto const& message : sent.system_messages()) {
        tarv::inbox::PopupMessage popup;
        ASSERT_TRUE(message.body().UnpackTo(&popup));
        ids.insert(message.id());
        triggers.insert(popup.triggers(0));
        for (auto const& picture : {popup.body_image_url(), popup.button_image_url()}) {
            ASSERT_TRUE(picture.starts_with(server.Address() + "/")) << picture;
            EXPECT_EQ(client.Get(picture.substr(server.Address().size()))->status, 200) << picture;
        }
    }
    // The five messages share one id and differ in their trigger, so marking that single id clears
    // them together.
    EXPECT_EQ(ids.size(), 1u);
    EXPECT_EQ(triggers.size(), 5u);

    tarv::inbox::MarkReadRequest read;
    read.add_message_ids(*ids.begin());
    // Marking twice must succeed both times, since a client may repeat its request.
    for (int i = 0; i < 2; ++i)
        EXPECT_EQ(client.Put("/inbox/api/messages/read", read.SerializeAsString(), "application/x-protobuf")->status,
                  200);
    EXPECT_EQ(Inbox().ByteSizeLong(), 0u);
    EXPECT_TRUE(Inbox("True").system_messages(0).read());
    EXPECT_EQ(client.Get("/inbox/api/messages", {{"Stranger", "1"}})->status, 401);
}

TEST_F(InboxServiceTest, ThePopupsTakeTurnsAndNoneDisturbsTheFirstWeek) {
    std::set<std::string> ids;
    // Turns -3 to 5 are nine turns of 14 days, three of them before the first start, and each must
    // have its own id.
    for (int turn = -3; turn < 6; ++turn) {
        now = firstStart + turn * std::chrono::days(14);
        // Exactly seven days after he began is enough, six days is too early, and an unknown
        // beginning counts as too early too.
        began = now - std::chrono::days(7);
        ASSERT_GT(Inbox().system_messages_size(), 0) << turn;
        ids.insert(Inbox().system_messages(0).id());
        began = now - std::chrono::days(6);
        EXPECT_EQ(Inbox().system_messages_size(), 0);
        began.reset();
        EXPECT_EQ(Inbox().system_messages_size(), 0);
        // He began long ago for every turn here, so only the clock, one second before the turn,
        // explains the empty inbox.
        began = firstStart - std::chrono::days(300);
        now = now - 1s;
        EXPECT_EQ(Inbox().system_messages_size(), 0);
    }
    EXPECT_EQ(ids.size(), 9u);

    SafeFile::Write(folder / "plan.json", R"({"first_start": "2026-01-09T16:00:00Z", "every_days": 1, "hours": 24,
                                              "popups": [{"reference": "a"}]})");
    EXPECT_THROW(PopupPlan(folder / "plan.json"), InvalidFormat);
}

// The build does not read the plan.
TEST(PopupPlanTest, EachPopupHasItsPicturesAndAButtonThatWorks) {
    auto const plan = PopupPlan::Shipped();
    std::string const panels = Packaged::Read("tables/LobbyPanels.xml").value();
    std::set<std::string> seen;
    // A popup that returns during the year is examined only the first time, and days without one
    // are skipped.
    for (DateTime day = DateTime::Utc(2027, 1, 1); day < DateTime::Utc(2028, 1, 1); day = day + std::chrono::days(1)) {
        auto const turn = plan.At(day);
        if (!turn || !seen.insert(turn->Shown.Reference).second) continue;
        for (auto const& picture : {turn->Shown.Picture, turn->Shown.Button})
            for (char const* language : {"en", "de", "es", "ru", "hi"})
                EXPECT_TRUE(Packaged::Has("pictures/popups/" + picture + "-" + language + "@2.png")) << picture;
        auto const command = StringExtensions::Split(turn->Shown.Action, '.');
        ASSERT_GE(command.size(), 2u) << turn->Shown.Action;
        // The first word of the action decides where the second must exist: among the items for
        // grant_item, otherwise as the key of a lobby panel.
        if (command[0] == "grant_item")
            EXPECT_TRUE(ShippedRow("item", command[1])) << turn->Shown.Action;
        else
            EXPECT_NE(panels.find("key=\"" + std::string(command[1]) + "\""), panels.npos) << turn->Shown.Action;
    }
    // Keeps the loop from passing on a plan that shows hardly anything.
    EXPECT_GE(seen.size(), 3u);
}
