/*
 * Adds the battle pass part to the results sequence: crowns fly to a progress banner, the bar
 * fills, and a prompt or a limit banner may follow. The methods mostly queue steps for later, so
 * the numbers are worked out while queueing and captured by value. The stored pass already
 * includes the crowns of this match, so the starting point is found by subtracting them. A
 * separate entry point queues the modal about an extra box slot.
 */
#include "match/results/screens/sections/ResultsBattlePass.h"

#include "app/Quizora.h"
#include "data/settings/Settings.h"
#include "events/LiveDynamicEvent.h"
#include "events/battlepass/BattlePassPayloads.h"
#include "events/battlepass/BattlePassPrompts.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/battlepass/screens/banners/BattlePassLimitReachedBanner.h"
#include "events/battlepass/screens/banners/BattlePassProgressBanner.h"
#include "lobby/stages/records/Stage.h"
#include "ui/ScreenKit.h"

template <> struct Describe<ResultsBattlePass> {
    static constexpr std::string_view name = "ResultsBattlePass";
    static constexpr FieldList fields{
        Member<&ResultsBattlePass::battlePassProgressBanner>,
        Member<&ResultsBattlePass::battlePassLimitReachedBanner>,
        Member<&ResultsBattlePass::battlePassProgressIconInstantiator>,
        Member<&ResultsBattlePass::battlePassProgressFlyingIconInstantiator>,
        Member<&ResultsBattlePass::medals>,
    };
};
template struct Registered<ResultsBattlePass>;

namespace {

namespace Store = Model::PlayerBattlePassStore;
using namespace BattlePassPrompts;

// Each step takes the pass as it is by then, and changes one thing.
void Change(Model::PlayerBattlePass const& pass, void (Model::PlayerBattlePass::*change)()) {
    // Reads the pass anew from the store, because the caller's copy may be old by the time a
    // queued step runs; writing that copy back would undo changes made in between. If the pass is
    // no longer found, nothing is written.
    auto current = Store::Find(*pass.BattlePassEvent);
    if (!current) return;
    ((*current).*change)();
    Store::Write(*current);
}

}

void ResultsBattlePass::QueueBattlePassProgressAnimation(ResultsSequence& sequence, ResultsData const& results) {
    // Runs ahead of the guards below, so it also takes effect after a match that shows no battle
    // pass progress.
    ForgetBoth();
    auto const event = BattlePassEventStore::Get(results.BattlePassEvent);
    auto const pass = event ? Store::Find(*event) : std::nullopt;
    if (!pass || !results.PlayerRewards.ContainsGiftBox() || results.BattlePassProgressPossible <= 0) return;
    battlePassProgressIconInstantiator->InstantiateMany(results.BattlePassProgressPossible);
    int const crowns = results.BattlePassProgressMade;
    // The subtraction is unsigned, so the crowns are capped at the progress. With progress 12 and
    // 5 crowns the bar starts at 7; with progress 3 and 5 crowns it starts at 0 instead of
    // wrapping to a huge number.
    std::uint32_t const before = pass->MaxProgressMade() - std::min<std::uint32_t>(pass->MaxProgressMade(), crowns);
    // The ceiling is taken from the old progress, so a bar that passes it in this match still
    // fills towards the goal it started with.
    battlePassProgressBanner->ShowProgressPending(Clamped<int>(before), Clamped<int>(pass->NextProgressCeiling(before)),
                                                  pass->DynamicEvent()->EndTime());

    Ref const banner(battlePassProgressBanner->Owner());
    // Delays are multiplied by this value, so a smaller one makes the steps shorter: at 0.5 the
    // delay of 0.15 becomes 0.075.
    float const speed = sequence.AnimationSpeedMultiplier();
    sequence.QueueAction([=, this] {
        medals->SetActive(false);
        battlePassProgressIconInstantiator->Owner().SetActive(true);
        banner->SetActive(true);
    });
    // Opens the stretch that the player can skip; the matching checkpoint is queued after the fill
    // and the prompts, ahead of the banner's exit.
    sequence.QueueIntermediateCheckpointSkipButton(sequence.Queue, Model::Settings::RESULTS_ALLOW_SKIP_BOX_COLLECTION);
    sequence.QueueAnimation("battle_pass_banner_enter", speed);
    sequence.QueueDelay(0.15f * speed);
    if (crowns > 0) QueueFill(sequence, *pass, crowns);
    // The prompt about the limit takes precedence over the one about extra points, so at most one
    // of the two is queued after a match.
    bool const tellsLimit = results.BattlePassLimitReached && pass->CanShowPointLimitModal();
    if (crowns > 0 && !tellsLimit && pass->CanShowExtraPointModal())
        QueuePrompt(sequence, *pass, SHOW_BATTLE_PASS_EXTRA_POINTS_ON_LOBBY);
    if (results.BattlePassLimitReached)
        QueueLimitReached(sequence, *pass, crowns);
    else
        sequence.QueueDelay(speed);
    sequence.QueueIntermediateSkipButtonCheckpoint(sequence.Queue);
    sequence.QueueDelay(0.2f * speed);
    sequence.QueueAnimation("battle_pass_banner_exit", speed);
    sequence.QueueAction([=] { banner->SetActive(false); });
}

