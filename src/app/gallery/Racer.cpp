// Runs across its track and back, for ever, the way its ease bends the time: a row of them shows how eases differ.
#include "engine/assets/Registered.h"
#include "engine/motion/Tween.h"

class Racer : public Component {
public:
    void Start() override {
        float const track = Owner().Parent()->Transform().Size().x - Transform().Size().x;
        Tweens::MoveAnchored(Owner(), {track, 0}, 1.8f)->SetEase(ease).PingPong(-1);
    }

private:
    friend struct Describe<Racer>;
    Ease ease = Ease::Linear;
};

template <> struct Describe<Racer> {
    static constexpr std::string_view name = "Racer";
    static constexpr FieldList fields{Field{"ease", &Racer::ease}};
};
template struct Registered<Racer>;
