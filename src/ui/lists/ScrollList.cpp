/*
 * Keeps a list's entries in `items` and moves the content that shows them. Scrolling ends in
 * `SetScrollContent`, which also stops the view's own movement; `Update` works out which entries
 * are in view and reports them. A change of order is played in three stages: `AnimateOrderChange`
 * scrolls to the entry, `Lift` takes it out of the layout and leaves blanks in its place and at
 * its goal, and `Travel` moves it while the blanks shrink and grow.
 */
#include "ui/lists/ScrollList.h"

#include "core/scene/LayoutExtensions.h"
#include "engine/controls/ScrollView.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LineGroup.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/LazyBatches.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<ScrollList> {
    static constexpr std::string_view name = "ScrollList";
    static constexpr FieldList fields{Member<&ScrollList::instantiator>, Member<&ScrollList::newItemsAtTop>};
};
template struct Registered<ScrollList>;

SceneObject* ScrollList::AddObject(Prefab prefab, std::string_view prefabName) {
    // A name is looked up when no prefab is given; an unknown one adds nothing and returns null.
    if (!prefab && !prefabName.empty()) {
        prefab = instantiator->PrefabFor(prefabName);
        if (!prefab) return nullptr;
    }
    SceneObject* const item = instantiator->InstantiateOneOfMany(prefab);
    items.emplace_back(item);
    // Changes the order on screen alone: in `items` the newest entry is still the last, so indexes
    // follow the order of adding.
    if (newItemsAtTop) item->SetAsFirstSibling();
    ForceVisibilityUpdate();
    return item;
}

void ScrollList::AddLazily(int count, int initialBatchSize, int batchSize, std::function<void(int)> add,
                           Callback onComplete) {
    auto const addBatch = [this, add = std::move(add), begunIn = generation](int begin, int end) {
        // `Clear` raises `generation`, so batches begun before it add nothing to the emptied list.
        // The test stands before each entry because `add` may itself lead to a clear.
        for (int index = begin; index < end && generation == begunIn; ++index) add(index);
    };
    LazyBatches::Run(count, initialBatchSize, batchSize, WhileAlive(*this, addBatch),
                     WhileAlive(*this, [onComplete] { SafeInvoke(onComplete); }));
}

SceneObject* ScrollList::ObjectAt(int index) const {
    return index >= 0 && index < ItemCount() ? items[static_cast<std::size_t>(index)].Get() : nullptr;
}

void ScrollList::DestroyItem(Component& item) { Remove(item.Owner()); }

void ScrollList::Remove(Ref<SceneObject> const& item) {
    if (!item) return;
    std::erase(items, item);
    instantiator->DestroyObject(*item);
}

void ScrollList::Clear() {
    ++generation;
    items.clear();
    instantiator->DestroyAllObjects();
    // Blanks are made by `InsertEmptyRect` and not by the instantiator, so they are destroyed here
    // one by one.
    for (auto const& blank : std::exchange(blanks, {}))
        if (blank) Destroy(*blank);
}

// The method hides the type of the same name inside the class, hence the leading colons.
ScrollView* ScrollList::ScrollView() const { return Owner().Get<::ScrollView>(); }
// A list without a scroll view counts as vertical.
bool ScrollList::Vertical() const { return !ScrollView() || !ScrollView()->Horizontal(); }
SceneObject& ScrollList::Content() const { return ScrollView() ? *ScrollView()->Content() : instantiator->Owner(); }

float ScrollList::ScrollTargetFor(SceneObject const& item, float offset) const {
    RectTransform const& content = Content().Transform();
    Vector2 const room = content.Size() - Transform().Size();
    Vector2 const corner = item.Transform().LocalPosition() + item.Transform().Rectangle().Min();
    // Content moves to negative x as the list scrolls right: without an offset, an entry 250 from
    // the left edge gives -250.
    if (!Vertical()) return -std::clamp(corner.x - content.Rectangle().x + offset, 0.f, std::max(room.x, 0.f));
    // Distance from the content's upper edge to the entry's. With content of 1000 in a view of
    // 400, an entry at 250 and an offset of 50 give 200, while one at 900 is held at 600, the
    // furthest scroll.
    float const top = content.Rectangle().Max().y - corner.y - item.Transform().Size().y;
    return std::clamp(top - offset, 0.f, std::max(room.y, 0.f));
}

void ScrollList::ScrollToItem(int index, float offset, float time, Callback onComplete) {
    // An index outside the list means its first or last entry; in an empty list just the callback
    // runs.
    SceneObject const* const item = ObjectAt(std::clamp(index, 0, std::max(ItemCount() - 1, 0)));
    if (!item) return void(SafeInvoke(onComplete));
    // The very first entry keeps the padding above it.
    float const target = index <= 0 && !newItemsAtTop && offset == 0 ? 0 : ScrollTargetFor(*item, offset);
    auto const arrive = [this, target, onComplete] {
        SetScrollContent(target);
        SafeInvoke(onComplete);
    };
    if (time <= 0) return arrive();
    Vector2 const from = Content().Transform().AnchoredPosition();
    auto const scroll = [this](float value) { SetScrollContent(value); };
    // Tweens the one coordinate that scrolls; `arrive` then sets the exact target before the
    // callback runs.
    scrollToItemAnimation = Tweens::Value(Owner(), Vertical() ? from.y : from.x, target, time, scroll)
                                ->SetEase(Ease::OutExpo)
                                .SetOnComplete(arrive);
}

