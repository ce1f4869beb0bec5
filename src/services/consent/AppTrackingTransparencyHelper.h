// Where a platform asks the player whether he may be tracked, it does so here. This one has nothing to ask, and answers
// at once.
#pragma once
#include "core/Callback.h"

namespace AppTrackingTransparencyHelper {

// Players who know the game already are asked only where the settings want it.
void ShowModal(bool alwaysShow, bool informFacebookSDK, Callback onComplete = {});

}
