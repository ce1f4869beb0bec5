/*
 * Sends three analytics events about a mini challenge: received, completed and not completed. They
 * share one set of facts, so they can be matched by name, stage and match.
 */
#include "lobby/goals/challenges/MiniChallengeReports.h"

#include "lobby/stages/records/Stage.h"
#include "services/analytics/QuizoraLogger.h"

namespace QuizoraLogger {

// The tier is the requirement as configured. For a coin challenge that differs from the number of
// coins asked for, which GetProgress works out from the tiers.
static EventData ChallengeFacts(Model::GameMiniChallenge const& challenge, Model::Stage const& stage) {
    auto const& row = *challenge.CurrentMiniChallenge;
    return EventData()
        .SetType(std::string(NameOf(row.Type)))
        .SetStage(stage.Reference)
        .SetTier(row.RequirementNumber)
        .SetMatchId(MatchId())
        .SetName(row.Reference);
}

void MiniChallengeReceive(Model::GameMiniChallenge const& challenge, Model::Stage const& stage) {
    Send("challenge", "mini_challenge_receive", ChallengeFacts(challenge, stage));
}

void MiniChallengeComplete(Model::GameMiniChallenge const& challenge, Model::Stage const& stage) {
    Send("challenge", "mini_challenge_complete", ChallengeFacts(challenge, stage));
}

// Adds how far the player came, so the coins must be recorded before this is called.
void MiniChallengeIncomplete(Model::GameMiniChallenge const& challenge, Model::Stage const& stage,
                             Model::GameMiniChallenge::Tiers const& tiers) {
    Send("challenge", "mini_challenge_incomplete",
         ChallengeFacts(challenge, stage).SetQuantity(challenge.GetProgress(tiers).CurrentProgress));
}

}
