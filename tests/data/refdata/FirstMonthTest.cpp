// A month in the life of an average player: what matches cost him, what they pay, and what stays in his purse. It
// prints the table by which prices and prizes are tuned:
//
//     build/test/bin/FirstMonthTest
#include "ShippedGame.h"
#include "data/settings/SettingsStore.h"
#include "events/giftboxes/records/GiftBox.h"
#include "lobby/experts/records/Expert.h"
#include "lobby/stages/records/Level.h"
#include "lobby/stages/records/Stage.h"

#include <iomanip>
#include <iostream>

namespace {

constexpr int rungs = 15;

// The chance to answer on a rung, now and then with a lifeline: questions get harder on the way up.
float Knows(int rung) { return 0.96f - 0.016f * static_cast<float>(rung); }

// What a match brings on average.
struct Outcome {
    float Coins = 0;
    float Xp = 0;
    std::map<std::string, float> Boxes;
};

class Match {
public:
    explicit Match(Model::Stage const& matchStage)
        : stage(matchStage) {
        int rung = 0;
        for (auto const& tier : stage.RewardTiers) {
            auto const share =
                static_cast<float>(tier.SoftCurrency) / static_cast<float>(tier.QuestionTierIndex + 1 - rung);
            for (; rung <= tier.QuestionTierIndex; ++rung) cash.push_back((rung ? cash.back() : 0) + share);
        }
    }

    // Opponents fail somewhere in the middle of the ladder.
    Outcome Play() {
        for (int opponentFails = 4; opponentFails <= 8; ++opponentFails) Against(opponentFails, 0.2f);
        return outcome;
    }

private:
    void Against(int opponentFails, float chance) {
        float sameSoFar = chance;
        for (int rung = 0; rung < opponentFails; ++rung) sameSoFar *= Knows(rung);
        End(chance - sameSoFar, 0, "loss", {});
        End(sameSoFar * (1 - Knows(opponentFails)), 0.5f * cash[opponentFails - 1], "lowest_box", Box(0));
        Climb(opponentFails, sameSoFar * Knows(opponentFails));
    }

    // Alone on the ladder he goes on while the next rung promises more than a fall to the safe one would cost.
    void Climb(int safe, float chance) {
        int const middle = safe + (rungs - safe) / 2;
        for (int rung = safe;; ++rung) {
            int const box = rung == rungs - 1 ? 2 : rung >= middle ? 1 : 0;
            std::string const bonus = std::array{"lowest_box", "middle_box", "top_box"}[box];
            if (rung == rungs - 1) return End(chance, cash[rung], bonus, Box(box));
            float const knows = Knows(rung + 1);
            if (knows * (cash[rung + 1] - cash[rung]) < (1 - knows) * (cash[rung] - cash[safe]))
                return End(chance, cash[rung], bonus, Box(box));
            End(chance * (1 - knows), cash[safe], bonus, Box(box));
            chance *= knows;
        }
    }

    void End(float chance, float coins, std::string const& bonus, std::string const& box) {
        outcome.Coins += chance * coins;
        outcome.Xp +=
            chance * static_cast<float>(stage.XpReward) * SettingsStore::GetFloat("pvp_mode_xp_multiplier." + bonus);
        if (!box.empty()) outcome.Boxes[box] += chance;
    }

    std::string const& Box(int tier) const { return stage.RewardTiers[tier].GiftBoxReference; }

    Model::Stage const& stage;
    std::vector<float> cash; // won in all with the answer on each rung
    Outcome outcome;
};

class AveragePlayer {
public:
    struct Day {
        int Level = 0;
        int StageIndex = 0;
        float Price = 0;
        float Paid = 0, Won = 0, FromBoxes = 0, Upgrades = 0;
        float Coins = 0;

        float Purse() const { return Coins / Price; } // in matches
    };

    Day Play(int matches) {
        today = {};
        for (int match = 0; match < matches; ++match) PlayMatch();
        today.Coins = coins;
        return today;
    }

private:
    void PlayMatch() {
        today.Level = LevelStore::GetLevel(static_cast<std::int64_t>(xp));
        auto const stages = StageStore::All(
            [&](auto const& stage) { return stage.IsCampaignStage && stage.UnlockLevel <= today.Level; });
        auto const& stage = *stages.back();
        today.StageIndex = static_cast<int>(stages.size()) - 1;
        today.Price = static_cast<float>(stage.BaseCost.Amount);

        auto const outcome = Match(stage).Play();
        coins += outcome.Coins - today.Price;
        xp += outcome.Xp;
        today.Paid += today.Price;
        today.Won += outcome.Coins;
        for (auto const& [box, count] : outcome.Boxes) Open(*GiftBoxStore::Get(box), count);
        Train();
    }

    // One card holds coins; half of the others are experts.
    void Open(Model::GiftBox const& box, float count) {
        auto const card = GiftBoxItemStore::Find(
            [&](auto const& each) { return each.Id == box.ItemPoolId && each.Reward == ItemStore::SOFT_CURRENCY; });
        auto const scale = std::exp2(static_cast<float>(today.StageIndex) / box.CoinScaleMod);
        auto const found = count * scale * static_cast<float>(card->Min + card->Max) / 2;
        coins += found;
        today.FromBoxes += found;
        cards += count * static_cast<float>(box.ItemCount - 1) / 2;
    }

    // Cards come evenly for all experts that are open, and a player keeps enough coins for five matches.
    void Train() {
        auto const experts = ExpertStore::All([&](auto const& expert) {
            return !expert.Legendary && StageStore::GetIndex(expert.UnlockStageReference) <= today.StageIndex;
        });
        for (auto const& expert : experts) {
            auto& level = levels.try_emplace(expert->Reference, 1).first->second;
            auto const steps = ExpertLevelInfoStore::Get(expert->LevelInfoReference)->StatLevel;
            if (level >= static_cast<int>(steps.size())) continue;
            auto const& next = steps[level];
            auto const cost = static_cast<float>(next.SoftCurrencyCost);
            if (cards < static_cast<float>(next.CardCost * experts.size()) / 2 || coins - cost < 5 * today.Price)
                continue;
            cards -= static_cast<float>(next.CardCost);
            coins -= cost;
            today.Upgrades += cost;
            ++level;
        }
    }

    Day today;
    float coins = static_cast<float>(ItemStore::Get(ItemStore::SOFT_CURRENCY)->InitialValue);
    float xp = 0;
    float cards = 0;
    std::map<std::string, int> levels; // of experts
};

class FirstMonthTest : public ShippedGame {};

TEST_F(FirstMonthTest, NobodyRunsDryOrDrownsInCoins) {
    AveragePlayer player;
    std::cout << " day  level  stage  price   paid    won  boxes  upgrades   coins  in matches\n" << std::fixed;
    for (int number = 1; number <= 30; ++number) {
        auto const day = player.Play(number == 1 ? 12 : number == 2 ? 10 : 8);
        std::cout << std::setprecision(0) << std::setw(4) << number << std::setw(7) << day.Level << std::setw(7)
                  << day.StageIndex + 1 << std::setw(7) << day.Price << std::setw(7) << day.Paid << std::setw(7)
                  << day.Won << std::setw(7) << day.FromBoxes << std::setw(10) << day.Upgrades << std::setw(8)
                  << day.Coins << std::setprecision(1) << std::setw(12) << day.Purse() << '\n';
        EXPECT_GT(day.Purse(), 3) << "day " << number;
        EXPECT_LT(day.Purse(), 40) << "day " << number;
    }
}

}
