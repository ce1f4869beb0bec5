// What the player hears: any number of short sounds, and one piece of music. Both are named after their files in
// assets/sounds/. Without a device everything plays all the same, only unheard; a missing file is reported once.
//
//     Audio::Play("Whoosh");
//     Music::Choose("Lobby");
//     Music::FadeIn(0.5f);
#pragma once
#include "engine/frame/Event.h"

#include <cstdint>
#include <string_view>

// One sound that was started; it may be over long since.
class Sound {
public:
    bool IsPlaying() const;
    void Stop();

private:
    friend struct SoundMixer;
    int channel = -1;
    std::uint64_t number = 0;
};

namespace Audio {
// Volume from 0 to 1; a pitch of 2 is an octave higher and half as long.
Sound Play(std::string_view name, float volume = 1, float pitch = 1, bool loops = false);
// Tells of every sound that is asked for, by its name.
Event<std::string_view>& Played();

// While the game is out of sight nothing is heard: short sounds are dropped, and music and loops wait.
void Hold(bool on);
// Ends all that is heard, the music too.
void Silence();
// The device went away, as when the sound server starts anew. Once one answers again, the music begins anew.
void LoseDevice();

// Called by the frame: music fades by scaled time.
void Step(float seconds);
}

// Plays in a loop. Starting it anew, or stopping it, ends a fade.
namespace Music {
// Takes the place of the piece before, which stops. A name without a file changes nothing.
void Choose(std::string_view name);

void Play();
void Stop();
void FadeIn(float seconds);
// Stops when it is silent; the next start has the full volume again.
void FadeOut(float seconds);
bool IsPlaying();

void SetVolume(float volume);
}
