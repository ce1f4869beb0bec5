/*
 * Fills an information dialog whose pages sit in a carousel: one on the collection's progress and
 * reward, and, if the data has it, one listing what is left with the odds. Data flows downwards
 * through Initialize calls, from the dialog to its pages, from the odds page to one element per
 * section, and from there to one row per entry. Each level destroys the objects it made earlier
 * before it makes new ones, so filling it again leaves no duplicates. Optional values decide which
 * columns and blocks are visible.
 */
#include "events/capsules/screens/dialogs/VedodovurInfoModal.h"

#include "core/collections/ListExtensions.h"
#include "events/capsules/screens/VedodovurMachineView.h"
#include "rewards/screens/items/ItemIconHelper.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/lists/GenericCarousel.h"

// The class's friend declaration lets this list name private fields; the same holds for the four
// descriptions below.
template <> struct Describe<VedodovurInfoModal> {
    using Self = VedodovurInfoModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "VedodovurInfoModal";
    static constexpr FieldList fields{
        Member<&Self::carouselContentInstantiator>,
        Member<&Self::carousel>,
    };
};
template struct Registered<VedodovurInfoModal>;

template <> struct Describe<VedodovurInfoModalInfoSection> {
    using Self = VedodovurInfoModalInfoSection;
    static constexpr std::string_view name = "VedodovurInfoModalInfoSection";
    static constexpr FieldList fields{
        Member<&Self::closeButton>,
        Member<&Self::completionRewardContainer>,
        Member<&Self::collectionCompleteRewardBlurb>,
        Member<&Self::titleText>,
        Member<&Self::numItemsCollectedDisplay>,
    };
};
template struct Registered<VedodovurInfoModalInfoSection>;

template <> struct Describe<VedodovurInfoModalOddsSection> {
    using Self = VedodovurInfoModalOddsSection;
    static constexpr std::string_view name = "VedodovurInfoModalOddsSection";
    static constexpr FieldList fields{
        Member<&Self::oddsElementsInstantiator>,
        Member<&Self::quantityColumnHeader>,
        Member<&Self::oddsColumnHeader>,
        Member<&Self::closeButton>,
        Member<&Self::titleText>,
    };
};
template struct Registered<VedodovurInfoModalOddsSection>;

template <> struct Describe<VedodovurInfoModalOddsSectionElement> {
    using Self = VedodovurInfoModalOddsSectionElement;
    static constexpr std::string_view name = "VedodovurInfoModalOddsSectionElement";
    static constexpr FieldList fields{
        Member<&Self::rowsInstantiator>,     Member<&Self::oddsColumnHeader>, Member<&Self::quantityColumnHeader>,
        Member<&Self::rowsSectionContainer>, Member<&Self::titleText>,        Member<&Self::oddsText>,
        Member<&Self::quantityText>,
    };
};
template struct Registered<VedodovurInfoModalOddsSectionElement>;

template <> struct Describe<VedodovurInfoModalOddsSectionElementRow> {
    using Self = VedodovurInfoModalOddsSectionElementRow;
    static constexpr std::string_view name = "VedodovurInfoModalOddsSectionElementRow";
    static constexpr FieldList fields{
        Member<&Self::oddsColumn>,
        Member<&Self::titleText>,
        Member<&Self::oddsText>,
        Member<&Self::quantityText>,
    };
};
template struct Registered<VedodovurInfoModalOddsSectionElementRow>;

namespace {

// "12.50%"; a chance never reads as none.
void ShowOdds(SceneObject& column, Text& text, std::optional<float> odds) {
    // Presence decides, not size: odds of 0 still show the column, while missing odds hide it and
    // leave the old text untouched.
    column.SetActive(odds.has_value());
    if (odds) text.SetText(TextFormatter::RoundedPercent(*odds, 2, true, true));
}

}

void VedodovurInfoModal::Initialize(Data const& data) {
    SetCloseAndBackButtonAction([this] { Dismiss(); });
    // The pages have to exist before the carousel can select the first of them.
    SetUpSections(data);
    carousel->SelectCarouselItem(0, false);
}

