// "Forget me": the player's name, picture and letters to the support are deleted, and his account is detached from all
// social ones. What he has won stays, with him as a guest.
#pragma once

namespace PIIScrubHelper {

// Asks first, covers the screen while it works, and says how it went.
void ScrubPII();

}
