/*
 * Starts the application's singletons, answers requests from the bus with dialogs, overlays and
 * web pages, and decides what the back key does. `Awake` sets up the singletons; `Start` registers
 * the listeners and creates the purchase flow, so `RegisterIapFlowCallbacks` and `LoadPurchases`
 * may only be called after it. The back key is offered to one candidate after another, from the
 * quit question through overlays, open lists and reveals to the shop and dialogs, and when none
 * takes it, `QuitAction` runs. The overlays are made on first use and kept.
 */
#include "scenes/BaseController.h"

#include "app/Quizora.h"
#include "core/flow/keys/AccountKeys.h"
#include "core/flow/keys/DialogKeys.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "core/scheduling/TimeoutHelper.h"
#include "core/web/BrowserPage.h"
#include "data/settings/SettingsStore.h"
#include "engine/controls/Dropdown.h"
#include "engine/input/Input.h"
#include "events/giftboxes/screens/opening/BoxOpenView.h"
#include "events/piggybank/screens/PiggyBankOpenView.h"
#include "lobby/experts/screens/arrival/ExpertUpgradeView.h"
#include "lobby/support/SupportPlatformHelper.h"
#include "lobby/tutorial/FTUEManager.h"
#include "lobby/tutorial/screens/FTUEModal.h"
#include "player/accounts/AccountLinkConflictResolver.h"
#include "rewards/screens/reveal/ObtainRewardsView.h"
#include "scenes/DialogTable.h"
#include "scenes/PurchaseFlow.h"
#include "scenes/QuitOverlay.h"
#include "scenes/SaveWarning.h"
#include "scenes/accounts/AccountConflictModal.h"
#include "services/language/LanguageService.h"
#include "services/language/LocaleManager.h"
#include "shop/purchases/QzoIapService.h"
#include "shop/stamps/screens/StampCardProgressionView.h"
#include "shop/store/FirstPurchaseBonusEligibilityManager.h"
#include "shop/store/screens/MiniStoreController.h"
#include "ui/ScreenKit.h"
#include "ui/SystemSheet.h"

void BaseController::Awake() {
    EventListeningBehaviour::Awake();
    InitializeSingletons();
}

void BaseController::InitializeSingletons() {
    Quizora::Initialize();
    TimeoutHelper::Initialize();
}

void BaseController::Start() {
    ListenForDialogs();
    ListenForPages();
    ListenForRewards();
    ListenForOffers();
    ListenForGiftBoxes();
    Input::BackKey().Add(*this, [this] { OnBackKey(); });
    purchaseFlow = Owner().GetOrAdd<PurchaseFlow>();
    purchaseFlow->Initialize(*this);
    FirstPurchaseBonusEligibilityManager::Instance().UpdateABTestStatus();
}

void BaseController::RegisterIapFlowCallbacks() { purchaseFlow->RegisterIapFlowCallbacks(); }

void BaseController::LoadPurchases() {
    // The callbacks are in place before the store loads, so that whatever loading reports finds
    // somebody to take it.
    RegisterIapFlowCallbacks();
    QzoIapService::Instance().Load();
}

void BaseController::Update() {
    // The field is emptied before the dialog is shown. A request made while it opens is therefore
    // kept for the next frame and not wiped out.
    if (auto const data = std::exchange(confirmationDataToShow, std::nullopt)) ShowConfirmationModal(*data);
    SaveWarning::ShowIfOwed(Modals());
}

void BaseController::TransitionToScene(std::string const& scene, TransitionScene transition) {
    Quizora::Instance().TransitionToScene(scene, transition);
}

// Dialogs and overlays.

BaseModals& BaseController::Modals() const {
    // Looked up on first use and remembered. The scene must have one, since the callers get a
    // reference.
    if (!baseModals) baseModals = FindView<BaseModals>();
    return *baseModals;
}

