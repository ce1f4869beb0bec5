// A tile of a picture: still covered, next to be bought, or gone, so that the picture shows.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

class Animator;
class Image;
struct Sprite;
template <class T> struct Describe;

namespace View {

struct SetLtoTileData {
    enum class InitialStateEnum { Locked, Unlocked, Revealed };

    std::shared_ptr<Sprite const> LockedBackground;
    std::shared_ptr<Sprite const> UnlockedBackground;
    InitialStateEnum InitialState = InitialStateEnum::Locked;
};

class SetLtoTile : public Component {
public:
    using Data = SetLtoTileData;
    void Initialize(Data const& data);
    void Start() override;

    // On to the next state.
    void Animate(Callback onComplete);
    void OnAnimationComplete();

private:
    friend struct Describe<SetLtoTile>;

    Ref<Animator> animator;
    Ref<Image> lockedBackground;
    Ref<Image> unlockedBackground;

    Data::InitialStateEnum initialState = Data::InitialStateEnum::Locked;
    Callback onAnimated;
};

}
