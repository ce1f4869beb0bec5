// The popups that greet the player, by taps: the server's own, and some that are sent for the occasion.
#include "backend/LocalServer.h"
#include "core/flow/keys/LobbyKeys.h"
#include "data/local/Transaction.h"
#include "engine/objects/Scene.h"
#include "events/EventService.h"
#include "events/IEvent.h"
#include "lobby/features/records/Feature.h"
#include "lobby/popups/InboxPopupData.h"
#include "lobby/popups/screens/InboxPopupMessageController.h"
#include "rewards/mailbox/MailboxMessageStore.h"
#include "services/authentication/AuthUserData.h"
#include "services/inbox/PlayerInboxReadMessageStore.h"
#include "services/inbox/QuizoraInboxService.h"
#include "services/inbox/proto/popup_message.pb.h"
#include "services/inbox/proto/user_inbox_response.pb.h"
#include "tests/lobby/LobbyFixture.h"

#include <gmock/gmock.h>
#include <httplib.h>

using namespace std::chrono_literals;
using testing::ElementsAre;

namespace {

// One popup as the inbox would send it. The defaults describe one that may open at once in the
// lobby, so a test names only what differs.
struct Sent {
    std::string Id;
    std::string Trigger = "LOBBY";
    int Priority = 0;
    std::string Action{};
    std::string Picture = "gems-en";
    int Cooldown = 0;
    int Delay = 0;
};

class InboxPopupTest : public LobbyFixture {
protected:
    // Looked up on each call, because a restart builds another lobby. The reference must not be
    // kept beyond that.
    static InboxPopupMessageController& Popups() {
        return *Scenes::FindObject("/Lobby/popups")->Get<InboxPopupMessageController>();
    }
    // The inbox holds these, until it is asked again.
    void Receive(std::vector<Sent> const& popups) {
        tarv::inbox::UserInboxResponse inbox;
        for (auto const& sent : popups) {
            tarv::inbox::PopupMessage popup;
            popup.add_triggers(sent.Trigger);
            popup.set_priority(sent.Priority);
            popup.set_button_action(sent.Action);
            popup.set_cooldown_period_seconds(sent.Cooldown);
            popup.set_display_delay_seconds(sent.Delay);
            popup.set_body_image_url(game->Services().Address() + "/inbox/pictures/" + sent.Picture);
            popup.set_button_image_url(game->Services().Address() + "/inbox/pictures/collect-en");
            auto& message = *inbox.add_system_messages();
            message.set_id(sent.Id);
            message.mutable_body()->PackFrom(popup);
        }
        // The answer is put in place first and the inbox asked right after, so the service takes
        // these messages for the server's.
        game->Interfere("messages?show_read", {false, HttpResponse{.Status = 200, .Body = inbox.SerializeAsString()}});
        Services::Inbox::QuizoraInboxService::Instance().RetrieveInboxMessages();
        game->Wait(0.5);
    }
    // Asks the player's own record on this device, not the service.
    bool HasRead(std::string const& id) const {
        return Services::Inbox::PlayerInboxReadMessageStore::MessageHasBeenRead(id);
    }
    void AwaitNone() {
        game->WaitUntil([] { return !Popups().Shown(); }, "the end of the popup");
    }
};

}

TEST_F(InboxPopupTest, TheServiceForgetsNoGiftBeforeTheServerKeepsIt) {
    Start("veteran");
    game->MoveClock(4 * 24h + 6h);
    game->Restart();
    game->ReachLobby();
    game->Restart();
    Until("InboxPopupMessageView");
    // A client of its own, with the player's token, sees what another device would be offered,
    // whatever this one has stored.
    httplib::Client service(game->Services().Address());
    service.set_bearer_token_auth(AuthTokenInfo::AccessToken());
    // An inbox without messages is serialized to nothing at all, so an empty body means that no
    // gift is left.
    auto const isOffered = [&] { return !service.Get("/inbox/api/messages?show_read=False")->body.empty(); };
    // The inventory cannot be saved, so the letter exists on this device only. Were the popup
    // reported as read now, the gift could be lost.
    game->Fault("/inventory/inventory", "500");
    game->Tap("InboxPopup/action");
    game->Wait(1);
    EXPECT_TRUE(isOffered()) << "on another device";
    game->Restart();
    game->ReachLobby();
    game->Wait(1);
    // After a new start the inventory has reached the server, and only then is the popup reported
    // as read.
    EXPECT_FALSE(isOffered());
}

