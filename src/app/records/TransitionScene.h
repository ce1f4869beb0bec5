// The scenes of the game by name, and what the player sees on the way from one to the next.
#pragma once

enum class TransitionScene {
    Loader,
    InterstitialAd,
    PvPLoader,
    Splash, // no scene of its own: the running one stays up
};

namespace SceneNames {
inline constexpr char Splash[] = "Splash";
inline constexpr char Lobby[] = "Lobby";
inline constexpr char Game[] = "Game";
inline constexpr char Results[] = "Results";
inline constexpr char Loader[] = "Loader";
inline constexpr char ForceUpdate[] = "ForceUpdate";
inline constexpr char ForceRestart[] = "ForceRestart";
inline constexpr char QuitGame[] = "QuitGame";
}
