/*
 * Keeps the player's capsule machines in numbered save slots, each a paged list of texts whose
 * prefixes tell what they hold. Load reads the slots and sorts them into machines in use and free
 * places, kept apart for events and stages. GetMachine hands out the shared object of a known
 * machine or a fresh one without a slot. WriteMachine finds a slot for a new machine, if need be
 * by evicting the event machine unused for longest, and saves it. Before Load, GetMachine returns
 * null and WriteMachine does nothing.
 */
#include "events/capsules/PlayerVedodovurMachineStore.h"

#include "core/collections/ListExtensions.h"
#include "core/numbers/MathTools.h"
#include "core/time/TimeTools.h"
#include "data/local/PagedCollections.h"
#include "data/local/Transaction.h"
#include "data/settings/SettingsStore.h"
#include "engine/frame/RunState.h"
#include "events/capsules/records/VedodovurCost.h"
#include "lobby/stages/records/Stage.h"

namespace {

constexpr std::string_view EVENT_MACHINE_STR_COLLECTION_PREFIX = "vedodovur_machine_";
// Begins with the event prefix as well, but the number follows directly there:
// "vedodovur_machine_0" and "vedodovur_machine_stage_0" stay distinct.
constexpr std::string_view STAGE_MACHINE_STR_COLLECTION_PREFIX = "vedodovur_machine_stage_";

// These prefixes are part of the saved data: after a change, older entries are no longer
// recognised. Parse tries each prefix on each entry, so none may be the beginning of another.
constexpr std::string_view MACHINE_REFERENCE_PREFIX = "reference=";
constexpr std::string_view MACHINE_LAST_USE_TIME_PREFIX = "last_use_time=";
constexpr std::string_view MACHINE_DISCOUNT_CHANCE_PREFIX = "dc=";
constexpr std::string_view MACHINE_DISCOUNT_PERCENTAGE_PREFIX = "dp=";
constexpr std::string_view MACHINE_LAST_USE_SEGMENTATION = "last_use_segment=";
constexpr std::string_view MACHINE_LAST_REWARD_SEGMENTATION = "last_reward_segment=";
constexpr std::string_view MACHINE_COMPLETE_CLAIMED_REWARD_PREFIX = "ccr=";
constexpr std::string_view MACHINE_CLAIMED_REWARD_PREFIX = "cr=";
constexpr std::string_view MACHINE_LAST_BET_INDEX_PREFIX = "last_bet_index=";

// Reference, last use, discount chance, discount percent, cost segment, reward segment, complete
// reward and bet index. A new kind of entry must be counted here.
constexpr int entriesBesidesClaims = 8;
int PagesOfAMachine() {
    int const entries = PlayerVedodovurMachine::MAX_CLAIMED_REWARDS + entriesBesidesClaims;
    // 190 claims and 8 others make 198 entries. If a page held 50, the quotient of 3.96 would be
    // rounded up to 4 pages.
    return MathTools::CorrectFloatingPointImprecisionCeil(static_cast<float>(entries) / PlayerData::MAX_KEYS, 0.0001f);
}

using Slot = std::shared_ptr<PlayerDataStringCollection>;
using PlayerMachine = std::shared_ptr<PlayerVedodovurMachine>;

// Ties a machine to its place, so that later writes go to the same slot.
struct SavedMachine {
    Slot SaveSlot;
    PlayerMachine Machine;
};

struct SavedMachines {
    OrderedMap<std::string, SavedMachine> InUse; // by the machine's reference
    std::vector<Slot> FreeEventSaveSlots;
    std::vector<Slot> FreeStageSaveSlots;
};

// An empty optional means not loaded, which is different from loaded without a machine.
std::optional<SavedMachines>& Saved() { return RunState<std::optional<SavedMachines>>(); }

// A date that nobody can read counts as none: the place is free.
std::optional<DateTime> ReadDate(std::string_view text) {
    if (text.empty()) return std::nullopt;
    try {
        return TimeTools::UTCDateFromString(text);
    } catch (InvalidFormat const&) {
        return std::nullopt;
    }
}

// Collects what the entries of one slot tell. Reference is a view, so the slot's text must outlast
// its use. LastUseTime stands apart from Progress so that a missing date can be told from the zero
// date.
struct Entries {
    std::string_view Reference;
    std::optional<DateTime> LastUseTime;
    PlayerVedodovurMachine::Progress Progress;
};

// What each kind of entry tells. A text that can't be read counts as 0 or none.
constexpr std::pair<std::string_view, void (*)(Entries& read, std::string_view value)> entryKinds[]{
    {MACHINE_REFERENCE_PREFIX, [](Entries& read, std::string_view value) { read.Reference = value; }},
    {MACHINE_LAST_USE_TIME_PREFIX, [](Entries& read, std::string_view value) { read.LastUseTime = ReadDate(value); }},
    {MACHINE_DISCOUNT_CHANCE_PREFIX,
     [](Entries& read, std::string_view value) {
         read.Progress.DiscountChance = ReadNumber<float>(value).value_or(0);
     }},
    {MACHINE_DISCOUNT_PERCENTAGE_PREFIX,
     [](Entries& read, std::string_view value) {
         read.Progress.DiscountPercent = ReadNumber<float>(value).value_or(0);
     }},
    {MACHINE_LAST_USE_SEGMENTATION,
     [](Entries& read, std::string_view value) { read.Progress.LastCostSegment = VedodovurCostStore::Get(value); }},
    {MACHINE_LAST_REWARD_SEGMENTATION,
     [](Entries& read, std::string_view value) {
         // A segment that is no longer found stays null here, and the machine's constructor
         // chooses another.
         read.Progress.LastRewardSegment = VedodovurMachineRewardsStore::Get(value);
     }},
    {MACHINE_COMPLETE_CLAIMED_REWARD_PREFIX,
     [](Entries& read, std::string_view value) {
         read.Progress.MachineCompleteClaimedReward = PlayerVedodovurClaimedReward::DeserializeFrom(value);
     }},
    {MACHINE_CLAIMED_REWARD_PREFIX,
     [](Entries& read, std::string_view value) {
         // An unreadable claim is left out, and the others keep their order.
         if (auto claim = PlayerVedodovurClaimedReward::DeserializeFrom(value))
             read.Progress.ClaimedRewards.push_back(std::move(*claim));
     }},
    {MACHINE_LAST_BET_INDEX_PREFIX,
     [](Entries& read, std::string_view value) {
         int const index = ReadNumber<int>(value).value_or(0);
         // Write puts -1 for a machine without a chosen bet; it is skipped here, so the index
         // stays unset.
         if (index >= 0) read.Progress.LastUsedBetIndex = static_cast<unsigned>(index);
     }},
};

// None for a place that holds no machine, or one that the game no longer has.
PlayerMachine Parse(PlayerDataStringCollection const& entries) {
    Entries read;
    // The base values go in before the entries are read: a slot without discount entries keeps
    // them, and a stored value, even 0, replaces them.
    read.Progress.DiscountChance = SettingsStore::GetFloat(Model::Settings::VEDODOVUR_DISCOUNT_DISCOUNT_CHANCE_BASE);
    read.Progress.DiscountPercent = SettingsStore::GetFloat(Model::Settings::VEDODOVUR_DISCOUNT_DISCOUNT_BASE);
    for (std::string_view const entry : entries.AsList())
        for (auto const& [prefix, tell] : entryKinds)
            if (entry.starts_with(prefix)) tell(read, entry.substr(prefix.size()));

    auto machine = VedodovurMachineStore::Get(read.Reference);
    // Without a date the machine could not be ranked for eviction. ReadSlots lists such a slot as
    // free, and the next machine written there clears it.
    if (!machine || !read.LastUseTime) return nullptr;
    read.Progress.LastUseTime = *read.LastUseTime;
    return std::make_shared<PlayerVedodovurMachine>(std::move(machine), std::move(read.Progress));
}

void ReadSlots(SavedMachines& saved, std::string_view prefix, int count, std::vector<Slot>& freeSlots) {
    // With a count of 3, slots 0, 1 and 2 are read; whatever is saved under higher numbers is left
    // alone.
    for (int number = 0; number < count; ++number) {
        auto slot =
            std::make_shared<PlayerDataStringCollection>(std::string(prefix) + NumberText(number), PagesOfAMachine());
        // The slot is moved only after parsing, in one branch or the other, so it ends up either
        // in use or free.
        if (auto const machine = Parse(*slot))
            saved.InUse.insert_or_assign(machine->MachineModel()->Reference, SavedMachine{std::move(slot), machine});
        else
            freeSlots.push_back(std::move(slot));
    }
}

// Only machines of events make room: what was paid for on a stage stays.
Slot EvictLastRecentlyUsedMachine(SavedMachines& saved) {
    SavedMachine const* oldest = nullptr;
    // The comparison is strict, so of two machines with the same last use the one met first is
    // evicted.
    for (auto const& [reference, candidate] : saved.InUse)
        if (!candidate.Machine->MachineModel()->IsStageVedodovurMachine() &&
            (!oldest || candidate.Machine->State().LastUseTime < oldest->Machine->State().LastUseTime))
            oldest = &candidate;
    // Only stage machines are in use, so no place can be made.
    if (!oldest) return nullptr;
    // Slot and key are copied because oldest points into the entry that erase destroys.
    Slot const slot = oldest->SaveSlot;
    saved.InUse.erase(std::string(oldest->Machine->MachineModel()->Reference));
    return slot;
}

Slot TakeSlot(SavedMachines& saved, Model::VedodovurMachine const& machine) {
    auto& freeSlots = machine.IsStageVedodovurMachine() ? saved.FreeStageSaveSlots : saved.FreeEventSaveSlots;
    // A stage machine can also end up in the slot of an evicted event machine. Load still finds it
    // there, since Parse goes by the entries and not by the slot's prefix.
    if (freeSlots.empty()) return EvictLastRecentlyUsedMachine(saved);
    Slot slot = std::move(freeSlots.front());
    freeSlots.erase(freeSlots.begin());
    return slot;
}

void Write(PlayerVedodovurMachine const& machine, PlayerDataStringCollection& entries) {
    auto const& state = machine.State();
    auto const add = [&](std::string_view prefix, std::string const& value) {
        entries.Add(std::string(prefix) + value);
    };
    // Clearing and refilling are committed together, so an interruption can't leave the slot empty
    // or half written.
    Com::Tarv::Sqlite::Transaction transaction;
    entries.Clear();
    add(MACHINE_REFERENCE_PREFIX, machine.MachineModel()->Reference);
    add(MACHINE_LAST_USE_TIME_PREFIX, TimeTools::StringFromDate(state.LastUseTime));
    add(MACHINE_DISCOUNT_CHANCE_PREFIX, DisplayText(state.DiscountChance));
    add(MACHINE_DISCOUNT_PERCENTAGE_PREFIX, DisplayText(state.DiscountPercent));
    // A missing segment gets no entry, which on reading has the same effect as one that isn't
    // found.
    if (state.LastCostSegment) add(MACHINE_LAST_USE_SEGMENTATION, state.LastCostSegment->Reference);
    if (state.LastRewardSegment) add(MACHINE_LAST_REWARD_SEGMENTATION, state.LastRewardSegment->Reference);
    if (state.MachineCompleteClaimedReward)
        add(MACHINE_COMPLETE_CLAIMED_REWARD_PREFIX, state.MachineCompleteClaimedReward->Serialize());
    // Written in the order of the pulls, which reading restores by appending.
    for (auto const& claim : state.ClaimedRewards) add(MACHINE_CLAIMED_REWARD_PREFIX, claim.Serialize());
    add(MACHINE_LAST_BET_INDEX_PREFIX,
        state.LastUsedBetIndex ? NumberText(*state.LastUsedBetIndex) : std::string("-1"));
    transaction.Commit();
}

}

