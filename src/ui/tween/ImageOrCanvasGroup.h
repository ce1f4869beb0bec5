// Something that can fade: one picture, or a whole group.
#pragma once
#include "engine/graphics/CanvasGroup.h"
#include "engine/graphics/Image.h"
#include "engine/objects/SceneObject.h"

// The constructors set exactly one of the two references. Each method asks `image` first and
// otherwise uses `canvasGroup` without a test, so the wrapped component must live as long as this
// object is used.
class ImageOrCanvasGroup {
public:
    ImageOrCanvasGroup(Image& picture)
        : image(picture) {}
    ImageOrCanvasGroup(CanvasGroup& group)
        : canvasGroup(group) {}

    float Alpha() const { return image ? image->Tint().a : canvasGroup->Alpha(); }
    void SetAlpha(float alpha) const { image ? image->SetAlpha(alpha) : canvasGroup->SetAlpha(alpha); }
    SceneObject& TargetObject() const { return image ? image->Owner() : canvasGroup->Owner(); }
    RectTransform& LayoutRect() const { return TargetObject().Transform(); }

private:
    Ref<Image> image;
    Ref<CanvasGroup> canvasGroup;
};
