/*
 * Shows the path of rewards of a dice event and the dialog that explains it. Initialize rolls
 * waiting dice and sets up the info button and background, while OnShown fills the rewards from
 * the latest record. OnHidden tears that section down again.
 */
#include "events/dice/screens/DiceEventPanel.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "events/IEvent.h"
#include "events/dice/PlayerDiceEvent.h"
#include "events/dice/screens/DiceRewardsSection.h"
#include "ui/ScreenKit.h"

template <> struct Describe<DiceEventPanel> {
    using Self = DiceEventPanel;
    static constexpr std::string_view name = "DiceEventPanel";
    static constexpr FieldList fields{Member<&Self::eventPanelBackground>, Member<&Self::diceRewardsSection>};
};
template struct Registered<DiceEventPanel>;

template <> struct Describe<DiceEventInfoModal> {
    using Base = GenericModal;
    using Self = DiceEventInfoModal;
    static constexpr std::string_view name = "DiceEventInfoModal";
    static constexpr FieldList fields{Member<&Self::title>, Member<&Self::actionButton>};
};
template struct Registered<DiceEventInfoModal>;

void DiceEventPanel::Initialize(std::shared_ptr<IEvent> const& evnt, EventView&, JButton& infoButton, bool,
                                Callback onIntroComplete) {
    // Dice that came in elsewhere are rolled here. Nothing waits for the dialog: onIntroComplete
    // is called at the end either way.
    DiceConsumer::ConsumeDiceAndShowRollModal(*Quizora::User, {});
    EventManager::Trigger(EventKeys::EventViewInfoSectionUpdateActionButton); // the end of the path needs no more dice
    infoButton.SetActive(true);
    // The captured pointer keeps the event alive for as long as the button holds this action.
    infoButton.SetAction([evnt] { EventManager::Trigger(EventKeys::ShowDiceEventInfoModal, {.Title = evnt->Name()}); });
    eventPanelBackground->SetSprite(evnt->GetAsset<Sprite>("EventPanelBackground"));
    SafeInvoke(onIntroComplete);
}

void DiceEventPanel::OnShown() {
    // Asks for the last record and not for a running event, so the path stays visible once the
    // event is over.
    auto const player = PlayerDiceEventStore::LastRecorded();
    diceRewardsSection->Owner().SetActive(player.has_value());
    if (player)
        diceRewardsSection->Initialize(player->AssociatedDiceEvent, player->RewardClaimProgress, true,
                                       DiceRewardsSection::PrizeShowcaseTypes::FinalPrize);
}

void DiceEventPanel::OnHidden() { diceRewardsSection->TearDown(); }

void DiceEventInfoModal::Initialize(Data const& data) {
    title->SetText(data.Title);
    SetCloseAndBackButtonAction([this] { Dismiss(); });
    // Closing just dismisses the dialog, while this button also hands over the way to the store.
    actionButton->SetAction([this] { Dismiss(EventManager::Action(EventKeys::GoToPanel, "Store")); });
}
