/*
 * Runs a meter that fills with medals from boxes won in campaign stages and pays out a box when
 * full. BeginGrindIfNecessary opens a round, ProgressEarnedIfBoxEarned prices a won box,
 * AddNewProgressIfPossible books the medals, and CollectGiftBoxIfPossible claims the box and ends
 * the round. All of them share one stored record, which also sums how far below the player's best
 * stage or bet the medals were earned. That sum decides the stage and level of the box. The wait
 * between rounds starts with the round or with the claim, depending on a setting.
 */
#include "events/giftboxes/GiftBoxGrind.h"

#include "core/flow/EventManager.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/time/DateTimeJson.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/SinglePlayerRecord.h"
#include "data/local/StoredDate.h"
#include "data/local/Transaction.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "engine/services/Guid.h"
#include "events/battlepass/BattlePassPerks.h"
#include "events/giftboxes/BoxPayloads.h"
#include "events/giftboxes/GiftBoxGrants.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/BetScaleUnlockPolicy.h"
#include "match/hooks/LoggingDataHelper.h"
#include "player/User.h"
#include "services/analytics/QuizoraLogger.h"

// At least 1, since a meter that needs 0 medals would be full from the start.
static int MedalsRequired() {
    return std::max(SettingsStore::GetInt(Model::Settings::GIFTBOX_GRIND_PROGRESS_REQUIRED), 1);
}

struct MedalMeter : SinglePlayerRecord<MedalMeter> {
    MedalMeter()
        : SinglePlayerRecord("giftbox_grind") {}

    bool InProgress = false; // from its start until its box is claimed
    int MaxProgress = MedalsRequired();
    int TotalOffsets = 0; // how many stages or bets below the player's highest, summed over all medals
    int ProgressMade = 0;
    DateTime CooldownEndTime;
};

template <> struct Describe<MedalMeter> {
    static constexpr std::string_view model = "giftbox_grind";
    static constexpr FieldList fields{
        Field{"grind_in_progress", &MedalMeter::InProgress},
        Member<&MedalMeter::MaxProgress>,
        Field{"total_stage_offsets_from_hus", &MedalMeter::TotalOffsets},
        Member<&MedalMeter::ProgressMade>,
        Member<&MedalMeter::CooldownEndTime>,
    };
};

