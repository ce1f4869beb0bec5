// Shows the player in what he has just got, and offers to keep it on.
#pragma once
#include "lobby/cosmetics/ShowCosmeticItemReceivedModal.h"
#include "ui/dialogs/GenericModal.h"

class UserAvatarDisplay;
namespace Model {
struct EquippableItem;
}
namespace Utilities {
class PrefabInstantiator;
}

class CosmeticItemReceivedModal : public GenericModal {
public:
    using Data = CosmeticItemReceivedData;
    static constexpr char const* COSMETIC_ITEM_FULL_NAME_LANG_POST_FIX = ".full_name";

    // There must be an item.
    void Initialize(Data const& data, Callback onClose);

private:
    friend struct Describe<CosmeticItemReceivedModal>;

    void ShowSeveral();
    void ShowOne(Model::EquippableItem const& item);
    void DismissWithLog(std::string const& loggingAction, Callback onComplete);

    Ref<UserAvatarDisplay> avatar;
    Ref<Utilities::PrefabInstantiator> stampInstantiator;
    Ref<SceneObject> customizationImage;
    Ref<JButton> okButton;
    Ref<Text> titleText;
    Ref<Text> infoText;
    Ref<Text> questionText;

    std::string loggingItemReference;
    std::string loggingItemSlot;
};
