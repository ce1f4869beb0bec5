// Explains the wardrobe with three pictures of the player.
#pragma once
#include "core/flow/EventKey.h"
#include "ui/dialogs/GenericModal.h"

class UserAvatarDisplay;

class CustomizationInfoModal : public GenericModal {
public:
    // The callback may be left out; it is handed to Dismiss when the player closes or goes back.
    void Initialize(Callback onClose = {});

private:
    friend struct Describe<CustomizationInfoModal>;

    Ref<UserAvatarDisplay> eventAvatar;
    Ref<UserAvatarDisplay> frameAvatar;
    Ref<UserAvatarDisplay> accessoriesAvatar;
};

namespace EventKeys {
// Triggered by the wardrobe's help button, and carries no data.
inline constexpr EventKey<> ShowCustomizationInfoModal{"ShowCustomizationInfoModal"};
}
