/*
 * Shows a collection event as a path of nodes spread over carousel pages and moves the player's
 * marker along it. BuildPath makes the nodes once, ShowPath puts them in the state of a cycle, and
 * AnimateProgressFrom walks from node to node through callbacks. The base class applies the points
 * before it asks for any animation, so the path has to show the old state by then. An index into
 * pathNodes stands for the same tier in all these steps.
 */
#include "events/collection/screens/CollectionEventPanel.h"

#include "app/Quizora.h"
#include "events/collection/CollectionEventReports.h"
#include "events/collection/screens/CollectionEventInfoModal.h"
#include "events/collection/screens/CollectionPathNode.h"
#include "events/collection/screens/SplinePointGrid.h"
#include "events/screens/page/EventView.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "player/User.h"
#include "rewards/ItemNames.h"
#include "services/ads/records/AdPlacement.h"
#include "shop/ads/RewardedAdPromptModalData.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/lists/GenericCarousel.h"
#include "ui/tween/TweenAnimator.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<CollectionEventPanel> {
    using Self = CollectionEventPanel;
    using Base = EventWalletPanel;
    static constexpr std::string_view name = "CollectionEventPanel";
    static constexpr FieldList fields{
        Member<&Self::grids>,        Member<&Self::carousel>, Member<&Self::progressIndicator>,
        Member<&Self::progressText>, Member<&Self::avatar>,   Member<&Self::scenery>,
        Member<&Self::emblem>,
    };
};
template struct Registered<CollectionEventPanel>;

EventKey<CollectionEventInfoModalData> const& CollectionEventPanel::InfoDialog() const {
    return EventKeys::ShowCollectionEventInfoModal;
}

void CollectionEventPanel::BuildPath() {
    avatar->InitializeForLocalUser();
    emblem->SetSprite(evnt->Icon());
    if (auto const ground = evnt->GetAsset<Sprite>("EventBannerImage")) scenery->SetSprite(ground);
    // The nodes are kept if the panel is initialized again. Building once more would append a
    // second set to pathNodes while the grids destroy the first.
    if (!pathNodes.empty()) return;
    // Nodes are added bucket by bucket. ShowPath pairs them with tiers by index, so
    // GetCollectionRewardTiers must list its tiers in the same order.
    for (int bucket = 0; bucket < std::ssize(grids); ++bucket) {
        SplinePointGrid& grid = *grids[bucket];
        grid.SetPath(
            ListExtensions::Map(evnt->RewardTiersForBucket(bucket), [](auto const& tier) { return tier.Node; }));
        for (auto const& point : grid.GetSplinePoints(view->GetEventSpecificPrefab("collection_path_node"))) {
            Ref const node(point->Owner().Get<CollectionPathNode>());
            // The grid has linked the nodes of its own page. This also joins the last node of a
            // page to the first of the next, or AnimateProgressFrom would stop at the end of the
            // page.
            if (!pathNodes.empty()) pathNodes.back()->SetNext(*node);
            // Taken out of the node so that it lies above the page's ribbons. MoveTo finds the
            // foreground again through this parent.
            node->Content().SetParent(&grid.Foreground());
            pathNodes.push_back(node);
        }
    }
}

// Draws the path as it stands before the waiting points are applied; the wallet that the base
// OnShown opens later changes the progress read here.
void CollectionEventPanel::OnShown() {
    carousel->Initialize(true);
    progressText->SetText(TextFormatter::Commas(evnt->Progress()->AppliedProgress));
    int const bucket = evnt->CurrentRewardBucket();
    ShowPath(evnt->Progress()->CurrentTierLoop, evnt->ActiveRewardTierIndex(),
             evnt->GetPercentageTowardsNextRewardTier(false), bucket);
    // The pages have their places once the frame has laid them out.
    Waiting::AtFrameEnd(*this, 1, [this] { carousel->SelectCarouselItem(currentBucket, false); });
    EventWalletPanel::OnShown();
}

