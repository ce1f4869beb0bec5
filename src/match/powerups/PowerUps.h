// Paying for a power-up, and the effects that are left to chance: which answers go, how the crowd votes, what an expert
// knows. Match puts them together.
#pragma once
#include "match/powerups/PowerUpUse.h"

class HardCurrencyBet;
namespace Game {
class ActiveQuestion;
class Logic;
}
namespace Model {
class PowerUpTracker;
class User;
struct BetScale;
}

namespace Game::PowerUps {

inline constexpr int AUDIENCE_SIZE = 100;

// What the analytics learn of one use.
struct PowerupUsageLogInfo {
    enum class TryAgainModalTypes { Standard, GiftBox };

    std::string StageRef;
    int ActiveQuestionIndex = 0;
    std::string Round;
    std::shared_ptr<Model::PlayerExpert> PlayerExpert;
    std::shared_ptr<Model::BetScale const> SoftCurrencyBet;
    std::shared_ptr<::HardCurrencyBet const> HardCurrencyBet;
    std::shared_ptr<Model::PowerUpNudging const> Nudge;
    std::optional<bool> CrowdPowerupResult; // whether most of the crowd was right
    std::optional<TryAgainModalTypes> TryAgainModalType;
};

// The player owns one, or has the gems.
bool CanConsumePowerupItem(Model::PowerUp const& powerUp, Model::User const& user, int priceIfCharged);
// False when it was paid in gems. Raises InvalidOperation when the player can't pay.
bool ConsumePowerupItemInGame(Model::PowerUp const& powerUp, Model::PowerUpTracker& tracker, Model::User& user,
                              int priceIfCharged, PowerupUsageLogInfo const& info, bool free);

std::vector<int> GetFiftyFiftyAnswerIndices(ActiveQuestion const& question);

// The share of the votes for each answer, from 0 to 1.
std::vector<float> GetCrowdData(ActiveQuestion const& question, int totalQuestions);
float CrowdCorrectWeight(int questionIndex, int totalQuestions);
std::vector<float> GetAnswerWeights(ActiveQuestion const& question, float correctWeight);
// As the player reads a share.
int Percent(float share);

// Makes the rung just climbed safe, and says which it is.
int PerformMilestoneMakerPowerupEffect(Logic& logic);

struct ExpertChances {
    ExpertResponseEmotion Emotion = ExpertResponseEmotion::NEUTRAL;
    float Correct = 0;
    float RemoveTwo = 0;
    float RemoveOne = 0;
    float NoHelp = 0;
};
// Drawn anew at each call. The first expert that a player ever asks is right.
ExpertResponse GetExpertResponse(std::shared_ptr<Model::PlayerExpert> const& expert, ActiveQuestion const& question,
                                 int totalQuestions);
ExpertChances GetExpertResponseChances(int subjectStars, ActiveQuestion const& question, int totalQuestions);
ExpertResponseType GetExpertResponseType(ExpertChances const& chances);
float ExpertCorrectWeight(int subjectStars, int questionIndex, int totalQuestions);
ExpertResponseEmotion CalculateExpertResponseEmotion(float correct, float removeTwo, float removeOne);

}
