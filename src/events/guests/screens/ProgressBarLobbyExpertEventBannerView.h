// The page of an expert event in the lobby's ticker, with the player's place in the ranking.
#pragma once
#include "events/screens/ticker/ProgressBarLobbyEventBannerView.h"

class LabelBadge;

class ProgressBarLobbyExpertEventBannerView : public ProgressBarLobbyEventBannerView {
public:
    // Without a place there is no badge.
    void SetRank(std::optional<int> rank);

private:
    friend struct Describe<ProgressBarLobbyExpertEventBannerView>;

    Ref<LabelBadge> leaderboardRankBadge;
};
