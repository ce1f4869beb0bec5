// Daily deals: what is drawn, for how long, and that each is sold once.
#include "ShopJourney.h"
#include "core/time/QzoSystemTime.h"
#include "data/local/PlayerDataHelper.h"
#include "shop/deals/DailyDeals.h"
#include "shop/deals/DealRules.h"
#include "shop/deals/HighlightedPurchaseScheduler.h"
#include "shop/deals/PlayerHighlightedPurchaseStore.h"
#include "shop/purchases/PurchaseGrants.h"
#include "shop/records/Purchase.h"

namespace {

namespace Scheduler = Model::HighlightedPurchaseScheduler;
namespace DealStore = Model::PlayerHighlightedPurchaseStore;
using Deal = HighlightedPurchaseStore::Row;
using Model::DealRules::LimitMatches;

Deal MakeDeal(std::string reference, int weight) {
    return std::make_shared<Model::HighlightedPurchase>(Model::HighlightedPurchase{std::move(reference), "", weight});
}
// Joined without a separator, so with references of one letter a whole draw reads as one word,
// such as dCb.
std::string ListOf(Model::HighlightedPurchaseList const& deals) {
    return ListExtensions::Join(deals, "", [](Deal const& deal) { return deal->Reference; });
}
// Capitals sort before small letters in ASCII, which gives the rules a simple property to count.
bool IsCapital(Model::HighlightedPurchase const& deal) { return deal.Reference < "a"; }

class DailyDealTest : public ShopJourney {
protected:
    // The level must be reached before the set is drawn, because it decides the number of places:
    // four at level 6 and six at level 10.
    void StartAt(int level) {
        Start();
        Reach(level);
        Scheduler::Schedule();
    }
    // Sets the points first and then derives the level from them. It draws no deals, so a caller
    // has to schedule afterwards.
    static void Reach(int level) {
        PlayerItemStore::SetQuantity("xp", LevelStore::XpRequired(level));
        Quizora::User->UpdateCurrentLevel(Quizora::User->TotalXp());
    }
    // Returned by value, so a set kept in a test stays as it was when a new one is drawn.
    static Model::PlayerHighlightedPurchases Today() { return DealStore::LastRecordedCurrentlyHighlightedPurchases(); }
    static std::string SoldOut() {
        auto const today = Today();
        return ListOf(ListExtensions::Filter(today.HighlightedPurchases(),
                                             [&](Deal const& deal) { return today.IsPurchased(*deal); }));
    }
    static bool Buy(Deal const& deal) {
        return PurchaseGrants::BuyWithCurrency({.Purchase = deal->PurchaseModel(), .HighlightedPurchaseIndex = 0})
            .has_value();
    }
};

}

TEST(DealRulesTest, ARuleNarrowsTheNextDraw) {
    Model::HighlightedPurchaseList const all{MakeDeal("A", 1), MakeDeal("b", 1), MakeDeal("C", 1), MakeDeal("d", 1)};
    struct Case {
        int Min, Max, Remaining;
        std::vector<int> SoFar;
        std::string Allowed;
    };
    // SoFar holds positions in the list of all four deals, and -1 means no limit. With a minimum
    // of 2, one capital drawn and one draw left, only capitals may follow. Had b been drawn
    // instead, one draw could not bring two capitals, and nothing is allowed. The rule does not
    // remove what was drawn already, so A is offered again; that is left to other rules.
    for (auto const& [min, max, remaining, soFar, allowed] :
         {Case{2, -1, 1, {0}, "AC"},     // the last chance for the second
          Case{2, -1, 1, {1}, ""},       // too late
          Case{2, -1, 2, {0}, "AbCd"},   // there is time
          Case{0, 0, 2, {1}, "bd"},      // none may
          Case{0, 1, 2, {0}, "bd"},      // one may, and did
          Case{0, 1, 2, {0, 2}, ""},     // too many
          Case{1, 1, 1, {0, 1}, "bd"},   // exactly one
          Case{-1, -1, 1, {0}, "AbCd"}}) // anything goes
        EXPECT_EQ(ListOf(LimitMatches(min, max, IsCapital)(
                      all, ListExtensions::Map(soFar, [&](int index) { return all[static_cast<size_t>(index)]; }),
                      remaining)),
                  allowed)
            << min << " to " << max << ", " << remaining << " to draw";
}

