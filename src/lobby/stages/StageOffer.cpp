/*
 * Works out price and prizes from one stage and the bets chosen with it, without changing either.
 * The kind of stage decides the way: themed, target blaster and other event stages have their own
 * price rules, while a room takes its price from the player's record and its coins as a share of
 * the highest open stage. The bonus compares the offer with a copy of itself that lacks the gem
 * bet, so both sides run through the same reward calculation.
 */
#include "lobby/stages/StageOffer.h"

#include "app/Quizora.h"
#include "core/numbers/Numbers.h"
#include "events/LiveDynamicEvent.h"
#include "events/blaster/TargetBlasterMode.h"
#include "events/collection/LiveCollectionEvent.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/PvPMode.h"
#include "match/ThemedPvPMode.h"
#include "match/bets/HardCurrencyBet.h"
#include "player/User.h"

#include <cmath>
#include <numeric>

Game::ModeCost StageOffer::GetStageCost() const {
    if (ThemedBet) return Game::ThemedPvPMode::GetCost(*ThemedBet, *Stage);
    if (Stage->IsTargetBlasterStage())
        return Game::TargetBlasterMode::GetCost(*Stage, Stage->RelatedStageEvent()->AsDynamicEvent().get(), false);
    // Has to come after the target blaster test, or an event stage of that kind would be given an
    // empty cost.
    if (Stage->IsEventStage()) return {};
    auto const room = Stage->AsLockedStage();
    auto const base =
        room ? Model::PlayerLockedStageStore::Instance().GetPlayerLockedStage(*room).CostToPlay : Stage->BaseCost;
    return Game::PvPMode::GetCost(base, *Stage, SoftCurrencyBet.get(), HardCurrencyBet.get());
}

int StageOffer::MaxCurrencyReward() const {
    auto const room = Stage->AsLockedStage();
    if (!room) return Stage->GetMaxCurrencyReward(ThemedBet.get(), SoftCurrencyBet.get(), HardCurrencyBet.get());
    // A room's ladder pays a share of what the player's highest stage pays.
    auto const highest = StageUnlockHelper::GetMaxUnlockedStageByLevel(Quizora::User->Level);
    double const full = highest->GetMaxCurrencyReward(nullptr, SoftCurrencyBet.get(), HardCurrencyBet.get());
    // A highest stage paying 2000 and a share of 25 percent give 500. The product is a double, so
    // it cannot overflow an int before it is clamped.
    double const share = full * room->LockedStageRewards()->SoftCurrencyRewardPercentageOfHUS / 100;
    return Clamped<int>(std::llrint(share));
}

float StageOffer::BonusMultiplier() const {
    int const plain = StageOffer{Stage, SoftCurrencyBet, {}, ThemedBet}.MaxCurrencyReward();
    // Without a plain prize there is nothing to divide by, so the bonus counts as 1.
    if (plain <= 0) return 1;
    // Scaled by ten, rounded and scaled back: 250 against 150 is 1.667, then 17, then 1.7.
    return std::nearbyint(static_cast<float>(MaxCurrencyReward()) / static_cast<float>(plain) * 10) / 10;
}

// The last box of a list is taken as the best. An empty name at the end of the bet's list falls
// back to the stage's last reward tier.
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
        int const most =
            event->MaxPointsPossible(*Stage, userLevel, ThemedBet.get(), SoftCurrencyBet.get(), HardCurrencyBet.get());
        points.push_back({{event->CollectionPointReference(), most}, event});
    }
    // A room's own points are added only beside those of an event; with no event collecting here
    // the list stays empty.
    if (auto const room = Stage->AsLockedStage(); room && !points.empty()) {
        auto const values = room->GetCollectionPointValues(userLevel, SoftCurrencyBet.get(), HardCurrencyBet.get());
        // The start value 0.f keeps the sum a float. Three questions of 33.33 make 100; an int
        // start would cut off each step and end at 99.
        int const most = static_cast<int>(std::nearbyint(std::accumulate(values.begin(), values.end(), 0.f)));
        points.insert(points.begin(), {{room->LockedStageRewards()->CollectionPointReference, most}, nullptr});
    }
    return points;
}
