// The asset bundles of this build, at the addresses where the game looks for them:
// /Android/NAME/vVERSION/NAME. There is one of each; every version gets it.
#pragma once
#include <httplib.h>

namespace BundleServer {
void Serve(httplib::Server& server);
}
