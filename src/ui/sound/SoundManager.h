// Sounds and music, and the player's two switches for them. A scene names its music with this component:
//
//     <SoundManager song="home"/>
//
// A clip is named by what it is for ("CollectBank") or by its recipe or score in assets/sounds/ ("coin").
#pragma once
#include "engine/objects/Component.h"

template <class T> struct Describe;

class SoundManager : public Component {
public:
    static constexpr char const* SOUND_PREF = "mute_sound";
    static constexpr char const* MUSIC_PREF = "mute_music";

    static void PlaySound(std::string_view clip, float volume = 1, float pitch = 1);

    // Changes the piece at once; the other two fade.
    static void SetMusic(std::string_view clip);
    static void PlayMusic();
    static void PauseMusic();
    static void SetMusicVolume(float volume);

    // Both are remembered on this device. Sounds that are playing go on.
    static bool SoundEnabled();
    static void SetSoundEnabled(bool on);
    static bool MusicEnabled();
    static void SetMusicEnabled(bool on);

    // The file that is played for a clip.
    static std::string_view FileOf(std::string_view clip);

    void Awake() override;
    void OnDestroy() override;

private:
    friend struct Describe<SoundManager>;

    std::string song;
    float fadeTime = 0.5f;
    bool playSongOnStart = true;
};
