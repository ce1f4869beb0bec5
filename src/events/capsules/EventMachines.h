// What sets a live event with a capsule machine apart.
#pragma once
#include "rewards/GrantedRewards.h"

class IEvent;
namespace Model {
class User;
}

namespace EventMachines {

// Its machine is there, and the art of it.
bool IsReady(IEvent const& event);
// The reward for an empty machine, for a player who left before it was handed over.
GrantedRewards PayIfEmptied(IEvent& event, Model::User& user);

}
