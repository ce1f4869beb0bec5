/*
 * Fills in one row's reward: two background sprites, the item with its amount, and a check mark
 * for a reward already earned.
 */
#include "events/puzzles/screens/SetLtoRowRewardView.h"

#include "rewards/screens/items/ItemAmountDisplay.h"
#include "ui/ScreenKit.h"

template <> struct Describe<View::SetLtoRowRewardView> {
    using Self = View::SetLtoRowRewardView;
    static constexpr std::string_view name = "SetLtoRowRewardView";
    static constexpr FieldList fields{Member<&Self::rowRewardBackground>, Member<&Self::rowRewardBackdrop>,
                                      Member<&Self::itemAmountDisplay>, Member<&Self::checkmark>};
};
template struct Registered<View::SetLtoRowRewardView>;

void View::SetLtoRowRewardView::Initialize(std::shared_ptr<Sprite const> const& background,
                                           std::shared_ptr<Sprite const> const& backdrop,
                                           Model::ItemAmountWithData const& reward, bool replaceByAlt, bool hasEarned) {
    rowRewardBackground->SetSprite(background);
    rowRewardBackdrop->SetSprite(backdrop);
    // An amount of 1 is left unwritten, and a cosmetic shows no amount at all, whatever its
    // number.
    itemAmountDisplay->Initialize(reward, {.HideAmountTextIfOneOrLess = true,
                                           .HideAmountTextForTypes = {Model::Item::Types::Cosmetic},
                                           .ReplaceByAlt = replaceByAlt});
    // Set either way, so that initializing a used view again also takes away a check mark that
    // EnableCheckmark had put there.
    checkmark->SetActive(hasEarned);
}
