// How far the player has come with an achievement. The same records keep flags of things done once, such as a step of
// the tutorial: a flag has the name of no achievement, and only `Complete` means something.
#pragma once
#include "core/time/DateTimeJson.h"
#include "data/local/PlayerData.h"
#include "lobby/goals/records/Achievement.h"

namespace Model {

struct PlayerAchievement : PlayerRecord<PlayerAchievement> {
    PlayerAchievement() = default;
    explicit PlayerAchievement(std::string achievement);

    int Progress = 0; // on the current tier
    int ProgressLastSeen = 0;
    int CurTierIndex = 0;
    bool Complete = false;
    DateTime DateCompleted;
    int HighestTierIndexClaimed = -1;
    bool RetroactiveProgressGranted = false;
    std::string ProgressRequiredForTierString;

    // None for a flag, whose tier is never complete.
    AchievementStore::Row Achievement() const { return AchievementStore::Get(Reference); }
    int ProgressRequiredForCurTier() const;
    bool CurTierComplete() const;
    bool OnLastTier() const { return CurTierIndex >= Achievement()->LastTier(); }

    // The targets by which the progress was measured last; none for a flag.
    std::vector<int> ProgressRequiredForTier() const;
    void SetProgressRequiredForTier(std::vector<int> const& targets);
};

}

template <> struct Describe<Model::PlayerAchievement> {
    using Record = Model::PlayerAchievement;
    static constexpr std::string_view model = "player_achievement";
    static constexpr FieldList fields{
        Field{"quantity", &Record::Progress},
        Member<&Record::ProgressLastSeen>,
        Field{"curTierIndex", &Record::CurTierIndex},
        Field{"completed", &Record::Complete},
        Field{"dateCompleted", &Record::DateCompleted},
        Field{"highestTierIndexClaimed", &Record::HighestTierIndexClaimed},
        Field{"retroactiveProgressGranted", &Record::RetroactiveProgressGranted},
        Field{"progressRequiredForTier", &Record::ProgressRequiredForTierString},
    };
};
