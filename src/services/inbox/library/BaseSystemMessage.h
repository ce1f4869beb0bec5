// How a message to many players looks: the component on the root of its template. It says when it was tapped, and when
// it is gone.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

namespace tarv::inbox {
class UserSystemMessageResponse;
}

namespace Com::Tarv::Inbox {

namespace Models = ::tarv::inbox;

enum class ClickType { Close, MainButton };

class BaseSystemMessage : public Component {
public:
    virtual void Initialize(Models::UserSystemMessageResponse const& message) = 0;

    Callback OnHide;
    std::function<void(ClickType)> OnClick;
};

}
