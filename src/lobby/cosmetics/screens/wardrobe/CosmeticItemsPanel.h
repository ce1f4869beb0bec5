// The shelves of one slot in the wardrobe, and the tabs that switch between the three of them.
#pragma once
#include "lobby/experts/records/EquippableItem.h"
#include "lobby/screens/navigation/NavigationPanelController.h"

class CosmeticMenuItem;
namespace Utilities {
class MultiPrefabInstantiator;
}

class CosmeticItemsPanel : public NavigationPanel {
public:
    using Slots = Model::EquippableItem::Slots;

    // By the panel's name.
    Slots GetSlotType() const;
    void Initialize(std::vector<EquippableItemStore::Row> const& items, Slots slot);
    void AddNewItem(EquippableItemStore::Row const& item);
    void UpdateSelectedStates();
    CosmeticMenuItem* GetMenuItem(std::string_view reference) const;

    NotificationStatus Notification() const override;
    void OnShow(bool playAnimation) override;
    // Once the player has looked at it, nothing on it is new any more.
    void DisableNotifications();

private:
    friend struct Describe<CosmeticItemsPanel>;

    std::string Equipped() const;
    void AddCard(EquippableItemStore::Row const& item);
    void InitializeMenuItemWithData(CosmeticMenuItem& card, EquippableItemStore::Row const& item);
    void UpdateBackgroundPlatforms();

    Ref<Utilities::MultiPrefabInstantiator> menuItemInstantiator;
    Ref<Utilities::MultiPrefabInstantiator> backgroundInstantiator;

    Slots itemType = Slots::None;
    std::vector<Ref<CosmeticMenuItem>> menuItemlist; // "nothing" comes first
    int platforms = 0;                               // with those that are still being made
    bool isShowed = false;
};

class CosmeticItemsPanelController : public NavigationPanelController<CosmeticItemsPanel> {
public:
    void Initialize();
    // None for no slot.
    CosmeticItemsPanel* GetPanelByItemType(CosmeticItemsPanel::Slots slot) const;
    void SelectItemsPanel(int index) { SelectPanel(index); }
};
