/*
 * Shows an expert event in the lobby's ticker, with a progress bar toward the next reward and a
 * badge for the player's rank. Initialize checks the event, keeps it, fills the bar and starts
 * listening for ranking updates; such an update redraws the badge alone. The claimable flag set at
 * the end decides the frame and whether the ticker may turn.
 */
#include "events/guests/screens/ExpertEventLobbyBannerController.h"

#include "app/Quizora.h"
#include "core/flow/keys/LiveEventKeys.h"
#include "events/guests/ExpertEventHelper.h"
#include "events/guests/ExpertEventLeaderboardService.h"
#include "events/screens/ticker/ProgressBarLobbyEventBannerView.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/LabelBadge.h"

template <> struct Describe<ExpertEventLobbyBannerController> {
    using Self = ExpertEventLobbyBannerController;
    static constexpr std::string_view name = "ExpertEventLobbyBannerController";
    static constexpr FieldList fields{
        Member<&Self::view>,
        Member<&Self::leaderboardRankBadge>,
    };
};
template struct Registered<ExpertEventLobbyBannerController>;

// An empty string means that nothing is wrong. The null test has to come first, since the others
// read the event.
static std::string WhatIsWrongWith(LiveCollectionEvent const* event) {
    if (!event)
        return "Attempted to call Initialize with an event that was not a CollectionEvent. The event reference was: ";
    if (event->Type() != LiveCollectionEvent::Types::Expert)
        return "Attempted to call Initialize with an event that was not an expert event. The event reference was: ";
    if (!event->IsActive()) return "Attempted to call initialize with an inactive event. The event reference was: ";
    return "";
}

void ExpertEventLobbyBannerController::Initialize(std::shared_ptr<IEvent> const& evnt, float bannerWidth) {
    auto const event = evnt->AsCollectionEvent();
    // On a problem nothing below runs, so the banner takes no new event and adds no listener.
    if (std::string const problem = WhatIsWrongWith(event.get()); !problem.empty())
        return Com::Tarv::Utilities::Log::Exception("TieredCollectionEventLobbyBannerController",
                                                    problem + evnt->Reference());
    collectionEvent = event;
    Transform().SetSize({bannerWidth, Transform().Size().y});
    auto const next = ExpertEventHelper::GetCurrentRewardTier(*event);
    int const points = event->Progress()->Progress;
    // With 20 points and a next tier at 50 the bar stands at 0.4. Without a next tier, 40 points
    // give 40/41, an almost full bar, and 0 points give 0/1 rather than a division by zero.
    int const needed = next ? next->BasePoints : points + 1;
    view->Initialize(event, points, needed,
                     std::clamp(static_cast<float>(points) / static_cast<float>(needed), 0.f, 1.f));
    Listen(EventKeys::ExpertEventLeaderboardUpdated, [this] { UpdateViewForLeaderboard(); });
    UpdateViewForLeaderboard();
    hasClaimableReward = event->HasClaimableReward(*Quizora::User);
}

void ExpertEventLobbyBannerController::UpdateViewForLeaderboard() {
    auto const rank = ExpertEventLeaderboardService::GetLastKnownRank(collectionEvent->Reference());
    leaderboardRankBadge->Owner().SetActive(rank.has_value());
    if (rank) leaderboardRankBadge->UpdateText(NumberText(*rank));
}
