/*
 * Starts a Facebook sign-in from its button and waits for the outcome on the event bus, listening
 * from BeforeShow to BeforeHide. Once Facebook is fully validated, it calls the callback and
 * dismisses itself.
 */
#include "scenes/accounts/FacebookSignInModal.h"

#include "core/flow/keys/AccountKeys.h"
#include "services/analytics/QuizoraLogger.h"
#include "services/authentication/QzoAuthService.h"
#include "services/authentication/StandAloneAuthHelper.h"
#include "ui/ScreenKit.h"

template <> struct Describe<FacebookSignInModal> {
    using Base = GenericModal;
    static constexpr std::string_view name = "FacebookSignInModal";
    static constexpr FieldList fields{Member<&FacebookSignInModal::signInButton>};
};
template struct Registered<FacebookSignInModal>;

void FacebookSignInModal::Initialize(Data const& data) {
    onSignIn = data.OnSignIn;
    SetCloseAndBackButtonAction([this] { Dismiss(); });
    signInButton->SetAction([] { StandAloneAuthHelper::SignIn(AuthProvidersHolder::Facebook()); });
}

void FacebookSignInModal::BeforeShow() {
    QuizoraLogger::UIEvent("fb_benefits_modal_appear");
    Listen(EventKeys::AuthUpdate, [this] {
        // AuthUpdate alone does not prove a finished Facebook sign-in, so other updates leave the
        // modal open.
        if (!QzoAuthService::Instance().IsFullyAuthValidated(AuthProvidersHolder::Facebook())) return;
        SafeInvoke(onSignIn);
        Dismiss();
    });
}

// Pairs with BeforeShow; without it, showing the modal again would add a second listener.
void FacebookSignInModal::BeforeHide() { RemoveListenerForEvent(EventKeys::AuthUpdate); }
