// Knows the picture of every item. It chooses a template from the tables in assets/tables/, makes it where the caller
// says, and dresses the icons that need more: an expert's portrait, a box, an event's points.
#pragma once
#include "core/BasicSingleton.h"
#include "rewards/records/Item.h"
#include "rewards/records/ItemAmountWithData.h"
#include "ui/instantiators/PrefabInstantiator.h"

namespace Model {
struct CollectionEvent;
}

// What to show.
struct ItemIconDescriptor {
    ItemIconDescriptor() = default;
    ItemIconDescriptor(Model::ItemAmountWithData const& reward, bool replaceByAlt = true, std::string iconType = "");
    ItemIconDescriptor(Model::ItemAmount const& amount, std::string iconType = "");
    explicit ItemIconDescriptor(std::string itemReference, std::string iconType = "");
    explicit ItemIconDescriptor(Model::Item::Types type)
        : SpecifiedItemType(type) {}

    std::string ItemReference;
    std::optional<Model::Item::Types> SpecifiedItemType;
    std::optional<std::int64_t> Quantity;
    std::string IconType; // a variant, such as "heap"
    std::shared_ptr<Model::CollectionEvent const> CollectionEvent;

    Model::Item::Types ItemType() const { return SpecifiedItemType.value_or(ItemStore::TypeOf(ItemReference)); }
};

class ItemIconHelper : public BasicSingleton<ItemIconHelper> {
public:
    static constexpr char const* SINGLE = "single";
    static constexpr char const* MULTIPLE = "multiple";
    static constexpr char const* BRIEFCASE = "briefcase";
    static constexpr char const* HEAP = "heap";

    using IconDescriptor = ItemIconDescriptor;
    // Where it goes: below an object, or into a slot, in place of the icon before. It fills either.
    struct ContainerDescriptor {
        ContainerDescriptor(SceneObject& parent)
            : ParentContainer(parent) {}
        ContainerDescriptor(Utilities::PrefabInstantiator& slot)
            : PrefabInstantiator(slot) {}

        Ref<SceneObject> ParentContainer;
        Ref<Utilities::PrefabInstantiator> PrefabInstantiator;
    };

    // None when the item has no template. A box wears the topper of the stage.
    SceneObject* SetIcon(ContainerDescriptor const& container, IconDescriptor const& icon,
                         std::string const& stageReference = "") const;
    Utilities::Prefab GetIconPrefab(IconDescriptor const& icon) const;
    // On the rows of events, money looks like more.
    static IconDescriptor GetEventRewardIconDescriptor(Model::ItemAmountWithData const& reward,
                                                       bool replaceByAlt = true);

    static std::string DefaultExpertReference();
    static std::string DefaultGiftBoxReference();

private:
    friend class BasicSingleton<ItemIconHelper>;
    using Table = std::shared_ptr<PrefabDictionary const>;

    ItemIconHelper() = default;
    std::string GetSpecificReference(IconDescriptor const& icon) const;
    PrefabDictionary const& GetPrefabDictionary(IconDescriptor const& icon) const;

    Table itemIconsDictionary = PrefabDictionary::Find("ItemIcons");
    Table avatarHats = PrefabDictionary::Find("HatIcons");
    Table avatarFrames = PrefabDictionary::Find("FrameIcons");
    Table stampPrefabs = PrefabDictionary::Find("StampIcons");
};
