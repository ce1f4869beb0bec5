/*
 * Registers the themed dialog under its own name with no fields of its own, so its behaviour is
 * entirely that of CollectionEventInfoModal.
 */
#include "events/themedrooms/screens/ThemedEventInfoModal.h"

#include "events/collection/screens/SpecialRewardList.h"
#include "ui/ScreenKit.h"

template <> struct Describe<ThemedEventInfoModal> {
    using Base = CollectionEventInfoModal;
    static constexpr std::string_view name = "ThemedEventInfoModal";
    static constexpr FieldList<> fields{};
};
template struct Registered<ThemedEventInfoModal>;
