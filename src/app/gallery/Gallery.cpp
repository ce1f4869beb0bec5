/*
 * Shows one page of pages at a time and moves on by itself once secondsAPage has passed. The first
 * page, the timer in Update and the Next and Back operations all go through Show, which sets shown
 * and restarts the timer. Speak reloads the scene and hands the open page to the next instance
 * through lastShown.
 */
#include "app/gallery/Gallery.h"

#include "engine/assets/Registered.h"
#include "engine/audio/Audio.h"
#include "engine/frame/Time.h"
#include "engine/motion/Tween.h"
#include "engine/objects/Scene.h"
#include "lobby/languages/LanguageUpdater.h"

template <> struct Describe<Gallery> {
    static constexpr std::string_view name = "Gallery";
    static constexpr FieldList fields{Field{"pages", &Gallery::pages}, Field{"languages", &Gallery::languages},
                                      Field{"secondsAPage", &Gallery::secondsAPage}};
    static constexpr FieldList operations{Operation{"Next", &Gallery::Next}, Operation{"Back", &Gallery::Back},
                                          Operation{"Speak", &Gallery::Speak}};
};
template struct Registered<Gallery>;

// The page that was open before the texts changed.
static int lastShown = 0;

void Gallery::Speak(int language) {
    LanguageUpdater::SetLanguage(languages.at(static_cast<std::size_t>(language)));
    lastShown = shown;
    Scenes::LoadLater("Gallery");
}

void Gallery::Start() {
    Music::Choose("home");
    Music::FadeIn(1);
    shown = std::exchange(lastShown, 0);
    Show(shown);
}

void Gallery::Update() {
    sinceTurned += Time::Delta();
    if (sinceTurned >= secondsAPage) Next();
}

void Gallery::Show(int page) {
    int const count = static_cast<int>(pages.size());
    // Wraps at both ends: with 5 pages, Back from 0 gives (-1 + 5) % 5 = 4. There must be a page,
    // as count is the divisor.
    int const before = std::exchange(shown, (page + count) % count);
    sinceTurned = 0;
    for (int i = 0; i < count; ++i) pages[static_cast<std::size_t>(i)]->SetActive(i == shown);

    SceneObject& now = *pages[static_cast<std::size_t>(shown)];
    // Start passes the page already in shown, so it appears without sound or slide.
    if (before == shown) return;
    Audio::Play("whoosh", 0.5f);
    now.Transform().SetAnchoredPosition({page > before ? 640.f : -640.f, 0});
    Tweens::MoveAnchored(now, {0, 0}, 0.45f)->SetEase(Ease::OutCubic);
}
