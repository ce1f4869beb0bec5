/*
 * Follows analytics events from the call that reports them through the queue, the file of unsent
 * events and HTTP to an ingestion service that runs inside the test process, and checks what
 * arrives there. The Pipeline fixture drives an OndexController of its own with ready-made events
 * and can restart it on the same file. The Reports fixture goes through QuizoraLogger and the
 * shared OndexAnalytics instance with a loaded game behind it. Both depend on RunUntil to step the
 * sender and HTTP until a condition holds. The last two tests run the whole game through Driver.
 */
#include "backend/LocalServer.h"
#include "backend/Loopback.h"
#include "backend/analytics/IngestionService.h"
#include "client/ondex/common/proto/v1/base_event.pb.h"
#include "data/proto/v1/event_batch.pb.h"
#include "engine/Engine.h"
#include "engine/services/DataFolder.h"
#include "engine/services/Http.h"
#include "match/MatchReports.h"
#include "services/analytics/AutomationHooks.h"
#include "services/analytics/proto/EnumMapper.h"
#include "services/analytics/proto/ProtobufOptionReader.h"
#include "services/analytics/proto/SchemaRegistryManager.h"
#include "services/analytics/reports/SystemReports.h"
#include "services/analytics/runtime/OndexAnalytics.h"
#include "services/analytics/runtime/OndexController.h"
#include "services/attribution/Attribution.h"
#include "tests/data/LoadedGame.h"
#include "tools/workshop/Driver.h"

using namespace Com::Tarv::Ondex;

namespace {

// The ingestion service behind a door that can be shut.
struct Service {
    // The handlers are set before the server starts. Only the ingestion path is counted and can be
    // shut; requests to /proto pass through even while the service is away.
    Service() {
        server.Routes().set_pre_routing_handler([this](auto const& request, auto& response) {
            if (request.path != IngestionService::Path) return httplib::Server::HandlerResponse::Unhandled;
            ++requests;
            if (!away) return httplib::Server::HandlerResponse::Unhandled;
            response.status = 503;
            // This answer is given before httplib has read the request's body, so the connection
            // must not be used for another request.
            response.set_header("Connection", "close");
            return httplib::Server::HandlerResponse::Handled;
        });
        server.Routes().Post("/proto", [this](auto const& request, auto&) {
            protoBody = request.body;
            // Set after the body is stored. The server's thread writes both, and a test that has
            // seen the flag may then read the string.
            hasProtoBody = true;
        });
        ingestion.Serve(server.Routes());
        server.Start();
    }
    std::string Address() const { return server.Address(IngestionService::Path); }

    IngestionService ingestion;
    std::atomic<bool> away = false;
    std::atomic<int> requests = 0;
    std::string protoBody;
    std::atomic<bool> hasProtoBody = false;
    // Declared last so that it is destroyed first, while the members its handlers use still exist.
    Loopback server;
};

// Each round gives the pipeline a step of 1 but sleeps only a millisecond, so long waits between
// retries pass quickly. After 20000 rounds it gives up. The ASSERT leaves only this function, so
// the calling test is marked as failed but goes on. The condition is evaluated again at the end
// and has to stay true once it is reached.
template <class Pipeline, class Done> void RunUntil(Pipeline& pipeline, Done done) {
    for (int frame = 0; frame < 20000 && !done(); ++frame) {
        pipeline.Update(1);
        Http::Step();
        std::this_thread::sleep_for(1ms);
    }
    ASSERT_TRUE(done());
}

std::string AnEvent(std::string const& name = "tap") {
    GenericEvent event("ui", name);
    event.Apply({});
    return event.Serialize({});
}

struct Pipeline : testing::Test {
    Pipeline() {
        // The folder must be set before the controller is made, since the queue looks for its
        // saved events there.
        DataFolder::Set(folder.Path());
        Restart();
    }
    void Restart() {
        // The arguments of emplace are evaluated before it destroys the old value. Without this
        // reset a new EventQueue would be created on the file while the old one was still alive.
        controller.reset();
        controller.emplace(std::make_unique<EventQueue>(),
                           OndexController::Service{service.Address(), "", "application/json"});
    }
    void Queue(int count) {
        while (count-- > 0) controller->QueueLog(AnEvent());
    }
    // A batch handed to HTTP has left the queue but is not confirmed yet. Counting only the queued
    // events would let SendAll stop before the last answer.
    std::size_t Unsent() { return controller->Queue().NumLogsQueued() + controller->Queue().NumLogsInFlight(); }
    void SendAll() {
        RunUntil(*controller, [&] { return Unsent() == 0; });
    }

