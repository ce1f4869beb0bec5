#include "match/payout/DefaultRewardGranter.h"

#include "app/Quizora.h"
#include "data/PlayerDataEvents.h"
#include "lobby/stages/records/Stage.h"
#include "match/IMode.h"
#include "match/Logic.h"
#include "match/bets/BetFacts.h"
#include "match/hooks/EventLoggingHelper.h"
#include "match/results/ResultsData.h"
#include "player/User.h"

namespace Game {

void DefaultRewardGranter::GameEnd(Logic const& logic, ResultsData& results) {
    int const finalSafeIndex = logic.GetFinalSafeIndex();
    auto const output = rewardSupplier->GetGameEndRewards(logic);
    results.PlayerRewards = output.PlayerRewards;
    results.OpponentRewards = output.OpponentRewards;

    GrantGiftBoxGrindProgressBeforeLevelUp(results, finalSafeIndex);
    // Not yet: battle pass. The box would add its points here, before the level changes.
    GrantBaseRewards(results.PlayerRewards, finalSafeIndex, output.PvPMatchProgressionXpMultiplierForLogging);
    GrantGiftBox(results.PlayerRewards, finalSafeIndex, results.GiftboxAffectedByVipMilestonePerk);
    GrantBonusRewards(results.PlayerRewards);
}

void DefaultRewardGranter::GrantGiftBoxGrindProgressBeforeLevelUp(ResultsData& results, int) const {
    if (!results.PlayerRewards.ContainsGiftBox()) return;
    // Not yet: events. GiftBoxGrind (match fills this in).
}

void DefaultRewardGranter::GrantBaseRewards(Rewards const& rewards, int finalSafeIndex,
                                            std::optional<float> xpMultiplier) {
    auto& grant = lastMatchEndTransactionData = TransactionData("match_end_reward", mode.Stage()->Reference);
    // Not yet: rivals. A rivalry in progress would be named here.
    grant.Data.SetQuestionNumber(finalSafeIndex + 1).SetMatchId(std::nullopt).SetName("");
    if (auto const event = EventLoggingHelper::ChooseSingleEventToLogFor(mode.ApplicableEvents())) {
        EventLoggingHelper::NameEvent(grant.Data, event);
        // Not yet: events. SetTime(CurrentTierLoop + 1).
    }
    BetFacts::Add(grant.Data, mode.SoftCurrencyBet().get(), mode.HardCurrencyBet().get());
    grant.Data.SetRoundReference(mode.LoggingRoundReference());
    if (xpMultiplier)
        grant.AuxillaryData[TransactionData::AUX_DATA_XP_MULT] = ToInteger<int>(RoundHalfToEven(*xpMultiplier * 100));
    Quizora::User->Grant(Model::ItemsToGrant(rewards.Amounts.BaseItemAmounts), grant);
}

void DefaultRewardGranter::GrantBonusRewards(Rewards const& rewards) const {
    for (auto const& bonus : rewards.Amounts.BonusItemAmounts) {
        TransactionData grant("match_end_reward_bonus", bonus.Source);
        grant.Data.SetMatchId(std::nullopt).SetStage(mode.Stage()->Reference);
        grant.Data.SetRoundReference(mode.LoggingRoundReference());
        EventLoggingHelper::NameEvent(grant.Data,
                                      EventLoggingHelper::ChooseSingleEventToLogFor(mode.ApplicableEvents()));
        BetFacts::Add(grant.Data, mode.SoftCurrencyBet().get(), nullptr);
        Quizora::User->UnsafeGrant(bonus.Item, &grant, bonus.Amount, true);
    }
}

bool DefaultRewardGranter::GrantGiftBox(Rewards const&, int, std::string const&) {
    // Not yet: events. GiftBoxCellStore (match fills this in).
    return false;
}

}
