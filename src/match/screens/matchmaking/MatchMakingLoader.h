// Shows the search for an opponent already while the game scene loads.
#pragma once
#include "engine/objects/Component.h"

template <class T> struct Describe;
class MatchMakingView;

class MatchMakingLoader : public Component {
public:
    void Start() override;

private:
    friend struct Describe<MatchMakingLoader>;

    Ref<MatchMakingView> matchmakingView;
};
