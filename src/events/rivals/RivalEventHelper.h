// Rivalries: the player stakes soft currency on a bounty and races an opponent for it. What both win in matches until
// time is up decides who gets it; a tie pays half.
#pragma once
#include "events/EventFwd.h"
#include "events/rivals/ActiveRivalry.h"
#include "rewards/GrantedRewards.h"

#include <optional>

namespace Game {
class IMode;
}
namespace Model {
class User;
}

namespace RivalEventHelper {

inline constexpr int TEAM_COLOR_SETTING_RANDOM = 0;
inline constexpr int TEAM_COLOR_SETTING_BLUE = 1;
inline constexpr int TEAM_COLOR_SETTING_RED = 2;

// Where the player stands in that event: at its beginning, if his record belongs to another one.
State GetState(LiveDynamicEvent const& event);
bool ActiveRivalryInProgress(LiveDynamicEvent const& event);
// "rivalry" for a match that counts for one; empty for any other. The analytics tell them apart by it.
std::string NameOfMatch(Game::IMode const& mode);

// Their prices stay from the first look until the next rivalry is settled.
std::vector<GeneratedBounty> GetBounties(LiveDynamicEvent const& event, int playerLevel, std::int64_t walletSize);
TeamColor GeneratePlayerTeamColor();

// Takes the stake. None, and nothing is taken, when the event is over or the player has too little.
std::optional<ActiveRivalry> UpdateStateToActiveRivalry(LiveDynamicEvent const& event, Model::User& user,
                                                        GeneratedBounty const& bounty,
                                                        RivalOpponentData const& opponent, TeamColor playerColor);
// As it stands now, or as it ended; none when there is no rivalry.
std::optional<ActiveRivalry> GetActiveRivalry(LiveDynamicEvent const& event);
void RecordPlayerScore(LiveDynamicEvent const& event, std::int64_t scoreDelta);
void UpdateStateToCompletedRivalry(LiveDynamicEvent const& event);
int GetPlayerWinDelta(LiveDynamicEvent const& event);

Model::ItemAmountWithData ProcessRewardForTie(Model::ItemAmountWithData const& reward);
Model::ItemAmountWithData ProcessRewardBasedOnOutcome(Model::ItemAmountWithData const& reward,
                                                      ActiveRivalry::Outcome outcome);
// Pays once; empty for a rivalry that is lost or still runs.
GrantedRewards GrantRewardIfApplicableAndResetStateToBountySelection(LiveDynamicEvent const& event, Model::User& user);

// The rivalry that was still open when its event ended, which has no page any more. Ask before the next event begins.
struct SettledRivalry {
    ActiveRivalry Rivalry;
    GrantedRewards Granted;
};
std::optional<SettledRivalry> SettleOnceEventIsOver(Model::User& user);

// For this player the event is over.
void EndEvent(LiveDynamicEvent const& event);
void EndEventOnceMatchmakingIsOver(LiveDynamicEvent const& event);

}
