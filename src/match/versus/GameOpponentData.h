// Who the opponent of a match appears to be. How well it plays is PvpAi's business.
#pragma once
#include <memory>
#include <string>

struct Sprite;
namespace Model {
struct LeagueTier;
}

namespace Game {

class GameOpponentData {
public:
    std::string Name;
    std::string FacebookId;
    std::shared_ptr<Sprite const> Photo;
    int Level = 1;
    std::shared_ptr<Model::LeagueTier const> LeagueTier;
    // Cosmetic items; empty for none.
    std::string Hat;
    std::string Frame;
    std::string Stamp;

    bool IsReady() const { return !Name.empty(); }
    // An empty name stands for a guest's.
    void SetName(std::string name);
    void SetNameToGuest() { SetName(""); }
    void SetDefaults() { SetNameToGuest(); }

    // Dresses a UserAvatarDisplay, which rules know only by these operations.
    template <class Avatar>
    void SetUpAvatarDisplay(Avatar& avatar, bool showLevel, bool showName, bool showLeagueTier) const {
        avatar.InitializeForStranger(FacebookId, Hat, Frame, false);
        avatar.ToggleLeagueTier(showLeagueTier && LeagueTier);
        avatar.ToggleUserLevel(showLevel);
        avatar.ToggleUsername(showName);
        avatar.SetAvatar(Photo, false);
        if (IsReady()) avatar.SetUserName(Name);
        avatar.SetFullUserLevels(Level);
        avatar.SetLeagueTier(LeagueTier);
    }
};

// Asks for a stranger's name and photo; a guest's name stands in when none comes. A name, once set, stays.
void FetchRandomFacebookOpponentData(std::shared_ptr<GameOpponentData> const& opponent);

}
