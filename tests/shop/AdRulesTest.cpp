// Ads from a network that misbehaves, their limits, and when they come unasked.
#include "app/Quizora.h"
#include "data/local/PagedCollections.h"
#include "data/local/PlayerDataHelper.h"
#include "engine/services/MainThread.h"
#include "player/User.h"
#include "services/ads/library/GdprHandler.h"
#include "services/ads/network/AdNetwork.h"
#include "shop/ads/AdTracker.h"
#include "shop/ads/InterstitialAdOnRewardedAdDeclines.h"
#include "shop/ads/QzoAdsService.h"
#include "shop/vip/VIPHelper.h"
#include "tools/workshop/Complaints.h"
#include "tools/workshop/Driver.h"

#include <gtest/gtest.h>
#include <thread>

namespace {

using namespace std::chrono_literals;
using namespace Com::Tarv::Spotrel;

// Answers loads on a thread of its own; what a show does is up to the test.
struct ScriptedNetwork : AdNetwork {
    std::string Version() const override { return "1"; }
    void Initialize(StartOptions const&) override {
        MainThread::Post([this] { Initialized.Raise(Configuration()); });
    }
    void Load(AdType format, std::string const& unit) override {
        // The event is raised off the main thread, as its handlers must be able to bear. The join
        // keeps Load from returning before they are done, which also lets the lambda capture its
        // arguments by reference.
        std::thread([&] { fills ? Of(format).Loaded.Raise(unit, {}) : Of(format).LoadFailed.Raise(unit, {}); }).join();
        // Posted, so the set is touched on the main thread and IsReady turns true some time after
        // Loaded was raised. The unit is copied because the task runs after this call has ended.
        if (fills) MainThread::Post([this, unit] { ready.insert(unit); });
    }
    bool IsReady(AdType, std::string const& unit) const override { return ready.contains(unit); }
    // Showing uses the ad up, so each show needs a new load. The unit is remembered for End, which
    // has to name it in its events.
    void Show(AdType, std::string const& unit) override { ready.erase(shown = unit); }

    AdsSdkConfiguration Configuration() const override { return {consentState}; }
    bool HasUserConsent() const override { return consented; }
    void ShowConsentDialog() override { ++consentDialogs; }

    // The reward comes before the closing, both from a foreign thread; without a reward the caller
    // hears of the closing alone.
    void End(bool rewarded) {
        std::thread([&] {
            if (rewarded) Of(AdType::Rewarded).ReceivedReward.Raise(shown, {});
            Of(AdType::Rewarded).Hidden.Raise(shown, {});
        }).join();
    }

    bool fills = true;
    ConsentDialogState consentState = ConsentDialogState::DoesNotApply;
    bool consented = false;
    int consentDialogs = 0;
    std::set<std::string> ready;
    std::string shown;
};

class AdRulesTest : public testing::Test {
protected:
    // The factory has to be replaced before the driver starts the game, or the game would begin
    // with another network.
    AdRulesTest() {
        AdNetwork::Replace([] { return std::make_unique<ScriptedNetwork>(); });
        game.emplace(DriverOptions{.Player = "first-day"});
    }
    ~AdRulesTest() override { AdNetwork::Replace({}); }

    // The cast is unchecked and holds only while the factory from the constructor is in place.
    static ScriptedNetwork& Network() { return static_cast<ScriptedNetwork&>(AdNetwork::Current()); }
    static auto& Rewarded() { return QzoAdsService::Instance().RewardedAd(); }
    static auto& Interstitial() { return QzoAdsService::Instance().InterstitialAd(); }
    static void GrowUp() { Quizora::User->UnsafeGrant("xp", nullptr, LevelStore::XpRequired(4), true); }

    // What the caller hears: "+" for a watched ad, "-" for any other end.
    std::string Watch(std::function<void()> const& whatHappens, AdPlacementStore::Row const& placement) {
        Rewarded().LoadIfNecessary(true);
        game->WaitUntil([] { return Rewarded().IsReady(); }, "an ad", 70);
        // Shared with the callback, so an answer that comes after Watch has returned still finds
        // its string. Each answer is appended, which makes a second one visible as two signs.
        auto const heard = std::make_shared<std::string>();
        Rewarded().ShowForPlacement(placement, {}, [heard](bool watched) { *heard += watched ? "+" : "-"; });
        whatHappens();
        // Gives the main thread time to handle what the network raised on its own thread.
        game->Wait(0.2);
        EXPECT_FALSE(QzoAdsService::Instance().AdInProgress());
        return *heard;
    }

