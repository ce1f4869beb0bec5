// What the game tells the licensor of its player, who must be signed in.
#pragma once

namespace GameDataCollection {

void Start();
// Once for each device: who connects Facebook is no stranger any more.
void ReportFacebookConnection();

}
