/*
 * Plays live events through a loaded game whose clock the tests move by hand, then checks the
 * calendar that produces such events. The first tests write reference rows as hours around a fixed
 * noon, load them into a LoadedGame, pass time and read the outcome through the event services and
 * stores. Two tests in the middle lend tier rules of their own to events and follow the record
 * that the segmentation code keeps for the player. The rest build an EventCalendar, from the
 * packaged folder or from patterns written to a temporary one, and ask it for the rows around a
 * date or for its conflicts. Services and stores are reached through static calls, so a test
 * creates its LoadedGame before it asks them for events.
 */
#include "backend/calendar/EventCalendar.h"
#include "core/texts/StringExtensions.h"
#include "data/local/UserDataStore.h"
#include "data/settings/ABTests.h"
#include "events/EventBoxContents.h"
#include "events/EventFetchers.h"
#include "events/EventService.h"
#include "events/criteria/PlayerDynamicCriteriaStore.h"
#include "events/giftboxes/GiftBoxCellStore.h"
#include "events/progress/PlayerEventProgressStore.h"
#include "events/records/Segment.h"
#include "events/tiers/DynamicEventSegmentationHandler.h"
#include "events/tiers/DynamicEventSegmentationUpdater.h"
#include "lobby/tutorial/FtueEventScheduler.h"
#include "player/PlayerStats.h"
#include "tests/data/LoadedGame.h"

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A Monday. Row counts its hours from here, so this has to be the time at which a fresh LoadedGame
// starts its clock.
DateTime const noon = DateTime::Utc(2027, 3, 1, 12);

// Times are hours from the moment at which the test begins.
Json Row(std::string const& reference, int start, int end, std::string_view more = "{}") {
    // With noon as zero, Row("open", -1, 9) runs from 11:00 to 21:00 on the same day.
    auto const at = [](int hours) { return (noon + std::chrono::hours(hours)).ToString("yyyy-MM-ddTHH:mm:ss") + "Z"; };
    Json row = Json::Parse(more);
    // BonusXP is a fallback: a type given in the extra fields stays.
    if (!row.Find("type")) row.Set("type", "BonusXP");
    return row.Set("reference", reference)
        .Set("start_time", at(start))
        .Set("end_time", at(end))
        .Set("show_in_upcoming", true)
        .Set("show_in_recently_ended", true);
}

std::string Dynamic(std::vector<Json> const& rows) {
    Json list = Json::Array();
    for (Json const& row : rows) list.Add(row);
    return Json::Object().Set("dynamic_event", list).Write();
}

// Keeps the order of the list, so that ElementsAre on the result checks the sorting as well as the
// content.
std::vector<std::string> Keys(LiveEvents const& events) {
    return ListExtensions::Map(events, [](auto const& event) { return event->Reference(); });
}

TEST(LiveEventTest, BothEndsBelongToAnEventAndOnlyARunningOneTakesASlot) {
    LoadedGame game(Dynamic({Row("flash", 1, 3)}));
    auto const event = EventService::GetEvent("flash");
    EXPECT_TRUE(event->PlayerWillBeEligibleFor());
    EXPECT_FALSE(event->IsActive() || event->HasProgress());
    game.Pass(1h);
    EXPECT_TRUE(event->IsActive() && event->HasProgress());
    EXPECT_FALSE(event->PlayerWillBeEligibleFor());
    // Three hours in all have passed, which is exactly the end time. At that instant the event
    // counts as active and as ended.
    game.Pass(2h);
    EXPECT_TRUE(event->IsActive() && event->EndedAndPlayerWasEligibleFor());
    // One tick beyond the end is enough to expire it.
    game.Pass(TimeSpan(1));
    EXPECT_TRUE(event->IsExpired());
    EXPECT_FALSE(event->IsActive());
}

TEST(LiveEventTest, APlayersFirstEventsStartGroupAfterGroupAtAWholeHour) {
    // Both groups carry times that lie in the past. What survives of them is their length: two
    // hours for "a", three for "b" and one for "c".
    constexpr auto first = R"({"ftue_order": 1})", second = R"({"ftue_order": 2, "type": "BonusSoftCurrency"})";
    LoadedGame game(Dynamic({Row("a", -100, -98, first), Row("b", -50, -47, first), Row("c", -100, -99, second)}));
    // Spans add up from call to call. Update has to run after the clock has moved and before the
    // list is read, since it is what starts the next group.
    auto const runningAfter = [&](TimeSpan span) {
        game.Pass(span);
        FtueEventScheduler::Update();
        return Keys(FtueEventScheduler::AllFTUEEventsInProgress());
    };
    // At 12:59 the first group is dated back to 12:00, so "a" ends at 14:00 and "b" at 15:00. The
    // next look, at 14:59, finds just "b".
    EXPECT_THAT(runningAfter(59min), ElementsAre("a", "b"));
    EXPECT_EQ(EventService::GetEvent("a")->EndTime(), noon + 2h);
    EXPECT_THAT(runningAfter(2h), ElementsAre("b"));
    // It is 16:29 now. The second group starts at 16:00, the whole hour before this update, and
    // not at 15:00 when the first group ended.
    EXPECT_THAT(runningAfter(90min), ElementsAre("c"));
    EXPECT_EQ(EventService::GetEvent("c")->StartTime(), noon + 4h);
    EXPECT_FALSE(FtueEventScheduler::IsAllComplete());
    EXPECT_THAT(runningAfter(1h), IsEmpty());
    EXPECT_TRUE(FtueEventScheduler::IsAllComplete());
}

