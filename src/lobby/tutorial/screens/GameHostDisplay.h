// The host of the show, in the style that the player's group is shown.
#pragma once
#include "engine/objects/Component.h"

#include <memory>
#include <string>

// Declares a component that turns a host and a pose into one of its sprites, either given singly
// or bundled in GameHostData.
template <class T> struct Describe;
class Image;
struct Sprite;

enum class GameHost { OrwenHalbrecht };
enum class GameHostPose { HeadAndShoulders };

// SetImage reads the host and the pose from it, but not the name.
struct GameHostData {
    GameHost Host = GameHost::OrwenHalbrecht;
    GameHostPose Pose = GameHostPose::HeadAndShoulders;
    std::string HostName;
};

class GameHostDisplay : public Component {
public:
    void SetImage(GameHost host, GameHostPose pose);
    void SetImage(GameHostData const& data) { SetImage(data.Host, data.Pose); }

private:
    friend struct Describe<GameHostDisplay>;

    void SetOrwenHalbrechtPose(GameHostPose pose);

    // One sprite for each style; SetOrwenHalbrechtPose puts one of them into headAndShoulders.
    std::shared_ptr<Sprite const> painterly;
    std::shared_ptr<Sprite const> stylized;
    std::shared_ptr<Sprite const> real;
    Ref<Image> headAndShoulders;
};
