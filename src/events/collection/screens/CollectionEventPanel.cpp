#include "events/collection/screens/CollectionEventPanel.h"

#include "app/Quizora.h"
#include "core/time/QzoSystemTime.h"
#include "data/settings/SettingsStore.h"
#include "events/collection/CollectionEventReports.h"
#include "events/collection/screens/CollectionEventCompletedModal.h"
#include "events/collection/screens/CollectionEventInfoModal.h"
#include "events/collection/screens/CollectionPathNode.h"
#include "events/collection/screens/SplinePointGrid.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/screens/page/EventView.h"
#include "lobby/FasterAnimationsSettingsHandler.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "player/User.h"
#include "rewards/ItemNames.h"
#include "rewards/screens/reveal/RewardAnimationSequencer.h"
#include "rewards/screens/topbar/TopBar.h"
#include "services/ads/records/AdPlacement.h"
#include "shop/ads/RewardedAdPromptModalData.h"
#include "ui/ScreenKit.h"
#include "ui/animators/FlyingObject.h"
#include "ui/format/TextFormatter.h"
#include "ui/lists/GenericCarousel.h"
#include "ui/sound/SoundManager.h"
#include "ui/tween/TweenAnimator.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<CollectionEventPanel> {
    using Self = CollectionEventPanel;
    static constexpr std::string_view name = "CollectionEventPanel";
    static constexpr FieldList fields{
        Member<&Self::grids>,           Member<&Self::carousel>,
        Member<&Self::tweenAnimator>,   Member<&Self::iconInstantiator>,
        Member<&Self::wallet>,          Member<&Self::walletIcon>,
        Member<&Self::walletPointText>, Member<&Self::progressIndicator>,
        Member<&Self::progressText>,    Member<&Self::avatar>,
        Member<&Self::scenery>,         Member<&Self::emblem>,
    };
};
template struct Registered<CollectionEventPanel>;

void CollectionEventPanel::Initialize(std::shared_ptr<IEvent> const& event, EventView& eventView, JButton& infoButton,
                                      bool openedForFirstTime, Callback introComplete) {
    evnt = event->AsCollectionEvent();
    if (!evnt) throw InvalidOperation(event->Reference() + " is no collection event.");
    view = eventView;
    onIntroComplete = std::move(introComplete);
    animationSpeedMultiplier = FasterAnimationsSettingsHandler().CollectionEventAnimationSpeed();
    avatar->InitializeForLocalUser();
    walletIcon->SetSprite(evnt->CollectionPointIcon());
    emblem->SetSprite(evnt->Icon());
    if (auto const ground = evnt->GetAsset<Sprite>("EventBannerImage")) scenery->SetSprite(ground);
    if (pathNodes.empty()) BuildPath();
    SetupInfo(infoButton, openedForFirstTime);
}

void CollectionEventPanel::BuildPath() {
    for (int bucket = 0; bucket < std::ssize(grids); ++bucket) {
        SplinePointGrid& grid = *grids[bucket];
        grid.SetPath(
            ListExtensions::Map(evnt->RewardTiersForBucket(bucket), [](auto const& tier) { return tier.Node; }));
        for (auto const& point : grid.GetSplinePoints(view->GetEventSpecificPrefab("collection_path_node"))) {
            Ref const node(point->Owner().Get<CollectionPathNode>());
            if (!pathNodes.empty()) pathNodes.back()->SetNext(*node);
            node->Content().SetParent(&grid.Foreground());
            pathNodes.push_back(node);
        }
    }
}

void CollectionEventPanel::SetupInfo(JButton& infoButton, bool openedForFirstTime) {
    infoButton.SetActive(true);
    infoButton.SetAction([event = evnt] { EventManager::Trigger(EventKeys::ShowCollectionEventInfoModal, {event}); });
    if (!openedForFirstTime || !SettingsStore::GetBool(Model::Settings::TRIGGER_COLLECTION_EVENT_INFO_ON_FIRST_ENTER))
        return;
    infoAutoShowing = true;
    EventManager::Trigger(EventKeys::ShowCollectionEventInfoModal, {evnt, WhileAlive(*this, [this] {
                                                                        infoAutoShowing = false;
                                                                        UpdateWallet();
                                                                    })});
}

