// The inbox library beside a service that says what it is told to.
#include "services/inbox/library/Inbox.h"
#include "core/web/ServiceConfig.h"
#include "data/local/PagedCollections.h"
#include "engine/Engine.h"
#include "engine/frame/RunState.h"
#include "engine/services/DataFolder.h"
#include "services/inbox/PlayerInboxReadMessageStore.h"
#include "services/inbox/library/PersistTools.h"
#include "services/inbox/library/SendMessageRequest.h"
#include "services/inbox/library/SystemMessageWrapper.h"
#include "services/inbox/proto/admin_grant.pb.h"
#include "services/inbox/proto/message_request.pb.h"
#include "services/inbox/proto/popup_message.pb.h"
#include "services/inbox/proto/user_inbox_response.pb.h"
#include "support/Support.h"
#include "tests/data/PlayerDevice.h"

#include <gmock/gmock.h>

using namespace Com::Tarv::Inbox;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Catches each HTTP request before it reaches the network, records it in asked and answers with
// the status and body set at that moment. A test changes those two fields to change what the
// service says.
class InboxTest : public testing::Test {
protected:
    static void SetUpTestSuite() { Engine::Start({.screen = false}); }

    InboxTest() {
        DataFolder::Set(folder.Path());
        ServiceConfig::Connect({"http://127.0.0.1:1", [] { return std::string("secret"); }});
        Http::SetInterference([this](HttpRequest const& request) {
            asked.push_back(request);
            return Http::Interference{false, HttpResponse{.Status = status, .Body = body}};
        });
    }
    ~InboxTest() override {
        // The inbox and the run's state go first, while requests are still being caught. The
        // handler holds a pointer to this fixture and therefore has to be removed before the
        // fixture is gone.
        inbox.reset();
        RunStates::DropAll();
        Http::SetInterference({});
    }

    static void Frames(int count) {
        for (int i = 0; i < count; ++i) Engine::Frame(0.1);
    }
    // What the caller of a fetch hears.
    std::string Fetch() {
        std::string heard;
        // The callbacks write to a local variable, so the three frames below must be enough for
        // the answer to arrive. An empty result means that neither was called.
        inbox->GetMessages(
            true, [&] { heard = "success"; },
            [&](long code, std::string const& text) { heard = std::to_string(code) + " " + text; });
        Frames(3);
        return heard;
    }
    std::vector<std::string> Letters(bool read = false) const {
        std::vector<std::string> ids;
        for (auto const& letter : inbox->Messages(read)) ids.push_back(letter.id());
        return ids;
    }

    TempFolder folder;
    std::vector<HttpRequest> asked;
    long status = 200;
    std::string body;
    // Built before the constructor's body runs, thus before the data folder and the service
    // address are set. The inbox may look these up only when it is used.
    std::unique_ptr<Inbox> inbox = std::make_unique<Inbox>(std::make_unique<ServiceConfig>("/inbox"));
};

std::string InboxWith(std::vector<std::string> const& ids) {
    Models::UserInboxResponse inbox;
    for (auto const& id : ids) inbox.add_messages()->set_id(id);
    return inbox.SerializeAsString();
}

}

TEST_F(InboxTest, AFailedFetchLeavesTheLettersAsTheyWere) {
    // The repeated "a" must show up as a single letter.
    body = InboxWith({"a", "b", "a"});
    EXPECT_EQ(Fetch(), "success");
    EXPECT_EQ(asked[0].Address, "http://127.0.0.1:1/inbox/api/messages?show_read=False");
    EXPECT_THAT(Letters(), ElementsAre("a", "b"));

    // The status is still 200, but the body isn't a readable protobuf message. The client itself
    // turns this into a 422 and keeps the letters it had.
    body = "{\"token\": \"ab";
    EXPECT_THAT(Fetch(), testing::StartsWith("422 Failed to parse byte array: "));
    status = 503, body = "closed";
    EXPECT_EQ(Fetch(), "503 closed");
    EXPECT_THAT(Letters(), ElementsAre("a", "b"));

    status = 200, body = ""; // an empty inbox
    EXPECT_EQ(Fetch(), "success");
    EXPECT_THAT(Letters(), IsEmpty());
}

TEST_F(InboxTest, AClaimIsSentUntilItIsAnsweredAndItsMessagesCountAsRead) {
    InboxClaimRequest const claim{{"token", {{"gems", {{"value", 5}}}}}, {{"a"}}};
    auto const file = folder / "unsent_inbox_read_messages.bin";
    status = 500;
    inbox->Claims().SendInventoryUpdates(claim);
    EXPECT_EQ(Json::Parse(*asked[0].Body).Write(),
              R"({"inventory":{"token":"token","updates":{"gems":{"value":5}}},"inbox":{"message_ids":["a"]}})");
    Frames(60); // waits of 0, 0.1, 0.2, 0.4, 0.8, 1.6 and 3.2 seconds
    // Sixty frames are 6 seconds and the waits add up to 6.3, so the last retry falls just
    // outside.
    EXPECT_GE(asked.size(), 6u);
    EXPECT_LE(asked.size(), 8u);

    // The next run remembers it, as often as it asks.
    RunStates::DropAll();
    // Creating the inbox twice loads the file twice, and the claim must still be listed once.
    for (int i = 0; i < 2; ++i) inbox = std::make_unique<Inbox>(std::make_unique<ServiceConfig>("/inbox"));
    EXPECT_THAT(PersistTools::UnfinalizedReadMessageIds(), ElementsAre("a"));
    EXPECT_TRUE(exists(file));
    status = 200, body = InboxWith({"a", "b"});
    Fetch();
    // The service still lists "a" among its messages, but the unanswered claim makes it count as
    // read here.
    EXPECT_THAT(Letters(true), ElementsAre("a"));

    // Both answers settle a claim: a 404 won't get better by repeating, so it is forgotten just as
    // after a success. The file must exist until the answer has been handled.
    for (long const answer : {404, 200}) {
        status = answer, body = "{}";
        inbox->Claims().SendInventoryUpdates(claim);
        EXPECT_TRUE(exists(file));
        Frames(3);
        EXPECT_FALSE(exists(file)) << answer;
        // Puts the claim back, so that the next answer again has something to remove.
        PersistTools::AddToQueue(claim);
    }
}

