/*
 * Shows the matchmaking view as soon as this component starts, provided that game parameters have
 * been set.
 */
#include "match/screens/matchmaking/MatchMakingLoader.h"

#include "app/Quizora.h"
#include "match/Parameters.h"
#include "match/screens/matchmaking/MatchMakingView.h"
#include "ui/ScreenKit.h"

template <> struct Describe<MatchMakingLoader> {
    static constexpr std::string_view name = "MatchMakingLoader";
    static constexpr FieldList fields{Field{"view", &MatchMakingLoader::matchmakingView}};
};
template struct Registered<MatchMakingLoader>;

void MatchMakingLoader::Start() {
    auto const& parameters = Quizora::Instance().GameParameters();
    if (!parameters) return;
    matchmakingView->Initialize(*parameters->Mode);
    // The flow itself is not begun here, so the reward section, which Initialize hides, stays
    // hidden.
    matchmakingView->Show();
}
