/*
 * Adds the streak's ladder and a suggestion line to the general second-chance dialog. Initialize
 * stores the event's name and prepares the ladder before handing over to the base class, which
 * takes the title and info from the overrides here. When the dialog is shown, the ladder plays the
 * loss of the current tier to make the stake visible.
 */
#include "events/streaks/screens/GiftBoxStreakTryAgainLifelineModal.h"

#include "events/LiveDynamicEvent.h"
#include "events/streaks/screens/GiftBoxStreakEventLadderController.h"
#include "match/screens/dialogs/TryAgainModalPowerupDisplay.h"
#include "ui/ScreenKit.h"

template <> struct Describe<GiftBoxStreakTryAgainLifelineModal> {
    using Self = GiftBoxStreakTryAgainLifelineModal;
    using Base = TryAgainLifelineModal;
    static constexpr std::string_view name = "GiftBoxStreakTryAgainLifelineModal";
    static constexpr FieldList fields{Member<&Self::suggestionText>, Member<&Self::ladderController>};
};
template struct Registered<GiftBoxStreakTryAgainLifelineModal>;

void GiftBoxStreakTryAgainLifelineModal::Initialize(GiftboxStreakEventLadder const& ladder, int currentTierIndex,
                                                    Data const& data) {
    auto const event = ladder.DynamicEvent();
    // Stored before the base Initialize runs, so that TitleString has the name ready whenever the
    // base asks for it. Without an event the title is empty.
    eventName = event ? event->Name() : "";
    ladderController->Initialize(ladder, currentTierIndex, {.TiersVisibleOnEachSide = 1});
    TryAgainLifelineModal::Initialize(data);
}

std::string GiftBoxStreakTryAgainLifelineModal::TitleString() const { return eventName; }

std::string GiftBoxStreakTryAgainLifelineModal::InfoString() const {
    return TranslationStore::GetText("giftbox_streak_event.extra_life.description");
}

std::string GiftBoxStreakTryAgainLifelineModal::SuggestionString() const {
    // The jump decides first: without it the extra-life text is used, whatever ExtraLifeEnabled
    // says. With it, the extra life selects between the combined text and the one for the jump
    // alone.
    if (!ModalData.JumpQuestionEnabled) return TranslationStore::GetText("giftbox_streak_event.extra_life.suggestion");
    return TranslationStore::GetText(ModalData.ExtraLifeEnabled
                                         ? "giftbox_streak_event.jump_question_and_extra_life.suggestion"
                                         : "giftbox_streak_event.jump_question.suggestion");
}

void GiftBoxStreakTryAgainLifelineModal::UpdateModalText() {
    TryAgainLifelineModal::UpdateModalText();
    // The suggestion is a text of this class, so it is set here in addition to those the base
    // updates.
    suggestionText->SetText(SuggestionString());
}

void GiftBoxStreakTryAgainLifelineModal::OnShowComplete() {
    ladderController->PlayCurrentTierLoss();
    TryAgainLifelineModal::OnShowComplete();
}