void BaseController::ListenForDialogs() {
    // A scene that listens to a dialog's event, too, would replace an action of this object.
    auto& dialogs = Owner().Add<EventListeningBehaviour>();
    for (DialogTable::Row const& row : DialogTable::Rows())
        if (row.Listen) row.Listen(dialogs, Modals());
    Listen(EventKeys::ShowAccountConflictModal, [this](auto const& data) { ShowAccountConflictModal(*data); });
    Listen(EventKeys::ShowFullscreenOverlay, [this] { ShowFullscreenOverlay(); });
    Listen(EventKeys::HideFullscreenOverlay, [this] { HideFullscreenOverlay(); });
    Listen(EventKeys::HideTopModalIfOfAMatchingType,
           [this](auto const& types) { Modals().HideTopModalIfOfAMatchingType(types); });
    Listen(EventKeys::UnHideTopModalIfOfAMatchingType,
           [this](auto const& types) { Modals().UnHideTopModalIfOfAMatchingType(types); });
    Listen(EventKeys::ShowFTUE, [this](auto const& step) { FTUEModal::ShowFTUEModal(Modals(), step); });
}

// The overlay of the sign-in that waits for the choice would lie above the dialog.
void BaseController::ShowAccountConflictModal(AccountConflictData data) {
    if (FullScreenOverlayIsActive()) {
        HideFullscreenOverlay();
        data.OnChosen = [this, onChosen = data.OnChosen](std::string const& userId) {
            // The overlay comes back before the choice is passed on. The other way round, an
            // `onChosen` that hides it at once would see it put up again afterwards.
            ShowFullscreenOverlay();
            onChosen(userId);
        };
    }
    // If the dialog can't be shown, nobody will ever choose, so the one who waits is told through
    // `OnError`.
    if (!Modals().Show<View::AccountConflictModal>(data)) SafeInvoke(data.OnError);
}

SceneObject& BaseController::InstantiateOverlay(std::string_view templateName) {
    return Template::Get(templateName)->Instantiate(&Modals().Owner());
}

void BaseController::ShowFullscreenOverlay() {
    if (!fullScreenOverlay) fullScreenOverlay = InstantiateOverlay("app/FullScreenOverlay");
    fullScreenOverlay->SetActive(true);
}

void BaseController::HideFullscreenOverlay() {
    if (fullScreenOverlay) fullScreenOverlay->SetActive(false);
}

bool BaseController::FullScreenOverlayIsActive() const { return fullScreenOverlay && fullScreenOverlay->ActiveSelf(); }

// The back key.

// Whoever waits for an answer can't turn back: what he leaves would be paid and granted all the same.
void BaseController::OnBackKey() {
    if (!Input::Enabled()) return;
    // The question whether to leave lies above everything, so it is the one that the key takes away, and alone: it
    // stays until all others have heard the key.
    if (AsksWhetherToQuit()) return void(Waiting::AtFrameEnd(*this, 1, [this] { quitOverlay->HideOverlay(); }));
    // Either of these swallows the key, so nothing beneath them reacts.
    if (SystemSheet::AnyIsShowing() || FullScreenOverlayIsActive()) return;
    // Closing an open list uses up the key. The stamp card view is not told about it: the key is
    // simply dropped while the scene has that view, active or not.
    if (Dropdown::CloseOpenList() || FindView<View::StampCardProgressionView>()) return;
    if (auto* const expert = Modals().Owner().GetBelow<ExpertUpgradeView>()) return expert->OnViewClick();
    if (!GoOnWithReveal() && !HandleBackButtonPressed()) QuitAction();
}

// To what is being revealed the key is a tap: nobody is asked whether to leave, and nothing stays unseen. What lies
// above it comes first.
bool BaseController::GoOnWithReveal() {
    // It returns true so that handing over the key and reporting it as taken fit into one
    // expression.
    auto const goOn = [](auto& view) {
        view.OnBackKey();
        return true;
    };
    auto* const tutorial = Modals().Find<FTUEModal>();
    // An active tutorial dialog goes before every reveal, even the rewards. False passes the key
    // on to `HandleBackButtonPressed`.
    if (tutorial && tutorial->Owner().ActiveSelf()) return false;
    // Asked before the check for dialogs below, so the rewards get the key even while a dialog is
    // shown.
    if (auto* const rewards = FindView<View::ObtainRewardsView>(); rewards && rewards->HasScreen())
        return goOn(*rewards);

    auto* const dialog = Modals().TopModal();
    // Only a dialog in the state `Shown` holds back the box and the piggy bank; one in another
    // state leaves the key to them.
    if (dialog && dialog->DisplayState() == GenericModal::ModalDisplayState::Shown) return false;
    auto* const box = FindView<BoxOpenView>();
    bool const boxIsOpen = box && box->IsActive();
    // An open shop goes before the piggy bank in any case, and before a box unless that box is
    // open and stands above the shop.
    if (MiniStoreIsOpen() && !(boxIsOpen && box->StandsAboveShop())) return false;
    if (boxIsOpen) return goOn(*box);
    auto* const piggyBank = FindView<PiggyBankOpenView>();
    return piggyBank && piggyBank->IsActive() && goOn(*piggyBank);
}

