/*
 * Remembers for each notice how far its wordings have advanced and up to which time that was
 * recorded. The state is held twice: as JSON texts in a persisted dictionary and as parsed
 * records, from which all reads are answered. Load fills the records from the texts, and
 * SetTrackerAtKey writes to both. Load should run before the first read, because reading does not
 * load by itself and treats an unknown notice as never used.
 */
#include "services/notifications/PlayerNotificationVariantTracker.h"

#include "core/collections/JsonPayload.h"
#include "core/diagnostics/Log.h"
#include "core/texts/Format.h"
#include "core/time/TimeTools.h"
#include "data/local/PagedCollections.h"
#include "engine/frame/RunState.h"

using Model::PlayerNotificationVariantTracker::NotificationUsage;

template <> struct Describe<NotificationUsage> {
    // The names in quotes are the keys in the stored JSON. Changing one would cut off the entries
    // that players already have.
    static constexpr FieldList fields{
        Field{"UsageIndex", &NotificationUsage::UsageIndex},
        Field{"schedule_time_string", &NotificationUsage::scheduleTimeString},
    };
};

namespace Model::PlayerNotificationVariantTracker {
namespace {

struct Usages {
    std::optional<PlayerDataVariableKeyDictionary> serializedNotificationUsages;
    OrderedMap<std::string, NotificationUsage> notificationUsages;
};

// None for what no version of the game has written.
std::optional<NotificationUsage> Read(std::string const& text) try {
    auto const usage = JsonPayload::Parse<NotificationUsage>(text);
    // The result is dropped on purpose: parsing the date now lets a Failure surface here, where it
    // makes the entry unreadable, instead of later when a notice is scheduled.
    if (usage) usage->ScheduleTime();
    return usage;
} catch (Failure const&) {
    return std::nullopt;
}

}

DateTime NotificationUsage::ScheduleTime() const { return TimeTools::UTCDateFromString(scheduleTimeString); }

void Load(bool force) {
    if (Loaded() && !force) return;
    // The names refer to the stored state itself, so the loop below fills it directly. With force,
    // records already in memory are thrown away and read again.
    auto& [serialized, usages] =
        RunState<Usages>() = {PlayerDataVariableKeyDictionary("player_notification_variant_usages", 2), {}};
    for (auto const& [notification, text] : *serialized) {
        if (auto const usage = Read(text))
            usages[notification] = *usage;
        else
            Com::Tarv::Utilities::Log::Exception("NotificationVariants", "Unreadable entry for " + notification);
    }
}

void Unload() { RunState<Usages>() = {}; }

bool Loaded() { return RunState<Usages>().serializedNotificationUsages.has_value(); }

std::string GetVariantKeyAndRecordScheduled(NotificationWithVariants const& notification, DateTime dateScheduledFor,
                                            int sameNotificationIfWithinNumHours) {
    // Recording comes first because it may advance the index from which GetVariantKey then picks
    // the wording.
    RecordScheduled(notification.Reference, dateScheduledFor, sameNotificationIfWithinNumHours);
    return GetVariantKey(notification);
}

void RecordScheduled(std::string const& notificationKey, DateTime dateScheduledFor,
                     int sameNotificationIfWithinNumHours) {
    // Without the milliseconds, dates within the same second give the same time. Negative hours
    // count as 0.
    DateTime const time = DateTimeExtensions::TruncateMilliseconds(dateScheduledFor) +
                          std::chrono::hours(std::max(0, sameNotificationIfWithinNumHours));
    NotificationUsage const usage = ReadTrackerKey(notificationKey);
    // An equal or earlier time changes nothing, so scheduling the same date again keeps the
    // wording. A later one advances the index by one, from -1 to 0 for a notice that was never
    // used.
    if (time > usage.ScheduleTime())
        SetTrackerAtKey(notificationKey, {usage.UsageIndex + 1, TimeTools::StringFromDate(time)});
}

std::string GetVariantKey(NotificationWithVariants const& notification) {
    int const uses = std::max(0, ReadTrackerKey(notification.Reference).UsageIndex);
    // With three variants, the indexes 0, 1, 2 and 3 give the variants 0, 1, 2 and 0. An index of
    // -1 was raised to 0 above, as its remainder would be negative, and the lower limit of 1
    // avoids a division by zero.
    return notification.GetLangKey(uses % std::max(1, notification.NumVariants));
}

bool TrackerContainsKey(std::string const& key) { return RunState<Usages>().notificationUsages.contains(key); }

NotificationUsage ReadTrackerKey(std::string const& key) {
    NotificationUsage const* const usage = RunState<Usages>().notificationUsages.get_if(key);
    return usage ? *usage : NotificationUsage();
}

void SetTrackerAtKey(std::string const& key, NotificationUsage const& usage) {
    // Makes sure that the dictionary exists before it is dereferenced; when it is loaded already,
    // this returns at once.
    Load();
    auto& usages = RunState<Usages>();
    usages.serializedNotificationUsages->Add(key, JsonSerializable::Serialize(usage));
    usages.notificationUsages[key] = usage;
}

void DebugReset() {
    // Walks over a copy, because SetTrackerAtKey writes to the original map. The keys remain, with
    // their index back at -1.
    for (auto const& [key, text] : OrderedMap(RunState<Usages>().notificationUsages)) SetTrackerAtKey(key, {});
}

std::vector<std::string> DebugGetListOfAllNotificationUsages() {
    std::vector<std::string> lines;
    // The index starts at -1, so one more than it is the number of uses: 2 is printed as 3.
    for (auto const& [key, usage] : RunState<Usages>().notificationUsages)
        lines.push_back(Format("{0}: NumUsages: {1}, ScheduleTime: {2}",
                               {key, usage.UsageIndex + 1, TimeTools::StringFromDate(usage.ScheduleTime())}));
    return lines;
}

}
