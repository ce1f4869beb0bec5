/*
 * Three components fit rectangles to the margins that `SafeAreaHelper` reads from the device type.
 * `SafeAreaUpdater` writes absolute offsets, so it can run again and again with the same result.
 * The other two add to what the template set, so a second run would add the margin twice; they
 * work in `Start`.
 */
#include "ui/layout/SafeArea.h"

#include "engine/assets/Registered.h"

template <> struct Describe<SafeAreaUpdater> {
    static constexpr std::string_view name = "SafeAreaUpdater";
    static constexpr FieldList fields{Member<&SafeAreaUpdater::ignoreBottom>};
};
template struct Registered<SafeAreaUpdater>;

template <> struct Describe<SafeAreaPaddingAdder> {
    static constexpr std::string_view name = "SafeAreaPaddingAdder";
    static constexpr FieldList fields{Member<&SafeAreaPaddingAdder::addTopPadding>,
                                      Member<&SafeAreaPaddingAdder::addBottomPadding>};
};
template struct Registered<SafeAreaPaddingAdder>;

template <> struct Describe<SafeAreaBottomSizeReducer> {
    static constexpr std::string_view name = "SafeAreaBottomSizeReducer";
    static constexpr FieldList fields{Member<&SafeAreaBottomSizeReducer::increaseBottomSizeInsteadOfReducing>};
};
template struct Registered<SafeAreaBottomSizeReducer>;

void SafeAreaUpdater::Update() {
    RectTransform& rect = Transform();
    // Inward is negative for the upper edge: margins of 40 above and 20 below give y offsets of
    // -40 and 20. The x offsets stay.
    rect.SetOffsets({rect.OffsetMin().x, ignoreBottom ? 0 : SafeAreaHelper::GetBottomMargin()},
                    {rect.OffsetMax().x, -SafeAreaHelper::GetTopMargin()});
}

void SafeAreaPaddingAdder::Start() {
    float const padding = (addTopPadding ? SafeAreaHelper::GetTopMargin() : 0) +
                          (addBottomPadding ? SafeAreaHelper::GetBottomMargin() : 0);
    Transform().SetSizeDelta(Transform().SizeDelta() + Vector2{0, padding});
}

void SafeAreaBottomSizeReducer::Start() {
    float const margin = SafeAreaHelper::GetBottomMargin();
    RectTransform& rect = Transform();
    // With a margin of 20, a lower offset of 0 becomes 20, or -20 when the flag is set.
    rect.SetOffsets(rect.OffsetMin() + Vector2{0, increaseBottomSizeInsteadOfReducing ? -margin : margin},
                    rect.OffsetMax());
}
