/*
 * Tests how requests are built and what becomes of them, from address and headers to cookies,
 * tokens, failures and cached pictures. The first tests only construct requests. The rest talk to
 * a small HTTP server on this machine through a fixture: Serve sets the handler, callbacks append
 * to a list, and Wait runs engine frames until enough answers have arrived. Handlers run on the
 * server's threads, whereas the callbacks are delivered as frames pass. Settings shared by the
 * whole program, such as the service configuration, are put back by the tests that change them.
 */
#include "backend/Loopback.h"
#include "core/web/ServiceConfig.h"
#include "core/web/SimpleWWW.h"
#include "core/web/TarvImageCacher.h"
#include "core/web/WebController.h"
#include "core/web/legacy/TarvWebController.h"
#include "engine/Engine.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"

#include "support/Support.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Tarv::Library::Web;

TEST(Requests, FindTheirAddress) {
    // Covers the default scheme, doubled and trailing slashes, a full address in the path that
    // overrides the host, and parameters added with "&" to an existing query. Null parameters are
    // left out, and true is written "True".
    struct {
        char const *host, *path;
        Json parameters;
        char const* url;
    } const cases[]{
        {"quiz.example", "/league/api/7", Json(), "http://quiz.example/league/api/7"},
        {"https://quiz.example/v2/", "//league/", Json(), "https://quiz.example/v2/league"},
        {"quiz.example", "https://other.example/x", Json(), "https://other.example/x"},
        {"https://quiz.example", "/inventory?create_new_token=True", Json::Object().Set("a", 1),
         "https://quiz.example/inventory?create_new_token=True&a=1"},
        {"https://quiz.example", "/q", Json::Object().Set("name", "Ada & Bob").Set("none", Json()).Set("yes", true),
         "https://quiz.example/q?name=Ada+%26+Bob&yes=True"},
    };
    for (auto const& [host, path, parameters, url] : cases)
        EXPECT_EQ(TarvRequest(host, path, TarvRequestType::GET, parameters, {}, {}).Url(), url);
    // With neither host nor path there is no address, and the constructor refuses.
    EXPECT_THROW(TarvRequest("", "", TarvRequestType::GET, Json(), {}, {}), InvalidFormat);

    EXPECT_EQ(TarvRequest("a.example", "/x", TarvRequestType::DELETE, Json::Object(), {}, {}).PostData(), "{}");
    // A missing body is still sent, as the JSON text "null".
    EXPECT_EQ(TarvRequest("a.example", "/x", TarvRequestType::POST, Json(), {}, {}).PostData(), "null");
}

TEST(Requests, SendTheTokenOnlyWhereNobodyCanReadIt) {
    HttpHeaders const headers{{"Authorization", "Bearer secret"}, {"Content-Type", "text/plain"}};
    // Builds a request for the host and tells whether the Authorization header was kept. The other
    // headers have to stay in either case, and their names are found regardless of case.
    auto const token = [&](char const* host) {
        TarvRequest const request(host, "/x", TarvRequestType::GET, Json(), headers, {});
        EXPECT_EQ(*request.Headers().Find("content-type"), "text/plain");
        EXPECT_TRUE(request.Headers().Find("User-Agent"));
        return request.Headers().Find("Authorization") != nullptr;
    };
    EXPECT_TRUE(token("https://quiz.example"));
    EXPECT_TRUE(token("http://localhost:8080"));
    // Plain HTTP is accepted for the machine itself, where the token does not leave it.
    EXPECT_TRUE(token("127.0.0.1:8080"));
    // Without a scheme the address becomes http, so the token is dropped.
    EXPECT_FALSE(token("quiz.example"));
    // The host has to match as a whole; it is not enough that it begins with "localhost".
    EXPECT_FALSE(token("http://localhost.evil.example"));
}

TEST(Requests, AreSignedWhenAKeyIsSet) {
    Signature const signature{"key", "user", DateTime::Utc(2023, 5, 1, 9, 8, 7, 6)};
    TarvRequest const request("https://quiz.example", "/x/", TarvRequestType::GET, Json::Object().Set("a", 1), {}, {},
                              0, signature);
    // The day has no leading zero, while the time is padded: 9, 8, 7 and 6 ms become 09:08:07.006.
    EXPECT_EQ(*request.Headers().Find("Date"), "1 May 2023 09:08:07.006");
    // The SHA-1 of "/x?a=1" + date + "user" + "key".
    EXPECT_EQ(*request.Headers().Find("Authorization"), "TRV user:+v63LlDn9xY5PkNHO7JgDy7RnFI=");
}