void ResultsBattlePass::QueueFill(ResultsSequence& sequence, Pass const& pass, int crowns) {
    int const after = Clamped<int>(pass.MaxProgressMade());
    // Repeats the calculation of the starting point, so that this ceiling equals the one the
    // banner was first given.
    int const ceiling = Clamped<int>(pass.NextProgressCeiling(static_cast<std::uint32_t>(std::max(after - crowns, 0))));
    DateTime const end = pass.DynamicEvent()->EndTime();
    sequence.QueueFlight(sequence.Queue, {"battle_pass_progress_fly", crowns, battlePassProgressFlyingIconInstantiator,
                                          battlePassProgressBanner->Owner(), Sprites::Find("icons/crown")});
    float const speed = sequence.AnimationSpeedMultiplier();
    // The first function animates the fill, and the second puts the banner straight into its final
    // state when the step is skipped.
    sequence.Queue.Enqueue(
        [=, this](Callback resume) { battlePassProgressBanner->AnimateToProgressMade(after, 0.6f * speed, resume); },
        [=, this] { battlePassProgressBanner->ShowProgressPending(after, ceiling, end); });
    sequence.QueueDelay(0.4f * speed);
    // With progress going from 7 to 12 and a ceiling of 10, the banner ends as claimable; at 9 it
    // would not.
    if (after >= ceiling) sequence.QueueAction([this] { battlePassProgressBanner->ShowCanBeClaimed(); });
}

void ResultsBattlePass::QueueLimitReached(ResultsSequence& sequence, Pass const& pass, int crowns) {
    // The prompt replaces the banner. Once it may no longer be shown, the banner tells of the
    // limit instead, provided the pass has point limits for this user.
    if (pass.CanShowPointLimitModal()) return QueuePrompt(sequence, pass, SHOW_BATTLE_PASS_LIMIT_PERK_ON_LOBBY);
    if (auto const limits = pass.PointLimits(*Quizora::User))
        QueueLimitReachedBanner(sequence, limits->MaximumPointsEarnableDuringPeriod, crowns);
}

// The showing counts also when the player skips it: the lobby makes up for that.
void ResultsBattlePass::QueuePrompt(ResultsSequence& sequence, Pass const& pass, std::string_view prompt) {
    bool const aboutLimit = prompt == SHOW_BATTLE_PASS_LIMIT_PERK_ON_LOBBY;
    // Called while queueing and not as a step, so the lobby is told even if the player leaves or
    // skips before the prompt's turn.
    ShowInLobby(prompt, pass);
    // A step of its own ahead of the prompt, so the showing is recorded before the dialog opens
    // and does not depend on how it is closed.
    sequence.QueueAction([=] { Change(pass, aboutLimit ? &Pass::PointLimitModalShown : &Pass::ExtraPointModalShown); });
    sequence.Queue.Enqueue([=](Callback resume) {
        EventManager::Trigger(aboutLimit ? EventKeys::ShowBattlePassLimitPrompt : EventKeys::ShowBattlePassPointsPrompt,
                              BattlePassPromptModalData{pass, resume});
    });
}

void ResultsBattlePass::QueueLimitReachedBanner(ResultsSequence& sequence, int limit, int crowns) {
    Ref const banner(battlePassLimitReachedBanner->Owner());
    // At the limit, the progress before this match is the limit minus the crowns: with a limit of
    // 50 and 8 crowns the banner counts from 42 to 50.
    battlePassLimitReachedBanner->Initialize(limit, limit - crowns);
    // Both banners are switched in one step, so that they are never seen together.
    sequence.QueueAction([=, this] {
        battlePassProgressBanner->Owner().SetActive(false);
        banner->SetActive(true);
    });
    sequence.QueueAnimation("battle_pass_limit_reached_enter", 1);
    sequence.QueueDelay(0.2f);
    sequence.Queue.Enqueue(
        [=, this](Callback resume) { battlePassLimitReachedBanner->AnimateToProgressMade(limit, 0.6f, resume); },
        [=, this] { battlePassLimitReachedBanner->Initialize(limit, limit); });
    sequence.QueueDelay(1);
    sequence.QueueAnimation("battle_pass_limit_reached_exit", 1);
    sequence.QueueAction([=] { banner->SetActive(false); });
}

void ResultsBattlePass::QueueExtraBoxSlotPerkModal(ResultsSequence& sequence, ResultsData const& results,
                                                   ResultsSequence::Condition const& stillFull) {
    auto const pass = Store::FirstActive();
    if (!pass || !pass->EligibleForExtraBoxSlotPerkModal() || pass->ExtraBoxSlotPerkModalBlockedByDailyLimit()) return;
    // The attempt is stored right away, because it has to count even when the modal is then held
    // back.
    Change(*pass, &Pass::ExtraBoxSlotPerkModalAttemptToShow);
    // Fetches the pass from the store again, since Change wrote to the store and left the local
    // copy without the new attempt.
    if (Store::GetPlayerBattlePass(*pass->BattlePassEvent).ExtraBoxSlotPerkModalBlockedByConsecutiveMatchLimit())
        return;
    sequence.QueueDelay(0.8f);
    // Copies the pass, the box and the stage, because results is a reference and the step runs
    // later.
    auto const show = [pass = *pass, box = results.PlayerRewards.GiftBoxReference,
                       stage = results.Stage->Reference](Callback resume) {
        EventManager::Trigger(EventKeys::ShowBattlePassExtraBoxSlotPerkModal, {pass, box, stage, resume});
        Change(pass, &Pass::ExtraBoxSlotPerkModalShown);
    };
    // The condition is handed to the queue instead of being tested here, as the slots may no
    // longer be full when the step's turn comes.
    sequence.Queue.Enqueue(show, nullptr, stillFull);
}
