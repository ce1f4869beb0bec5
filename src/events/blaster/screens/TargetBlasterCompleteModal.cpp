/*
 * Shows the closing dialog of the ladder, with a text chosen by what the event does after its
 * final tier. Initialize sets the close action, the text and the sound in one go.
 */
#include "events/blaster/screens/TargetBlasterCompleteModal.h"

#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<TargetBlasterCompleteModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "TargetBlasterCompleteModal";
    static constexpr FieldList fields{Member<&TargetBlasterCompleteModal::mainText>};
};
template struct Registered<TargetBlasterCompleteModal>;

static std::string TextFor(TargetBlasterHelper::FinalTierCompleteBehaviour behaviour) {
    using enum TargetBlasterHelper::FinalTierCompleteBehaviour;
    switch (behaviour) {
    case None: return "";
    case ResetProgress: return TranslationStore::GetText("target_blaster.event_complete.description.event_reset");
    case MaintainTopPosition:
        return TranslationStore::GetText("target_blaster.event_complete.description.event_maintain_top_tier");
    case EndEvent: return TranslationStore::GetText("target_blaster.event_complete.description.event_end");
    }
    // Reached only by a value outside the enumerators, as each case above returns.
    return "";
}

void TargetBlasterCompleteModal::Initialize(Data const& data) {
    // onClose is copied into the action, which runs after Initialize has returned and must not
    // lean on the reference to data.
    SetCloseAndBackButtonAction([this, onClose = data.OnClose] { Dismiss(onClose); });
    mainText->SetText(TextFor(data.FinalTierCompleteBehaviour));
    SoundManager::PlaySound("legendary");
}