TEST(LiveEventTest, WhatKeepsAnEventAway) {
    // All five rows run from an hour ago until nine hours from now, so time cannot be what keeps
    // four of them off the active list.
    LoadedGame game(
        Dynamic({Row("open", -1, 9), Row("finished", -1, 9), Row("locked", -1, 9, R"({"feature": "bonus_xp"})"),
                 Row("unknown kind", -1, 9, R"({"type": "None"})"),
                 Row("without art", -1, 9,
                     R"({"asset_bundle_info": {"asset_bundle_name": "lost", "asset_bundle_version": 1}})")}));
    // Finishing moves an event to the recently ended ones, although its end time is still nine
    // hours away.
    EventService::GetEvent("finished")->Progress()->SetFinished();
    EXPECT_THAT(Keys(EventService::GetActiveEvents()), ElementsAre("open"));
    EXPECT_THAT(Keys(EventService::GetRecentlyEndedEvents()), ElementsAre("finished"));
    // Without a server time not even "open" counts as active.
    QzoSystemTime::RemoveServerTime();
    EXPECT_THAT(EventService::GetActiveEvents(), IsEmpty());
}

TEST(LiveEventTest, TheListsHaveTheirOrderAndTheirLimits) {
    // Active events are sorted by the nearest end, upcoming ones by the nearest start and ended
    // ones by the latest end. A start 24 hours ahead is listed and one 49 hours ahead is not; an
    // end five hours ago is listed and one 25 hours ago is not.
    LoadedGame game(
        Dynamic({Row("long", -5, 50), Row("short", -1, 2), Row("tomorrow", 24, 30), Row("soon", 2, 30),
                 Row("far off", 49, 60), Row("just over", -9, -1), Row("over", -9, -5), Row("long over", -40, -25)}));
    EventListViewEventFetcher const list;
    EXPECT_THAT(Keys(list.GetActiveEventsToDisplay()), ElementsAre("short", "long"));
    EXPECT_THAT(Keys(list.GetUpcomingEventsToDisplay()), ElementsAre("soon", "tomorrow"));
    EXPECT_THAT(Keys(list.GetRecentlyEndedEventsToDisplay()), ElementsAre("just over", "over"));
}

TEST(LiveEventTest, ProgressOutlivesRestartsAndAClockThatJumpsAndSlotsAreUsedAgain) {
    std::vector<Json> rows{Row("long", -1, 1000), Row("brief", 0, 4)};
    // Each day has an event of its own for its first five hours, while "long" lasts beyond all 30
    // days (720 of its 1000 hours), so its slot must survive all the reuse.
    for (int day = 0; day < 30; ++day) rows.push_back(Row("day " + std::to_string(day), 24 * day, 24 * day + 5));
    LoadedGame game(Dynamic(rows));
    EventService::GetEvent("long")->Progress()->AddProgress(7);
    for (int day = 0; day < 30; ++day, game.Pass(24h)) {
        auto const event = EventService::GetEvent("day " + std::to_string(day));
        ASSERT_TRUE(event->IsActive());
        EXPECT_EQ(event->Progress()->Progress, 0) << "a slot forgets the event before";
        event->Progress()->AddProgress(1);
    }
    // Takes back the 30 days that the loop has passed, so the clock is at noon of the first day
    // again and the stored progress belongs to events that now lie in the future.
    game.Pass(-30 * 24h);
    game.Restart();
    EXPECT_EQ(std::ssize(PlayerEventProgressStore::All()), PlayerEventProgressStore::MAX_ITEMS);
    EXPECT_EQ(EventService::GetEvent("long")->Progress()->Progress, 7);
    // Progress() is called for its side effect of claiming a slot. "long", "brief" and "day 0" all
    // run at this moment, so "day 0" must not push out "brief", which claimed its slot just
    // before.
    for (char const* const running : {"brief", "day 0"}) EventService::GetEvent(running)->Progress();
    EXPECT_TRUE(PlayerEventProgressStore::Get("brief")) << "none that runs makes room for another";
}

