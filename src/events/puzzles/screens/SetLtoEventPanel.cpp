/*
 * Builds one view per puzzle in a carousel and drives the way from a tap to an uncovered tile.
 * OnPuzzleClick opens the next offer, and OnTileBought puts a reward aside under its tile's
 * number. Once the offer has closed, AnimatePendingSetLTOProgress walks from the seen progress to
 * the bought one with input blocked, and AnimationsComplete marks those tiles as seen. Rewards not
 * yet shown live in the player's state and not in the panel, so OnShown can bring them up later. A
 * check that renews itself closes the page when the event has expired.
 */
#include "events/puzzles/screens/SetLtoEventPanel.h"

#include "core/flow/keys/ShopKeys.h"
#include "data/settings/SettingsStore.h"
#include "events/puzzles/SetLtoReports.h"
#include "events/screens/page/EventView.h"
#include "events/streaks/screens/ClaimedPrize.h"
#include "rewards/RewardPayloads.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "rewards/screens/reveal/PostAnimationsDecorator.h"
#include "rewards/screens/topbar/TopBar.h"
#include "services/authentication/SamePlayer.h"
#include "shop/offers/LTOModalData.h"
#include "shop/records/Offer.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/lists/GenericCarousel.h"

template <> struct Describe<View::SetLtoEventPanel> {
    using Self = View::SetLtoEventPanel;
    static constexpr std::string_view name = "SetLtoEventPanel";
    static constexpr FieldList fields{Member<&Self::fullCompletionRewardContainer>,
                                      Member<&Self::rewardDisplay>,
                                      Member<&Self::rewardCheckmark>,
                                      Member<&Self::puzzleTitleText>,
                                      Member<&Self::puzzleDescriptionText>,
                                      Member<&Self::carousel>,
                                      Member<&Self::puzzleInstantiator>,
                                      Member<&Self::godRaysBehindPuzzle>,
                                      Member<&Self::footerDescriptionContainer>};
};
template struct Registered<View::SetLtoEventPanel>;

