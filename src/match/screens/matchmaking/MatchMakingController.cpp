#include "match/screens/matchmaking/MatchMakingController.h"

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
}

void MatchMakingController::RevealOpponent() {
    if (!opponentData->IsReady()) opponentData->SetDefaults();
    view->RevealOpponent(*opponentData);
}

void MatchMakingController::Hide() { view->Hide(); }
