/*
 * Takes a rivalry through its states, from choosing a bounty through the running match to the
 * prize and back, all on the player's one rival record. GetBounties fixes the prices,
 * UpdateStateToActiveRivalry takes the stake and starts the clock, RecordPlayerScore adds up
 * winnings, and GrantRewardIfApplicableAndResetStateToBountySelection pays and starts over.
 * GetState is more than a read: it closes a rivalry whose time is up and drops one whose bounty
 * can't be priced any more, so it may write the record. SettleOnceEventIsOver does the closing and
 * paying for an event that has expired.
 */
#include "events/rivals/RivalEventHelper.h"

#include "core/chance/Random.h"
#include "core/numbers/MathTools.h"
#include "core/time/QzoSystemTime.h"
#include "core/time/TimeTools.h"
#include "data/local/Chapter.h"
#include "data/local/Transaction.h"
#include "data/settings/SettingsStore.h"
#include "events/EventService.h"
#include "events/rivals/PlayerRivalEventProgress.h"
#include "match/IMode.h"
#include "player/User.h"
#include "services/analytics/QuizoraLogger.h"

#include <cmath>

namespace RivalEventHelper {
namespace {

using Record = Model::PlayerRivalEventProgress;
using CostTypes = Model::RivalEventBounty::CostTypes;

// None when the player's record belongs to another event.
std::shared_ptr<Record> RecordOf(LiveDynamicEvent const& event) {
    auto const record = Record::Instance();
    return record && record->EventReference == event.Reference() ? record : nullptr;
}

// Depends only on the row and the two stored values, so a bounty can be priced again at any time
// during the rivalry and comes out the same while its row does.
GeneratedBounty Price(Model::RivalEventBounty const& bounty, Record::BountyGenerationData const& player) {
    auto const [level, wallet] = player;
    return {level,
            wallet,
            bounty.BountyLevel,
            bounty.TargetGames,
            bounty.GetScaledCost(level, wallet),
            bounty.GetReward(level, wallet)};
}

// What the clock has ended runs on should it go back, unless it has paid.
Chapter const& RivalryChapter() {
    static Chapter const chapter("rivalry", {std::string(Describe<Record>::model)});
    return chapter;
}

// The player may have looked at a later event meanwhile. One that is over is settled first.
void GoOnWithRivalry() {
    auto const record = Record::Instance();
    auto const event = EventService::GetActiveDynamicEventOfType(Model::DynamicEvent::Types::Rivals);
    if (!record || !event) return;
    auto const recorded = EventService::GetDynamicEvent(record->EventReference);
    bool const stillRuns = record->EventState() == State::ActiveRivalry;
    // For the recorded event there is nothing to do while its rivalry runs. A different one that
    // has expired keeps the record until SettleOnceEventIsOver has dealt with it.
    if (recorded == event ? stillRuns : recorded && recorded->IsExpired()) return;
    auto const before = RivalryChapter().Read(event->Reference());
    if (!before) return;
    // A rivalry that was put aside is taken up only if its end still lies ahead, as after the
    // clock went back or after a look at another event.
    for (auto const& [key, values] : *before)
        if (FromJson<Record>(values).RivalryEndTime() <= QzoSystemTime::Now()) return;
    // Only a running rivalry of another event gets here. It has to be put aside before TakeUp
    // brings the active event's rivalry back into the record.
    if (stillRuns) RivalryChapter().PutAside(record->EventReference);
    if (RivalryChapter().TakeUp(event->Reference())) Record::Load(true);
}

// The event's row may have lost the bounty since the rivalry began.
std::optional<GeneratedBounty> BountyAtStake(LiveDynamicEvent const& event, Record const& record) {
    auto const bounty = event.Row().RivalEventData->GetBountyOfLevel(record.CurrentBountyLevel);
    auto const player = record.GetBountyGenData();
    if (!bounty || !player) return std::nullopt;
    return Price(*bounty, *player);
}

void ResetStateToBountySelection(Record& record) {
    // Clearing the values unfixes the prices, so the next GetBounties takes the player's level and
    // wallet of that moment.
    record.ClearBountyGenData();
    record.SetState(State::BountySelect);
    record.Write();
}

TransactionData ReasonFor(std::string name, LiveDynamicEvent const& event, GeneratedBounty const& bounty) {
    TransactionData reason(std::move(name), TimeTools::StringFromDate(event.StartTime()));
    auto const row = event.Row().RivalEventData->GetBountyOfLevel(bounty.BountyLevel);
    // A row that has gone leaves the status empty instead of failing.
    auto const type = row ? row->CostType : CostTypes::None;
    reason.Data.SetEventClass("rival_event")
        .SetEventReference(event.Reference())
        .SetRank(bounty.BountyLevel)
        .SetStatus(type == CostTypes::MultipleOfHUSCost      ? "HUS"
                   : type == CostTypes::MultipleOfWalletSize ? "Wallet"
                                                             : "");
    return reason;
}

}

State GetState(LiveDynamicEvent const& event) {
    auto const record = RecordOf(event);
    if (!record || record->EventState() == State::BountySelect) return State::BountySelect;
    // Without its row or its generation values the rivalry has neither cost nor reward, so the
    // player goes back to choosing.
    if (!BountyAtStake(event, *record)) {
        ResetStateToBountySelection(*record);
    } else if (record->EventState() == State::ActiveRivalry && QzoSystemTime::HasServerTime() &&
               QzoSystemTime::Now() >= record->RivalryEndTime()) {
        // This needs server time: until it is known, a running rivalry stays active even if its
        // end seems to have passed.
        UpdateStateToCompletedRivalry(event);
    }
    return record->EventState();
}

bool ActiveRivalryInProgress(LiveDynamicEvent const& event) { return GetState(event) == State::ActiveRivalry; }

std::string NameOfMatch(Game::IMode const& mode) {
    if (!mode.AffectedByRivalsEvent()) return "";
    auto const event = LiveDynamicEvent::Affecting(*mode.Stage(), Model::DynamicEvent::Types::Rivals);
    return event && ActiveRivalryInProgress(*event) ? "rivalry" : "";
}

std::vector<GeneratedBounty> GetBounties(LiveDynamicEvent const& event, int playerLevel, std::int64_t walletSize) {
    auto const record = Record::Instance();
    // The record still belongs to another event. BeginEvent doesn't write, but it clears the
    // generation values, so the branch below runs and writes both changes.
    if (!RecordOf(event)) record->BeginEvent(event.Reference());
    // Only the first look fixes the prices. A player who looks at level 10 with 5000 coins and
    // comes back at level 12 still gets the prices for 10 and 5000.
    if (!record->GetBountyGenData()) {
        record->PlayerLevelAtBountyGeneration = playerLevel;
        record->PlayerWalletSizeAtBountyGeneration = walletSize;
        record->Write();
    }
    // Holds a value only for a level of at least 1 and a wallet that isn't negative; value()
    // throws otherwise, so callers have to keep to these ranges.
    auto const player = record->GetBountyGenData().value();
    return ListExtensions::Map(event.Row().RivalEventData->Bounties,
                               [&](auto const& bounty) { return Price(bounty, player); });
}

TeamColor GeneratePlayerTeamColor() {
    int const setting = SettingsStore::GetInt(Model::Settings::RIVALS_EVENT_TEAM_COLOR);
    if (setting == TEAM_COLOR_SETTING_RANDOM)
        return Torvick::Rand().NextDouble() <= 0.5 ? TeamColor::Blue : TeamColor::Red;
    // Any setting other than random and blue gives red.
    return setting == TEAM_COLOR_SETTING_BLUE ? TeamColor::Blue : TeamColor::Red;
}

std::optional<ActiveRivalry> UpdateStateToActiveRivalry(LiveDynamicEvent const& event, Model::User& user,
                                                        GeneratedBounty const& bounty,
                                                        RivalOpponentData const& opponent, TeamColor playerColor) {
    auto const record = RecordOf(event);
    // A rivalry that runs or waits for its prize blocks a new one, so a second call can't take the
    // stake twice.
    if (!record || !event.IsActive() || GetState(event) != State::BountySelect) return std::nullopt;
    // Payment and record belong together: if Consume fails, the function leaves before the commit
    // and before the record is touched.
    Com::Tarv::Sqlite::Transaction transaction;
    auto const reason = ReasonFor("rivalry_start_spend", event, bounty);
    if (!user.Consume(bounty.Cost.ItemReference, &reason, bounty.Cost.Amount)) return std::nullopt;
    ActiveRivalry rivalry{0, opponent, bounty, playerColor};
    // The opponent may have been found long ago, while the game was minimised.
    rivalry.Opponent.RivalryStartTime = QzoSystemTime::Now();
    // Keeps the length and moves the window. An opponent found for 10:00 to 10:30 and accepted at
    // 10:20 plays until 10:50.
    rivalry.Opponent.RivalryEndTime =
        rivalry.Opponent.RivalryStartTime + (opponent.RivalryEndTime - opponent.RivalryStartTime);
    record->SetActiveRivalry(rivalry);
    // SetActiveRivalry doesn't touch the state, so without this line the stake would be paid and
    // the player would still be choosing.
    record->SetState(State::ActiveRivalry);
    record->Write();
    transaction.Commit();
    return rivalry;
}

// What is over stays as it ended, also when the clock is set back before the prize is claimed.
std::optional<ActiveRivalry> GetActiveRivalry(LiveDynamicEvent const& event) {
    State const state = GetState(event);
    if (state == State::BountySelect) return std::nullopt;
    auto const record = RecordOf(event);
    // BountyAtStake has a value here, because GetState answers BountySelect when it has none.
    auto rivalry =
        record->GetActiveRivalry(event.Row().RivalEventData->MatchDuration(), *BountyAtStake(event, *record));
    if (rivalry.Opponent.UpdateCurrentScoreAndXp(state == State::CompletedRivalry ? rivalry.EndTime()
                                                                                  : QzoSystemTime::Now())) {
        // Reached only when the opponent has posted something new, so that repeated looks don't
        // write each time.
        record->SetActiveRivalry(rivalry);
        record->Write();
    }
    return rivalry;
}

void RecordPlayerScore(LiveDynamicEvent const& event, std::int64_t scoreDelta) {
    auto const record = RecordOf(event);
    // The check goes through GetState, which closes a rivalry that has run out, so a match that
    // ends too late adds nothing.
    if (!record || !ActiveRivalryInProgress(event)) return;
    record->PlayerScore += scoreDelta;
    record->Write();
}

void UpdateStateToCompletedRivalry(LiveDynamicEvent const& event) {
    auto const record = RecordOf(event);
    // Looks at the record's own state, since GetState calls this function. A second call finds the
    // rivalry completed and does nothing.
    if (!record || record->EventState() != State::ActiveRivalry) return;
    // Put aside before the state changes, so that the copy is of a running rivalry, which
    // GoOnWithRivalry can resume.
    RivalryChapter().PutAside(event.Reference());
    record->SetState(State::CompletedRivalry);
    record->Write();
}

int GetPlayerWinDelta(LiveDynamicEvent const& event) {
    auto const record = RecordOf(event);
    return record ? record->PlayerWinDelta : 0;
}

// Half the reward, rounded up: 5 items give 3. Soft currency goes up to the next full thousand, so
// 2500 gives 1250 and then 2000.
Model::ItemAmountWithData ProcessRewardForTie(Model::ItemAmountWithData const& reward) {
    int const half = ToInteger<int>(std::ceil(reward.Amount() * 0.5));
    return reward.WithNewAmount(
        reward.ItemReference == ItemStore::SOFT_CURRENCY ? NumericExtensions::Ceiling(half, 1000) : half);
}

Model::ItemAmountWithData ProcessRewardBasedOnOutcome(Model::ItemAmountWithData const& reward,
                                                      ActiveRivalry::Outcome outcome) {
    return outcome == ActiveRivalry::Outcome::Tie ? ProcessRewardForTie(reward) : reward;
}

GrantedRewards GrantRewardIfApplicableAndResetStateToBountySelection(LiveDynamicEvent const& event, Model::User& user) {
    using enum ActiveRivalry::Outcome;
    // Paying resets the state, so a second call ends here with nothing granted.
    if (GetState(event) != State::CompletedRivalry) return {};
    // Rivalry, reward and reason are all worked out before the reset below, which clears the
    // values that the bounty is priced from.
    auto const rivalry = GetActiveRivalry(event).value();
    auto const outcome = rivalry.GetOutcome();
    auto const reward = ProcessRewardBasedOnOutcome(rivalry.GeneratedBounty.Reward, outcome);
    auto reason = ReasonFor("rivalry_end_reward", event, rivalry.GeneratedBounty);
    reason.Data.SetPlayerWon(outcome == PlayerWon ? 2
                             : outcome == Tie     ? 1
                                                  : 0)
        .SetScore(rivalry.PlayerScore)
        .SetOpponentScore(rivalry.Opponent.CurrentScore);

    GrantedRewards granted;
    Com::Tarv::Sqlite::Transaction transaction;
    auto const record = RecordOf(event);
    // Has to come before the reset, which is what writes the record. A tie leaves the delta as it
    // is.
    record->PlayerWinDelta += outcome == PlayerWon ? 1 : outcome == PlayerLost ? -1 : 0;
    ResetStateToBountySelection(*record);
    // A defeat grants nothing but is still logged, with an amount of 0.
    if (outcome == PlayerLost)
        QuizoraLogger::Transaction(reward.ItemReference, 0, user.ItemCount(reward.ItemReference), reason);
    else
        granted = user.Grant(std::vector{reward}, reason);
    // After a win or a tie the put-aside copy has to go, or setting the clock back could bring a
    // paid rivalry to life again. After a defeat it stays.
    if (outcome != PlayerLost) RivalryChapter().Take(event.Reference());
    transaction.Commit();
    return granted;
}

std::optional<SettledRivalry> SettleOnceEventIsOver(Model::User& user) {
    // Comes first because it may exchange the record's contents, and with them the event that is
    // looked up next.
    GoOnWithRivalry();
    auto const record = Record::Instance();
    auto const event = record ? EventService::GetDynamicEvent(record->EventReference) : nullptr;
    if (!event || !event->Row().RivalEventData || !QzoSystemTime::HasServerTime() || !event->IsExpired())
        return std::nullopt;
    // Nothing counts after the event's end, so whatever still runs is decided.
    UpdateStateToCompletedRivalry(*event);
    // None if the player was still choosing a bounty, so there is nothing to settle.
    auto const rivalry = GetActiveRivalry(*event);
    if (!rivalry) return std::nullopt;
    // The result shows the rivalry as it was read before the grant, since the record is back at
    // choosing afterwards.
    return SettledRivalry{*rivalry, GrantRewardIfApplicableAndResetStateToBountySelection(*event, user)};
}

void EndEvent(LiveDynamicEvent const& event) {
    // Without server time the event stays open, so the device's clock alone can't finish it.
    if (QzoSystemTime::HasServerTime()) event.Progress()->SetFinished();
}

void EndEventOnceMatchmakingIsOver(LiveDynamicEvent const& event) {
    // A rivalry that still runs, or a prize not yet claimed, keeps the event open past the end of
    // matchmaking.
    if (!QzoSystemTime::HasServerTime() || event.IsExpired() || GetState(event) != State::BountySelect) return;
    if (QzoSystemTime::Now() > event.Row().RivalEventData->MatchmakingEndTime) EndEvent(event);
}

}