// Makes the pages in carousel order: the information page is always index 0, and the odds page, if
// there is one, index 1.
void VedodovurInfoModal::SetUpSections(Data const& data) {
    // Each page has a close button of its own, so each gets a copy of this callback.
    Callback const close = [this] { Dismiss(); };
    auto const& shown = data.DisplayedViewData;
    carouselContentInstantiator->DestroyAllObjects();
    auto const& reward = shown.MachineCompleteReward;
    // Only the item of the completion reward is passed on; an absent reward stays absent and hides
    // the blurb on the page.
    carouselContentInstantiator->InstantiateByDictionary<VedodovurInfoModalInfoSection>("info_section")
        ->Initialize(data.MachineOrEventName, shown.NumCapsulesRemaining, shown.NumCapsulesTotal,
                     reward ? std::optional(reward->Item) : std::nullopt, close);
    if (shown.SeeAllViewData)
        carouselContentInstantiator->InstantiateByDictionary<VedodovurInfoModalOddsSection>("odds_section")
            ->Initialize(data.MachineOrEventName, *shown.SeeAllViewData, close);
    // Comes last, because the carousel is given the objects that the instantiator holds at this
    // moment. A page added after this line would not be in it.
    carousel->Initialize(carouselContentInstantiator->InstantiatedObjects());
}

// The two counts are both plain ints, remaining before total, so the compiler won't notice if a
// caller swaps them.
void VedodovurInfoModalInfoSection::Initialize(std::string const& machineOrEventName, int numCapsulesRemaining,
                                               int numCapsulesTotal,
                                               std::optional<Model::ItemAmountWithData> const& completionReward,
                                               Callback close) {
    closeButton->SetAction(std::move(close));
    numItemsCollectedDisplay->Initialize(numCapsulesRemaining, numCapsulesTotal);
    titleText->SetText(TranslationStore::Format("vedodovur_event.info_modal.title", {machineOrEventName}));
    // Set in both cases, so a page without a reward also hides a blurb that was visible before.
    collectionCompleteRewardBlurb->SetActive(completionReward.has_value());
    if (completionReward) ItemIconHelper::Instance().SetIcon(*completionRewardContainer, *completionReward);
}

// Elements appear in the order of the sections. An empty list leaves the page with its title and
// both column headers hidden.
void VedodovurInfoModalOddsSection::Initialize(std::string const& machineOrEventName, Sections const& sections,
                                               Callback close) {
    closeButton->SetAction(std::move(close));
    titleText->SetText(TranslationStore::Format("vedodovur_view.all_items_modal.title", {machineOrEventName}));
    SetUpColumnHeaders(sections);
    oddsElementsInstantiator->DestroyAllObjects();
    for (auto const& section : sections)
        oddsElementsInstantiator->InstantiateOneOfMany<VedodovurInfoModalOddsSectionElement>()->Initialize(section);
}

// A header is shown as soon as one section has something to put under it, even if the others leave
// that column blank.
void VedodovurInfoModalOddsSection::SetUpColumnHeaders(Sections const& sections) {
    // A total counts when it is present, even if it is 0. Any row is enough as well, since a row
    // always has a number left.
    quantityColumnHeader->SetActive(ListExtensions::Exists(
        sections, [](auto const& section) { return section.TotalNumLeft || !section.Rows.empty(); }));
    // Rows may lack odds, so they are checked one by one. A section without total odds whose
    // second row has some still turns the header on.
    oddsColumnHeader->SetActive(ListExtensions::Exists(sections, [](auto const& section) {
        return section.TotalOdds ||
               ListExtensions::Exists(section.Rows, [](auto const& row) { return bool(row.Odds); });
    }));
}

// Shows the section's totals and then its rows. Either total may be missing, and each hides its
// own column without affecting the other.
void VedodovurInfoModalOddsSectionElement::Initialize(VedodovurSeeAllViewSectionData const& section) {
    titleText->SetText(section.HeaderTitle);
    ShowOdds(*oddsColumnHeader, *oddsText, section.TotalOdds);
    quantityColumnHeader->SetActive(section.TotalNumLeft.has_value());
    // The text is set only when there is a total, as reading an empty optional is undefined
    // behaviour.
    if (section.TotalNumLeft) quantityText->SetText(TextFormatter::NumLeft(*section.TotalNumLeft));
    // A section without rows hides the whole container and shows just its title and totals.
    rowsSectionContainer->SetActive(!section.Rows.empty());
    rowsInstantiator->DestroyAllObjects();
    for (auto const& row : section.Rows)
        rowsInstantiator->InstantiateOneOfMany<VedodovurInfoModalOddsSectionElementRow>()->Initialize(row);
}

// Unlike the section's total, the number left isn't optional here, so its column is never switched
// off; only the odds can be missing.
void VedodovurInfoModalOddsSectionElementRow::Initialize(VedodovurSeeAllViewRowData const& row) {
    titleText->SetText(row.RowTitle);
    ShowOdds(*oddsColumn, *oddsText, row.Odds);
    quantityText->SetText(TextFormatter::NumLeft(row.NumLeft));
}