TEST(LiveEventTest, TheEndingSoonDialogComesOnceAndNotRightAfterAVisit) {
    // "flash" has two hours left but lasts just twelve in all. "week" has run for 100 hours and
    // has seven left, which is still too early for the dialog.
    LoadedGame game(Dynamic({Row("week", -100, 7), Row("flash", -10, 2)}));
    auto const week = EventService::GetEvent("week");
    EXPECT_FALSE(EventService::EligibleToShowEventEndingSoonModal(*EventService::GetEvent("flash")));
    EXPECT_FALSE(EventService::EligibleToShowEventEndingSoonModal(*week));
    game.Pass(2h);
    // Five hours are left now, and the page has been viewed this very moment.
    week->Progress()->SetEventPageLastViewedTime(game.now);
    EXPECT_FALSE(EventService::EligibleToShowEventEndingSoonModal(*week));
    // The visit is two hours and one second old, and a little under three hours of the event
    // remain.
    game.Pass(2h + 1s);
    EXPECT_TRUE(EventService::EligibleToShowEventEndingSoonModal(*week));
    EventService::EventEndingSoonModalRecordShown(*week);
    EXPECT_FALSE(EventService::EligibleToShowEventEndingSoonModal(*week));
}

TEST(LiveEventTest, NobodyIsCalledToADuelThatCannotBeginAnyMore) {
    // Matchmaking closes at 17:00, five hours after the start of the test, while the event itself
    // goes on until 21:00. The dialog has to go by the first of the two.
    LoadedGame game(
        Dynamic({Row("duels", -100, 9,
                     R"({"type": "Rivals", "rival_event_data": {"matchmaking_end_time": "2027-03-01T17:00:00Z",
                                     "match_duration_mins": 180, "bounties": []}})")}));
    auto const duels = EventService::GetEvent("duels");
    EXPECT_TRUE(EventService::EligibleToShowEventEndingSoonModal(*duels));
    // At 18:00 a match of 180 minutes that began just before 17:00 is still being played, but a
    // new one cannot start.
    game.Pass(6h);
    EXPECT_TRUE(duels->IsActive()) << "one may still run";
    EXPECT_FALSE(EventService::EligibleToShowEventEndingSoonModal(*duels));
}

TEST(LiveEventTest, FlashEventsShortenAndFillBoxes) {
    LoadedGame game(Dynamic(
        {Row("fast", -1, 9,
             R"({"type": "SpeedUp", "flash_event_data_speed_up": {"time_reduction_percent": 25, "affected_items": [{"gift_box_reference": "gold"}]}})"),
         Row("drop", -1, 9,
             R"({"type": "BonusDrop", "flash_event_data_bonus_drop": {"whitelisted_gift_box_references": ["gold"], "reward_reference": "soft_currency", "bonus_amount": 4}})")}));
    GiftBoxCellStore::UpdateGrantedGiftboxStatusAndAssignBoxToCell("gold", "stage_01", "match", nullptr);
    auto const cell = GiftBoxCellStore::All().front();
    // The 25 percent are taken off the full time: 240 minutes times 0.75 leaves 180.
    EXPECT_NEAR(TotalMinutes(cell->RemainingTime().AfterDiscount), 180, 0.01);

    // Soft currency comes on two cards, and the bonus of 4 is due once for each of them, which
    // makes 8. The amounts 50 and 9 play no part, and the hard currency card earns nothing.
    std::vector<Model::ItemAmountWithData> const cards{
        {"soft_currency", 50}, {"hard_currency", 1}, {"soft_currency", 9}};
    EXPECT_EQ(
        Model::AmountDueToBonus(EventService::GetBonusItemsForGiftBox("gold", cards), "soft_currency", std::nullopt),
        8);
    EXPECT_THAT(EventService::GetBonusItemsForGiftBox("silver", cards), IsEmpty());
}

TEST(LiveEventTest, TheMostPreferredSegmentThatFitsWins) {
    LoadedGame game;
    // The player's first day is the moment at which the clock starts, so DaysSinceInstall begins
    // at 0 and grows with game.Pass.
    UserDataStore::Set(Model::User::START_DATE_KEY, std::string("2027-03-01T12:00:00Z"));
    using Statistic = Model::SegmentCriteria::CriteriaType;
    // A limit of -1 leaves that side open.
    auto const segment = [](int priority, bool enabled, int minDays, int maxDays) {
        return std::make_shared<Model::Segment>(
            Model::Segment{{{Statistic::DaysSinceInstall, minDays, maxDays}}, priority, enabled});
    };
    // A lower number is preferred, but the segment with 0 is disabled and stays out. On day 0 just
    // the open one with 9 fits. On day 5 both segments with 2 fit, since the limits are inclusive,
    // and the earlier in the list wins. On day 6 the range from 3 to 5 is over and the last one
    // takes its place.
    std::vector const segments{segment(9, true, -1, -1), segment(0, false, -1, -1), segment(2, true, 3, 5),
                               segment(2, true, 5, -1)};
    auto const best = [&] {
        return Model::Segment::GetBestFittingSegment(
            segments, [](auto const& one) -> Model::Segment const& { return *one; }, *PlayerStats::GetUserInstance());
    };
    EXPECT_EQ(best(), segments[0]);
    game.Pass(5 * 24h);
    EXPECT_EQ(best(), segments[2]);
    game.Pass(24h);
    EXPECT_EQ(best(), segments[3]);
}

TEST(LiveEventTest, TrackedCriteriaCountProgressAndTime) {
    LoadedGame game(
        R"({"dynamic_criteria": [{"reference": "wins", "type": "WinGame", "requirement": 2, "enabled": true},
        {"reference": "untracked", "type": "WinGame", "requirement": 2, "enabled": true},
        {"reference": "hour", "type": "TimeSinceStartedSeconds", "requirement": 3600, "enabled": true}]})");
    // Asks for the instance on each use, so that no reference is held across a restart.
    auto const store = []() -> auto& { return Model::PlayerDynamicCriteriaStore::Instance(); };
    auto const fulfilled = [&](char const* reference) {
        return store().GetPlayerDynamicCriteria(*DynamicCriteriaStore::Get(reference)).HasFulfilledCriteria();
    };
    // "untracked" is left out on purpose. It has the same type as "wins", so the calls of
    // AddProgress below would show if they created a record for it.
    for (char const* reference : {"wins", "hour"})
        store().Write({.Criteria = DynamicCriteriaStore::Get(reference), .StartDate = game.now});
    store().AddProgress(Model::DynamicCriteria::FulfillmentType::WinGame, 1);
    // One win of the two needed is stored by now. The second is added after the restart, so "wins"
    // is fulfilled just if the first was saved.
    game.Restart();
    EXPECT_FALSE(fulfilled("wins") || fulfilled("hour"));
    store().AddProgress(Model::DynamicCriteria::FulfillmentType::WinGame, 1);
    // Time is counted from StartDate, and the hour that passes here covers the 3600 seconds
    // required.
    game.Pass(1h);
    EXPECT_TRUE(fulfilled("wins") && fulfilled("hour"));
    EXPECT_FALSE(store().HasPlayerDynamicCriteria(*DynamicCriteriaStore::Get("untracked")));
}

