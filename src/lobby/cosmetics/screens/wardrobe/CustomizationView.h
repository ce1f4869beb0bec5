// The lobby's wardrobe: the player's avatar before the stamp that he has chosen, and below it all there is to wear.
#pragma once
#include "lobby/screens/navigation/LobbyNavigationPanel.h"

class CosmeticItemsPanelController;
class JButton;
class TileStampImage;
class UserAvatarDisplay;
namespace Model {
struct EquippableItem;
}

class CustomizationView : public LobbyNavigationPanel {
public:
    void InitializeCustomization();
    void UpdatePanelForNewItem(std::string const& itemReference);
    // The badges of the three slots, and the tab's own.
    void UpdateNotifications();

    NotificationStatus Notification() const override;
    void OnShow(bool openedFromNavigationBar) override;
    void OnHide(bool playAnimation, Callback onComplete) override;

private:
    friend struct Describe<CustomizationView>;

    void InitializePanels();
    void EquipItem(Model::EquippableItem const& item);

    Ref<CosmeticItemsPanelController> cosmeticItemPanels;
    Ref<UserAvatarDisplay> avatar;
    Ref<TileStampImage> patternShowcaseImage;
    Ref<JButton> helpButton;
    int itemsChangedSinceActivating = 0;
};
