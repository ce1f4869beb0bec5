/*
 * Plays short and long tones through the real mixer and checks when sounds end, how they are
 * paused and what happens after a lost device or a bad file. The tones are written to a temporary
 * folder that serves as the packaged files, and SDL's output goes to /dev/null. How long a sound
 * lasts is measured by the clock, since the mixer plays by itself, whereas fades and recovery from
 * a lost device move on with Audio::Step and need no waiting.
 */
#include "engine/audio/Audio.h"

#include "engine/Engine.h"
#include "engine/services/CrashReporter.h"
#include "engine/services/DataFolder.h"
#include "support/Support.h"

#include <SDL2/SDL_mixer.h>

#include <fstream>

namespace {

// A tone as the simplest of sound files: 8 bits, one voice, 8000 values a second.
void WriteTone(std::filesystem::path const& file, double seconds) {
    auto const count = static_cast<std::uint32_t>(8000 * seconds);
    // Takes the first bytes of the number as they lie in memory. On a little-endian processor
    // these are the low ones, in the order a WAV file wants.
    auto number = [](std::uint32_t value, std::size_t bytes) {
        return std::string(reinterpret_cast<char*>(&value), bytes);
    };
    std::string samples;
    // Eight-bit samples have their silence at 128, so the tone swings between 68 and 188.
    for (std::uint32_t i = 0; i < count; ++i) samples += static_cast<char>(std::lround(128 + 60 * std::sin(i * 0.3)));
    // The first length counts all that follows it: 36 bytes of headers and the samples. For 0.2
    // seconds that is 1600 samples and a length of 1636.
    std::ofstream(file, std::ios::binary)
        << "RIFF" << number(36 + count, 4) << "WAVEfmt " << number(16, 4) << number(1, 2) << number(1, 2)
        << number(8000, 4) << number(8000, 4) << number(1, 2) << number(8, 2) << "data" << number(count, 4) << samples;
}

struct AudioTest : testing::Test {
    static inline std::unique_ptr<TempFolder> folder;

    // The game looks for its packaged files only once, so the folder lasts as long as the program.
    static void SetUpTestSuite() {
        // The suite may be set up again when the tests are repeated in one run, and the folder
        // must stay the same then.
        if (folder) return;
        folder = std::make_unique<TempFolder>();
        std::filesystem::create_directory(*folder / "sounds");
        WriteTone(*folder / "sounds/Short.wav", 0.2);
        WriteTone(*folder / "sounds/Long.wav", 30);
        setenv("QUIZORA_PACKAGED", folder->Path().c_str(), 1);
        // Unlike the dummy, it can be opened twice, as a real one.
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", "/dev/null", 1);
        DataFolder::Set(folder->Path());
    }

