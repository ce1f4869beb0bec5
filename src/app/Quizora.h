// The running game, for everybody who needs its player.
#pragma once
#include <memory>

namespace Model {
class User;
}

class Quizora {
public:
    // None until the player's data has loaded.
    static inline std::shared_ptr<Model::User> User;

    // Before the first screen: the player's language, and the texts that every screen shows.
    static void SetUp();
    // The player's language and file: what reference data and everything after it stand on.
    static void InitializePreRefAndPlayerDataServices();
    // Reads reference data and the player's data anew, in the language that is set now.
    static void ForceReload();
};