namespace Model::GiftBoxGrind {
namespace {

// Loads on demand, so the functions below need no Load before them.
MedalMeter& Meter() {
    Load();
    return *MedalMeter::Instance();
}

std::chrono::minutes Rest() {
    return std::chrono::minutes(SettingsStore::GetInt(Settings::GIFTBOX_GRIND_COOLDOWN_MINUTES));
}

bool RestsFromItsStart() { return SettingsStore::GetBool(Settings::GIFTBOX_GRIND_COOLDOWN_ON_SPAWN); }

int HighestBetIndex() {
    auto const highest = BetScaleUnlockPolicy::GetMaxUnlockedBet();
    return highest ? highest->BetIndex : 0;
}

// Must run after the medals were added: the balance before them is worked out by subtraction. When
// 2 medals raise the meter from 5 to 7, it passes 2 and 5.
void LogMedals(Stage const& stage, BetScale const* bet, int added, int finalTierIndex) {
    TransactionData data("grind_box_add_pts", stage.Reference);
    data.Data.SetMatchId(QuizoraLogger::MatchId()).SetItem(PROGRESS_ITEM_REFERENCE).SetBoxId(Guid::New());
    data.Data.SetQuestionNumber(finalTierIndex + 1);
    if (bet) data.Data.SetStock(NumberText(bet->BetIndex));
    QuizoraLogger::Transaction(PROGRESS_ITEM_REFERENCE, added, ProgressMade() - added, data);
}

}

void Load(bool force) { MedalMeter::Load(force); }
void Unload() { MedalMeter::Unload(); }

// A stored 0 counts as 1, which keeps PercentageProgressMade from dividing by zero.
int MaxProgress() { return std::max(Meter().MaxProgress, 1); }
int ProgressMade() { return Meter().ProgressMade; }
float PercentageProgressMade() { return static_cast<float>(ProgressMade()) / static_cast<float>(MaxProgress()); }
bool GrindInProgress() { return Meter().InProgress; }
bool IsCompleted() { return ProgressMade() >= MaxProgress(); }
// This getter may write: when EndOfWait answers another end than the stored one, the new end is
// saved.
DateTime CooldownEndTime() {
    auto& meter = Meter();
    if (auto const end = EndOfWait(meter.CooldownEndTime, Rest()); end != meter.CooldownEndTime) {
        meter.CooldownEndTime = end;
        meter.Write();
    }
    return meter.CooldownEndTime;
}
bool InCooldownForNextGrind() { return !QzoSystemTime::HasServerTime() || QzoSystemTime::Now() <= CooldownEndTime(); }
bool CanMakeProgressIfIncomplete() { return QzoSystemTime::HasServerTime() && GrindInProgress(); }
bool CanOnlyMakeProgressOnHUS() { return SettingsStore::GetBool(Settings::GIFTBOX_GRIND__H_U_S_ONLY); }

void BeginGrindIfNecessary() {
    if (GrindInProgress()) return;
    // Fixed for the whole round, so a later change of the setting does not move the goal of a
    // meter that is half full.
    Meter().MaxProgress = MedalsRequired();
    Meter().InProgress = true;
    // StartCooldown writes the record itself, so either branch saves the new round.
    if (RestsFromItsStart())
        StartCooldown();
    else
        Meter().Write();
}

void StartCooldown(std::optional<DateTime> start) {
    Meter().CooldownEndTime = start.value_or(QzoSystemTime::Now()) + Rest();
    Meter().Write();
}

// Leaves the goal and the end of the cooldown as they are.
void ResetProgress() {
    Meter().TotalOffsets = Meter().ProgressMade = 0;
    Meter().InProgress = false;
    Meter().Write();
}

// The bet decides when there is one: with 7 as the highest bet index, a bet of index 5 gives 2.
// Otherwise the distance between stages counts.
int StageOrBetOffsetFromMax(int, Stage const& stage, BetScale const* bet) {
    if (bet) return HighestBetIndex() - bet->BetIndex;
    // A room stands outside of the campaign's order, and is played at the player's highest stage.
    if (stage.IsLockedStage) return 0;
    return StageUnlockHelper::GetUserLastUnlockedStageIndex() - StageStore::GetIndex(stage.Reference);
}

bool CanMakeGrindProgress(int userLevel, Stage const& stage, BetScale const* bet) {
    if (!stage.IsCampaignStage || !CanMakeProgressIfIncomplete()) return false;
    // With the setting on, medals are earned only at an offset of exactly 0.
    return !CanOnlyMakeProgressOnHUS() || StageOrBetOffsetFromMax(userLevel, stage, bet) == 0;
}

int ProgressEarnedIfBoxEarned(User const& user, std::string const& giftBoxReference, Stage const& stage,
                              std::vector<GiftBoxStore::Row> const& availableBoxes, BetScale const* bet) {
    if (!CanMakeGrindProgress(user.Level, stage, bet)) return 0;
    auto const won = std::ranges::find_if(availableBoxes,
                                          [&](auto const& box) { return box && box->Reference == giftBoxReference; });
    if (won == availableBoxes.end()) return 0;
    // The order of the available boxes sets the price: the third has place 2 and earns 3 medals,
    // plus the bonus of the battle pass. A box that is not in the list earns none.
    auto const place = won - availableBoxes.begin();
    return static_cast<int>(place) + 1 +
           BattlePassPerks::BonusForBox(user, place,
                                        &BattlePassEventPointIncreasePerk::BonusGiftboxGrindProgressFromStageGiftboxes);
}

int AddNewProgressIfPossible(int userLevel, Stage const& stage, BetScale const* bet, int points, int finalTierIndex,
                             bool log) {
    if (!CanMakeGrindProgress(userLevel, stage, bet)) return 0;
    // With 8 of 10 medals on the meter, 5 points add only 2; the other 3 are lost.
    int const added = std::max(std::min(points, MaxProgress() - ProgressMade()), 0);
    // Weighted by medals: 2 medals won 3 stages below the highest add 6, so that dividing by the
    // medals gives the average.
    Meter().TotalOffsets += added * StageOrBetOffsetFromMax(userLevel, stage, bet);
    Meter().ProgressMade += added;
    if (log) LogMedals(stage, bet, added, finalTierIndex);
    if (added > 0) Meter().Write();
    return added;
}

int GetAverageStageOrBetOffset() {
    if (ProgressMade() <= 0) return 0;
    float const average = static_cast<float>(Meter().TotalOffsets) / static_cast<float>(ProgressMade());
    // Rounds up: offsets of 10 over 4 medals average 2.5 and give 3. The small deduction keeps a
    // float error just above a whole number from lifting it to the next one.
    return std::max(ToInteger<int>(std::ceil(average - 0.001f)), 0);
}

std::shared_ptr<Stage const> GetRewardGiftBoxStage() {
    // Never goes below the first stage: with 3 as the last unlocked index, an average of 5 is cut
    // to 3.
    int const below = CanOnlyMakeProgressOnHUS()
                          ? 0
                          : std::min(GetAverageStageOrBetOffset(), StageUnlockHelper::GetUserLastUnlockedStageIndex());
    auto const stage = below > 0 ? StageUnlockHelper::GetUserHighestUnlockedStageMinusX(below) : nullptr;
    return stage ? stage : StageUnlockHelper::GetUserLastUnlockedStage();
}

// The level is a stage index without bet scaling and a bet index with it; if no bet is found it is
// 0.
int GetRewardGiftBoxLevel(int) {
    if (!ABTests::IsActive(ABTests::BET_SCALING)) return StageStore::GetIndex(GetRewardGiftBoxStage()->Reference);
    int const below = CanOnlyMakeProgressOnHUS() ? 0 : std::min(GetAverageStageOrBetOffset(), HighestBetIndex());
    auto const bet = BetScaleUnlockPolicy::GetMaxUnlockedBetMinusX(below);
    return bet ? bet->BetIndex : 0;
}

void CollectGiftBoxIfPossible(User& user) {
    auto const box = GiftBoxStore::Get(ItemStore::GRIND_BOX);
    if (!box || !IsCompleted()) return;
    // With bet scaling the medals' offsets lower the level alone, and the stage stays the highest.
    // Without it they lower both.
    auto const stage = ABTests::IsActive(ABTests::BET_SCALING) ? StageUnlockHelper::GetUserLastUnlockedStage()
                                                               : GetRewardGiftBoxStage();
    // Stage and level must be read before ResetProgress, which clears the sums that they are
    // worked out from.
    int const boxLevel = GetRewardGiftBoxLevel(user.Level);
    TransactionData data(GiftBoxGrants::BOX_REWARD, stage->Reference);
    data.Data.SetGiftbox(box->Reference).SetLocation("lobby");
    LoggingDataHelper::RecordGiftboxTransaction(data);

    Com::Tarv::Sqlite::Transaction transaction;
    ResetProgress();
    // If the rest already began with the round, starting it here would make the player wait a
    // second time.
    if (!RestsFromItsStart()) StartCooldown();
    auto const drawn =
        box->GetRewardsAndRecordBoxOpened(StageStore::GetIndex(stage->Reference), boxLevel, user.Level, false);
    GrantedRewards const opened = GiftBoxGrants::GrantDrawn(user, box->Reference, drawn, data);
    transaction.Commit();
    // Triggered after the commit, so listeners hear only of rewards that are saved.
    EventManager::Trigger(EventKeys::GiftBoxCollectRewards, {.GrantedRewards = opened});
}

}
