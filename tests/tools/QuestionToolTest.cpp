/*
 * Feeds question banks to the `questions` tool and checks the packs it writes or the complaint it
 * returns. SoundBank() is a bank without faults, and most tests spoil one detail of it or add
 * lines to it, then hand it to Make(). Since Make() writes to the same output folder throughout a
 * test, a later run can be compared with an earlier one, which the test of the versions depends
 * on. An empty answer from Make() means that the packs were written.
 */
#include <gmock/gmock.h>

#include "Workshop.h"
#include "engine/services/SafeFile.h"
#include "engine/values/Json.h"

namespace {

// Four questions of each level that ship, and one that waits on the server. All answers are equally long.
std::string SoundBank() {
    // A line holds the reference, the level, the question, the right answer and then three wrong
    // ones. Numbers 100 to 159 run through the levels 1 to 15 four times.
    std::string lines;
    for (int number = 100; number < 160; ++number) {
        std::string const name = std::to_string(number);
        // Two letters make each right answer unique, as the remainder and the quotient by 26
        // together give the number back: 100 becomes `w` and `d`, so the answer is `yeswd`. With
        // five letters it is as long as `seven`, `eight` and `three`, and its length gives nothing
        // away.
        std::string const word{static_cast<char>('a' + number % 26), static_cast<char>('a' + number / 26)};
        lines += "en_00" + name + "|" + std::to_string(number % 15 + 1) + "|What is thing" + name + "?|yes" + word +
                 "|seven|eight|three\n";
    }
    return lines + "en_50001|4|Which nut is marzipan made from?|Almond|Walnut|Hazelnut|Pecan\n";
}

// The other seven categories get a file with nothing but a remark, so the questions in a pack come
// from the science bank alone.
struct Questions : testing::Test {
    std::string Make(std::string const& bank) {
        for (std::string const other :
             {"arts", "entertainment", "geography", "history", "language", "lifestyle", "sports"})
            shop.Write("banks/en/" + other + ".txt", "# None yet.\n");
        shop.Write("banks/en/science.txt", bank);
        return shop.Run("questions", "@/banks @/out");
    }
    Workshop shop;
};

TEST_F(Questions, BecomePacksWithTheRightAnswerInEveryPlaceAlike) {
    ASSERT_EQ(Make(SoundBank()), "");
    Json const packs = Json::Parse(SafeFile::Read(shop / "out/questions/questions_en.json").value());
    // Counts at which of the four places the right answer stands. The tool has to spread them, as
    // the bank always writes the right answer first.
    std::array<int, 4> right{};
    for (auto const& question : packs[0]["categories"][0]["questions"].Items())
        for (std::size_t place = 0; place < right.size(); ++place)
            if (auto const& answer = question["answers"][place]; answer["correct"] == Json(true)) {
                // The mark has to travel with its text: a shuffle that moved the answers but not
                // the marks would fail here.
                EXPECT_THAT(answer["text"].AsText(), testing::StartsWith("yes"));
                ++right[place];
            }
    // 60 questions over 4 places make 15 for each, so the spread has to be exact and not just
    // random.
    EXPECT_THAT(right, testing::Each(15));
    EXPECT_TRUE(std::filesystem::exists(shop / "out/server/packs/en_pack_50.json"));
}

TEST_F(Questions, OnlyAPackThatChangedGetsAHigherVersion) {
    // Makes the packs from a bank and returns two versions: that of the shipped pack, which is the
    // first of a list, and that of the pack for the server, which has a file to itself.
    auto const versions = [this](std::string const& bank) {
        EXPECT_EQ(Make(bank), "");
        auto const versionIn = [&](std::string const& file, bool inList) {
            Json const packs = Json::Parse(SafeFile::Read(shop / file).value());
            return (inList ? packs[0] : packs)["active_version"].AsInteger();
        };
        return std::pair(versionIn("out/questions/questions_en.json", true),
                         versionIn("out/server/packs/en_pack_50.json", false));
    };
    auto const [shipped, offered] = versions(SoundBank());
    EXPECT_GT(shipped, 1);
    // The same bank a second time must leave both numbers alone, although the files are made anew.
    EXPECT_EQ(versions(SoundBank()), std::pair(shipped, offered));
    auto const changed = versions(With(SoundBank(), {"Which nut", "Which kernel", ""}));
    EXPECT_EQ(changed.first, shipped);
    EXPECT_GT(changed.second, offered);
    // Going back to the first text is a change like any other. The number has to rise above the
    // last one and may not return to the version that once had this content.
    EXPECT_GT(versions(SoundBank()).second, changed.second);
}

TEST_F(Questions, AMistakeIsNamedWithItsLine) {
    std::string const last = "Hazelnut|Pecan\n";
    // The levels end at 15, so 16 is refused. `Which almond` meets the answer `Almond`, so the
    // comparison must not depend on capitals. The last row asks the same in another order of
    // words, with `An almond` for `Almond`, and still has to be recognised.
    for (Mistake const& mistake : std::vector<Mistake>{
             {"|Pecan", "", "science.txt:61: "},
             {"en_50001|4", "en_50001|16", "science.txt:61: "},
             {"en_50001", "en_00100", "science.txt:61: another question has this reference"},
             {"Which nut", "Which almond", "science.txt:61: the answer stands in its question"},
             {"Pecan", "Walnut", "science.txt:61: two answers are the same"},
             {"Pecan", std::string(29, 'x'), "is too long for its button"},
             {"Which nut", std::string(100, 'x'), "science.txt:61: the text is too long for its card"},
             {"Which nut", "Which ‽ nut", "science.txt:61: the fonts lack a sign of the text"},
             {"Pecan", "Kaʻahumanu", "science.txt:61: the fonts lack a sign of \"Kaʻahumanu\""},
             {last, last + "en_50002|2|Marzipan is made from which nut?|An almond|Peanut|Cashew|Pecan\n",
              "science.txt:62: this repeats en_50001"},
         })
        EXPECT_THAT(Make(With(SoundBank(), mistake)), testing::HasSubstr(mistake.complaint)) << mistake.replacement;
}

TEST_F(Questions, OfARoomMustNotAskWhatEveryMatchAsksInOtherWords) {
    std::string bank = SoundBank();
    // The references run from en_50100 for Ann to en_50107 for Scrooge. These eight questions
    // differ only in the name, in question and answer, and are accepted beside each other.
    for (int number = 0; std::string const who : {"Ann", "Bob", "Cid", "Dee", "Eve", "Fay", "Gus", "Scrooge"})
        bank += "en_5010" + std::to_string(number++) + "|2|In which old film does " + who + " sleep?|Film " + who +
                "|Film One|Film Two|Film Six\n";
    std::string const again =
        "|3|Which film shows how Scrooge met snow?|Film Scrooge|Film Seven|Film Eight|Film Three\n";
    // The same question is allowed under en_50109, next to the one it resembles, and refused under
    // en_60001. What differs between the two calls is the reference alone, so its leading digits
    // decide.
    EXPECT_EQ(Make(bank + "en_50109" + again), "");
    EXPECT_THAT(Make(bank + "en_60001" + again), testing::HasSubstr("this repeats en_50107"));
}

TEST_F(Questions, NoTrickMayBeatGuessing) {
    // In each row the first answer is the right one, and a simple habit finds it: it is the
    // longest, the shortest, or, with 30 among 10, 20 and 40, neither the smallest nor the largest
    // number.
    for (auto const& [answers, trick] : {std::pair{"|A very long one|b|c|d", "the longest answer"},
                                         {"|b|Longer|Longest|Long", "the shortest answer"},
                                         {"|30|10|20|40", "a middle number"}}) {
        std::string bank = SoundBank();
        // Twenty such questions join the 60 neutral ones. The complaint is about the bank as a
        // whole, since a single question with a long right answer proves nothing.
        for (int number = 200; number < 220; ++number)
            bank += "en_00" + std::to_string(number) + "|1|Thing" + std::to_string(number) + "?" + answers + "\n";
        EXPECT_THAT(Make(bank), testing::HasSubstr(std::string("whoever takes ") + trick));
    }
}
}
