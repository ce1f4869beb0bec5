// Reports once that the player came through a push message of the game.
#pragma once
#include "core/scheduling/SingletonBehaviour.h"

#include <optional>

namespace Com::Tarv::Push {

class PushEventLogger : public SingletonBehaviour<PushEventLogger> {
public:
    void Awake() override;
    // At the start, and whenever the player comes back.
    void CheckOpenedThroughPush();

private:
    std::optional<std::string> lastMessageId;
};

}
