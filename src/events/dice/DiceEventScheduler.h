// Who takes part in a dice event.
#pragma once

namespace Model {
class User;
}

namespace DiceEventScheduler {

// Enrols the player in the event that runs, once his former one is over. The dice that he still held go with that one.
void Schedule(Model::User& user);

}
