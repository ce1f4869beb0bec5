/*
 * Places the avatar at the height of a row and slides it from one row to another. Both ways only
 * set the two rows and the share of the way between them, from which KeepToRow works out the
 * height anew every frame. StandAt should come before the first MoveTo, as nothing moves until
 * both rows are known.
 */
#include "events/streaks/screens/LadderAvatar.h"

#include "core/scene/LayoutExtensions.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "ui/ScreenKit.h"
#include "ui/sound/SoundManager.h"

template <> struct Describe<LadderAvatar> {
    static constexpr std::string_view name = "LadderAvatar";
    static constexpr FieldList fields{Member<&LadderAvatar::avatar>};
};
template struct Registered<LadderAvatar>;

void LadderAvatar::Initialize() {
    avatar->InitializeForLocalUser();
    avatar->ToggleFrameSpin(false);
}

void LadderAvatar::StandAt(SceneObject& anchor) {
    // A slide still running would go on writing to way and pull the avatar off its new row.
    move.Cancel();
    from = to = anchor;
    way = 1;
    // Last among its siblings, the avatar is drawn over the rows beside it.
    Owner().SetAsLastSibling();
    KeepToRow();
}

void LadderAvatar::MoveTo(SceneObject& anchor, Callback onComplete) {
    constexpr float seconds = 0.5f;
    move.Cancel();
    // The old goal becomes the start, so consecutive moves join up row by row.
    from = std::exchange(to, anchor);
    SoundManager::PlaySound("whoosh");
    move = Tweens::Value(Owner(), 0, 1, seconds,
                         [this](float done) {
                             way = done;
                             // InOutBack swings past both ends, so way briefly falls below 0 and
                             // rises above 1. std::lerp carries on beyond the rows then, which
                             // gives the overshoot.
                             KeepToRow();
                         })
               ->SetEase(Ease::InOutBack)
               .SetOnComplete(std::move(onComplete));
}

void LadderAvatar::KeepToRow() {
    if (!from || !to) return;
    auto const heightOf = [this](SceneObject const& row) {
        // Converted into the parent's space, since rows need not share the avatar's parent. With
        // rows at 100 and 250, a way of 0.5 gives 175.
        return row.Transform().To(Owner().Parent()->Transform(), {}).y;
    };
    TransformExtensions::SetLocalPositionY(Transform(), std::lerp(heightOf(*from), heightOf(*to), way));
}
