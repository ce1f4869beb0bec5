// The medal meter: every box won in the campaign adds medals, and a full meter gives a box that opens at once. Then the
// meter rests for a while.
#pragma once
#include "core/time/DateTime.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Model {
struct BetScale;
struct GiftBox;
struct Stage;
class User;
}

namespace Model::GiftBoxGrind {

inline constexpr char const* PROGRESS_ITEM_REFERENCE = "medals";

void Load(bool force = false);
void Unload();

int MaxProgress();
int ProgressMade();
float PercentageProgressMade();
bool GrindInProgress();
bool IsCompleted();
DateTime CooldownEndTime();
// Without the server's time the rest never ends.
bool InCooldownForNextGrind();
bool CanMakeProgressIfIncomplete();
bool CanOnlyMakeProgressOnHUS();

void BeginGrindIfNecessary();
void StartCooldown(std::optional<DateTime> start = std::nullopt);
void ResetProgress();

// The bet may be missing. A stage's first box earns one medal, its second two, and so on.
int StageOrBetOffsetFromMax(int userLevel, Stage const& stage, BetScale const* bet);
bool CanMakeGrindProgress(int userLevel, Stage const& stage, BetScale const* bet);
int ProgressEarnedIfBoxEarned(User const& user, std::string const& giftBoxReference, Stage const& stage,
                              std::vector<std::shared_ptr<GiftBox const>> const& availableBoxes, BetScale const* bet);
// Answers how many found room on the meter.
int AddNewProgressIfPossible(int userLevel, Stage const& stage, BetScale const* bet, int points, int finalTierIndex,
                             bool log);

// The box is as good as the stages on which its medals were won.
int GetAverageStageOrBetOffset();
std::shared_ptr<Stage const> GetRewardGiftBoxStage();
int GetRewardGiftBoxLevel(int userLevel);
void CollectGiftBoxIfPossible(User& user);

}