TEST_F(InboxPopupTest, AGiftGreetsThePlayerAndIsPaidOnce) {
    Start("veteran");
    game->MoveClock(4 * 24h + 6h); // to one of the days on which it comes
    game->Restart();
    game->ReachLobby();
    game->Restart();
    Until("InboxPopupMessageView");
    Look("popup");
    int const letters = MailboxMessageStore::Count();
    // The gift is taken, but the service does not hear of it.
    game->Fault("/inbox/api/messages/read", "500", 2);
    game->Tap("InboxPopup/action");
    EXPECT_EQ(MailboxMessageStore::Count(), letters + 1);
    game->Kill();

    // The service has not heard that it was read, and offers it again.
    game->ReachLobby();
    // The device remembers by itself that the gift was taken, so the repeated offer neither opens
    // nor adds a second letter.
    EXPECT_EQ(MailboxMessageStore::Count(), letters + 1);
    EXPECT_FALSE(Shows("InboxPopupMessageView"));
    auto const gems = Owned("hard_currency");
    game->Tap("mailbox/button");
    game->Tap("GiftEntry/letter/open");
    game->Tap("content/claim");
    game->ReachLobby();
    // The gems come with the letter's claim and not with the tap on the popup.
    EXPECT_EQ(Owned("hard_currency"), gems + 5);
}

TEST_F(InboxPopupTest, PopupsComeOneAfterTheOtherAndWhatWasNotSeenStaysUnread) {
    Start("third-day");
    game->ReachLobby();
    // The lowest priority comes first. Between "first" and "last" stand two that cannot open, one
    // for its long delay and one for its missing picture. They must not hold up the queue, and the
    // last is for another language.
    Receive({{.Id = "last", .Priority = 5, .Picture = "style-en"},
             {.Id = "later", .Priority = 2, .Delay = 1'000'000},
             {.Id = "lost", .Priority = 2, .Picture = "nowhere"},
             {.Id = "first", .Priority = 1, .Cooldown = 2},
             {.Id = "german", .Trigger = "LOBBY<de>"}});
    Popups().ShowLobbyEnterMessages();
    game->Wait(1);
    game->Back(); // does not ask to quit
    EXPECT_TRUE(HasRead("first"));
    game->Wait(1.5);
    // The first popup's cooldown of 2 seconds is still running after 1.5, so the next one has to
    // wait.
    EXPECT_FALSE(Popups().Shown());
    Await("InboxPopupMessageView");
    game->Wait(1);
    game->Tap("InboxPopup/discard");
    AwaitNone();
    EXPECT_TRUE(HasRead("last"));
    // Only what was on show counts as read. These may come another time.
    for (char const* id : {"later", "lost", "german"}) EXPECT_FALSE(HasRead(id)) << id;
    game->Wait(0.5); // until the service has heard of it, and been asked for news

    // The next one waits when its lobby is gone.
    Receive({{.Id = "a", .Cooldown = 1}, {.Id = "b"}});
    Popups().ShowLobbyEnterMessages();
    game->Wait(1);
    game->Tap("InboxPopup/discard");
    // Restarted within the cooldown of "a", while "b" is still waiting for its turn.
    game->Restart();
    game->ReachLobby();
    EXPECT_TRUE(HasRead("a"));
    EXPECT_FALSE(HasRead("b"));
}

