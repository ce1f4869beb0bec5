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
};
