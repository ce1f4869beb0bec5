// An expert whom the player owns: the level that cards and coins have raised, and the rest after each use.
#pragma once
#include "core/time/DateTimeJson.h"
#include "data/local/PlayerData.h"
#include "events/RemainingTimeData.h"
#include "lobby/experts/records/Expert.h"
#include "rewards/ItemAmounts.h"

namespace Model {
class User;

struct PlayerExpert : PlayerRecord<PlayerExpert> {
    static constexpr int STARTING_LEVEL = 1;
    static constexpr int CURRENT_LEVEL = -1;
    using PlayerRecord::PlayerRecord;

    DateTime LastUseTime;
    DateTime MissionReturnTime;
    std::int64_t EventTimeDiscountAtTimeOfUseTicks = 0;
    int Level = STARTING_LEVEL;

    ExpertStore::Row Expert() const { return ExpertStore::Get(Reference); }
    Item::Rarities Rarity() const { return Expert()->Rarity(); }
    int MaxLevel() const { return Expert()->MaxLevel(); }
    bool IsMaxLevel() const { return Level >= MaxLevel(); }
    bool IsMinLevel() const { return Level == STARTING_LEVEL; }
    int GetSubjectStat(Question::SubjectType subject, int level = CURRENT_LEVEL) const;
    int GetTotalStars(int level = CURRENT_LEVEL) const;

    // A legendary expert needs no cards, but so many stars of the other experts of the stage. They are not spent.
    int GetLegendaryStars() const;
    // The cards or legendary stars that the player has, and how many the next level takes.
    int CardsHeld() const;
    int CardCost() const;
    ItemAmounts UpgradeCost() const;
    bool HasCardsToUpgrade(User const& user) const;
    bool CanUpgrade(User const& user) const;
    bool Upgrade(User& user, std::string const& location);
    void ResetLevel();

    // Starts the rest. An event that shortens it now does so for good.
    void Use();
    TimeSpan GetEventTimeDiscount() const;
    bool EligibleForTimeDiscount() const { return GetEventTimeDiscount() > TimeSpan{}; }
    TimeSpan EventTimeDiscountAtTimeOfUse() const { return TimeSpan(EventTimeDiscountAtTimeOfUseTicks); }
    RemainingTimeData RemainingTimeForPowerUp() const;
    bool CanUseForPowerUp() const;
    // What it costs in gems to end the rest now.
    int CompleteCost() const;
    bool QuickComplete(User& user);
    void SpeedUpFromAd(TimeSpan span);
    void DebugSetToRecover(int seconds);

    void SetMissionReturnTimeWithDuration(int minutes);
    void ClearMissionReturnTime();
    bool IsOnMission() const;
    RemainingTimeData RemainingTimeOnMission() const;

    // Neither resting nor away.
    bool CanUse() const { return !IsOnMission() && CanUseForPowerUp(); }
    RemainingTimeData RemainingTimeUntilCanUse() const;

private:
    ExpertStatLevel NextLevel() const;
    TimeSpan Cooldown() const { return std::chrono::minutes(Expert()->CoolDownMinutes); }
};

}

template <> struct Describe<Model::PlayerExpert> {
    using Record = Model::PlayerExpert;
    static constexpr std::string_view model = "player_expert";
    static constexpr FieldList fields{
        Member<&Record::LastUseTime>,
        Member<&Record::MissionReturnTime>,
        Field{"time_discount_at_time_of_use_ticks", &Record::EventTimeDiscountAtTimeOfUseTicks},
        Member<&Record::Level>,
    };
};
