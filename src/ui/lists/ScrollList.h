// The entries of a scrolling list: it makes them at once or a few in each frame, scrolls to them, and tells which of
// them can be seen. Every element of the data keeps an entry of its own.
#pragma once
#include "engine/frame/Event.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/tween/TweenCollection.h"

class ScrollView;

class ScrollList : public Component {
public:
    using Prefab = Utilities::Prefab;

    // From the given template, else the one of that name in the instantiator's table, else the instantiator's own.
    // None for a name that the table lacks.
    template <class T> T* AddItem(Prefab const& prefab = nullptr, std::string_view prefabName = "") {
        return As<T>(AddObject(prefab, prefabName));
    }
    template <class T> std::vector<T*> AddItems(int count, bool clear = true, Prefab const& prefab = nullptr,
                                                std::string_view prefabName = "") {
        if (clear) Clear();
        std::vector<T*> added;
        for (int i = 0; i < count; ++i) added.push_back(AddItem<T>(prefab, prefabName));
        return added;
    }
    // `init` takes the entry, its element of the data and the index.
    template <class T, class Data, class Init>
    std::vector<T*> AddItemsAndInit(std::vector<Data> const& data, Init init, bool clear = true,
                                    Prefab const& prefab = nullptr, std::string_view prefabName = "") {
        auto const added = AddItems<T>(static_cast<int>(data.size()), clear, prefab, prefabName);
        for (std::size_t i = 0; i < added.size(); ++i) init(*Ref(added[i]), data[i], static_cast<int>(i));
        return added;
    }
    // A batch a frame; 20 and 20 fill a thousand plain rows within a second. `Clear` ends it.
    template <class T, class Data, class Init>
    void AddItemsAndInitLazy(std::vector<Data> data, Init init, int initialBatchSize = 20, int batchSize = 20,
                             bool clear = true, Prefab const& prefab = nullptr, std::string const& prefabName = "",
                             Callback onComplete = {}) {
        if (clear) Clear();
        auto const count = static_cast<int>(data.size());
        auto add = [=, this, data = std::move(data)](int index) {
            init(*Ref(AddItem<T>(prefab, prefabName)), data[static_cast<std::size_t>(index)], index);
        };
        AddLazily(count, initialBatchSize, batchSize, std::move(add), std::move(onComplete));
    }

    int ItemCount() const { return static_cast<int>(items.size()); }
    std::vector<Ref<SceneObject>> const& Items() const { return items; }
    // None outside the list, and for an entry of another kind.
    template <class T> T* GetItemAtIndex(int index) const { return As<T>(ObjectAt(index)); }
    // `action` takes the entry, and its index if it likes. Entries of another kind are passed over.
    template <class T, class Action> void ForEach(Action action) const {
        for (int index = 0; index < ItemCount(); ++index)
            if (T* const item = GetItemAtIndex<T>(index)) {
                if constexpr (std::is_invocable_v<Action&, T&, int>)
                    action(*item, index);
                else
                    action(*item);
            }
    }
    void DestroyItem(Component& item);
    void Clear();

    // The entry comes to lie `offset` below the top edge, or that far beyond the left one, as far as the list can
    // scroll.
    void ScrollToItem(int index, float offset = 0, float time = 0, Callback onComplete = {});
    void ScrollToItemOnFrameEnd(int index, float offset = 0, float time = 0, Callback onComplete = {});
    void ResetScrollPosition() { ScrollToItem(0); }
    void ResetScrollPositionOnFrameEnd() { ScrollToItemOnFrameEnd(0); }
    void CancelScrollToItemAnimation() { scrollToItemAnimation.Cancel(); }
    void SetScrollContent(float value);

    // The first and the last entry in view, with fractions.
    Event<float, float>& OnVisibilityUpdated() { return visibilityUpdated; }
    void ClearEventHandlers() { visibilityUpdated.Clear(); }
    void ForceVisibilityUpdate() { forceUpdateVisibility = true; }
    bool UpdateVisible();

    // Shows the entry at `endIndex` as it travels there from `startIndex`.
    void AnimateOrderChange(int startIndex, int endIndex, float offset, float delay, float duration, bool cleanUp);
    void InsertItem(int index, Component& item) { InsertObject(index, item.Owner()); }
    RectTransform& InsertEmptyRect(int siblingIndex, float height);
    // A blank holds the entry's place, and the entry is free to move.
    RectTransform& BackWithEmptyRect(SceneObject& item);
    void ShrinkOut(Component& item, float duration);

    Utilities::MultiPrefabInstantiator* Instantiator() const { return instantiator.Get(); }
    ::ScrollView* ScrollView() const;
    bool Vertical() const;

    void Update() override;

private:
    friend struct Describe<ScrollList>;

    template <class T> static T* As(SceneObject* object) {
        if constexpr (std::is_same_v<T, SceneObject>)
            return object;
        else
            return object ? object->Get<T>() : nullptr;
    }
    SceneObject* AddObject(Prefab prefab, std::string_view prefabName);
    void AddLazily(int count, int initialBatchSize, int batchSize, std::function<void(int)> add, Callback onComplete);
    SceneObject* ObjectAt(int index) const;
    void InsertObject(int index, SceneObject& item);
    void Remove(Ref<SceneObject> const& item);
    SceneObject& Content() const;
    // The entry so far below the top of the first one, with its fraction.
    float EntryAt(float distance, float spacing) const;
    float ScrollTargetFor(SceneObject const& item, float offset) const;

    struct OrderChange;
    void Lift(OrderChange change);
    void Travel(OrderChange const& change);

    Ref<Utilities::MultiPrefabInstantiator> instantiator;
    bool newItemsAtTop = false;

    std::vector<Ref<SceneObject>> items;
    std::vector<Ref<SceneObject>> blanks;
    int generation = 0; // counts the clearings
    float firstVisible = -1;
    float lastVisible = -1;
    bool forceUpdateVisibility = false;
    Vector2 lastOffset;
    RunningTween scrollToItemAnimation;
    Event<float, float> visibilityUpdated;
};
