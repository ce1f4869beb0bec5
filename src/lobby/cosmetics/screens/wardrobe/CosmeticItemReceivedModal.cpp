/*
 * Fills a dialog for freshly received cosmetics, in one of two forms: a summary for several items,
 * or a look at a single one. Initialize picks the form by the number of references, and the chosen
 * method also sets the two logging strings. Those strings must be set before the appearance is
 * logged, and they are used again when a button closes the dialog. Either way out goes through
 * DismissWithLog.
 */
#include "lobby/cosmetics/screens/wardrobe/CosmeticItemReceivedModal.h"

#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "lobby/experts/records/EquippableItem.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "services/analytics/reports/LobbyReports.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/PrefabInstantiator.h"

template <> struct Describe<CosmeticItemReceivedModal> {
    using Base = GenericModal;
    using Self = CosmeticItemReceivedModal;
    static constexpr std::string_view name = "CosmeticItemReceivedModal";
    // A string spelled out in a Field stays as it is when its member is renamed.
    static constexpr FieldList fields{
        Member<&Self::avatar>,
        Field{"stamp", &Self::stampInstantiator},
        Field{"several", &Self::customizationImage},
        Member<&Self::okButton>,
        Field{"title", &Self::titleText},
        Field{"info", &Self::infoText},
        Field{"question", &Self::questionText},
    };
};
template struct Registered<CosmeticItemReceivedModal>;

// An empty list throws at at(0), and the store's row is dereferenced unchecked, so a single
// reference must be known to the store.
void CosmeticItemReceivedModal::Initialize(Data const& data, Callback onClose) {
    bool const several = data.ItemReferences.size() > 1;
    // Must come before ShowOne, which may put a new stamp icon into this same instantiator.
    stampInstantiator->DestroyObject();
    customizationImage->SetActive(several);
    several ? ShowSeveral() : ShowOne(*EquippableItemStore::Get(data.ItemReferences.at(0)));

    // The equip action is copied into the button, because data is only a reference and the tap
    // comes later. It runs before the dialog is dismissed.
    okButton->SetAction([this, several, onClose, equip = data.EquipAction] {
        SafeInvoke(equip);
        DismissWithLog(several ? "go" : "equip", onClose);
    });
    SetCloseAndBackButtonAction([this, onClose] { DismissWithLog("dismiss", onClose); });
    QuizoraLogger::CosmeticItemReceivedModalAppear(loggingItemReference, loggingItemSlot);
}

// No item is looked up here, so "multiple" stands in the log for both the reference and the slot.
void CosmeticItemReceivedModal::ShowSeveral() {
    loggingItemReference = loggingItemSlot = "multiple";
    avatar->Owner().SetActive(false);
    titleText->SetText(TranslationStore::GetText("cosmeticitem_receive_modal.title_multiple"));
    infoText->SetText(TranslationStore::GetText("cosmeticitem_receive_modal.infotext_multiple"));
    questionText->SetText(TranslationStore::GetText("cosmeticitem_receive_modal.questiontext_multiple"));
}

void CosmeticItemReceivedModal::ShowOne(Model::EquippableItem const& item) {
    using enum Model::EquippableItem::Slots;
    loggingItemReference = item.Reference;
    // Also the end of the translation key for the item's type below, so a new slot needs a text
    // under "cosmeticitem_type.".
    loggingItemSlot = item.SlotReference();
    titleText->SetText(TranslationStore::Format("cosmeticitem_receive_modal.title_single",
                                                {TranslationStore::GetText("cosmeticitem_type." + loggingItemSlot)}));
    infoText->SetText(TranslationStore::Format(
        "cosmeticitem_receive_modal.infotext_single",
        {TranslationStore::GetText(item.Item()->NameRawReference + COSMETIC_ITEM_FULL_NAME_LANG_POST_FIX)}));
    questionText->SetText(TranslationStore::GetText("cosmeticitem_receive_modal.questiontext_single"));

    // A stamp is shown as an icon of its own; the avatar serves for the other slots.
    avatar->Owner().SetActive(item.Slot != Stamp);
    if (item.Slot == Stamp) {
        ItemIconHelper::Instance().SetIcon(*stampInstantiator, ItemIconDescriptor(item.Reference));
        return;
    }
    // It shows this one thing, whatever the player wears or puts on meanwhile.
    avatar->InitializeForLocalUser();
    avatar->RemoveListenersForAllEvents();
    // A hat's reference goes in as the first argument and a frame's as the second, with an empty
    // string for the other.
    avatar->UpdateEquippedItems(item.Slot == Hat ? item.Reference : "", item.Slot == Frame ? item.Reference : "");
}

void CosmeticItemReceivedModal::DismissWithLog(std::string const& loggingAction, Callback onComplete) {
    QuizoraLogger::CosmeticItemReceivedModalDismiss(loggingItemReference, loggingItemSlot, loggingAction);
    Dismiss(std::move(onComplete));
}
