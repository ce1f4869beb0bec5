// Forgets a person: his name and picture, what his profile tells, how he looks on the boards, and his letters to the
// support. What he has won stays.
#pragma once
#include "backend/LocalServer.h"

class ScrubService {
public:
    // False when something of him is still there.
    using Forget = std::function<bool(std::string const& player)>;

    ScrubService(PlayerOfRequest players, Forget forgetPlayer)
        : playerOf(std::move(players))
        , forget(std::move(forgetPlayer)) {}
    void Serve(httplib::Server& server);

private:
    PlayerOfRequest playerOf;
    Forget forget;
};
