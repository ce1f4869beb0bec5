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

// Exactly one of the two runs, within the time that the settings allow. Without Facebook it fails inside the call.
void GetRandomProfileData(std::function<void(ProfileData const&)> success, Callback failure);

}
