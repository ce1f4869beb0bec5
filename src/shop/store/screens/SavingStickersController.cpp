/*
 * Writes a percentage and its wording on a sticker and hides the sticker when there is nothing to
 * boast of. The amount and the plus sign are remembered, and each change to either redraws the
 * number and decides visibility anew, so they may be set in any order. The wordings differ in
 * which figure they take: the bonus or the saved percentage.
 */
#include "shop/store/screens/SavingStickersController.h"

#include "data/settings/SettingsStore.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<View::SavingStickersController> {
    static constexpr std::string_view name = "SavingStickersController";
    static constexpr FieldList fields{
        Member<&View::SavingStickersController::amount>,
        Member<&View::SavingStickersController::description>,
        Member<&View::SavingStickersController::showPlusSymbol>,
    };
};
template struct Registered<View::SavingStickersController>;

namespace View {

void SavingStickersController::ShowBonusSticker(Model::Purchase const& purchase,
                                                StoreItemHelper::SegmentPurchases const& segmentPurchases) {
    ShowBonusSticker(StoreItemHelper::CalculateSavingsAsSet(purchase, segmentPurchases));
}

void SavingStickersController::Show(std::string_view descriptionKey, int percent) {
    description->SetText(TranslationStore::GetText(descriptionKey));
    currentlyShownAmount = percent;
    ShowIfGreaterThanZero();
}

void SavingStickersController::ShowOfferSticker(SavingsDiscount savings) {
    using Model::Settings;
    // The order is the precedence: if the settings for both "off" and "bonus" are on, "off" wins
    // because it stands earlier. ShowBonusSticker has two overloads, and the pointer type in this
    // table picks the one that takes a SavingsDiscount.
    constexpr std::pair<Settings::Name, void (SavingStickersController::*)(SavingsDiscount)> wordings[]{
        {Settings::LTO_DISCOUNT_STICKERS_LANG_OFF_EXCLAIMED, &SavingStickersController::ShowOffExclaimedSticker},
        {Settings::LTO_DISCOUNT_STICKERS_LANG_FREE_EXCLAIMED, &SavingStickersController::ShowFreeExclaimedSticker},
        {Settings::LTO_DISCOUNT_STICKERS_LANG_MORE_EXCLAIMED, &SavingStickersController::ShowMoreExclaimedSticker},
        {Settings::LTO_DISCOUNT_STICKERS_LANG_BONUS, &SavingStickersController::ShowBonusSticker},
        {Settings::LTO_DISCOUNT_STICKERS_LANG_SAVINGS, &SavingStickersController::ShowSavingsSticker},
    };
    // If no wording is switched on, the loop shows nothing, and without this call the sticker of
    // an earlier offer would stay.
    Hide();
    for (auto const& [setting, show] : wordings)
        if (SettingsStore::GetBool(setting)) {
            (this->*show)(savings);
            break;
        }
    // This redraws the amount just set, and leaves the sticker hidden if that is 0. The sign stays
    // as set for later stickers on this component too.
    SetPlusSymbol(SettingsStore::GetBool(Settings::LTO_DISCOUNT_STICKERS_SHOW_PLUS_SYMBOL_BEFORE_PERCENTAGE));
}

void SavingStickersController::Hide() {
    currentlyShownAmount = 0;
    ShowIfGreaterThanZero();
}

void SavingStickersController::SetPlusSymbol(bool on) {
    showPlusSymbol = on;
    ShowIfGreaterThanZero();
}

void SavingStickersController::ShowIfGreaterThanZero() {
    amount->SetText((showPlusSymbol ? "+" : "") + TextFormatter::WholePercent(currentlyShownAmount));
    // Zero and negative amounts hide the sticker, though their text is still written; an amount of
    // 1 is enough to show it.
    Owner().SetActive(currentlyShownAmount > 0);
}

}
