// One arrow of a bet selector. It may look usable without being so, and the other way round.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"
#include "engine/values/Color.h"
#include "engine/values/Describe.h"

class Graphic;
class Image;
class JButton;
struct Sprite;

class BetButton : public Component {
public:
    void SetAction(Callback action);
    void SetInteractable(bool interactable, bool interactableAppearance);

private:
    friend struct Describe<BetButton>;

    Ref<JButton> button;
    Ref<Image> image;
    Ref<Graphic> text; // its sign
    std::shared_ptr<Sprite const> enabledSprite;
    std::shared_ptr<Sprite const> disabledSprite;
    Color enabledTextColor{1, 1, 1, 1};
    Color disabledTextColor;
};
