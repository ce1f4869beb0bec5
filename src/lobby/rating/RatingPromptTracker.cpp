/*
 * Stores how often the rating prompt has appeared and when it last did. Until Load has run, reads
 * give 0 and changes are queued; Load then carries them out in order.
 */
#include "lobby/rating/RatingPromptTracker.h"

#include "core/Callback.h"
#include "core/numbers/Numbers.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/PlayerDataDictionary.h"
#include "engine/frame/RunState.h"

namespace {

constexpr char const* PROMPT_APPEARANCE_COUNT_KEY = "prompt_appearance_count";
constexpr char const* LAST_RATING_PROMPT_APPEAR_DATE_KEY = "last_apperance_date";

struct RatingRecord {
    std::shared_ptr<PlayerDataDictionary<std::int64_t>> stats;
    std::vector<Callback> scheduledActionsOnLoad;

    std::int64_t ValueOf(char const* key) const {
        auto const* value = stats ? stats->TryGetValue(key) : nullptr;
        return value ? *value : 0;
    }
};

}

void RatingPromptTracker::Load(bool force) {
    auto& [stats, scheduledActionsOnLoad] = RunState<RatingRecord>();
    if (stats && !force) return;
    stats = PlayerDataDictionary<std::int64_t>::ReadOrCreate("rating_prompt_stats");
    // By now stats is set and the queue emptied, so an action writes its change instead of
    // queueing itself again.
    for (auto const& action : std::exchange(scheduledActionsOnLoad, {})) action();
}

// The queue is kept, and changes made from here on wait in it for the next Load.
void RatingPromptTracker::Unload() { RunState<RatingRecord>().stats = nullptr; }

int RatingPromptTracker::RatingPromptAppearanceCount() {
    return Clamped<int>(RunState<RatingRecord>().ValueOf(PROMPT_APPEARANCE_COUNT_KEY));
}

DateTime RatingPromptTracker::LastRatingPromptAppearanceDate() {
    std::int64_t const ticks = RunState<RatingRecord>().ValueOf(LAST_RATING_PROMPT_APPEAR_DATE_KEY);
    // A stored number outside the range of dates is brought back into it; a missing one counts as
    // 0 ticks.
    return DateTime(std::clamp<std::int64_t>(ticks, 0, DateTime::MaxValue().Ticks()), DateTimeKind::Utc);
}

void RatingPromptTracker::IncrementRatingPromptAppearanceCount() {
    auto& [stats, scheduledActionsOnLoad] = RunState<RatingRecord>();
    if (!stats) return scheduledActionsOnLoad.push_back(IncrementRatingPromptAppearanceCount);
    stats->Set(PROMPT_APPEARANCE_COUNT_KEY, std::int64_t{RatingPromptAppearanceCount()} + 1);
    // A queued call records the time of loading, not that of the request.
    stats->Set(LAST_RATING_PROMPT_APPEAR_DATE_KEY, QzoSystemTime::Now().Ticks());
    stats->Write();
}

void RatingPromptTracker::ResetRatingPromptAppearanceCount() {
    auto& [stats, scheduledActionsOnLoad] = RunState<RatingRecord>();
    if (!stats) return scheduledActionsOnLoad.push_back(ResetRatingPromptAppearanceCount);
    // The date stays, so the pause between two prompts still holds after a reset.
    stats->Set(PROMPT_APPEARANCE_COUNT_KEY, 0);
    stats->Write();
}
