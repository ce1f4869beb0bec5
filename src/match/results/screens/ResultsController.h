// Runs the scene after a match: it decides what the results may offer, grants what ads add, finds the won box a slot as
// soon as one is free, and leads on to the next match or to the lobby.
#pragma once
#include "match/IMode.h"
#include "scenes/BaseController.h"

class MiniStoreController;
class Replay;
class ReplayDiscountDisplayManager;
class ResultsView;
struct MiniStoreData;
namespace LeaguesHelper {
struct LeagueDisplayData;
}

class ResultsController : public BaseController {
public:
    void Start() override;
    void Update() override;
    std::string Name() const override { return "results"; }

    void PlayAgain();
    void ReturnToLobby();
    void ConfirmLosingBox(Callback leave);
    void OnAdViewed(std::string const& placement);
    void ShowMiniStore(std::shared_ptr<MiniStoreData> const& data);

private:
    friend struct Describe<ResultsController>;
    bool HandleBackButtonPressed() override;
    void QuitAction() override;
    void RatingPromptQualifiedAction(RatingTrigger const& trigger) override;

    void ListenToResults();
    void FetchLeagueData();
    void ShowResultsLeaguesViewIfApplicable(Callback const& onComplete);
    void InitializeView();

    void AttemptRegrantGiftbox();
    void OnGiftboxUpgraded(Callback const& onComplete);
    void OnBoxOpenViewComplete();

    Ref<ResultsView> view;
    Ref<MiniStoreController> miniStore;

    std::shared_ptr<ResultsData> results;
    std::shared_ptr<Replay> replay;
    std::shared_ptr<ReplayDiscountDisplayManager> replayDisplayManager;
    std::shared_ptr<LeaguesHelper::LeagueDisplayData const> leagueData; // none until it was fetched
    Game::LockedStages recentlyUnlockedLockedStages;
    bool boxWaitsForSlot = false;
    bool repeatGiftBoxAnimOnBoxOpenViewComplete = false;
    bool wasCovered = false; // by the small shop, or by rewards
};
