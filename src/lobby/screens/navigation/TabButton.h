// A plain tab inside a page, such as those of the goals: a button that looks selected or not.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"

class Image;
class JButton;
struct Sprite;

namespace View {

class TabButton : public Component {
public:
    void SetAction(Callback action);
    void SetSelected(bool selected);

private:
    friend struct Describe<TabButton>;

    Ref<JButton> button;
    Ref<Image> buttonImage;
    std::shared_ptr<Sprite const> normalSprite;
    std::shared_ptr<Sprite const> selectedSprite;
    std::vector<Ref<SceneObject>> selectedDecorations;
};

}
