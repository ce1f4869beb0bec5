// What every scene does with rewards: the views that show them, and what follows.
#include "scenes/BaseController.h"

#include "core/flow/keys/AccountKeys.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/flow/keys/ShopKeys.h"
#include "data/local/SessionData.h"
#include "data/settings/ABTests.h"
#include "events/calendar/DailyCalendarHelper.h"
#include "events/piggybank/screens/PiggyBankOpenView.h"
#include "events/specialshop/screens/PurchaseBonusModal.h"
#include "events/streaks/gembash/GemBashEvents.h"
#include "lobby/cosmetics/screens/wardrobe/CosmeticItemReceivedModal.h"
#include "lobby/experts/ExpertUnlockAnimationData.h"
#include "lobby/experts/ShowUnlockedLegendaryExperts.h"
#include "lobby/experts/screens/arrival/ExpertUpgradeView.h"
#include "lobby/goals/PlayerAchievementHelper.h"
#include "lobby/rating/screens/RatingPromptModal.h"
#include "match/bets/HardCurrencyBetLogic.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/reveal/ObtainRewardsView.h"
#include "services/analytics/reports/ProgressReports.h"
#include "services/attribution/InstallAttribution.h"
#include "shop/producers/PlayerItemProducerLifecycle.h"
#include "shop/stamps/screens/StampCardProgressionView.h"
#include "shop/vip/VIPTargetedMessagingHelper.h"
#include "ui/ScreenKit.h"
#include "ui/dialogs/ModalHider.h"

// Views that stand in the scene are initialized before the events that play them are listened to.
// A scene without such a view still listens, and the Show methods then close the request at once.
void BaseController::ListenForRewards() {
    if (auto* view = FindView<View::ObtainRewardsView>()) view->Initialize();
    Listen(EventKeys::LevelUp, [this](int level) { OnLevelUp(level); });
    Listen(EventKeys::ShowExpertUnlockAnimation, [this](auto const& data) { ShowExpertUnlockView(data); });
    Listen(EventKeys::RatingPromptQualified, [this](auto const& trigger) { RatingPromptQualifiedAction(trigger); });
    Listen(EventKeys::ShowObtainRewardsView, [this](auto const& data) { ShowObtainRewardsView(data); });
    Listen(EventKeys::ShowPostRewardAnimations, [this](auto const& data) { ShowPostRewardAnimations(data); });
    Listen(EventKeys::NewStageUnlocked,
           [](auto const&) { HardCurrencyBetLogic::Factory::ConstructForCampaignMode().OnNewStageUnlocked(); });
    Listen(EventKeys::ShowStampCardProgression, [this](auto const& data) { ShowStampCardProgressionView(data); });
    Listen(EventKeys::ActiveEventsChanged, [this] { ActiveEventsChanged(); });
    if (auto* view = FindView<PiggyBankOpenView>()) view->Initialize();
    Listen(EventKeys::ShowPiggyBankOpenView, [this](auto const& data) { ShowPiggyBankOpenView(data); });
    Listen(EventKeys::ShowPurchaseBonusModalIfApplicable,
           [this](auto const& success) { ShowAnyPurchaseBonusModalForSpecialShopEvent(success); });
    Listen(EventKeys::ShowVipTargetedMessageModalForBonusCoinsInShopIfApplicable, [](auto const& purchase) {
        VIPTargetedMessagingHelper::ShowTargetedMessageModalForBonusCoinsInShopIfApplicable(*purchase);
    });
}

// The reveal and the piggy bank are views of the scene and are asked whether they are active; a
// scene that lacks them counts as not showing them. The expert and stamp card views are looked for
// below the dialogs' object, where being found is enough.
bool BaseController::RewardsAreOnShow() const {
    auto const isActive = [](auto const* view) { return view && view->IsActive(); };
    SceneObject const& dialogs = Modals().Owner();
    return BoxesAreOpening() || isActive(FindView<View::ObtainRewardsView>()) ||
           isActive(FindView<PiggyBankOpenView>()) || dialogs.GetBelow<ExpertUpgradeView>() ||
           dialogs.GetBelow<View::StampCardProgressionView>();
}

// The reveal.

void BaseController::ShowObtainRewardsView(View::ObtainRewardsViewData const& data) {
    Ref<View::ObtainRewardsView> const view = FindView<View::ObtainRewardsView>();
    if (!view) return void(SafeInvoke(data.OnClose));
    ActionQueue queue(*this);
    // The view's OnClose is replaced by resume in a copy, so closing the reveal moves the queue on
    // and the caller hears of it only at the end.
    queue.Enqueue([view, data](Callback resume) {
        auto reveal = data;
        reveal.OnClose = std::move(resume);
        view->PlayRewardsEvent(reveal);
    });
    // With the flag set, OnBeforePostAnimations isn't passed on either; only the reveal and
    // OnClose are left.
    if (!data.SuppressPostRewardAnims)
        queue.Enqueue([this, data](Callback resume) {
            ShowPostRewardAnimations({data.GrantedRewards, std::move(resume), data.OnBeforePostAnimations});
        });
    queue.EnqueueImmediateConsuming([onClose = data.OnClose] { SafeInvoke(onClose); });
    queue.Start();
}

