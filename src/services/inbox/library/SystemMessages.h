// The messages that the service has for many players at once: popups that greet the player. Each lies under the names
// of its triggers. When the game fires one, what lies there and is unread shows one after the other.
//
//     SystemMessages::SetTemplate(*PopupMessage::descriptor(), Template::Get("lobby/InboxPopup"));
//     SystemMessages::ShowQueue({}, {}, "LOBBY");
#pragma once
#include "core/scheduling/SingletonBehaviour.h"
#include "services/inbox/library/BaseSystemMessage.h"

class Template;
namespace google::protobuf {
class Descriptor;
}

namespace Com::Tarv::Inbox {

class SystemMessages : public SingletonBehaviour<SystemMessages> {
public:
    // How messages of a kind look; there is a BaseSystemMessage on the template's root.
    static void SetTemplate(google::protobuf::Descriptor const& type, std::shared_ptr<Template const> view);
    // Where they appear. A queue ends with that object; without one they stand at the top of the scene.
    static void SetCustomParentRetriever(std::function<SceneObject*()> getParent);

    // These take the place of all that were there.
    static void GetUnreadSuccess(std::vector<Models::UserSystemMessageResponse> const& messages);

    // `onComplete` comes after the last one, and never for a trigger that has none. Each trigger has its own queue.
    static void ShowQueue(Callback onComplete, std::function<bool(std::string const& id)> excludeMessageId,
                          std::string const& trigger);
};

}

template <> struct Describe<Com::Tarv::Inbox::SystemMessages> {
    static constexpr std::string_view name = "SystemMessages";
    static constexpr FieldList<> fields{};
};
