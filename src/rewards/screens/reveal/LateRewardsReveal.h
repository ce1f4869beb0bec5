#pragma once

namespace LateRewardsReveal {

// For a page on which something has just ended under the player's eyes.
void Show();

}
