// The player's stake in a themed room, in three steps. It raises what a match costs, and with it its coins, XP and
// event points. A room has no prices of its own: coins double with each campaign stage that the player has unlocked.
#pragma once
#include "match/IMode.h"

namespace Game {

class ThemedStageBet {
public:
    static constexpr int MinIndex = 0;
    static constexpr int MaxIndex = 2;

    // An index out of range becomes the nearest step. `highestStage` is the player's last unlocked one.
    ThemedStageBet(int betIndex, Model::Stage const& highestStage);

    int Index() const { return index; }
    float Multiplier() const { return multiplier; }
    static float MultiplierForIndex(int index);

    int ModifiedValue(int value) const { return Multiplied(value); }
    int ModifiedCoinTierValue(int value) const;
    float ModifiedPointsValue(float points) const;
    ModeCost GetCost(Model::Stage const& stage) const;

    void ScaleTierInfos(std::vector<Model::QuestionTierInfo>& ladder) const;

private:
    int Multiplied(std::int64_t value) const;
    void ScaleTierInfoSoftCurrency(std::vector<Model::QuestionTierInfo>& ladder) const;
    void ScaleTierInfoCollectionPoints(std::vector<Model::QuestionTierInfo>& ladder) const;

    int index;
    float multiplier;
    int stagesUnlocked; // beyond the first
};

}