    TempFolder folder;
    // The name that the queue itself saves under; several tests read, replace or damage this file
    // behind its back.
    std::filesystem::path file = folder / "unsent_ondexs.bin";
    Service service;
    std::optional<OndexController> controller;
};

// What the game reports while it loads is no part of these stories.
struct SilentStart : testing::Test {
    // Being a base class, this runs before the members of Reports are built, so test mode is
    // already on when LoadedGame starts up.
    SilentStart() { QuizoraLogger::SetUnitTestMode(true); }
};

struct Reports : SilentStart {
    Reports() {
        // The game is loaded by now, and from here on reports are really sent.
        QuizoraLogger::SetUnitTestMode(false);
        // The instance is shared by all tests, so it is pointed at this test's own server. Only
        // one message type gets a schema id; a message of another type has none and can't be sent.
        analytics.Init({.JsonEndpoint = service.Address(),
                        .ProtoEndpoint = service.server.Address("/proto"),
                        .SchemaIds = {{"tarv.client.ondex.common.data.iap.IapLifecycleDeferData", 7}}});
    }
    // Returns everything received since the test began, not only what is new, so indexes count
    // from the test's first event.
    std::vector<Json> Arrived(std::size_t count) {
        RunUntil(analytics, [&] { return service.ingestion.Count() >= count; });
        return service.ingestion.Events();
    }

    LoadedGame game;
    Service service;
    OndexAnalytics& analytics = OndexAnalytics::Instance();
};
}

TEST_F(Pipeline, EventsLeaveInBatchesOfTwenty) {
    Queue(45);
    SendAll();
    // 45 events make batches of 20, 20 and 5.
    EXPECT_EQ(service.requests, 3);
    EXPECT_EQ(service.ingestion.Count(), 45);
}

TEST_F(Pipeline, AfterAKillTheUnsentArriveAndEachCountsOnce) {
    Queue(5);
    controller->Update(0.1f);
    controller->Queue().WaitUntilSaved();
    // A copy of the file from the moment when the batch is on its way but unanswered; it still
    // lists all five events.
    std::string const beforeTheAnswer = *SafeFile::Read(file);
    SendAll();
    controller.reset();
    // Putting the old copy back imitates a kill after the service took the batch and before the
    // game noted it. The controller has to be gone first, or it could write over the copy.
    SafeFile::Write(file, beforeTheAnswer);

    Restart();
    EXPECT_EQ(Unsent(), 5);
    Queue(1);
    SendAll();
    // The five go out a second time, yet the total is 5 + 1 and not 11, because the service counts
    // an event it already knows only once.
    EXPECT_EQ(service.ingestion.Count(), 6);
    controller->SaveNow();
    Restart();
    EXPECT_EQ(Unsent(), 0);
}

TEST_F(Pipeline, WhileTheServiceIsAwayTheQueueStaysBoundedAndLosesNothingItHolds) {
    service.away = true;
    Queue(1100);
    // Waits for many refused attempts, so that the bound is checked under repeated retries and not
    // just after queueing. Of the 1100 events 100 are dropped, and those in flight count towards
    // the 1000.
    RunUntil(*controller, [&] { return service.requests > 30; });
    EXPECT_EQ(Unsent(), 1000);
    service.away = false;
    SendAll();
    EXPECT_EQ(service.ingestion.Count(), 1000);
}

