// The medals that lie on a won box. They fly into the medal meter, which comes in for that moment.
#pragma once
#include "match/results/ResultsData.h"
#include "match/results/screens/ResultsSequence.h"

namespace Utilities {
class PrefabInstantiator;
}
namespace View {
class GiftBoxGrindBanner;
}

class ResultsMedals : public Component {
public:
    void QueueGiftBoxGrindProgressAnim(ResultsSequence& sequence, ResultsData const& results);

private:
    friend struct Describe<ResultsMedals>;
    void QueueFill(ResultsSequence& sequence, int medals);

    Ref<Utilities::PrefabInstantiator> giftBoxGrindBannerInstantiator;
    Ref<Utilities::MultiPrefabInstantiator> giftBoxGrindProgressIconInstantiator;
    Ref<Utilities::MultiPrefabInstantiator> giftBoxGrindProgressFlyingIconInstantiator;
    Ref<View::GiftBoxGrindBanner> grindBanner;
};