void CollectionEventPanel::OnShown() {
    carousel->Initialize(true);
    ToggleInput(false);
    progressText->SetText(TextFormatter::Commas(evnt->Progress()->AppliedProgress));
    int const bucket = evnt->CurrentRewardBucket();
    ShowPath(evnt->Progress()->CurrentTierLoop, evnt->ActiveRewardTierIndex(),
             evnt->GetPercentageTowardsNextRewardTier(false), bucket);
    // The pages have their places once the frame has laid them out.
    Waiting::AtFrameEnd(*this, 1, [this] {
        carousel->SelectCarouselItem(currentBucket, false);
        if (!infoAutoShowing) UpdateWallet();
    });
}

void CollectionEventPanel::ShowPath(int cycle, int activeIndex, float fill, int bucket) {
    auto const tiers = evnt->GetCollectionRewardTiers();
    for (int index = 0; index < std::min(std::ssize(pathNodes), std::ssize(tiers)); ++index)
        pathNodes[index]->Initialize(*evnt, tiers[index], cycle,
                                     index < activeIndex    ? 1
                                     : index == activeIndex ? fill
                                                            : 0);
    progressIndicator->SetActive(activeIndex < std::ssize(pathNodes));
    if (activeIndex < std::ssize(pathNodes)) MoveTo(activeIndex);
    currentBucket = std::clamp(bucket, 0, static_cast<int>(grids.size()) - 1);
    carousel->SelectCarouselItem(currentBucket, false);
}

void CollectionEventPanel::MoveTo(int index) {
    for (int other = 0; other < std::ssize(pathNodes); ++other) pathNodes[other]->SetReached(other <= index);
    if (progressIndicatorNode) progressIndicatorNode->SetHandle(nullptr);
    progressIndicatorNode = pathNodes[index];
    // On the page that the stretch leads to, so that it is above everything it passes.
    progressIndicator->SetParent(pathNodes[std::min<std::size_t>(index + 1, pathNodes.size() - 1)]->Content().Parent());
    progressIndicator->SetAsLastSibling();
    progressIndicatorNode->SetHandle(progressIndicator.Get());
}

void CollectionEventPanel::ToggleInput(bool on) {
    TopBar::ToggleInput(on);
    on ? carousel->ResetNavigability() : carousel->OverrideNavigability(false);
    if (view) view->ToggleInput(on);
}

Callback CollectionEventPanel::Then(void (CollectionEventPanel::*step)()) {
    return WhileAlive(*this, [this, step] { (this->*step)(); });
}

// The show.

void CollectionEventPanel::UpdateWallet() {
    try {
        playing = evnt->ApplyPointsForCycle(*Quizora::User);
    } catch (std::exception const& error) {
        CrashReporter::Report("CollectionEventPanel", error.what());
        return ToggleInput(true);
    }
    playing.GrantedRewards.PrepareForAnimations();
    finalFill = playing.ReachedLastTier ? 0 : evnt->GetPercentageTowardsNextRewardTier(false);
    if (currentApplyPointsResultData)
        currentApplyPointsResultData->UpdateWithNewerResult(playing);
    else
        currentApplyPointsResultData = playing;

    wallet->SetActive(playing.InitialUnappliedProgress > 0);
    if (playing.InitialUnappliedProgress < 1) return AnimationsComplete();
    walletPointText->SetText(TextFormatter::Commas(playing.InitialUnappliedProgress));
    tweenAnimator->PlayAnimationByName("show_wallet", Then(&CollectionEventPanel::AnimateWallet),
                                       animationSpeedMultiplier);
}

void CollectionEventPanel::AnimateWallet() {
    constexpr int flyingIcons = 10;
    SoundManager::PlaySound("star");
    TweenHelper::TweenCount(*walletPointText, playing.InitialUnappliedProgress,
                            playing.InitialUnappliedProgress - playing.PtsAdded, animationSpeedMultiplier,
                            TextFormatter::Commas);
    TweenHelper::TweenCount(*progressText, playing.InitialPts, playing.FinalPts, animationSpeedMultiplier,
                            TextFormatter::Commas);
    for (auto* const icon :
         iconInstantiator->InstantiateMany<FlyingObject>(flyingIcons, view->GetEventSpecificPrefab("flying_object"))) {
        icon->SetSprite(evnt->CollectionPointIcon());
        icon->PlayEffectOnTarget(*progressIndicator);
    }
    tweenAnimator->PlayAnimationByName("add_points", Then(&CollectionEventPanel::PostAddPoints),
                                       animationSpeedMultiplier);
}