TEST_F(Pipeline, AHotelsPageConfirmsNoBatch) {
    int pages = 0;
    Http::SetInterference([&](HttpRequest const&) {
        if (++pages > 10) return Http::Interference{};
        // Status 200 alone must not confirm a batch. The first ten requests get this page, and the
        // events have to be kept and sent again until a genuine answer comes.
        return Http::Interference{false, HttpResponse{.Status = 200, .Body = "\n<!DOCTYPE html><p>Please log in"}};
    });
    Queue(3);
    SendAll();
    // The handler refers to the local counter, so it is removed before that goes out of scope.
    Http::SetInterference({});
    EXPECT_EQ(service.ingestion.Count(), 3);
}

TEST_F(Pipeline, ABatchThatIsRefusedForGoodMakesWay) {
    // The bad event is first in line and takes 19 good ones with it: of 23 events the first batch
    // of 20 is refused and dropped, and the remaining 3 arrive. If it were retried forever,
    // nothing would get through.
    controller->QueueLog("{}");
    Queue(22);
    SendAll();
    EXPECT_EQ(service.ingestion.Count(), 3);
}

TEST_F(Pipeline, DamageCostsOnlyTheEventsItTouches) {
    Queue(4);
    controller->SaveNow();
    std::string bytes = *SafeFile::Read(file);
    // The flipped bit spoils one event and the missing tail another, so 2 of the 4 survive. The
    // event queued after the restart makes 3, and the second restart shows that a file continued
    // after damage can be read again.
    bytes[100] ^= 1;
    bytes.resize(bytes.size() - 10);
    SafeFile::Write(file, bytes);
    Restart();
    Queue(1);
    controller->SaveNow();
    Restart();
    EXPECT_EQ(Unsent(), 3);
}

TEST_F(Pipeline, WhatAFailedWriteMissedIsSavedByTheNext) {
    // A directory in the file's place makes the write fail. The next save has to write all three
    // events, not just the one added since.
    std::filesystem::create_directory(file);
    Queue(2);
    controller->SaveNow();
    std::filesystem::remove(file);
    Queue(1);
    controller->SaveNow();
    Restart();
    EXPECT_EQ(Unsent(), 3);
}

TEST_F(Reports, AnEventKeepsItsLettersAndTheContextOfItsMoment) {
    std::int64_t const before = game.Player().ItemCount("soft_currency");
    QuizoraLogger::UIEvent("first", EventData().SetAnswerText("Марс").SetStatus("true").SetTime(3));
    // Neither event has been sent yet. The first must still show the balance from before the
    // grant, so the context is taken when an event is reported and not when it leaves.
    game.Player().UnsafeGrant("soft_currency", nullptr, 50, false);
    QuizoraLogger::UIEvent("Second");

    auto const events = Arrived(2);
    // The Cyrillic letters are written as they are, and the text "true" arrives as "_True", which
    // can't be mistaken for a boolean.
    EXPECT_EQ(events[0]["event_info"]["data"].Write(), R"({"answer_text":"Марс","status":"_True","time":3})");
    EXPECT_EQ(events[0]["user"]["state"]["soft_currency"], before);
    EXPECT_EQ(events[1]["user"]["state"]["soft_currency"], before + 50);
    EXPECT_EQ(events[0]["log_validation"]["valid_on_client"], true);
    // An event that breaks the naming rules is still sent, marked with the reason; here it is the
    // capital letter in its name.
    EXPECT_EQ(events[1]["log_validation"]["client_error_message"],
              "ValidateEventTypeOrName deemed log invalid, IsBaseValid deemed log invalid");
}