    std::optional<Driver> game;
};

}

TEST_F(AdRulesTest, EveryShowIsAnsweredOnceAndOnlyAFinishedOneCounts) {
    GrowUp();
    game->Wait(3);
    // Takes away the ad that was loaded at the start, so that the next load is needed and fails.
    Network().ready.clear();
    Network().fills = false;
    Rewarded().LoadIfNecessary();
    game->Wait(3);
    EXPECT_FALSE(Rewarded().IsReady());
    Network().fills = true;
    // The test asks for no further load; the service has to try again by itself.
    game->WaitUntil([] { return Rewarded().IsReady(); }, "another try");

    // In the third case the network stays silent for 12 seconds. The caller is told that the ad
    // failed, and the reward that arrives afterwards adds no second answer. In the last one the
    // network reports the same ending twice and the caller still hears a single plus.
    std::pair<std::function<void()>, char const*> const cases[]{
        {[] { Network().End(false); }, "-"},
        {[] { Network().Of(AdType::Rewarded).DisplayFailed.Raise(Network().shown, {}); }, "-"},
        {[&] { game->Wait(12), Network().End(true); }, "-"},
        {[] { Network().End(true), Network().End(true); }, "+"},
    };
    for (auto const& [whatHappens, answer] : cases)
        EXPECT_EQ(Watch(whatHappens, AdPlacementStore::Get("gift_box_time")), answer);
    // Four ads were shown and one was finished, so both the placement and the global count stand
    // at 1.
    EXPECT_EQ(Model::AdTracker::AdsWatchedDay(*AdPlacementStore::Get("gift_box_time")), 1);
    EXPECT_EQ(Model::AdTracker::AdsWatchedDay(*Model::AdPlacement::GlobalPlacement()), 1);
}

TEST_F(AdRulesTest, AFaultWhileTheRewardIsShownTakesNothingBack) {
    GrowUp();
    Rewarded().LoadIfNecessary(true);
    game->WaitUntil([] { return Rewarded().IsReady(); }, "an ad", 70);
    auto const gems = Quizora::User->ItemCount("hard_currency");
    // The callback fails after its grant, so the test can tell whether the 2 gems were kept in
    // spite of the exception and of the restart.
    Rewarded().ShowForPlacement(AdPlacementStore::Get("gift_box_time"), {}, [](bool) {
        Quizora::User->UnsafeGrant("hard_currency", nullptr, 2, true);
        throw std::runtime_error("no such view");
    });
    Complaints::Expect("no such view");
    Network().End(true);
    game->Wait(0.2);
    game->Restart();
    game->ReachLobby();
    EXPECT_GE(Quizora::User->ItemCount("hard_currency"), gems + 2);
}

TEST_F(AdRulesTest, LimitsHoldForTheHourAndTheDayAlsoAfterAReload) {
    GrowUp();
    auto const finish = [] { Network().End(true); };
    // A copy, so the limits set here do not change the row in the store. It keeps the reference of
    // the lobby.
    auto const limited = std::make_shared<Model::AdPlacement>(*AdPlacementStore::Get("lobby"));
    limited->PeriodLengthMinutes = 60;
    limited->MaxAdsPerPeriod = 2;
    limited->DailyLimit = 5;
    std::string answers;
    // Each hour tries three ads against a limit of two. The first two hours give two each, which
    // makes four; the third gives the fifth and last of the day, and its other two tries are
    // refused. The reload in between means that the counts must come from the stored data.
    for (int hour = 0; hour < 3; ++hour) {
        for (int ad = 0; ad < 3; ++ad) answers += Watch(finish, limited);
        PlayerDataHelper::FullReload();
        game->MoveClock(61min);
    }
    EXPECT_EQ(answers, "++-++-+--");
    game->MoveClock(12h);
    EXPECT_EQ(Watch(finish, limited), "+");
    // One ad already counts for this hour, so one more succeeds and the next meets the limit of
    // two. The clock is then set back with the limit used up, and the records lie in the future.
    while (Watch(finish, limited) == "+") {
    }
    game->MoveClock(-366 * 24h);
    EXPECT_EQ(Watch(finish, limited), "+") << "the clock had run ahead";
}

