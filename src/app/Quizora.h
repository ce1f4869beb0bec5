// The running game: one object that outlives all scenes. It starts the services, changes scenes, answers pause and
// resume, and keeps what travels between scenes: the player, the next match and the results of the last one.
#pragma once
#include "app/records/TransitionScene.h"
#include "core/flow/EventListeningBehaviour.h"

#include <memory>

struct ResultsData;
namespace Game {
struct Parameters;
}
namespace Model {
class User;
}

class Quizora : public EventListeningBehaviour {
public:
    // None until the player's data has loaded.
    static inline std::shared_ptr<Model::User> User;

    // Starts the application unless it runs; every scene controller calls it.
    static void Initialize();
    static Quizora& Instance();

    // The only way to change scenes. Ignored while a scene loads.
    void TransitionToScene(std::string const& destinationScene, TransitionScene transitionScene);
    bool SceneLoadInProgress() const;
    void PlayInterstitialAdDuringGameplay(std::string location, std::string boxReference, std::string boxId);

    std::shared_ptr<Game::Parameters> const& GameParameters() const { return gameParameters; }
    void SetGameParameters(std::shared_ptr<Game::Parameters> to) { gameParameters = std::move(to); }
    std::shared_ptr<::ResultsData> const& ResultsData() const { return resultsData; }
    void SetResultsData(std::shared_ptr<::ResultsData> to) { resultsData = std::move(to); }

    // Before the first screen: the player's language, and the texts that every screen shows.
    static void SetUp();
    // The player's language and file: what reference data and everything after it stand on.
    static void InitializePreRefAndPlayerDataServices();
    // Reads reference data and the player's data anew, in the language that is set now.
    static void ForceReload();

private:
    std::shared_ptr<Game::Parameters> gameParameters;
    std::shared_ptr<::ResultsData> resultsData;
};
