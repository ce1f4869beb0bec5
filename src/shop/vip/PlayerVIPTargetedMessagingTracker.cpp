/*
 * Remembers when membership messages were shown and counts the actions completed since, per
 * benefit. The state lives in RunState in two forms: the stored record of texts and a map parsed
 * from it. Reads of benefits use the map, and Track changes both together so that they agree. The
 * functions reach the state through Tracking, which loads it on first use, so callers need not
 * call Load themselves. The time of the last message of any kind sits in the same record under a
 * reserved key and never enters the map.
 */
#include "shop/vip/PlayerVIPTargetedMessagingTracker.h"

#include "core/collections/JsonPayload.h"
#include "core/diagnostics/Log.h"
#include "core/texts/Format.h"
#include "core/time/TimeTools.h"
#include "data/local/PlayerDataDictionary.h"
#include "data/local/StoredDate.h"
#include "engine/frame/RunState.h"

namespace {

struct TargetedMessagingData {
    std::string LastShownTimeString;
    int NumActionsCompletedSinceLastShown = 0;
};

struct MessageTracking {
    std::shared_ptr<PlayerDataDictionary<std::string>> Record;
    OrderedMap<std::string, TargetedMessagingData> ByBenefit;
};

}

template <> struct Describe<TargetedMessagingData> {
    static constexpr FieldList fields{
        Member<&TargetedMessagingData::LastShownTimeString>,
        Member<&TargetedMessagingData::NumActionsCompletedSinceLastShown>,
    };
};

namespace Model::PlayerVIPTargetedMessagingTracker {
namespace {

constexpr std::string_view origin = "PlayerVIPTargetedMessagingTracker";

MessageTracking& Tracking() {
    Load();
    return RunState<MessageTracking>();
}

// The result is a copy, so a change to it counts only once it is passed to Track. An unknown
// benefit gives a count of 0.
TargetedMessagingData DataOf(std::string const& benefit) {
    auto const* data = Tracking().ByBenefit.get_if(benefit);
    return data ? *data : TargetedMessagingData();
}

void Track(std::string const& benefit, TargetedMessagingData const& data) {
    auto& [record, byBenefit] = Tracking();
    // The limit concerns new benefits only. With 49 in the map a fiftieth is dropped silently,
    // while the known ones are still updated.
    if (!byBenefit.contains(benefit) && static_cast<int>(byBenefit.size()) >= MAX_KEYS) return;
    byBenefit.insert_or_assign(benefit, data);
    record->Set(benefit, JsonSerializable::Serialize(data));
    record->Write();
}

}

void Load(bool force) {
    // Load asks Loaded and not Tracking, which would call Load again without end.
    if (Loaded() && !force) return;
    MessageTracking tracking{PlayerDataDictionary<std::string>::ReadOrCreate("vip_targeted_messaging_tracker"), {}};
    for (auto const& [key, text] : *tracking.Record) {
        // The text under this key is a bare date, not a serialized entry.
        if (key == LAST_UPSELL_OR_MSG_SHOWN_TIME_KEY) continue;
        if (auto const data = JsonPayload::Parse<TargetedMessagingData>(text))
            tracking.ByBenefit.insert_or_assign(key, *data);
        else
            Com::Tarv::Utilities::Log::Exception(origin, "Unreadable entry for " + key);
    }
    // The state is replaced only after the whole record has been read, so a forced reload swaps
    // the old one out in a single step.
    RunState<MessageTracking>() = std::move(tracking);
}

void Unload() { RunState<MessageTracking>() = {}; }

bool Loaded() { return RunState<MessageTracking>().Record != nullptr; }

DateTime LastUpsellOrTargetedMessagingShownTime() {
    auto const* text = Tracking().Record->TryGetValue(LAST_UPSELL_OR_MSG_SHOWN_TIME_KEY);
    return text ? PastOrNever(ReadStoredDate(origin, *text)) : DateTime();
}

void RecordVIPUpsellModalShown(DateTime shown) {
    Tracking().Record->Set(LAST_UPSELL_OR_MSG_SHOWN_TIME_KEY, TimeTools::StringFromDate(shown));
    Tracking().Record->Write();
}

void RecordActionCompleteForBenefit(std::string const& benefit) {
    // A benefit with the reserved name would overwrite the shared date in the record.
    if (benefit == LAST_UPSELL_OR_MSG_SHOWN_TIME_KEY) return;
    auto data = DataOf(benefit);
    ++data.NumActionsCompletedSinceLastShown;
    Track(benefit, data);
}

void RecordTargetedMessageShownForBenefit(std::string const& benefit, DateTime shown) {
    if (benefit == LAST_UPSELL_OR_MSG_SHOWN_TIME_KEY) return;
    // A targeted message also counts as a message of any kind, so both dates are set, and the
    // benefit's count starts again at 0.
    RecordVIPUpsellModalShown(shown);
    Track(benefit, {TimeTools::StringFromDate(shown), 0});
}

int GetNumActionsCompletedForBenefitSinceMessageLastShown(std::string const& benefit) {
    return DataOf(benefit).NumActionsCompletedSinceLastShown;
}

DateTime GetMessageLastShownTimeForBenefit(std::string const& benefit) {
    return PastOrNever(ReadStoredDate(origin, DataOf(benefit).LastShownTimeString));
}

void Reset() {
    RecordVIPUpsellModalShown({});
    // The loop walks a copy, because Track writes to the map itself. The benefits stay known and
    // only their data is cleared.
    for (auto const tracked = Tracking().ByBenefit; auto const& [benefit, data] : tracked) Track(benefit, {});
}

std::vector<std::string> DebugGetListOfAllMessageTrackingData() {
    std::vector<std::string> lines;
    for (auto const& [benefit, data] : Tracking().ByBenefit)
        lines.push_back(Format("{0}: LastShownTime: {1}, NumActionsCompletedSinceLastShown: {2}",
                               {benefit, data.LastShownTimeString, data.NumActionsCompletedSinceLastShown}));
    return lines;
}

}
