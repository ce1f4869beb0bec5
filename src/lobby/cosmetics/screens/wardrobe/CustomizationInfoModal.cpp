/*
 * Sets up three avatars as examples of what can be worn. Each starts out from the local user and
 * is then given fixed items, so the order of the two steps matters. Closing and going back share
 * one action.
 */
#include "lobby/cosmetics/screens/wardrobe/CustomizationInfoModal.h"

#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "ui/ScreenKit.h"

template <> struct Describe<CustomizationInfoModal> {
    using Base = GenericModal;
    using Self = CustomizationInfoModal;
    static constexpr std::string_view name = "CustomizationInfoModal";
    static constexpr FieldList fields{Member<&Self::eventAvatar>, Member<&Self::frameAvatar>,
                                      Member<&Self::accessoriesAvatar>};
};
template struct Registered<CustomizationInfoModal>;

void CustomizationInfoModal::Initialize(Callback onClose) {
    SetCloseAndBackButtonAction([this, onClose = std::move(onClose)] { Dismiss(onClose); });
    for (auto const& avatar : {eventAvatar, frameAvatar, accessoriesAvatar}) avatar->InitializeForLocalUser();
    // The first argument is the hat, the second the frame.
    eventAvatar->UpdateEquippedItems("hat_winter", "frame_winter");
    frameAvatar->UpdateEquippedItems("", "frame_generic_diamond_pink");
    accessoriesAvatar->UpdateEquippedItems("", "");
}
