/*
 * Finds things to tap by the ends of their paths and taps them until a page has nothing left to
 * give. Open and OpenTab lead from the lobby to a page and report whether it was there; TakeAll
 * then works through a list of offers, each with a limit per call. ClaimGoals, TakeGifts and
 * VisitEvent are routes made of these steps. VisitEvent also keeps the caller's count of opened
 * events, which makes the choice rotate.
 */
#include "tools/workshop/Errands.h"

#include "app/Quizora.h"
#include "engine/objects/SceneObject.h"
#include "player/User.h"
#include "services/language/records/Translation.h"
#include "tools/workshop/Driver.h"

#include <span>

namespace {

// What is worth a tap, by the end of its path, and how often in one visit. The first one on the screen comes first.
struct Offer {
    std::string_view Path;
    int Times = 1;
};

// The leading slash demands a whole last step of the path: "/claim" does not match a path ending
// in "/reclaim".
constexpr Offer claims[]{{"/claim", 12}, {"/foot/collect", 3}};
constexpr Offer letters[]{{"GiftEntry/letter/open", 5},        {"DiceEntry/letter/open", 2},
                          {"LeaderboardEntry/letter/open", 2}, {"RankingEntry/letter/open", 2},
                          {"TugOfWarEntry/letter/open", 2},    {"/claim", 5}};
constexpr Offer wheels[]{{"lower/spin"}};
constexpr Offer deals[]{
    {"/free_coins/sheet"}, {"/free_gems/sheet"}, {"/free_fifty_fifty/sheet"}, {"/free_crowd/sheet"}, {"/buy"}};
constexpr Offer coins[]{{"/coins_1"}, {"/buy"}};
constexpr Offer events[]{
    {"/claim", 12},
    {"Goal/ad/button"},
    {"Goal/choose"},
    // An expedition: his best experts leave.
    {"content/start", 3},
    {"content/auto", 3},
    {"content/send", 3},
    {"Bounty/confirm"},
    {"Bounty/select"},
    // On the market, and of a riddle.
    {"/buy", 2},
    {"items/Item", 2},
    {"/turn"},
    {"PuzzleWithoutRowRewards/frame"},
    {"PuzzleWithRowRewards/frame"},
};

// The result points into the given sight and is valid only as long as that lives. Null when
// nothing matches.
Sight::Target const* FirstAt(Sight const& sight, std::string_view path) {
    auto const found =
        std::ranges::find_if(sight.Targets, [&](auto const& target) { return target.Path.ends_with(path); });
    return found == sight.Targets.end() ? nullptr : &*found;
}

// Until the page has nothing left or has closed.
void TakeAll(Driver& game, std::string_view page, std::span<Offer const> offers) {
    constexpr double untilListsHaveMovedUp = 1;
    std::map<std::string_view, int> taken;
    // The order of the offers decides, not the order on the screen. An offer that has reached its
    // limit is passed over.
    auto const next = [&](Sight const& sight) {
        auto const found = std::ranges::find_if(
            offers, [&](Offer const& offer) { return taken[offer.Path] < offer.Times && FirstAt(sight, offer.Path); });
        return found == offers.end() ? nullptr : &*found;
    };
    for (;;) {
        game.PlayOnUntil(
            [&](Sight const& sight) {
                // Three things end the wait: an offer, the lobby at rest because the page has
                // closed, or the page's own mark with no dialog over it.
                return next(sight) || sight.IsLobbyAtRest() || (sight.Dialogs.empty() && FirstAt(sight, page));
            },
            std::string(page));
        game.Wait(untilListsHaveMovedUp);
        // Looks again, because the targets seen during the wait may have moved since. Offer and
        // target come from this one sight, so the target below is there.
        Sight const sight = game.See();
        auto const* offer = next(sight);
        if (!offer) return;
        ++taken[offer->Path];
        game.Tap(*FirstAt(sight, offer->Path));
        game.Wait(1);
    }
}

// False when the lobby does not show it, so callers simply skip what the player does not have yet.
bool Open(Driver& game, std::string const& what) {
    game.ReachLobby();
    if (!game.See().Find(what)) return false;
    game.Tap(what);
    game.Wait(1.5);
    return true;
}

bool OpenTab(Driver& game, std::string const& key) { return Open(game, TranslationStore::GetText(key)); }

}

void Errands::ClaimGoals(Driver& game) {
    if (!Open(game, "goals/button")) return;
    for (auto const* tab : {"goalsTab", "achievementsTab"}) {
        if (!game.See().Find(tab)) continue;
        game.Tap(tab);
        game.Wait(1);
        // The tab's own name also serves as the mark that the page is still open.
        TakeAll(game, tab, claims);
    }
}

void Errands::TakeGifts(Driver& game) {
    if (OpenTab(game, "battle_pass.tab")) TakeAll(game, "head/info", claims);
    if (OpenTab(game, "lobby.shop")) TakeAll(game, "NavigationBarCell", deals);
    // What is bought during some events brings more than it says.
    if (constexpr int plenty = 200;
        Quizora::User->ItemCount(ItemStore::HARD_CURRENCY) > plenty && Open(game, "coins/store"))
        TakeAll(game, "NavigationBarCell", coins);
    OpenTab(game, "lobby.home");
    if (Open(game, "wheel/spin")) TakeAll(game, "header/back", wheels);
    if (Open(game, "mailbox/button")) TakeAll(game, "header/back", letters);
    game.ReachLobby();
}

bool Errands::VisitEvent(Driver& game, std::map<std::string, int>& timesOpened) {
    if (!OpenTab(game, "lobby.events")) return false;
    Sight const list = game.See();
    // Only the part before " | " names the event, so the rest of the label may change without a
    // new count. Without that mark the whole label is the name.
    auto const nameOf = [](Sight::Target const& banner) { return banner.Label.substr(0, banner.Label.find(" | ")); };
    Sight::Target const* chosen = nullptr;
    for (auto const& target : list.Targets)
        if (target.Path.ends_with("rows/Banner") &&
            (!chosen || timesOpened[nameOf(target)] < timesOpened[nameOf(*chosen)]))
            chosen = &target;
    if (!chosen) return false;
    // Counted before the page is used, so an event with nothing to offer still passes its turn on.
    ++timesOpened[nameOf(*chosen)];
    game.Tap(*chosen);
    game.Wait(3);
    constexpr std::string_view page = "EventView/frame/header/back";
    TakeAll(game, page, events);
    constexpr double untilADuelBegins = 6; // who leaves sooner has none
    game.Wait(untilADuelBegins);
    Sight const sight = game.See();
    auto const* go = sight.Dialogs.empty() && FirstAt(sight, page) ? FirstAt(sight, "/go") : nullptr;
    // A button with this path counts only with the label for playing; with another one the caller
    // must not expect a match.
    if (!go || go->Label != TranslationStore::GetText("play.small")) return false;
    game.Tap(*go);
    game.Wait(2);
    return true;
}
