/*
 * Fills a dialog about the extra box slot: reports that it appeared, gives each icon the same box
 * and stage, and sets one action for the close and back buttons. That action reports the click,
 * then dismisses the dialog with the caller's OnClose.
 */
#include "events/battlepass/screens/dialogs/BattlePassExtraBoxSlotPerkModal.h"

#include "events/battlepass/BattlePassReports.h"
#include "events/giftboxes/screens/Box.h"
#include "ui/ScreenKit.h"

template <> struct Describe<BattlePassExtraBoxSlotPerkModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "BattlePassExtraBoxSlotPerkModal";
    static constexpr FieldList fields{Member<&BattlePassExtraBoxSlotPerkModal::boxIcons>};
};
template struct Registered<BattlePassExtraBoxSlotPerkModal>;

void BattlePassExtraBoxSlotPerkModal::Initialize(BattlePassExtraBoxSlotPerkModalData const& data) {
    QuizoraLogger::BattlePassBoxLimitModalAppear(data.PlayerBattlePass);
    for (auto const& icon : boxIcons) icon->Initialize(data.BoxReference, data.StageReference);
    // Captures a copy of the data, since the action runs after Initialize has returned.
    SetCloseAndBackButtonAction([this, data] {
        QuizoraLogger::BattlePassBoxLimitModalButtonClick(data.PlayerBattlePass);
        Dismiss(data.OnClose);
    });
}
