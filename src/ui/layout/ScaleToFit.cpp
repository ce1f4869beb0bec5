/*
 * Compares the room with the content's own unscaled size and takes the smaller ratio, so the shape
 * is kept.
 */
#include "ui/layout/ScaleToFit.h"

#include "engine/assets/Registered.h"
#include "engine/objects/SceneObject.h"

template <> struct Describe<ScaleToFit> {
    static constexpr std::string_view name = "ScaleToFit";
    static constexpr FieldList fields{Member<&ScaleToFit::content>};
};
template struct Registered<ScaleToFit>;

void ScaleToFit::Fit() {
    Vector2 const room = Transform().Size();
    Vector2 const own = content->Transform().Size();
    if (own.x <= 0 || own.y <= 0) return;
    // Room of 300 by 200 for content of 100 by 100 gives min(3, 2) = 2. Negative room gives 0, not
    // a mirrored child.
    float const factor = std::max(0.f, std::min(room.x / own.x, room.y / own.y));
    content->Transform().SetScale({factor, factor});
}
