/*
 * Writes a discount into a text label and can stretch the label over its parent. The replay
 * variant adds a pulse, and a third component holds an ordered list of places for a moving tag.
 */
#include "match/results/screens/dialogs/DiscountTag.h"

#include "match/results/discount/ReplayDiscountDiscounter.h"
#include "ui/ScreenKit.h"

template <> struct Describe<DiscountTag> {
    static constexpr std::string_view name = "DiscountTag";
    static constexpr FieldList fields{Member<&DiscountTag::discountText>};
};
template struct Registered<DiscountTag>;

template <> struct Describe<ReplayDiscountTag> {
    using Base = DiscountTag;
    static constexpr std::string_view name = "ReplayDiscountTag";
    static constexpr FieldList<> fields{};
};
template struct Registered<ReplayDiscountTag>;

template <> struct Describe<DiscountTagAnimationKeyFrames> {
    using Self = DiscountTagAnimationKeyFrames;
    static constexpr std::string_view name = "DiscountTagAnimationKeyFrames";
    static constexpr FieldList fields{Member<&Self::keyFramesOrdered>};
};
template struct Registered<DiscountTagAnimationKeyFrames>;

void DiscountTag::Initialize(float discountPercent, bool resizeToParent) {
    if (resizeToParent) ResizeToParent();
    // Takes a fraction, so a quarter off is passed as 0.25 and not as 25; AsPercent converts it
    // for the translated text.
    discountText->SetText(TranslationStore::Format("replay_discount.discount_tag",
                                                   {ReplayDiscountDiscounter::AsPercent(discountPercent)}));
}

// Copies the parent's size once, so a parent that is resized later needs another call.
void DiscountTag::ResizeToParent() { Transform().SetSize(Owner().Parent()->Transform().Size()); }

// Needs an Animator on the same object as the tag.
void ReplayDiscountTag::StartIdleAnimation() { Ref(Owner().Get<Animator>())->SetTrigger("StartPulse"); }
