/*
 * Drives the game by taps through several days of visits and records what covers the lobby each
 * time the player arrives there. Play is the outer loop: it comes back after a break, does the
 * rounds, plays matches with a fixed series of fortunes and keeps a Visit. EnterLobby turns the
 * sights on the way to a resting lobby into an Arrival, whose Complaint applies the limits on
 * greetings. Most steps tap only what is there, so the same round works for a new player and a
 * later one.
 */
#include "tools/workshop/FirstWeek.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "core/numbers/Numbers.h"
#include "engine/objects/SceneObject.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "lobby/Greetings.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/tutorial/FTUEManager.h"
#include "match/results/ResultsData.h"
#include "player/User.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "services/language/records/Translation.h"
#include "shop/purchases/PurchaseExtensions.h"
#include "shop/records/Purchase.h"
#include "tools/workshop/Errands.h"
#include "ui/buttons/JButton.h"

namespace {

constexpr char const* aBox = "a box";
constexpr char const* aLesson = "a lesson";
using FirstWeek::Arrival;
constexpr int wholeLadder = 99;
// The right answers of one match after the other: two wins, a fall on the way up, an early one.
constexpr std::array fortunes{wholeLadder, 7, wholeLadder, 2, 11};

// The name of what covers the lobby; none while that is only on its way.
std::string CoverOf(Sight const& sight) {
    // At rest means that nothing covers the lobby, which is the same answer as not being there
    // yet.
    if (sight.Scene != "Lobby" || sight.Targets.empty() || sight.IsLobbyAtRest()) return {};
    // The order matters: a lesson goes before a dialog that is open with it, and the last dialog
    // before boxes and pages.
    if (FTUEManager::IsActive()) return aLesson;
    if (!sight.Dialogs.empty()) return sight.Dialogs.back();
    if (sight.Find("Lobby/boxes/anywhere")) return aBox;
    if (sight.Find("InboxPopup/discard")) return "InboxPopup";
    constexpr std::string_view pages = "/HomeView/pages/";
    for (auto const& target : sight.Targets)
        if (auto const at = target.Path.find(pages); at != std::string::npos) {
            // Keeps the one step after the mark: ".../HomeView/pages/Shop/list" gives "Shop".
            auto const page = target.Path.substr(at + pages.size());
            return page.substr(0, page.find('/'));
        }
    return {};
}

// Two signs of a sale: a visible price in gems on the button, or the money price of a known
// purchase in the label.
bool Sells(Sight::Target const& target) {
    auto const* button = target.Object->Get<JButton>();
    auto const* price = button ? button->ItemAmountLabel() : nullptr;
    if (price && price->Owner().ActiveInHierarchy() &&
        price->DisplayedAmount().ItemReference == ItemStore::HARD_CURRENCY)
        return true;
    return std::ranges::any_of(PurchaseStore::All(), [&](auto const& purchase) {
        if (!purchase->InAppPurchase()) return false;
        auto const money = PurchaseExtensions::PriceString(*purchase);
        // An empty price would be found in every label, so it is ruled out first.
        return !money.empty() && target.Label.find(money) != std::string::npos;
    });
}

Arrival EnterLobby(Driver& game) {
    Arrival arrival;
    auto& met = arrival.Covers;
    std::string last;
    game.ReachLobby([&](Sight const& sight) {
        auto const cover = CoverOf(sight);
        // Leaves the last name as it is, so a cover that vanishes for a moment and returns is not
        // counted twice.
        if (cover.empty()) return;
        if (std::exchange(last, cover) != cover) {
            // A dialog steps aside while a box among its gifts is opened, and is still the same greeting afterwards.
            bool const backFromItsBox = met.size() >= 2 && met.back().Name == aBox && met[met.size() - 2].Name == cover;
            // The calendar's gift opens because the player takes it, and belongs to the calendar.
            bool const ofCalendar =
                !met.empty() && met.back().Name == "DailyCalendarModal" && (cover == aBox || cover == met.back().Name);
            if (!backFromItsBox && !ofCalendar) met.push_back({cover});
        }
        // The first cover is always added, so there is a last entry here. The names have to agree,
        // or a box left out above would pass its targets on to the calendar. Once seen to sell, a
        // cover stays marked.
        if (!sight.Dialogs.empty() && cover != aLesson && met.back().Name == cover)
            met.back().Sells = met.back().Sells || std::ranges::any_of(sight.Targets, Sells);
    });
    auto const& results = Quizora::Instance().ResultsData();
    // Without results of a match, as on a first arrival, this is no defeat.
    arrival.AfterDefeat = results && results->Lost();
    arrival.Remedies = Greetings::Opened(Greeting::Remedy);
    return arrival;
}

bool TapIfThere(Driver& game, std::string const& what) {
    if (!game.See().Find(what)) return false;
    game.Tap(what);
    game.Wait(1);
    return true;
}

void OpenTab(Driver& game, std::string const& key) { TapIfThere(game, TranslationStore::GetText(key)); }

void GoHome(Driver& game) {
    game.ReachLobby();
    if (!game.See().Find("content/play")) OpenTab(game, "lobby.home");
}

// Ready boxes are emptied before a locked one is started. The active cell is checked again for
// each box, so after a successful start the others are left alone.
void TendBoxes(Driver& game) {
    using States = Model::GiftBoxCell::GiftBoxCellStates;
    for (auto const* box : {"freeBox/collect", "medals/collect"})
        if (TapIfThere(game, box)) GoHome(game);
    for (auto const& cell : GiftBoxCellStore::All())
        if (cell->GetBoxCellState() == States::Ready && TapIfThere(game, cell->Reference + "/button")) GoHome(game);
    for (auto const& cell : GiftBoxCellStore::All()) {
        if (cell->GetBoxCellState() != States::Locked || GiftBoxCellStore::HasActiveCell()) continue;
        if (TapIfThere(game, cell->Reference + "/button")) TapIfThere(game, "actions/start");
        GoHome(game);
    }
}

// Of those with an arrow, in the order of the page.
bool TapCardWithArrow(Driver& game, int place) {
    for (auto const& target : game.See().Targets)
        if (auto const* arrow = target.Object->Find("body/upgrade"); arrow && arrow->ActiveSelf() && place-- == 0) {
            game.Tap(target);
            game.Wait(1);
            return true;
        }
    return false;
}

// The arrow only says that there are cards enough, so he may have to look for one whom he can pay.
void UpgradeAnExpert(Driver& game) {
    constexpr int mostLooks = 8;
    auto const ready = [](auto const& expert) { return expert->CanUpgrade(*Quizora::User); };
    // Spares the way to the experts' tab when none can be upgraded now.
    if (std::ranges::none_of(PlayerExpertStore::All(), ready)) return;
    OpenTab(game, "lobby.experts");
    game.ReachLobby();
    auto const coins = Quizora::User->ItemCount(ItemStore::SOFT_CURRENCY);
    // A changed number of coins is the sign that an upgrade was paid, and ends the search.
    // Otherwise each look tries the next arrow; when none is left it scrolls and starts again at
    // 0. Scrolling also uses up one of the eight looks.
    for (int look = 0, place = 0; look < mostLooks && Quizora::User->ItemCount(ItemStore::SOFT_CURRENCY) == coins;
         ++look) {
        if (TapCardWithArrow(game, place++)) {
            TapIfThere(game, "column/upgrade");
        } else {
            game.Drag({0.5f, 0.7f}, {0.5f, 0.45f});
            game.Wait(1.5);
            place = 0;
        }
        game.ReachLobby();
    }
    GoHome(game);
}

void LookAtEvents(Driver& game) {
    // A waiting claim replaces the visit to the events' tab; only one of the two happens.
    if (!TapIfThere(game, "claimable/claim")) {
        OpenTab(game, "lobby.events");
        TapIfThere(game, "rows/Banner");
    }
    game.Wait(3);
    GoHome(game);
}

bool InMatch(Sight const& sight) { return sight.Scene == "Game"; }

std::string Listed(std::vector<Arrival::Cover> const& covers) {
    std::vector<std::string> names;
    for (auto const& cover : covers) names.push_back(cover.Name + (cover.Sells ? " (sells)" : ""));
    return names.empty() ? "nothing" : ListExtensions::Join(names, ", ");
}
}

