// Pages in a row, of which one is shown. The page changes by a swipe, the wheel or the arrows, after some time, or when
// the screen selects one; dots and a "3/5" tell where the player is.
#pragma once
#include "engine/frame/Event.h"
#include "engine/frame/Routine.h"
#include "engine/input/PointerEvents.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"
#include "ui/tween/TweenCollection.h"

class CanvasGroup;
class JButton;
class LineGroup;
class PageIndicator;
class Text;

class GenericCarousel : public Component, public IPressListener, public IDragListener, public IScrollListener {
public:
    // Picks the axis that counts as along the row; the paging code then works with one signed
    // distance.
    enum class ScroolDirections { Horizontal, Vertical };
    // `PositionOf` shifts the row back by half a page for `Center` and by half the container for
    // `Edge`.
    enum class Orientations { Center, Edge };

    // The pages are children of `Row`, all of one size. Follow with `SelectCarouselItem`.
    void Initialize(std::vector<Ref<SceneObject>> pages, bool defaultNavigability = true,
                    std::function<void(int)> onPreFocus = {});
    // With the pages that the template names.
    void Initialize(bool defaultNavigability = true) { Initialize(carouselItems, defaultNavigability); }
    // Removes the dots; pages, tweens and timer stay as they are.
    void Cleanup();

    // Replaces a move that is under way. `onComplete` also runs when the index is no page, and a
    // larger multiplier makes the move longer.
    void SelectCarouselItem(int index, bool animate = true, Callback onComplete = {},
                            float animationSpeedMultiplier = 1);
    // Still the old page while a transition runs, as the index changes on completion.
    int CurrentCarouselIndex() const { return currentIndex; }
    // Sets the number alone: row, dots and arrows follow with the next completed selection.
    void SetCurrentCarouselIndex(int index) { currentIndex = index; }
    int NumberOfItems() const { return static_cast<int>(carouselItems.size()); }
    // Raised for a valid selection, also when the row merely snaps back to the page it shows.
    Event<>& ScrollBeginEvent() { return scrollBegins; }
    Event<>& ScrollEndEvent() { return scrollEnds; }

    // A wait that has already begun keeps the old period.
    void SetAutoScrollPeriod(float seconds) { autoScrollPeriod = seconds; }
    void SetAutoScrollEnabled(bool on);
    // Starts the timer whatever `autoScroll` and the number of pages say;
    // `StartAutoScrollIfApplicable` checks them.
    void StartAutoScroll();
    void StopAutoScroll() { autoScrolling.Stop(); }

    // Whether swipes and arrows work.
    void OverrideNavigability(bool on);
    // Goes back to the value last given to `Initialize`.
    void ResetNavigability() { OverrideNavigability(navigableByDefault); }
    // Guards the wheel as well as the finger.
    bool CanDrag() const { return navigable && !ChangingPage(); }
    void ToggleCarouselVisibility(bool visible);

    SceneObject& Row() const { return *carouselTransform; }
    CanvasGroup& GetItemCanvasGroup(int index) const;
    float ContainerSize() const;
    // Along the row: to the right, or downward.
    float GetPositionByDirection(Vector2 position) const;
    Vector2 AddPositionByDirection(Vector2 position, float amount) const;

    // Keeps the timer from turning the page under a resting finger.
    void OnPointerDown(PointerEvent const&) override { StopAutoScroll(); }
    void OnPointerUp(PointerEvent const&) override;
    bool TakesDrag(Vector2 direction) const override;
    void OnBeginDrag(PointerEvent const& event) override;
    void OnDrag(PointerEvent const& event) override;
    void OnEndDrag(PointerEvent const& event) override;
    void OnScroll(PointerEvent const& event) override;
    void OnEnable() override { StartAutoScrollIfApplicable(); }
    void OnDisable() override { StopAutoScroll(); }

private:
    friend struct Describe<GenericCarousel>;

    bool Horizontal() const { return scroolDirection == ScroolDirections::Horizontal; }
    // The tweens themselves are the flag, so `OnSelectItemCompleted` has to empty the collection.
    bool ChangingPage() const { return tweens.Count() > 0; }
    bool IsPage(int index) const { return index >= 0 && index < NumberOfItems(); }
    // `at` throws for an index out of range; a negative one becomes huge in the cast and is
    // refused too. Check `IsPage` first.
    SceneObject& Page(int index) const { return *carouselItems.at(static_cast<std::size_t>(index)); }
    Vector2 PositionOf(int index) const;
    float PointerAlong(PointerEvent const& event) const;

    void StartTweens(int index, float time);
    void OnSelectItemCompleted(int index);
    void MoveToNextPanel(int step);
    void UpdatePaginator();
    void UpdateArrows();
    void StartAutoScrollIfApplicable();
    Routine AutoScrollRoutine();

    std::vector<Ref<SceneObject>> carouselItems;
    ScroolDirections scroolDirection = ScroolDirections::Horizontal;
    Orientations orientation = Orientations::Center;
    bool hidePanelsAfterTransition = false;
    bool showOnlyOneItemPerPage = false;
    bool autoScroll = false;
    float autoScrollPeriod = 5;
    float transitionTime = 0.4f;
    Ease positionTweenType = Ease::OutExpo;
    Ease scaleTweenType = Ease::OutQuad;
    float scaleIncreaseRatio = 1; // of the selected page
    // In canvas units. A pull of exactly this length still snaps back.
    float distanceTreshold = 100;
    Ref<SceneObject> carouselTransform;
    Ref<LineGroup> carouselLayoutGroup;
    Ref<JButton> nextPanelArrow;
    Ref<JButton> previousPanelArrow;
    Ref<Text> pageNumberText;
    Ref<SceneObject> paginatorContainer;
    Ref<Utilities::MultiPrefabInstantiator> pageIndicatorInstantiator;

    int currentIndex = 0;
    // Length of the first page along the row without the spacing, or 0 when there are no pages.
    float carouselItemSize = 0;
    bool navigable = true;
    bool navigableByDefault = true;
    // Set by `OnBeginDrag` and cleared by `MoveToNextPanel`, in mid-drag or at its end.
    bool dragStarted = false;
    // Measured along the row, so it can be compared with `PointerAlong` directly.
    float startingPointerPosition = 0;
    Vector2 startingCarouselPosition;
    std::vector<Ref<PageIndicator>> pageIndicators;
    // Gets the index that is about to be shown, while `currentIndex` is still the old one.
    std::function<void(int)> onCarouselItemPreFocus;
    TweenCollection tweens;
    RoutineHandle autoScrolling;
    Event<> scrollBegins;
    Event<> scrollEnds;
};
