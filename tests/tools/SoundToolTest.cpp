/*
 * Has the `sounds` tool turn short scores into audio files and measures the results with sox. The
 * fixture writes one file of effects, one jingle and one looping tune. Make() returns the
 * complaints of the tool, or nothing after a success, and Measure() then reads a figure off a
 * finished file, so it needs a Make() that went well.
 */
#include <gtest/gtest.h>

#include "Workshop.h"

namespace {
std::string const effects = R"(# Two sounds
tap -6
  synth 0.2 sine 440
  synth 0.1 sine 880 pad 0.3
tick -12
  synth 0.1 sine 1000
)";
std::string const tune = R"(tempo 120
bar 4
loop
phrase Walk 1/2: c4 e4 g4 e4 c5 e4 g4 e4 |
play piano 80 Walk Walk+5 a4+c5:2 c#5! - |
play drums 70 kick hat? kick hat? | 8: - |
)";

struct Sounds : testing::Test {
    Sounds() {
        shop.Write("effects.txt", effects);
        shop.Write("jingles/won.txt", "tempo 60\nplay harp 90 c5 e5\n");
        shop.Write("music/home.txt", tune);
    }
    std::string Make() { return shop.Run("sounds", "@ @/out"); }
    // The statistics of sox go to the error stream, hence the 2>&1. The number is what follows the
    // first colon after the label. If the label does not occur, the search wraps round to the
    // start of the output, and std::stod throws unless a number happens to stand there.
    double Measure(std::string const& sound, std::string const& what) {
        auto const said = shop.Output("sox", (shop / "out" / sound).string() + " -n stat 2>&1");
        return std::stod(said.substr(said.find(':', said.find(what)) + 1));
    }

    Workshop shop;
};
}

TEST_F(Sounds, AreAsLongAndAsLoudAsWritten) {
    ASSERT_EQ(Make(), "");
    // The second tone begins at 0.3 and lasts 0.1, which makes 0.4 seconds. The levels are
    // decibels: -6 is an amplitude of about 0.5, and -12 is about 0.25.
    EXPECT_NEAR(Measure("sounds/tap.wav", "Length"), 0.4, 0.01);
    EXPECT_NEAR(Measure("sounds/tap.wav", "Maximum amplitude"), 0.5, 0.05);
    EXPECT_NEAR(Measure("sounds/tick.wav", "Maximum amplitude"), 0.25, 0.03);
    EXPECT_GT(Measure("sounds/won.wav", "Length"), 1.5) << "two notes, and time to ring out";
    // At tempo 120 a beat takes half a second. The piano plays Walk, Walk+5 and a bar of 2 + 1 + 1
    // beats, so three bars of 4 beats last 6 seconds.
    EXPECT_NEAR(Measure("sounds/home.ogg", "Length"), 6, 0.01)
        << "twelve beats and not a moment more, so that it loops";
}

TEST_F(Sounds, TellFileAndLineOfAMistake) {
    for (Mistake const& mistake : std::vector<Mistake>{
             {"sine 440", "sinus 440", "effects.txt:2: 'tap': sox FAIL synth"},
             {"tick -12", "tick", "effects.txt:5: a sound starts with its name and its level"},
             {"tick -12", "tap -12", "there are two sounds named 'tap'"},
         }) {
        shop.Write("effects.txt", With(effects, mistake));
        EXPECT_NE(Make().find(mistake.complaint), std::string::npos) << Make();
    }
    // The last mistake of the first list is still on the disk. Without this the tool would go on
    // complaining about the effects, and the tune could not be judged.
    shop.Write("effects.txt", effects);
    for (Mistake const& mistake : std::vector<Mistake>{
             {"tempo 120", "tempo 0", "home.txt:1: '0' is not a length"},
             {"c5 e4 g4 e4 |", "c5 e4 g4 |", "home.txt:4: the bar ends at beat 3.5"},
             {"Walk+5", "Wolk+5", "home.txt:5: there is no phrase 'Wolk' above"},
             {"piano", "pianola", "home.txt:5: there is no instrument 'pianola'"},
             {"hat?", "hut?", "home.txt:6: 'hut' is neither a note, a drum nor a phrase"},
         }) {
        shop.Write("music/home.txt", With(tune, mistake));
        EXPECT_NE(Make().find(mistake.complaint), std::string::npos) << Make();
    }
}
