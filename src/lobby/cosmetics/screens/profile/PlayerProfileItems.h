// The small parts of a player's profile. Level and subject tell their exact numbers on a tap.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"
#include "lobby/stages/records/Level.h"
#include "match/questions/records/Question.h"
#include "rewards/records/Item.h"

class Image;
class JButton;
class Slider;
class Text;
class Tooltip;

// Needs Initialize for its tap and UpdateLevel for its contents; Initialize can also hide it
// altogether.
class PlayerProfileLevelItem : public Component {
public:
    void Initialize(bool show);
    void UpdateLevel(int level, LevelStore::XpPair xp);

private:
    friend struct Describe<PlayerProfileLevelItem>;

    Ref<Text> curLevelText;
    Ref<Slider> levelSlider;
    Ref<JButton> button;
    Ref<Tooltip> infoPopup;
    // True until UpdateLevel has run, and false at the highest level, where a tap shows nothing.
    bool hasNextLevel = true;
};

namespace View {

// The tap works only after Initialize, and the popup holds the question count of the last
// UpdateDisplay.
class PlayerProfileCategoryStatsItem : public Component {
public:
    void Initialize();
    void UpdateDisplay(Model::Question::SubjectType subject, float correctRate, int questionCount);

private:
    friend struct Describe<PlayerProfileCategoryStatsItem>;

    // Looked up by the subject's name, the same one that ends the translation key.
    std::shared_ptr<SpriteDictionary const> subjectSpriteDictionary;
    Ref<Text> subjectText;
    Ref<Image> icon;
    Ref<JButton> button;
    Ref<Tooltip> infoPopup;
    Ref<Text> percentageText;
    Ref<Slider> percentageSlider;
};

// Has no button and so needs no Initialize: UpdateDisplay is all it takes.
class PlayerProfileExpertCollectionItem : public Component {
public:
    void UpdateDisplay(Model::Item::Rarities rarity, int owned, int total);

private:
    friend struct Describe<PlayerProfileExpertCollectionItem>;

    Ref<Text> rarityText;
    Ref<Text> amountText;
};

}
