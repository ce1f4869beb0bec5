/*
 * Runs one quiz match as a small state machine, from the entry cost to the stored rewards. A
 * question goes from OnLadder to Asking, then through Answer, TimeOut or WalkAway to Decided, with
 * TryAgain in between when a miss can still be made good. CompleteQuestion then leads back to
 * OnLadder or on to Over. Calls that don't fit the current state return early, so the order of
 * state changes is what guards against double taps and double payment. Logic holds the ladder and
 * passes news to the hooks, while the mode supplies prices, questions and lifeline rules.
 */
#include "match/Match.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/MatchKeys.h"
#include "core/texts/Language.h"
#include "data/local/Database.h"
#include "data/local/PlayerDataHelper.h"
#include "data/local/Transaction.h"
#include "data/settings/SettingsStore.h"
#include "engine/services/Preferences.h"
#include "events/leagues/ScorePosts.h"
#include "events/rivals/RivalEventHelper.h"
#include "lobby/experts/PlayerExpert.h"
#include "lobby/stages/records/Stage.h"
#include "match/BasePvPMode.h"
#include "match/bets/BetFacts.h"
#include "match/hooks/EventLoggingHelper.h"
#include "match/powerups/PowerUps.h"
#include "match/questions/QuestionStore.h"
#include "match/results/ResultsData.h"
#include "match/results/discount/ReplayDiscountDiscounter.h"
#include "player/PlayerStats.h"
#include "player/RemoteDataUpdater.h"
#include "player/User.h"
#include "services/attribution/InstallAttribution.h"

