/*
 * Lets a simulated player live through game days on a clock moved by a callback, and measures what
 * the economy gave him. PlayDay runs three visits; Visit plays or waits and books the time, while
 * NoteNews records what he meets for the first time. Meanwhile a listener on the user's item
 * updates writes into one shared ledger, which PlayDay reads for the day and Imbalance for the
 * whole run. KeepAccounts attaches that listener and has to run again when the user object
 * changes. Unfairness judges a finished Day by fixed limits and needs no run.
 */
#include "tools/workshop/EconomyRun.h"

#include "app/Quizora.h"
#include "core/numbers/Numbers.h"
#include "events/EventService.h"
#include "events/battlepass/PlayerBattlePassStore.h"
#include "events/giftboxes/GiftBoxGrants.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/features/records/Feature.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/stages/StageUnlockHelper.h"
#include "player/PlayerStats.h"
#include "player/User.h"

#include <numeric>

// Has to equal what NameOf builds from reason and event kind, because Note compares with it and
// Imbalance looks it up.
static constexpr char const* targetPrize = "event_tier_reward_claim, TargetBlaster";

// Read anew at each call, so the price rises as the player opens dearer stages.
static int TopPrice() { return StageUnlockHelper::GetUserLastUnlockedStage()->BaseCost.Amount; }

EconomyRun::EconomyRun(Habits const& habits, int seed, std::function<void(TimeSpan)> clock)
    : matchesAVisit(habits.MatchesAVisit)
    , player(habits.Knowledge, habits.Ads, seed, habits.Kind)
    , passTime(std::move(clock)) {
    player.RemembersAnswers = habits.RemembersAnswers;
}

EconomyRun::Day EconomyRun::PlayDay() {
    // Note adds gems to the last entry, so today's entry has to exist before the visits begin.
    auto& gemsEarned = ledger->GemsEarnedByDay;
    gemsEarned.push_back(0);
    Day day{.Number = static_cast<int>(gemsEarned.size())};
    // The player's counters run on through the days; the day's share is the difference at its end.
    int const adsBefore = player.AdsWatched(), brokeBefore = player.TimesBroke();
    // The breaks add up to 24 hours. Visit moves the clock itself, so only the rest of the break
    // follows: three matches of 3 minutes leave 4 h 51 min of the first 5 hours.
    for (int visit = 0; TimeSpan const untilNextVisit : {5h, 7h, 12h}) {
        if (OnVisit) OnVisit(visit++);
        // OnVisit may have started the game anew, which brings a new user without a listener. With
        // the same user this does nothing.
        KeepAccounts();
        passTime(untilNextVisit - Visit(untilNextVisit, day));
    }
    day.Level = Quizora::User->Level;
    for (auto const& expert : PlayerExpertStore::All()) day.ExpertLevels += expert->Level;
    day.Price = TopPrice();
    day.Played = simulation.TakeTally();
    day.Coins = Quizora::User->ItemCount(ItemStore::SOFT_CURRENCY);
    day.Gems = Quizora::User->ItemCount(ItemStore::HARD_CURRENCY);
    // Sums at most the last seven entries: days 1 to 3 on day 3, days 4 to 10 on day 10.
    day.GemsEarnedInAWeek = std::reduce(gemsEarned.end() - std::min(day.Number, 7), gemsEarned.end());
    if (auto const pass = Model::PlayerBattlePassStore::FirstActive())
        day.Crowns = Clamped<int>(pass->FreeRewardTrack.ProgressMade);
    // The ledger outlives the day, so its highest target is reset here and the next day starts
    // from 0.
    day.HighestTarget = std::exchange(ledger->HighestTarget, 0);
    day.Ads = player.AdsWatched() - adsBefore;
    // Stays a running total, unlike the ads and the times broke around it.
    day.CentsPaid = PlayerStats::GetUserInstance()->TotalSpent;
    day.TimesBroke = player.TimesBroke() - brokeBefore;
    return day;
}

std::vector<std::string> EconomyRun::Unfairness(Day const& day, RegularPlayer::Kind kind) {
    constexpr int mostMatchesInHand = 100;
    // The shop's middle box, four of its best, and three of them.
    constexpr int fewestGemsAWeek = 60, mostGemsAWeek = 720, mostGems = 540;
    std::vector<std::string> found;
    auto const check = [&](bool holds, std::string const& complaint) {
        if (!holds) found.push_back("Day " + std::to_string(day.Number) + ": " + complaint);
    };
    // Waiting grows by 5 minutes a glance: twelve in a row make exactly an hour and pass, the
    // thirteenth fails.
    check(day.LongestWait <= 1h, "no match for more than an hour");
    // At a price of 50, 5000 coins are 100 matches and still pass; 5001 do not.
    check(day.MatchesInHand() <= mostMatchesInHand, "coins have lost their meaning");
    check(RegularPlayer::Pays(kind) || (day.GemsEarnedInAWeek <= mostGemsAWeek && day.Gems <= mostGems),
          "gems have lost their meaning");
    // Before day 7 the sum covers less than a week, so the lower limit would complain too early.
    check(day.Number < 7 || day.GemsEarnedInAWeek >= fewestGemsAWeek, "gems are out of reach");
    // Something new is demanded on each of the first seven days, and no longer from day 8 on.
    check(day.Number > 7 || !day.News.empty(), "nothing new");
    return found;
}

