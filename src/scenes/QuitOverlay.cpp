/*
 * Fills a confirmation overlay with its text and actions, shows and hides it, and logs its
 * appearance and the player's answer. Initialize comes before ShowOverlay, since it sets the
 * location that the log entries carry.
 */
#include "scenes/QuitOverlay.h"

#include "engine/frame/Time.h"
#include "services/analytics/reports/LobbyReports.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/dialogs/ModalContentAnimator.h"

template <> struct Describe<QuitOverlay> {
    static constexpr std::string_view name = "QuitOverlay";
    static constexpr FieldList fields{Member<&QuitOverlay::closeButtons>, Member<&QuitOverlay::okButton>,
                                      Member<&QuitOverlay::contentDescription>, Member<&QuitOverlay::animator>};
};
template struct Registered<QuitOverlay>;

void QuitOverlay::Initialize(std::string const& contentTranslationKey, std::string location, Callback confirmAction) {
    contentDescription->SetText(TranslationStore::GetText(contentTranslationKey));
    callLocation = std::move(location);
    for (Ref<JButton> const& button : closeButtons) button->SetAction([this] { HideOverlay(); });
    // Confirming neither hides the overlay nor resets isShowing; what happens next is up to the
    // callback.
    okButton->SetAction([this, confirmAction = std::move(confirmAction)] {
        QuizoraLogger::QuitModalConfirm(callLocation);
        SafeInvoke(confirmAction);
    });
}

void QuitOverlay::ShowOverlay() {
    QuizoraLogger::QuitModalAppear(callLocation);
    isShowing = true;
    Owner().SetActive(true);
    if (Time::Scale() > 0) return animator->Show({});
    animator->Owner().Get<Animator>()->Play("PopIn", 1); // under an ad, no animation would get any further
}

void QuitOverlay::HideOverlay() {
    // Logs a cancel whoever calls it, so hiding the overlay from other code counts as the player's
    // refusal.
    QuizoraLogger::QuitModalCancel(callLocation);
    isShowing = false;
    Owner().SetActive(false);
}
