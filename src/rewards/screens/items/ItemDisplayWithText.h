// The icon of an item with any text beside it.
#pragma once
#include "rewards/screens/items/ItemDisplay.h"

class Text;

namespace View {
class ItemDisplayWithText : public Component {
public:
    void Initialize(std::string const& itemReference, std::string_view label);
    void Initialize(Model::ItemAmount const& amount);
    void SetText(std::string_view label);
    View::ItemDisplay* ItemDisplay() const { return itemDisplay.Get(); }

private:
    friend struct Describe<ItemDisplayWithText>;

    Ref<View::ItemDisplay> itemDisplay;
    Ref<Text> text;
};
}