TEST(LiveEventTest, TheProgressOfACriterionIsDroppedOnlyByADepotThatHasOtherRows) {
    constexpr auto rows =
        R"({"dynamic_criteria": [{"reference": "wins", "type": "WinGame", "requirement": 2, "enabled": true}]})";
    auto const store = []() -> auto& { return Model::PlayerDynamicCriteriaStore::Instance(); };
    TempFolder const device;
    // Optional, because the game has to be destroyed before another one opens the same device
    // folder.
    std::optional<LoadedGame> game(std::in_place, rows, device.Path());
    store().Write({.Criteria = DynamicCriteriaStore::Get("wins"), .StartDate = game->now});
    // Restarts the game on the same device with other shipped data. The saved progress stays in
    // the folder; just the list of depots is removed.
    auto const startWith = [&](std::string_view shipped) {
        game.reset();
        // A device that has its list of depots keeps them, whatever is shipped.
        EXPECT_TRUE(std::filesystem::remove(device / "rmd5"));
        game.emplace(shipped, device.Path());
    };
    // Plays one session with data that lacks "wins" and a second with the usual rows. The
    // criterion must exist again before its record can be asked for.
    auto const outlives = [&](std::string_view depot) {
        startWith(depot);
        EXPECT_FALSE(DynamicCriteriaStore::Get("wins"));
        startWith(rows);
        return store().HasPlayerDynamicCriteria(*DynamicCriteriaStore::Get("wins"));
    };
    EXPECT_TRUE(outlives(R"({"dynamic_criteria": []})"));
    // The order of these two checks matters: this one needs the record that the empty table above
    // has left in place.
    EXPECT_FALSE(outlives(R"({"dynamic_criteria": [{"reference": "other", "type": "WinGame", "requirement": 1}]})"));
}

// The calendar.

EventCalendar Shipped() { return EventCalendar(Packaged::Folder() / "server" / "calendar"); }

DateTime TimeOf(Com::Tarv::RefData::SourceRow const& row, std::string_view field) {
    return DateTime::ParseIso(row.Values[field].AsText()).ToUniversalTime();
}

// Tiers 1 to Highest. Ten points are a success and fewer than five a failure; two in a row move the player.
struct ThreeTiers final : IDynamicEventSegment {
    // The points that the next judged event will report. A test sets them before it calls the
    // handler.
    int Progress = 0;
    // Lowering this takes tiers away while a player may still be in one of them.
    int Highest = 3;
    // Turns the A/B test and the segmentation on or off together.
    bool On = true;

