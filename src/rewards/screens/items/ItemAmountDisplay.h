// An item with how many there are of it, and its name where the template has room: a price, a reward.
#pragma once
#include "rewards/screens/items/ItemDisplay.h"
#include "ui/tween/TweenCollection.h"

class Text;

// Written with the members that differ: `{.HideAmountTextIfOneOrLess = true}`.
struct ItemAmountDisplayProperties {
    bool HideAmountTextIfOneOrLess = false;
    std::vector<Model::Item::Types> HideAmountTextForTypes{Model::Item::Types::None};
    std::function<std::string(std::int64_t)> TextFormatter = {}; // none: as cash
    std::string StageReference = {};
    std::string Type = {};
    bool ReplaceByAlt = true;
};

class ItemAmountDisplay : public Component {
public:
    using Properties = ItemAmountDisplayProperties;

    void Initialize(Model::ItemAmountWithData const& reward, Properties newProperties = {});
    void Initialize(Model::ItemAmount const& plainAmount, Properties newProperties = {});
    // Without a reward it hides.
    template <class Reward> void Initialize(std::optional<Reward> const& reward, Properties newProperties = {}) {
        reward ? Initialize(*reward, std::move(newProperties)) : SetActive(false);
    }
    void SetActive(bool on);

    void SetText(std::int64_t count);
    RunningTween UpdateAmount(std::int64_t newAmount, bool animate = false, float duration = 0,
                              Callback onComplete = {});
    // A cosmetic says "Hat" in place of its count.
    void OverrideTextByItemType();

    Model::ItemAmountWithData const& DisplayedAmount() const { return itemDisplay->DisplayedItem(); }
    SceneObject* InstantiatedIcon() const { return itemDisplay->InstantiatedIcon(); }
    RectTransform& ItemLayoutRect() const { return itemDisplay->ItemLayoutRect(); }
    Text& AmountText() const { return *amount; }

private:
    friend struct Describe<ItemAmountDisplay>;

    View::ItemDisplay::Properties IconProperties() const;
    void ShowTexts(std::string const& namedItem);
    std::string Formatted(std::int64_t count) const;
    void PlaceIcon(bool alone);

    Ref<View::ItemDisplay> itemDisplay;
    Ref<Text> amount;
    Ref<Text> name;
    bool centresLoneIcon = false; // an icon without its number moves to the middle
    std::optional<float> heightOfIcon;

    Properties properties;
    std::int64_t amountCount = 0;
};