    // Looks every 2 milliseconds and gives up after ten seconds, so a sound without an end can't
    // hold up the run.
    static double SecondsUntilOver(Sound const& sound) {
        auto const start = std::chrono::steady_clock::now();
        auto passed = [&] { return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count(); };
        while (sound.IsPlaying() && passed() < 10) std::this_thread::sleep_for(std::chrono::milliseconds(2));
        return passed();
    }
};

TEST_F(AudioTest, ASoundEndsByItselfAndALoopWhenStopped) {
    auto loop = Audio::Play("Short", 0.5f, 1, true);
    EXPECT_GE(SecondsUntilOver(Audio::Play("Short")), 0.15);
    // At half the speed the tone of 0.2 seconds takes 0.4. The bounds lie a little lower to leave
    // room for the mixer's buffers.
    EXPECT_GE(SecondsUntilOver(Audio::Play("Short", 1, 0.5f)), 0.35);
    EXPECT_TRUE(loop.IsPlaying());
    loop.Stop();
    EXPECT_FALSE(loop.IsPlaying());
}

TEST_F(AudioTest, ManyAtOnceAreManySounds) {
    std::vector<Sound> sounds;
    // Twenty are more than the eight channels SDL_mixer starts with, so more must have been made.
    for (int i = 0; i < 20; ++i) sounds.push_back(Audio::Play("Long"));
    EXPECT_TRUE(std::ranges::all_of(sounds, &Sound::IsPlaying));
    // Frees a channel that the next sound may take. The old handle must go on saying that its own
    // sound is over.
    sounds[3].Stop();
    auto next = Audio::Play("Long");
    EXPECT_TRUE(next.IsPlaying());
    EXPECT_FALSE(sounds[3].IsPlaying()) << "took the new sound in its channel for its own";
    for (auto& sound : sounds) sound.Stop();
    next.Stop();
}

TEST_F(AudioTest, AGameOutOfSightIsSilentUntilItIsSeenAgain) {
    Engine::Start({.screen = false});
    Music::Choose("Long");
    Engine::Paused().Raise(true);
    // A single sound is dropped while the game is out of sight, but a loop and the music are taken
    // on and held.
    EXPECT_FALSE(Audio::Play("Short").IsPlaying());
    auto loop = Audio::Play("Short", 1, 1, true);
    Music::Play();
    // With -1 the mixer counts the paused channels, and the loop is the only one.
    EXPECT_EQ(Mix_Paused(-1), 1);
    EXPECT_TRUE(Mix_PausedMusic());

    Engine::Paused().Raise(false);
    EXPECT_TRUE(loop.IsPlaying() && Music::IsPlaying());
    EXPECT_FALSE(Mix_Paused(-1) || Mix_PausedMusic());
    loop.Stop();
    Music::Stop();
}

TEST_F(AudioTest, AfterTheDeviceWasLostTheMusicBeginsAnewAndSoundsAreHeard) {
    Music::Choose("Long");
    Music::Play();
    auto const before = Audio::Play("Long");
    Audio::LoseDevice();
    // The step notices the loss and starts the music again; sounds from before stay silent.
    Audio::Step(0.01f);
    EXPECT_TRUE(Music::IsPlaying());
    EXPECT_FALSE(before.IsPlaying());
    EXPECT_TRUE(Audio::Play("Short").IsPlaying());

    Music::FadeOut(1);
    Audio::LoseDevice();
    Audio::Step(0.01f);
    EXPECT_FALSE(Music::IsPlaying()) << "the player had just switched it off";
}

TEST_F(AudioTest, AMissingOrBrokenFileIsReportedOnce) {
    // New names, as the mixer remembers what it has reported.
    static int run = 0;
    // The number goes up in the first name and is only read in the second, so both carry the same.
    std::string const nowhere = "Nowhere" + std::to_string(++run), broken = "Broken" + std::to_string(run);
    std::ofstream(*folder / ("sounds/" + broken + ".ogg")) << "this is no music at all";
    Complaints::Expect("The sound Nowhere");
    Complaints::Expect("The sound Broken");
    std::vector<std::string> reports;
    auto token = CrashReporter::Reports().Add([&](CrashReport const& report) { reports.push_back(report.Message); });
    // Neither plays, so the || tries both each time. Three rounds, and the broken one once more as
    // music, still make one report for each name.
    for (int i = 0; i < 3; ++i) EXPECT_FALSE(Audio::Play(nowhere).IsPlaying() || Audio::Play(broken).IsPlaying());
    Music::Choose(broken);
    CrashReporter::Reports().Remove(token);
    EXPECT_THAT(reports, testing::ElementsAre(testing::HasSubstr("Nowhere"), testing::HasSubstr("Broken")));
}

TEST_F(AudioTest, MusicFadesInAndOut) {
    auto loudness = [] { return Mix_VolumeMusic(-1); };
    Music::SetVolume(0.5f);
    Music::Choose("Long");
    EXPECT_FALSE(Music::IsPlaying());
    Music::FadeIn(1);
    EXPECT_TRUE(Music::IsPlaying());
    EXPECT_EQ(loudness(), 0);
    Audio::Step(0.5f);
    // Full volume is 128 in SDL_mixer, so 0.5 means 64, and half of a fade of one second gives 32.
    EXPECT_EQ(loudness(), 32);
    Audio::Step(0.75f);
    // 1.25 seconds have passed, and the fade stays at its goal.
    EXPECT_EQ(loudness(), 64);

    Music::FadeOut(1);
    Audio::Step(0.25f);
    // A quarter of the way down from 64.
    EXPECT_EQ(loudness(), 48);
    EXPECT_TRUE(Music::IsPlaying());
    Audio::Step(1);
    EXPECT_FALSE(Music::IsPlaying());
    // Once the music has stopped, the volume is back at its setting, ready for the next Play.
    EXPECT_EQ(loudness(), 64);

    Music::Play();
    Complaints::Expect("The sound Nowhere");
    Music::Choose("Nowhere");
    // A choice that can't be loaded leaves the music before it playing.
    EXPECT_TRUE(Music::IsPlaying());
    Music::Stop();
}

}