TEST_F(Reports, NoFactHidesTheEventsOwnOrCostsItsBatch) {
    Com::Tarv::Ondex::MatchAction event("the match", "report_question");
    // JSON has no form for NaN, and written as it is it would make the whole batch unreadable.
    event.AddEventData("list", Json::Array()).AddEventData("share", Json(std::nan("")));
    // The empty match id here must not replace the one the event was created with.
    QuizoraLogger::Send(event, EventData().SetMatchId(std::nullopt));

    Json const facts = Arrived(1).at(0)["event_info"]["data"];
    EXPECT_EQ(facts["match_id"], Json("the match"));
    EXPECT_THAT(facts.Write(),
                testing::Not(testing::AnyOf(testing::HasSubstr("list"), testing::HasSubstr("\"match_id\":null"))));
}

TEST_F(Reports, AnExchangeIsNamedAfterWhatItBringsAndKnowsItsMatch) {
    std::string const match = QuizoraLogger::NewMatchId();
    // The sign becomes the type and the quantity stays positive: -25 is a debit of 25. The output
    // item is appended to the name and does not appear among the data, and the empty match id is
    // filled with the current match.
    QuizoraLogger::Transaction(
        "hard_currency", -25, 100,
        TransactionData("convert_to_", "shop", EventData().SetOutputItem("giftbox").SetMatchId(std::nullopt)));
    // Without an output item the name ends with the kind of thing that was gained, so
    // powerup_crowd gives "lifeline".
    QuizoraLogger::Transaction("powerup_crowd", 1, 0, TransactionData("convert_to_"));

    auto const events = Arrived(2);
    EXPECT_EQ(
        events[0]["event_info"].Write(),
        R"({"type":"currency_transaction","name":"convert_to_giftbox","data":{"type":"debit","quantity":25,"currency":"hard_currency","source":"shop","match_id":")" +
            match + "\"}}");
    EXPECT_EQ(events[1]["event_info"]["name"], "convert_to_lifeline");
}

TEST_F(Reports, OnlyChangesOfTestGroupsAreReported) {
    auto const in = [](char const* test, char const* group) {
        return Com::Tarv::Trebbit::ABAssignment{test, {}, {}, group};
    };
    // The first list is the present one, the second the former. A move from group a to b is
    // reported as an exit and a join, while "same" causes no event.
    QuizoraLogger::AbTestChanges({in("same", "a"), in("moved", "b"), in("new", "a")},
                                 {in("same", "a"), in("moved", "a"), in("gone", "a")});
    std::string story;
    for (Json const& event : Arrived(4))
        story += event["event_info"]["name"].AsText().substr(0, 4) + " " +
                 event["event_info"]["data"]["experiment_name"].AsText() + "; ";
    EXPECT_EQ(story, "exit moved; join moved; join new; exit gone; ");
}

TEST_F(Reports, BothFormsOfAnEventShareItsIdAndAnUnknownMessageStaysAtHome) {
    Complaints::Expect("Trying to send an invalid event type");
    // This message type has no schema id, which raises the complaint, and it has no JSON form
    // either, so nothing of it may arrive.
    analytics.Send(*EnumMapper::MapJsonIapStatusToProto("t0", "fulfill", ""), std::nullopt);
    analytics.Send(*EnumMapper::MapJsonIapStatusToProto("t1", "defer", ""), GenericEvent("iap_lifecycle", "defer"));
    auto const events = Arrived(1);
    // The two forms travel in separate requests, so the arrival of the JSON one says nothing about
    // the other.
    RunUntil(analytics, [&] { return service.hasProtoBody.load(); });

    tarv::data::ingestion::EventBatch batch;
    ASSERT_TRUE(batch.ParseFromString(service.protoBody));
    ASSERT_EQ(batch.events_size(), 1);
    auto const envelope = SchemaRegistryManager::UnpackAnyTarv<tarv::client::ondex::common::BaseEvent>(batch.events(0));
    EXPECT_EQ(events[0]["event_id"], envelope.event_id());
    EXPECT_EQ(envelope.event_info().type() + "/" + envelope.event_info().name(), "iap_lifecycle/defer");
    EXPECT_EQ(envelope.event_info().data().schema_id(), "7");
    EXPECT_TRUE(envelope.user().has_id() && envelope.has_server_received_time());
}

