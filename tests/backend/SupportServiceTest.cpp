/*
 * Sends support cases over loopback HTTP and checks the file they are kept in: that it survives a
 * broken line, forgets a sender and stays within its limits.
 */
#include "backend/support/SupportService.h"
#include "backend/Loopback.h"
#include "engine/services/SafeFile.h"
#include "support/Support.h"

#include <gtest/gtest.h>

namespace {

class SupportServiceTest : public testing::Test {
protected:
    SupportServiceTest() {
        service.Serve(server.Routes());
        server.Start();
    }
    // Stops the server while the service it calls still exists.
    ~SupportServiceTest() override { server.Stop(); }

    int Send(std::string const& sender, std::string const& text = "Hi") {
        Json const letter =
            Json::Object().Set("email", "a@b.c").Set("text", text).Set("category", "x").Set("guid", sender);
        return httplib::Client(server.Address()).Post("/aid/api/opencase", letter.Write(), "application/json")->status;
    }

    TempFolder folder;
    SupportService service{folder / "cases.jsonl", 1 << 20};
    Loopback server;
};

TEST_F(SupportServiceTest, ALineThatWasCutOffSpoilsNeitherTheNextCaseNorForgetting) {
    // The line lacks its end, so a case simply appended to it would be lost with it.
    SafeFile::Write(folder / "cases.jsonl", R"({"email": "a@b.c", "guid": "an)");
    EXPECT_EQ(Send("anna"), 200);
    EXPECT_EQ(Send("boris"), 200);
    EXPECT_EQ(service.Cases().size(), 2u);
    EXPECT_TRUE(service.ForgetCases("anna"));
    EXPECT_EQ(service.Cases().size(), 1u);
    // The search text matches the cut-off line as well as the whole name, so both must be gone.
    EXPECT_EQ(SafeFile::Read(folder / "cases.jsonl")->find("\"an"), std::string::npos);
}

TEST_F(SupportServiceTest, NobodyFillsTheDisk) {
    int accepted = 0;
    while (accepted < 1000 && Send("anna") == 200) ++accepted;
    EXPECT_EQ(accepted, 100);
    EXPECT_EQ(Send("boris"), 200);

    // The limit of 1,048,576 bytes holds 17 texts of 60,000, each from a new sender so that the
    // limit per sender plays no part.
    std::string const longText(60'000, 'x');
    int senders = 0;
    while (senders < 1000 && Send(std::to_string(senders), longText) == 200) ++senders;
    EXPECT_LT(senders, 18);
    EXPECT_GT(senders, 14);
}

}
