/*
 * Plays short sounds and one looping piece of music through SDL_mixer. A single `SoundMixer`, made
 * when something first asks for it, owns the device, the loaded chunks and the music, and `Audio`,
 * `Music` and `Sound` work on it. `Hold`, `Silence`, `LoseDevice` and `Step` look at `isOpen`
 * first, so that they don't open a device themselves. `Step` has to be called regularly, as it
 * moves the fades on and replaces a lost device.
 */
#include "engine/audio/Audio.h"

#include "engine/assets/Packaged.h"
#include "engine/frame/Time.h"
#include "engine/services/CrashReporter.h"
#include "engine/services/Log.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>

namespace fs = std::filesystem;

namespace {

constexpr int mostSounds = 64;

bool isHeld = false; // also before there is a mixer

using Chunk = std::shared_ptr<Mix_Chunk>;

// Brings 0 to 1 onto the mixer's whole steps up to 128: 0.5 becomes 64, and anything above 1 stays
// at 128.
int Loudness(float volume) { return static_cast<int>(std::lround(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME)); }

bool OpenDevice() { return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0; }

// Asked beside the lost one, which goes on in silence: to close that takes longer than a frame.
bool DeviceAnswers() {
    SDL_AudioSpec const wanted{.freq = 44100, .format = AUDIO_S16SYS, .channels = 2, .samples = 256};
    SDL_AudioDeviceID const device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (device) SDL_CloseAudioDevice(device);
    return device;
}

// The same sound, played faster or slower.
Chunk AtPitch(Chunk const& original, float pitch) {
    int rate = 0, channels = 0;
    Uint16 format = 0;
    Mix_QuerySpec(&rate, &format, &channels);
    // The samples are declared to have this rate and are then converted to the real one. At 44100
    // and a pitch of 2 they count as 88200, so half as many are left, which play in half the time.
    auto const playedRate = static_cast<int>(static_cast<float>(rate) * std::clamp(pitch, 0.1f, 10.0f));
    SDL_AudioCVT change;
    auto const count = static_cast<Uint8>(channels);
    // 0 means that there is nothing to convert, a negative result that it can't be done; both play
    // the original.
    if (SDL_BuildAudioCVT(&change, format, count, playedRate, format, count, rate) <= 0) return original;

    change.len = static_cast<int>(original->alen);
    // SDL converts in place and may need `len_mult` times the room on the way.
    auto const samples =
        std::make_shared<std::vector<Uint8>>(original->alen * static_cast<std::size_t>(change.len_mult));
    change.buf = samples->data();
    std::copy_n(original->abuf, original->alen, change.buf);
    SDL_ConvertAudio(&change);
    auto* changed = Mix_QuickLoad_RAW(change.buf, static_cast<Uint32>(change.len_cvt));
    // The chunk only points into the samples. The deleter holds them, so they live as long as the
    // chunk does.
    return {changed, [samples](Mix_Chunk* chunk) { Mix_FreeChunk(chunk); }};
}

}

struct SoundMixer {
    struct Channel {
        Chunk chunk;
        std::uint64_t number = 0;
    };

    std::vector<Channel> channels{};
    std::map<std::string, Chunk, std::less<>> chunks{};
    // Not reset with a new device: each number is given once, so an old `Sound` can't be mistaken
    // for a later one on its channel.
    std::uint64_t lastNumber = 0;

    std::unique_ptr<Mix_Music, decltype(&Mix_FreeMusic)> music{nullptr, Mix_FreeMusic};
    std::string song{};
    float volume = 1;
    float level = 1;
    float fade = 0; // What the level gains or loses in a second.
    std::set<std::string, std::less<>> missing{};

    static constexpr double never = std::numeric_limits<double>::infinity();
    double nextSearch = never; // for a device, when it was lost

    // The device is opened for the first sound, not for the first frame.
    static inline bool isOpen = false;

