/*
 * Runs a player through matches under fixed conditions and sums up how they went, while checking
 * the books. The constructor hooks Count into the player's OnMatchOver, so matches played outside
 * PlayStage are counted as well. PlayStage sets level and purse, and leaves the starting balance
 * in coinsBeforeMatch for Count to compare. Tallies are handed out and reset by TakeTally, whereas
 * faults pile up over the whole life of the object.
 */
#include "Simulation.h"

#include "app/Quizora.h"
#include "data/settings/SettingsStore.h"
#include "events/giftboxes/records/GiftBox.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/Match.h"
#include "match/bets/HardCurrencyBet.h"
#include "match/results/ResultsData.h"
#include "match/versus/PvpData.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"

Simulation::Simulation(SimulatedPlayer& watched)
    : player(watched) {
    // The hook keeps this object's address until the destructor clears it, so the object must stay
    // in place, and a player can have only one Simulation at a time.
    player.OnMatchOver = [this](Game::Match const& match) { Count(match); };
}

double Simulation::Tally::MeanScore() const {
    // With a tie score of 0.5, 4 wins and 2 ties in 10 matches give 0.5. With no matches the
    // result is 0, not a division by zero.
    return (Wins + Ties * double{SettingsStore::GetFloat(Model::Settings::PVP_PLAYER_TIE_SCORE)}) /
           std::max(Matches, 1);
}

static std::int64_t Coins() { return Quizora::User->ItemCount(ItemStore::SOFT_CURRENCY); }

static void HoldAt(Model::Stage const& stage) {
    // The XP must be set first, since the level is worked out from it.
    PlayerItemStore::SetQuantity(ItemStore::XP, LevelStore::XpRequired(stage.UnlockLevel));
    Quizora::User->UpdateCurrentLevel(Quizora::User->TotalXp());
    StageUnlockHelper::UpdateLastUnlockedStageToStageReference(stage.Reference);
    Model::PvpData::ValidateWinRateByStage();
}

Simulation::Tally Simulation::PlayStage(StageStore::Row const& stage, int matches,
                                        std::shared_ptr<HardCurrencyBet const> const& bet) {
    // Sets the balance rather than adding to it: 10 matches at 100 start with 1000 coins, whatever
    // the player had.
    PlayerItemStore::SetQuantity(ItemStore::SOFT_CURRENCY, std::int64_t{stage->BaseCost.Amount} * matches);
    if (bet) PlayerItemStore::SetQuantity(ItemStore::HARD_CURRENCY, std::int64_t{bet->HardCurrencyCost} * matches);
    // Drops what was counted since the last TakeTally, so that the result covers this stage alone.
    tally = {};
    for (int match = 0; match < matches; ++match) {
        // Repeated before each match, because the XP won in the last one could lift the player to
        // another level.
        HoldAt(*stage);
        coinsBeforeMatch = Coins();
        if (!player.Play(stage, bet)) faults.push_back("No match could be made on " + stage->Reference);
    }
    return TakeTally();
}

Simulation::Tally Simulation::TakeTally() {
    CheckStoredCoins();
    return std::exchange(tally, {});
}

void Simulation::Count(Game::Match const& match) {
    ResultsData const& results = *match.Results();
    ++tally.Matches;
    tally.Wins += results.Won();
    tally.Ties += results.ResultType == ResultTypes::Tie;
    tally.OnTopStage += results.Stage->IsLockedStage ||
                        results.Stage->Reference == StageUnlockHelper::GetUserLastUnlockedStage()->Reference;
    tally.Xp += results.TotalXP();
    if (auto const box = GiftBoxStore::Get(results.PlayerRewards.GiftBoxReference))
        tally.BoxWorth += box->HardCurrencyCost;
    tally.Boxes += results.PlayerRewards.ContainsGiftBox();
    tally.CorrectAnswers += results.NumberOfQuestionsAnsweredCorrectly;
    int const paid = match.Mode().EntryPrice().Amount(ItemStore::SOFT_CURRENCY);
    tally.Paid += paid;
    tally.Won += results.TotalSoftCurrency();
    tally.FullPrice += results.Stage->BaseCost.Amount;

    // The balance is taken out as it is read, so a match that PlayStage did not start has none and
    // skips this check. From 1000 coins, with 100 paid and 180 won, 1080 must be left.
    if (auto const before = std::exchange(coinsBeforeMatch, {});
        before && Coins() != *before - paid + results.TotalSoftCurrency())
        faults.push_back("A match on " + results.Stage->Reference + " paid other coins than its results say");

    // Counts the questions answered correctly and the one after them, up to the length of the
    // match: 3 correct out of 10 make 4 asked, and 10 correct make 10.
    for (int rung = 0; rung <= results.NumberOfQuestionsAnsweredCorrectly && rung < match.TotalQuestions(); ++rung) {
        ++tally.Asked;
        tally.AskedBefore += match.Mode().TierInfos()[rung].Question.Seen;
    }
    std::set<std::string> asked;
    // Looks at all rungs, even those the player did not reach.
    for (auto const& rung : match.Mode().TierInfos())
        if (!asked.insert(rung.Question.Reference).second) faults.push_back("Asked twice: " + rung.Question.Reference);
    for (auto const* item : {ItemStore::SOFT_CURRENCY, ItemStore::HARD_CURRENCY})
        if (Quizora::User->ItemCount(item) < 0) faults.push_back(std::string("Below zero: ") + item);
}

void Simulation::CheckStoredCoins() {
    // Must be read before the reload, which replaces the balance in memory with the stored one.
    auto const expected = Coins();
    PlayerItemStore::Load(true);
    if (auto const stored = PlayerItemStore::GetQuantity(ItemStore::SOFT_CURRENCY); stored != expected)
        faults.push_back(std::to_string(stored) + " coins are stored, in place of " + std::to_string(expected));
}
