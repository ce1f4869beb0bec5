// A hotel's network or a proxy may answer in a service's place, with a page and the status 200. None of the game's
// services sends pages, so such an answer confirms nothing: the request never arrived.
#pragma once
#include "engine/services/Http.h"

namespace WebPage {
bool Is(std::string_view body);
// The answer as it is, or a failure of the network where a page came with a status of success.
HttpResponse AsFailure(HttpResponse response);
}