// Hides dialogs as OpenBoxes does, under the same reason and list, but doesn't wait in boxOpenings
// and adds no animations after the reveal.
void BaseController::ShowPiggyBankOpenView(PiggyBankOpenViewData const& data) {
    Ref<PiggyBankOpenView> const view = FindView<PiggyBankOpenView>();
    if (!view) return void(SafeInvoke(data.OnClose));
    constexpr char const* reason = "box_open_flow";
    auto opening = data;
    // The wrapper is the only place here that undoes the registration below, so the view must get
    // this copy and not the caller's data. Dialogs are released before onClose runs, so that it
    // may open one.
    opening.OnClose = [onClose = data.OnClose] {
        ModalHider::Unregister(reason, ModalHider::MODALS_TO_HIDE_DURING_BOX_OPEN_VIEW_FLOW);
        SafeInvoke(onClose);
    };
    EventManager::Trigger(EventKeys::BoxOpenViewBegin);
    ModalHider::RegisterModalsToHide(reason, ModalHider::MODALS_TO_HIDE_DURING_BOX_OPEN_VIEW_FLOW);
    view->ShowBoxOpening(opening);
}

void BaseController::ShowStampCardProgressionView(View::StampCardProgressionViewData const& data) {
    InstantiateOverlay("stamps/StampCardProgressionView").Get<View::StampCardProgressionView>()->PlayRewardsEvent(data);
}

void BaseController::ShowAnyPurchaseBonusModalForSpecialShopEvent(StorePurchaseSuccessData const& success) {
    // A purchase without a bonus ends here, and the message for VIP players isn't asked for from
    // here either.
    if (!success.Bonus) return;
    // The second value is an action that raises the VIP message event for this same purchase;
    // ListenForRewards answers it.
    Modals().Show<PurchaseBonusModal>(PurchaseBonusModalData{
        *success.Bonus,
        EventManager::Action(EventKeys::ShowVipTargetedMessageModalForBonusCoinsInShopIfApplicable, success.Purchase)});
}

// Looks only at granted items of type Cosmetic. Other rewards in the grant have no influence on
// this dialog.
CosmeticItemReceivedData BaseController::GetCosmeticItemRecievedModalData(GrantedRewards const& granted) {
    return CosmeticItemReceivedData::For(granted.AllItemsGranted().ByType(Model::Item::Types::Cosmetic));
}

// Builds both possible steps, drops those with nothing to show and runs the rest in the order
// listed, experts before cosmetics. OnComplete runs after the last one, or straight away when none
// is left.
void BaseController::ShowPostRewardAnimations(ShowPostRewardAnimationsData const& data) {
    std::vector<std::shared_ptr<IPostRewardsAnimation>> steps{
        std::make_shared<PostRewardsAnimation::ShowUnlockedLegendaryExperts>(WhileAlive(
            *this, [this](std::string const& expert, Callback done) { ShowLegendaryExpertUpgradeView(expert, done); })),
        std::make_shared<PostRewardsAnimation::ShowCosmeticItemReceivedModal>(
            GetCosmeticItemRecievedModalData(data.GrantedRewards),
            WhileAlive(*this, [this](auto const& received,
                                     Callback done) { Modals().Show<CosmeticItemReceivedModal>(received, done); })),
    };
    // Filtering comes before DoBefore, which is told whether anything will follow. With one of two
    // steps eligible it gets true and one step is queued; with none it gets false.
    std::erase_if(steps, [](auto const& step) { return !step->EligibleToShow(); });
    SafeInvoke(data.DoBefore, !steps.empty());
    ActionQueue queue(*this);
    // Each queued action holds a share of its step, which therefore outlives the local vector. The
    // next step waits until this one calls resume.
    for (auto const& step : steps) queue.Enqueue([step](Callback resume) { step->Show(std::move(resume)); });
    queue.EnqueueImmediateConsuming([onComplete = data.OnComplete] { SafeInvoke(onComplete); });
    queue.Start();
}

void BaseController::ActiveEventsChanged() { GemBashEvents::UpdateEventTracking(); }

// What else a reward sets off.

void BaseController::OnLevelUp(int level) {
    PlayerAchievementHelper::RecordLevelUp(level);
    // Compared for equality, so the event belongs to reaching level 3 and isn't sent again at
    // level 4 or later.
    if (level == 3) Utilities::InstallAttribution::TrackEvent(Utilities::InstallAttribution::EVENT_REACH_LEVEL_3);
    // The level has news enough; the calendar opens by itself from the next run on.
    if (level == DailyCalendarHelper::UnlockLevel()) SessionData::CalendarModalShownAutomatically = true;
    QuizoraLogger::LevelUp(level);
}

// The trigger is dereferenced, so it must hold a value. Whether the filter is used is asked anew
// for each prompt.
void BaseController::ShowRatingPromptModal(RatingTrigger const& trigger, Callback onClose) {
    bool const useRatingFilter = ABTests::IsActive(ABTests::APP_STORE_RATING_FILTER);
    Modals().Show<RatingPromptModal>(RatingPromptModal::Data::Get(*trigger, useRatingFilter, std::move(onClose)));
}

// A second call finds the same component instead of adding another, but initializes it again.
void BaseController::InitializePlayerItemProducerLifecycle() {
    Owner().GetOrAdd<Model::PlayerItemProducerLifecycle>().Initialize();
}
