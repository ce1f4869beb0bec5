/*
 * Works out what an owned expert costs to raise, raises him, and tells when he can be used again.
 * No timer runs: Use and the mission methods store moments, and the remaining time is computed
 * from the clock at each call. Upgrade relies on CanUpgrade and UpgradeCost, so the check and the
 * payment follow the same rules. Regular experts pay with cards, while legendary ones only need
 * enough stars among others.
 */
#include "lobby/experts/PlayerExpert.h"

#include "core/time/QzoSystemTime.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "data/settings/SettingsStore.h"
#include "events/EventService.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/goals/PlayerAchievementHelper.h"
#include "lobby/goals/PlayerGoalHelper.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"

namespace Model {

int PlayerExpert::GetSubjectStat(Question::SubjectType subject, int level) const {
    return Expert()->GetSubjectStat(subject, level == CURRENT_LEVEL ? Level : level);
}

int PlayerExpert::GetTotalStars(int level) const {
    return Expert()->GetTotalStars(level == CURRENT_LEVEL ? Level : level);
}

// Adds up the stars, at their present levels, of the owned regular experts of the same stage, so
// two with 4 and 6 stars give 10. Get may turn a first card into an expert on the way, so this can
// write.
int PlayerExpert::GetLegendaryStars() const {
    auto const own = Expert();
    if (!own->Legendary) return 0;
    int stars = 0;
    for (auto const& other : PlayerExpertStore::GetExpertsForStage(own->UnlockStageReference))
        if (auto const owned = other->Legendary ? nullptr : PlayerExpertStore::Get(other->Reference))
            stars += owned->GetTotalStars();
    return stars;
}

int PlayerExpert::CardsHeld() const {
    return Expert()->Legendary ? GetLegendaryStars() : Clamped<int>(PlayerItemStore::GetQuantity(Reference));
}

// StatLevel counts from 0 and levels from 1, so index Level is the row of the next level: at level
// 2, entry 2 describes level 3. At the highest level at() would throw, so callers ask IsMaxLevel
// first.
ExpertStatLevel PlayerExpert::NextLevel() const {
    return Expert()->LevelInfo()->StatLevel.at(static_cast<std::size_t>(std::max(Level, 0)));
}

int PlayerExpert::CardCost() const { return IsMaxLevel() ? std::numeric_limits<int>::max() : NextLevel().CardCost; }

ItemAmounts PlayerExpert::UpgradeCost() const {
    ItemAmounts cost;
    if (IsMaxLevel()) return cost;
    auto const own = Expert();
    // This tutorial step waives the coins but not the cards, and not for limited-time experts.
    bool const isPresent = FTUEManager::IsActive("ftue_experts_screen_upgrade") && !own->IsLimitedTimeExpert();
    if (!own->Legendary) cost[Reference] = NextLevel().CardCost;
    cost[ItemStore::SOFT_CURRENCY] = isPresent ? 0 : NextLevel().SoftCurrencyCost;
    return cost;
}

bool PlayerExpert::HasCardsToUpgrade(User const& user) const {
    if (IsMaxLevel()) return false;
    return Expert()->Legendary ? GetLegendaryStars() >= CardCost() : user.CanAfford(Reference, CardCost());
}

bool PlayerExpert::CanUpgrade(User const& user) const {
    return HasCardsToUpgrade(user) && user.CanAfford(UpgradeCost());
}

bool PlayerExpert::Upgrade(User& user, std::string const& location) {
    if (!CanUpgrade(user)) return false;
    TransactionData data("upgrade_expert_spend", Reference);
    // Filled in before the payment: Level is still the old one, hence the + 1, and CardsHeld still
    // includes the cards about to be spent.
    data.Data.SetExpertLevel(GetTotalStars(Level + 1))
        .SetExpertRarity(static_cast<int>(Rarity()))
        .SetAmount(CardsHeld())
        .SetLocation(location);

    Com::Tarv::Sqlite::Transaction transaction;
    // The level rises only after the payment has succeeded, and both are committed together.
    if (!user.Consume(UpgradeCost(), data)) return false;
    ++Level;
    Write();
    Utilities::PlayerGoalHelper::AddProgressForAllApplicablePlayerGoals(Goal::FulfillmentType::UpgradeExpert, 1);
    PlayerAchievementHelper::RecordUpgradeExpert();
    transaction.Commit();
    return true;
}

void PlayerExpert::ResetLevel() {
    Level = STARTING_LEVEL;
    Write();
}

void PlayerExpert::Use() {
    LastUseTime = QzoSystemTime::Now();
    EventTimeDiscountAtTimeOfUseTicks = GetEventTimeDiscount().count();
    Write();
}

TimeSpan PlayerExpert::GetEventTimeDiscount() const {
    auto const event = EventService::GetActiveDynamicEventOfType(DynamicEvent::Types::SpeedUp);
    auto const speedUp = event ? event->Row().FlashEventDataSpeedUp : std::nullopt;
    return speedUp && speedUp->AffectsExpert(*Expert()) ? speedUp->GetTimeDiscount(Cooldown()) : TimeSpan();
}

RemainingTimeData PlayerExpert::RemainingTimeForPowerUp() const {
    // With a cooldown of 60 minutes and a use 20 minutes ago, -20 + 60 leaves 40 before the
    // discount. The cap holds the rest to one cooldown even if LastUseTime lies ahead of the
    // clock.
    return {std::min(PastOrNever(LastUseTime) - QzoSystemTime::Now() + Cooldown(), Cooldown()),
            TimeDiscount{EventTimeDiscountAtTimeOfUse(), TimeDiscount::DiscountReason::DynamicEvent}};
}

bool PlayerExpert::CanUseForPowerUp() const { return RemainingTimeForPowerUp().AfterDiscount <= TimeSpan{}; }

int PlayerExpert::CompleteCost() const {
    auto const minutes = static_cast<float>(TotalMinutes(RemainingTimeForPowerUp().AfterDiscount));
    // At least 1, as it is a divisor. With 25 minutes left and 10 per gem, 2.5 rounds up to 3
    // gems.
    int const minutesPerGem = std::max(1, SettingsStore::GetInt(Settings::EXPERT_COOLDOWN_MINUTES_PER_HC));
    return ToInteger<int>(std::ceil(minutes / static_cast<float>(minutesPerGem)));
}

bool PlayerExpert::QuickComplete(User& user) {
    int const price = CompleteCost();
    if (!user.CanAfford(ItemStore::HARD_CURRENCY, price)) return false;
    TransactionData const data("expert_recover", Reference);
    Com::Tarv::Sqlite::Transaction transaction;
    if (!user.Consume(ItemStore::HARD_CURRENCY, &data, price)) return false;
    LastUseTime = {};
    EventTimeDiscountAtTimeOfUseTicks = 0;
    Write();
    transaction.Commit();
    return true;
}

void PlayerExpert::SpeedUpFromAd(TimeSpan span) {
    // An earlier use means an earlier end: 30 minutes move a use at 12:00 to 11:30. The limit
    // keeps the time from falling below the default DateTime.
    LastUseTime -= std::min(span, LastUseTime - DateTime());
    Write();
}

void PlayerExpert::DebugSetToRecover(int seconds) {
    // RemainingTimeForPowerUp solved for the time of use, so that the given seconds remain before
    // any discount.
    LastUseTime = QzoSystemTime::Now() - Cooldown() + std::chrono::seconds(seconds);
}

void PlayerExpert::SetMissionReturnTimeWithDuration(int minutes) {
    MissionReturnTime = QzoSystemTime::Now() + std::chrono::minutes(minutes);
    Write();
}

void PlayerExpert::ClearMissionReturnTime() {
    MissionReturnTime = {};
    Write();
}

// No mission takes two days.
bool PlayerExpert::IsOnMission() const { return PastOrNever(MissionReturnTime) > QzoSystemTime::Now(); }

RemainingTimeData PlayerExpert::RemainingTimeOnMission() const {
    return RemainingTimeData(MissionReturnTime - QzoSystemTime::Now());
}

RemainingTimeData PlayerExpert::RemainingTimeUntilCanUse() const {
    return IsOnMission() ? RemainingTimeOnMission() : RemainingTimeForPowerUp();
}

}