    int GetEventInitialTierNumberForSegmentation(Event const&, PlayerStats const&) const override { return 2; }
    int GetEventProgressForSegmentation(Event const&) const override { return Progress; }
    int GetNextTierForSegmentation(Event const&, int tier) const override {
        // NO_TIER marks both ends of the ladder: there is nothing above Highest and nothing below
        // 1.
        return tier < Highest ? tier + 1 : NO_TIER;
    }
    int GetPreviousTierForSegmentation(Event const&, int tier) const override { return tier > 1 ? tier - 1 : NO_TIER; }
    bool IsAbTestActiveForDynamicEvent(Event const&) const override { return On; }
    bool IsSegmentationActiveForDynamicEvent(Event const&) const override { return On; }
    bool PlayerPassedCriteriaForSuccess(Event const&, int, int progress) const override { return progress >= 10; }
    bool PlayerPassedCriteriaForFailure(Event const&, int, int progress) const override { return progress < 5; }
    bool IsSuccessCriteriaActiveForPlayerSegment(Event const&, int) const override { return true; }
    bool IsFailureCriteriaActiveForPlayerSegment(Event const&, int) const override { return true; }
    // One signed number holds both streaks: successes count up from zero and failures count down.
    bool PlayerShouldBePromoted(Event const&, int, int streak) const override { return streak >= 2; }
    bool PlayerShouldBeDemoted(Event const&, int, int streak) const override { return streak <= -2; }
    bool PlayerSegmentExistsAndEnabled(Event const&, int tier) const override { return tier <= Highest; }
    bool DoesEventStillExistInRefData(Event const&) const override { return true; }
};

// No kind of event that ships has tiers, so these events are lent some.
struct EventTiersTest : testing::Test {
    // Returns a kind that belongs to the event object, so tiers can be attached without changing
    // the kinds shared by the rest of the game.
    struct TieredEvent : LiveDynamicEvent {
        using LiveDynamicEvent::LiveDynamicEvent;
        EventKind const& Kind() const override { return kind; }
        EventKind kind;
    };

    std::shared_ptr<LiveDynamicEvent> Tiered(std::string const& reference) {
        auto const event = std::make_shared<TieredEvent>(DynamicEventStore::Get(reference));
        // A pointer and not a copy: a change to the fixture's rules applies at once, also to
        // events made earlier.
        event->kind.Tiers = &rules;
        return event;
    }
    // Does not move the clock. It runs the updater as if this event were the sole one of its kind,
    // whatever the time is.
    void Starts(std::string const& reference) {
        DynamicEventSegmentationUpdater::UpdatePlayerDynamicEventSegmentation(DynamicEvents{Tiered(reference)});
    }
    // Tests false when the player has no record. It is fetched anew for each look, because updates
    // and restarts may replace or remove the record.
    static auto Record() {
        return PlayerDynamicEventSegmentationStore::GetPlayerSegmentationForType(Model::DynamicEvent::Types::BonusXP);
    }

    LoadedGame game{Dynamic({Row("first", 0, 1), Row("second", 2, 3)})};
    ThreeTiers rules;
};

TEST_F(EventTiersTest, StreaksOfResultsMoveThePlayer) {
    Starts("first");
    // "first" ended an hour ago, so the handler takes it for expired and can judge the same event
    // again in each step.
    game.Pass(2h);
    struct Step {
        int Progress, Tier, Streak;
    };
    // The player starts in tier 2. Zero points leave the streak alone, and a second success
    // promotes and resets it to 0. At the top there is no tier to move to, so the streak goes on
    // to 2. Four points turn it straight to -1, seven are neither success nor failure and clear
    // it, and two failures in a row lead back to tier 2.
    for (auto const [progress, tier, streak] : std::initializer_list<Step>{
             {10, 2, 1}, {0, 2, 1}, {10, 3, 0}, {10, 3, 1}, {10, 3, 2}, {4, 3, -1}, {7, 3, 0}, {1, 3, -1}, {1, 2, 0}}) {
        rules.Progress = progress;
        DynamicEventSegmentationHandler::UpdatePlayerSegmentIfDynamicEventExpired(*Record(), *Tiered("first"));
        ASSERT_EQ(std::pair(Record()->TierNumber, Record()->CurrentSuccessFailStreak), std::pair(tier, streak))
            << "after " << progress << " points";
    }
}

