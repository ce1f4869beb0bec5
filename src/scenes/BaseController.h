// The base of the controllers of splash, lobby, game and results. It starts the application, answers the back key, and
// shows the dialogs and full-screen views that any feature may ask for on the bus.
//
// It finds what it needs in its own tree of the scene: one BaseModals, and whichever of the shared views (box opening,
// reward reveal) the scene has. A request for one that is not there ends at once. The other views it makes on demand.
#pragma once
#include "app/records/TransitionScene.h"
#include "core/flow/ActionQueue.h"
#include "engine/objects/SceneObject.h"
#include "scenes/BaseModals.h"

struct AccountConflictData;
struct BoxOpenViewData;
struct PiggyBankOpenViewData;
struct CosmeticItemReceivedData;
struct ExpertUnlockAnimationData;
struct OfferTriggerData;
class BoxOpenView;
class GrantedRewards;
struct ShowPostRewardAnimationsData;
struct StorePurchaseSuccessData;
class PurchaseFlow;
class QuitOverlay;
namespace Model {
struct GiftBoxCell;
struct PlayerExpert;
}
namespace Utilities::RatingPrompt {
struct RatingPromptTrigger;
}
namespace View {
struct ObtainRewardsViewData;
struct StampCardProgressionViewData;
}

class BaseController : public EventListeningBehaviour {
public:
    using RatingTrigger = std::shared_ptr<Utilities::RatingPrompt::RatingPromptTrigger>;

    // Whoever overrides these calls them first. A later `Listen` for the same event replaces the base's,
    // except for those that open a dialog of the table.
    void Awake() override;
    void Start() override;
    void Update() override;

    // Where the player is, for analytics.
    virtual std::string Name() const = 0;

    void TransitionToScene(std::string const& scene, TransitionScene transition);

    // Dialogs and overlays.
    BaseModals& Modals() const;
    void ShowConfirmationModal(ConfirmationModalData const& data) { Modals().ShowConfirmationModal(data); }
    // For callbacks that come at a bad moment. Of several in one frame the last is shown.
    void ShowConfirmationModalNextFrame(ConfirmationModalData data) { confirmationDataToShow = std::move(data); }
    void ShowFullscreenOverlay();
    void HideFullscreenOverlay();
    bool FullScreenOverlayIsActive() const;

    // Pages outside the game.
    void ShowPrivacyPolicy();
    void ShowTermsOfService();
    void ShowAdPartners();
    void ShowGachaOdds();

    // Full-screen views, and what follows rewards.
    // One opening after the other: the next one begins when all that followed the last one is over.
    virtual void ShowBoxOpenView(BoxOpenViewData const& data);
    void ShowExpertUnlockView(ExpertUnlockAnimationData const& data);
    void ShowExpertUpgradeView(std::shared_ptr<Model::PlayerExpert> const& expert, Callback onClose);
    void ShowLegendaryExpertUpgradeView(std::string const& expertReference, Callback onClose);
    void ShowObtainRewardsView(View::ObtainRewardsViewData const& data);
    void ShowPiggyBankOpenView(PiggyBankOpenViewData const& data);
    void ShowStampCardProgressionView(View::StampCardProgressionViewData const& data);
    void ShowAnyPurchaseBonusModalForSpecialShopEvent(StorePurchaseSuccessData const& success);
    void ShowPostRewardAnimations(ShowPostRewardAnimationsData const& data);
    void ShowRatingPromptModal(RatingTrigger const& trigger, Callback onClose);

    // Lets the offers begin that wait where the player has come to, and shows the new ones. Their dialog opens on its
    // own once a visit, and never before the player has played.
    void TriggerLTO(OfferTriggerData const& place, bool showCurrentlyActiveIfNoneNew, Callback callback);

protected:
    // The two halves of it, for a scene that has other things to show between them.
    void StartLTOs(OfferTriggerData const& place) const;
    void ShowNewLTOs(OfferTriggerData const& place, bool showCurrentlyActiveIfNoneNew, Callback callback);

    // The back key: true when something took it; otherwise `QuitAction` runs.
    virtual bool HandleBackButtonPressed();
    bool CloseModalViaBackButton() { return Modals().CloseModalViaBackButton(); }
    virtual void QuitAction();
    void ToggleQuitOverlay(std::string const& textKey, std::string const& location, Callback confirm);
    bool AsksWhetherToQuit() const;

    virtual void OnLevelUp(int level);
    virtual void ActiveEventsChanged();
    virtual CosmeticItemReceivedData GetCosmeticItemRecievedModalData(GrantedRewards const& granted);
    virtual void RatingPromptQualifiedAction(RatingTrigger const& trigger) { ShowRatingPromptModal(trigger, {}); }

    // Boxes, also between two of them, and whatever else shows what the player got.
    bool RewardsAreOnShow() const;
    bool BoxesAreOpening() const { return boxOpenings.InProgress(); }
    // The small shop covers all that is open, be it a dialog or a box.
    void MakeWayForMiniStore();

    // For the start of scenes that grant purchases; the second also starts the store.
    void RegisterIapFlowCallbacks();
    void LoadPurchases();
    // For the start of scenes in which the player earns things, and of those that show the slots for gift boxes.
    void InitializePlayerItemProducerLifecycle();
    void ListenToGiftBoxCells();

    // The scene's view of that class, active or not; none when it has none.
    template <class SharedView> SharedView* FindView() const { return Owner().Root().GetBelow<SharedView>(true); }

private:
    using GiftBoxSlot = std::shared_ptr<Model::GiftBoxCell>;

    void InitializeSingletons();
    void ListenForDialogs();
    void ListenForPages();
    void ListenForRewards();
    void ListenForOffers();
    void ListenForGiftBoxes();
    void ShowAccountConflictModal(AccountConflictData data);
    void OnGiftBoxCellPreview(GiftBoxSlot const& cell);
    void OnGiftBoxQuickComplete(GiftBoxSlot const& cell, int price);
    void OnGiftBoxCollect(GiftBoxSlot const& cell);
    void OpenBoxes(BoxOpenView& boxes, BoxOpenViewData const& data, Callback onEnd);
    void OnBackKey();
    bool GoOnWithReveal();
    bool MiniStoreIsOpen() const;
    SceneObject& InstantiateOverlay(std::string_view templateName);

    mutable Ref<BaseModals> baseModals;
    Ref<SceneObject> fullScreenOverlay;
    Ref<QuitOverlay> quitOverlay;
    Ref<PurchaseFlow> purchaseFlow;
    std::optional<ConfirmationModalData> confirmationDataToShow;
    ActionQueue boxOpenings{*this};
    std::string lastCollectedGiftBoxStageReference;
};
