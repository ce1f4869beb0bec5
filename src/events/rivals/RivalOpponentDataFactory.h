// Invents the opponent of a rivalry: near the player's level, and about as good as he is.
#pragma once
#include "events/EventFwd.h"
#include "events/rivals/ActiveRivalry.h"
#include "match/versus/OpponentDataFactory.h"

class RivalOpponentDataFactory : public OpponentDataFactory {
public:
    RivalOpponentDataFactory(std::shared_ptr<LiveDynamicEvent> rivalsEvent, int level, int leagueTierIndex)
        : rivalEvent(std::move(rivalsEvent))
        , userLevel(level)
        , userLeagueTierIndex(leagueTierIndex) {}

    // Answers when a profile has come, or a guest's name in its place.
    void GetRivalEventOpponent(int targetGames, std::function<void(RivalOpponentData const&)> onComplete) const;
    RivalOpponentData MakeNameless(int targetGames) const;
    // Never so high that he would play on a stage which is still closed to the player.
    static int GenerateFakeLevel(int playerLevel);

private:
    std::shared_ptr<LiveDynamicEvent> rivalEvent;
    int userLevel;
    int userLeagueTierIndex;
};
