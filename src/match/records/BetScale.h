// Bets with soft currency: a match at a level costs and pays so many times what the first stage does.
#pragma once
#include "data/refdata/ReferenceStore.h"

namespace Model {

struct Stage;

struct BetScale {
    std::string Reference;
    int BetIndex = 0; // unique and without gaps
    int BetMultiplier = 0;
    int StageUnlockIndex = 0; // opens with this stage of the campaign, from 0
    int Xp = 0;

    static constexpr int DefaultBetMultiplier = 1;
    // The first of the campaign; every bet is a multiple of what it costs and pays.
    static std::shared_ptr<Stage const> GetBaseStage();

    int GiftBoxLevel() const { return BetIndex; }
    // In soft currency, on every stage of the campaign.
    int GetCostForCampaignStage() const;
    int SoftCurrencyPayoutForRewardTier(int rewardTierIndex) const;
    int TotalSoftCurrencyPayout() const;
};

}

template <> struct Describe<Model::BetScale> {
    static constexpr std::string_view name = "BetScale";
    static constexpr FieldList fields{
        Member<&Model::BetScale::Reference>,
        Member<&Model::BetScale::BetIndex>,
        Member<&Model::BetScale::BetMultiplier>,
        Member<&Model::BetScale::StageUnlockIndex>,
        Member<&Model::BetScale::Xp>,
    };
};

struct BetScaleStore : ReferenceStore<Model::BetScale> {
    static Row GetByBetIndex(int betIndex);
    static std::vector<Row> GetByStageUnlockIndex(int stageIndex);
};