TEST(DealRulesTest, ThePickerFollowsWeightsAndRules) {
    // With all weights at 0 the draw is not random: the last deal that the rules leave is taken,
    // so the results can be written down.
    Model::HighlightedPurchaseList const all{MakeDeal("A", 0), MakeDeal("b", 0), MakeDeal("C", 0), MakeDeal("d", 0)};
    auto const noRepeats = [](auto const& pool, auto const& soFar, int) {
        return ListExtensions::Filter(pool, [&](Deal const& deal) { return !ListExtensions::Contains(soFar, deal); });
    };
    Model::HighlightedPurchasePicker const picker({}, {noRepeats});
    EXPECT_EQ(ListOf(picker.Pick(3, all)), "dCb");
    EXPECT_EQ(ListOf(picker.Pick(0, all, {all[0]})), "");
    // The deals passed in as drawn already come first in the result and are not counted in the
    // number asked for.
    EXPECT_EQ(ListOf(picker.Pick(1, all, {all[0]})), "Ad");
    // After b and A the rule leaves nothing, but the place is still filled, by a repeat.
    EXPECT_EQ(ListOf(picker.Pick(3, {all[0], all[1]})), "bAA") << "too few";
    // The first list judges each deal on its own, before any drawing, so b and d are out from the
    // start.
    EXPECT_EQ(ListOf(Model::HighlightedPurchasePicker({IsCapital}, {noRepeats}).Pick(2, all)), "CA");

    int heavy = 0;
    for (int draw = 0; draw < 4000; ++draw)
        heavy += ListOf(picker.Pick(1, {MakeDeal("A", 1), MakeDeal("B", 3)})) == "B";
    // B has 3 of 4 parts of the weight, so 3000 of 4000 draws are expected. The standard deviation
    // is about 27, which puts the bounds of 150 more than five of them away; a chance failure is
    // very unlikely.
    EXPECT_NEAR(heavy, 3000, 150);
}

TEST_F(DailyDealTest, EachDealIsSoldOnceUntilTheNextSet) {
    StartAt(6);
    auto const first = Today();
    ASSERT_EQ(first.HighlightCount(), 4);
    EXPECT_EQ(DailyDeals::CountFree(), 1);
    EXPECT_TRUE(DailyDeals::AreNew());
    EXPECT_EQ(first.HighlightEndDate, DateTime::Utc(2027, 3, 2, 8));

    // Sorting puts the free deal first, so it can be bought whatever the player owns.
    Deal const gift = DailyDeals::Sorted(first).front();
    EXPECT_TRUE(Buy(gift));
    EXPECT_FALSE(Buy(gift)) << "a second tap";
    PlayerDataHelper::FullReload();
    EXPECT_EQ(SoldOut(), gift->Reference);

    // Now is earlier than the moment at which the set was drawn. It must neither be replaced nor
    // count as inactive, or setting the clock back would bring sold deals again.
    game->MoveClock(-1h);
    Scheduler::Schedule();
    EXPECT_EQ(SoldOut(), gift->Reference) << "a clock that was set back";
    EXPECT_TRUE(Today().IsHighlightActiveDuring(QzoSystemTime::Now()));

    // New places bring new deals, and nothing back.
    Reach(10);
    Scheduler::Schedule();
    EXPECT_EQ(Today().HighlightCount(), 6);
    EXPECT_EQ(SoldOut(), gift->Reference);
    // Marks the set as seen. Scheduling again without a change of level or day must not make it
    // new.
    DealStore::WriteStoreViewedDate();
    Scheduler::Schedule();
    EXPECT_FALSE(DailyDeals::AreNew()) << "nothing has changed";

    auto const past = Today();
    game->MoveClock(24h);
    // A day has passed by the device's clock, but no server confirms it, so the old set stays,
    // with its sold deal. Once the server time is given, the same call draws a new set.
    QzoSystemTime::RemoveServerTime();
    Scheduler::Schedule();
    EXPECT_EQ(SoldOut(), gift->Reference) << "a clock that may be wrong gives nothing";
    QzoSystemTime::SetServerTime(QzoSystemTime::Now());
    Scheduler::Schedule();
    EXPECT_EQ(SoldOut(), "");
    EXPECT_TRUE(DailyDeals::AreNew());
    for (auto const& deal : Today().HighlightedPurchases()) EXPECT_FALSE(past.Contains(*deal)) << deal->Reference;
}

