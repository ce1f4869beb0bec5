/*
 * Resolves a stage's references, and derives its coin payouts and mastery from its own rows.
 * Reward tiers are bands: each names its last question, counted from 0, and its pay is shared
 * evenly by the questions since the tier before. Both tiers and mastery rows are walked from the
 * front and must ascend. The store gives campaign stages their index, which is the position in the
 * unsorted campaign list, and other code compares these indexes to tell who has come further.
 */
#include "lobby/stages/records/Stage.h"

#include "core/collections/ListExtensions.h"
#include "core/diagnostics/Log.h"
#include "core/numbers/Numbers.h"
#include "events/capsules/records/StageVedodovurMachine.h"
#include "events/leagues/records/Leaderboard.h"
#include "lobby/stages/records/LockedStage.h"
#include "match/bets/HardCurrencyBet.h"
#include "match/bets/ThemedStageBet.h"
#include "match/records/BetScale.h"
#include "match/records/QuestionTierValues.h"
#include "services/language/records/Translation.h"

namespace Model {

std::string Stage::Name() const { return TranslationStore::GetText(NameReference); }

std::vector<std::string> Stage::InfoText() const {
    std::vector<std::string> lines;
    for (auto const& reference : InfoTextReference) lines.push_back(TranslationStore::GetText(reference));
    return lines;
}

QuestionTierValuesStore::Row Stage::QuestionTierValues() const {
    return QuestionTierValuesStore::Get(QuestionTierValuesReference);
}

LeaderboardStore::Row Stage::Leaderboard() const { return LeaderboardStore::Get(LeaderboardReference); }

StageVedodovurMachineStore::Row Stage::StageVedodovurMachine() const {
    return StageVedodovurMachineStore::Get(StageVedodovurMachineReference);
}

// The link runs from the room to the stage, so it is searched backwards; none means that the stage
// is no room.
LockedStageStore::Row Stage::AsLockedStage() const {
    return LockedStageStore::Find([&](LockedStage const& locked) { return locked.LockedRoomReference == Reference; });
}

// Pays full tiers and a part of the one begun. With tiers ending at 2 and 4 that pay 300 and 400,
// four questions earn 300 plus half of 400, so 500. Beyond the last tier it is the whole sum.
int Stage::SoftCurrencyPayoutForRewardTier(int questionTierCount) const {
    float earned = 0;
    int bandStart = 0;
    for (auto const& band : RewardTiers) {
        int const bandEnd = band.QuestionTierIndex + 1;
        auto const pay = static_cast<float>(band.SoftCurrency);
        if (questionTierCount < bandEnd)
            return RoundToInt(earned + pay * static_cast<float>(questionTierCount - bandStart) /
                                           static_cast<float>(bandEnd - bandStart));
        earned += pay;
        bandStart = bandEnd;
    }
    return RoundToInt(earned);
}

int Stage::TotalSoftCurrencyPayout(HardCurrencyBet const* hardCurrencyBet) const {
    auto const ladder = QuestionTierValues();
    int total = 0; // of whole coins, as the ladder pays them
    for (int question = 0; ladder && question < ladder->TierCount(); ++question) {
        auto const band =
            std::ranges::find_if(RewardTiers, [&](auto const& tier) { return tier.QuestionTierIndex >= question; });
        // The tiers must cover the whole ladder; one question beyond them makes the total 0.
        if (band == RewardTiers.end()) return 0;
        // The -1 before the first tier makes its length right: ending at question 2, it holds 2 -
        // (-1) = 3 questions.
        int const previousEnd = band == RewardTiers.begin() ? -1 : std::prev(band)->QuestionTierIndex;
        double const share = static_cast<double>(band->SoftCurrency) / (band->QuestionTierIndex - previousEnd);
        // Rounded for each question, so the total can differ from the sum of the tiers: 100 over
        // three questions pays 33 each, 99 in all. The multiplier counts questions from 1.
        total += RoundToInt(
            share * (hardCurrencyBet ? hardCurrencyBet->GetSoftCurrencyMultiplierForQuestionTier(question + 1) : 1));
    }
    return total;
}

int Stage::GetMaxCurrencyReward(Game::ThemedStageBet const* themedBet, BetScale const* softCurrencyBet,
                                HardCurrencyBet const* hardCurrencyBet) const {
    // With a coin bet the first campaign stage is the measure, and not this one: its 2000 at a
    // multiplier of 5 make 10000. The product is formed in 64 bits and clamped, so it cannot wrap
    // around.
    if (softCurrencyBet)
        return Clamped<int>(std::int64_t{StageStore::GetFirstCampaignStage()->TotalSoftCurrencyPayout()} *
                            softCurrencyBet->BetMultiplier);
    int const total = TotalSoftCurrencyPayout(hardCurrencyBet);
    return themedBet ? themedBet->ModifiedCoinTierValue(total) : total;
}

// Gives the cash gained since the last requirement reached, and the distance from there to the
// next. With requirements of 0, 1000 and 5000, a total of 1500 gives 500 of 4000. Past the last
// one it is the whole total against the last requirement.
std::optional<Stage::MasteryProgress> Stage::GetStageMasteryProgress(std::int64_t cashTotal) const {
    if (StageMasteryInfo.empty()) return std::nullopt;
    int reached = 0;
    for (auto const& row : StageMasteryInfo) {
        if (row.Requirement > cashTotal)
            return MasteryProgress{Clamped<int>(cashTotal - reached), row.Requirement - reached};
        reached = row.Requirement;
    }
    return MasteryProgress{Clamped<int>(cashTotal), reached};
}

// The last row reached decides, by the level it names and not by a count of rows.
int Stage::GetMasteryStarsForStage(std::int64_t cashTotal) const {
    int stars = 0;
    for (auto const& row : StageMasteryInfo)
        if (row.Requirement <= cashTotal) stars = row.Level;
    return stars;
}

// One less than the number of rows, so four rows allow three stars; without rows it is 0 and not
// -1.
int Stage::GetMaxMasteryLevelForStage() const { return std::max(0, static_cast<int>(StageMasteryInfo.size()) - 1); }

}

