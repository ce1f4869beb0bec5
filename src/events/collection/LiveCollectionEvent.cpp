// What matches and boxes are worth in an event's points. The path of rewards is in CollectionEventPath.cpp.
#include "events/collection/LiveCollectionEvent.h"

#include "core/collections/ListExtensions.h"
#include "core/texts/StringExtensions.h"
#include "data/settings/SettingsStore.h"
#include "events/tugofwar/TugOfWar.h"
#include "events/tugofwar/TugOfWarRewards.h"
#include "lobby/stages/records/LockedStage.h"
#include "lobby/stages/records/Stage.h"
#include "lobby/tutorial/FtueEventScheduler.h"
#include "match/bets/HardCurrencyBet.h"
#include "match/bets/ThemedStageBet.h"
#include "match/records/BetScale.h"
#include "match/records/QuestionTierValues.h"
#include "rewards/RewardScaler.h"
#include "services/ads/records/AdPlacement.h"

std::shared_ptr<Model::Item const> LiveCollectionEvent::CollectionPoint() const {
    return ItemStore::Get(CollectionPointReference());
}

// The event's own icon stands in where it has no asset for the points.
std::shared_ptr<Sprite const> LiveCollectionEvent::CollectionPointIcon() const {
    auto const icon = GetAsset<Sprite>("CollectionPointIcon");
    return icon ? icon : Icon();
}

std::string LiveCollectionEvent::GetCollectionPointNameInGiftbox(bool plural) const {
    auto const& texts = Row().CollectionEventLangBundle;
    return TranslationStore::Format(plural ? texts.CollectionPointNameInGiftboxUnformattedPluralReference
                                           : texts.CollectionPointNameInGiftboxUnformattedSingularReference,
                                    {Name()});
}

std::string LiveCollectionEvent::StageRibbonGetPoints() const {
    return TextOf(Row().CollectionEventLangBundle.StageRibbonGetPointsReference);
}

std::string LiveCollectionEvent::StageRibbonMostPoints() const {
    return TextOf(Row().CollectionEventLangBundle.StageRibbonMostPointsReference);
}

// Multiplies by the setting once for each level that the box lies below the scaling index. With a
// setting of 0.5, an index of 5 and a box of level 3, 100 points become 100 * 0.5 * 0.5 = 25. A
// level below 0 leaves the points as they are.
float LiveCollectionEvent::ApplyPointMultiplier(int points, int boxLevel, int) const {
    if (boxLevel < 0) return static_cast<float>(points);
    int const levelsBelow = RewardScaler::GetDefaultCurrencyScalingIndex() - boxLevel;
    float const perLevel = SettingsStore::GetFloat(Model::Settings::COLLECTION_POINT_HUS_MOD);
    return static_cast<float>(points) * std::pow(perLevel, static_cast<float>(levelsBelow));
}

float LiveCollectionEvent::PointsForTier(Model::Stage const& stage, int rewardTierIndex, int userLevel,
                                         Model::BetScale const* bet) const {
    // The index counts the reward tiers of the stage, not its questions. One that the event has no
    // points for is worth 0.
    auto const& points = Row().QuestionTierPoints;
    if (rewardTierIndex < 0 || rewardTierIndex >= std::ssize(points)) return 0;
    // A bet takes the place of the stage: its index then sets the level for the scaling.
    return ApplyPointMultiplier(points[rewardTierIndex], bet ? bet->BetIndex : StageStore::GetIndex(stage.Reference),
                                userLevel);
}

// The points of each band of the ladder are spread evenly over its questions.
std::vector<float> LiveCollectionEvent::GetCollectionPointValues(Model::Stage const& stage, int userLevel,
                                                                 Model::BetScale const* bet,
                                                                 HardCurrencyBet const* gemBet) const {
    // Holds one value for each question so far, so its size is also the index of the first
    // question of the next band. With bands that end at rungs 2 and 4 and are worth 30 and 50, it
    // becomes 10, 10, 10, 25, 25. Questions above the last band get no value, so the list can be
    // shorter than the ladder, and without a ladder it is empty.
    std::vector<float> values;
    auto const ladder = stage.QuestionTierValues();
    for (int rung = 0; ladder && rung < ladder->TierCount(); ++rung) {
        auto const band = std::ranges::find(stage.RewardTiers, rung, &Model::RewardTier::QuestionTierIndex);
        if (band == stage.RewardTiers.end()) continue;
        int const first = static_cast<int>(values.size());
        // The divisor is the number of questions in the band. It is at least 1, because the values
        // so far end before this rung.
        float const each = PointsForTier(stage, static_cast<int>(band - stage.RewardTiers.begin()), userLevel, bet) /
                           static_cast<float>(rung + 1 - first);
        for (int question = first; question <= rung; ++question)
            values.push_back(gemBet ? each * gemBet->GetEventPointMultiplierForQuestionTier(question + 1) : each);
    }
    // A locked stage pays a percentage of the usual points: at 50, a value of 10 becomes 5.
    // Without a reward record for the room the values stay whole.
    auto const room = stage.AsLockedStage();
    if (auto const pay = room ? LockedStageRewardsStore::Get(room->LockedStageRewardsReference) : nullptr)
        for (float& value : values) value *= static_cast<float>(pay->OtherCollectionPointsPercentageOfHUS) / 100;
    return values;
}

