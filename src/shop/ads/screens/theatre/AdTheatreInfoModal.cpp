/*
 * Registers the modal on top of its generic base, without fields of its own; close and back both
 * dismiss it.
 */
#include "shop/ads/screens/theatre/AdTheatreInfoModal.h"

#include "ui/ScreenKit.h"

template <> struct Describe<AdTheatreInfoModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "AdTheatreInfoModal";
    static constexpr FieldList<> fields{};
};
template struct Registered<AdTheatreInfoModal>;

void AdTheatreInfoModal::Initialize() {
    SetCloseAndBackButtonAction([this] { Dismiss(); });
}
