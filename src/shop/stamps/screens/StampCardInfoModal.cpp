/*
 * Registers the modal under its name, without fields of its own, and lets the close and back
 * buttons dismiss it.
 */
#include "shop/stamps/screens/StampCardInfoModal.h"

#include "ui/ScreenKit.h"

template <> struct Describe<StampCardInfoModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "StampCardInfoModal";
    static constexpr FieldList<> fields{};
};
template struct Registered<StampCardInfoModal>;

void StampCardInfoModal::Initialize() {
    SetCloseAndBackButtonAction([this] { Dismiss(); });
}