int LiveCollectionEvent::MaxPointsPossible(Model::Stage const& stage, int userLevel,
                                           Game::ThemedStageBet const* themedBet, Model::BetScale const* bet,
                                           HardCurrencyBet const* gemBet) const {
    auto values = GetCollectionPointValues(stage, userLevel, bet, gemBet);
    if (themedBet)
        for (float& value : values) value = themedBet->ModifiedPointsValue(value);
    // Rounded once, after the sum, so that fractions are not lost at each question: three values
    // of 2.4 give 7, where rounding each of them would give 6.
    return RoundToInt(ListExtensions::Sum(values));
}

// The answer points into the event's row and is not a copy, so it must not outlive that row. The
// first entry for the box counts.
Model::CollectionGiftBoxPoints const*
LiveCollectionEvent::GetCollectionGiftBoxPointsForReference(std::string_view giftBox) const {
    for (auto const& points : Row().GiftBoxPoints)
        if (points.GiftBoxReference == giftBox) return &points;
    return nullptr;
}

bool LiveCollectionEvent::GuaranteesPointsInGiftBox(std::string_view giftBox) const {
    auto const* points = GetCollectionGiftBoxPointsForReference(giftBox);
    // The guarantee for the whole event covers only boxes that have an entry of their own.
    return points && (points->Guaranteed || Row().GuaranteeGiftBoxPoints);
}

int LiveCollectionEvent::MinCollectionPointsFromGiftBox(std::string_view giftBox, int boxLevel, int userLevel) const {
    auto const* points = GetCollectionGiftBoxPointsForReference(giftBox);
    return points ? PointsFromGiftBox(points->Min, boxLevel, userLevel) : 0;
}

int LiveCollectionEvent::MaxCollectionPointsFromGiftBox(std::string_view giftBox, int boxLevel, int userLevel) const {
    auto const* points = GetCollectionGiftBoxPointsForReference(giftBox);
    return points ? PointsFromGiftBox(points->Max, boxLevel, userLevel) : 0;
}

int LiveCollectionEvent::PointsFromGiftBox(int points, int boxLevel, int userLevel) const {
    // Rounded up, so that scaling down does not turn a small prize into nothing: 10 points at a
    // quarter are 2.5 and give 3.
    return ToInteger<int>(std::ceil(ApplyPointMultiplier(points, boxLevel, userLevel)));
}

// The points of a tug of war go to its scoreboards.
void LiveCollectionEvent::GrantPoints(int points) {
    // For 0 points neither the scoreboards nor the progress are touched.
    if (points == 0) return;
    Row().TugOfWarBoards ? TugOfWar::SendProgress(points, *this) : Progress()->AddProgress(points);
}

std::int64_t LiveCollectionEvent::ResultsWalletAmount(int pointsJustEarned) const {
    if (Row().TugOfWarBoards) return TugOfWar::ResultWalletAmount(*this, pointsJustEarned);
    // With 120 points waiting, 50 of them just earned, the answer is 70. The floor of 0 covers
    // points that no longer wait, as when they have been applied in the meantime.
    return std::max<std::int64_t>(std::int64_t{Progress()->UnAppliedProgress()} - pointsJustEarned, 0);
}

bool LiveCollectionEvent::ProcessLeaderboardResult(LeaderboardService::LeaderboardResult const& result) const {
    // Without scoreboards the result is not handed on, and the answer is false.
    return Row().TugOfWarBoards && TugOfWarRewards::ProcessLeaderboardResult(result, *this);
}

std::shared_ptr<Model::AdPlacement const> LiveCollectionEvent::AdPlacement() const {
    return AdPlacementStore::Get(Row().AdPlacementReference);
}

bool LiveCollectionEvent::HasMetRewardedAdRequirements() const {
    auto const placement = AdPlacement();
    // Without reward tiers the ad would be worth 0 points, so it is not offered.
    return placement && placement->Enabled && HasEarnedEnoughPointsForRewardedAd() &&
           HasPlayedEnoughGamesForRewardedAd() && !GetCollectionRewardTiers().empty();
}

bool LiveCollectionEvent::HasEarnedEnoughPointsForRewardedAd() const {
    auto const placement = AdPlacement();
    // A requirement below 1 asks for no points at all, and the progress is not looked at.
    return placement && (placement->CollectionPointsRequired < 1 ||
                         Progress()->RewardedAdOfferProgress >= placement->CollectionPointsRequired);
}

bool LiveCollectionEvent::HasPlayedEnoughGamesForRewardedAd() const {
    auto const placement = AdPlacement();
    return placement && Progress()->RewardedAdOfferGamesPlayed >= placement->GamesInterval;
}

int LiveCollectionEvent::PointsForRewardedAd() const {
    Tiers const tiers = GetCollectionRewardTiers();
    if (tiers.empty()) return 0;
    float const share = SettingsStore::GetFloat(Model::Settings::COLLECTION_EVENT_AD_COLLECTION_REWARD_MOD);
    // A share of the BasePoints of the last tier: at 0.25 and 400 points the ad gives 100.
    return ToInteger<int>(share * static_cast<float>(tiers.back().BasePoints));
}

// A plain collection event and a themed room get along; no other two do.
bool LiveCollectionEvent::SuppressedByFTUE() const {
    // An event of the tutorial is not held back by the others of its kind.
    if (IsFTUEEvent() || !FtueEventScheduler::HasFTUEEventInProgress()) return false;
    return std::ranges::any_of(FtueEventScheduler::AllFTUEEventsInProgress(), [this](auto const& running) {
        auto const shown = running ? running->AsCollectionEvent() : nullptr;
        // As sets the two types compare in either order. Two events of the same type make a set of
        // one, which differs from the pair, so this event is held back. Running events that are no
        // collection events do not count.
        return shown && std::set{shown->Type(), Type()} != std::set{Types::BasicCollection, Types::ThemedRoom};
    });
}
