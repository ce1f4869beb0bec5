// The days of one RegularPlayer, each held to the rules of a fair economy (docs/economy.md). The game must be loaded.
#pragma once
#include "RegularPlayer.h"
#include "Simulation.h"
#include "core/time/DateTime.h"
#include "rewards/TransactionData.h"

class EconomyRun {
public:
    struct Habits {
        float Knowledge = SimulatedPlayer::average;
        int MatchesAVisit = 3;
        RegularPlayer::Ads Ads = RegularPlayer::Ads::OnlyWhenBroke;
        RegularPlayer::Kind Kind = RegularPlayer::Kind::Regular;
        bool RemembersAnswers = false;
    };
    // `passTime` moves the game's clock.
    EconomyRun(Habits const& habits, int seed, std::function<void(TimeSpan)> passTime);

    // Runs before each visit of a day, which count from 0.
    std::function<void(int visit)> OnVisit;

    struct Day {
        int Number = 0; // from 1
        int Level = 0;
        int ExpertLevels = 0; // of all his experts together
        int Price = 0;        // of a match on the highest open stage
        Simulation::Tally Played;
        std::int64_t Coins = 0;
        std::int64_t Gems = 0;
        std::int64_t GemsEarnedInAWeek = 0; // on this day and the six before
        int Crowns = 0;                     // on the season's pass
        int HighestTarget = 0;              // whose prize he won that day, from 1
        int Ads = 0;
        int CentsPaid = 0; // since he began
        int TimesBroke = 0;
        TimeSpan LongestWait{};        // without the coins for any match
        std::vector<std::string> News; // stages, rooms, experts, events and features that the player had never met

        double MatchesInHand() const { return static_cast<double>(Coins) / Price; }
    };
    // Three visits, on the player's own means. Who can't play waits until he can.
    Day PlayDay();
    // Who pays may have as many gems as he buys.
    static std::vector<std::string> Unfairness(Day const& day, RegularPlayer::Kind kind = RegularPlayer::Kind::Regular);

    // What came and went so far, by the reason that the game gives, and by the kind of event if one is behind it. What
    // a box held counts for whoever gave the box, if it was opened at once.
    struct Movement {
        int Times = 0;
        double Coins = 0; // in matches on the highest stage then
        double Gems = 0;
        int Cards = 0;
        int Lifelines = 0;
        int Boxes = 0;

        Movement& operator+=(Movement const& other);
    };
    struct Ledger {
        std::map<std::string, Movement> Reasons;
        std::map<std::string, Movement> OpenedBoxes; // by their id, until it is known who gave them
        std::vector<std::int64_t> GemsEarnedByDay;
        int HighestTarget = 0;

        void Note(std::string const& item, std::int64_t change, TransactionData const& reason);
    };
    Ledger const& Accounts() const { return *ledger; }
    // After the calendar's twelve weeks: features that never paid, and a source of gems that outweighs all others.
    std::vector<std::string> Imbalance(RegularPlayer::Kind kind) const;
    std::vector<std::string> const& Faults() const { return simulation.Faults(); }

    // From now on, also of what the lobby pays by itself: to be called as soon as the game has started anew.
    void KeepAccounts();

private:
    // Returns how long it took.
    TimeSpan Visit(TimeSpan atMost, Day& day);
    void NoteNews(Day& day);

    int matchesAVisit;
    RegularPlayer player;
    Simulation simulation{player};
    std::function<void(TimeSpan)> passTime;
    std::shared_ptr<Ledger> ledger = std::make_shared<Ledger>();
    std::weak_ptr<Model::User> accountedUser;
    TimeSpan waiting{};
    std::set<std::string> met;
};