using httplib::Request;
using httplib::Response;

// Gives each test its own server and controller, and a list of the answers heard so far.
class Web : public testing::Test {
protected:
    static void SetUpTestSuite() { Engine::Start({.screen = false}); }

    Loopback server;
    TarvWebController controller{TarvWebConfig()};
    std::vector<std::string> heard;

    // Answers GET and POST on any path with one handler. The controller gets its host last,
    // because the address is read from the running server.
    void Serve(httplib::Server::Handler const& handler) {
        server.Routes().Get(".*", handler).Post(".*", handler);
        server.Start();
        controller.Config->Host = server.Address();
    }
    // Waits for a total number of answers, not for new ones, which is why callers often pass
    // heard.size() + 1. The limit of 3000 rounds turns a missing answer into a failed check
    // instead of an endless loop.
    void Wait(std::size_t answers) {
        for (int i = 0; i < 3000 && heard.size() < answers; ++i) {
            Http::WaitForAnswers();
            Engine::Frame(0.01);
        }
    }
    // Writes "nothing" for a null request, which keeps it apart from a request with an empty text.
    std::function<void(bool, TarvRequest const*)> Hear() {
        return [this](bool success, TarvRequest const* request) {
            heard.push_back((success ? "yes " : "no ") + (request ? request->Text() : "nothing"));
        };
    }
};

TEST_F(Web, KeepsTheCookieForTheHostThatSetIt) {
    Serve([](Request const& request, Response& response) {
        // Sends back the cookie it received, so each answer shows what the request carried. The
        // first one carried none.
        response.set_content(request.get_header_value("Cookie"), "text/plain");
        if (request.path == "/login") response.set_header("Set-Cookie", "id=abc; Path=/");
        if (request.path == "/broken") response.status = 500;
    });
    for (char const* path : {"/login", "/again", "/broken"}) {
        controller.Send(path, TarvRequestType::GET, Json(), Hear());
        // The next request may start only when this one is answered, or the cookie would not be
        // stored yet.
        Wait(heard.size() + 1);
    }
    std::string elsewhere = server.Address();
    elsewhere.replace(elsewhere.find("127.0.0.1"), 9, "localhost");
    controller.Send(elsewhere + "/x", TarvRequestType::GET, Json(), Hear());
    Wait(4);
    EXPECT_THAT(heard, testing::ElementsAre("yes ", "yes id=abc", "no id=abc", "yes "));
}

TEST_F(Web, ThePlayersTokenGoesToTheGamesOwnServices) {
    Serve([](Request const& request, Response& response) {
        // Written as a JSON string, so the expected texts contain quotes, and a missing header
        // shows as an empty pair.
        response.set_content(Json(request.get_header_value("Authorization")).Write(), "application/json");
    });
    ServiceConfig::Connect({server.Address(), [] { return std::string("secret"); }});
    WebController::Initialize(server.Address());
    std::string elsewhere = server.Address("/x");
    elsewhere.replace(elsewhere.find("127.0.0.1"), 9, "localhost");
    // A bare path and the full address of the configured host both get the token; the same server
    // named "localhost" does not.
    for (auto const& address : {std::string("/x"), server.Address("/x"), elsewhere}) {
        WebController::SendRequest({.endpointUrl = address,
                                    .OnComplete = [&](WebResponse const& response,
                                                      WebRequest const&) { heard.push_back(response.ResponseText); },
                                    .sendType = TarvRequestType::GET});
        Wait(heard.size() + 1);
    }
    EXPECT_THAT(heard, testing::ElementsAre("\"Bearer secret\"", "\"Bearer secret\"", "\"\""));
    // The configuration is global, and the token must not reach requests of later tests.
    ServiceConfig::Connect({});
}

