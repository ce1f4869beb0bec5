/*
 * After being enabled, waits for a frame's end and then hands the reference's size and both flags
 * to `FitDimensions`.
 */
#include "ui/layout/SizeFitter.h"

#include "core/scene/LayoutExtensions.h"
#include "engine/assets/Registered.h"
#include "engine/frame/Waiting.h"

template <> struct Describe<SizeFitter> {
    static constexpr std::string_view name = "SizeFitter";
    static constexpr FieldList fields{Member<&SizeFitter::referenceTransform, Optional>, Member<&SizeFitter::fitHeight>,
                                      Member<&SizeFitter::fitWidth>};
};
template struct Registered<SizeFitter>;

void SizeFitter::OnEnable() {
    Waiting::AtFrameEnd(*this, 1, [this] {
        // The reference is optional, and its size is read here and not in `OnEnable`, when it may
        // not be laid out yet.
        if (referenceTransform)
            LayoutRectExtensions::FitDimensions(Transform(), referenceTransform->Transform().Size(), fitHeight,
                                                fitWidth);
    });
}