    static SoundMixer& Get() {
        static SoundMixer mixer;
        return mixer;
    }

    SoundMixer() { Open(); }
    ~SoundMixer() { Close(); }

    void Open() {
        if (!OpenDevice()) {
            Log::Info(std::string("There is no sound device, so the game is silent: ") + SDL_GetError());
            SDL_QuitSubSystem(SDL_INIT_AUDIO);
            SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
            OpenDevice();
        }
        // A negative count only asks how many channels there are. After a lost device the former
        // number is asked for again.
        int const known = channels.empty() ? -1 : static_cast<int>(channels.size());
        channels.resize(static_cast<std::size_t>(Mix_AllocateChannels(known)));
        isOpen = true;
    }

    void Close() {
        isOpen = false;
        // Chunks and music have to be freed before the mixer closes. The cleared numbers also make
        // every earlier `Sound` count as over.
        for (Channel& channel : channels) channel = {};
        chunks.clear();
        music.reset();
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    void LookForDevice() {
        constexpr double pause = 3;
        if (Time::RealNow() < nextSearch) return;
        nextSearch = Time::RealNow() + pause;
        if (!DeviceAnswers()) return;
        nextSearch = never;
        // Read before `Close`, which ends the music. A piece that was fading out isn't started
        // again.
        bool const played = Music::IsPlaying() && fade >= 0;
        Close(); // all that is loaded was made for the lost one
        Open();
        if (!song.empty()) Music::Choose(song);
        if (played) Music::Play();
    }

    static std::string FileOf(std::string_view name) {
        auto const place = Packaged::Folder() / "sounds" / name;
        auto const packed = place.string() + ".ogg";
        return fs::exists(packed) ? packed : place.string() + ".wav";
    }

    void ReportOnce(std::string_view name) {
        // Taken first, before another call can replace the mixer's last error.
        std::string const reason = Mix_GetError();
        if (missing.emplace(name).second)
            CrashReporter::Report("Audio", "The sound " + std::string(name) + ": " + reason);
    }

    Chunk Load(std::string_view name) {
        if (auto known = chunks.find(name); known != chunks.end()) return known->second;
        Chunk const chunk(Mix_LoadWAV(FileOf(name).c_str()), [](Mix_Chunk* loaded) { Mix_FreeChunk(loaded); });
        if (!chunk) ReportOnce(name);
        // A failed load is kept as an empty chunk, so a missing file isn't tried again at each
        // call.
        return chunks[std::string(name)] = chunk;
    }

    int FreeChannel() {
        int const free = Mix_GroupAvailable(-1);
        // Channels are added, 8 at a time, only when all are busy. From 64 on the -1 goes back to
        // `Play`, which then drops the sound.
        if (free >= 0 || channels.size() >= mostSounds) return free;
        channels.resize(static_cast<std::size_t>(Mix_AllocateChannels(static_cast<int>(channels.size()) + 8)));
        return Mix_GroupAvailable(-1);
    }

    Sound Play(std::string_view name, float loudness, float pitch, bool loops) {
        Sound sound;
        if (isHeld && !loops) return sound;
        auto chunk = Load(name);
        int const channel = chunk ? FreeChannel() : -1;
        if (channel < 0) return sound;
        if (pitch != 1) chunk = AtPitch(chunk, pitch);
        Mix_Volume(channel, Loudness(loudness));
        if (Mix_PlayChannel(channel, chunk.get(), loops ? -1 : 0) < 0) return sound;
        // Only a loop gets here while held; it waits for `Hold(false)`.
        if (isHeld) Mix_Pause(channel);

        // Keeps the chunk alive while it plays. The former one is let go only now that the channel
        // plays the new one, because freeing a chunk halts whatever still plays it.
        channels[static_cast<std::size_t>(channel)] = {chunk, ++lastNumber};
        sound.channel = channel;
        sound.number = lastNumber;
        return sound;
    }

    bool IsPlaying(Sound const& sound) const {
        return sound.channel >= 0 && channels[static_cast<std::size_t>(sound.channel)].number == sound.number &&
               Mix_Playing(sound.channel);
    }

    void SetLevel(float to, float change = 0) {
        level = to;
        fade = change;
        Mix_VolumeMusic(Loudness(level));
    }

    void StepFade(float seconds) {
        if (fade == 0) return;
        // With a volume of 0.8, `FadeIn(2)` gives a fade of 0.4, and half a second adds 0.2. At
        // the top the level is set to the exact volume, which also clears the fade.
        SetLevel(level + fade * seconds, fade);
        if (fade > 0 && level >= volume) SetLevel(volume);
        if (fade < 0 && level <= 0) Music::Stop();
    }
};

bool Sound::IsPlaying() const { return SoundMixer::Get().IsPlaying(*this); }
void Sound::Stop() {
    if (IsPlaying()) Mix_HaltChannel(channel);
}

Sound Audio::Play(std::string_view name, float volume, float pitch, bool loops) {
    // Raised before anything is loaded, so listeners hear of sounds that are dropped or missing,
    // too.
    Played().Raise(name);
    return SoundMixer::Get().Play(name, volume, pitch, loops);
}

Event<std::string_view>& Audio::Played() {
    static Event<std::string_view> played;
    return played;
}

void Audio::Hold(bool on) {
    isHeld = on;
    if (!SoundMixer::isOpen) return;
    on ? Mix_Pause(-1) : Mix_Resume(-1);
    on ? Mix_PauseMusic() : Mix_ResumeMusic();
}

void Audio::Silence() {
    if (!SoundMixer::isOpen) return;
    Mix_HaltChannel(-1);
    Music::Stop();
}

void Audio::LoseDevice() {
    // 0 is a time already past, so the next `Step` searches at once, and later ones every 3
    // seconds until a device answers.
    if (SoundMixer::isOpen) SoundMixer::Get().nextSearch = 0;
}

void Audio::Step(float seconds) {
    if (!SoundMixer::isOpen) return;
    SoundMixer::Get().StepFade(seconds);
    SoundMixer::Get().LookForDevice();
}

void Music::Choose(std::string_view name) {
    auto& mixer = SoundMixer::Get();
    // Loaded before the old piece stops, so that a failure leaves that one playing.
    auto* const loaded = Mix_LoadMUS(SoundMixer::FileOf(name).c_str());
    if (!loaded) return mixer.ReportOnce(name);
    Stop();
    mixer.music.reset(loaded);
    mixer.song = name;
}

void Music::Play() {
    auto& mixer = SoundMixer::Get();
    mixer.SetLevel(mixer.volume);
    if (mixer.music) Mix_PlayMusic(mixer.music.get(), -1);
    if (isHeld) Mix_PauseMusic();
}

void Music::Stop() {
    auto& mixer = SoundMixer::Get();
    Mix_HaltMusic();
    mixer.SetLevel(mixer.volume);
}

void Music::FadeIn(float seconds) {
    // Has to come first, since it sets the full level and ends any fade.
    Play();
    auto& mixer = SoundMixer::Get();
    if (seconds > 0) mixer.SetLevel(0, mixer.volume / seconds);
}

void Music::FadeOut(float seconds) {
    auto& mixer = SoundMixer::Get();
    // The rate comes from the present level, not from the volume: from 0.6 over 2 seconds it is
    // -0.3.
    if (seconds > 0 && mixer.level > 0)
        mixer.SetLevel(mixer.level, -mixer.level / seconds);
    else
        Stop();
}

bool Music::IsPlaying() { return Mix_PlayingMusic(); }

void Music::SetVolume(float volume) {
    auto& mixer = SoundMixer::Get();
    mixer.volume = std::clamp(volume, 0.0f, 1.0f);
    mixer.SetLevel(mixer.volume, mixer.fade);
}
