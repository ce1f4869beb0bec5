/*
 * Keeps one network for each run of the game and makes it when it is first asked for.
 */
#include "services/ads/network/AdNetwork.h"

#include "engine/frame/RunState.h"
#include "services/ads/network/HouseAdNetwork.h"

namespace Com::Tarv::Spotrel {

static std::function<std::unique_ptr<AdNetwork>()> makeOtherNetwork;

AdNetwork& AdNetwork::Current() {
    auto& network = RunState<std::unique_ptr<AdNetwork>>();
    // The choice is made once in a run: a later Replace leaves a network that already exists as it
    // is.
    if (!network) network = makeOtherNetwork ? makeOtherNetwork() : std::make_unique<HouseAdNetwork>();
    return *network;
}

void AdNetwork::Replace(std::function<std::unique_ptr<AdNetwork>()> make) { makeOtherNetwork = std::move(make); }

}
