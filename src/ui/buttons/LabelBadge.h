// A small label with a text and an icon, which is a picture or an item. Features derive their own badges from it.
#pragma once
#include "engine/assets/Registered.h"
#include "engine/graphics/Image.h"
#include "engine/text/Text.h"
#include "ui/instantiators/PrefabInstantiator.h"

struct ItemIconDescriptor;

class LabelBadge : public Component {
public:
    void SetActive(bool on) { LabelObject()->SetActive(on); }
    void UpdateText(std::string_view text) { labelText->SetText(text); }
    void UpdateIcon(std::shared_ptr<Sprite const> sprite);
    void UpdateIcon(ItemIconDescriptor const& item); // supplied by rewards/screens

    SceneObject* LabelObject() const { return labelObject ? labelObject.Get() : &Owner(); }
    Text* LabelText() const { return labelText.Get(); }
    Image* LabelIcon() const { return labelIcon.Get(); }
    Image* LabelBackground() const { return labelBackground.Get(); }
    Utilities::PrefabInstantiator* LabelIconInstantiator() const { return labelIconInstantiator.Get(); }

private:
    friend struct Describe<LabelBadge>;

    Ref<SceneObject> labelObject; // its own unless the template names another
    Ref<Text> labelText;
    Ref<Image> labelIcon;
    Ref<Image> labelBackground;
    Ref<Utilities::PrefabInstantiator> labelIconInstantiator;
};

template <> struct Describe<LabelBadge> {
    static constexpr std::string_view name = "LabelBadge";
    static constexpr FieldList fields{
        Member<&LabelBadge::labelObject, Optional>,
        Member<&LabelBadge::labelText, Optional>,
        Member<&LabelBadge::labelIcon, Optional>,
        Member<&LabelBadge::labelBackground, Optional>,
        Member<&LabelBadge::labelIconInstantiator, Optional>,
    };
};