TEST_F(AdRulesTest, InterstitialsFollowOnlyRepeatedDeclinesAndSpareMembers) {
    using namespace InterstitialAdOnRewardedAdDeclines;
    auto const interrupts = ShouldShowInterstitialDuringSceneTransitionInsteadOfRewardedAtGameEnd;
    auto const decline = [](int times) {
        while (times-- > 0) OnRewardedAdDeclined({});
    };
    EXPECT_FALSE(Interstitial().IsEligible());
    GrowUp();
    Interstitial().LoadIfNecessary();
    game->WaitUntil([] { return Interstitial().CanShow(); }, "an ad");

    // Accepting an ad starts the count anew: three declines on either side of it are not six. The
    // fourth in a row is what brings the interstitial.
    decline(3);
    OnRewardedAdAccepted();
    decline(3);
    EXPECT_FALSE(interrupts());
    decline(1);
    EXPECT_TRUE(interrupts());
    // While the interstitial is due, the prompt for a rewarded ad gives way to it.
    EXPECT_FALSE(ShouldShowRewardedAdPromptAtGameEnd());
    // The declines lose their effect with time; after 91 seconds they no longer call for an ad.
    game->MoveClock(91s);
    EXPECT_FALSE(interrupts());

    ASSERT_TRUE(VIPHelper::RedeemVipProduct(*VIPProductStore::Get("month")));
    decline(4);
    EXPECT_FALSE(interrupts());
}

TEST_F(AdRulesTest, AnUnreadableCountSparesTheOthers) {
    auto const lobby = AdPlacementStore::Get("lobby"), box = AdPlacementStore::Get("gift_box_time");
    Model::AdTracker::RecordAdWatched(*lobby);
    Model::AdTracker::RecordAdWatched(*box);
    // Writes straight into the dictionary that the tracker reads on a reload, so the name and
    // version here must follow the tracker's. Only the lobby's entry is spoilt, and it alone falls
    // back to 0.
    PlayerDataVariableKeyDictionary("ad_tracker_2", 2).Add("lobby", "{broken");
    Complaints::Expect("Unreadable entry for lobby");
    PlayerDataHelper::FullReload();
    EXPECT_EQ(Model::AdTracker::AdsWatchedDay(*lobby), 0);
    EXPECT_EQ(Model::AdTracker::AdsWatchedDay(*box), 1);
}

TEST_F(AdRulesTest, ConsentIsAskedForOnlyWhileItIsUnknown) {
    using enum ConsentDialogState;
    struct Case {
        ConsentDialogState state;
        bool agrees;
        int dialogs; // for two requests
        ConsentStatus status;
    };
    for (auto const& [state, agrees, dialogs, status] : {Case{DoesNotApply, false, 0, ConsentStatus::NotRequired},
                                                         {Undetermined, true, 2, ConsentStatus::Unknown},
                                                         {Applies, false, 1, ConsentStatus::NotConsented},
                                                         {Applies, true, 1, ConsentStatus::Consented}}) {
        // Clears the request of the case before; otherwise a remembered answer could keep the
        // dialog from being shown.
        GdprHandler::SetRequestedGdprConsent(false);
        Network().consentState = state;
        Network().consented = false;
        Network().consentDialogs = 0;
        GdprHandler::GetConsentIfApplicable(false, {});
        // The answer is set after the dialog was requested and before it is dismissed, as the
        // service reads it on dismissal. An undetermined state stays Unknown even if the player
        // agrees, so the second request asks again.
        Network().consented = agrees;
        Network().ConsentDialogDismissed.Raise();
        game->Wait(0.2);
        GdprHandler::GetConsentIfApplicable(false, {});
        EXPECT_EQ(Network().consentDialogs, dialogs);
        EXPECT_EQ(GdprHandler::GetCurrentGdprStatus(), status);
    }
}
