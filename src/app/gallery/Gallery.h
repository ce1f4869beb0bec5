// A walk through all that the game is drawn with: screens, texts, controls, effects and motion, a page each. What a
// developer looks at after changing any of them.
#pragma once
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

template <class T> struct Describe;

class Gallery : public Component {
public:
    void Next() { Show(shown + 1); }
    void Back() { Show(shown - 1); }
    void Show(int page);
    // Brings the whole game into another of `languages`.
    void Speak(int language);

    void Start() override;
    // Turns the page by itself while nobody does.
    void Update() override;

private:
    friend struct Describe<Gallery>;
    std::vector<Ref<SceneObject>> pages;
    std::vector<std::string> languages;
    float secondsAPage = 4;

    int shown = 0;
    float sinceTurned = 0;
};
