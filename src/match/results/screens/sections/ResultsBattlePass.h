// The crowns that a won box brings. They fly into the season pass, which comes in for that moment; now and then a
// dialog tells what the premium pass would bring.
#pragma once
#include "events/battlepass/PlayerBattlePass.h"
#include "match/results/ResultsData.h"
#include "match/results/screens/ResultsSequence.h"

namespace View {
class BattlePassLimitReachedBanner;
class BattlePassProgressBanner;
}

class ResultsBattlePass : public Component {
public:
    void QueueBattlePassProgressAnimation(ResultsSequence& sequence, ResultsData const& results);
    // For a box without a slot, while that still holds.
    static void QueueExtraBoxSlotPerkModal(ResultsSequence& sequence, ResultsData const& results,
                                           ResultsSequence::Condition const& stillFull);

private:
    friend struct Describe<ResultsBattlePass>;
    using Pass = Model::PlayerBattlePass;

    void QueueFill(ResultsSequence& sequence, Pass const& pass, int crowns);
    void QueueLimitReached(ResultsSequence& sequence, Pass const& pass, int crowns);
    void QueueLimitReachedBanner(ResultsSequence& sequence, int limit, int crowns);
    static void QueuePrompt(ResultsSequence& sequence, Pass const& pass, std::string_view prompt);

    Ref<View::BattlePassProgressBanner> battlePassProgressBanner;
    Ref<View::BattlePassLimitReachedBanner> battlePassLimitReachedBanner;
    Ref<Utilities::MultiPrefabInstantiator> battlePassProgressIconInstantiator;
    Ref<Utilities::MultiPrefabInstantiator> battlePassProgressFlyingIconInstantiator;
    Ref<SceneObject> medals; // the crowns take their place on the box
};
