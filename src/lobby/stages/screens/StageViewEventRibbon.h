// A line on a stage's picture that says what a live event adds there.
#pragma once
#include "engine/objects/Component.h"
#include "engine/values/Color.h"
#include "engine/values/Describe.h"

class Image;
struct Sprite;
class Text;

class StageViewEventRibbon : public Component {
public:
    enum class RibbonAppearance { Emphasized, Default };
    struct Data {
        std::string Text;
        std::shared_ptr<Sprite const> Icon;
        RibbonAppearance Appearance = RibbonAppearance::Default;
    };

    void InitializeAndShow(Data const& data);
    void Hide();

private:
    friend struct Describe<StageViewEventRibbon>;

    Ref<Text> text;
    Ref<Image> icon;
    Ref<Image> ribbonBackground;
    Color emphasizedColor;
    Color defaultColor;
};