// With activeIndex 3 and fill 0.4, nodes 0 to 2 are covered fully, node 3 by 0.4 and the rest not
// at all. MoveTo comes after the loop because SetReached uses the reward that Initialize stored.
void CollectionEventPanel::ShowPath(int cycle, int activeIndex, float fill, int bucket) {
    auto const tiers = evnt->GetCollectionRewardTiers();
    for (int index = 0; index < std::min(std::ssize(pathNodes), std::ssize(tiers)); ++index)
        pathNodes[index]->Initialize(*evnt, tiers[index], cycle,
                                     index < activeIndex    ? 1
                                     : index == activeIndex ? fill
                                                            : 0);
    // An index past the last node leaves the marker nowhere to stand. It is hidden, and MoveTo,
    // which indexes pathNodes unchecked, is skipped.
    progressIndicator->SetActive(activeIndex < std::ssize(pathNodes));
    if (activeIndex < std::ssize(pathNodes)) MoveTo(activeIndex);
    currentBucket = std::clamp(bucket, 0, static_cast<int>(grids.size()) - 1);
    carousel->SelectCarouselItem(currentBucket, false);
}

void CollectionEventPanel::MoveTo(int index) {
    for (int other = 0; other < std::ssize(pathNodes); ++other) pathNodes[other]->SetReached(other <= index);
    // The former node lets go of the marker first, so that no two nodes hold it at once.
    if (progressIndicatorNode) progressIndicatorNode->SetHandle(nullptr);
    progressIndicatorNode = pathNodes[index];
    // On the page that the stretch leads to, so that it is above everything it passes.
    progressIndicator->SetParent(pathNodes[std::min<std::size_t>(index + 1, pathNodes.size() - 1)]->Content().Parent());
    progressIndicator->SetAsLastSibling();
    progressIndicatorNode->SetHandle(progressIndicator.Get());
}

void CollectionEventPanel::ToggleInput(bool on) {
    on ? carousel->ResetNavigability() : carousel->OverrideNavigability(false);
    EventWalletPanel::ToggleInput(on);
}

// The show.

void CollectionEventPanel::CountPoints() {
    TweenHelper::TweenCount(*progressText, playing.InitialPts, playing.FinalPts, animationSpeedMultiplier,
                            TextFormatter::Commas);
}

void CollectionEventPanel::AnimateProgress() {
    // The points are already applied, so this is where the last stretch ends. After the last tier
    // the event may be in its next cycle, whose percentage does not belong on this path.
    finalFill = playing.ReachedLastTier ? 0 : evnt->GetPercentageTowardsNextRewardTier(false);
    AnimateProgressFrom(playing.StartActiveRewardTierIdx);
}

// Each call handles one stretch, and the callbacks start the next. From index 2 to a final index
// of 4 with finalFill 0.3, nodes 2 and 3 fill to 1, each followed by the rewards of the node after
// it, then node 4 fills to 0.3. Each exit leads to ShowBoxesAndPostRewards, without which the show
// would not finish.
void CollectionEventPanel::AnimateProgressFrom(int index) {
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
                                             WhileAlive(*this, [this, index] { AnimateProgressFrom(index + 1); }));
    });
}

void CollectionEventPanel::ShowNextCycle(int cycle) {
    progressText->SetText(TextFormatter::Commas(0));
    ShowPath(cycle, 0, 0, 0);
}

void CollectionEventPanel::OfferRewardedAd() {
    auto const placement = currentApplyPointsResultData ? evnt->AdPlacement() : nullptr;
    if (!Owner().ActiveInHierarchy() || !evnt->IsActive() || !placement || placement->HasReachedMaxAds() ||
        evnt->AreAllRewardsClaimed() || !evnt->HasMetRewardedAdRequirements())
        return;
    int const amount = currentApplyPointsResultData->AdRewardAmount;
    // Holds the event itself, so the points are granted even if the panel has gone in the
    // meantime.
    auto const grant = [self = Ref(this), event = evnt, amount](std::string const&) {
        TransactionData data = QuizoraLogger::CollectionEventAdWatched(*event, amount);
        Quizora::User->UnsafeGrant(event->CollectionPointReference(), &data, amount, false);
        if (self) self->viewedAd = true;
    };
    // The offer progress is reset whether or not the ad was watched. OnShown runs again only after
    // a grant, to play the new points, and exchange clears the flag for the next offer.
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
