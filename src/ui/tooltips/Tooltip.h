// A small bubble with a text that shows for a few seconds. It can stand over a point of the world without leaving the
// screen.
#pragma once
#include "engine/objects/Component.h"

#include <optional>

template <class T> struct Describe;
class Text;

class Tooltip : public Component {
public:
    static constexpr float DURATION = 3;
    static constexpr float MIN_DISTANCE_TO_SCREEN_EDGE_WHEN_FOLLOWING_X_POS = 4;

    void SetText(std::string_view text);
    void SetWorldXPositionToFollow(float x);
    // While it shows, its time is not started again.
    void Show();
    void Hide();

    void OnEnable() override { FollowPosition(); }
    void OnDisable() override { Hide(); }
    void LateUpdate() override { FollowPosition(); }

private:
    friend struct Describe<Tooltip>;
    void FollowPosition();

    Ref<Text> tooltipText;
    bool showing = false;
    std::optional<float> xToFollow; // in the parent's space, where it stays true when the window changes
};