TEST_F(DailyDealTest, EveryDayHasOneGiftAndNothingThatThePlayerCannotUse) {
    StartAt(10);
    // Draws are random, so a single day would show little; sixty sets in a row give a rare bad one
    // the chance to appear.
    for (int day = 0; day < 60; ++day) {
        game->MoveClock(24h);
        Scheduler::Schedule();
        EXPECT_EQ(Today().HighlightCount(), 6);
        EXPECT_GE(DailyDeals::CountFree(), 1) << "on day " << day;
        // The rules that depend on purchases are insisted on only once an expired set is on
        // record; without one, any deal passes.
        for (auto const& deal : Today().HighlightedPurchases())
            for (auto const& rule : Model::DealRules::GetHighlightedPurchasePurchaseDependantRules())
                EXPECT_TRUE(rule(*deal) || DealStore::LastRecordedExpiredHighlightedPurchases().empty());
    }
}

TEST_F(DailyDealTest, PeriodsBeginAtTheSameHoursForAll) {
    Start();
    // The hour of the change belongs to the new period: 7:59 still leads to 8:00 of the same day,
    // and 8:00 itself to that of the next.
    for (auto const& [from, next] :
         std::map<DateTime, DateTime>{{DateTime::Utc(2027, 3, 1, 7, 59), DateTime::Utc(2027, 3, 1, 8)},
                                      {DateTime::Utc(2027, 3, 1, 8), DateTime::Utc(2027, 3, 2, 8)},
                                      {DateTime::Utc(2025, 12, 30, 20), DateTime::Utc(2026, 1, 1, 8)}})
        EXPECT_EQ(Scheduler::GetNextRefreshDate(from), next) << from.ToString(TimeTools::DATETIME_FORMAT);
}

TEST_F(DailyDealTest, WithTheSwitchOffASetRunsToItsEnd) {
    Start({{"ab_test.daily_deals", "0"}});
    Reach(6);
    Scheduler::Schedule();
    EXPECT_EQ(Today().HighlightCount(), 0);

    // Written by hand, as the scheduler draws none with the switch off. It stands for a set that
    // was running when the switch was turned.
    Model::PlayerHighlightedPurchases deals{
        QzoSystemTime::Now(), Scheduler::GetNextRefreshDate(QzoSystemTime::Now()), {}};
    deals.Add(HighlightedPurchaseStore::All());
    DealStore::WriteCurrentlyHighlightedPurchases(deals);
    PlayerDataHelper::FullReload();
    Scheduler::Schedule();
    EXPECT_EQ(ListOf(Today().HighlightedPurchases()), ListOf(HighlightedPurchaseStore::All())) << "in their order";
    game->MoveClock(24h);
    Scheduler::Schedule();
    // Reloads before the last check, so the end of the set must have been stored and not just
    // hidden in memory.
    PlayerDataHelper::FullReload();
    EXPECT_EQ(Today().HighlightCount(), 0);
}
