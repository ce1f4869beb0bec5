#include "ui/dialogs/ModalView.h"

#include "ui/dialogs/GenericModal.h"

#include <cxxabi.h>

void ModalView::Open(GenericModal& modal) {
    // A dialog that is opened again still owes the one it hid its return.
    bool hidPrevious = false;
    if (auto const entry = EntryOf(modal); entry != modals.end()) {
        bool const hidBefore = entry->HidPreviousModal;
        auto const above = modals.erase(entry);
        if (above == modals.end())
            hidPrevious = hidBefore;
        else
            above->HidPreviousModal = hidBefore;
    }
    // One that is hidden for another reason may be free to return by the time this one leaves.
    if (GenericModal* const top = TopModal(); top && top->HideWhenOtherModalShowsOnTop())
        hidPrevious |= top->OnHide() || TopIsOneOf(ModalHider::HiddenNow());
    modals.push_back({modal, hidPrevious});
    modal.OnShow();
}

GenericModal* ModalView::TopModal() const { return modals.empty() ? nullptr : modals.back().Modal.Get(); }

bool ModalView::DismissByUserRequest(GenericModal& modal) {
    return modal.Dismissability() == ModalDismissability::Dismissable && ForceClose(modal);
}

bool ModalView::ForceClose(GenericModal& modal) {
    auto const entry = EntryOf(modal);
    if (entry == modals.end()) return false;
    bool const hidPrevious = entry->HidPreviousModal;
    auto const above = modals.erase(entry);
    // One that leaves from the middle hands its debt to the one above it.
    bool const wasOnTop = above == modals.end();
    if (!wasOnTop) above->HidPreviousModal |= hidPrevious;
    modal.OnDismiss();
    GenericModal* const top = TopModal();
    if (!wasOnTop || !top) return true;
    if (TopIsOneOf(ModalHider::HiddenNow()))
        top->OnHide();
    else if (hidPrevious && top->HideWhenOtherModalShowsOnTop())
        top->OnShow();
    return true;
}

void ModalView::ForceDismissAll() {
    while (!modals.empty()) {
        Ref<GenericModal> const top = modals.back().Modal;
        modals.pop_back();
        if (top) top->OnDismiss();
    }
}

void ModalView::HideTopModalIfOfAMatchingType(ModalTypes const& types) {
    if (TopIsOneOf(types)) TopModal()->OnHide();
}

// A box may open while the small shop covers both it and the dialog: then the dialog still waits for the box.
void ModalView::UnhideTopModalIfOfAMatchingType(ModalTypes const& types) {
    if (TopIsOneOf(types) && !TopIsOneOf(ModalHider::HiddenNow())) TopModal()->OnShow();
}

std::vector<ModalView::ModalInfoData>::iterator ModalView::EntryOf(GenericModal const& modal) {
    return std::ranges::find_if(modals, [&](ModalInfoData const& entry) { return entry.Modal == &modal; });
}

// The class a dialog derives from stands first among its bases.
static std::type_info const* FirstBaseOf(std::type_info const& type) {
    if (auto const* single = dynamic_cast<abi::__si_class_type_info const*>(&type)) return single->__base_type;
    if (auto const* several = dynamic_cast<abi::__vmi_class_type_info const*>(&type))
        return several->__base_info[0].__base_type;
    return nullptr;
}

bool ModalView::TopIsOneOf(ModalTypes const& types) const {
    GenericModal const* const top = TopModal();
    for (std::type_info const* type = top ? &typeid(*top) : nullptr; type; type = FirstBaseOf(*type))
        if (std::ranges::count(types, ModalTypeName(*type))) return true;
    return false;
}
