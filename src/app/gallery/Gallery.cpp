#include "app/gallery/Gallery.h"

#include "engine/assets/Registered.h"
#include "engine/audio/Audio.h"
#include "engine/frame/Time.h"
#include "engine/motion/Tween.h"

template <> struct Describe<Gallery> {
    static constexpr std::string_view name = "Gallery";
    static constexpr std::tuple fields{Field{"pages", &Gallery::pages}, Field{"secondsAPage", &Gallery::secondsAPage}};
    static constexpr std::tuple operations{Operation{"Next", &Gallery::Next}, Operation{"Back", &Gallery::Back}};
};
static Registered<Gallery> const registered;

void Gallery::Start() {
    Music::Choose("home");
    Music::FadeIn(1);
    Show(0);
}

void Gallery::Update() {
    sinceTurned += Time::Delta();
    if (sinceTurned >= secondsAPage) Next();
}

void Gallery::Show(int page) {
    int const count = static_cast<int>(pages.size());
    int const before = std::exchange(shown, (page + count) % count);
    sinceTurned = 0;
    for (int i = 0; i < count; ++i) pages[static_cast<std::size_t>(i)]->SetActive(i == shown);

    SceneObject& now = *pages[static_cast<std::size_t>(shown)];
    if (before == shown) return;
    Audio::Play("whoosh", 0.5f);
    now.Transform().SetAnchoredPosition({page > before ? 640.f : -640.f, 0});
    Tweens::MoveAnchored(now, {0, 0}, 0.45f)->SetEase(Ease::OutCubic);
}
