// Rolls the dice that the player holds, all at once: they bring points, and points bring him along the path of rewards.
// Screens only replay it.
#pragma once
#include "core/Callback.h"
#include "rewards/GrantedRewards.h"

class IEvent;
namespace Model {
struct PlayerDiceEvent;
class User;
}

namespace DiceConsumer {

struct Progression {
    int Roll = 0; // 1 to 5: a six never shows
    int ProgressMade = 0;
};

struct ConsumptionResult {
    std::vector<Progression> Progressions;
    std::map<int, GrantedRewards> GrantedRewards; // by the points that the reward needed
    int StartingProgress = 0;
};

// Empty without dice, and for a player whose event does not run: he keeps them.
ConsumptionResult ConsumeAllUserDice(Model::User& user);
// Rolls them and asks for the dialog that replays it. Without dice it goes on at once.
void ConsumeDiceAndShowRollModal(Model::User& user, Callback onComplete);
// What the dice still bring that he held when the event ended, for instance because the game was closed before they
// rolled.
GrantedRewards PayOnceEnded(IEvent& event, Model::User& user);
bool AreOwed(Model::PlayerDiceEvent const& player, Model::User const& user);
// Without an event that they belong to.
void DiscardLeftovers(Model::User& user);

}