TEST_F(Reports, AReportedQuestionKeepsItsMatchAndNamesItsSubjectAsACategoryDoes) {
    std::string const match = QuizoraLogger::NewMatchId();
    Model::Question question;
    question.SubjectString = "Arts & Literature";
    QuizoraLogger::ReportQuestion(0, question, 15, "pvp", "dismiss", std::nullopt);

    Json const data = Arrived(1)[0]["event_info"]["data"];
    EXPECT_EQ(data["match_id"], match);
    EXPECT_EQ(data["subject"], "ArtsAndLiterature");
    EXPECT_EQ(data["tier"], 1);
}

TEST_F(Reports, ACheckKeepsTheQueuedEventsThatItAskedFor) {
    QuizoraLogger::RegisterFilters({{"goals", {"ui"}}});
    // A name that already has a filter can't be given different types. The attempt throws and
    // leaves the first filter in force.
    EXPECT_THROW(QuizoraLogger::RegisterFilters({{"goals", {"debug"}}}), InvalidArgument);
    analytics.OnQueued.AddForGood(QuizoraLogger::StoreOndexEventsForTesting);
    // The first three events fill the queue. "profile" has the wrong name and "debug" the wrong
    // type, so only the one with tier 1 is kept; tier 2 is never queued and so never heard of.
    analytics.SetMaxEventQueueSize(3);
    QuizoraLogger::UIEvent("profile");
    QuizoraLogger::Send("debug", "goals");
    QuizoraLogger::UIEvent("goals", EventData().SetTier(1));
    QuizoraLogger::UIEvent("goals", EventData().SetTier(2)); // finds the queue full

    ASSERT_EQ(QuizoraLogger::SentOndexObjs().size(), 1);
    EXPECT_EQ(QuizoraLogger::SentOndexObjs()[0].GetEventData("tier"), 1);
}

TEST(ProtobufFields, OnlyAValueOfItsOwnKindChangesAField) {
    using namespace ProtobufOptionReader;
    tarv::client::ondex::common::UserState state;
    SetFieldValue(state, "level", 7);
    // 2 to the power of 40 doesn't fit into 32 bits, and protobuf's JSON writes 64-bit numbers as
    // strings, hence the quotes in the result.
    SetFieldValue(state, "xp", std::int64_t{1} << 40);
    SetFieldValue(state, "session_id", std::string("s1"));
    // From here each call must leave the message unchanged: an empty value, an unknown field, text
    // for a number and a number for a nested message.
    SetFieldValue(state, "level", {});
    SetFieldValue(state, "no_such_field", 1);
    SetFieldValue(state, "lives", std::string("three"));
    SetFieldValue(state, "context", 1);
    EXPECT_EQ(GetEventAsJson(state), R"({"sessionId":"s1","level":{"value":7},"xp":{"value":"1099511627776"}})");
    // The byte announces that another will follow, and none does, so the input can't be parsed.
    EXPECT_THROW(SchemaRegistryManager::GetObjectFromByteArray<decltype(state)>("\xff"), InvalidFormat);
}

