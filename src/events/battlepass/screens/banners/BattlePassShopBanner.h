// The season pass in the shop, for who has not bought it yet. Its template comes with the art of the season.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"

class JButton;
namespace Model {
struct PlayerBattlePass;
}

namespace View {
class SimpleClock;

class BattlePassShopBanner : public Component {
public:
    void Initialize(Callback onClickAction, Model::PlayerBattlePass const& playerBattlePass);

private:
    friend struct Describe<BattlePassShopBanner>;

    Ref<JButton> button;
    Ref<SimpleClock> timer;
};

}
