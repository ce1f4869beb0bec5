// Who takes part in a dice event.
#pragma once

namespace Model {
class User;
}

namespace DiceEventScheduler {

// Enrols the player in the event that runs, once his former one is over and owes him nothing. Dice without an event
// are thrown away.
void Schedule(Model::User& user);

}
