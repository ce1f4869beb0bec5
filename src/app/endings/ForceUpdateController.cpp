#include "core/flow/keys/AccountKeys.h"
#include "core/web/BrowserPage.h"
#include "lobby/rating/AppStore.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

// This version of the game is too old. The only way on is its page in the store.
class ForceUpdateController : public EventListeningBehaviour {
public:
    void Start() override {
        Listen(EventKeys::OpenAppStore, [] { OpenBrowserPage(AppStore::ForceUpdateUrl()); });
        updateButton->SetAction([] { EventManager::Trigger(EventKeys::OpenAppStore); });
    }

private:
    friend struct Describe<ForceUpdateController>;
    Ref<JButton> updateButton;
};

template <> struct Describe<ForceUpdateController> {
    static constexpr std::string_view name = "ForceUpdateController";
    static constexpr FieldList fields{Member<&ForceUpdateController::updateButton>};
};
template struct Registered<ForceUpdateController>;