namespace View {
namespace {

struct PendingReward {
    GrantedRewards Granted;
    std::shared_ptr<GrantedRewards> KeptBack; // from the top bar, until it is shown
};

// Who leaves the page before he has seen his rewards sees them when he is back, and the page is made anew by then.
struct RewardsToShow {
    // Rewards belong to this event alone; Initialize drops them when the page opens for another
    // one.
    std::string Event;
    // The key is the tile's number in the whole set, so begin() is the earliest tile whose reward
    // still waits.
    std::map<int, PendingReward> ByTile;
};
std::map<int, PendingReward>& PendingRewards() { return StateOfPlayer<RewardsToShow>().ByTile; }

}

void SetLtoEventPanel::Initialize(std::shared_ptr<IEvent> const& evnt, EventView& view, JButton& infoButton, bool,
                                  Callback) {
    infoButton.SetActive(true);
    infoButton.SetAction(EventManager::Action(EventKeys::ShowSetLTOInfoModal));
    event = evnt;
    eventView = view;
    set = SetLtoStore::GetActive();
    // The tracker stays empty and no puzzles are made. OnShown stops at the same test, after it
    // has scheduled the check that will close the page.
    if (!set) return; // it ended this very moment
    if (auto& toShow = StateOfPlayer<RewardsToShow>(); toShow.Event != event->Reference())
        toShow = {.Event = event->Reference()};
    tracker.emplace(set);
    // Must come before MakePuzzles, which draws the seen progress: tiles bought while the page was
    // away then stand uncovered from the start. Their rewards aren't lost by this, as they wait in
    // PendingRewards.
    tracker->ApplyProgress();
    art = Utilities::SetLtoAssetFetcher(event);
    MakePuzzles();
    carousel->ScrollBeginEvent().Add(*this, [this] { godRaysBehindPuzzle->SetActive(false); });
    carousel->ScrollEndEvent().Add(*this, [this] { godRaysBehindPuzzle->SetActive(true); });
    Listen(EventKeys::SetLtoTileBought, [this](auto const& tile) { OnTileBought(tile); });
}

// Can run again on a page that already has its puzzles, so the old objects and the references to
// them go first.
void SetLtoEventPanel::MakePuzzles() {
    puzzleInstantiator->DestroyAllObjects();
    puzzleViews.clear();
    for (auto const& puzzle : set->Puzzles()) {
        auto const layout =
            puzzle->ContainsRowCompletionReward() ? art.PuzzleWithRowRewards() : art.PuzzleWithoutRowRewards();
        // Taken before the view is added, so the first puzzle gets 0. Views, puzzles and carousel
        // pages share this numbering.
        auto const index = static_cast<int>(puzzleViews.size());
        puzzleViews.emplace_back(puzzleInstantiator->InstantiateOneOfMany<SetLtoPuzzleView>(layout));
        puzzleViews.back()->Initialize(DataOf(index));
    }
}

SetLtoPuzzleViewData SetLtoEventPanel::DataOf(int puzzleIndex) {
    auto const puzzle = set->Puzzles().at(static_cast<std::size_t>(puzzleIndex));
    // With 4 tiles seen and 9 to a puzzle, the last seen puzzle is 0, so puzzle 0 is open and
    // puzzle 1 is locked.
    SetLtoPuzzleViewData data{.IsLocked = tracker->LastSeenPuzzleIndex() < puzzleIndex,
                              .Progress = tracker->GetProgressSeenCompletedInPuzzle(puzzleIndex),
                              .AutoTrigger = SettingsStore::GetBool(Model::Settings::SET_LTO_AUTO_TRIGGER_NEXT_OFFER),
                              .Tile = art.Tile(),
                              .PuzzleRow = art.PuzzleRow(),
                              .RowReward = art.RowReward(),
                              .Sprites = {.Riddle = art.Riddle(puzzleIndex),
                                          .Border = art.Border(puzzleIndex),
                                          .PuzzleWidth = puzzle->Width(),
                                          .CornerDecor = art.CornerDecor(puzzleIndex),
                                          .CornerDecorRowRewards = art.CornerDecorRowReward(puzzleIndex)},
                              .ButtonCallback = [this, puzzleIndex] { OnPuzzleClick(puzzleIndex); }};
    // The rows' rewards go by the tiles bought, whereas Progress above goes by those seen.
    int const bought = tracker->GetProgressCompletedInPuzzle(puzzleIndex);
    for (auto const& row : puzzle->RowsOfOffers()) {
        auto const index = static_cast<int>(data.Sprites.Rows.size());
        // This reference holds only until the next row is added, which may move the others. It is
        // used up within this pass of the loop.
        auto& sprites =
            data.Sprites.Rows.emplace_back(art.LockedTile(puzzleIndex, index), art.UnlockedTile(puzzleIndex, index));
        // An earned row is one whose last tile is bought. With a width of 3 and 5 tiles bought,
        // row 0 needs 3 and is earned, row 1 needs 6 and is not.
        if (auto const& reward = row->RowCompletionReward)
            sprites.RowReward = {.Background = sprites.UnlockedTile,
                                 .Backdrop = art.RowRewardBackdrop(),
                                 .Arrow = art.RowRewardArrow(),
                                 .RowReward = *reward,
                                 .ShouldReplaceByAlt = ShowsAlternateOf(reward, event->Reference()),
                                 .HasEarned = puzzle->IsRowComplete(bought, index)};
    }
    return data;
}

void SetLtoEventPanel::OnShown() {
    ScheduleCheckForEventExpiration();
    if (!set) return;
    if (tracker->IsPendingAnimation()) { // paid while another page covered this one
        tracker->ApplyProgress();
        MakePuzzles();
    }
    std::vector<Ref<SceneObject>> pages;
    // Same order as puzzleViews, so the carousel's index can be used as a puzzle's index
    // throughout.
    for (auto const& puzzle : puzzleViews) pages.emplace_back(puzzle->Owner());
    carousel->Initialize(pages, true, [this](int puzzle) { UpdatePuzzleContext(puzzle); });
    auto const select = [this] { carousel->SelectCarouselItem(tracker->LastSeenPuzzleIndex(), false); };
    select();
    Waiting::AtFrameEnd(*this, 1, select); // the pages have their places now
    QuizoraLogger::SetLTOLogger::EnterPanel(*set);
    ShowMissedRewards();
}

// Shows one reward and calls itself when that is done. ShowReward takes the entry out of the map,
// so this ends when the map is empty.
void SetLtoEventPanel::ShowMissedRewards() {
    if (PendingRewards().empty()) return;
    auto& [tile, reward] = *PendingRewards().begin();
    // OnDisable let go of the hold when the page was left, and a reward bought out of sight never
    // had one, so it is taken here.
    reward.KeptBack = TopBar::KeepBack(reward.Granted);
    TopBar::UpdateValues(false); // without it, until it flies in
    ShowReward(tile, [this] { ShowMissedRewards(); });
}

void SetLtoEventPanel::UpdatePuzzleContext(int puzzleIndex) {
    auto const puzzles = set->Puzzles();
    auto const& puzzle = *puzzles.at(static_cast<std::size_t>(puzzleIndex));
    constexpr char const* PuzzleTitleTextKey = "set_lto.panel.puzzle_title";
    // Players count from 1: index 0 of 3 puzzles gives the numbers 1 and 3.
    puzzleTitleText->SetText(
        TranslationStore::Format(PuzzleTitleTextKey, {puzzleIndex + 1, static_cast<int>(puzzles.size())}));
    puzzleDescriptionText->SetText(puzzle.Question());

    auto const& reward = puzzle.FullCompletionReward;
    fullCompletionRewardContainer->SetActive(reward.has_value());
    footerDescriptionContainer->SetActive(!reward);
    if (!reward) return;
    rewardDisplay->Initialize(*reward, {.HideAmountTextIfOneOrLess = true,
                                        .HideAmountTextForTypes = {Model::Item::Types::Cosmetic},
                                        .ReplaceByAlt = ShowsAlternateOf(reward, event->Reference())});
    // After the last tile the index stays at the last puzzle, so the comparison alone would never
    // tick that one. Of 3 puzzles, 0 and 1 pass by being less than 2, and puzzle 2 needs
    // IsComplete.
    rewardCheckmark->SetActive(tracker->IsComplete() || puzzleIndex < tracker->LastSeenPuzzleIndex());
}

// Only the picture with the next tile has something to sell.
void SetLtoEventPanel::OnPuzzleClick(int puzzleIndex) {
    // IsComplete is asked as well because a finished set still names its last puzzle here.
    if (puzzleIndex != tracker->FirstIncompleteOrLastCompletePuzzleIndex() || tracker->IsComplete()) return;
    auto const offers = tracker->GetPlayerOffers(puzzleIndex);
    // The number of tiles bought in this puzzle is also the position of the next one: with 4
    // bought, offers[4] is for sale.
    auto const next = static_cast<std::size_t>(tracker->GetProgressCompletedInPuzzle(puzzleIndex));
    auto const offer = next < offers.size() ? offers[next].Offer() : nullptr;
    // Without an offer there is nothing to open; the page closes if the event is over and
    // otherwise goes on checking.
    if (!offer) return CloseOnceExpired();
    QuizoraLogger::SetLTOLogger::LTOClick(*set, *offer->Choices.front().Purchase());
    // Otherwise the page could close beneath the open offer. The check starts again through
    // CloseOnceExpired when the dialog has gone, or through OnShown if the player went elsewhere.
    DescheduleCheckForEventExpiration();
    offerIsOpen = true;
    EventManager::Trigger(EventKeys::ShowLTOModal, {.PlayerOffers = {offers[next]},
                                                    .ActivationSource = "SetLTO",
                                                    .SuppressPostAnimations = true,
                                                    .OnClose = WhileAlive(*this, [this] {
                                                        offerIsOpen = false;
                                                        AnimatePendingSetLTOProgress();
                                                    })});
}

// Mostly while its offer is open. A payment that took longer comes when it likes; who is elsewhere finds its tile
// uncovered, and then sees its reward.
void SetLtoEventPanel::OnTileBought(BoughtSetLtoTile const& tile) {
    // Decides whether the amount is held back from the top bar. The reward itself is stored either
    // way, for ShowMissedRewards to find.
    bool const isSeen = ActiveAndEnabled();
    if (!tile.Reward.IsEmpty()) {
        auto& pending = PendingRewards()[tile.Tile];
        pending.Granted = tile.Reward;
        if (isSeen) pending.KeptBack = TopBar::KeepBack(pending.Granted);
    }
    // An open offer starts the animation itself when it closes, and a running one finds the new
    // tile on its own, so neither may be started a second time.
    if (isSeen && !offerIsOpen && !inputBlocked) AnimatePendingSetLTOProgress();
}

void SetLtoEventPanel::AnimatePendingSetLTOProgress() {
    if (!ActiveAndEnabled()) return; // the offer has led to the shop
    // The offer was closed without a purchase, so only the check for the end of the event has to
    // resume.
    if (!tracker->IsPendingAnimation()) return CloseOnceExpired();
    ToggleInput(false);
    // The seen progress stays as it is until AnimationsComplete. A page left halfway therefore
    // still counts as pending, and OnShown draws it anew.
    ShowTilesFrom(tracker->AppliedProgress());
}

// Asks anew after each one: another payment may arrive meanwhile.
void SetLtoEventPanel::ShowTilesFrom(int tile) {
    // With 4 seen and 6 bought this shows tiles 4 and 5, and stops at 6. A purchase during tile 5
    // makes the bound 7, and tile 6 follows in the same run.
    if (tile >= tracker->Progress()) return AnimationsComplete();
    ShowTile(tile, [this, tile] { ShowTilesFrom(tile + 1); });
}

void SetLtoEventPanel::ShowTile(int tile, Callback const& onComplete) {
    // A tile's number equals the progress just before it was bought, so the puzzle with the next
    // tile at that progress is the one it lies in.
    int const puzzle = set->FirstIncompleteOrLastCompletePuzzleIndex(tile);
    auto const view = puzzleViews.at(static_cast<std::size_t>(puzzle));
    ActionQueue queue(*this);
    // Each step hands its resume to the animation, so the next one waits for it. The second
    // function is the step's condition; here, no scrolling if the puzzle is already in view.
    queue.Enqueue([this, puzzle](Callback resume) { carousel->SelectCarouselItem(puzzle, true, std::move(resume)); },
                  [this, puzzle] { return carousel->CurrentCarouselIndex() != puzzle; });
    queue.Enqueue([view](Callback resume) { view->AddProgress(std::move(resume)); });
    queue.Enqueue([this, tile](Callback resume) { ShowReward(tile, std::move(resume)); },
                  [tile] { return PendingRewards().contains(tile); });
    // Tiles count from 0, so tile + 1 is the progress with this one included. In a first puzzle of
    // 9, tile 8 makes it 9 and the puzzle is whole. The reward comes before this step, while its
    // picture is still in view.
    queue.Enqueue([this, puzzle](Callback resume) { MoveOn(puzzle, std::move(resume)); },
                  [this, tile, puzzle] { return set->IsPuzzleComplete(tile + 1, puzzle); });
    queue.EnqueueImmediateConsuming(onComplete);
    queue.Start();
}

void SetLtoEventPanel::ShowReward(int tile, Callback onComplete) {
    // Taken out before anything is shown, so it can't come up twice. The entry must exist:
    // ShowTile tests for it, and ShowMissedRewards passes one that it has just found. The steps
    // below keep copies, and KeptBack lives on in them.
    auto const reward = PendingRewards().extract(tile).mapped();
    ActionQueue queue(*this);
    // The modal is told to leave out its own closing animations, because the next step plays them.
    queue.Enqueue([reward](Callback resume) {
        EventManager::Trigger(EventKeys::ShowItemClaimModal,
                              {.Title = TranslationStore::GetText("setlto_reward_modal.title"),
                               .GrantedRewards = reward.Granted,
                               .Description = TranslationStore::GetText("setlto_reward_modal.description"),
                               .ButtonLabel = TranslationStore::GetText("setlto_reward_modal.button"),
                               .SuppressPostRewardAnims = true,
                               .SuppressPostGiftBoxTriggers = true,
                               .OnComplete = std::move(resume)});
    });
    queue.Enqueue([reward](Callback resume) {
        auto following = PostAnimationsDecorator(reward.Granted).SequenceAnimation();
        // Put at the end of the inner queue, so the outer one goes on only when all of the
        // reward's animations are through.
        following.EnqueueImmediateConsuming(std::move(resume));
        following.Start();
    });
    queue.EnqueueImmediateConsuming([this, tile, onComplete = std::move(onComplete)] {
        int const puzzle = set->FirstIncompleteOrLastCompletePuzzleIndex(tile);
        puzzleViews.at(static_cast<std::size_t>(puzzle))->EnableLastRowRewardCheckMark();
        onComplete();
    });
    queue.Start();
}

// From a picture that is whole to the next one.
void SetLtoEventPanel::MoveOn(int puzzleIndex, Callback onComplete) {
    auto const next = static_cast<std::size_t>(puzzleIndex) + 1;
    // Set by hand, because the seen progress isn't applied yet and UpdatePuzzleContext may not
    // count this puzzle as finished.
    rewardCheckmark->SetActive(true);
    // No puzzle follows, or nothing more can be bought. onComplete must still be called, or the
    // queue in ShowTile would never go on and input would stay blocked.
    if (next == puzzleViews.size() || event->IsExpired()) return onComplete();
    ActionQueue queue(*this);
    queue.EnqueueDelay(*this, 0.8f); // to look at it
    queue.Enqueue([this, next](Callback resume) {
        carousel->SelectCarouselItem(static_cast<int>(next), true, std::move(resume));
    });
    // Only after the scroll, so that the player sees the tile being unlocked.
    queue.Enqueue([this, next](Callback resume) { puzzleViews[next]->UnlockFirstTile(std::move(resume)); });
    queue.EnqueueImmediateConsuming(std::move(onComplete));
    queue.Start();
}

void SetLtoEventPanel::AnimationsComplete() {
    // Comes first, so that whatever follows already counts these tiles as seen.
    tracker->ApplyProgress();
    ToggleInput(true);
    CloseOnceExpired();
    // The line above may have closed the page, and an expired event must not open another offer by
    // itself.
    if (!event->IsExpired())
        puzzleViews.at(static_cast<std::size_t>(carousel->CurrentCarouselIndex()))->AutoTriggerLtoIfEligible();
}

void SetLtoEventPanel::ToggleInput(bool on) {
    inputBlocked = !on;
    TopBar::ToggleInput(on);
    if (eventView) eventView->ToggleInput(on);
    on ? carousel->ResetNavigability() : carousel->OverrideNavigability(false);
    for (auto const& puzzle : puzzleViews) puzzle->ToggleButtonIfNotLocked(on);
}

void SetLtoEventPanel::OnDisable() {
    // Leaving in the middle of an animation means that AnimationsComplete may not come. The top
    // bar and the event view outlast this page's turn and would stay blocked.
    if (inputBlocked) ToggleInput(true);
    // Ends the hold on the top bar but keeps the entries, so ShowMissedRewards can still show them
    // when the player is back.
    for (auto& [tile, reward] : PendingRewards()) reward.KeptBack.reset();
}

void SetLtoEventPanel::CloseOnceExpired() {
    // Closes the page or books the next check, which leads back here; that is what keeps the check
    // going.
    !set || event->IsExpired() ? eventView->CloseView() : ScheduleCheckForEventExpiration();
}

// Every second, except while the player looks at an offer.
void SetLtoEventPanel::ScheduleCheckForEventExpiration() {
    // Several paths lead here, so a check that is still waiting is cancelled first and no more
    // than one is pending.
    DescheduleCheckForEventExpiration();
    expiryCheck = Waiting::After(*this, 1, [this] { CloseOnceExpired(); });
}

// Empties the handle as it cancels, so a later call doesn't cancel the same wait again.
void SetLtoEventPanel::DescheduleCheckForEventExpiration() { Waiting::Cancel(std::exchange(expiryCheck, {})); }

}
