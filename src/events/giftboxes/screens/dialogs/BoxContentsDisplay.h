// What a gift box promises: how many coins, how many cards, and how many of each rarity at least.
#pragma once
#include "engine/objects/Component.h"
#include "events/giftboxes/records/GiftBox.h"

class LabelBadge;
class Text;

class BoxContentsDisplay : public Component {
public:
    void Initialize(Model::GiftBox const& box, int boxLevel);

private:
    friend struct Describe<BoxContentsDisplay>;

    void ShowRarities(Model::GiftBox const& box);

    Ref<Text> currencyAmountText;
    Ref<Text> cardAmountText;
    std::vector<Ref<LabelBadge>> rarityLabels; // common to epic, or none
};
