/*
 * Fills one panel of expert cards, either for a stage or for the limited-time experts. Initialize
 * creates the cards, picks the title and artwork and ends in UpdateDisplay, which can be run again
 * whenever the player's cards or experts change. Both walk the same card list, in which a stage's
 * legendary expert also has its place, although its card is a fixed one of the panel and is not
 * instantiated. The number of owned regular experts found on that walk feeds the legendary texts
 * and decides whether a limited-time panel is visible.
 */
#include "lobby/experts/screens/tab/ExpertSection.h"

#include "data/settings/Settings.h"
#include "data/settings/SettingsStore.h"
#include "engine/layout/GridGroup.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/stages/records/Stage.h"
#include "rewards/PlayerItemStore.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

template <> struct Describe<View::ExpertSection> {
    using Self = View::ExpertSection;
    static constexpr std::string_view name = "ExpertSection";
    // Where a key differs from its member's name it is spelled out with Field; the others go by
    // Member.
    static constexpr FieldList fields{
        Field{"stageBackgrounds", &Self::stageBackgroundSprites},
        Member<&Self::stageEmblems>,
        Field{"columnsWithLegendary", &Self::gridConstraintCountWithLegendary},
        Field{"columnsWithoutLegendary", &Self::gridConstraintCountWithoutLegendary},
        Field{"cards", &Self::expertListInstantiator},
        Field{"grid", &Self::expertListGrid},
        Field{"title", &Self::titleText},
        Field{"emblem", &Self::emblemImage},
        Field{"stageBackground", &Self::stageBackgroundImage},
        Field{"legendary", &Self::legendaryExpertSection},
        Member<&Self::legendaryCard>,
        Field{"locked", &Self::legendaryLockedTextContainer},
        Field{"starsUntil", &Self::legendaryStarsUntilTextContainer},
        Field{"upgrade", &Self::legendaryUpgradeContainer},
        Field{"obtained", &Self::expertsObtainedForLegendaryText},
        Field{"starsMissing", &Self::starsTillUpgradeAmountText},
    };
};
template struct Registered<View::ExpertSection>;

namespace View {

void ExpertSection::Initialize(std::vector<ExpertRow> const& experts, bool limitedTime,
                               ExpertMenuItem::ClickAction onClick) {
    isLimitedTimeExpertSection = limitedTime;
    onItemClickedAction = std::move(onClick);
    // Just the first legendary expert of a stage gets the special card. In a limited-time section
    // `legendaryExpert` stays null, so the loop below gives a legendary one an ordinary card too.
    auto const legendary = std::ranges::find_if(experts, &Model::Expert::Legendary);
    if (!limitedTime && legendary != experts.end()) legendaryExpert = *legendary;

    for (auto const& expert : experts)
        if (expert != legendaryExpert) AddNewExpert(expert);
    // Added after the loop, which keeps the legendary card at the end of the list.
    if (legendaryExpert) AddCard(*legendaryCard, legendaryExpert);
    legendaryExpertSection->SetActive(HasLegendaryExpert());
    expertListGrid->SetColumns(legendaryExpert ? gridConstraintCountWithLegendary
                                               : gridConstraintCountWithoutLegendary);

    // The first expert stands for the whole list, so the caller must pass experts of one stage.
    // With no stage, the limited-time title is used and the background is hidden.
    auto const stage = limitedTime || experts.empty() ? nullptr : experts.front()->UnlockStage();
    titleText->SetText(stage ? stage->Name() : TranslationStore::GetText("limited_time_experts_title"));
    stageBackgroundImage->Owner().SetActive(stage != nullptr);
    if (stage) {
        stageBackgroundImage->SetSprite(stageBackgroundSprites->Get(stage->Reference));
        emblemImage->SetSprite(stageEmblems->Get(stage->Reference));
    }
    UpdateDisplay();
}

void ExpertSection::AddNewExpert(ExpertRow const& expert) {
    AddCard(*expertListInstantiator->InstantiateOneOfMany<ExpertMenuItem>(), expert);
}

// Puts the card into the list that UpdateDisplay, the timers and CardOf go through; a card left
// out of it would never be refreshed or found.
void ExpertSection::AddCard(ExpertMenuItem& card, ExpertRow const& expert) {
    card.Initialize(expert, PlayerItemStore::GetQuantity(expert->Reference), onItemClickedAction,
                    {.ShowSlider = true,
                     .ShowCornerLevel = true,
                     .ShowCardCount = true,
                     .GreyOutUnowned = true,
                     .ShowMaxLevelBar = true,
                     .ShowSliderStates = true,
                     .ShowTimer = true});
    expertMenuItemList.emplace_back(card);
}

// Recounts from the stores each time, so it may be called as often as needed. The legendary expert
// is refreshed like the rest but not counted as owned here.
void ExpertSection::UpdateDisplay() {
    int owned = 0;
    for (auto const& card : expertMenuItemList) {
        std::string const& reference = card->Expert()->Reference;
        // Asked first: it may turn a card into the expert.
        if (PlayerExpertStore::IsExpertOwned(reference) && card->Expert() != legendaryExpert) ++owned;
        card->Refresh(PlayerItemStore::GetQuantity(reference));
    }
    if (legendaryExpert) UpdateLegendaryTexts(owned);
    // A limited-time section shows once one of its experts is owned. With none owned it needs both
    // a card and the setting that shows all of them. A stage's section is left as it is.
    if (isLimitedTimeExpertSection)
        Owner().SetActive(owned > 0 || (!expertMenuItemList.empty() &&
                                        SettingsStore::GetBool(Model::Settings::SHOW_ALL_LT_EXPERTS_IN_SECTION)));
}

void ExpertSection::UpdateLegendaryTexts(int ownedRegulars) {
    auto const legendary = PlayerExpertStore::Get(legendaryExpert->Reference);
    legendaryLockedTextContainer->SetActive(!legendary);
    // The legendary card is in the list as well, hence the minus one: with 7 cards and 4 regular
    // experts owned, the fraction is made of 4 and 6.
    expertsObtainedForLegendaryText->SetText(
        TextFormatter::Fraction(ownedRegulars, static_cast<int>(expertMenuItemList.size()) - 1));

    bool const canRise = legendary && !legendary->IsMaxLevel();
    // At a cost of 10 with 7 stars, 3 are missing and the "stars until" text shows. With 10 or
    // more stars the result is 0 or less and the upgrade container shows instead. An expert who is
    // not owned or is at the maximum level gives 0 and shows neither.
    int const missingStars = canRise ? legendary->CardCost() - legendary->GetLegendaryStars() : 0;
    legendaryStarsUntilTextContainer->SetActive(missingStars > 0);
    legendaryUpgradeContainer->SetActive(canRise && missingStars <= 0);
    starsTillUpgradeAmountText->SetText(std::to_string(missingStars));
}

void ExpertSection::RefreshTimersOnExperts() {
    for (auto const& card : expertMenuItemList) card->RefreshTimerImages();
}

// Matches by reference and not by pointer; the section keeps its hold on the card that is
// returned.
ExpertMenuItem* ExpertSection::CardOf(std::string_view expertReference) const {
    for (auto const& card : expertMenuItemList)
        if (card->Expert()->Reference == expertReference) return card.Get();
    return nullptr;
}

}