void PlayerVedodovurMachineStore::Load(bool force) {
    // Another load would replace the machine objects that callers may still hold, so it has to be
    // forced.
    if (Loaded() && !force) return;
    // Built apart and put in place at the end, so the earlier machines stay available until all
    // slots are read.
    SavedMachines saved;
    ReadSlots(saved, EVENT_MACHINE_STR_COLLECTION_PREFIX,
              SettingsStore::GetInt(Model::Settings::MAX_NUM_VEDODOVUR_MACHINES_TO_REMEMBER), saved.FreeEventSaveSlots);
    // One slot for each campaign stage.
    ReadSlots(saved, STAGE_MACHINE_STR_COLLECTION_PREFIX, static_cast<int>(StageStore::CampaignStages().size()),
              saved.FreeStageSaveSlots);
    Saved() = std::move(saved);
}

void PlayerVedodovurMachineStore::Unload() { Saved().reset(); }

// Callers must test for null: there is an instance only between Load and Unload.
PlayerVedodovurMachineStore* PlayerVedodovurMachineStore::Instance() {
    return Saved() ? &RunState<PlayerVedodovurMachineStore>() : nullptr;
}

PlayerMachine PlayerVedodovurMachineStore::GetMachine(PlayerVedodovurMachine::Machine const& machine,
                                                      PlayerStats const& playerStats) {
    if (!Loaded()) return nullptr;
    // The object is shared, so a holder's changes are seen by later callers even before they are
    // written.
    if (auto const* const known = Saved()->InUse.get_if(machine->Reference)) return known->Machine;
    // Not registered: until WriteMachine is called, each request for this machine gives a separate
    // object.
    return std::make_shared<PlayerVedodovurMachine>(machine, playerStats);
}

void PlayerVedodovurMachineStore::WriteMachine(PlayerMachine const& playerMachine) {
    if (!Loaded()) return;
    auto const& machine = *playerMachine->MachineModel();
    auto const* const known = Saved()->InUse.get_if(machine.Reference);
    // A known machine keeps its slot; only a new one may cost another machine its place.
    Slot const slot = known ? known->SaveSlot : TakeSlot(*Saved(), machine);
    // Without a place the machine is neither registered nor saved.
    if (!slot) return;
    // Also makes this object the one that GetMachine hands out from now on, should the caller have
    // brought a different one.
    Saved()->InUse.insert_or_assign(machine.Reference, SavedMachine{slot, playerMachine});
    Write(*playerMachine, *slot);
}
