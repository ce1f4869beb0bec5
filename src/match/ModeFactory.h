// Turns a stage and the player's choices into the mode of one match, with its opponent and its questions. Nothing is
// charged yet.
#pragma once
#include "match/PvPMode.h"

namespace Game {
class ThemedStageBet;
}
namespace Model {
class LockedStageController;
}

namespace Game::ModeFactory {

// None for a stage of no known kind, and when the bank has too few questions for a ladder.
std::shared_ptr<IMode> Get(Model::User const& user, std::shared_ptr<Model::Stage const> const& stage,
                           std::string const& source, int gamesPlayed,
                           std::shared_ptr<Model::BetScale const> softCurrencyBet = nullptr,
                           std::shared_ptr<HardCurrencyBet const> hardCurrencyBet = nullptr,
                           std::shared_ptr<ThemedStageBet const> const& themedBet = nullptr, bool freeGame = false,
                           bool replayGame = false, float replayDiscount = 0, LockedStages recentlyUnlocked = {});

// The same for a stage of the campaign, where the order may also fix the opponent's miss and the mini challenge.
std::shared_ptr<PvPMode> GetPvPMode(Model::User const& user, MatchOrder order, int gamesPlayed);
// And for a room that is open for a limited time.
std::shared_ptr<PvPMode> GetLockedStagePvPMode(Model::User const& user, Model::LockedStageController const& record,
                                               MatchOrder order, int gamesPlayed);

// Whether this player skips the ladder between most questions.
bool StreamLadderABTestEnabled();
inline std::string StreamLadderFastModePlayerPrefReference() { return "fast_mode_button_status"; }

}
