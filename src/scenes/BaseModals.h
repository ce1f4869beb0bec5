// The dialogs of a scene. Each is made from its template when it is first asked for, below this object, and serves
// every later request too:
//
//     modals.Show<LevelUpModal>(data); // its Initialize(data), then Open
#pragma once
#include "ui/dialogs/ConfirmationModalData.h"
#include "ui/dialogs/GenericModal.h"

#include <map>

class ModalView;

class ICommonModalOwner {
public:
    virtual void ShowConfirmationModal(ConfirmationModalData const& data) = 0;

protected:
    ~ICommonModalOwner() = default;
};

class BaseModals : public Component, public ICommonModalOwner {
public:
    // Data behind a pointer reaches an `Initialize` that takes a reference. A dialog without a row or a template is
    // reported and counts as closed at once, so that the flow which waits for it goes on.
    template <class Modal, class... Data> Modal* Show(Data const&... data);
    void ShowConfirmationModal(ConfirmationModalData const& data) override;
    // A second message dialog, above everything else.
    void ShowQuitModal(ConfirmationModalData const& data);

    // The scene's one dialog of that class, to initialize and open by hand; none when it is absent.
    template <class Modal> Modal* Get() { return static_cast<Modal*>(Shared(typeid(Modal))); }
    // The same without making it: none until it has been asked for.
    template <class Modal> Modal* Find() const { return static_cast<Modal*>(Existing(typeid(Modal))); }
    // One more of that class, also from another template of its folder.
    template <class Modal> Modal* InstantiateModal(std::string const& templateName = {}) {
        return static_cast<Modal*>(Make(typeid(Modal), templateName));
    }
    void Open(GenericModal& modal);

    int NumberOfModalsOnStack() const;
    GenericModal* TopModal() const;
    void CloseAll();
    // True when a dialog took the key.
    bool CloseModalViaBackButton();
    // For a page that covers everything, the mini store: the open dialog waits out of sight, new ones open above it.
    // When the page then shows something else, the one above it closes.
    void MakeWayForPage();
    void ReturnFromPage();
    // The back key while the page shows. False when no dialog stands above it.
    bool CloseModalAbovePage();

    void HideTopModalIfOfAMatchingType(std::vector<std::string> const& types);
    void UnHideTopModalIfOfAMatchingType(std::vector<std::string> const& types);

private:
    template <class Data> static void RunCloseAction(Data const& data);
    ModalView& Stack() const;
    GenericModal* Existing(std::type_info const& type) const;
    GenericModal* Shared(std::type_info const& type);
    GenericModal* Make(std::type_info const& type, std::string const& templateName);

    std::map<std::string_view, Ref<GenericModal>> modalsByClass;
    Ref<GenericModal> quitModal;
    std::optional<int> sortingOrderBeforePage;
};

template <> struct Describe<BaseModals> {
    static constexpr std::string_view name = "BaseModals";
    static constexpr FieldList<> fields{};
};

template <class Modal, class... Data> Modal* BaseModals::Show(Data const&... data) {
    Modal* const modal = Get<Modal>();
    if (!modal) {
        (RunCloseAction(data), ...);
        return nullptr;
    }
    modal->FinishClosing();
    if constexpr (requires { modal->Initialize(data...); })
        modal->Initialize(data...);
    else if constexpr (sizeof...(Data) > 0)
        modal->Initialize(*data...);
    Open(*modal);
    return modal;
}

template <class Data> void BaseModals::RunCloseAction(Data const& data) {
    auto const run = [](auto const& action) {
        if constexpr (std::is_convertible_v<decltype(action), Callback>) SafeInvoke(Callback(action));
    };
    if constexpr (requires { data.OnClose; })
        run(data.OnClose);
    else if constexpr (requires { data->OnClose; })
        run(data->OnClose);
    else if constexpr (requires { data.OnComplete; })
        run(data.OnComplete);
    else if constexpr (requires { data.OnCancel; })
        run(data.OnCancel);
    else
        run(data);
}
