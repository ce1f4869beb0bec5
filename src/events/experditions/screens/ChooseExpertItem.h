// An expert to choose for a mission, or a place that nobody has taken yet; and the sign of a rarity.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"
#include "lobby/experts/records/Expert.h"

class ExpertMenuItem;
class Image;
class SubjectDisplay;

class ChooseExpertItem : public Component {
public:
    // Everything is off by default, so callers name only what they want. ShowSubjectStars is a
    // wish: a dimmed expert, or one the player does not own, still shows none.
    struct Looks {
        bool Selected = false, Dimmed = false, Glowed = false, ShowSubjectStars = false;
    };

    void InitializeAsExpert(ExpertStore::Row const& shown, Model::Question::SubjectType subject, Looks const& looks,
                            Callback onClick = {});
    void InitializeAsBlank();
    // Changes the selection marks without touching the expert, and relies on the dimming given to
    // the last InitializeAsExpert.
    void SetAsSelected(bool on);
    // Null after InitializeAsBlank. The reference is to the member itself, so its value changes
    // with the next initialization.
    ExpertStore::Row const& AssociatedExpert() const { return associated; }

private:
    friend struct Describe<ChooseExpertItem>;

    Ref<SceneObject> blankExpertSection;
    Ref<SceneObject> expertSection;
    Ref<ExpertMenuItem> expert;
    Ref<SceneObject> borderGlow;
    Ref<SceneObject> checkmark;
    Ref<SubjectDisplay> subjectDisplay;
    Ref<SceneObject> darkeningOverlay;
    ExpertStore::Row associated;
    // Kept from Looks, since SetAsSelected is also called later, when no Looks are at hand.
    bool isDimmed = false;
};

class ExpertRarityCriteriaIcon : public Component {
public:
    void Initialize(Model::Item::Rarities rarity);

private:
    friend struct Describe<ExpertRarityCriteriaIcon>;

    std::shared_ptr<ColorDictionary const> insideFrameColorDictionary;
    std::shared_ptr<ColorDictionary const> outsideFrameColorDictionary;
    Ref<Image> insideFrameImage;
    Ref<Image> outsideFrameImage;
};
