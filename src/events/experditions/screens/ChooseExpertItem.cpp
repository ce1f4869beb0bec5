/*
 * Fills a tile that shows either an expert or an empty place, and tints the two frame images of a
 * rarity sign. The two initializers of the tile switch between its sections and record which
 * expert it stands for, if there is one. After that the selection can be changed alone, because
 * the tile remembers whether its expert was dimmed.
 */
#include "events/experditions/screens/ChooseExpertItem.h"

#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/experts/screens/cards/ExpertMenuItem.h"
#include "lobby/experts/screens/cards/SubjectDisplay.h"
#include "rewards/records/Item.h"
#include "ui/ScreenKit.h"

template <> struct Describe<ChooseExpertItem> {
    using Self = ChooseExpertItem;
    static constexpr std::string_view name = "ChooseExpertItem";
    static constexpr FieldList fields{
        Member<&Self::blankExpertSection>, Member<&Self::expertSection>, Member<&Self::expert>,
        Member<&Self::borderGlow>,         Member<&Self::checkmark>,     Member<&Self::subjectDisplay>,
        Member<&Self::darkeningOverlay>,
    };
};
template struct Registered<ChooseExpertItem>;

template <> struct Describe<ExpertRarityCriteriaIcon> {
    using Self = ExpertRarityCriteriaIcon;
    static constexpr std::string_view name = "ExpertRarityCriteriaIcon";
    // The two dictionaries are listed under names that differ from their members, so renaming a
    // member does not change the listed name.
    static constexpr FieldList fields{
        Field{"insideFrameColors", &Self::insideFrameColorDictionary},
        Field{"outsideFrameColors", &Self::outsideFrameColorDictionary},
        Member<&Self::insideFrameImage>,
        Member<&Self::outsideFrameImage>,
    };
};
template struct Registered<ExpertRarityCriteriaIcon>;

void ChooseExpertItem::InitializeAsExpert(ExpertStore::Row const& shown, Model::Question::SubjectType subject,
                                          Looks const& looks, Callback onClick) {
    associated = shown;
    blankExpertSection->SetActive(false);
    expertSection->SetActive(true);
    ExpertMenuItem::ClickAction action;
    // An empty onClick leaves the action empty too, instead of wrapping a callback that cannot be
    // called.
    if (onClick) action = [onClick = std::move(onClick)](auto const&) { onClick(); };
    expert->Initialize(shown, 0, std::move(action), {.ShowTimer = true});
    // This has to come before SetAsSelected, which reads isDimmed; otherwise the overlay would
    // follow the expert shown before.
    isDimmed = looks.Dimmed;
    SetAsSelected(looks.Selected);
    borderGlow->SetActive(looks.Glowed);
    auto const owned = PlayerExpertStore::Get(shown->Reference);
    // The test of owned also guards the dereference below: an expert the player does not have gets
    // no stars, and neither does a dimmed one.
    bool const showsStars = looks.ShowSubjectStars && !looks.Dimmed && owned;
    subjectDisplay->Owner().SetActive(showsStars);
    if (showsStars)
        subjectDisplay->Initialize({.Subject = subject,
                                    .NumberOfFilledStars = owned->GetSubjectStat(subject),
                                    .TotalNumberOfStars = 5,
                                    .ShowStars = true});
}

void ChooseExpertItem::InitializeAsBlank() {
    associated = nullptr;
    blankExpertSection->SetActive(true);
    expertSection->SetActive(false);
}

void ChooseExpertItem::SetAsSelected(bool on) {
    checkmark->SetActive(on);
    // Two reasons share one overlay, so a dimmed expert stays dark when it is deselected.
    darkeningOverlay->SetActive(on || isDimmed);
    // The scale is set outright and not multiplied, so repeated calls leave a selected tile at
    // 0.8.
    float const scale = on ? 0.8f : 1;
    expertSection->Transform().SetScale({scale, scale});
}

void ExpertRarityCriteriaIcon::Initialize(Model::Item::Rarities rarity) {
    // Both dictionaries are looked up by the name of the rarity, so their keys have to match what
    // NameOf returns.
    insideFrameImage->SetTint(insideFrameColorDictionary->Get(NameOf(rarity)));
    outsideFrameImage->SetTint(outsideFrameColorDictionary->Get(NameOf(rarity)));
}
