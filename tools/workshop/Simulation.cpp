#include "Simulation.h"

#include "app/Quizora.h"
#include "data/settings/SettingsStore.h"
#include "events/EventService.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "match/Match.h"
#include "match/results/ResultsData.h"
#include "match/versus/PvpData.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"

Simulation::Simulation(float knowledge, int seed, std::function<void(TimeSpan)> clock)
    : player(knowledge, seed)
    , passTime(std::move(clock)) {
    player.OnMatchOver = [this](Game::Match const& match) { Count(match); };
}

double Simulation::Tally::MeanScore() const {
    return (Wins + Ties * double{SettingsStore::GetFloat("pvp.player_tie_score")}) / std::max(Matches, 1);
}

static std::int64_t Coins() { return Quizora::User->ItemCount(ItemStore::SOFT_CURRENCY); }

static void HoldAt(Model::Stage const& stage) {
    PlayerItemStore::SetQuantity(ItemStore::XP, LevelStore::XpRequired(stage.UnlockLevel));
    Quizora::User->UpdateCurrentLevel(Quizora::User->TotalXp());
    StageUnlockHelper::UpdateLastUnlockedStageToStageReference(stage.Reference);
    Model::PvpData::ValidateWinRateByStage();
}

Simulation::Tally Simulation::PlayStage(StageStore::Row const& stage, int matches) {
    PlayerItemStore::SetQuantity(ItemStore::SOFT_CURRENCY, std::int64_t{stage->BaseCost.Amount} * matches);
    tally = {};
    for (int match = 0; match < matches; ++match) {
        HoldAt(*stage);
        coinsBeforeMatch = Coins();
        if (!player.Play(stage)) faults.push_back("No match could be made on " + stage->Reference);
    }
    CheckStoredCoins();
    return tally;
}

Simulation::Day Simulation::PlayDay(int matchesAVisit) {
    tally = {};
    Day day;
    for (int visit = 0; TimeSpan const untilNextVisit : {5h, 7h, 12h}) {
        if (OnVisit) OnVisit(visit++);
        passTime(untilNextVisit - Visit(matchesAVisit, untilNextVisit, day));
    }
    CheckStoredCoins();
    day.Level = Quizora::User->Level;
    day.Stage = StageUnlockHelper::GetUserLastUnlockedStage();
    day.Played = tally;
    day.MatchesWanted = 3 * matchesAVisit;
    day.Coins = Coins();
    day.Gems = Quizora::User->ItemCount(ItemStore::HARD_CURRENCY);
    return day;
}

TimeSpan Simulation::Visit(int matches, TimeSpan atMost, Day& day) {
    constexpr TimeSpan matchTime = 3min, glance = 5min;
    TimeSpan spent{}, waited{};
    auto const pass = [&](TimeSpan span) {
        passTime(span);
        spent += span;
    };
    while (matches > 0 && spent + glance <= atMost) {
        Claim(day);
        if (player.Visit(1)) {
            --matches;
            waited = {};
            pass(matchTime);
        } else if (player.WatchAdForCoins()) {
            ++day.Ads;
        } else {
            pass(glance);
            waited += glance;
            day.LongestWait = std::max(day.LongestWait, waited);
        }
    }
    Claim(day);
    return spent;
}

void Simulation::Claim(Day& day) {
    auto const before = Coins();
    player.ClaimRewards();
    day.CoinsClaimed += Coins() - before;

    auto const meet = [&](std::string const& name) {
        if (met.insert(name).second) day.News.push_back(name);
    };
    meet(StageUnlockHelper::GetUserLastUnlockedStage()->Reference);
    for (auto const& expert : PlayerExpertStore::AllKeys()) meet(expert);
    for (auto const& event : EventService::GetActiveEvents()) meet(event->Name());
}

std::vector<std::string> Simulation::Unfairness(Day const& day, int number) {
    constexpr int mostMatchesInHand = 100;
    std::vector<std::string> found;
    auto const say = [&](std::string const& what) { found.push_back("Day " + std::to_string(number) + ": " + what); };
    if (day.LongestWait > 1h) say("no match for more than an hour");
    if (day.Coins > std::int64_t{mostMatchesInHand} * day.Stage->BaseCost.Amount) say("coins have lost their meaning");
    if (number <= 7 && day.News.empty()) say("nothing new");
    return found;
}

void Simulation::Count(Game::Match const& match) {
    ResultsData const& results = *match.Results();
    ++tally.Matches;
    tally.Wins += results.Won();
    tally.Ties += results.ResultType == ResultTypes::Tie;
    tally.Boxes += results.PlayerRewards.ContainsGiftBox();
    tally.CorrectAnswers += results.NumberOfQuestionsAnsweredCorrectly;
    int const paid = match.Mode().EntryPrice().Amount(ItemStore::SOFT_CURRENCY);
    tally.Paid += paid;
    tally.Won += results.TotalSoftCurrency();
    tally.FullPrice += results.Stage->BaseCost.Amount;

    if (auto const before = std::exchange(coinsBeforeMatch, {});
        before && Coins() != *before - paid + results.TotalSoftCurrency())
        faults.push_back("A match on " + results.Stage->Reference + " paid other coins than its results say");

    std::set<std::string> asked;
    for (auto const& rung : match.Mode().TierInfos())
        if (!asked.insert(rung.Question.Reference).second) faults.push_back("Asked twice: " + rung.Question.Reference);
    for (auto const* item : {ItemStore::SOFT_CURRENCY, ItemStore::HARD_CURRENCY})
        if (Quizora::User->ItemCount(item) < 0) faults.push_back(std::string("Below zero: ") + item);
}

void Simulation::CheckStoredCoins() {
    auto const expected = Coins();
    PlayerItemStore::Load(true);
    if (auto const stored = PlayerItemStore::GetQuantity(ItemStore::SOFT_CURRENCY); stored != expected)
        faults.push_back(std::to_string(stored) + " coins are stored, in place of " + std::to_string(expected));
}
