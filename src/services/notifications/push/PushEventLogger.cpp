/*
 * Tells analytics that the player opened the game through a push message. Awake checks once and
 * again whenever a pause ends; each check asks PushMessaging for the launching message and sends
 * one event for it. lastMessageId, held in memory, keeps the same message from being sent again.
 */
#include "services/notifications/push/PushEventLogger.h"

#include "client/ondex/common/proto/v1/data/push/notification_interacted_data.pb.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "engine/Engine.h"
#include "services/analytics/events/StandardEvents.h"
#include "services/analytics/runtime/OndexAnalytics.h"
#include "services/notifications/push/PushMessaging.h"

namespace Com::Tarv::Push {

void PushEventLogger::Awake() {
    CheckOpenedThroughPush();
    Engine::Paused().Add(*this, [this](bool paused) {
        if (!paused) CheckOpenedThroughPush();
    });
}

void PushEventLogger::CheckOpenedThroughPush() {
    constexpr std::string_view PUSH_ORIGIN = "tarv";
    auto const message = PushMessaging::Get().LaunchedBy();
    auto& analytics = Ondex::OndexAnalytics::Instance();
    // Nothing is marked as reported while analytics is not initialized, so a later check can still
    // send the message.
    if (!message || message->Origin != PUSH_ORIGIN || message->Uid == lastMessageId || !analytics.Initialized()) return;

    DateTime const now = QzoSystemTime::Now();
    tarv::client::ondex::common::data::push::NotificationInteractedData data;
    data.mutable_message_id()->set_value(message->Uid);
    data.mutable_interacted_at()->set_seconds(DateTimeExtensions::SecondsSinceEpoch(now));
    // A tick is 100 ns, 10,000,000 to the second: a remainder of 1,234,567 becomes 123,456,700
    // nanoseconds.
    data.mutable_interacted_at()->set_nanos(static_cast<int>(now.Ticks() % 10'000'000 * 100));
    analytics.Send(data, Ondex::GenericEvent("push", "notification_interacted")
                             .AddEventData("message_id", message->Uid)
                             .AddEventData("interacted_at", now.ToString("yyyy-MM-ddTHH:mm:ss.fffffffK")));
    // Set after the send, so a send that throws is tried again at the next check.
    lastMessageId = message->Uid;
}

}
