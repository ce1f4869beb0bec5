// A player who has come far enough for live events, in the lobby. QUIZORA_JOURNEY_LANGUAGE is for looking at the
// pictures.
#pragma once
#include "app/Quizora.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/LobbyKeys.h"
#include "events/EventService.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/giftboxes/GiftBoxForcedDrawTracker.h"
#include "player/User.h"
#include "rewards/PlayerItemStore.h"
#include "rewards/screens/topbar/TopBar.h"
#include "tools/workshop/Driver.h"
#include "ui/dialogs/OfflineModalData.h"
#include <gtest/gtest.h>

// The workshop's first of March lies in Treasure Week, whose path does not repeat; Star Voyage follows, and does.
class EventJourney : public testing::Test {
protected:
    void Start(std::map<std::string, std::string> settings = {}, TimeSpan later = {}) {
        // emplace leaves an existing key alone, so a caller who passes this setting keeps his own
        // value.
        settings.emplace("auto_show_daily_calendar", "0");
        game.emplace(DriverOptions{.Language = Language(), .Player = "third-day", .Settings = std::move(settings)});
        PlayerItemStore::SetQuantity("hard_currency", 100);
        TransactionData data("test");
        // Grants just what is missing to level 5, and at least 1: if 300 were required, a player
        // with 120 would get 180, and one with 300 or more would get 1 instead of zero or a
        // negative amount.
        Quizora::User->UnsafeGrant(
            "xp", &data, std::max<std::int64_t>(LevelStore::XpRequired(5) - Quizora::User->TotalXp(), 1), true);
        // Restarts even when later is zero, so the lobby is entered with the experience and gems
        // already in place.
        ComeBack(later);
        GoTo("Home");
    }
    static std::string Language() {
        return std::getenv("QUIZORA_JOURNEY_LANGUAGE") ? std::getenv("QUIZORA_JOURNEY_LANGUAGE") : "en";
    }
    void GoTo(char const* panel) {
        EventManager::Trigger(EventKeys::GoToPanel, panel);
        game->Wait(0.5);
    }
    void Picture(std::string const& name) {
        game->Wait(1);
        game->Picture("build/journeys/events/" + name + ".png");
    }
    void ComeBack(TimeSpan later) {
        // The clock moves before the restart, so the new session begins at the later time.
        game->MoveClock(later);
        game->Restart();
        game->ReachLobby();
    }
    // Taps through reveals until that shows.
    void TapOnUntil(std::string const& what) {
        game->WaitUntil(
            [&] {
                Sight const sight = game->See();
                // The goal may be a text on the screen or the name of a component, and it is
                // checked before any tap, so nothing is tapped away once it shows.
                if (sight.Shows(what) || ListExtensions::Contains(sight.Components, std::string_view(what)))
                    return true;
                // At most one button is tapped per look, the first of this list that is there. The
                // comma then yields false, so the screen is looked at afresh before the next tap.
                for (char const* button : {"anywhere", "skip", "discard", "content/continue", "main/dismiss"})
                    if (sight.Find(button)) return game->Tap(button), false;
                return false;
            },
            what, 180);
    }
    // As a lost connection may at any time.
    void CoverDialogForAWhile() {
        EventManager::Trigger(EventKeys::ShowOfflineModal, OfflineModalData{});
        game->WaitFor("OfflineModal");
        game->Wait(1);
        game->Tap("close");
    }
    static GiftBoxCellStore::Cell Win(char const* box) {
        GiftBoxCellStore::UpdateGrantedGiftboxStatusAndAssignBoxToCell(box, "stage_01", box, nullptr);
        // Picks by the flag, not by the box, so no earlier cell may still be marked JustRewarded.
        return ListExtensions::Find(GiftBoxCellStore::All(), [](auto const& cell) { return cell->JustRewarded; });
    }
    static std::int64_t Gems() { return Quizora::User->ItemCount("hard_currency"); }
    static int Opened() { return Model::GiftBoxForcedDrawTracker::BoxesOpened(); }
    // Throws when no collection event is active, and may name another event once the clock has
    // moved. Tests that outlast an event therefore keep the pointer.
    static std::shared_ptr<LiveCollectionEvent> Running() { return EventService::GetActiveCollectionEvents().at(0); }
    void OpenEvent() {
        GoTo("Events");
        game->Tap(Running()->Name());
    }

    // Empty until Start or a derived fixture fills it, which lets each test choose its settings
    // first. The helpers that use it must not be called before.
    std::optional<Driver> game;
};
