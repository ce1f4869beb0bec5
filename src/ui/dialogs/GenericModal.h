// The base of every dialog. A dialog takes what it shows in `Initialize`, is opened on the scene's stack, may hide
// while another one is on top of it, and leaves by `Dismiss`:
//
//     void HelloModal::Initialize(Data const& data) {
//         SetCloseAndBackButtonAction([this, onClose = data.OnClose] { Dismiss(onClose); });
//     }
//
// Its Describe says `using Base = GenericModal;`, and it has a row in app/dialogs/DialogTable.cpp.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "engine/frame/Waiting.h"
#include "engine/values/Describe.h"
#include "ui/buttons/JButton.h"
#include "ui/dialogs/ModalContentAnimator.h"

#include <vector>

enum class ModalDismissability { Dismissable, NotDismissable };

class GenericModal : public EventListeningBehaviour {
public:
    enum class ModalDisplayState { Inactive, Shown, Hidden };

    // What the close buttons and the back key do. Without it the back key passes the dialog by.
    void SetCloseAndBackButtonAction(Callback action);

    // Leaves the stack, unless it is not dismissable just now; the callback runs once it has animated out.
    void Dismiss(Callback onDismissed = {});
    void ClearDismissCallback() { onDismissedCallback = {}; }

    // Out of sight and back, while it stays on the stack.
    void Hide();
    void UnHide();

    ModalDisplayState DisplayState() const { return modalDisplayState; }
    virtual ModalDismissability Dismissability() const { return dismissability; }
    virtual void SetDismissability(ModalDismissability to) { dismissability = to; }
    virtual bool HideWhenOtherModalShowsOnTop() const { return true; }
    // True when the dialog took the key.
    virtual bool HandleBackButton();

    // The template's, else the first one in the dialog, else one that fades the whole dialog.
    ModalContentAnimator& Animator();

    // Once, by whoever makes the dialog: how it asks to leave the stack.
    void InitializeWrapper(std::function<bool(GenericModal&)> dismiss);
    // A dialog that is asked for while it animates out first ends its last use, so that no callback is lost.
    void FinishClosing();

protected:
    virtual void OnCreate() {}
    // These four also run when it hides below another dialog and comes back.
    virtual void BeforeShow() {}
    virtual void OnShowComplete() {}
    virtual void BeforeHide() {}
    virtual void OnHideComplete() {}

    // For a dialog that serves many: a later request is shown at once, and the earlier one counts as closed without an
    // answer. Its action then runs when the later one is closed, before whatever that one brings. `Initialize` says
    // what is owed, and `Answer` dismisses the dialog.
    void Owe(Callback ifUnanswered);
    void Answer(Callback action);

    // For what a dialog does by itself before it leaves. Unlike other waits this one goes on while another dialog
    // covers it; without a button it would stay for ever.
    void AfterAWhile(float seconds, Callback action);

    std::vector<Ref<JButton>> closeButtons;

private:
    friend struct Describe<GenericModal>;
    friend class ModalView;

    void OnShow();
    // True when it began to hide.
    bool OnHide();
    void OnDismiss();

    void AnimateOut();
    void EndHiding();
    void EndDismissal();
    void BlockTaps(bool on);

    Ref<ModalContentAnimator> animator;
    Ref<SceneObject> tapBlocker;
    ModalDisplayState modalDisplayState = ModalDisplayState::Inactive;
    ModalDismissability dismissability = ModalDismissability::Dismissable;
    bool open = false;
    bool closing = false; // off the stack, and still animating out
    std::function<bool(GenericModal&)> dismissAction;
    Callback onDismissedCallback;
    Callback closeAndBackButtonAction;
    Callback owedNow;
    Callback owedToEarlier;
    WaitHandle whileWaiting;
};

template <> struct Describe<GenericModal> {
    static constexpr std::string_view name = "GenericModal";
    static constexpr FieldList fields{Member<&GenericModal::animator, Optional>, Member<&GenericModal::closeButtons>};
};
