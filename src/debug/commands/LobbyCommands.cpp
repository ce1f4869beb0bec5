// Previews of the lobby with made-up data, and matches that begin there as they are wanted.
#include "app/Quizora.h"
#include "core/chance/Random.h"
#include "core/flow/EventManager.h"
#include "debug/commands/CommandTables.h"
#include "events/EventPayloads.h"
#include "events/battlepass/screens/dialogs/BattlePassPurchaseModal.h"
#include "events/dice/DicePayloads.h"
#include "events/leagues/LeaguePayloads.h"
#include "events/leagues/LeaguesHelper.h"
#include "events/records/EventInfoData.h"
#include "lobby/MatchStart.h"
#include "lobby/experts/ExpertUnlockAnimationData.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/screens/LobbyController.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/results/ResultsPayloads.h"
#include "match/results/screens/dialogs/RetroactiveLevelUpModal.h"

namespace ConsoleCommands {
namespace {

// The made-up dialogs of the lobby only open there.
template <class Action> void InLobby(Action action) {
    // InScene gives a null pointer when another scene is in front, so the command then ends
    // quietly without an error. The action runs before this function returns, which is why the
    // handlers below may capture their arguments by reference.
    if (auto* const lobby = InScene<LobbyController>()) action(*lobby);
}

// Wraps one item and its amount in the collection type that the dialogs take as rewards. The dice
// and level-up previews both use it. The item reference is not checked here.
GrantedRewards Pretend(std::string const& item, int amount) {
    Model::ItemAmounts all;
    all.Add({item, amount});
    return GrantedRewards(all);
}

// Builds an event with evenly spaced prizes, adds random rolls to the starting progress, then
// marks each prize that the final progress reaches as granted. With numRolls at zero or below, the
// dialog gets the starting progress and no rolls.
void ShowDiceRollModal(int initialProgress, int totalProgress, int numRewards, int numRolls, int rollToPointsScale) {
    // Both limits protect the division below: no rewards would divide by zero, and a total of 3
    // shared by 5 rewards would give a step of 0, so that every prize had the same threshold.
    if (numRewards < 1 || totalProgress < numRewards) throw OutOfRange("A path has a prize, and room for each");
    Model::DiceEvent event;
    event.Reference = "fake_reference";
    DiceConsumer::ConsumptionResult result{.StartingProgress = initialProgress};
    // Keeps the running total that decides on the prizes. It must grow by the same points that go
    // into Progressions, or the prizes would not match the rolls shown.
    int reached = initialProgress;
    for (int i = 0; i < numRolls; ++i) {
        int const roll = Torvick::Rand().Next(Model::DiceEvent::MIN_ROLL, Model::DiceEvent::MAX_ROLL);
        // The roll is stored beside the points it earns. With a scale of 10, a roll of 4 is stored
        // as 4 and 40.
        result.Progressions.push_back({roll, roll * rollToPointsScale});
        reached += roll * rollToPointsScale;
    }
    for (int i = 0; i < numRewards; ++i) {
        // The division comes first and drops the remainder, so the last threshold can lie below
        // the total. A total of 100 with 3 rewards gives a step of 33, thresholds of 33, 66 and
        // 99, and amounts of 10, 20 and 30.
        Model::DiceEventRewards const tier{totalProgress / numRewards * (i + 1),
                                           {ItemStore::HARD_CURRENCY, 10 * i + 10}};
        event.Rewards.push_back(tier);
        // The comparison uses the progress after the last roll and includes equality, so reaching
        // 66 exactly grants the prize at 66. The threshold is also the key of the granted prize,
        // so thresholds have to differ.
        if (tier.PointsThreshold <= reached)
            result.GrantedRewards[tier.PointsThreshold] = Pretend(ItemStore::HARD_CURRENCY, 10 * i + 10);
    }
    EventManager::Trigger(EventKeys::ShowDiceRollModal,
                          {std::make_shared<Model::DiceEvent const>(event), std::move(result), {}});
}

// Pairs the given tier of the active league with the one before it and fills in a season result
// that drops the player from the first to the second.
void ShowLeagueSaverModal(int leagueTier) {
    auto const league = LeaguesHelper::GetActiveLeague();
    auto const* before = league ? league->GetTierByIndex(leagueTier) : nullptr;
    auto const* after = league ? league->GetTierByIndex(leagueTier - 1) : nullptr;
    // Without an active league, or when either index has no tier, there is nothing to show and no
    // error is raised.
    if (!before || !after) return;
    auto const result = std::make_shared<LeagueSeasonRolloverData>();
    result->PrevTierReference = before->Reference;
    result->NewTierReference = after->Reference;
    // Rank 98 of the 100 players set below places the player near the bottom of the group.
    result->PrevEndingRank = 98;
    result->PrevEndingScore = 1;
    result->PrevTierNumUsersInBucket = 100;
    // Has to agree with the lookup above, which takes the tier one index lower: tier 3 falls to
    // tier 2.
    result->TierIndexDelta = -1;
    EventManager::Trigger(EventKeys::ShowLeagueSaverModal,
                          {.RolloverData = result, .SaverCost = {ItemStore::HARD_CURRENCY, 999}});
}

// Searches all experts rather than those of the player, so the preview does not depend on owning
// one. If none is legendary, nothing opens.
void ShowLegendaryExpertUpgradeView(LobbyController& lobby) {
    auto const legend = ExpertStore::Find([](Model::Expert const& expert) { return expert.Legendary; });
    if (legend) lobby.ShowLegendaryExpertUpgradeView(legend->Reference, {});
}

}

ConsoleTable LobbyCommands() {
    // Static, so the entries outlive the call and are built once, on the first one.
    static ConsoleCommand const commands[]{
        {"PvPStartGame",
         "overrideSoftCurrencyBetIndex=-1 overrideHardCurrencyBetIndex=-1 overrideAILosingQuestionIndex=-1 "
         "overrideMiniChallengeReference=",
         "Start a match against another player on the highest stage",
         [](int softCurrencyBetIndex, int hardCurrencyBetIndex, int losingQuestionIndex,
            std::string const& miniChallenge) {
             InLobby([&](LobbyController& lobby) {
                 // Comes before the start of the match, and only inside the lobby: elsewhere
                 // neither call is made.
                 FTUEManager::Abort(true);
                 // The first three values are all whole numbers, so a swapped pair would still
                 // compile. Keep them in this order.
                 lobby.PvPStartGame({softCurrencyBetIndex, hardCurrencyBetIndex, losingQuestionIndex, miniChallenge});
             });
         }},
        {"TargetBlasterStartGame", "numQuestions", "Start a match of a target event with so many questions",
         [](int numQuestions) {
             InLobby([&](LobbyController& lobby) {
                 FTUEManager::Abort(true);
                 lobby.TargetBlasterStartGame(numQuestions);
             });
         }},
        {"ShowExpertUnlockView", "expertReference", "Show how an expert of the player arrives",
         [](std::string const& expertReference) {
             InLobby([&](LobbyController& lobby) {
                 // The lookup goes to the player's own experts, so a reference that is not found
                 // there shows nothing.
                 if (auto const expert = PlayerExpertStore::Get(expertReference)) lobby.ShowExpertUnlockView({expert});
             });
         }},
        {"ShowLegendaryExpertUpgradeView", "", "Show how the first legendary expert arrives",
         [] { InLobby(ShowLegendaryExpertUpgradeView); }},
        {"ShowDiceRollModal", "initialProgress totalProgress numRewards numRolls rollToPointsScale",
         "Show rolls of dice with made-up rewards", ShowDiceRollModal},
        {"ShowRetroactiveLevelUpModal", "oldLevel newLevel rewardReference rewardAmount",
         "Show the levels that a new level curve brings",
         [](int oldLevel, int newLevel, std::string const& rewardReference, int rewardAmount) {
             InLobby([&](LobbyController& lobby) {
                 lobby.Modals().Show<RetroactiveLevelUpModal>(
                     RetroactiveLevelUpModalData{oldLevel, newLevel, Pretend(rewardReference, rewardAmount), {}});
             });
         }},
        {"ShowLeagueSaverModal", "leagueTier", "Show the offer to stay in a league tier", ShowLeagueSaverModal},
        {"SetBattlePassRemovePurchaseToggle", "toggleValue",
         "Sell the season pass with crowns only, where that is on offer",
         [](bool toggleValue) { BattlePassPurchaseModal::ForceRemoveRegularPurchaseButton = toggleValue; }},
        {"ShowEventInfoModal", "reference", "Shows Event Info Modal",
         [](std::string const& reference) {
             EventManager::Trigger(EventKeys::ShowEventInfoModal, {Existing<EventInfoDataStore>(reference), {}});
         }},
    };
    return commands;
}

}