namespace Game {

// The members are built in the order of their declaration, so mode has to stand before logic,
// which keeps a reference to it. The tracker gets a function instead of a number, because the
// index of the question changes as the match goes on.
Match::Match(std::shared_ptr<IMode> matchMode, std::optional<Model::ItemAmounts> agreedPrice)
    : mode(std::move(matchMode))
    , logic(*mode)
    , tracker([this] { return Question().Index; }, mode->Stage()->Reference)
    , nudges(tracker)
    , levelAtStart(Quizora::User->Level)
    , agreedPrice(std::move(agreedPrice)) {
    // Subscribers come before the charge, so they are in place for whatever the match does from
    // here on.
    logic.AddSubscribers(mode->GetLogicSubscribers());
    if (!mode->UseMatchmaking()) Charge();
}

// A mode with matchmaking isn't charged by the constructor. Its driver may call this earlier, but
// the first NextQuestion does it at the latest.
void Match::Charge() {
    // The flag is set before the test for a free game and before any spending, so a repeated or
    // nested call ends here.
    if (std::exchange(charged, true) || mode->FreeGame()) return;
    TransactionData spend("match_start_spend", mode->Stage()->Reference);
    spend.Data.SetMatchId(std::nullopt)
        .SetLocation(mode->LoggingSource())
        .SetName(RivalEventHelper::NameOfMatch(*mode));
    spend.Data.SetRank(ReplayDiscountDiscounter::GetLoggingRank())
        .SetAmount(ReplayDiscountDiscounter::GetLoggingAmount());
    EventLoggingHelper::NameEvent(spend.Data, EventLoggingHelper::ChooseSingleEventToLogFor(mode->ApplicableEvents()));
    BetFacts::Add(spend.Data, mode->SoftCurrencyBet().get(), mode->HardCurrencyBet().get());
    // EntryPrice is read only now. If the player agreed to 80 and the entry price has since gone
    // back to 100, he still pays 80.
    Quizora::User->Consume(agreedPrice ? *agreedPrice : mode->EntryPrice(), spend);
}

void Match::ChooseCategory(CategorySelection const& selection) {
    // OnLadder also holds between two questions, but there the last question still has its result.
    // Testing for None limits this to the time before the first answer.
    if (state != States::OnLadder || Question().Result != QuestionResult::None) return;
    mode->LoadQuestions(selection);
    logic.RefreshActiveQuestion();
    TellOfNewQuestion();
}

void Match::TellOfNewQuestion() {
    logic.Notify([&](ILogicSubscriber& hook) { hook.QuestionChanged(Question()); });
}

// On a second call while a question is open, nothing moves and the answer is still true, so a
// driving loop isn't ended by it. It is false only once the match is Over.
bool Match::NextQuestion() {
    if (state != States::OnLadder) return state != States::Over;
    Charge();
    // The state and the counts for the question are reset before the hooks hear of it, so a hook
    // that looks at the match finds it Asking.
    state = States::Asking;
    usedOnThisQuestion.clear();
    extraLivesThisQuestion = 0;
    // Before the first question there is no right answer yet, so the ladder stays on its lowest
    // rung and the question already there is asked.
    if (logic.HasNextQuestion()) {
        logic.NextQuestion();
        TellOfNewQuestion();
    }
    QuestionStore::MarkSeen(logic.ActiveQuestion.Question);
    return true;
}

bool Match::Answer(int place) {
    if (state != States::Asking) return false;
    if (place < 0 || place >= std::ssize(Question().Answers) || Question().IsDisabled(place)) return false;
    logic.ActiveQuestion.SetAnswer(Question().Answers[place]);
    // Kept for right answers too, but read only by TakeExtraLife, which needs a miss first.
    missedAnswer = place;
    OfferLifelinesOrDecide();
    return true;
}

bool Match::TimeOut() {
    if (state != States::Asking) return false;
    logic.ActiveQuestion.TimeOut();
    // Nothing was picked this time. Without the reset, an extra life after the timeout could
    // disable an answer picked earlier.
    missedAnswer.reset();
    OfferLifelinesOrDecide();
    return true;
}

bool Match::WalkAway() {
    if (state != States::Asking || !mode->WalkAwayEnabled()) return false;
    constexpr std::string_view timesPressed = "game.walk_away_times_pressed";
    Preferences::SetInt(timesPressed, Preferences::GetInt(timesPressed) + 1);
    logic.ActiveQuestion.WalkAway();
    // Walking away skips OfferLifelinesOrDecide, so no second chance follows.
    state = States::Decided;
    return true;
}

// The offer is emptied first, so a right answer leaves both lifelines false and goes straight to
// Decided. After a miss or a timeout, one available lifeline is enough for TryAgain.
void Match::OfferLifelinesOrDecide() {
    offer = {};
    if (!Question().ResultCorrect()) {
        bool const safe = Question().InSafeZone();
        offer = {.ExtraLife = mode->CanUseExtraLifeLifeline(extraLivesThisQuestion, extraLivesThisMatch, safe),
                 .JumpQuestion = mode->CanUseJumpQuestionLifeline(*Quizora::User, Question(), safe),
                 .Free = safe,
                 .AfterTimeOut = Question().Result == QuestionResult::TimeOut};
    }
    state = offer.ExtraLife || offer.JumpQuestion ? States::TryAgain : States::Decided;
}

bool Match::DeclineLifelines() {
    if (state != States::TryAgain) return false;
    state = States::Decided;
    return true;
}

// The state is tested along with the offer because the offer isn't cleared when a lifeline is used
// or declined. The milestone maker works on the rung just answered, which stays current until
// NextQuestion. Names without a case of their own fall under the rule of once a question.
bool Match::MayUse(Model::PowerUp const& powerUp) const {
    auto const& name = powerUp.Reference;
    if (name == ItemStore::POWERUP_EXTRA_LIFE) return state == States::TryAgain && offer.ExtraLife;
    if (name == ItemStore::POWERUP_JUMP_QUESTION) return state == States::TryAgain && offer.JumpQuestion;
    if (name == ItemStore::POWERUP_MILESTONE_MAKER)
        return state == States::OnLadder && Question().ResultCorrect() && !Question().TierInfo->IsSafe;
    return state == States::Asking && !usedOnThisQuestion.contains(name);
}

// The order is check, apply, pay, tell. The effect comes before the payment so that one that
// changes nothing costs nothing, and the hooks come last so that they see the finished result. A
// free use skips the test of what the player can afford, but not MayUse.
std::optional<PowerUpOutcome> Match::UsePowerUp(PowerupUseRequest const& request) {
    auto const& powerUp = request.Powerup;
    if (!powerUp || !MayUse(*powerUp)) return std::nullopt;
    int const price = tracker.CalcInGameCostForPowerup(*powerUp);
    if (!request.Free && !PowerUps::CanConsumePowerupItem(*powerUp, *Quizora::User, price)) return std::nullopt;

    PowerUpOutcome outcome;
    if (!ApplyEffect(*powerUp, outcome)) return std::nullopt;
    auto info = LogInfo(request);
    if (!outcome.CrowdShares.empty())
        info.CrowdPowerupResult = ListExtensions::MaxElementIdx(outcome.CrowdShares) == Question().CorrectAnswerIndex();
    outcome.Used = Pay(request, info);
    TellOfPowerUp(outcome.Used);
    return outcome;
}

// False when it would change nothing; then nothing is paid.
bool Match::ApplyEffect(Model::PowerUp const& powerUp, PowerUpOutcome& outcome) {
    // An empty result of fifty-fifty and a swap without a replacement both count as no effect.
    auto const& name = powerUp.Reference;
    if (name == ItemStore::POWERUP_EXPERT_ITEM) return false; // an expert has to be chosen first
    if (name == ItemStore::POWERUP_QUESTION_SWAP) return outcome.QuestionSwapped = SwapQuestion();
    if (name == ItemStore::POWERUP_FIFTY_FIFTY) {
        outcome.RemovedAnswers =
            logic.ActiveQuestion.AddDisabledAnswers(PowerUps::GetFiftyFiftyAnswerIndices(Question()));
        return !outcome.RemovedAnswers.empty();
    }
    if (name == ItemStore::POWERUP_AUDIENCE) outcome.CrowdShares = PowerUps::GetCrowdData(Question(), TotalQuestions());
    if (name == ItemStore::POWERUP_EXTRA_LIFE) TakeExtraLife(outcome);
    if (name == ItemStore::POWERUP_JUMP_QUESTION) JumpQuestion();
    if (name == ItemStore::POWERUP_MILESTONE_MAKER)
        outcome.NewSafeRung = PowerUps::PerformMilestoneMakerPowerupEffect(logic);
    return true;
}

bool Match::SwapQuestion() {
    // Works on a copy, so that a failed search leaves the list as it was. If A is swapped for B,
    // the list becomes A, B; a later swap of C for D avoids A, B and C and leaves A, B, C, D.
    auto toAvoid = swappedQuestions;
    toAvoid.push_back(Question().Question);
    auto replacement = mode->GetNewQuestion(Question().Question.Difficulty, toAvoid);
    if (!replacement) return false;

    // Both have been shown now, and neither may come again.
    swappedQuestions = std::move(toAvoid);
    // This copy has to be made before the next line moves the replacement away.
    swappedQuestions.push_back(*replacement);
    logic.ActiveQuestion.SetQuestion(*std::move(replacement));
    TellOfNewQuestion();
    QuestionStore::MarkSeen(logic.ActiveQuestion.Question);
    // The new question may use fifty-fifty or the crowd again. The swap itself may not be
    // repeated, because Pay enters its name after this clearing.
    usedOnThisQuestion.clear();
    if (SettingsStore::GetBool(Model::Settings::QUESTION_SWAP_EXTRA_LIFE_QUESTION_COUNT_RESET))
        extraLivesThisQuestion = 0;
    return true;
}

// The missed answer is disabled, so after a miss at place 2 a second Answer(2) is refused. After a
// timeout there is nothing to remove. Power-ups already used on the question stay used.
void Match::TakeExtraLife(PowerUpOutcome& outcome) {
    ++extraLivesThisQuestion;
    ++extraLivesThisMatch;
    if (missedAnswer) outcome.RemovedAnswers = logic.ActiveQuestion.AddDisabledAnswers({*missedAnswer});
    logic.ActiveQuestion.Result = QuestionResult::None;
    logic.ActiveQuestion.SelectedAnswer.reset();
    state = States::Asking;
}

void Match::JumpQuestion() {
    ++jumpsThisMatch;
    // The right answer is entered as if the player had given it, which lets the ladder go on.
    // value() throws if the question has no right answer.
    logic.ActiveQuestion.SetAnswer(Question().CorrectAnswer().value());
    state = States::Decided;
}

// The caller has already obtained the response, so this pays first and then applies it, unlike
// UsePowerUp. Nothing is spent when the power-up, the expert or the means to pay are lacking.
std::optional<PowerUpOutcome> Match::UseExpert(PowerUps::ExpertResponse const& response) {
    using Type = PowerUps::ExpertResponseType;
    PowerupUseRequest const request{.Powerup = PowerUpStore::Get(ItemStore::POWERUP_EXPERT_ITEM)};
    if (!request.Powerup || !response.Expert || !MayUse(*request.Powerup)) return std::nullopt;
    int const price = tracker.CalcInGameCostForPowerup(*request.Powerup);
    if (!PowerUps::CanConsumePowerupItem(*request.Powerup, *Quizora::User, price)) return std::nullopt;

    auto info = LogInfo(request);
    info.PlayerExpert = response.Expert;
    PowerUpOutcome outcome{.Used = Pay(request, info)};
    response.Expert->Use();

    if (response.Type == Type::CORRECT) outcome.ExpertAnswers = {Question().CorrectAnswerIndex()};
    if (response.Type == Type::REMOVE1 || response.Type == Type::REMOVE2) {
        auto const wrong = Question().GetWrongAnswerQuestionIndices();
        // The count is capped by the wrong answers there are: REMOVE2 with a single one gives 1.
        int const count = std::min(response.Type == Type::REMOVE2 ? 2 : 1, static_cast<int>(wrong.size()));
        outcome.ExpertAnswers = ListExtensions::Pick(wrong, count);
        outcome.RemovedAnswers = logic.ActiveQuestion.AddDisabledAnswers(outcome.ExpertAnswers);
    }
    PlayerStats::GetUserInstance()->MarkUsedExpert();
    outcome.Used.Expert = response.Expert;
    outcome.Used.ExpertResponse = response;
    TellOfPowerUp(outcome.Used);
    return outcome;
}

PowerUps::PowerupUsageLogInfo Match::LogInfo(PowerupUseRequest const& request) const {
    PowerUps::PowerupUsageLogInfo info{.StageRef = mode->Stage()->Reference,
                                       .ActiveQuestionIndex = Question().Index,
                                       .Round = mode->LoggingRoundReference(),
                                       .SoftCurrencyBet = mode->SoftCurrencyBet(),
                                       .HardCurrencyBet = mode->HardCurrencyBet(),
                                       .Nudge = request.Nudge};
    using enum PowerUps::PowerupUsageLogInfo::TryAgainModalTypes;
    // Null for a mode that isn't a BasePvPMode; the modal type is then Standard for an extra life.
    // For other power-ups the type keeps its default.
    auto const* race = dynamic_cast<BasePvPMode const*>(mode.get());
    if (request.Powerup->Reference == ItemStore::POWERUP_EXTRA_LIFE)
        info.TryAgainModalType = race && race->IsStreakAtStake() ? GiftBox : Standard;
    return info;
}

// The price is worked out before the use is consumed, and is handed on even when the use is free.
// Callers have to test MayUse and the means to pay beforehand.
UsedPowerUpData Match::Pay(PowerupUseRequest const& request, PowerUps::PowerupUsageLogInfo const& info) {
    int const price = tracker.CalcInGameCostForPowerup(*request.Powerup);
    usedOnThisQuestion.insert(request.Powerup->Reference);
    return {.PowerUp = request.Powerup,
            .UsedPowerUpItem = PowerUps::ConsumePowerupItemInGame(*request.Powerup, tracker, *Quizora::User, price,
                                                                  info, request.Free),
            .LoggingRoundReference = info.Round,
            .FreePowerUp = request.Free,
            .PriceIfCharged = price};
}

void Match::TellOfPowerUp(UsedPowerUpData const& used) {
    logic.Notify([&](ILogicSubscriber& hook) { hook.PowerUpUsed(used, Question()); });
    EventManager::Trigger(EventKeys::PowerupUsed, used);
}

// Called in any state but Decided, this changes nothing and only says whether the match is still
// running.
bool Match::CompleteQuestion() {
    if (state != States::Decided) return state != States::Over;
    // Set before the hooks run, so a nested call from one of them can't complete the question
    // twice.
    state = logic.HasNextQuestion() ? States::OnLadder : States::Over;
    Com::Tarv::Sqlite::Transaction transaction;
    logic.Notify([&](ILogicSubscriber& hook) { hook.QuestionComplete(logic); });
    transaction.Commit();
    // The milestone index stays the same on the rungs after a safe one. Testing IsSafe keeps those
    // rungs from sending the event again.
    if (Question().TierInfo->IsSafe && logic.MilestoneIndexOfLastSafeTierReached() == 2)
        Utilities::InstallAttribution::TrackEvent(Utilities::InstallAttribution::EVENT_MILESTONE_2_REACHED);
    if (state == States::Over) End();
    return state != States::Over;
}

std::shared_ptr<ResultsData> Match::NewResults() const {
    auto data = std::make_shared<ResultsData>();
    // With -1 nothing is kept, and indexing the ladder would go out of bounds. The amount is then
    // 0 with the text for tier t0.
    int const kept = logic.GetFinalSafeIndex();
    data->FinalTierCash = kept < 0 ? 0 : logic.TierInfos()[kept].CashAmount;
    data->FinalTierCashStr =
        kept < 0 ? Language::Translate("question_tier.t0") : logic.TierInfos()[kept].CashAmountText;
    data->NumberOfQuestionsAnsweredCorrectly = logic.NumberOfQuestionsAnsweredCorrectly();
    data->JustLevelled = Quizora::User->Level > levelAtStart;
    data->Stage = mode->Stage();
    data->Bet = mode->SoftCurrencyBet();
    data->AffectingCollectionEvents = mode->ApplicableCollectionEvents();
    data->QueuedMiniStoreDataAtGameEnd = QueuedMiniStoreData;
    data->GiftboxAffectedByVipMilestonePerk = mode->GiftboxAffectedByVipMilestonePerk();
    return data;
}

// What was undone may also be the work of a single hook; the count of matches tells the two apart.
static bool WasStored(int gamesBefore) {
    // If the count was 12 before and is 13 after the data is restored, the match itself was stored
    // and only a hook's work is lost. If it is still 12, the match was undone.
    if (Com::Tarv::Sqlite::Database::Flush()) return true;
    PlayerDataHelper::RestoreAfterRollback();
    return PlayerStats::GetUserInstance()->GameCount > gamesBefore;
}

void Match::End() {
    results = NewResults();
    // A full copy of the object, taken before the hooks add rewards, to fall back on if storing
    // fails.
    auto const unpaid = std::make_shared<ResultsData>(*results);
    int const gamesBefore = PlayerStats::GetUserInstance()->GameCount;
    // All that a match brings is stored together, or not at all; the results show only what is stored.
    Com::Tarv::Sqlite::Transaction transaction;
    logic.Notify([&](ILogicSubscriber& hook) { hook.GameEnd(logic, *results); });
    transaction.Commit();
    if (!WasStored(gamesBefore)) {
        // How the match ended and against whom stays true without the rewards, so these two are
        // taken over from what the hooks filled in. From here on, results is a different object
        // from the one they were given.
        unpaid->ResultType = results->ResultType;
        unpaid->OpponentData = results->OpponentData;
        unpaid->FinalTierCash = 0; // nothing was added to the mastery of the stage
        results = unpaid;
    }
    // Worked out again, because the hooks may have raised the level and a rollback may have taken
    // that back.
    results->JustLevelled = Quizora::User->Level > levelAtStart;

    ScorePosts::Deliver();
    QuestionStore::FetchPackIfRequired();
    // The results are set before the event is raised, so its listeners can find them.
    Quizora::Instance().SetResultsData(results);
    EventManager::Trigger(EventKeys::OnGameOver, results);
    if (RemoteDataUpdater::IsReadyForUpdate()) RemoteDataUpdater::UploadPlayerData();
}

void Match::TransitionToResults() {
    // The results are tested first, so a call that comes too early doesn't use up the single one
    // that counts.
    if (!results || std::exchange(leftForResults, true)) return;
    logic.Notify([&](ILogicSubscriber& hook) { hook.TransitionToResults(logic, *results); });
}

}
