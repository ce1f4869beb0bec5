#include "events/guests/screens/ProgressBarLobbyExpertEventBannerView.h"

#include "core/numbers/Numbers.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/LabelBadge.h"

template <> struct Describe<ProgressBarLobbyExpertEventBannerView> {
    using Self = ProgressBarLobbyExpertEventBannerView;
    using Base = ProgressBarLobbyEventBannerView;
    static constexpr std::string_view name = "ProgressBarLobbyExpertEventBannerView";
    static constexpr FieldList fields{
        Field{"leaderboardRankBadge", &Self::leaderboardRankBadge},
    };
};
template struct Registered<ProgressBarLobbyExpertEventBannerView>;

void ProgressBarLobbyExpertEventBannerView::SetRank(std::optional<int> rank) {
    leaderboardRankBadge->Owner().SetActive(rank.has_value());
    if (rank) leaderboardRankBadge->UpdateText(NumberText(*rank));
}
