// The game advertises itself: short pages about its own features, one after the other. They ship with the game, so
// they load without a connection, earn nothing and use no personal data.
#pragma once
#include "services/ads/network/AdNetwork.h"

#include <set>

namespace Com::Tarv::Spotrel {

class HouseAdNetwork : public AdNetwork {
public:
    std::string Version() const override { return "1"; }
    void Initialize(StartOptions const& options) override;
    void Load(AdType format, std::string const& adUnitId) override;
    bool IsReady(AdType format, std::string const& adUnitId) const override;
    void Show(AdType format, std::string const& adUnitId) override;

private:
    void Close(AdType format, AdInfo const& ad, bool watchedToTheEnd);

    std::set<std::string> readyUnits;
    bool showing = false;
};

}
