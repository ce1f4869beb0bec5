/*
 * Files incoming messages under their triggers and shows the unread ones of a trigger one after
 * another. SetTemplate, SetCustomParentRetriever and GetUnreadSuccess fill one shared state, and
 * ShowQueue reads it while it builds a queue, so what is set later counts only for later queues.
 * Each queued action calls Display, which creates the popup and hands the turn on once the popup
 * has hidden and its cooldown is over.
 */
#include "services/inbox/library/SystemMessages.h"

#include "core/flow/ActionQueue.h"
#include "core/texts/StringExtensions.h"
#include "engine/assets/Registered.h"
#include "engine/assets/Template.h"
#include "engine/frame/Time.h"
#include "engine/services/Log.h"
#include "services/analytics/events/StandardEvents.h"
#include "services/analytics/runtime/OndexAnalytics.h"
#include "services/inbox/library/PersistTools.h"
#include "services/inbox/library/SystemMessageWrapper.h"

#include <google/protobuf/descriptor.h>

template struct Registered<Com::Tarv::Inbox::SystemMessages>;

namespace Com::Tarv::Inbox {
namespace {

using Message = std::shared_ptr<Wrappers::SystemMessageWrapper const>;
using View = std::shared_ptr<Template const>;

struct SystemMessagesState {
    OrderedMap<std::string, View> SystemMessageTemplates; // by the full name of the body
    // A message with several triggers lies here once per trigger, each time as the same shared
    // object.
    OrderedMap<std::string, std::vector<Message>> MessagesByTrigger;
    std::function<SceneObject*()> GetParent;
};
SystemMessagesState& State() { return RunState<SystemMessagesState>(); }

View TemplateFor(Models::UserSystemMessageResponse const& message) {
    // The type URL of a packed protobuf message ends in a slash and the full name of its type, so
    // comparing the end is enough. The first match in the map's order wins.
    for (auto const& [name, view] : State().SystemMessageTemplates)
        if (message.body().type_url().ends_with(name)) return view;
    return nullptr;
}

Ondex::GenericEvent Report(char const* name, Wrappers::SystemMessageWrapper const& message) {
    Ondex::GenericEvent event("ui", name);
    event.AddEventData("name", message.SystemMessage.id());
    return event;
}

void Display(Message const& message, Template const& view, SceneObject* parent, Callback showNext) {
    Ondex::OndexAnalytics::Instance().Send(Report("notification_message_appear", *message));
    auto& shown = Instantiate<BaseSystemMessage>(view, parent);
    // The handlers hold the message by shared pointer, so it outlives a GetUnreadSuccess that
    // clears the lists. A click is only reported; the queue goes on from OnHide.
    shown.OnClick = [message](ClickType click) {
        auto event = Report("notification_message_click", *message);
        event.AddEventData("status", click == ClickType::Close ? "close" : "mainbutton");
        Ondex::OndexAnalytics::Instance().Send(std::move(event));
    };
    shown.OnHide = [message, showNext = std::move(showNext)] {
        // The wait belongs to the SystemMessages singleton and not to the popup, which is on its
        // way out at this point.
        Waiting::After(SystemMessages::Instance(), message->CooldownPeriodSeconds, showNext);
    };
    // Comes after both handlers are set, so that whatever happens during Initialize already finds
    // them.
    shown.Initialize(message->SystemMessage);
}

}

void SystemMessages::SetTemplate(google::protobuf::Descriptor const& type, std::shared_ptr<Template const> view) {
    State().SystemMessageTemplates.insert_or_assign(type.full_name(), std::move(view));
}

void SystemMessages::SetCustomParentRetriever(std::function<SceneObject*()> getParent) {
    State().GetParent = std::move(getParent);
}

void SystemMessages::GetUnreadSuccess(std::vector<Models::UserSystemMessageResponse> const& messages) {
    State().MessagesByTrigger.clear();
    for (auto const& message : messages) {
        auto wrapper = Wrappers::SystemMessageWrapperFactory::Create(message);
        if (!wrapper) {
            ::Log::Warning("The popup " + message.id() + " can't be read");
            continue;
        }
        // Must happen before the wrapper becomes const below. ShowQueue then leaves the message
        // out as read, whatever the service said.
        if (PersistTools::IsUnfinalized(message.id())) wrapper->SystemMessage.set_read(true);
        auto const filed = std::make_shared<Wrappers::SystemMessageWrapper const>(std::move(*wrapper));
        for (auto const& trigger : filed->Triggers) State().MessagesByTrigger[trigger].push_back(filed);
    }
}

void SystemMessages::ShowQueue(Callback onComplete, std::function<bool(std::string const&)> excludeMessageId,
                               std::string const& trigger) {
    // A trigger whose messages are all read still passes here: its queue has no popups but does
    // reach `onComplete`.
    auto const* const filed = State().MessagesByTrigger.get_if(trigger);
    if (!filed) return;
    auto due = ListExtensions::Filter(*filed, [](Message const& message) { return !message->SystemMessage.read(); });
    // Lower numbers come first, and equal ones keep the order in which they arrived: priorities 2,
    // 1, 2 give the 1, then the first 2, then the second.
    std::ranges::stable_sort(due, {}, [](Message const& message) { return message->Priority; });

    SceneObject* const parent = State().GetParent ? State().GetParent() : nullptr;
    ActionQueue queue = parent ? ActionQueue(*parent) : ActionQueue();
    for (auto const& message : due) {
        auto const& id = message->SystemMessage.id();
        // PersistTools is asked again because its answer may have changed since the messages were
        // filed.
        if (PersistTools::IsUnfinalized(id) || (excludeMessageId && excludeMessageId(id))) continue;
        auto const view = TemplateFor(message->SystemMessage);
        if (!view) continue;
        // The action copies the shared pointers to message and template, so both last until their
        // turn. The delay is compared with RealNow itself, not with the time since the queue
        // started.
        queue.Enqueue([=](Callback showNext) { Display(message, *view, parent, std::move(showNext)); },
                      [message] { return Time::RealNow() > message->DisplayDelaySeconds; });
    }
    if (onComplete) queue.EnqueueImmediateConsuming(std::move(onComplete));
    queue.Start();
}

}
