/*
 * Draws one step of the streak by choosing between two fills, tinting them and switching the pulse
 * on or off.
 */
#include "events/giftboxes/screens/banners/FreeBoxProgressSegment.h"

#include "ui/ScreenKit.h"

template <> struct Describe<FreeBoxProgressSegment> {
    using Self = FreeBoxProgressSegment;
    static constexpr std::string_view name = "FreeBoxProgressSegment";
    static constexpr FieldList fields{
        Member<&Self::emptyFillColor>,
        Member<&Self::normalFill>,
        Member<&Self::finalFill>,
        Member<&Self::fillAnimator>,
    };
};
template struct Registered<FreeBoxProgressSegment>;

void FreeBoxProgressSegment::UpdateFill(bool isFinal, bool isEmpty, bool animate) {
    normalFill->Owner().SetActive(!isFinal);
    finalFill->Owner().SetActive(isFinal);
    // Both fills get the tint, so the visible one is right whichever it is. White leaves a
    // sprite's own colours unchanged.
    for (auto const& fill : {normalFill, finalFill}) fill->SetTint(isEmpty ? emptyFillColor : Color{1, 1, 1, 1});
    fillAnimator->SetEnabled(animate);
}
