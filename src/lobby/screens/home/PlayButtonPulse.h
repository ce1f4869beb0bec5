// In a player's first matches, a play button that he hesitates over begins to pulse.
#pragma once

class JButton;

namespace PlayButtonPulse {
// Call it while the button is on screen.
void Schedule(JButton& button);
}
