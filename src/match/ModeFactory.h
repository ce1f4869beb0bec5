// Turns a stage and the player's choices into the mode of one match, with its opponent and its questions. Nothing is
// charged yet.
#pragma once
#include "events/EventFwd.h"
#include "match/PvPMode.h"
#include "match/ThemedPvPMode.h"

namespace Model {
class LockedStageController;
}

namespace Game {
class TargetBlasterMode;
}

namespace Game::ModeFactory {

// None for a stage of no known kind, and when the bank has too few questions for a ladder.
std::shared_ptr<IMode> Get(Model::User const& user, MatchOrder order, int gamesPlayed);

// The same for a stage that is known to be of the campaign.
std::shared_ptr<PvPMode> GetPvPMode(Model::User const& user, MatchOrder order, int gamesPlayed);
// For the stage of a target event, with so many questions.
std::shared_ptr<TargetBlasterMode> GetTargetBlasterMode(MatchOrder order, int numQuestions,
                                                        std::shared_ptr<LiveDynamicEvent> targetBlasterEvent);
// And for a room that is open for a limited time.
std::shared_ptr<PvPMode> GetLockedStagePvPMode(Model::User const& user, Model::LockedStageController const& record,
                                               MatchOrder order, int gamesPlayed);
// And for the stage of a themed room's event. An order without a themed bet gets the lowest.
std::shared_ptr<ThemedPvPMode> GetThemedPvPMode(Model::User const& user, MatchOrder order, int gamesPlayed);

// Whether this player skips the ladder between most questions.
bool StreamLadderABTestEnabled();
inline std::string StreamLadderFastModePlayerPrefReference() { return "fast_mode_button_status"; }

}