TEST_F(InboxPopupTest, ANetworkThatStallsGivesTheLobbyBackSoon) {
    Start("third-day");
    game->ReachLobby();
    Receive({{.Id = "stalled"}});
    // Two silent answers: one for the picture and one for the button.
    game->Fault("inbox/pictures", "silence", 2);
    Popups().ShowLobbyEnterMessages();
    game->Wait(1);
    // While it waits for its pictures the popup counts as shown and holds the lobby. It has to
    // give up within the next ten seconds.
    EXPECT_TRUE(Popups().Shown());
    game->Wait(10);
    EXPECT_FALSE(Popups().Shown());
    // It was never seen, so it stays unread.
    EXPECT_FALSE(HasRead("stalled"));
}

TEST_F(InboxPopupTest, AButtonDoesWhatItsCommandSaysAndPaysOnce) {
    Start("third-day");
    game->ReachLobby();
    std::vector<std::string> panels;
    HiddenListener ears("panels");
    ears->Listen(EventKeys::GoToPanel, [&](std::string const& name) { panels.push_back(name); });
    int const letters = MailboxMessageStore::Count();
    struct {
        char const *Action, *Id;
        // The letters expected since the start, counted over all taps so far and not per tap.
        int Letters;
    } const taps[]{
        {"grant_item.soft_currency.5", "a", 1},  {"grant_item.soft_currency.5", "a", 1},
        {"grant_item.soft_currency.5", "", 1},   {"grant_item.soft_currency.five", "b", 1},
        {"grant_item.soft_currency.-5", "b", 1}, {"grant_item.moon.5", "b", 1},
        {"grant_item.soft_currency", "b", 1},    {"go_to_panel.Experts", "b", 1},
        {"go_to_panel.Experts.1", "b", 1},       {"dance", "b", 1},
        {"grant_item.soft_currency.5", "b", 2},
    };
    for (auto const& tap : taps) {
        EventManager::Trigger(EventKeys::InboxPopupMessageActionInvoked, {tap.Action, tap.Id});
        EXPECT_EQ(MailboxMessageStore::Count(), letters + tap.Letters) << tap.Action;
    }
    // One visit to the panel: the command with a surplus part was not obeyed.
    EXPECT_THAT(panels, ElementsAre("Experts"));

    // What a roll-back takes back, the next tap may give.
    {
        // Never committed, so leaving the block rolls back both the letter and the note that "c"
        // was read.
        Com::Tarv::Sqlite::Transaction fails;
        EventManager::Trigger(EventKeys::InboxPopupMessageActionInvoked, {"grant_item.soft_currency.5", "c"});
    }
    game->Wait(0.5);
    EXPECT_FALSE(HasRead("c"));
    EXPECT_EQ(MailboxMessageStore::Count(), letters + 2);
}

TEST_F(InboxPopupTest, AnEventGreetsOnceWhateverElseSharesItsTrigger) {
    Start("veteran");
    game->ReachLobby();
    auto const events = EventService::GetActiveEvents();
    ASSERT_FALSE(events.empty());
    std::string const feature = events.front()->Feature()->Reference;
    auto const enter = [&] {
        // The trigger names the feature of an event that is running, so the popup is meant for
        // that event alone.
        Receive({{.Id = "event", .Trigger = "EVENT_IS_ACTIVE{" + feature + "}"}});
        Popups().ShowMessagesForEventsIfNotYetSeen();
        game->Wait(1);
    };
    enter();
    game->Tap("InboxPopup/discard");
    AwaitNone();
    EXPECT_TRUE(events.front()->Progress()->IntroPopupSeen);
    // That it was seen is noted with the event and not with the message, which therefore stays
    // unread.
    EXPECT_FALSE(HasRead("event"));
    // The same message arrives again and is still unread. Only the event's own note keeps it
    // closed.
    enter();
    EXPECT_FALSE(Popups().Shown());
}