TEST_F(EventTiersTest, TheRecordFollowsTheEventsOfItsKind) {
    Starts("first");
    Starts("second");
    game.Restart();
    ASSERT_TRUE(Record());
    EXPECT_EQ(Record()->CurrentEventReference, "first") << "it has not ended";

    game.Pass(2h);
    // The record says tier 2, which no longer exists, so the player has to land in the next one
    // below.
    rules.Highest = 1;
    Starts("second");
    EXPECT_EQ(Record()->CurrentEventReference, "second");
    EXPECT_EQ(DynamicEventSegmentationHandler::GetPlayerCurrentTierForEvent(*Tiered("second")), 1) << "tier 2 is gone";

    // With a reference that the data does not know there is no result to judge. The record moves
    // on to the running event and keeps its streak of 1.
    Record()->CurrentEventReference = "left_the_data";
    Record()->UpdateToNewStreak(1);
    Starts("second");
    EXPECT_EQ(Record()->CurrentEventReference, "second");
    EXPECT_EQ(Record()->CurrentSuccessFailStreak, 1);

    // Switching segmentation off removes the record altogether, and the tier then reads as 0.
    rules.On = false;
    Starts("second");
    EXPECT_FALSE(Record());
    EXPECT_EQ(DynamicEventSegmentationHandler::GetPlayerCurrentTierForEvent(*Tiered("second")), 0);
}

TEST(EventCalendarTest, ACollectionEventRunsOrIsAboutToOnAnyDate) {
    EventCalendar const calendar = Shipped();
    // The step is 319 hours, which shares no factor with the 168 of a week. The nearly 400 steps
    // up to 2040 therefore touch every hour of the week.
    for (DateTime now = DateTime::Utc(2025, 11, 1); now.Year() < 2040; now += 24h * 13 + 7h) {
        auto rows = calendar.RowsAround(now);
        // A gap of up to three hours before the next collection event is accepted.
        ASSERT_TRUE(std::ranges::any_of(rows["collection_event"], [&](auto const& row) {
            return TimeOf(row, "start_time") <= now + 3h && now <= TimeOf(row, "end_time");
        })) << now.ToString("yyyy-MM-dd HH:mm");
        std::set<std::string> kinds;
        for (auto const& row : rows["dynamic_event"]) kinds.insert(row.Values["type"].AsText());
        ASSERT_GE(kinds.size(), 5u);
        // An upper bound, so that the window cannot grow without notice as patterns are added.
        ASSERT_LT(rows["dynamic_event"].size() + rows["collection_event"].size(), 400u);
    }
}

// Stages and experts come by level and by luck. This is what makes each day of anybody's first week a new one.
TEST(EventCalendarTest, AnotherEventBeginsOnEachOfAnySevenDays) {
    EventCalendar const calendar = Shipped();
    // Begins at midnight, so the days are calendar days in UTC, and tries 42 windows of seven days
    // that overlap.
    for (DateTime first = noon - 12h; first < noon + 42 * 24h; first += 24h) {
        std::set<std::string> met;
        for (DateTime day = first; day < first + 7 * 24h; day += 24h) {
            // Names add up over the window. An event that starts for the second time within the
            // seven days adds nothing, so each day needs a name that has not begun in this window
            // before.
            auto const metBefore = met.size();
            auto rows = calendar.RowsAround(day);
            for (auto const* model : {"collection_event", "dynamic_event"})
                for (auto const& row : rows[model])
                    if (DateTime const start = TimeOf(row, "start_time"); day <= start && start < day + 24h)
                        met.insert(row.Values["name"].AsText());
            ASSERT_GT(met.size(), metBefore) << day.ToString("yyyy-MM-dd");
        }
    }
}

// A won box has room for the points of one event.
TEST(EventCalendarTest, NoEventCrowdsAnotherOutOfEveryBox) {
    EventCalendar const calendar = Shipped();
    for (DateTime week = noon; week < noon + 84 * 24h; week += 7 * 24h) {
        // One copy serves both loops below, which tell a row from itself by its address.
        auto const events = calendar.RowsAround(week)["collection_event"];
        for (auto const& greedy : events) {
            // Just events that are guaranteed their points in a box can crowd others out. Another
            // event may run beside them if it gives no box points, and one that starts at the very
            // moment the other ends does not overlap.
            if (greedy.Values["guarantee_gift_box_points"] != Json(true)) continue;
            for (auto const& other : events)
                EXPECT_TRUE(&other == &greedy || other.Values["gift_box_points"].IsNull() ||
                            TimeOf(greedy, "end_time") <= TimeOf(other, "start_time") ||
                            TimeOf(other, "end_time") <= TimeOf(greedy, "start_time"))
                    << greedy.Values["reference"].AsText() << " and " << other.Values["reference"].AsText();
        }
    }
}

TEST(EventCalendarTest, TheWindowMovesOnceADayAndAnOccurrenceKeepsItsRows) {
    EventCalendar const calendar = Shipped();
    auto const rowsAt = [&](DateTime now, char const* model) {
        return ListExtensions::Map(calendar.RowsAround(now)[model], [](auto const& row) { return row.Values.Write(); });
    };
    // Midnight and 23:00 of the same day must give the same rows.
    EXPECT_EQ(rowsAt(noon - 12h, "dynamic_event"), rowsAt(noon + 11h, "dynamic_event"));
    // The last row in the window is still there two weeks later, and its text must not have
    // changed by a single character.
    EXPECT_THAT(rowsAt(noon + 14 * 24h, "dynamic_event"), testing::Contains(rowsAt(noon, "dynamic_event").back()));
    EXPECT_THAT(rowsAt(noon, "flash_event_xp_bonus"),
                testing::Contains(testing::HasSubstr(R"("event":["double_xp_20270302"])")));
}

