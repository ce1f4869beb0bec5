/*
 * Registers the component with its two described fields and, while the quick-hits test is active,
 * switches the surplus icons off and spreads the remaining one over its parent.
 */
#include "ui/widgets/MultiGemIconHider.h"

#include "data/settings/ABTests.h"
#include "engine/assets/Registered.h"

template <> struct Describe<MultiGemIconHider> {
    static constexpr std::string_view name = "MultiGemIconHider";
    static constexpr FieldList fields{Member<&MultiGemIconHider::iconsToHide>,
                                      Member<&MultiGemIconHider::iconToCentre>};
};
template struct Registered<MultiGemIconHider>;

void MultiGemIconHider::Awake() {
    if (!ABTests::IsActive(ABTests::QUICK_HITS_UX)) return;
    for (auto const& icon : iconsToHide) icon->SetActive(false);
    RectTransform& rect = iconToCentre->Transform();
    rect.SetPivot({0.5f, 0.5f});
    // Corner-to-corner anchors tie the rect to its parent's edges.
    rect.SetAnchors({0, 0}, {1, 1});
    rect.SetAnchoredPosition({});
    rect.SetRotation(0);
}
