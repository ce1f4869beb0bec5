// How many gems the bank holds, up to a full one, with a mark where it can be opened.
#pragma once
#include "engine/objects/Component.h"

template <class T> struct Describe;
class Image;
class ProgressBar;
struct Sprite;

class PiggyBankProgressBar : public Component {
public:
    void Initialize(std::int64_t ready, std::int64_t max);
    void SetProgress(float progress);
    void OnRectangleChanged() override { SetReadyProgressIndicatorPosition(); }

private:
    friend struct Describe<PiggyBankProgressBar>;
    void SetReadyProgressIndicatorPosition();

    Ref<ProgressBar> progressBar;
    Ref<SceneObject> readyProgressIndicator;
    Ref<Image> sliderFillBackground;
    Ref<SceneObject> readyStatusIcon;
    Ref<SceneObject> notReadyStatusIcon;
    std::shared_ptr<Sprite const> readyBackground;
    std::shared_ptr<Sprite const> notReadyBackground;

    std::int64_t maxProgress = 0;
    std::int64_t readyProgress = 0;
};
