// The use of a power-up, as it is asked for and as the hooks hear of it.
#pragma once
#include "match/records/PowerUp.h"

namespace Model {
struct PlayerExpert;
struct PowerUpNudging;
}

namespace Game::PowerUps {

enum class ExpertResponseType : std::int32_t { NO_ANSWER, CORRECT, REMOVE1, REMOVE2 };
enum class ExpertResponseEmotion : std::int32_t { HAPPY, NEUTRAL, SAD };

// What an expert would say. The face shows before the player asks, and hints at the odds.
struct ExpertResponse {
    std::shared_ptr<Model::PlayerExpert> Expert;
    ExpertResponseType Type = ExpertResponseType::NO_ANSWER;
    ExpertResponseEmotion Emotion = ExpertResponseEmotion::NEUTRAL;
};

}

namespace Game {

struct PowerupUseRequest {
    std::shared_ptr<Model::PowerUp const> Powerup;
    bool Free = false;
    std::shared_ptr<Model::PowerUpNudging const> Nudge; // the rule that made its button move
};

struct UsedPowerUpData {
    std::shared_ptr<Model::PowerUp const> PowerUp;
    bool UsedPowerUpItem = false; // false when gems were paid
    std::shared_ptr<Model::PlayerExpert> Expert;
    std::optional<PowerUps::ExpertResponse> ExpertResponse;
    std::string LoggingRoundReference;
    bool FreePowerUp = false;
    int PriceIfCharged = 0;
};

}
