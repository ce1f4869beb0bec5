#include "lobby/rating/RatingPromptTracker.h"

#include "core/Callback.h"
#include "core/numbers/Numbers.h"
#include "data/local/PlayerDataDictionary.h"

namespace {

constexpr char const* PROMPT_APPEARANCE_COUNT_KEY = "prompt_appearance_count";

std::shared_ptr<PlayerDataDictionary<std::int64_t>> stats;
std::vector<Callback> scheduledActionsOnLoad;

}

void RatingPromptTracker::Load(bool force) {
    if (stats && !force) return;
    stats = PlayerDataDictionary<std::int64_t>::ReadOrCreate("rating_prompt_stats");
    for (auto const& action : std::exchange(scheduledActionsOnLoad, {})) action();
}

void RatingPromptTracker::Unload() { stats = nullptr; }

int RatingPromptTracker::RatingPromptAppearanceCount() {
    auto const* count = stats ? stats->TryGetValue(PROMPT_APPEARANCE_COUNT_KEY) : nullptr;
    return count ? Clamped<int>(*count) : 0;
}

void RatingPromptTracker::ResetRatingPromptAppearanceCount() {
    if (!stats) return scheduledActionsOnLoad.push_back(ResetRatingPromptAppearanceCount);
    stats->Set(PROMPT_APPEARANCE_COUNT_KEY, 0);
    stats->Write();
}
