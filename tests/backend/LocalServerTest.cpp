/*
 * Starts the complete local server in a temporary folder and asks it over HTTP, to check which
 * requests it refuses and how much it keeps.
 */
#include "backend/LocalServer.h"
#include "backend/consent/LicensorService.h"
#include "support/Support.h"

#include <gtest/gtest.h>
#include <httplib.h>

namespace {

// The order matters: the server needs the folder, and the client needs the address of the running
// server.
struct LocalServerTest : testing::Test {
    TempFolder folder;
    LocalServer server{folder.Path()};
    httplib::Client client{server.Address()};
};

TEST_F(LocalServerTest, OnlyTheGameAndItsHelpPageAreAnswered) {
    // Keeps the colon, so ":8080" can be put straight behind a host name.
    std::string const port = server.Address().substr(server.Address().rfind(':'));
    // Each refused case differs from a good request in one header. A host that merely begins with
    // the loopback address is still a foreign one.
    std::pair<httplib::Headers, int> const cases[]{
        {{}, 200},
        {{{"Host", "localhost" + port}}, 200},
        {{{"Host", "quiz.example" + port}}, 403},
        {{{"Host", "127.0.0.1.quiz.example" + port}}, 403},
        {{{"Origin", "http://quiz.example"}}, 403},
        {{{"Origin", "null"}}, 403},
        {{{"Content-Encoding", "gzip"}}, 403},
        {{{"Transfer-Encoding", "chunked"}}, 403},
    };
    for (auto const& [headers, status] : cases)
        EXPECT_EQ(client.Get("/pages/en.html", headers)->status, status)
            << (headers.empty() ? "" : headers.begin()->first + ": " + headers.begin()->second);
}

TEST_F(LocalServerTest, ConsentsDontFillTheMemory) {
    auto const send = [&](std::string const& person, std::size_t length) {
        return client
            .Post("/consent/api/consentmanager/v1/datasubjects/dataelements", {{"dataSubjectIdentifier", person}},
                  '"' + std::string(length, 'x') + '"', "application/json")
            ->status;
    };
    EXPECT_EQ(send("ada", 70'000), 413);
    // Of 210 people 200 are kept, and the newest stands last.
    for (int i = 0; i < 210; ++i) EXPECT_EQ(send(std::to_string(i), 10), 200);
    auto const kept = server.Get<LicensorService>().Consents();
    ASSERT_EQ(kept.size(), 200u);
    EXPECT_EQ(kept.back().Person, "209");
}

}