std::string FirstWeek::Arrival::Description() const { return Listed(Covers); }

// Returns the first rule that is broken, or an empty text if none is. A lesson lifts only the
// limit on the number of greetings, not the two rules on selling.
std::string FirstWeek::Arrival::Complaint() const {
    constexpr std::size_t most = 3;
    bool const learns = std::ranges::count(Covers, aLesson, &Cover::Name) > 0;
    auto const sellers = std::ranges::count(Covers, true, &Cover::Sells);
    if (sellers > 1) return "More than one greeting sells something: " + Description();
    // A league is saved when its season ends, also after a defeat.
    auto const savers = std::ranges::count(Covers, "LeagueSaverModal", &Cover::Name);
    // One seller after a defeat is too many without a remedy, and allowed with one. League savers
    // are taken off first.
    if (AfterDefeat && sellers - savers > Remedies) return "A defeat was used to sell something else: " + Description();
    // The dialogs about a season's end are one story.
    auto const season = std::ranges::count_if(
        Covers, [](Cover const& cover) { return cover.Name.starts_with("League") && cover.Name.ends_with("Modal"); });
    // Season dialogs count as one: three of them and two other covers are 5 - 2 = 3, which passes.
    // The lower bound of 0 keeps a lobby without them from counting one too many.
    if (Covers.size() - static_cast<std::size_t>(std::max<std::ptrdiff_t>(0, season - 1)) > most && !learns)
        return "More than three things greeted the player: " + Description();
    return {};
}