bool BaseController::MiniStoreIsOpen() const {
    auto* const miniStore = FindView<MiniStoreController>();
    return miniStore && miniStore->Showing();
}

void BaseController::MakeWayForMiniStore() {
    // `GoOnWithReveal` reads this flag: once it is cleared, the back key goes to the shop and no
    // longer to an open box.
    if (auto* const box = FindView<BoxOpenView>()) box->StandAboveShop(false);
    Modals().MakeWayForPage();
}

bool BaseController::HandleBackButtonPressed() {
    if (!MiniStoreIsOpen()) return CloseModalViaBackButton();
    // A dialog above the shop is closed first, and only without one is the shop asked to leave.
    // Either way the key counts as taken, so the quit question doesn't come up over an open shop.
    if (!Modals().CloseModalAbovePage()) EventManager::Trigger(EventKeys::LeaveMiniStore);
    return true;
}

void BaseController::QuitAction() {
    ToggleQuitOverlay("quit_modal.body", Name(),
                      [this] { TransitionToScene(SceneNames::QuitGame, TransitionScene::Loader); });
}

bool BaseController::AsksWhetherToQuit() const { return quitOverlay && quitOverlay->IsShowing(); }

void BaseController::ToggleQuitOverlay(std::string const& textKey, std::string const& location, Callback confirm) {
    if (!quitOverlay) quitOverlay = InstantiateOverlay("app/QuitOverlay").Get<QuitOverlay>();
    // A second call while the question is showing takes it away, and the text and callback of that
    // call are dropped.
    if (quitOverlay->IsShowing()) return quitOverlay->HideOverlay();
    quitOverlay->Initialize(textKey, location, [confirm = std::move(confirm)] {
        // The player may leave in the middle of a lesson.
        FTUEManager::ClearCallbacks();
        if (FTUEManager::IsActive()) FTUEManager::Abort();
        // This comes last because it may leave the scene, as it does for `QuitAction`, and the
        // lesson has to be ended by then.
        confirm();
    });
    quitOverlay->ShowOverlay();
}

// Pages outside the game. The browser opens nothing but http and https.

void BaseController::ListenForPages() {
    Listen(EventKeys::ShowTermsOfService, [this] { ShowTermsOfService(); });
    Listen(EventKeys::ShowPrivacyPolicy, [this] { ShowPrivacyPolicy(); });
    Listen(EventKeys::ShowAdPartners, [this] { ShowAdPartners(); });
    Listen(EventKeys::ShowGachaOdds, [this] { ShowGachaOdds(); });
    Listen(EventKeys::ShowSupportFAQ, Utilities::SupportPlatformHelper::OpenFAQ);
}

static void OpenLegalPage(std::string_view id, std::string_view complaint) {
    std::string const address = Services::Language::LanguageService::GetRegionSpecificValueForCurrentRegion(id);
    // The log entry names the region that lacks an address: for a region key "XY" the privacy page
    // gives "PP for Region XY is empty string".
    if (address.empty())
        Com::Tarv::Utilities::Log::Exception("RegionSettings", Format(complaint, {LocaleManager::RegionKey()}));
    OpenBrowserPage(address);
}

void BaseController::ShowPrivacyPolicy() { OpenLegalPage("privacy_policy_url", "PP for Region {0} is empty string"); }

void BaseController::ShowTermsOfService() {
    OpenLegalPage("terms_of_service_url", "TOS for Region {0} is empty string");
}

void BaseController::ShowAdPartners() {
    // A missing setting becomes an empty address, which is neither http nor https, so no page
    // opens.
    OpenBrowserPage(SettingsStore::GetString(Model::Settings::AD_PARTNER_URL).value_or(""));
}

void BaseController::ShowGachaOdds() {
    // This address is chosen by language, while those of the legal pages go by region.
    OpenBrowserPage(Services::Language::LanguageService::GetLangSpecificValueForCurrentLang("gacha_odds_url"));
}
