/*
 * Sets up the info button on a special shop event's page and the dialog it opens. The button hands
 * the dialog its data through EventManager, including an action that leads to the store. The
 * dialog finds the event itself, in the player's last record, and takes the range of percentages
 * from that event's bonus.
 */
#include "events/specialshop/screens/SpecialShopEventPanel.h"

#include "core/flow/keys/LobbyKeys.h"
#include "events/LiveDynamicEvent.h"
#include "events/specialshop/PlayerSpecialShopEvent.h"
#include "ui/ScreenKit.h"

template <> struct Describe<View::SpecialShopEventPanel> {
    static constexpr std::string_view name = "SpecialShopEventPanel";
    static constexpr FieldList<> fields{};
};
template struct Registered<View::SpecialShopEventPanel>;

template <> struct Describe<SpecialShopEventInfoModal> {
    using Base = GenericModal;
    using Self = SpecialShopEventInfoModal;
    static constexpr std::string_view name = "SpecialShopEventInfoModal";
    static constexpr FieldList fields{Member<&Self::iconText>, Member<&Self::descriptionWithBonuses>,
                                      Member<&Self::goButton>, Member<&Self::icons>};
};
template struct Registered<SpecialShopEventInfoModal>;

// Who has no bonus in this event finds no info button.
void View::SpecialShopEventPanel::Initialize(std::shared_ptr<IEvent> const&, EventView&, JButton& infoButton, bool,
                                             Callback) {
    infoButton.SetActive(PlayerSpecialShopEventStore::Running().has_value());
    // From this page the shop is still a step away, so the go button is asked for.
    infoButton.SetAction(
        EventManager::Action(EventKeys::ShowSpecialShopEventInfoModal,
                             SpecialShopEventInfoModalData{true, EventManager::Action(EventKeys::GoToPanel, "Store")}));
}

void SpecialShopEventInfoModal::Initialize(Data const& data) {
    SetCloseAndBackButtonAction([this] { Dismiss(); });
    goButton->SetActive(data.ShowGoButton);
    // The action is passed to Dismiss, not called here, so leaving for the store is tied to the
    // closing of the dialog.
    goButton->SetAction([this, go = data.GoButtonAction] { Dismiss(go); });

    auto const player = PlayerSpecialShopEventStore::LastRecorded();
    // The buttons are wired before this point, so the dialog can be closed even without a record.
    if (!player) return;
    for (auto const& icon : icons) icon->SetSprite(player->DynamicEvent()->Icon());
    // The range is worked out once and put into both texts, so they cannot differ.
    auto const withRange = [range = player->Bonus()->PercentRangeOfAll()](char const* key) {
        return TranslationStore::Format(key, {range.first, range.second});
    };
    iconText->SetText(withRange("special_shop_event.info_modal.percentage"));
    descriptionWithBonuses->SetText(withRange("special_shop_event.info_modal.section_one"));
}
