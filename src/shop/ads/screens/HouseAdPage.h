// One house ad on screen. The game's time stands still below it, so the page moves by real time. A rewarded ad can be
// left early, without its reward; an interstitial can be closed at once and ends by itself.
#pragma once
#include "engine/values/Describe.h"
#include "ui/SystemSheet.h"

#include <functional>
#include <vector>

class Image;
class JButton;
class Text;

class HouseAdPage : public SystemSheet {
public:
    static constexpr float REWARDED_SECONDS = 6;
    static constexpr float INTERSTITIAL_SECONDS = 4;

    static void Open(std::string const& subject, bool rewarded, std::function<void(bool watchedToTheEnd)> onClose);

    void Update() override;
    void OnDestroy() override;

private:
    friend struct Describe<HouseAdPage>;

    void OnBackKey() override { Close(); }
    void Begin(std::string const& subject);
    void ShowProgress();
    void MovePoster();
    void Close();
    float Duration() const { return rewarded ? REWARDED_SECONDS : INTERSTITIAL_SECONDS; }
    bool Finished() const { return elapsed >= Duration(); }

    Ref<SceneObject> posterSlot;
    Ref<SceneObject> rays;
    Ref<Image> progress;
    Ref<Text> status;
    Ref<JButton> closeButton;
    Ref<JButton> continueButton;

    std::vector<Ref<SceneObject>> figures;
    bool rewarded = false;
    float elapsed = 0;
    float timeScaleBefore = 1;
    std::function<void(bool)> onClose;
};