// Looks up expected sources in the ledger by exact name, so an entry in these lists has to be
// spelled as NameOf spells it. Contents still parked in OpenedBoxes do not count here.
std::vector<std::string> EconomyRun::Imbalance(RegularPlayer::Kind kind) const {
    using enum RegularPlayer::Kind;
    static std::vector<std::string> const ofEverybody{
        "achievement_reward_receive",
        "battlepass_reward_receive",
        "bingo_goal_reward_receive",
        "calendar_reward_receive",
        "conditional_unlock_room_reward_receive",
        "daily_deal_spend",
        "event_reward_receive, GiftBoxStreakEvent",
        "event_tier_reward_claim, BasicCollection",
        "event_tier_reward_claim, Expert",
        "free_giftbox_collect",
        "gembash_reward_claim, GemBashEvent",
        "goal_reward_receive",
        "league_reward_receive",
        "mini_challenge_reward",
        "spinner_reward_receive",
        "step_up_reward_receive",
        "vedodovur_reward_receive",
    };
    static std::vector<std::string> const ofPages{
        "dice_reward_receive",
        "early_engagement_reward_receive, EarlyEngagementEvent",
        "event_reward_receive, TugOfWar",
        "event_shop_reward_claim, Shop",
        targetPrize,
        "event_tier_reward_claim, ThemedRoom",
        "mission_reward_receive",
        "rivalry_end_reward",
        "set_lto_reward_receive",
    };
    static std::vector<std::string> const ofMoney{
        "convert_to_carnival_pass",    "convert_to_deep_dive_1",
        "convert_to_deep_dive_2",      "convert_to_encore",
        "convert_to_event_rush",       "convert_to_league_climb",
        "convert_to_starter_pack",     "convert_to_streak_pass_gems",
        "loyalty_card_reward_receive", "mystery_bag_bonus_reward_receive",
        "piggybank_break_reward",
    };
    std::vector<std::string> found;
    auto const expect = [&](std::vector<std::string> const& sources) {
        for (auto const& source : sources)
            if (!ledger->Reasons.contains(source)) found.push_back("Never paid: " + source);
    };
    expect(ofEverybody);
    // The lists build on each other: Aloof is held to the first alone, Lavish to all three, the
    // other kinds to the first two.
    if (kind != Aloof) expect(ofPages);
    if (kind == Lavish) expect(ofMoney);
    if (RegularPlayer::Pays(kind)) return found;

    // A reason's gems are a net sum. One that cost more than it gave counts as 0, so that spending
    // does not shrink the total the shares are measured against.
    auto const earned = [](auto const& source) { return std::max(source.second.Gems, 0.); };
    double const all = std::transform_reduce(ledger->Reasons.begin(), ledger->Reasons.end(), 0., std::plus{}, earned);
    // Exactly half still passes: 300 of 600 is fine, 301 of 600 is not. Without any gems earned
    // nothing is reported, as 0 is not more than 0.
    for (auto const& source : ledger->Reasons)
        if (earned(source) > all / 2) found.push_back("Most gems come from one source: " + source.first);
    return found;
}

// Every start of the game makes a new user.
void EconomyRun::KeepAccounts() {
    // Without a user there is nothing to listen to, and a second listener on the same user would
    // book each change twice. The weak pointer does not keep a former user alive.
    if (!Quizora::User || accountedUser.lock() == Quizora::User) return;
    accountedUser = Quizora::User;
    Quizora::User->OnItemUpdate.AddForGood(
        [book = ledger](std::string const& item, std::int64_t change, std::int64_t, TransactionData const& reason) {
            book->Note(item, change, reason);
        });
}

EconomyRun::Movement& EconomyRun::Movement::operator+=(Movement const& other) {
    Times += other.Times;
    Coins += other.Coins;
    Gems += other.Gems;
    Cards += other.Cards;
    Lifelines += other.Lifelines;
    Boxes += other.Boxes;
    return *this;
}

