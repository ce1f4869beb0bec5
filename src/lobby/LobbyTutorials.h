// What the lobby does for a new player each time he enters it.
#pragma once

namespace Model {
class User;
}

namespace LobbyTutorials {
// Whatever he has spent, he can pay for his first three matches. True when he was given coins for that.
bool GrantEnoughSoftCurrencyToNotGetStuckInFTUE(Model::User& user, int gamesPlayed);
// Tells the tutorial what there is to explain.
void TriggerOnEnter(Model::User const& user, bool showsFreeBox);
}