TEST_F(Reports, AttributionCountsTheFirstDaysSpendingAndForgetsWhoSignedOut) {
    namespace Install = Com::Tarv::InstallAttribution;
    Install::Attribution::Initialize("", Install::AttributionEnvironment::Sandbox, {{true, "u1", "Ada"}});
    EXPECT_EQ(Install::Attribution::ConversionValue(), 1);
    // The two sums are paid at 24 hours 59 minutes and at 25 hours, so the edge of the counted
    // time lies between them.
    game.Pass(24h + 59min);
    Install::Attribution::TrackUsdRevenue(10);
    game.Pass(1min);
    Install::Attribution::TrackUsdRevenue(20);
    EXPECT_EQ(Install::Attribution::ConversionValue(), 4);

    Install::Attribution::TrackEvent("before");
    Install::Attribution::UpdateUserContext({});
    Install::Attribution::TrackEvent("after");
    // Each tracked event keeps the user context of its own moment, so signing out afterwards
    // doesn't change the first. The revenue calls above add nothing to this list.
    EXPECT_EQ(AttributionSdk::Instance().Tracked[0].Session.at("user_name"), "Ada");
    EXPECT_TRUE(AttributionSdk::Instance().Tracked[1].Session.empty());
}

TEST(ReportsOfARealGame, WhatAKillLeftUnsentArrivesAtTheNextStart) {
    Driver game;
    game.Fault(IngestionService::Path, "503", 1000);
    game.Tap("guest");
    game.PlayOnUntil([](Sight const& sight) { return sight.Scene == "Lobby"; }, "the lobby");
    game.Wait(20);
    // A kill gives the game no chance to save, so the events of the first run must be in the file
    // before it.
    OndexAnalytics::Instance().SaveNow();
    game.Kill();
    game.ClearFaults();

    auto const& ingestion = game.Services().Get<IngestionService>();
    // Each run reports one "open", so two of them mean that both the saved events and those of the
    // new run are getting through. The install must still be counted only once.
    game.WaitUntil([&] { return ingestion.Events("application", "open").size() == 2; }, "the events of both runs", 300);
    EXPECT_EQ(ingestion.Events("application", "install").size(), 1);
    EXPECT_EQ(ingestion.Events("guest", "guest_login_success").size(), 1);
    EXPECT_EQ(ingestion.Events("match", "end").size(), 1);
    std::set<std::string> heard;
    for (Json const& event : ingestion.Events())
        heard.insert(event["event_info"]["type"].AsText() + "/" + event["event_info"]["name"].AsText());
    for (char const* report :
         {"application/splash_pre_login_start", "application/splash_post_login_end", "application/update_user_id",
          "application/ref_data_download_end", "application/loading_screen_end", "application/matchmaking_end",
          "match/start", "match/action", "ftue/ftue_question_lifelines_modal_appear",
          "achievement/achievement_progress", "currency_transaction/match_end_reward",
          "item_transaction/match_end_reward", "ui/lobby_enter"})
        EXPECT_TRUE(heard.contains(report)) << report;
    for (Json const& event : ingestion.Events())
        EXPECT_EQ(event["log_validation"]["valid_on_client"], true) << event["event_info"].Write();
}

TEST(ReportsOfARealGame, WhatTheSystemDoesToTheWindowIsReportedInItsOrder) {
    Driver game;
    // Waits until the game has loaded, so that events from its start don't get into the story.
    game.WaitFor("guest");
    // The keys are event names and the values the types kept for each. "application" is a name in
    // the first entry and a type in the second.
    QuizoraLogger::RegisterFilters({{"application", {"focused", "unfocused", "paused", "unpaused"}},
                                    {"open", {"application"}},
                                    {"low_memory", {"client_metric"}}});
    OndexAnalytics::Instance().OnQueued.AddForGood(QuizoraLogger::StoreOndexEventsForTesting);
    Engine::Focused().Raise(false);
    game.SetPaused(true);
    game.SetPaused(false);
    Engine::Focused().Raise(true);
    Engine::LowMemory().Raise();

    std::string story;
    for (BaseEvent const& event : QuizoraLogger::SentOndexObjs()) story += event.Type() + "/" + event.Name() + " ";
    // Entries read type/name. Returning from the pause gives two events, "unpaused" and then a
    // fresh "open", and both come before the focus is reported.
    EXPECT_EQ(story, "unfocused/application paused/application unpaused/application application/open "
                     "focused/application client_metric/low_memory ");
}