TEST_F(InboxTest, AMessageToFriendsLiesInTheirInboxesForAWeek) {
    Models::AdminGrant gift;
    gift.set_amount(5);
    SendMessageRequest request;
    request.AddRecipients({"anna", "ben"});
    request.SetSubject("Hello");
    request.SetBody(gift);
    inbox->SendMessage(request, {}, {});
    // No frame has run yet, so the request must leave within SendMessage itself.
    ASSERT_EQ(asked.size(), 1u);
    Models::MessageRequest sent;
    ASSERT_TRUE(sent.ParseFromString(*asked[0].Body));
    EXPECT_THAT(sent.user_ids_to(), ElementsAre("anna", "ben"));
    // 7 days of 86,400 seconds.
    EXPECT_EQ(sent.ttl(), 604'800);
    EXPECT_TRUE(sent.body().UnpackTo(&gift));
}

// As it comes over the wire, byte by byte.
TEST(InboxMessagesTest, APopupIsReadAsTheServiceWritesIt) {
    // The length is given because the text contains a zero byte, at which a plain C string would
    // end.
    std::string const popup("\x0a\x01p\x12\x01q\x22\x01r\x28\x07\x30\x08\x38\x09\x58\x00\x6a\x01t\x6a\x01u", 23);
    std::string const type = "type.googleapis.com/tarv.inbox.PopupMessage";
    // The byte before each part is its length: 43 for the type name and 23 for the popup. Whoever
    // changes one of them has to change its length too.
    std::string const body = "\x0a\x2b" + type + "\x12\x17" + popup;
    // A length fits into one byte only up to 127; the body has 70 bytes and the message 75.
    std::string const message = "\x0a\x01m\x12" + std::string(1, char(body.size())) + body;
    Models::UserInboxResponse inbox;
    ASSERT_TRUE(inbox.ParseFromString("\x1a" + std::string(1, char(message.size())) + message));

    auto const wrapper = Wrappers::SystemMessageWrapperFactory::Create(inbox.system_messages(0));
    ASSERT_TRUE(wrapper);
    EXPECT_EQ(wrapper->SystemMessage.id(), "m");
    EXPECT_THAT(wrapper->Triggers, ElementsAre("t", "u"));
    EXPECT_EQ(wrapper->Priority, 7);
    EXPECT_EQ(wrapper->DisplayDelaySeconds, 8);
    EXPECT_EQ(wrapper->CooldownPeriodSeconds, 9);
    Models::PopupMessage shown;
    ASSERT_TRUE(wrapper->SystemMessage.body().UnpackTo(&shown));
    EXPECT_EQ(shown.body_image_url() + shown.button_image_url() + shown.button_action(), "pqr");
    // The value on the wire is zero, yet the oneof still remembers which of its fields was sent.
    EXPECT_EQ(shown.message_end_type_case(), Models::PopupMessage::kIsOngoing);

    // One that can't be read costs no other its place; another kind of message comes last.
    auto broken = inbox.system_messages(0);
    // Announces 127 bytes that don't follow.
    broken.mutable_body()->set_value("\x0a\x7f");
    EXPECT_FALSE(Wrappers::SystemMessageWrapperFactory::Create(broken));
    broken.mutable_body()->PackFrom(Models::AdminGrant());
    EXPECT_THAT(Wrappers::SystemMessageWrapperFactory::Create(broken)->Triggers, ElementsAre(""));
}

TEST(InboxReadMessagesTest, TheLast49PopupsAreRemembered) {
    using namespace Services::Inbox::PlayerInboxReadMessageStore;
    PlayerDevice device;
    Load();
    EXPECT_FALSE(MessageHasBeenRead("1"));
    // An empty id is ignored and doesn't use up a place.
    MarkMessageRead("");
    EXPECT_FALSE(MessageHasBeenRead(""));
    // One more than there is room for, so "1" is pushed out. That "new" later replaces "2" shows
    // that the position for the next write also survives the restart.
    for (int i = 1; i <= MAX_CAPACITY + 1; ++i) MarkMessageRead(std::to_string(i));
    Unload();
    device.Restart();
    Load();
    EXPECT_FALSE(MessageHasBeenRead("1"));
    MarkMessageRead("new"); // in the place of the oldest
    EXPECT_FALSE(MessageHasBeenRead("2"));
    for (int i = 3; i <= MAX_CAPACITY + 1; ++i) EXPECT_TRUE(MessageHasBeenRead(std::to_string(i))) << i;

    // The first stored entry is the position of the next write, and the ids follow it. With 49
    // places the valid positions are 0 to 48, so 49 is just outside, -1 is below and "next" is no
    // number. In each case the remembered ids are discarded.
    for (char const* index : {"49", "-1", "next"}) {
        PlayerDataStringCollection stored("player_inbox_read_messages", 1);
        stored.Clear();
        stored.Add(index);
        stored.Add("old");
        Load(true);
        EXPECT_FALSE(MessageHasBeenRead("old")) << index;
    }
    Unload();
}
