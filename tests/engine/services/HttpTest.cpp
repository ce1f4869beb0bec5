/*
 * Sends requests through Http to a Loopback server in the same process and checks what comes back.
 * Http::Send only starts a request; the tests then call Http::Step over and over until the call is
 * no longer running, and the callback gets the one answer. The routes either mirror the request or
 * misbehave in one particular way. A request without a usable answer still calls back, with
 * NetworkFailed set and a text in Error.
 */
#include "engine/services/Http.h"

#include "backend/Loopback.h"
#include "support/Support.h"

#include <fstream>

namespace {

using httplib::Request;
using httplib::Response;

// Gives each test its own server and folder. The routes are registered before the server starts,
// and isReleased holds every request to /slow until a test or the destructor lets go.
struct HttpTest : testing::Test {
    Loopback server;
    TempFolder folder;
    std::atomic<bool> isReleased = false;

    HttpTest() {
        // Sends the request back: the body as body, the rest in X- headers, so that a test can see
        // from the client's side what arrived.
        auto mirror = [](Request const& request, Response& answer) {
            answer.set_header("X-Method", request.method);
            answer.set_header("X-Got-Type", request.get_header_value("Content-Type"));
            // Some HTTP clients add an Expect header of their own to large bodies, and this makes
            // it visible.
            answer.set_header("X-Got-Expect", request.has_header("Expect") ? "yes" : "no");
            answer.set_header("X-Got-Secret", request.get_header_value("X-Secret"));
            answer.set_content(request.body, "text/plain");
        };
        auto& routes = server.Routes();
        routes.Get("/mirror", mirror).Post("/mirror", mirror).Put("/mirror", mirror).Delete("/mirror", mirror);
        routes.Get("/missing", [](Request const&, Response& answer) {
            answer.status = 404;
            answer.set_content("no such card", "text/plain");
        });
        routes.Get("/slow", [this](Request const&, Response&) {
            while (!isReleased) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        });
        routes.Get("/large", [](Request const&, Response& answer) {
            answer.set_content(std::string(3'000'000, 'x'), "application/octet-stream");
        });
        routes.Get("/broken", [](Request const&, Response& answer) {
            // Promises 1000 bytes, delivers 9 and then gives up, so the client sees an answer that
            // breaks off.
            answer.set_content_provider(1000, "text/plain", [](std::size_t, std::size_t, httplib::DataSink& sink) {
                sink.write("only this", 9);
                return false;
            });
        });
        routes.Get("/moved", [](Request const&, Response& answer) { answer.set_redirect("/mirror"); });
        routes.Get("/to-file", [](Request const&, Response& answer) { answer.set_redirect("file:///etc/hostname"); });
        server.Start();
    }
    // Runs before the members are destroyed, the server among them; a handler still waiting in
    // /slow would otherwise never return.
    ~HttpTest() override { isReleased = true; }

    // Sends one request and steps until it has ended. It also holds every test to two rules: the
    // callback does not run inside Send, and it runs exactly once.
    HttpResponse Fetch(HttpRequest request) {
        std::vector<HttpResponse> answers;
        auto const call =
            Http::Send(std::move(request), [&](HttpResponse const& answer) { answers.push_back(answer); });
        EXPECT_TRUE(answers.empty()) << "answered inside the call";
        StepWhile([&] { return call.IsRunning(); });
        EXPECT_EQ(answers.size(), 1u);
        // at() throws if no answer came, so the test fails instead of reading past the end.
        return answers.at(0);
    }

