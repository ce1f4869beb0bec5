// One match from its entry cost to its rewards, without a screen. The game scene and simulated players both drive it:
//
//     Match match(mode);
//     match.Charge();
//     while (match.NextQuestion()) {
//         match.Answer(place);
//         if (match.State() == Match::States::TryAgain) match.DeclineLifelines();
//         match.CompleteQuestion();
//     }
//     match.TransitionToResults();
//
// It calls the hooks itself. What is asked at the wrong moment (a second tap, a power-up after the result) is refused
// and costs nothing.
#pragma once
#include "match/IMode.h"
#include "match/Logic.h"
#include "match/powerups/PowerUpNudges.h"
#include "match/powerups/PowerUpTracker.h"
#include "match/powerups/PowerUpUse.h"

struct MiniStoreData;

namespace Game {

namespace PowerUps {
struct PowerupUsageLogInfo;
}

// The second chance after a miss.
struct LifelineOffer {
    bool ExtraLife = false;
    bool JumpQuestion = false;
    bool Free = false;
    bool AfterTimeOut = false;
};

// What a power-up has done, for the screen to show.
struct PowerUpOutcome {
    UsedPowerUpData Used;
    std::vector<int> RemovedAnswers; // by fifty-fifty, an expert or an extra life
    std::vector<float> CrowdShares;
    std::vector<int> ExpertAnswers; // the right one that an expert names, or the wrong ones ruled out
    bool QuestionSwapped = false;
    std::optional<int> NewSafeRung;
};

class Match {
public:
    enum class States {
        OnLadder, // before the first question, and between two
        Asking,
        TryAgain, // missed, and Lifelines() are on offer
        Decided,  // the result shows
        Over
    };

    // Logs the start. A mode without matchmaking is charged at once. The player pays the price that he agreed to, even
    // if the discount has ended since.
    explicit Match(std::shared_ptr<IMode> matchMode, std::optional<Model::ItemAmounts> agreedPrice = {});

    States State() const { return state; }
    IMode& Mode() const { return *mode; }
    Game::Logic& Logic() { return logic; }
    Game::Logic const& Logic() const { return logic; }
    ActiveQuestion const& Question() const { return logic.ActiveQuestion; }
    int TotalQuestions() const { return static_cast<int>(logic.TierInfos().size()); }
    Model::PowerUpTracker const& Tracker() const { return tracker; }
    PowerUpNudges& Nudges() { return nudges; }

    // Only the first call counts. The match goes on when the player can't pay.
    void Charge();
    // Picks the questions again; only before the first one.
    void ChooseCategory(CategorySelection const& selection);

    // From the ladder to the next question, which counts as seen. False when the match is over.
    bool NextQuestion();

    // Each is false when it is refused. Afterwards the question is Decided, or there is a second chance.
    bool Answer(int place);
    bool TimeOut();
    bool WalkAway();
    LifelineOffer const& Lifelines() const { return offer; }
    bool DeclineLifelines();

    // Each once a question: fifty-fifty, crowd, swap and expert while Asking, the milestone maker OnLadder. Lifelines
    // as they are offered. Whether the player can pay is not asked here.
    bool MayUse(Model::PowerUp const& powerUp) const;
    // Pays and applies it, tells the hooks, and raises PowerupUsed. None when it is refused or can't be paid. An extra
    // life leads back to Asking, a jump to Decided.
    std::optional<PowerUpOutcome> UsePowerUp(PowerupUseRequest const& request);
    std::optional<PowerUpOutcome> UseExpert(PowerUps::ExpertResponse const& response);
    int NumTryAgainPowerupsUsedThisQuestion() const { return extraLivesThisQuestion; }
    int NumTryAgainPowerupsUsedThisMatch() const { return extraLivesThisMatch + jumpsThisMatch; }

    // Once the result has shown. True when the ladder goes on; else the match is Over: its rewards are granted, its
    // results stand in Quizora::ResultsData, and OnGameOver was raised.
    bool CompleteQuestion();
    // A request for the store that the scene could not meet; it travels on in the results.
    std::shared_ptr<MiniStoreData> QueuedMiniStoreData;
    // None until it is Over.
    std::shared_ptr<ResultsData> const& Results() const { return results; }
    // Just before the scene changes; only the first call counts.
    void TransitionToResults();

private:
    void TellOfNewQuestion();
    void OfferLifelinesOrDecide();
    PowerUps::PowerupUsageLogInfo LogInfo(PowerupUseRequest const& request) const;
    bool ApplyEffect(Model::PowerUp const& powerUp, PowerUpOutcome& outcome);
    bool SwapQuestion();
    void TakeExtraLife(PowerUpOutcome& outcome);
    void JumpQuestion();
    UsedPowerUpData Pay(PowerupUseRequest const& request, PowerUps::PowerupUsageLogInfo const& info);
    void TellOfPowerUp(UsedPowerUpData const& used);
    std::shared_ptr<ResultsData> NewResults() const;
    void End();

    std::shared_ptr<IMode> mode;
    Game::Logic logic;
    Model::PowerUpTracker tracker;
    PowerUpNudges nudges;
    int levelAtStart;

    States state = States::OnLadder;
    std::optional<Model::ItemAmounts> agreedPrice;
    bool charged = false;
    bool leftForResults = false;
    LifelineOffer offer;
    std::optional<int> missedAnswer;
    std::set<std::string> usedOnThisQuestion;
    std::vector<Model::Question> swappedQuestions;
    int extraLivesThisQuestion = 0;
    int extraLivesThisMatch = 0;
    int jumpsThisMatch = 0;
    std::shared_ptr<ResultsData> results;
};

}
