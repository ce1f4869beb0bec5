/*
 * Asks the graphic on the same object, if there is one, for a new mesh.
 */
#include "engine/graphics/MeshEffect.h"

#include "engine/objects/SceneObject.h"

void MeshEffect::MarkGraphicDirty() {
    if (Graphic* const graphic = Owner().Get<Graphic>()) graphic->MarkDirty();
}
