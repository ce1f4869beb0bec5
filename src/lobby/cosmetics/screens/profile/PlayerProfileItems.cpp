/*
 * Fills three small profile widgets from values that are passed in: level, subject and expert
 * rarity. Initialize binds the tap of the level and subject items, while UpdateLevel and
 * UpdateDisplay only change what is shown, so they can be called again for new values. The popups'
 * texts are written by these updates, and a tap only shows them.
 */
#include "lobby/cosmetics/screens/profile/PlayerProfileItems.h"

#include "engine/controls/Slider.h"
#include "rewards/ItemNames.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/tooltips/Tooltip.h"

template <> struct Describe<PlayerProfileLevelItem> {
    using Self = PlayerProfileLevelItem;
    static constexpr std::string_view name = "PlayerProfileLevelItem";
    static constexpr FieldList fields{Field{"level", &Self::curLevelText}, Field{"bar", &Self::levelSlider},
                                      Member<&Self::button>, Field{"popup", &Self::infoPopup}};
};
template struct Registered<PlayerProfileLevelItem>;

template <> struct Describe<View::PlayerProfileCategoryStatsItem> {
    using Self = View::PlayerProfileCategoryStatsItem;
    static constexpr std::string_view name = "PlayerProfileCategoryStatsItem";
    static constexpr FieldList fields{Field{"sprites", &Self::subjectSpriteDictionary},
                                      Field{"subject", &Self::subjectText},
                                      Member<&Self::icon>,
                                      Member<&Self::button>,
                                      Field{"popup", &Self::infoPopup},
                                      Field{"percentage", &Self::percentageText},
                                      Field{"bar", &Self::percentageSlider}};
};
template struct Registered<View::PlayerProfileCategoryStatsItem>;

template <> struct Describe<View::PlayerProfileExpertCollectionItem> {
    using Self = View::PlayerProfileExpertCollectionItem;
    static constexpr std::string_view name = "PlayerProfileExpertCollectionItem";
    static constexpr FieldList fields{Field{"rarity", &Self::rarityText}, Field{"amount", &Self::amountText}};
};
template struct Registered<View::PlayerProfileExpertCollectionItem>;

void PlayerProfileLevelItem::Initialize(bool show) {
    Owner().SetActive(show);
    button->SetAction([this] {
        // Read at the tap, not when the action is set, so it follows the last UpdateLevel.
        if (hasNextLevel) infoPopup->Show();
    });
}

void PlayerProfileLevelItem::UpdateLevel(int level, LevelStore::XpPair xp) {
    curLevelText->SetText(std::to_string(level));
    levelSlider->SetNormalizedValue(LevelStore::BarOf(level, xp));
    infoPopup->SetText(TextFormatter::Fraction(xp.Gained, xp.Span));
    // At the highest level there is no next one to count towards, so the popup stays shut: with a
    // maximum of 50, level 49 gives true and 50 gives false.
    hasNextLevel = level < LevelStore::MaxLevel();
}

namespace View {

void PlayerProfileCategoryStatsItem::Initialize() {
    button->SetAction([this] { infoPopup->Show(); });
}

void PlayerProfileCategoryStatsItem::UpdateDisplay(Model::Question::SubjectType subject, float correctRate,
                                                   int questionCount) {
    std::string const name(NameOf(subject));
    // The subject's name serves both as the end of the translation key and as the key of the
    // sprite, so a new subject needs an entry in each.
    subjectText->SetText(TranslationStore::GetText("subject_type." + name));
    icon->SetSprite(subjectSpriteDictionary->Get(name));
    infoPopup->SetText(TranslationStore::Format("player_profile.questions", {questionCount}));
    percentageText->SetText(TextFormatter::Percent(correctRate));
    // Text and bar get the same rate, and the bar takes it as a part of one: 0.75 fills three
    // quarters.
    percentageSlider->SetNormalizedValue(correctRate);
}

void PlayerProfileExpertCollectionItem::UpdateDisplay(Model::Item::Rarities rarity, int owned, int total) {
    rarityText->SetText(ItemNameHelper::GetLocalizedRarityString(rarity));
    amountText->SetText(TextFormatter::Fraction(owned, total));
}

}
