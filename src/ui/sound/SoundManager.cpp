/*
 * Plays short sounds and one piece of music, and asks the player's two stored switches before it
 * starts either. The calls are static and share one SoundState: eight channels that PlaySound
 * takes in turn, and the manager that awoke last, whose fade time PlayMusic and PauseMusic use.
 * Clip names go through FileOf before they reach Audio or Music.
 */
#include "ui/sound/SoundManager.h"

#include "engine/assets/Registered.h"
#include "engine/audio/Audio.h"
#include "engine/frame/RunState.h"
#include "engine/services/Preferences.h"

template <> struct Describe<SoundManager> {
    static constexpr std::string_view name = "SoundManager";
    static constexpr FieldList fields{Member<&SoundManager::song>, Member<&SoundManager::fadeTime>,
                                      Member<&SoundManager::playSongOnStart>};
};
template struct Registered<SoundManager>;

namespace {
constexpr std::pair<std::string_view, std::string_view> clipFiles[]{
    {"GenericButton", "tap"},
    {"CollectBank", "coins"},
    {"Giftbox_CardRevealed", "card-reveal"},
    {"Giftbox_Open", "box-open"},
    {"Whoosh", "whoosh"},
    {"CorrectAnswer", "correct"},
    {"CorrectAnswer_100K", "correct-high"},
    {"CorrectAnswer_250K", "correct-higher"},
    {"CorrectAnswer_500K", "correct-highest"},
    {"WrongAnswer", "wrong"},
    {"LifeLine", "power-up"},
    {"GameStart", "versus"},
    {"MoneyTree", "ladder-step"},
    {"QuestionMusicTier2", "question"},
};

struct SoundState {
    static constexpr std::size_t maxChannels = 8;

    Ref<SoundManager> manager;
    std::array<Sound, maxChannels> channels;
    std::size_t channelCursor = 0;

    // The next one that is silent; when all play, the one at the cursor is taken over.
    Sound& FreeChannel() {
        // With the cursor at 6 and channels 6 and 7 playing, the third try gives (6 + 2) % 8 = 0;
        // if that channel is silent it is returned and the next search starts at 1.
        for (std::size_t tried = 0; tried < maxChannels; ++tried) {
            std::size_t const index = (channelCursor + tried) % maxChannels;
            if (channels[index].IsPlaying()) continue;
            channelCursor = (index + 1) % maxChannels;
            return channels[index];
        }
        channels[channelCursor].Stop();
        return channels[channelCursor];
    }
};

// A key that is present means off, whatever its value, so a device with nothing stored starts with
// sound and music on.
void RememberSwitch(char const* muteKey, bool on) {
    on ? Preferences::Delete(muteKey) : Preferences::SetInt(muteKey, 1);
}
}

std::string_view SoundManager::FileOf(std::string_view clip) {
    for (auto const& [name, file] : clipFiles)
        if (name == clip) return file;
    return clip;
}

void SoundManager::PlaySound(std::string_view clip, float volume, float pitch) {
    if (!SoundEnabled() || clip.empty()) return;
    Sound& channel = RunState<SoundState>().FreeChannel();
    channel = Audio::Play(FileOf(clip), volume, pitch);
}

// The piece is chosen also while the music is off, so that switching it on plays the right one.
void SoundManager::SetMusic(std::string_view clip) {
    Music::Choose(FileOf(clip));
    if (MusicEnabled()) Music::Play();
}

void SoundManager::PlayMusic() {
    auto const& manager = RunState<SoundState>().manager;
    if (manager && !manager->song.empty() && MusicEnabled()) Music::FadeIn(manager->fadeTime);
}

void SoundManager::PauseMusic() {
    auto const& manager = RunState<SoundState>().manager;
    // Without a manager no fade time is known, so the music stops at once.
    manager ? Music::FadeOut(manager->fadeTime) : Music::Stop();
}

void SoundManager::SetMusicVolume(float volume) { Music::SetVolume(volume); }

bool SoundManager::SoundEnabled() { return !Preferences::Has(SOUND_PREF); }
void SoundManager::SetSoundEnabled(bool on) { RememberSwitch(SOUND_PREF, on); }
bool SoundManager::MusicEnabled() { return !Preferences::Has(MUSIC_PREF); }

void SoundManager::SetMusicEnabled(bool on) {
    if (on == MusicEnabled()) return;
    // Stored before the call below, because PlayMusic asks MusicEnabled and would stay silent
    // under the old value.
    RememberSwitch(MUSIC_PREF, on);
    on ? PlayMusic() : PauseMusic();
}

void SoundManager::Awake() {
    RunState<SoundState>().manager = this;
    // Stops what an earlier scene left playing, even when this one names no song; the next line
    // undoes any SetMusicVolume.
    Music::Stop();
    Music::SetVolume(1);
    if (song.empty()) return;
    Music::Choose(FileOf(song));
    if (playSongOnStart && MusicEnabled()) Music::Play();
}

// The next scene may have begun its own music already.
void SoundManager::OnDestroy() {
    auto const& manager = RunState<SoundState>().manager;
    // When another manager has awoken first, it stands in the state and this one leaves its music
    // alone.
    if (!manager || manager == this) Music::Stop();
}
