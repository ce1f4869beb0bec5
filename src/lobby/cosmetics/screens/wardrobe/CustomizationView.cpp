/*
 * Ties the wardrobe together: the panels of cards, the stamp showcase, the badges and the logging
 * of visits. Cards don't report to this view directly; it listens for ItemEquipped and then
 * updates the showcase and the panel of that slot. Each visit runs from OnShow, which resets the
 * count of changes, to OnHide, which marks the opened panels as seen and logs that count.
 */
#include "lobby/cosmetics/screens/wardrobe/CustomizationView.h"

#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "lobby/cosmetics/EquippedItems.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "lobby/cosmetics/screens/wardrobe/CosmeticItemsPanel.h"
#include "lobby/cosmetics/screens/wardrobe/CustomizationInfoModal.h"
#include "services/analytics/reports/LobbyReports.h"
#include "shop/store/OfferTriggerData.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/graphics/TileStampImage.h"

template <> struct Describe<CustomizationView> {
    using Base = LobbyNavigationPanel;
    using Self = CustomizationView;
    static constexpr std::string_view name = "CustomizationView";
    static constexpr FieldList fields{Field{"panels", &Self::cosmeticItemPanels}, Member<&Self::avatar>,
                                      Field{"showcase", &Self::patternShowcaseImage}, Member<&Self::helpButton>};
};
template struct Registered<CustomizationView>;

void CustomizationView::InitializeCustomization() {
    // Creates the panels that InitializePanels fills. The badges come after that, as a panel
    // without its slot reports nothing new.
    cosmeticItemPanels->Initialize();
    helpButton->SetAction([] { EventManager::Trigger(EventKeys::ShowCustomizationInfoModal); });
    avatar->InitializeForLocalUser();
    InitializePanels();
    UpdateNotifications();
    // Only the starting state; later stamps arrive through the listener below.
    patternShowcaseImage->ApplyProperties(Model::EquippedItems::GetEquippedItemRef(CosmeticItemsPanel::Slots::Stamp));
    Listen(EventKeys::ItemEquipped, [this](auto const& item) { EquipItem(*item); });
}

void CustomizationView::InitializePanels() {
    for (auto* const panel : cosmeticItemPanels->Panels())
        panel->Initialize(EquippableItemStore::AllForSlot(panel->GetSlotType()), panel->GetSlotType());
}

void CustomizationView::UpdatePanelForNewItem(std::string const& itemReference) {
    auto const item = EquippableItemStore::Get(itemReference);
    // An unknown reference or a slot without a panel adds no card, but the badges are still
    // brought up to date.
    if (auto* const panel = item ? cosmeticItemPanels->GetPanelByItemType(item->Slot) : nullptr)
        panel->AddNewItem(item);
    UpdateNotifications();
}

void CustomizationView::UpdateNotifications() {
    cosmeticItemPanels->UpdateAllNotifications();
    LobbyNavigationPanel::UpdateNotifications();
}

void CustomizationView::EquipItem(Model::EquippableItem const& item) {
    // Counts events, not different items: putting a hat on, off and on again makes 3.
    ++itemsChangedSinceActivating;
    if (item.Slot == CosmeticItemsPanel::Slots::Stamp) patternShowcaseImage->ApplyProperties(item.Reference);
    // Only this slot's panel can have a check mark that moved.
    if (auto* const panel = cosmeticItemPanels->GetPanelByItemType(item.Slot)) panel->UpdateSelectedStates();
}

NotificationStatus CustomizationView::Notification() const {
    return NotificationStatus(Model::EquippedItems::GetNewItemCount());
}

// The base goes first, because the panel notes whether it is active in the hierarchy at that
// moment. OnHide used up its flag, so it has to be shown anew.
void CustomizationView::OnShow(bool openedFromNavigationBar) {
    LobbyNavigationPanel::OnShow(openedFromNavigationBar);
    // The slot that was open last time is seen again.
    cosmeticItemPanels->ActivePanel()->OnShow(false);
    // Opening it in another way neither logs an appearance nor triggers an offer.
    if (openedFromNavigationBar) {
        QuizoraLogger::CustomizeMenuAppear("tab");
        EventManager::Trigger(EventKeys::LTOTrigger, {Model::OfferGroup::Trigger::EnterCustomizeTab});
    }
    itemsChangedSinceActivating = 0;
}

void CustomizationView::OnHide(bool playAnimation, Callback onComplete) {
    // Must precede the update of the badges, which would otherwise still count the items just
    // seen.
    for (auto* const panel : cosmeticItemPanels->Panels()) panel->DisableNotifications();
    UpdateNotifications();
    QuizoraLogger::CustomizeMenuDismiss(itemsChangedSinceActivating);
    LobbyNavigationPanel::OnHide(playAnimation, std::move(onComplete));
}