// Builds the ledger's key. A reason ending in '_' is completed by its source; one whose source
// begins with an event's reference gets that event's kind after a comma. The dash in the
// comparison keeps reference "a1" from matching source "a12-3".
static std::string NameOf(TransactionData const& reason) {
    std::string name(Trimmed(reason.EventName));
    if (name.ends_with('_')) return name + reason.Source; // a purchase
    for (auto const& event : EventService::GetAllEvents())
        if (reason.Source.starts_with(event->Reference() + "-")) return name + ", " + event->KindName();
    return name;
}

void EconomyRun::Ledger::Note(std::string const& item, std::int64_t change, TransactionData const& reason) {
    using Types = Model::Item::Types;
    // A lifeline that cost nothing is reported, but neither comes nor goes.
    if (change > 0 && reason.Data.SafeGetString("type") == "debit") return;
    auto const box = reason.Data.SafeGetString("box_id").value_or("");
    // Both signs are needed: the reason says that this came out of a box, the id says which one.
    bool const fromBox = reason.EventName.starts_with(GiftBoxGrants::BOX_REWARD) && !box.empty();
    auto const name = NameOf(reason);
    if (name == targetPrize)
        HighestTarget = std::max(HighestTarget, FromJson<int>(reason.Data.Facts().at("reward_tier")));
    // Contents are booked before it is known who gave the box, so they wait under its id.
    Movement& movement = fromBox ? OpenedBoxes[box] : Reasons[name];
    // Contents add nothing to Times, otherwise one gift would count once for itself and again for
    // each item in it.
    movement.Times += !fromBox;
    auto const type = ItemStore::TypeOf(item);
    int const count = Clamped<int>(change);
    // Measured in matches at today's price, so early and late coins compare: 500 coins are 10
    // matches at a price of 50, but 5 at 100.
    if (item == ItemStore::SOFT_CURRENCY) movement.Coins += static_cast<double>(change) / TopPrice();
    if (item == ItemStore::HARD_CURRENCY) {
        movement.Gems += static_cast<double>(change);
        // Only gains enter the daily sum, while the movement above also takes what was spent.
        GemsEarnedByDay.back() += std::max<std::int64_t>(change, 0);
    }
    if (type == Types::Expert) movement.Cards += count;
    if (type == Types::PowerUp) movement.Lifelines += count;
    if (type != Types::GiftBox) return;
    movement.Boxes += count;
    // The box itself is booked after its contents. Taking them out of the waiting list hands them
    // to the giver just once; if none wait under this id, nothing is added.
    if (auto const opened = OpenedBoxes.extract(box)) movement += opened.mapped();
}

// Each round looks for news, tries a match, moves the clock and then collects. The result never
// exceeds atMost, so PlayDay's subtraction cannot turn negative.
TimeSpan EconomyRun::Visit(TimeSpan atMost, Day& day) {
    constexpr TimeSpan matchTime = 3min, glance = 5min;
    TimeSpan spent{};
    player.Arrive();
    // Tests with the longer of the two steps, so that either one fits: with 5 hours allowed, a
    // last round may start at 4 h 55 min but not later.
    for (int left = matchesAVisit; left > 0 && spent + glance <= atMost;) {
        NoteNews(day);
        bool const played = player.PlayNext();
        // Only a match that was played uses up the visit; a wait leaves the count as it is.
        left -= played;
        // Kept in a member, so a wait goes on into the next visit or day until a match is played.
        // The hours between visits are not added.
        waiting = played ? TimeSpan() : waiting + glance;
        day.LongestWait = std::max(day.LongestWait, waiting);
        passTime(played ? matchTime : glance);
        spent += played ? matchTime : glance;
        player.Collect();
    }
    // The loop looks before each match, so what the last match or collecting opened would be
    // missed without this.
    NoteNews(day);
    return spent;
}

// Those are news when such an event runs.
static bool IsKindOfEvent(Model::Feature const& feature) {
    return ListExtensions::Find(EventService::GetAllEvents(),
                                [&](auto const& event) { return event->Feature().get() == &feature; }) != nullptr;
}

void EconomyRun::NoteNews(Day& day) {
    auto const meet = [&](std::string const& name) {
        // The set lasts for the whole run, so a name is news once, on the first day it is seen.
        // What is open from the start therefore counts for day 1.
        if (met.insert(name).second) day.News.push_back(name);
    };
    meet(StageUnlockHelper::GetUserLastUnlockedStage()->Reference);
    for (auto const& room : Model::PlayerLockedStageStore::Instance().Unlocked()) meet(room->LockedRoomReference);
    for (auto const& expert : PlayerExpertStore::AllKeys()) meet(expert);
    for (auto const& event : EventService::GetActiveEvents()) meet(event->Name());
    for (auto const& feature : FeatureStore::All())
        if (feature->PromoText() && feature->Available() && !IsKindOfEvent(*feature)) meet(feature->Name());
}
