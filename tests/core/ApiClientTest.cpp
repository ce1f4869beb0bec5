/*
 * Sends requests through the client to a loopback server that records them and gives whatever
 * status the test has set. Time is simulated: Wait advances it in small frames, so retries and
 * queues that take seconds are over quickly. Hooks, the request queue and the build settings are
 * shared by the whole process, so tests that change them put them back. The last tests check how
 * data is placed in a request and where keys are read from.
 */
#include "core/web/ApiClient.h"
#include "backend/Loopback.h"
#include "core/web/BuildSettings.h"
#include "core/web/RequestQueue.h"
#include "core/web/ServiceConfig.h"
#include "engine/frame/Time.h"
#include "engine/services/MainThread.h"
#include "engine/services/SafeFile.h"
#include "support/Support.h"

#include <mutex>

using namespace Com::Tarv::ApiClient;
using testing::ElementsAre;

namespace {

// Makes Request callable from the tests.
struct Client : ApiClient {
    Client()
        : ApiClient(std::make_unique<ServiceConfig>("/shop/")) {}
    using ApiClient::Request;
};

class ApiClientTest : public testing::Test {
protected:
    ApiClientTest() {
        // Answers before any route is looked up, so each path works. It runs on the server's
        // threads, hence the lock around the list.
        server.Routes().set_pre_routing_handler([this](auto& request, auto& response) {
            std::scoped_lock const lock(mutex);
            seen.push_back(request);
            response.status = status;
            response.set_header("Tarv-Device-Mutex", mutexHeader);
            response.set_content("answer", "text/plain");
            return httplib::Server::HandlerResponse::Handled;
        });
        server.Start();
        ServiceConfig::Connect({server.Address(), [] { return std::string("secret"); }});
    }
    // The hook may refer to variables of a finished test, so it is cleared.
    ~ApiClientTest() { ServiceNotices::OnDeviceMutexViolation = {}; }

    // Frames of a tenth of a second, until `done` or for so many seconds.
    static double Wait(bool const& done, double seconds = 60) {
        // Returns simulated seconds. The flag is taken by reference, so a callback run in a frame
        // ends the loop; the limit ends it if no answer comes.
        double passed = 0;
        for (; !done && passed < seconds; passed += 0.1) {
            Time::Advance(0.1);
            MainThread::RunPosted();
            Http::WaitForAnswers();
            Http::Step();
        }
        return passed;
    }

    // The status that the caller hears.
    long Ask(RetrySettings retries = {}) {
        // Stays -1 if no answer arrives in time, which no expected status equals.
        long heard = -1;
        bool done = false;
        client.Request(
            {.Address = "/offers"}, [&](HttpResponse const& response) { heard = response.Status, done = true; },
            std::move(retries));
        waited = Wait(done);
        return heard;
    }
    // A request without the header gives an empty text, so its place in the list is kept.
    std::vector<std::string> Headers(char const* name) {
        std::vector<std::string> values;
        for (auto const& request : seen) values.push_back(request.get_header_value(name));
        return values;
    }