// A calendar of patterns of the model "m", written without defaults.
EventCalendar Of(std::string const& patterns) {
    // The folder exists just for the length of this call, so the calendar has to read its patterns
    // while it is constructed. Errors in a pattern therefore come out of Of itself.
    TempFolder const folder;
    SafeFile::Write(folder / "patterns.json", R"({"defaults": {"model": "m"}, "patterns": [)" + patterns + "]}");
    return EventCalendar(folder.Path());
}

TEST(EventCalendarTest, AnOccurrenceFillsWhatItsPatternLeavesOpen) {
    // Two starts share one pattern, and at noon on the 9th both occurrences are within the 28
    // served days. The later one comes last, and that is the one compared below.
    auto rows = Of(R"({
        "reference": "duel", "first_start": ["2026-01-05T08:00:00Z", "2026-01-09T08:00:00Z"], "hours": 24, "period_days": 84,
        "served_days": 28, "row": {"name": "event.{pattern}", "machine": "{event}", "data": {"until": "{start+20h}"}},
        "own_rows": [{"model": "pass", "row": {"dynamic_event": "{event}"}},
                     {"model": "bonus", "row": {"reference": "{event}_easy", "event": ["{event}"]}}]})")
                    .RowsAround(DateTime::Utc(2026, 1, 9, 12));
    auto const last = [&](char const* model) { return rows[model].back().Values; };
    ASSERT_EQ(rows["m"].size(), 2u);
    // {pattern} becomes "duel" and {event} adds the start date to it. {start+20h} is 08:00 on the
    // 9th plus 20 hours, 04:00 on the 10th. Reference, start and end were not in the row and are
    // filled in.
    EXPECT_EQ(last("m"), Json::Parse(R"({"name": "event.duel", "machine": "duel_20260109",
        "data": {"until": "2026-01-10T04:00:00Z"}, "reference": "duel_20260109",
        "start_time": "2026-01-09T08:00:00Z", "end_time": "2026-01-10T08:00:00Z"})"));
    // A row of another model gets the reference of the occurrence if it has none, but no start or
    // end time.
    EXPECT_EQ(last("pass"), Json::Parse(R"({"dynamic_event": "duel_20260109", "reference": "duel_20260109"})"));
    EXPECT_EQ(last("bonus"), Json::Parse(R"({"reference": "duel_20260109_easy", "event": ["duel_20260109"]})"));
}

TEST(EventCalendarTest, TheBuildHearsOfPatternsThatCollide) {
    auto const pattern = [](char const* reference, int januaryDay, int hours, int days, char const* row) {
        return Json::Object()
            .Set("reference", reference)
            .Set("first_start", DateTime::Utc(2026, 1, januaryDay).ToString("yyyy-MM-dd") + "T00:00:00Z")
            .Set("hours", hours)
            .Set("period_days", days)
            .Set("row", Json::Parse(row))
            .Write();
    };
    // The first one starts on Monday the 5th. The league's season ends on Thursday the 8th, and so on.
    auto const conflicts = [&](int hours, char const* row, std::string const& other) {
        // Seasons last 604800 seconds, which is seven days, so one ends every Thursday at 18:00.
        Json const league = Json::Parse(
            R"({"reference": "main", "season_duration_seconds": 604800, "init_time": "2026-01-08T18:00:00Z"})");
        return Of(pattern("first", 5, hours, 28, row) + "," + other).Conflicts({{"league", {{"", league}}}});
    };
    auto const tells = [](char const* words) { return testing::Contains(testing::HasSubstr(words)); };
    char const* const speed = R"({"type": "SpeedUp", "collection_point": "shell"})";
    char const* const shell = R"({"type": "Shop", "collection_point": "shell"})";
    char const* const puzzle = R"({"type": "SetLto"})";
    char const* const stepUp = R"({"type": "step_up_offer_schedule", "expiration_in_hours": 24})";

    EXPECT_THAT(conflicts(24, speed, pattern("next", 7, 24, 14, R"({"type": "SpeedUp"})")), IsEmpty());
    // The first pattern returns after 28 days, on 2 February. The other reaches the same day with
    // its second repeat, 24 days after the 9th.
    EXPECT_THAT(conflicts(24, speed, pattern("next", 9, 24, 12, R"({"type": "SpeedUp"})")), tells("same kind"))
        << "only after some weeks";
    // A week lies between the two events and their types differ, but both collect "shell".
    EXPECT_THAT(conflicts(24, speed, pattern("next", 12, 24, 28, shell)), tells("point item"));
    // Both start together on the 5th. Lengths of 50 and 55 hours collide, while 48 still counts as
    // short.
    EXPECT_THAT(conflicts(50, speed, pattern("next", 5, 55, 28, puzzle)), tells("same hours"));
    EXPECT_THAT(conflicts(50, speed, pattern("next", 5, 48, 28, puzzle)), IsEmpty()) << "a short one ends in silence";
    // 85 hours from the 5th end on Thursday the 8th at 13:00, five hours before the season does.
    // That is near enough to be reported.
    EXPECT_THAT(conflicts(85, speed, pattern("next", 12, 24, 28, puzzle)), tells("seasons of main"));
    EXPECT_THAT(conflicts(24, puzzle, pattern("next", 9, 24, 28, stepUp)), tells("same week"));
    EXPECT_THAT(conflicts(24, stepUp, pattern("next", 12, 24, 28, puzzle)), IsEmpty());
    // The offer closes after 150 hours, on the 11th at 06:00. A run begun at the last moment has
    // another 24 hours and reaches into the 12th, when the puzzle starts.
    EXPECT_THAT(conflicts(150, stepUp, pattern("next", 12, 24, 28, puzzle)), tells("same week"))
        << "a run may go on after the offer";

    // A pattern that cannot be repeated properly is refused when it is read. A period of one day
    // is no longer than the event itself, and 15 days do not divide twelve weeks evenly, unlike
    // the 12, 14, 28 and 84 used above.
    for (int const days : {0, 1, 15}) EXPECT_THROW(Of(pattern("wrong", 5, 24, days, "{}")), InvalidFormat) << days;
    // A misspelt placeholder must fail here and not reach players as text.
    EXPECT_THROW(Of(pattern("wrong", 5, 24, 7, R"({"name": "{evnt}"})")), InvalidFormat);
}