void ScrollList::ScrollToItemOnFrameEnd(int index, float offset, float time, Callback onComplete) {
    // A run without entries, used for its completion callback alone.
    LazyBatches::Run(0, 0, 0, {}, WhileAlive(*this, [=, this] { ScrollToItem(index, offset, time, onComplete); }));
}

void ScrollList::SetScrollContent(float value) {
    Vector2 position = Content().Transform().AnchoredPosition();
    (Vertical() ? position.y : position.x) = value;
    Content().Transform().SetAnchoredPosition(position);
    // Otherwise momentum from a swipe could carry the content away from the value just set.
    if (ScrollView()) ScrollView()->StopMovement();
    ForceVisibilityUpdate();
}

bool ScrollList::UpdateVisible() {
    firstVisible = lastVisible = -1;
    LineGroup const* const layout = Content().Get<LineGroup>();
    // Without entries, a vertical scroll view or a line layout there is nothing to measure, and
    // both results stay -1.
    if (!ObjectAt(0) || !ScrollView() || !Vertical() || !layout) return false;
    float const view = Transform().Size().y;
    if (view <= 0 || ObjectAt(0)->Transform().Size().y <= 0) return false;

    // The padding above the first entry belongs to no entry, so it is taken off, and scrolling
    // within it counts as 0.
    float const scrolled = std::max(Content().Transform().AnchoredPosition().y - layout->Padding().top, 0.f);
    firstVisible = EntryAt(scrolled, layout->Spacing());
    // With entries of 100 and no spacing, an unscrolled view of 400 ends at 4, so the last entry
    // in view is 3.
    lastVisible = EntryAt(view + scrolled, layout->Spacing()) - 1;
    return true;
}

// Gives a place in the list with its fraction: with entries of 100 and no spacing, a distance of
// 250 passes two entries, leaves 50 and gives 2.5. Beyond the end, the last length is used to
// count on.
float ScrollList::EntryAt(float distance, float spacing) const {
    float entry = 0;
    // Keeps the division valid when no entry has a length.
    float length = 1;
    for (int index = 0; index < ItemCount(); ++index) {
        SceneObject const* const item = ObjectAt(index);
        // Hidden entries take no room in the layout, but their indexes still count.
        if (!item || !item->ActiveSelf() || item->Transform().Size().y + spacing <= 0) continue;
        entry = static_cast<float>(index);
        length = item->Transform().Size().y + spacing;
        if (distance < length) break;
        distance -= length;
        ++entry;
    }
    return entry + distance / length;
}

void ScrollList::Update() {
    if (!ScrollView()) return;
    Vector2 const offset = ScrollView()->ContentOffset();
    // Stands before the test so that the offset is recorded even when a forced update is due.
    bool const moved = std::exchange(lastOffset, offset) != offset;
    if (!(forceUpdateVisibility || moved) || !UpdateVisible()) return;
    // Cleared after a successful measurement alone, so a forced update waits until the entries
    // have their sizes.
    forceUpdateVisibility = false;
    visibilityUpdated.Raise(firstVisible, lastVisible);
}

void ScrollList::InsertObject(int index, SceneObject& item) {
    // An index past the end appends.
    index = std::clamp(index, 0, ItemCount());
    items.emplace(items.begin() + index, item);
    item.SetParent(&Content());
    item.SetSiblingIndex(static_cast<std::size_t>(index));
}

RectTransform& ScrollList::InsertEmptyRect(int siblingIndex, float height) {
    SceneObject& blank = Content().Adopt(SceneObject::Detached("BlankRect"));
    blank.Transform().SetSizeDelta({0, height});
    // A blank is an entry too: it counts in `ItemCount` and shifts the indexes after it.
    blanks.emplace_back(blank);
    InsertObject(siblingIndex, blank);
    return blank.Transform();
}

RectTransform& ScrollList::BackWithEmptyRect(SceneObject& item) {
    // The blank takes the item's place and height, so the rows around stay put when the item
    // leaves the layout on the next line.
    RectTransform& blank = InsertEmptyRect(static_cast<int>(item.SiblingIndex()), item.Transform().Size().y);
    item.GetOrAdd<LayoutElement>().SetIgnoreLayout(true);
    return blank;
}

// The blank's shrinking closes the gap while the item scales to nothing. Neither is removed here.
void ScrollList::ShrinkOut(Component& item, float duration) {
    TweenHelper::SizeDeltaY(BackWithEmptyRect(item.Owner()), 0, duration);
    Tweens::Scale(item.Owner(), {0, 0}, duration);
}

