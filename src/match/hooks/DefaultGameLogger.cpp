/*
 * Translates the callbacks of a match into analytics events: power-ups and experts as they are
 * used, then the outcome of a question followed by its event points, and at last the end of the
 * match. Stage, bets, round and ladder are read from the mode, which is held by reference and must
 * outlive the logger. The logger's own state is the sum of points logged so far per event, so one
 * logger should serve one match.
 */
#include "match/hooks/DefaultGameLogger.h"

#include "events/collection/LiveCollectionEvent.h"
#include "lobby/experts/PlayerExpert.h"
#include "lobby/stages/records/Stage.h"
#include "match/Logic.h"
#include "match/MatchReports.h"
#include "match/bets/BetFacts.h"
#include "match/hooks/EventLoggingHelper.h"
#include "match/powerups/PowerUpUse.h"
#include "match/results/ResultsData.h"
#include "player/PlayerStats.h"
#include "rewards/TransactionData.h"
#include "services/analytics/events/StandardEvents.h"
#include "services/analytics/sdk/AppAnalyticsLogger.h"

namespace Game {

void DefaultGameLogger::PowerUpUsed(UsedPowerUpData const& data, ActiveQuestion const& question) {
    // An expert must come with a response, or value() throws.
    if (data.Expert) LogExpertUsed(*data.Expert, data.ExpertResponse.value(), question);
    // An expert called through the expert item is logged twice, as an expert and as a power-up;
    // one called another way ends here.
    if (data.Expert && data.PowerUp->Reference != ItemStore::POWERUP_EXPERT_ITEM) return;
    QuizoraLogger::MatchPowerUpUsed(question.Index, question.Question, *data.PowerUp, data.UsedPowerUpItem,
                                    data.FreePowerUp, TotalQuestions(), mode.LoggingRoundReference());
}

void DefaultGameLogger::LogExpertUsed(Model::PlayerExpert const& expert, PowerUps::ExpertResponse const& response,
                                      ActiveQuestion const& question) const {
    // The enum values of the response index these two lists, so their order must follow the enums.
    // A value past the end throws in at().
    constexpr std::array answers{"no_answer", "correct", "remove1", "remove2"};
    constexpr std::array emotions{"happy", "neutral", "sad"};
    QuizoraLogger::MatchAction(
        "use_expert",
        QuizoraLogger::QuestionFacts(question.Index, question.Question, TotalQuestions(), mode.LoggingRoundReference())
            .SetName(expert.Reference)
            .SetExpertLevel(expert.GetTotalStars())
            .SetExpertRarity(static_cast<int>(expert.Rarity()))
            .SetStatus(emotions.at(static_cast<std::size_t>(response.Emotion)))
            .SetExpertAnswer(answers.at(static_cast<std::size_t>(response.Type))));
}

void DefaultGameLogger::QuestionComplete(Logic const& logic) {
    auto const& active = logic.ActiveQuestion;
    auto const round = mode.LoggingRoundReference();
    // Walking away and running out of time are tested first, so an answer that was selected before
    // either is not logged as the player's answer.
    if (active.Result == QuestionResult::WalkAway)
        QuizoraLogger::MatchWalk(active.Index, active.Question, TotalQuestions(), round);
    else if (active.Result == QuestionResult::TimeOut)
        QuizoraLogger::MatchTimeout(active.Index, active.Question, TotalQuestions(), round);
    else if (active.SelectedAnswer)
        QuizoraLogger::MatchAnswerQuestion(active.Index, active.Question, *active.SelectedAnswer, TotalQuestions(),
                                           round, logic.LastTappedAnswerUiElementText);
    LogCollectionPointsReceived(active);
}

void DefaultGameLogger::LogCollectionPointsReceived(ActiveQuestion const& question) {
    auto const pointsOfRung = question.TierInfo->GetCollectionPointsForTier();
    for (auto const& event : mode.ApplicableCollectionEvents()) {
        // The rung may carry no points for an event that applies, and at() below would throw for
        // it.
        if (!pointsOfRung.contains(event->Reference())) continue;
        TransactionData receipt("event_reward_receive_from_clue", event->GetLoggingReference());
        receipt.Data.SetEventClass(event->GetLoggingClass()).SetQuestionNumber(question.Index + 1);
        receipt.Data.SetRoundReference(mode.LoggingRoundReference()).SetMatchId(std::nullopt);
        BetFacts::Add(receipt.Data, mode.SoftCurrencyBet().get(), nullptr);
        int const points = pointsOfRung.at(event->Reference());
        // A new event starts at zero. If two rungs bring 5 and 8 points, the first is logged with
        // 0 beside it and the second with 5, which leaves 13.
        int& logged = cumulativeCollectionPointsAlreadyLogged[event->Reference()];
        QuizoraLogger::Transaction(event->CollectionPointReference(), points, logged, receipt);
        logged += points;
    }
}

EventData DefaultGameLogger::MatchFacts() const {
    auto const stats = PlayerStats::GetUserInstance();
    EventData facts;
    facts.SetStage(mode.Stage()->Reference).SetQuantity(TotalQuestions());
    facts.SetPlayerAverageScore(stats->AverageFinalTierPercent).SetPlayerAverageRtp(stats->GlobalRtp);
    // Several events may apply but the facts have room for one; if none applies, NameEvent adds
    // nothing.
    EventLoggingHelper::NameEvent(facts, EventLoggingHelper::ChooseSingleEventToLogFor(mode.ApplicableEvents()));
    BetFacts::Add(facts, mode.SoftCurrencyBet().get(), mode.HardCurrencyBet().get());
    return facts;
}

void DefaultGameLogger::LogMatchEnd(Logic const& logic, ResultsData const& results, EventData facts,
                                    std::optional<int> rungsWon) const {
    // The safe index counts from zero, so index 4 means five rungs kept. A caller that passes its
    // own number overrides this.
    int const rungsKept = rungsWon.value_or(logic.GetFinalSafeIndex() + 1);
    auto const& rewards = results.PlayerRewards;
    // The question reached and the rungs kept are separate figures: a player who fails at index 7
    // with a safe index of 4 is reported with question 8 and tier 5.
    facts.SetQuestionNumber(logic.ActiveQuestion.Index + 1).SetTier(rungsKept);
    facts.SetRoundReference(mode.LoggingRoundReference());
    // The reference is read only when the rewards hold a gift box; otherwise the field is set to
    // none.
    facts.SetGiftbox(rewards.ContainsGiftBox() ? EventData::Text(rewards.GiftBoxReference) : std::nullopt);
    QuizoraLogger::Send(Com::Tarv::Ondex::MatchEnd(QuizoraLogger::MatchId()), facts);
    Utilities::AppSdkUtils::AppAnalyticsLogger::Instance().SendPostScoreEvent(results.Stage->Reference, rungsKept);
}

}
