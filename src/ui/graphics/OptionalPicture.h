// For a picture that an event's art may lack: its places are gone, too, then.
#pragma once
#include "core/scene/ImageElementExtensions.h"

#include <vector>

inline void ShowOrHide(std::vector<Ref<Image>> const& places, std::shared_ptr<Sprite const> const& picture) {
    for (auto const& place : places) ImageExtensions::SetSpriteHideIfNull(*place, picture);
}
