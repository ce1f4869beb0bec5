// Leads from the lobby's ticker to the page of an expert event. While a reward waits, it is framed in gold and stays in
// front.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "events/screens/ticker/ILobbyEventBannerController.h"

class LabelBadge;
class ProgressBarLobbyEventBannerView;
template <class T> struct Describe;

class ExpertEventLobbyBannerController : public EventListeningBehaviour, public ILobbyEventBannerController {
public:
    void Initialize(std::shared_ptr<IEvent> const& evnt, float bannerWidth) override;
    bool BlockTickerRotation() const override { return hasClaimableReward; }
    FrameStyle TickerFrameStyle() const override { return hasClaimableReward ? FrameStyle::Gold : FrameStyle::Default; }

private:
    friend struct Describe<ExpertEventLobbyBannerController>;

    // Without a place there is no badge.
    void UpdateViewForLeaderboard();

    Ref<ProgressBarLobbyEventBannerView> view;
    Ref<LabelBadge> leaderboardRankBadge;
    std::shared_ptr<LiveCollectionEvent> collectionEvent;
    bool hasClaimableReward = false;
};
