// What an ad on the results screen adds to the match's coins, points or XP, and the gift for an ad that stands in for
// an interstitial.
#pragma once
#include "match/results/ResultsData.h"
#include "rewards/TransactionData.h"

class IEvent;

namespace Game {
class IMode;
}

class ResultsAdBonus {
public:
    static constexpr char const* GLOBAL = "results_global";
    static constexpr char const* COINS = "results_bonus_coins";
    static constexpr char const* EVENT_POINTS = "results_bonus_event_points";
    static constexpr char const* XP = "results_bonus_xp";
    static constexpr char const* REPLACE_INTERSTITIAL = "rewarded_replace_interstitials";

    struct Granted {
        std::optional<int> Amount{};
        std::optional<ResultsData::EventPoints> EventPoints{};
    };

    ResultsAdBonus(ResultsData& matchResults, Game::IMode const& finishedMode)
        : results(matchResults)
        , mode(finishedMode) {}

    // The three bonuses share one limit.
    static bool OnOffer();
    // What the ad of one of the three makes of the match's amount.
    static float Multiplier(std::string_view placement);
    static Model::ItemAmount ReplaceInterstitialReward();

    // Counts the ad and grants its bonus. An unknown placement grants nothing.
    Granted OnAdViewed(std::string_view placement);

private:
    int GrantBonusSoftCurrency();
    int GrantBonusXp();
    ResultsData::EventPoints GrantBonusCollectionEventPoints();
    int Grant(Model::ItemAmount const& bonus);
    TransactionData GetBaseTransactionDataForRewardedAdBonus(std::shared_ptr<IEvent> const& event) const;

    ResultsData& results;
    Game::IMode const& mode;
};
