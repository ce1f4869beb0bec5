/*
 * Gives an opponent its identity from a fetched profile, with a guest's name made from the
 * Facebook id where the name is empty.
 */
#include "match/versus/GameOpponentData.h"

#include "match/versus/OpponentDataFactory.h"

namespace Game {

void GameOpponentData::SetName(std::string name) {
    Name = name.empty() ? OpponentDataFactory::GenerateGuestName(FacebookId) : std::move(name);
}

void FetchRandomFacebookOpponentData(std::shared_ptr<GameOpponentData> const& opponent) {
    OpponentDataFactory::FetchRandomFacebookOpponentData([weak = std::weak_ptr(opponent)](auto const& profile) {
        auto const waiting = weak.lock();
        // The opponent may be gone or already named when the profile arrives; a late one must
        // change nothing.
        if (!waiting || waiting->IsReady()) return;
        // The id goes in before SetName, which makes a guest's name from it when the profile has
        // none.
        waiting->FacebookId = profile.FacebookId;
        waiting->Photo = profile.Photo;
        waiting->SetName(profile.Name);
    });
}

}