    std::mutex mutex;
    std::vector<httplib::Request> seen;
    int status = 200;
    std::string mutexHeader = "none";
    double waited = 0;
    // Declared after the fields its handler uses, so it is gone before they are.
    Loopback server;
    Client client;
};

TEST_F(ApiClientTest, ARequestFindsItsServiceAndSaysWhoAsks) {
    EXPECT_EQ(Ask(), 200);
    ASSERT_EQ(seen.size(), 1u);
    // The slash that ends the service's path and the one that starts the address become one.
    EXPECT_EQ(seen[0].path, "/shop/offers");
    EXPECT_EQ(seen[0].get_header_value("Authorization"), "Bearer secret");
    EXPECT_EQ(seen[0].get_header_value("X-Tarv-Request-Id").size(), 36u);
    EXPECT_FALSE(seen[0].has_header("X-Tarv-Retry-Attempt"));

    bool done = false;
    // Header values are reduced to plain characters: the accent goes, and the backslash, the tick
    // and the space left at the end are dropped.
    client.Request({.Address = "/offers", .Headers = {{"Name", "Z\u00fcr\\ich \u2713"}}}, [&](auto&) { done = true; });
    Wait(done);
    EXPECT_EQ(seen[1].get_header_value("Name"), "Zurich");
}

TEST_F(ApiClientTest, TriesAgainAsOftenAsItIsWorthwhile) {
    int failures = 0, attempts = 0;
    FailedRequest::OnFailed = [&](FailedRequest const& failed) { ++failures, attempts = failed.RetryAttempt; };
    status = 503;
    EXPECT_EQ(Ask({.MaxRetries = 2}), 503);
    // Two retries make three requests. The first carries no attempt number, and they share one id,
    // so they can be recognised as the same request.
    EXPECT_THAT(Headers("X-Tarv-Retry-Attempt"), ElementsAre("", "1", "2"));
    EXPECT_THAT(Headers("X-Tarv-Request-Id"), testing::Each(Headers("X-Tarv-Request-Id").front()));
    EXPECT_GE(waited, 2);
    // The failure is reported once, after the last attempt, not for each try.
    EXPECT_EQ(failures, 1);
    EXPECT_EQ(attempts, 2);

    seen.clear();
    // A status listed here is final at once.
    EXPECT_EQ(Ask({.MaxRetries = 2, .NoRetryErrorCodes = {503}}), 503);
    EXPECT_EQ(seen.size(), 1u);
    seen.clear();
    // Five retries are allowed, but the limit on waiting permits only one.
    EXPECT_EQ(Ask({.MaxRetries = 5, .MaxBackoffMilliseconds = 2000}), 503);
    EXPECT_EQ(seen.size(), 2u);
    FailedRequest::OnFailed = {};
}

TEST_F(ApiClientTest, WaitsWhileTheSignInIsRepaired) {
    auto& queue = RequestQueue::Instance();
    queue.StartBlockingRequestQueue(5);
    std::vector<int> order;
    bool signedIn = false, done = false;
    client.Request({.Address = "/1"}, [&](auto&) { order.push_back(1); });
    // Done is set only if the first request was answered before the second.
    client.Request({.Address = "/2"}, [&](auto&) { order.push_back(2), done = order.size() == 2; });
    client.Request(
        {.Address = "/login"}, [&](auto&) { signedIn = true; }, {}, true);
    // Four seconds are fewer than the five of the block, so the waiting requests cannot have been
    // let go by its end. The last argument of the sign-in lets it pass.
    Wait(signedIn, 4);
    EXPECT_TRUE(signedIn);
    EXPECT_TRUE(order.empty());
    queue.ReleaseRequestQueue();
    Wait(done, 4);
    EXPECT_EQ(order.size(), 2u);

    // This time nobody releases the queue, and the block ends by itself after five seconds. The
    // 4.9 leaves room for one frame.
    queue.StartBlockingRequestQueue(5);
    EXPECT_EQ(Ask(), 200);
    EXPECT_GE(waited, 4.9);
}

TEST_F(ApiClientTest, HearsThatAnotherDeviceTookOver) {
    int violations = 0;
    ServiceNotices::OnDeviceMutexViolation = [&] { ++violations; };
    Ask();
    mutexHeader = "VIOLATION";
    Ask();
    EXPECT_EQ(violations, 1);
}

TEST(RequestWithDataTest, PutsDataWhereTheMethodWantsIt) {
    // A query leaves out the null field and joins the list with a comma, while a body keeps both
    // as they are.
    Json const data = Json::Object().Set("fields", Json::Array().Add("a").Add("b c")).Set("none", Json()).Set("n", 5);
    EXPECT_EQ(RequestWithData("GET", "/x", data).Address, "/x?fields=a%2Cb+c&n=5");
    EXPECT_EQ(RequestWithData("DELETE", "/x").Address, "/x");
    EXPECT_EQ(RequestWithData("POST", "/x").Body, "{}");
    EXPECT_EQ(RequestWithData("PUT", "/x", data).Body, R"({"fields":["a","b c"],"none":null,"n":5})");
}

TEST(BuildSettingsTest, KeysComeFromOutsideTheSources) {
    using namespace Com::Tarv::BuildScripts;
    TempFolder folder;
    auto const host = BuildSettings::GetActiveEnvironment().host;
    EXPECT_EQ(BuildSettings::GetActiveEnvironment().ondexApiKey, "");
    SafeFile::Write(folder / "keys.json", R"({"ondexApiKey": "k"})");
    setenv("QUIZORA_KEYS", (folder / "keys.json").c_str(), 1);
    BuildSettings::Reload();
    EXPECT_EQ(BuildSettings::GetActiveEnvironment().ondexApiKey, "k");
    // A file that holds only a key leaves the other settings alone.
    EXPECT_EQ(BuildSettings::GetActiveEnvironment().host, host);
    // Reloads without the file, so that the key does not stay for later tests.
    unsetenv("QUIZORA_KEYS");
    BuildSettings::Reload();
}

}
