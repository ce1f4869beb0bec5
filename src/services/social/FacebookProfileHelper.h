// The first name and picture of a public Facebook profile, for an opponent that the computer plays.
#pragma once
#include "core/Callback.h"

#include <memory>
#include <string>

class Texture;

namespace FacebookProfileHelper {

struct ProfileData {
    std::string FbId;
    std::string Name;
    std::shared_ptr<Texture const> Avatar;

    bool IsValid() const;
};

// Exactly one of the two runs, within the time that the settings allow. Where Facebook can't be asked, somebody of our
// own invention answers inside the call: he has a name alone, by which the game draws his face.
void GetRandomProfileData(std::function<void(ProfileData const&)> success, Callback failure);

}