    // Steps about once a millisecond while the condition holds. After 20 seconds it simply
    // returns, so a stuck request does not hang the run and the caller's next checks have to
    // notice.
    static void StepWhile(std::function<bool()> const& isWaiting) {
        auto const end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (isWaiting() && std::chrono::steady_clock::now() < end) {
            Http::Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
};

TEST_F(HttpTest, EveryMethodCarriesWhatItWasGiven) {
    // The length of 13 counts the NUL in the middle, at which the literal would otherwise end. The
    // body must survive as bytes, not as a C string.
    std::string const body("{\"coins\":\0 5}", 13);
    std::string const large(200'000, 'b');
    // An empty optional means no body at all. POST and PUT are tried with and without one, and
    // DELETE may carry one too.
    std::pair<std::string, std::optional<std::string>> const cases[]{
        {"GET", {}},   {"POST", body}, {"POST", large}, {"POST", {}},
        {"PUT", body}, {"PUT", {}},    {"DELETE", {}},  {"DELETE", body},
    };
    for (auto const& [method, sent] : cases) {
        auto const answer = Fetch({.Method = method,
                                   .Address = server.Address("/mirror"),
                                   .Headers = {{"X-Secret", "a: b"}, {"Content-Type", "application/json"}},
                                   .Body = sent});
        EXPECT_EQ(answer.Status, 200) << method << answer.Error;
        // Find ignores case, so the names are asked for in different spellings on purpose.
        EXPECT_EQ(*answer.Headers.Find("x-method"), method);
        EXPECT_EQ(*answer.Headers.Find("X-GOT-SECRET"), "a: b");
        EXPECT_EQ(*answer.Headers.Find("x-got-type"), "application/json");
        EXPECT_EQ(*answer.Headers.Find("x-got-expect"), "no");
        // An empty answer is still an answer: the body has to be an empty string, as nullopt would
        // not compare equal.
        EXPECT_EQ(answer.Body, sent.value_or(""));
        // Only the bytes of the body count here, not those of the headers.
        EXPECT_EQ(answer.BytesUp, sent.value_or("").size());
        EXPECT_EQ(answer.BytesDown, sent.value_or("").size());
        EXPECT_EQ(answer.Error, "");
    }
    auto const names = Fetch({.Address = server.Address("/mirror")}).Headers;
    // Going through the headers gives the names as the server spelled them.
    EXPECT_TRUE(std::ranges::any_of(names, [](auto const& line) { return line.Name == "X-Method"; }));
}

TEST_F(HttpTest, AnErrorStatusIsAnAnswerAndSilenceIsNone) {
    auto const missing = Fetch({.Address = server.Address("/missing")});
    EXPECT_TRUE(missing.HasErrorStatus() && !missing.NetworkFailed());
    EXPECT_EQ(missing.Error, "404 Not Found");
    EXPECT_EQ(missing.Body, "no such card");

    // Each of these ends without a complete answer: no connection, a timeout after 50 ms, a body
    // that breaks off, a redirect away from HTTP, addresses that are not HTTP, and a header value
    // whose line break would start a second header.
    HttpRequest const silent[]{
        {.Address = "http://127.0.0.1:1/"},
        {.Address = server.Address("/slow"), .TimeoutSeconds = 0.05},
        {.Address = server.Address("/broken")},
        {.Address = server.Address("/to-file")},
        {.Address = "file:///etc/hostname"},
        {.Address = "no address"},
        {.Address = server.Address("/mirror"), .Headers = {{"X-Name", "x\r\nAuthorization: stolen"}}},
    };
    for (auto const& request : silent) {
        auto const answer = Fetch(request);
        // Nothing of a partial answer is passed on; the 9 bytes and headers that /broken did send
        // are dropped.
        EXPECT_TRUE(answer.NetworkFailed() && !answer.Body && answer.Headers.Empty()) << request.Address;
        EXPECT_NE(answer.Error, "") << request.Address;
    }
}

TEST_F(HttpTest, ARedirectEndsWithTheLastAnswer) {
    auto const answer = Fetch({.Address = server.Address("/moved")});
    EXPECT_EQ(answer.Status, 200);
    // The Location header belonged to the redirect, so the headers of earlier answers must not be
    // mixed into those of the last.
    EXPECT_EQ(answer.Headers.Find("Location"), nullptr);
}

TEST_F(HttpTest, ADownloadIsCompleteOrNotThere) {
    auto const file = folder / "bundle";
    for (auto* path : {"/missing", "/broken"}) {
        Fetch({.Address = server.Address(path), .File = file});
        // Neither the text of the 404 nor the first bytes of a broken download may stay behind,
        // under this or any other name.
        EXPECT_TRUE(std::filesystem::is_empty(folder.Path())) << path;
    }
    // An earlier request may still be after the same file.
    bool earlierSucceeded = false;
    // Keeps the handle, as Fetch below waits only for its own request and this one may end later.
    auto const earlier = Http::Send({.Address = server.Address("/large"), .File = file},
                                    [&](HttpResponse const& answer) { earlierSucceeded = answer.Succeeded(); });
    auto const answer = Fetch({.Address = server.Address("/large"), .File = file});
    // With File set the content goes to the file alone and Body stays empty.
    EXPECT_TRUE(answer.Succeeded() && !answer.Body);
    StepWhile([&] { return earlier.IsRunning(); });
    EXPECT_TRUE(earlierSucceeded);
    // Two downloads written into each other would not add up to exactly one complete file.
    EXPECT_EQ(std::filesystem::file_size(file), 3'000'000u);
    // A folder that does not exist is not created; the request fails as if the network had.
    EXPECT_TRUE(Fetch({.Address = server.Address("/large"), .File = folder / "none/file"}).NetworkFailed());
}

// Lets one callback do everything awkward at once: cancel another request, send a new one and
// throw. The order is certain because both requests to /slow are held until isReleased is set,
// after "quick" and "refused" have been heard.
TEST_F(HttpTest, SeveralAtOnceAndOneThatNobodyWantsAnyMore) {
    Complaints::Expect("a caller's own fault");
    std::vector<std::string> heard;
    // The name is copied into each listener, while all share the one list.
    auto listen = [&](std::string name) { return [&heard, name](HttpResponse const&) { heard.push_back(name); }; };
    auto const slow = Http::Send({.Address = server.Address("/slow")}, listen("slow"));
    auto unwanted = Http::Send({.Address = server.Address("/slow")}, listen("unwanted"));
    auto next = Http::Send({.Address = server.Address("/mirror")}, [&](HttpResponse const&) {
        heard.push_back("quick");
        unwanted.Cancel();
        // The handle is dropped at once and the listener is still called, so letting go of a
        // handle does not cancel the request.
        Http::Send({.Address = "nowhere:"}, listen("refused"));
        throw std::runtime_error("a caller's own fault");
    });
    StepWhile([&] { return heard.size() < 2; });
    isReleased = true;
    StepWhile([&] { return slow.IsRunning(); });
    EXPECT_THAT(heard, testing::ElementsAre("quick", "refused", "slow"));
    // A request counts as ended even if its callback threw, and a cancelled one ends without any
    // callback.
    EXPECT_FALSE(unwanted.IsRunning() || next.IsRunning());
}

}
