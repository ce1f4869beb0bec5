/*
 * Serves the current popup as a protobuf inbox and notes who has read it. A request for messages
 * passes the sign-in check and reaches MessagesFor, which asks the plan for the current turn,
 * leaves out beginners and popups already read, and lets Written fill one message per language.
 * Read marks lie in SQLite under the turn's id, so a popup that returns in a later turn is unread
 * again.
 */
#include "backend/inbox/InboxService.h"

#include "backend/Refusal.h"
#include "core/time/DeviceClock.h"
#include "core/time/TimeTools.h"
#include "engine/assets/Packaged.h"
#include "services/inbox/proto/mark_read_request.pb.h"
#include "services/inbox/proto/popup_message.pb.h"
#include "services/inbox/proto/user_inbox_response.pb.h"

#include <array>

namespace {

// Whoever plays in a language fires its trigger and no other, and all forms of a popup share one id. So it greets each
// player once, in his words.
constexpr std::array languages{"en", "de", "es", "ru", "hi"};

// Compared with "less than": whoever began exactly seven days ago gets his popup.
constexpr std::chrono::days quietBeginning{7};

tarv::inbox::PopupMessage Written(PopupPlan::Turn const& turn, std::string const& pictures,
                                  std::string const& language) {
    tarv::inbox::PopupMessage popup;
    popup.set_body_image_url(pictures + turn.Shown.Picture + "-" + language);
    popup.set_button_image_url(pictures + turn.Shown.Button + "-" + language);
    popup.set_button_action(turn.Shown.Action);
    popup.set_button_link(turn.Shown.Link);
    popup.set_start_time(DateTimeExtensions::SecondsSinceEpoch(turn.Start));
    popup.set_end_time(DateTimeExtensions::SecondsSinceEpoch(turn.End));
    popup.add_triggers("LOBBY<" + language + ">");
    return popup;
}

}

InboxService::InboxService(std::filesystem::path const& file, PopupPlan popups, PlayerOf playerOf,
                           BeginningOf beginning)
    : plan(std::move(popups))
    , signedIn(std::move(playerOf))
    , beginningOf(std::move(beginning))
    , data(file) {
    data.Execute("CREATE TABLE IF NOT EXISTS read_marks (player TEXT NOT NULL, message TEXT NOT NULL, "
                 "PRIMARY KEY (player, message));");
}

void InboxService::Serve(httplib::Server& server) {
    // Puts the sign-in check before an answer: without a player the request ends in 401, before
    // the lock is taken. The answer itself runs under the lock, and so does beginningOf, which
    // MessagesFor calls.
    auto const forPlayer = [this](auto answer) {
        return [this, answer](Request const& request, Response& response) {
            auto const player = signedIn(request);
            if (!player) return void(response.status = 401);
            std::lock_guard const lock(mutex);
            answer(*player, request, response);
        };
    };
    server.Get("/inbox/api/messages", forPlayer([this](auto& player, Request const& request, Response& response) {
                   response.set_content(MessagesFor(player, request), "application/x-protobuf");
               }));
    server.Put(
        "/inbox/api/messages/read", forPlayer([this](auto& player, Request const& request, Response& response) {
            tarv::inbox::MarkReadRequest read;
            if (!read.ParseFromString(request.body)) return void(response.status = 400);
            // The primary key over player and message lets the game send the same mark again
            // without an error or a second row.
            for (auto const& id : read.message_ids())
                data.Execute({"INSERT OR IGNORE INTO read_marks (player, message) VALUES (@0, @1);", {player, id}});
        }));
    // Needs neither a player nor the lock, since it reads packaged files alone.
    server.Get(R"(/inbox/pictures/([a-z-]+))", [](Request const& request, Response& response) {
        auto const picture = Packaged::Read("pictures/popups/" + request.matches[1].str() + "@2.png");
        response.status = picture ? 200 : 404;
        if (picture) response.set_content(*picture, "image/png");
    });
}

std::string InboxService::MessagesFor(std::string const& player, Request const& request) {
    DateTime const now = DeviceClock::UtcNow();
    auto const turn = plan.At(now);
    auto const began = beginningOf(player);
    // No bytes are also a valid protobuf message with nothing set, so the game can parse this
    // answer like a full one.
    if (!turn || !began || now - *began < quietBeginning) return {};
    // The messages of all languages carry turn->Id, so one mark covers them all.
    bool const read =
        data.Number({"SELECT COUNT(*) FROM read_marks WHERE player = @0 AND message = @1;", {player, turn->Id}}) > 0;
    if (read && request.get_param_value("show_read") != "True") return {};

    tarv::inbox::UserInboxResponse inbox;
    inbox.set_user_id(player);
    // The port changes at every start.
    std::string const pictures = "http://" + request.get_header_value("Host") + "/inbox/pictures/";
    for (std::string const language : languages) {
        auto& message = *inbox.add_system_messages();
        message.set_id(turn->Id);
        message.mutable_body()->PackFrom(Written(*turn, pictures, language));
        message.set_read(read);
        // At gives a turn only while now lies before its end, so this is never negative. Parts of
        // a second are cut off: 90 minutes before the end it is 5400.
        message.set_ttl(static_cast<int>(std::chrono::duration_cast<std::chrono::seconds>(turn->End - now).count()));
        message.set_created_at(turn->Start.ToString(TimeTools::DATETIME_FORMAT));
        message.set_expires_at(turn->End.ToString(TimeTools::DATETIME_FORMAT));
    }
    return inbox.SerializeAsString();
}
