// On the way into a match: what a stage's view asks the lobby for, and what the lobby hands to the game scene.
#pragma once
#include "core/Callback.h"
#include "rewards/ItemAmounts.h"

#include <memory>

class HardCurrencyBet;
namespace Model {
struct BetScale;
struct Stage;
}

namespace Game {

class IMode;
class ThemedStageBet;

// Travels with EventKeys::PlayStage.
struct PlayStageParameters {
    std::shared_ptr<Model::Stage const> Stage;
    std::shared_ptr<Model::BetScale const> SoftCurrencyBet;
    std::shared_ptr<::HardCurrencyBet const> HardCurrencyBet;
    std::shared_ptr<Game::ThemedStageBet const> ThemedStageBet;
    bool FreeGame = false;
    Callback OnGameStartedSuccessfully;
    std::optional<Model::ItemAmounts> Price{}; // on the button when it was tapped
};

struct Parameters {
    std::shared_ptr<IMode> Mode;
    std::optional<Model::ItemAmounts> AgreedPrice{}; // the same; none for what no button began
};

}
