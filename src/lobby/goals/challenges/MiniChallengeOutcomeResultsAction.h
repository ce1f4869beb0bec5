// The step of the results that tells how the mini challenge went.
#pragma once
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "lobby/goals/challenges/MiniChallengeViewData.h"
#include "match/results/IResultsAction.h"

// Keeps a factory instead of finished data. The modal's data is made when Play runs, together with
// the callback that the modal is given to report that it is done.
class MiniChallengeOutcomeResultsAction final : public IResultsAction {
public:
    explicit MiniChallengeOutcomeResultsAction(MiniChallengeResultsModalDataFactory dataFactory)
        : factory(std::move(dataFactory)) {}

    int Priority() const override { return 1; }
    void Play(Callback onComplete) override {
        EventManager::Trigger(EventKeys::ShowMiniChallengeResultsModal, factory.Create(std::move(onComplete)));
    }

private:
    MiniChallengeResultsModalDataFactory factory;
};