// Rooms are left out even when marked as campaign stages, so they take up no index.
std::vector<StageStore::Row> StageStore::CampaignStages() {
    return All([](Model::Stage const& stage) { return stage.IsCampaignStage && !stage.IsLockedStage; });
}

std::vector<StageStore::Row> StageStore::GetAllCampaignStagesSortedAscendingByUnlockLevel() {
    return ListExtensions::OrderedBy(CampaignStages(), [](Row const& stage) { return stage->UnlockLevel; });
}

StageStore::Row StageStore::GetFirstCampaignStage() {
    return ListExtensions::First(GetAllCampaignStagesSortedAscendingByUnlockLevel());
}

// Event stages and rooms quietly get -1; only a reference that the store does not hold is logged
// as well.
int StageStore::GetIndex(std::string const& reference) {
    auto const stages = CampaignStages();
    auto const stage = std::ranges::find(stages, reference, [](Row const& each) { return each->Reference; });
    if (stage != stages.end()) return static_cast<int>(stage - stages.begin());
    if (!Contains(reference))
        Com::Tarv::Utilities::Log::Exception(
            "StageStore", "Attempted to find index of stage " + reference +
                              ", but it was not found in StageStore. It's possible that the stage is not active "
                              "for the user's current AB test, but that the reference is cached somewhere. Unable "
                              "to make a reasonable fallback. This will cause issues and should be fixed!");
    return -1;
}

// An index outside the list gives the nearest end: among ten stages, 12 gives the last and -3 the
// first.
StageStore::Row StageStore::GetStageAtIndex(int index) {
    auto const stages = CampaignStages();
    if (stages.empty()) return nullptr;
    return stages[static_cast<std::size_t>(std::clamp(index, 0, static_cast<int>(stages.size()) - 1))];
}

// The order of the two does not matter: indexes 2 and 5 are 3 apart either way.
int StageStore::NumberOfStagesBetweenStages(Model::Stage const& one, Model::Stage const& other) {
    return std::abs(GetIndex(one.Reference) - GetIndex(other.Reference));
}