// The table in assets/README.md is a promise to everybody who adds an event, so it is laid out here as it stands,
// beside the flash events and the seasons that ship.
TEST(EventCalendarTest, ThePlanOfTwelveWeeksHolds) {
    using StringExtensions::Split;
    Json patterns = Json::Array();
    // The path is relative, so the test has to run from the folder that contains assets.
    std::string const readme = SafeFile::Read("assets/README.md").value();
    for (std::string_view const line : Split(readme, '\n')) {
        auto const cells = Split(line, " | ");
        // Headings, prose and other tables fall through here: a row of the plan has at least five
        // cells, and its second one starts with a date in 2026.
        if (cells.size() < 5 || !cells[1].starts_with("2026")) continue;
        // Drops three characters in front, the bar, the space and the opening mark, and the
        // closing mark at the end. A cell of ten characters keeps the six of "Rivals".
        std::string const kind(cells[0].substr(3, cells[0].size() - 4));
        Json starts = Json::Array();
        // "2026-01-05 08:00" becomes "2026-01-05T08:00:00Z".
        for (std::string_view const start : Split(cells[1], ", "))
            starts.Add(std::string(start.substr(0, 10)) + "T" + std::string(start.substr(11)) + ":00Z");
        Json row = kind == "step_up_offer_schedule" ? Json::Object().Set("expiration_in_hours", 24)
                                                    : Json::Object().Set("type", kind);
        // Duels also need the time at which matchmaking ends, given here relative to each start.
        if (kind == "Rivals") row.Set("rival_event_data", Json::Object().Set("matchmaking_end_time", "{start+124h}"));
        patterns.Add(Json::Object()
                         .Set("reference", kind)
                         .Set("first_start", starts)
                         .Set("hours", ParseNumber<int>(cells[2]))
                         .Set("period_days", ParseNumber<int>(cells[3]))
                         .Set("model", kind == "step_up_offer_schedule" ? kind : "dynamic_event")
                         .Set("row", row));
    }
    // Guards the parsing above: a table whose layout has changed would otherwise yield fewer
    // patterns, and a plan with no patterns has no conflicts.
    ASSERT_EQ(patterns.Size(), 17u);

    TempFolder const folder;
    SafeFile::Write(folder / "plan.json", Json::Object().Set("patterns", patterns).Write());
    // The flash events lie beside the plan in the same folder, so the calendar weighs both against
    // each other.
    std::filesystem::copy("assets/calendar/flash.json", folder.Path());
    auto shipped = Com::Tarv::RefData::ReadSourceRows("assets/refdata", "league");
    // Adds a leaderboard with seasons of 14 days to the leagues that ship, so the plan is checked
    // against that rhythm too.
    shipped["expert_event_leaderboard"].push_back(
        {"",
         Json::Parse(
             R"({"reference": "board", "init_time": "2026-01-17T18:00:00Z", "season_duration_seconds": 1209600})")});
    EXPECT_THAT(EventCalendar(folder.Path()).Conflicts(shipped), IsEmpty());
}

}
