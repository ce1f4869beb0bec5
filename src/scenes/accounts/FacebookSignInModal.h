// Offers to connect the game to Facebook, and leaves once that is done.
#pragma once
#include "core/flow/EventKey.h"
#include "ui/dialogs/GenericModal.h"

struct FacebookSignInModalData {
    // May stay empty; it is called through SafeInvoke, and only after a validated sign-in, not
    // when the player closes the modal.
    Callback OnSignIn{};
};

class FacebookSignInModal : public GenericModal {
public:
    using Data = FacebookSignInModalData;

    void Initialize(Data const& data);
    // Stays visible beneath another modal, so its listener isn't taken away by being covered.
    bool HideWhenOtherModalShowsOnTop() const override { return false; }

protected:
    void BeforeShow() override;
    void BeforeHide() override;

private:
    friend struct Describe<FacebookSignInModal>;

    Ref<JButton> signInButton;
    Callback onSignIn;
};

namespace EventKeys {
inline constexpr EventKey<FacebookSignInModalData> ShowFacebookSignInModal{"ShowFacebookSignInModal"};
}
