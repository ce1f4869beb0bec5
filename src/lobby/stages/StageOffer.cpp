#include "lobby/stages/StageOffer.h"

#include "events/collection/LiveCollectionEvent.h"
#include "match/PvPMode.h"
#include "match/bets/HardCurrencyBet.h"

#include <cmath>

Game::ModeCost StageOffer::GetStageCost() const {
    // Not yet: themed rooms, target blaster. Their modes would name the cost of an event stage.
    if (Stage->IsEventStage()) return {};
    return Game::PvPMode::GetCost(Stage->BaseCost, *Stage, SoftCurrencyBet.get(), HardCurrencyBet.get());
}

int StageOffer::MaxCurrencyReward() const {
    return Stage->GetMaxCurrencyReward(SoftCurrencyBet.get(), HardCurrencyBet.get());
}

float StageOffer::BonusMultiplier() const {
    int const plain = StageOffer{Stage, SoftCurrencyBet}.MaxCurrencyReward();
    if (plain <= 0) return 1;
    return std::nearbyint(static_cast<float>(MaxCurrencyReward()) / static_cast<float>(plain) * 10) / 10;
}

std::string StageOffer::BestBox() const {
    if (HardCurrencyBet)
        if (auto const& boxes = HardCurrencyBet->MatchGiftboxReferences; !boxes.empty() && !boxes.back().empty())
            return boxes.back();
    return Stage->RewardTiers.empty() ? "" : Stage->RewardTiers.back().GiftBoxReference;
}

std::vector<CollectionPointsDisplayData> StageOffer::MaxPoints(int userLevel) const {
    std::vector<CollectionPointsDisplayData> points;
    for (auto const& event :
         CollectionEventHelper::SortCollectionEventsViaDisplayPriority(Stage->GetAllAffectingCollectionEvents())) {
        int const most = event->MaxPointsPossible(*Stage, userLevel, SoftCurrencyBet.get(), HardCurrencyBet.get());
        points.push_back({{event->CollectionPointReference(), most}, event});
    }
    return points;
}
