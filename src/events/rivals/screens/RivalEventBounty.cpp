/*
 * Shows one bounty as a card with two looks, plain and chosen. A tap selects the card and
 * announces it on the bus, where the other cards hear it and fall back to plain; the confirm
 * button then announces the choice, and the event panel reads Bounty from the card.
 */
#include "events/rivals/screens/RivalEventBounty.h"

#include "core/flow/keys/LiveEventKeys.h"
#include "events/rivals/screens/RivalAmounts.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<View::RivalEventBounty> {
    using Self = View::RivalEventBounty;
    static constexpr std::string_view name = "RivalEventBounty";
    static constexpr FieldList fields{
        Member<&Self::costDisplay>,       Member<&Self::rewardDisplay>, Member<&Self::fullsizeSelectButton>,
        Member<&Self::confirmButton>,     Member<&Self::rivalryTitle>,  Member<&Self::selectedBackground>,
        Member<&Self::defaultBackground>,
    };
};
template struct Registered<View::RivalEventBounty>;

namespace View {

void RivalEventBounty::Initialize(RivalEventHelper::GeneratedBounty const& bounty) {
    Bounty = bounty;
    RivalAmounts::Show(*costDisplay, bounty.Cost);
    RivalAmounts::Show(*rewardDisplay, bounty.Reward);
    RivalAmounts::Show(*confirmButton->ItemAmountLabel(), bounty.Cost);
    // With the matches that the opponent is going to play.
    rivalryTitle->SetText(
        TranslationStore::Format("rivals_event.bounty_title", {bounty.BountyLevel, bounty.TargetGames}));
    // Gives a card that is initialized again its plain look, whatever was chosen before.
    Select(false);
    fullsizeSelectButton->SetAction([this] {
        Select(true);
        EventManager::Trigger(EventKeys::RivalBountySelected, Ref(this));
    });
    // The event goes out first, then the card returns to plain, so it isn't still chosen when the
    // selection is seen again.
    confirmButton->SetAction([this] {
        EventManager::Trigger(EventKeys::RivalBountyConfirmed, Ref(this));
        Select(false);
    });
    Listen(EventKeys::RivalBountySelected, [this](Ref<RivalEventBounty> const& selected) {
        // The sender hears its own event too and must stay selected.
        if (selected.Get() != this) Select(false);
    });
}

// The confirm button carries the cost itself, so the separate cost display gives way to it.
void RivalEventBounty::Select(bool on) {
    selectedBackground->SetActive(on);
    defaultBackground->SetActive(!on);
    confirmButton->SetActive(on);
    costDisplay->SetActive(!on);
    fullsizeSelectButton->SetActive(!on);
}

}
