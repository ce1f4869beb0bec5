// One line of an event's info page: a picture and a short text.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/graphics/Image.h"
#include "engine/text/Text.h"

class EventInfoItem : public Component {
public:
    void Initialize(std::string const& iconName, std::string const& itemText);

private:
    friend struct Describe<EventInfoItem>;

    Ref<Text> infoItemText;
    Ref<Image> icon;
    std::shared_ptr<SpriteDictionary const> icons;
};
