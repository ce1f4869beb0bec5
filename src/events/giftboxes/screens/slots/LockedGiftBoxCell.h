// The slot that comes with the premium season pass, for who does not have it yet.
#pragma once
#include "engine/objects/Component.h"

class JButton;
namespace Model {
struct PlayerBattlePass;
}

namespace View {

class LockedGiftBoxCell : public Component {
public:
    // A tap offers the pass.
    void Initialize(Model::PlayerBattlePass const& pass, bool enableInteractivity);

private:
    friend struct Describe<LockedGiftBoxCell>;

    Ref<JButton> button;
};

}