void CollectionEventPanel::PostAddPoints() {
    iconInstantiator->DestroyAllObjects();
    tweenAnimator->PlayAnimationByName(
        "hide_wallet", [this] { wallet->SetActive(false); }, animationSpeedMultiplier);
    AnimateProgress(playing.StartActiveRewardTierIdx);
}

void CollectionEventPanel::AnimateProgress(int index) {
    if (index >= std::ssize(pathNodes)) return ShowBoxesAndPostRewards();
    MoveTo(index);
    CollectionPathNode& node = *pathNodes[index];
    if (!node.Next()) return ShowBoxesAndPostRewards();

    bool const isFinal = index >= playing.FinalActiveRewardTierIdx;
    if (int const bucket = pathNodes[index + 1]->Bucket(); bucket > currentBucket)
        carousel->SelectCarouselItem(currentBucket = bucket);
    node.AnimateFill(isFinal ? finalFill : 1, 2 * animationSpeedMultiplier, [this, index, isFinal] {
        if (isFinal) return ShowBoxesAndPostRewards();
        pathNodes[index + 1]->AnimateRewards(playing.GrantedRewards, animationSpeedMultiplier,
                                             WhileAlive(*this, [this, index] { AnimateProgress(index + 1); }));
    });
}

void CollectionEventPanel::ShowBoxesAndPostRewards() {
    Callback const next = Then(&CollectionEventPanel::PostRewardFlow);
    if (playing.GrantedRewards.GiftBoxRewards.empty())
        RewardAnimationSequencer::PlayPostAnimations(playing.GrantedRewards, next);
    else
        RewardAnimationSequencer::ShowBoxOpenView({.GrantedRewards = playing.GrantedRewards, .OnClose = next});
}

void CollectionEventPanel::PostRewardFlow() {
    if (!Owner().ActiveInHierarchy()) return AnimationsComplete();
    if (playing.ReachedLastTier) {
        bool const movedOn = playing.StartCycle < evnt->Progress()->CurrentTierLoop;
        return EventManager::Trigger(
            EventKeys::ShowCollectionEventCompletedModal,
            {evnt, playing.StartCycle,
             Then(movedOn ? &CollectionEventPanel::BeginNextCycle : &CollectionEventPanel::AnimationsComplete)});
    }
    evnt->Progress()->UnAppliedProgress() > 0 ? UpdateWallet() : AnimationsComplete();
}

void CollectionEventPanel::BeginNextCycle() {
    progressText->SetText(TextFormatter::Commas(0));
    ShowPath(playing.StartCycle + 1, 0, 0, 0);
    evnt->Progress()->UnAppliedProgress() > 0 ? UpdateWallet() : AnimationsComplete();
}

void CollectionEventPanel::AnimationsComplete() {
    if (currentApplyPointsResultData) {
        QuizoraLogger::CollectionEventEnter(*evnt, *currentApplyPointsResultData, view->LocationOpenedFromForLogging());
        OfferRewardedAd();
    }
    ToggleInput(true);
    SafeInvoke(onIntroComplete);
}

void CollectionEventPanel::OfferRewardedAd() {
    auto const placement = evnt->AdPlacement();
    if (!Owner().ActiveInHierarchy() || !evnt->IsActive() || !placement || placement->HasReachedMaxAds() ||
        evnt->AreAllRewardsClaimed() || !evnt->HasMetRewardedAdRequirements())
        return;
    int const amount = currentApplyPointsResultData->AdRewardAmount;
    auto const grant = [self = Ref(this), event = evnt, amount](std::string const&) {
        TransactionData data = QuizoraLogger::CollectionEventAdWatched(*event, amount);
        Quizora::User->UnsafeGrant(event->CollectionPointReference(), &data, amount, false);
        if (self) self->viewedAd = true;
    };
    auto const close = [self = Ref(this), event = evnt] {
        event->ResetRewardedAdOfferProgress();
        if (self && std::exchange(self->viewedAd, false) && self->Owner().ActiveInHierarchy()) self->OnShown();
    };
    EventManager::Trigger(
        EventKeys::ShowRewardedAdPromptModal,
        {.OnAdView = grant,
         .OnClose = close,
         .ItemToRewardReference = evnt->CollectionPointReference(),
         .ItemToRewardQuantity = amount,
         .Title = TranslationStore::GetText("ad_collection_event_modal.title"),
         .Description = TranslationStore::Format("ad_collection_event_modal.description",
                                                 {ItemNameHelper::GetItemName(*evnt->CollectionPoint()), evnt->Name()}),
         .AdPlacementReference = placement->Reference});
}