std::string FirstWeek::Visit::Description() const {
    std::string text = "day " + NumberText(Day) + ", level " + NumberText(Level) + ": " + Return.Description();
    for (auto const& arrival : AfterMatches)
        text += (arrival.AfterDefeat ? "; after a defeat: " : "; after a match: ") + arrival.Description();
    return text;
}

std::string FirstWeek::Visit::Complaint() const {
    std::string complaints = Return.Complaint();
    for (auto const& arrival : AfterMatches) complaints += arrival.Complaint();
    return complaints;
}

FirstWeek::Arrival FirstWeek::ComeBack(Driver& game, TimeSpan after) {
    game.SetPaused(true);
    game.MoveClock(after);
    game.SetPaused(false);
    game.Restart();
    return EnterLobby(game);
}

void FirstWeek::DoTheRounds(Driver& game) {
    GoHome(game);
    TendBoxes(game);
    Errands::ClaimGoals(game);
    // Claiming may end on the page of goals, and the next step looks for its tab from home.
    GoHome(game);
    UpgradeAnExpert(game);
    LookAtEvents(game);
}

// The page of the stages may first celebrate a new one.
void FirstWeek::StartMatch(Driver& game) {
    constexpr int mostSteps = 12;
    // One step may only dismiss something or tap one button, so several are allowed; the limit
    // turns a game that is stuck into a failure with its last sight.
    for (int step = 0; step < mostSteps; ++step) {
        game.PlayOnUntil(
            [](Sight const& sight) {
                return InMatch(sight) || sight.Find("play") || sight.Find("StageView/page/back");
            },
            "a match");
        if (InMatch(game.See())) return;
        if (!TapIfThere(game, "play")) game.Wait(1);
        // Who is broke watches an ad, to its end.
        if (game.See().Shows("OutOfCurrencyModal") && TapIfThere(game, "ad/button")) game.Tap("HouseAdPage/continue");
    }
    throw DriveFailure("No match can be started\n" + game.See().Description());
}

static FirstWeek::Arrival PlayMatchFromHere(Driver& game, int rightAnswers) {
    FirstWeek::StartMatch(game);
    while (InMatch(game.See())) {
        game.PlayOnUntil(
            [&](Sight const& sight) { return !InMatch(sight) || (sight.Dialogs.empty() && game.CanAnswer()); },
            "a question");
        // The wait also ends when the match is over, so it asks again. The count falls with each
        // answer: 2 gives two right ones, and from the third on they are wrong.
        if (game.CanAnswer()) game.Answer(rightAnswers-- > 0);
    }
    return EnterLobby(game);
}

FirstWeek::Arrival FirstWeek::PlayMatch(Driver& game, int rightAnswers) {
    // A match of an event starts from the event's own page, which this would leave; Play therefore
    // calls PlayMatchFromHere for it.
    GoHome(game);
    return PlayMatchFromHere(game, rightAnswers);
}

std::vector<FirstWeek::Visit> FirstWeek::Play(Driver& game, Plan const& plan) {
    constexpr int visitsADay = breaks.size();
    // Either the choice to play as a guest appears or the game goes past the splash without it.
    game.WaitUntil([&] { return game.See().Find("guest") || game.See().Scene != "Splash"; }, "the game");
    TapIfThere(game, "guest");

    std::vector<Visit> visits;
    // Runs on through all visits and also counts event matches, so the fortunes do not start over
    // with a visit: the sixth match takes the first one again.
    std::size_t matches = 0;
    std::map<std::string, int> timesOpened; // the pages of events
    for (int number = 0; number < plan.Days * visitsADay; ++number) {
        Visit visit{.Day = 1 + number / visitsADay};
        // The first visit has no break before it. Visit number 1 follows breaks[0], and the first
        // visit of a new day follows the last break of the list.
        visit.Return = number == 0 ? EnterLobby(game) : ComeBack(game, breaks[(number - 1) % visitsADay]);
        visit.Level = Quizora::User->Level;
        if (plan.OnReturn) plan.OnReturn(visit.Day);
        DoTheRounds(game);
        for (int played = 0; played < plan.MatchesAVisit; ++played)
            visit.AfterMatches.push_back(PlayMatch(game, fortunes[matches++ % fortunes.size()]));
        if (plan.LivesEvents) {
            Errands::TakeGifts(game);
            // True means that the event's page has led on to its match, so the player must not be
            // sent home in between.
            if (Errands::VisitEvent(game, timesOpened))
                visit.AfterMatches.push_back(PlayMatchFromHere(game, fortunes[matches++ % fortunes.size()]));
        }
        GoHome(game);
        TendBoxes(game);
        // Called before the visit is moved into the list, while it is still whole.
        if (plan.AfterVisit) plan.AfterVisit(visit);
        visits.push_back(std::move(visit));
    }
    return visits;
}
