/*
 * Sets up a dialog without fields of its own, whose close and back buttons share one action that
 * hands onClose to Dismiss.
 */
#include "lobby/experts/screens/tab/ExpertInfoModal.h"

#include "ui/ScreenKit.h"

template <> struct Describe<ExpertInfoModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "ExpertInfoModal";
    static constexpr FieldList<> fields{};
};
template struct Registered<ExpertInfoModal>;

void ExpertInfoModal::Initialize(Callback onClose) {
    SetCloseAndBackButtonAction([this, onClose = std::move(onClose)] { Dismiss(onClose); });
}
