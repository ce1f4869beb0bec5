// Somebody who comes every day, takes what the game gives away and spends what he earns: lifelines, experts, gem bets,
// rooms, boxes, goals, events, offers and ads. Some pay as well. docs/economy.md tells their habits in words.
//
// Where a screen stands between two rules, he takes its step himself, so no scene may listen while he plays.
#pragma once
#include "SimulatedPlayer.h"
#include "core/flow/EventListeningBehaviour.h"
#include "match/results/Replay.h"

class GrantedRewards;
class LiveDynamicEvent;
struct LeagueSeasonRolloverData;
struct OfferTriggerData;

class RegularPlayer : public SimulatedPlayer {
public:
    // Nothing but guesses.
    static constexpr float hopeless = -100;

    enum class Ads { OnlyWhenBroke, All };
    // Who is aloof opens no page of a live event. The thrifty one pays a little now and then, the lavish one for all
    // that there is.
    enum class Kind { Regular, Aloof, Thrifty, Lavish };
    static bool Pays(Kind kind) { return kind == Kind::Thrifty || kind == Kind::Lavish; }

    RegularPlayer(float knowledge, Ads habit, int seed, Kind kind = Kind::Regular);
    ~RegularPlayer() override;

    // The round through shop, theatre and boxes with which a visit begins.
    void Arrive();
    // Opens, claims and upgrades whatever is due.
    void Collect();
    // False when he has no coins for any match, and can get none now.
    bool PlayNext();

    int AdsWatched() const { return adsWatched; }
    // How often he could not pay for a match, and went for an ad or a pack of coins.
    int TimesBroke() const { return timesBroke; }

private:
    bool FindCoins();
    std::shared_ptr<Game::IMode> NextMatch();
    StageStore::Row OpenRoom() const;
    StageStore::Row TargetStage();
    void KeepTarget(ResultsData const& results, LiveDynamicEvent const& event, int tierPlayed);
    void KeepStreak(Game::IMode const& mode);
    void TradeUpBox(ResultsData const& results);
    void ChooseSubject(Game::IMode& mode);
    std::shared_ptr<Game::IMode> ThemedMatch();
    std::shared_ptr<HardCurrencyBet const> ChooseBet(Model::Stage const& stage);
    void WatchAdsAfterMatch(ResultsData& results, Game::IMode const& mode, int levelBefore);

    void FaceQuestion(Game::Match& match) override;
    std::optional<int> AskExpert(Game::Match& match);
    bool TakeExtraLife(Game::Match& match);

    bool CanSpareGems(int price) const;
    // For such gems, or for money if that is his way.
    bool Buy(std::string const& product, std::string const& place);
    bool CaresToPay(int cents);
    void SpendMoney();
    void LookForOffers();
    void TakeOffers(OfferTriggerData const& place);
    void BuyPasses();
    void HurryBoxes();
    void OpenBoxes();
    void ClaimGoals();
    void TakePiggyGift();
    void OpenMail();
    void TurnWheels();
    void TakeDeals();
    void BuyStyle();
    void TakeFreeSteps();
    void TakePaidSteps();
    void TakeLeaguePrize();
    void BuyLeagueBack(std::shared_ptr<LeagueSeasonRolloverData> const& season);
    void UpdateEvents();
    void ClaimEvents();
    void ClaimBingo();
    void RollDice();
    void WatchAdForPoints(LiveCollectionEvent& event, int points);
    void VisitMarket(LiveCollectionEvent const& event);
    void SendExperts(std::shared_ptr<LiveCollectionEvent> const& event);
    void ClaimDynamicEvents();
    void TakeDuel();
    void TakeTugOfWarPrize();
    void UpgradeWithinMeans();
    void VisitTheatre();
    void UncoverRiddles();
    void TurnCapsuleMachine();
    void Unpack(std::optional<GrantedRewards> const& rewards);

    // False when the placement has none on offer; the first also when he does not care for ads.
    bool WatchAd(std::string const& placement);
    bool WatchAdInNeed(std::string const& placement);

    Ads ads;
    Kind kind;
    int purchases = 0;
    DateTime lastPayment;
    DateTime lastGems;
    bool buyingLeagueBack = false;
    HiddenListener listener{"RegularPlayer"};
    std::optional<Replay> replay;
    bool boughtLifeThisMatch = false;
    int adsWatched = 0;
    int timesBroke = 0;
};
