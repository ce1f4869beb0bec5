/*
 * Registers the modal under its name and has the close button and the back button do the same
 * thing, which is to dismiss it.
 */
#include "events/puzzles/screens/SetLTOInfoModal.h"

#include "ui/ScreenKit.h"

template <> struct Describe<SetLTOInfoModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "SetLTOInfoModal";
    static constexpr FieldList<> fields{};
};
template struct Registered<SetLTOInfoModal>;

void SetLTOInfoModal::Initialize() {
    SetCloseAndBackButtonAction([this] { Dismiss(); });
}
