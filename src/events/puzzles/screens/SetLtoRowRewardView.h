// Beside a row of a picture: what the whole row pays.
#pragma once
#include "engine/objects/Component.h"
#include "rewards/records/ItemAmountWithData.h"

class Image;
class ItemAmountDisplay;
struct Sprite;
template <class T> struct Describe;

namespace View {

class SetLtoRowRewardView : public Component {
public:
    void Initialize(std::shared_ptr<Sprite const> const& background, std::shared_ptr<Sprite const> const& backdrop,
                    Model::ItemAmountWithData const& reward, bool replaceByAlt, bool hasEarned);
    // Only ever turns the mark on; to take it off, call Initialize with hasEarned false.
    void EnableCheckmark() { checkmark->SetActive(true); }

private:
    // The members below are private, and Describe has to name them to list them as fields.
    friend struct Describe<SetLtoRowRewardView>;

    Ref<Image> rowRewardBackground;
    Ref<Image> rowRewardBackdrop;
    Ref<ItemAmountDisplay> itemAmountDisplay;
    Ref<SceneObject> checkmark;
};

}