TEST_F(Web, TellsOnceWhateverFails) {
    Complaints::Expect("hook: no");
    Complaints::Expect("event listener: no");
    Complaints::Expect("The listener fails, too");
    Serve([](Request const&, Response&) {});
    // The hook, the Success handler and the listener all throw. Each failure is reported, but none
    // may keep the caller from its answer or bring it a second one.
    controller.BeforeResponse().AddForGood([](TarvRequest&) { throw InvalidOperation("no"); });
    controller.Config->Success = [](TarvRequest const&) { throw InvalidOperation("no"); };
    // Nothing can be sent to an empty path, so the callback hears a failure with a null request.
    controller.Send("", TarvRequestType::GET, Json(), Hear());
    controller.Send("/x", TarvRequestType::POST, Json::Object(), [&](bool success, TarvRequest const*) {
        heard.push_back(success ? "yes" : "no");
        throw InvalidOperation("The listener fails, too");
    });
    Wait(2);
    // The function says there is no connection, so the request fails with an empty text although
    // the server is running.
    TarvWebController offline(TarvWebConfig{.Host = server.Address()}, [] { return false; });
    offline.Send("/x", TarvRequestType::GET, Json(), Hear());
    // The extra frames give a second answer the chance to turn up; the list must still hold
    // exactly three.
    for (int frame = 0; frame < 20; ++frame) Engine::Frame(0.01);
    EXPECT_THAT(heard, testing::ElementsAre("no nothing", "yes", "no "));
}

TEST_F(Web, AnswersCanBeSetForATest) {
    // The set results are used up in order, one for each request. The host ends in .invalid, a
    // domain reserved so that it never resolves, so a real request could not succeed.
    TarvWebController::NextResults = {TarvWebController::MockResult::SUCCESS, TarvWebController::MockResult::FAILURE};
    for (int request = 0; request < 2; ++request)
        controller.Send("https://nowhere.invalid/x", TarvRequestType::GET, Json(), Hear());
    // Even a set answer is not given inside Send but in the next frame, so callers meet the same
    // order as with a real one.
    EXPECT_THAT(heard, testing::IsEmpty());
    Engine::Frame(0);
    EXPECT_THAT(heard, testing::ElementsAre("yes ", "no "));
}

TEST_F(Web, ADownloadThatFailsSaysSo) {
    Serve([](Request const& request, Response& response) {
        if (request.path == "/pack")
            response.set_content("questions", "text/plain");
        else
            response.status = 404;
    });
    auto const failed = [&] { heard.push_back("failed"); };
    // Exactly one of the two callbacks is called: the first with the text, the second when the
    // server answers with an error such as 404.
    SimpleWWW::Get(
        server.Address() + "/pack", [&](std::string const& text) { heard.push_back(text); }, failed);
    Wait(1);
    SimpleWWW::Get(
        server.Address() + "/none", [&](std::string const& text) { heard.push_back(text); }, failed);
    Wait(2);
    EXPECT_THAT(heard, testing::ElementsAre("questions", "failed"));
}

TEST_F(Web, APictureIsDownloadedOnceForAllWhoWait) {
    // Atomic because the server counts on its own thread while the test reads here.
    std::atomic<int> downloads = 0;
    // 2 * 3 pixels of four bytes make 24. The height of 3 is what the callback writes down, proof
    // that the picture was really decoded.
    std::vector<std::uint8_t> const png = Texture::FromPixels(2, 3, std::vector<std::uint8_t>(24, 255))->ToPng();
    Serve([&](Request const& request, Response& response) {
        ++downloads;
        if (request.path == "/face.png")
            response.set_content(std::string(png.begin(), png.end()), "image/png");
        else
            response.status = 404;
    });
    TarvImageCacher cacher;
    auto const hear = [&](bool success, std::shared_ptr<Sprite const> const& sprite) {
        heard.push_back(success ? std::to_string(sprite->texture->Height()) : "none");
    };
    std::string const face = server.Address() + "/face.png";
    // An empty address is answered with a failure and never reaches the server.
    cacher.DownloadImage("", hear);
    cacher.DownloadImage(face, hear);
    // The first download is still under way, so this call joins it instead of starting another.
    cacher.DownloadImage(face, hear);
    Wait(3);
    // Answered from the cache within the call, as no frame runs before the check.
    cacher.DownloadImage(face, hear);
    EXPECT_THAT(heard, testing::ElementsAre("none", "3", "3", "3"));
    EXPECT_EQ(downloads, 1);

    // Failures are not remembered: each attempt asks the server again, so the count goes from 1 to
    // 2 and then 3.
    for (int attempt = 1; attempt <= 2; ++attempt) {
        cacher.DownloadImage(server.Address() + "/gone.png", hear);
        Wait(heard.size() + 1);
        EXPECT_EQ(heard.back(), "none");
        EXPECT_EQ(downloads, 1 + attempt);
    }
}
