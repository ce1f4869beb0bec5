// Puts an ad of the game's own on screen; its page is supplied by shop/ads/screens.
#pragma once
#include <functional>
#include <string>

namespace HouseAds {
// Each subject has a poster in assets/templates/ads/posters/.
void Show(std::string const& subject, bool rewarded, std::function<void(bool watchedToTheEnd)> onClose);
}
