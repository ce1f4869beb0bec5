/*
 * Runs the opponent search as a screen: Initialize hands the mode to the view, Show starts the
 * flow and notes the time, and RevealOpponent uses that time to keep the search visible for at
 * least 0.9 seconds. It needs opponent data from the mode.
 */
#include "match/screens/matchmaking/MatchMakingController.h"

#include "engine/frame/Time.h"
#include "match/screens/GameSceneTopBarConfigurer.h"
#include "match/screens/matchmaking/MatchMakingView.h"
#include "match/versus/GameOpponentData.h"
#include "ui/ScreenKit.h"

template <> struct Describe<MatchMakingController> {
    static constexpr std::string_view name = "MatchMakingController";
    static constexpr FieldList fields{Member<&MatchMakingController::view>};
};
template struct Registered<MatchMakingController>;

void MatchMakingController::Initialize(Game::IMode const& mode) {
    opponentData = mode.OpponentData();
    view->Initialize(mode);
}

void MatchMakingController::Show(std::any const&) {
    GameSceneTopBarConfigurer::ConfigureTopBarForViewState(GameSceneTopBarConfigurer::ViewState::MatchMaking);
    view->Show();
    view->BeginMatchmakingFlow();
    searchBegan = Time::Now();
}

// An opponent who is found at once still lets the player read who is being looked for.
void MatchMakingController::RevealOpponent() {
    constexpr float searchSeconds = 0.9f;
    // Defaults are filled in before any waiting, so the view always gets data to show.
    if (!opponentData->IsReady()) opponentData->SetDefaults();
    auto const shown = static_cast<float>(Time::Now() - searchBegan);
    auto const reveal = [this] { view->RevealOpponent(*opponentData); };
    // Found after 0.3 seconds, the opponent appears 0.6 seconds later.
    shown < searchSeconds ? void(Waiting::After(*this, searchSeconds - shown, reveal)) : reveal();
}

void MatchMakingController::Hide() { view->Hide(); }
