/*
 * Makes a scene's dialogs on demand, keeps one per class for reuse, and leaves stacking, hiding
 * and dismissing to the ModalView on the same object. A request goes through Shared, which makes
 * the dialog if needed, and ends in Open. The quit dialog lives outside that map. While a page
 * covers the scene, sortingOrderBeforePage holds the old sorting order and also marks that the
 * page is there, so MakeWayForPage and ReturnFromPage belong together.
 */
#include "scenes/BaseModals.h"

#include "engine/layout/Canvas.h"
#include "lobby/tutorial/screens/FTUEModal.h"
#include "scenes/DialogTable.h"
#include "ui/ScreenKit.h"
#include "ui/dialogs/ConfirmationModal.h"
#include "ui/dialogs/ModalView.h"

template struct Registered<BaseModals>;

static constexpr int quitModalSortingOrder = 100;

void BaseModals::ShowConfirmationModal(ConfirmationModalData const& data) { Show<ConfirmationModal>(data); }

void BaseModals::ShowQuitModal(ConfirmationModalData const& data) {
    // Made apart from the shared ConfirmationModal, so a question already open keeps its own
    // content when this one appears.
    if (!quitModal) {
        quitModal = InstantiateModal<ConfirmationModal>();
        quitModal->Owner().SetName("QuitModal");
        // Its own canvas puts it at 100, well above the 18 that MakeWayForPage asks for.
        Canvas& lifted = quitModal->Owner().GetOrAdd<Canvas>();
        lifted.SetOverrideSorting(true);
        lifted.SetSortingOrder(quitModalSortingOrder);
    }
    quitModal->FinishClosing();
    static_cast<ConfirmationModal&>(*quitModal).Initialize(data);
    Open(*quitModal);
}

void BaseModals::Open(GenericModal& modal) {
    modal.FinishClosing();
    // A dismiss callback from the last showing must not fire for this one. Callers who want one
    // have to set it after Open.
    modal.ClearDismissCallback();
    Stack().Open(modal);
}

int BaseModals::NumberOfModalsOnStack() const { return Stack().NumberOfModalsOnStack(); }

GenericModal* BaseModals::TopModal() const { return Stack().TopModal(); }

void BaseModals::CloseAll() { Stack().ForceDismissAll(); }

bool BaseModals::CloseModalViaBackButton() {
    // The tutorial dialog gets the key first, unless the quit dialog is up. A top dialog that is
    // hidden doesn't take it.
    bool const quitting = quitModal && quitModal->Owner().ActiveSelf();
    if (FTUEModal* const tutorial = Find<FTUEModal>(); tutorial && tutorial->Owner().ActiveSelf() && !quitting)
        return tutorial->ProgressByBackButton();
    bool const inSight = TopModal() && TopModal()->DisplayState() != GenericModal::ModalDisplayState::Hidden;
    return inSight && TopModal()->HandleBackButton();
}

void BaseModals::MakeWayForPage() {
    constexpr int abovePage = 18; // and still below the reveal, which takes all taps
    // A second call keeps the order saved by the first; saving again would store the raised one.
    if (sortingOrderBeforePage) return void(CloseModalAbovePage());
    Canvas& canvas = Owner().GetOrAdd<Canvas>();
    sortingOrderBeforePage = canvas.SortingOrder();
    canvas.SetOverrideSorting(true);
    // An order of 5 becomes 18, while 30 stays 30.
    canvas.SetSortingOrder(std::max(canvas.SortingOrder(), abovePage));
    HideTopModalIfOfAMatchingType({"GenericModal"});
}

bool BaseModals::CloseModalAbovePage() {
    if (!TopModal() || TopModal()->DisplayState() != GenericModal::ModalDisplayState::Shown) return false;
    CloseModalViaBackButton();
    return true;
}

void BaseModals::ReturnFromPage() {
    if (!sortingOrderBeforePage) return;
    // Restores the order and clears the mark in one step, so a repeated call does nothing.
    Owner().GetOrAdd<Canvas>().SetSortingOrder(*std::exchange(sortingOrderBeforePage, std::nullopt));
    if (TopModal() && TopModal()->DisplayState() == GenericModal::ModalDisplayState::Hidden)
        UnHideTopModalIfOfAMatchingType({"GenericModal"});
}

void BaseModals::HideTopModalIfOfAMatchingType(ModalTypes const& types) {
    Stack().HideTopModalIfOfAMatchingType(types);
}

void BaseModals::UnHideTopModalIfOfAMatchingType(ModalTypes const& types) {
    Stack().UnhideTopModalIfOfAMatchingType(types);
}

ModalView& BaseModals::Stack() const { return Owner().GetOrAdd<ModalView>(); }

GenericModal* BaseModals::Existing(std::type_info const& type) const {
    auto const found = modalsByClass.find(type.name());
    return found == modalsByClass.end() ? nullptr : found->second.Get();
}

GenericModal* BaseModals::Shared(std::type_info const& type) {
    // If Make fails, the entry stays empty and the next request tries again.
    if (!Existing(type)) modalsByClass[type.name()] = Make(type, {});
    return Existing(type);
}

static std::shared_ptr<Template const> TemplateOfDialog(std::type_info const& type, std::string const& name) {
    for (DialogTable::Row const& row : DialogTable::Rows())
        if (*row.Class == type) return Template::Get(std::string(row.Folder) + "/" + name);
    return nullptr;
}

GenericModal* BaseModals::Make(std::type_info const& type, std::string const& templateName) {
    std::string const name = templateName.empty() ? ModalTypeName(type) : templateName;
    auto const layout = TemplateOfDialog(type, name);
    if (!layout) {
        Com::Tarv::Utilities::Log::Exception("BaseModals",
                                             "The dialog " + name + " has no row in the dialog table, or no template");
        return nullptr;
    }
    GenericModal& modal = Instantiate<GenericModal>(*layout, Owner());
    // Kept inactive until it is opened.
    modal.Owner().SetActive(false);
    modal.InitializeWrapper(
        [stack = Ref(Stack())](GenericModal& leaving) { return stack->DismissByUserRequest(leaving); });
    return &modal;
}