// What one move needs, copied from stage to stage because each runs in a later callback.
struct ScrollList::OrderChange {
    static constexpr float scaleTime = 0.15f;

    Ref<SceneObject> entry;
    int startIndex, endIndex;
    float offset, delay, duration;
    bool cleanUp;
    float targetY; // where the entry stands once the rows are in their order
    Ref<SceneObject> startBlank = {}, endBlank = {};
};

void ScrollList::AnimateOrderChange(int startIndex, int endIndex, float offset, float delay, float duration,
                                    bool cleanUp) {
    if (!ObjectAt(startIndex) || !ObjectAt(endIndex) || !Vertical()) return;
    if (startIndex == endIndex) return ScrollToItemOnFrameEnd(endIndex, offset);
    // `items` is expected in its new order already: the moved entry is found at `endIndex` and put
    // back among its siblings where it was shown before.
    ObjectAt(endIndex)->SetSiblingIndex(static_cast<std::size_t>(startIndex));
    OrderChange change{ObjectAt(endIndex), startIndex, endIndex, offset, delay, duration, cleanUp, 0};
    ScrollToItemOnFrameEnd(endIndex, offset, 0, [this, change] { Lift(change); });
}

// The entry leaves the layout and hovers over its old place.
void ScrollList::Lift(OrderChange change) {
    if (!change.entry) return;
    // What stands there now may be lower than the entry, such as a line between two: climbing, their upper edges meet.
    RectTransform const& there = Content().Child(static_cast<std::size_t>(change.endIndex)).Transform();
    auto const edge = [&](RectTransform const& place) {
        return change.endIndex < change.startIndex ? place.Rectangle().Max().y : place.Rectangle().Min().y;
    };
    change.targetY = there.LocalPosition().y + edge(there) - edge(change.entry->Transform());
    change.startBlank = BackWithEmptyRect(*change.entry).Owner();
    change.entry->SetAsLastSibling();
    // Moving from 1 to 3, the blank goes to 4, behind the row now at 3; from 3 to 1 it goes to 1,
    // before that row. It starts without height and grows in `Travel`.
    change.endBlank = InsertEmptyRect(change.endIndex + (change.endIndex > change.startIndex), 0).Owner();
    // Growing ends as the travel begins: with a delay of 0.5 it starts at 0.35.
    Tweens::Scale(*change.entry, {1.1f, 1.1f}, OrderChange::scaleTime)
        ->SetEase(Ease::OutSine)
        .SetDelay(std::max(change.delay - OrderChange::scaleTime, 0.f));
    Waiting::After(*this, change.delay, [this, change] { Travel(change); });
}

void ScrollList::Travel(OrderChange const& change) {
    if (!change.entry) return;
    RectTransform& place = change.entry->Transform();
    // The list shows the entry all the way: it scrolls as far as the entry moves.
    float const room = std::max(Content().Transform().Size().y - Transform().Size().y, 0.f);
    // How far below the content's origin the entry's upper edge will lie: a target of -300 with 50
    // above the pivot gives 250.
    float const top = -change.targetY - place.Rectangle().Max().y;
    auto const scroll = [this](float value) { SetScrollContent(value); };
    scrollToItemAnimation = Tweens::Value(Owner(), Content().Transform().AnchoredPosition().y,
                                          std::clamp(top - change.offset, 0.f, room), change.duration, scroll)
                                ->SetEase(Ease::OutExpo);

    // One blank closes while the other opens over the same time, so the rows between slide across.
    TweenHelper::SizeDeltaY(change.startBlank->Transform(), 0, change.duration);
    TweenHelper::SizeDeltaY(change.endBlank->Transform(), place.Size().y, change.duration);
    // With a duration of 1 the entry starts to shrink back at 0.79, shortly before it arrives.
    Tweens::Scale(*change.entry, {1, 1}, OrderChange::scaleTime)
        ->SetEase(Ease::InExpo)
        .SetDelay(std::max(change.duration - 1.4f * OrderChange::scaleTime, 0.f));
    Tweens::MoveLocal(*change.entry, {place.LocalPosition().x, change.targetY}, change.duration)
        ->SetEase(Ease::OutExpo)
        .SetOnComplete([this, change] {
            // An empty blank still takes a gap of the layout.
            if (change.startBlank) change.startBlank->SetActive(false);
            // Without `cleanUp` the entry stays outside the layout, over the blank that holds its
            // place.
            if (!change.cleanUp || !change.endBlank) return;
            // The entry takes over the place of the grown blank and rejoins the layout before both
            // blanks go.
            change.entry->SetSiblingIndex(change.endBlank->SiblingIndex());
            change.entry->GetOrAdd<LayoutElement>().SetIgnoreLayout(false);
            Remove(change.startBlank);
            Remove(change.endBlank);
        });
}
