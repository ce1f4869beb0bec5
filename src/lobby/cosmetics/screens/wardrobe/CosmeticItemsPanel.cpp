/*
 * Builds the shelves of one wardrobe slot and keeps their cards up to date. Initialize fixes the
 * slot, adds the card for wearing nothing and then makes a card for each row, at once or lazily
 * depending on an A/B test. The cards that are kept stand in menuItemlist, which serves lookups,
 * selection marks and the count of shelves. Showing a panel sets isShowed, and
 * DisableNotifications uses that flag up to mark the slot's items as seen. The controller creates
 * the panels and finds them by slot.
 */
#include "lobby/cosmetics/screens/wardrobe/CosmeticItemsPanel.h"

#include "data/settings/ABTests.h"
#include "lobby/cosmetics/EquippedItems.h"
#include "lobby/cosmetics/screens/wardrobe/CosmeticMenuItem.h"
#include "lobby/screens/navigation/NavigationBar.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

template <> struct Describe<CosmeticItemsPanel> {
    using Base = NavigationPanel;
    static constexpr std::string_view name = "CosmeticItemsPanel";
    static constexpr FieldList fields{Field{"cards", &CosmeticItemsPanel::menuItemInstantiator},
                                      Field{"shelves", &CosmeticItemsPanel::backgroundInstantiator}};
};
template struct Registered<CosmeticItemsPanel>;

template <> struct Describe<CosmeticItemsPanelController> {
    using Base = NavigationPanels;
    static constexpr std::string_view name = "CosmeticItemsPanelController";
    static constexpr FieldList<> fields{};
};
template struct Registered<CosmeticItemsPanelController>;

namespace {
constexpr int CardsOnAShelf = 3;
constexpr int FewestShelves = 3;
constexpr int CardsAtOnce = 10;
constexpr int ShelvesAtOnce = 5;

// Decides for cards and shelves alike.
bool FillsLazily() { return ABTests::IsActive(ABTests::LOAD_OPTIMIZATIONS); }
}

// Only "Frame" and "Accessory" are told apart; a panel with another name counts as Stamp. The
// result is never None.
CosmeticItemsPanel::Slots CosmeticItemsPanel::GetSlotType() const {
    return PanelName() == "Frame" ? Slots::Frame : PanelName() == "Accessory" ? Slots::Hat : Slots::Stamp;
}

std::string CosmeticItemsPanel::Equipped() const { return Model::EquippedItems::GetEquippedItemRef(itemType); }

// The slot is set first, because Equipped reads it for each card. The card for nothing goes
// through AddCard, since it has no icon and would fail the readiness check that the rows must
// pass.
void CosmeticItemsPanel::Initialize(std::vector<EquippableItemStore::Row> const& items, Slots slot) {
    itemType = slot;
    AddCard(std::make_shared<Model::EquippableItem>(Model::EquippableItem{.Slot = slot}));
    // In a lazy fill the shelves are counted only when the cards are done, and not if the panel is
    // gone by then.
    if (FillsLazily())
        return menuItemInstantiator->InstantiateAndInitManyLazy<CosmeticMenuItem>(
            items, [this](auto& card, auto const& item, int) { InitializeMenuItemWithData(card, item); }, CardsAtOnce,
            1, nullptr, nullptr, WhileAlive(*this, [this] { UpdateBackgroundPlatforms(); }));

    for (auto const& item : items)
        InitializeMenuItemWithData(*menuItemInstantiator->InstantiateOneOfMany<CosmeticMenuItem>(), item);
    UpdateBackgroundPlatforms();
}

void CosmeticItemsPanel::AddCard(EquippableItemStore::Row const& item) {
    menuItemlist.emplace_back(menuItemInstantiator->InstantiateOneOfMany<CosmeticMenuItem>())
        ->Initialize(item, Equipped());
}

// An item that was granted during a lazy fill has its card already.
void CosmeticItemsPanel::InitializeMenuItemWithData(CosmeticMenuItem& card, EquippableItemStore::Row const& item) {
    // The icon is made in here, so readiness can be asked only afterwards. A card without an icon
    // is destroyed and takes no place in the list.
    card.Initialize(item, Equipped());
    if (card.IsItemReady() && !GetMenuItem(item->Reference))
        menuItemlist.emplace_back(card);
    else
        menuItemInstantiator->DestroyObject(card.Owner());
}

// Rounds up to whole shelves: 10 cards give (10 + 2) / 3 = 4, while 4 cards would need 2 and still
// get the minimum of 3. Shelves are added but not taken away.
void CosmeticItemsPanel::UpdateBackgroundPlatforms() {
    int const needed =
        std::max(FewestShelves, (static_cast<int>(menuItemlist.size()) + CardsOnAShelf - 1) / CardsOnAShelf);
    if (needed <= platforms) return;
    // The new total is stored before the shelves are made, so a second call during a lazy fill
    // doesn't order them again. Going from 3 to 4 makes 1.
    int const missing = needed - std::exchange(platforms, needed);
    if (FillsLazily())
        backgroundInstantiator->InstantiateManyLazy(missing, ShelvesAtOnce, 1);
    else
        backgroundInstantiator->InstantiateMany(missing);
}

void CosmeticItemsPanel::AddNewItem(EquippableItemStore::Row const& item) {
    // An item shown so far as locked or for sale turns into an owned one on the card it has.
    if (auto* const card = GetMenuItem(item->Reference)) return card->Refresh(Equipped());
    AddCard(item);
    UpdateBackgroundPlatforms();
}

void CosmeticItemsPanel::UpdateSelectedStates() {
    for (auto const& card : menuItemlist) card->ToggleSelectedState(Equipped());
}

// Null when no card has the reference. An empty reference finds the card for wearing nothing.
CosmeticMenuItem* CosmeticItemsPanel::GetMenuItem(std::string_view reference) const {
    for (auto const& card : menuItemlist)
        if (card->ItemReference() == reference) return card.Get();
    return nullptr;
}

NotificationStatus CosmeticItemsPanel::Notification() const {
    // Before Initialize the panel has no slot yet, and so reports nothing new.
    return NotificationStatus(itemType == Slots::None ? 0 : Model::EquippedItems::GetNewItemCountForSlot(itemType));
}

void CosmeticItemsPanel::OnShow(bool playAnimation) {
    NavigationPanel::OnShow(playAnimation);
    // A panel can be told to show while something above it is inactive; then the player hasn't
    // seen it.
    isShowed = Owner().ActiveInHierarchy();
}

void CosmeticItemsPanel::DisableNotifications() {
    // Clearing the flag here means that a panel counts as seen once for each showing, and one that
    // was not opened keeps its new items.
    if (!std::exchange(isShowed, false)) return;
    for (auto const& card : menuItemlist) card->DisableNewState();
    Model::EquippedItems::RecordNewItemSeen(itemType);
}

void CosmeticItemsPanelController::Initialize() {
    // The panels must exist before one can be selected.
    CreatePanels();
    SelectPanel(InitialPanelIndex());
}

// Null for a slot without a panel, which includes None, so callers have to check.
CosmeticItemsPanel* CosmeticItemsPanelController::GetPanelByItemType(CosmeticItemsPanel::Slots slot) const {
    for (auto* const panel : Panels())
        if (panel->GetSlotType() == slot) return panel;
    return nullptr;
}
