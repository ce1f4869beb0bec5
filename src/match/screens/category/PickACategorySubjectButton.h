// One subject on offer, with its price, or the choice to leave it to chance.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/objects/Component.h"
#include "match/questions/PickACategoryFeatureLogic.h"

class Image;
class ItemAmountDisplay;
class JButton;
class Text;
struct SpriteName;

namespace View {

class PickACategorySubjectButton : public Component {
public:
    using Offer = std::optional<PickACategoryFeatureLogic::SubjectAndCost>; // none: left to chance

    // Where a neighbour has a price, the room for one is kept, so that the row lines up.
    void Initialize(Offer const& newOffer, bool selected, bool siblingHasCost);
    void SetButtonInteractable(bool on);

    Offer const& SubjectAndCost() const { return offer; }
    bool IsRandomCategory() const { return !offer; }

private:
    friend struct Describe<PickACategorySubjectButton>;
    Ref<JButton> button;
    Ref<SceneObject> defaultBackground;
    Ref<SceneObject> selectedBackground;
    std::shared_ptr<AssetTable<SpriteName> const> subjectIcons;
    Ref<Image> subjectIcon;
    Ref<SceneObject> subjectStarburst;
    Ref<Text> descriptionText;
    Ref<SceneObject> costLayoutElement;
    Ref<ItemAmountDisplay> costLabel;
    Ref<SceneObject> freeLabel;
    Offer offer;
};

}
