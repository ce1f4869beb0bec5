// Playing again right away may cost less. Each results screen rolls once: a success grants or raises the discount and
// makes the next one less likely, a failure makes it more likely. A match from the lobby begins a new run.
//
// Discounts are fractions: 0.25 is a quarter off.
#pragma once
#include "core/chance/Random.h"
#include "data/local/PlayerData.h"

struct PlayerReplayDiscountData : PlayerRecord<PlayerReplayDiscountData> {
    static constexpr char const* RECORD_REFERENCE = "player_replay_discount";
    using PlayerRecord::PlayerRecord;

    float CurrentDiscountChance = 0;
    float CurrentDiscountPercent = 0;
    bool IsActive = false; // it belongs to the run of replays that is going on
    int NumOfConsecutiveReplays = 0;
};

template <> struct Describe<PlayerReplayDiscountData> {
    using Record = PlayerReplayDiscountData;
    static constexpr std::string_view model = "player_replay_discount";
    static constexpr FieldList fields{
        Field{"discount_chance", &Record::CurrentDiscountChance},
        Field{"discount_percent", &Record::CurrentDiscountPercent},
        Member<&Record::IsActive>,
        Field{"number_of_replays", &Record::NumOfConsecutiveReplays},
    };
};

class ReplayDiscountDiscounter {
public:
    // Begins a run unless one is going on. After a match that gives no discount it leaves everything alone.
    explicit ReplayDiscountDiscounter(bool matchGivesDiscount = true);

    static bool IsEnabled();
    static bool ResetDiscountOnExit();
    // All are 0 outside of a run.
    float CurrentDiscountPercent() const { return InRun() ? record->CurrentDiscountPercent : 0; }
    float CurrentDiscountChance() const { return InRun() ? record->CurrentDiscountChance : 0; }
    int NumOfConsecutiveReplays() const { return InRun() ? record->NumOfConsecutiveReplays : 0; }

    // The roll; true when it granted or raised the discount. At the highest discount there is none.
    bool UpdateDiscount() { return UpdateDiscounter(false, false); }
    bool UpdateDiscounter(bool forceTrigger, bool forceNoTrigger);
    void IncrementNumOfConsecutivePlays();
    // Ends the run.
    void ResetDiscountPercent();

    // For the lobby, when it starts a match.
    static void ResetPlayerDataForFirstReplay();
    // The stored replays in a row, and the stored discount in whole percent.
    static int GetLoggingRank();
    static int GetLoggingAmount();
    // As the player reads a discount: in percent, with one decimal at most.
    static double AsPercent(float fraction);

private:
    bool InRun() const { return record && record->IsActive; }
    void ResetPlayerDiscountData();

    Random random;
    std::shared_ptr<PlayerReplayDiscountData> record; // none where there is no discount
};
