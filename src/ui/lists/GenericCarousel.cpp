/*
 * Slides a row of pages until the selected one is in place, and keeps dots, arrows and page number
 * in step. Swipes, wheel, arrows and timer mostly come through `MoveToNextPanel`, which leads to
 * `SelectCarouselItem`; that starts the tweens, and `OnSelectItemCompleted` stores the new index
 * and the final look. While tweens are held, `ChangingPage` refuses further steps, but a direct
 * selection cancels them and takes over. `Initialize` has to come first, because positions rest on
 * the page size it measures.
 */
#include "ui/lists/GenericCarousel.h"

#include "engine/controls/ScrollView.h"
#include "engine/layout/LineGroup.h"
#include "engine/layout/Screen.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/lists/PageIndicator.h"
#include "ui/tween/TweenHelper.h"

template <> struct Names<GenericCarousel::ScroolDirections> {
    using Directions = GenericCarousel::ScroolDirections;
    static constexpr std::pair<Directions, std::string_view> entries[]{{Directions::Horizontal, "Horizontal"},
                                                                       {Directions::Vertical, "Vertical"}};
};
template <> struct Names<GenericCarousel::Orientations> {
    using Orientations = GenericCarousel::Orientations;
    static constexpr std::pair<Orientations, std::string_view> entries[]{{Orientations::Center, "Center"},
                                                                         {Orientations::Edge, "Edge"}};
};

template <> struct Describe<GenericCarousel> {
    using Self = GenericCarousel;
    static constexpr std::string_view name = "GenericCarousel";
    // Templates write `direction` and `distanceThreshold`, which differ from the member names.
    // References marked `Optional` are tested before use; the row and its layout group are not.
    static constexpr FieldList fields{
        Member<&Self::carouselItems>,
        Field{"direction", &Self::scroolDirection},
        Member<&Self::orientation>,
        Member<&Self::hidePanelsAfterTransition>,
        Member<&Self::showOnlyOneItemPerPage>,
        Member<&Self::autoScroll>,
        Member<&Self::autoScrollPeriod>,
        Member<&Self::transitionTime>,
        Member<&Self::positionTweenType>,
        Member<&Self::scaleTweenType>,
        Member<&Self::scaleIncreaseRatio>,
        Field{"distanceThreshold", &Self::distanceTreshold},
        Member<&Self::carouselTransform>,
        Member<&Self::carouselLayoutGroup>,
        Member<&Self::nextPanelArrow, Optional>,
        Member<&Self::previousPanelArrow, Optional>,
        Member<&Self::pageNumberText, Optional>,
        Member<&Self::paginatorContainer, Optional>,
        Member<&Self::pageIndicatorInstantiator, Optional>,
    };
};
template struct Registered<GenericCarousel>;

// May be called again with other pages: the old dots are destroyed and running tweens cancelled
// first. `currentIndex` keeps its value and the row is not moved, which is why a selection should
// follow.
void GenericCarousel::Initialize(std::vector<Ref<SceneObject>> pages, bool defaultNavigability,
                                 std::function<void(int)> onPreFocus) {
    navigable = navigableByDefault = defaultNavigability;
    // A gap as long as the container keeps the neighbours of the selected page outside it.
    if (showOnlyOneItemPerPage) carouselLayoutGroup->SetSpacing(ContainerSize());
    Cleanup();
    tweens.Cancel();
    carouselItems = std::move(pages);
    // The first page is measured for all. The value along a vertical row is negative for a size,
    // hence the absolute value.
    carouselItemSize = IsPage(0) ? std::abs(GetPositionByDirection(Page(0).Transform().Size())) : 0;
    onCarouselItemPreFocus = std::move(onPreFocus);

    if (pageIndicatorInstantiator)
        for (auto* const dot : pageIndicatorInstantiator->InstantiateMany<PageIndicator>(NumberOfItems()))
            pageIndicators.emplace_back(dot);
    if (paginatorContainer) paginatorContainer->SetActive(navigable && NumberOfItems() > 1);
    UpdatePaginator();
    UpdateArrows();
    StartAutoScrollIfApplicable();
}

void GenericCarousel::Cleanup() {
    if (pageIndicatorInstantiator) pageIndicatorInstantiator->DestroyAllObjects();
    pageIndicators.clear();
}

void GenericCarousel::SelectCarouselItem(int index, bool animate, Callback onComplete, float animationSpeedMultiplier) {
    // A wrong index moves nothing and raises no event, but the callback still runs, so a caller
    // waiting for it goes on.
    if (!IsPage(index)) return void(SafeInvoke(onComplete));
    scrollBegins.Raise();
    tweens.Cancel();
    SafeInvoke(onCarouselItemPreFocus, index);
    // The multiplier acts on the time: 2 turns the default 0.4 seconds into 0.8.
    if (animate) StartTweens(index, transitionTime * animationSpeedMultiplier);
    tweens.SetOnComplete(WhileAlive(*this, [=, this] {
        // The index and the look are final before the callback and the event, so both can read the
        // new page.
        OnSelectItemCompleted(index);
        SafeInvoke(onComplete);
        scrollEnds.Raise();
    }));
}

Vector2 GenericCarousel::PositionOf(int index) const {
    float const first = orientation == Orientations::Center ? carouselItemSize : ContainerSize();
    // With pages of 300, a spacing of 20 and index 2, `Center` gives -150 - 640 = -790; `Edge` in
    // a container of 400 gives -200 - 640 = -840.
    float const along = -first / 2 - (carouselItemSize + carouselLayoutGroup->Spacing()) * static_cast<float>(index);
    Vector2 const now = Row().Transform().LocalPosition();
    // Adding the difference replaces the coordinate along the row and leaves the other one alone.
    return AddPositionByDirection(now, along - GetPositionByDirection(now));
}

void GenericCarousel::StartTweens(int index, float time) {
    tweens.Add(Tweens::MoveLocal(Row(), PositionOf(index), time)->SetEase(positionTweenType));
    // Selecting the current page again just brings the row back. A `currentIndex` left over from a
    // longer set of pages has no page to shrink or fade.
    if (index == currentIndex || !IsPage(currentIndex)) return;
    if (scaleIncreaseRatio > 1) {
        tweens.Add(Tweens::Scale(Page(index), {scaleIncreaseRatio, scaleIncreaseRatio}, time)->SetEase(scaleTweenType));
        tweens.Add(Tweens::Scale(Page(currentIndex), {1, 1}, time)->SetEase(Ease::OutQuad));
    }
    if (hidePanelsAfterTransition) {
        // The target alpha stands before the starting one: the new page goes from 0 to 1, the old
        // one from 1 to 0.
        tweens.Add(TweenHelper::Alpha(GetItemCanvasGroup(index), 1, 0, time)->SetEase(Ease::OutQuad));
        tweens.Add(TweenHelper::Alpha(GetItemCanvasGroup(currentIndex), 0, 1, time)->SetEase(Ease::OutQuad));
    }
}

void GenericCarousel::OnSelectItemCompleted(int index) {
    // Emptying the collection ends `ChangingPage`, so drags and steps are accepted again.
    tweens = {};
    currentIndex = index;
    Row().Transform().SetLocalPosition(PositionOf(index));
    // Goes over all pages, not just the two that changed, so that a cancelled transition leaves
    // none half scaled or half faded. It also sets the look when there was no animation.
    for (int page = 0; page < NumberOfItems(); ++page) {
        float const scale = page == index ? scaleIncreaseRatio : 1;
        if (scaleIncreaseRatio != 1) Page(page).Transform().SetScale({scale, scale});
        if (hidePanelsAfterTransition) GetItemCanvasGroup(page).SetAlpha(page == index ? 1 : 0);
    }
    UpdatePaginator();
    UpdateArrows();
    StartAutoScrollIfApplicable();
}

// Beyond either end the row snaps back.
void GenericCarousel::MoveToNextPanel(int step) {
    // Ends the drag, so that later events of the same press neither pull the row nor turn a second
    // page.
    dragStarted = false;
    // A step of 0 selects the current page, which undoes a short swipe.
    if (!ChangingPage()) SelectCarouselItem(IsPage(currentIndex + step) ? currentIndex + step : currentIndex);
}

void GenericCarousel::UpdatePaginator() {
    for (std::size_t page = 0; page < pageIndicators.size(); ++page)
        pageIndicators[page]->Toggle(std::cmp_equal(page, currentIndex));
    if (pageNumberText) pageNumberText->SetText(TextFormatter::Fraction(currentIndex + 1, NumberOfItems()));
}

void GenericCarousel::UpdateArrows() {
    // Both arrows are needed; one alone gets neither its state nor its action from here.
    if (!nextPanelArrow || !previousPanelArrow) return;
    for (auto const& [arrow, step] : {std::pair{previousPanelArrow, -1}, std::pair{nextPanelArrow, 1}}) {
        arrow->SetActive(navigable && IsPage(currentIndex + step));
        arrow->SetAction([this, step = step] {
            MoveToNextPanel(step);
            // The timer rests during the move; `OnSelectItemCompleted` starts it again with a full
            // period.
            StopAutoScroll();
        });
    }
}

void GenericCarousel::OverrideNavigability(bool on) {
    navigable = on;
    UpdateArrows();
}

void GenericCarousel::ToggleCarouselVisibility(bool visible) {
    Row().SetActive(visible);
    for (auto const& arrow : {previousPanelArrow, nextPanelArrow})
        if (arrow) arrow->SetActive(visible);
    // The loop switched both arrows on, so those that lead nowhere are hidden again.
    if (visible) UpdateArrows();
}

CanvasGroup& GenericCarousel::GetItemCanvasGroup(int index) const { return Page(index).GetOrAdd<CanvasGroup>(); }
float GenericCarousel::ContainerSize() const { return std::abs(GetPositionByDirection(Transform().Size())); }
float GenericCarousel::GetPositionByDirection(Vector2 position) const {
    // Pages of a vertical row follow one another downward while y grows upward: y = -50 lies 50
    // along the row.
    return Horizontal() ? position.x : -position.y;
}
Vector2 GenericCarousel::AddPositionByDirection(Vector2 position, float amount) const {
    return position + (Horizontal() ? Vector2{amount, 0} : Vector2{0, -amount});
}

// In canvas units, so that the row keeps under the finger on every screen.
float GenericCarousel::PointerAlong(PointerEvent const& event) const {
    return GetPositionByDirection(Transform().FromWorld(Screen::ToWorld(event.position)));
}

void GenericCarousel::OnPointerUp(PointerEvent const&) {
    // A plain tap restarts the timer that the press stopped. After a drag, the completed selection
    // does it.
    if (!dragStarted) StartAutoScrollIfApplicable();
}

bool GenericCarousel::TakesDrag(Vector2 direction) const {
    // A tie counts as horizontal: (5, 5) is taken by a horizontal row and refused by a vertical
    // one.
    return (std::abs(direction.x) >= std::abs(direction.y)) == Horizontal();
}

void GenericCarousel::OnBeginDrag(PointerEvent const& event) {
    if (!CanDrag()) return;
    startingPointerPosition = std::trunc(PointerAlong(event));
    // `OnDrag` adds the whole way to this position and not to the last one, so rounding does not
    // build up.
    startingCarouselPosition = Row().Transform().LocalPosition();
    dragStarted = true;
    StopAutoScroll();
}

void GenericCarousel::OnDrag(PointerEvent const& event) {
    if (!CanDrag() || !dragStarted) return;
    float const way = PointerAlong(event) - startingPointerPosition;
    // Pulling the row to the right, or down, uncovers the page before.
    int const step = way > 0 ? -1 : 1;
    if (!IsPage(currentIndex + step)) return;
    // The page turns as soon as the threshold is passed, without waiting for the finger to lift.
    if (std::abs(way) > distanceTreshold) return MoveToNextPanel(step);
    Row().Transform().SetLocalPosition(AddPositionByDirection(startingCarouselPosition, way));
}

void GenericCarousel::OnEndDrag(PointerEvent const& event) {
    if (!dragStarted) return;
    float const way = PointerAlong(event) - startingPointerPosition;
    // With a threshold of 100, a way of -120 gives 1, 120 gives -1 and 60 gives 0. Losing
    // navigability in mid-drag also gives 0.
    MoveToNextPanel(std::abs(way) <= distanceTreshold || !CanDrag() ? 0 : way > 0 ? -1 : 1);
}

// In a list, the wheel stays the list's unless it is turned along the row.
void GenericCarousel::OnScroll(PointerEvent const& event) {
    auto* const list = Owner().GetAbove<ScrollView>();
    if (list && !TakesDrag(event.scroll)) return list->OnScroll(event);
    // A scroll of (0, -1) or (1, 0) gives 1 and leads to the next page.
    float const turns = event.scroll.x - event.scroll.y;
    int const step = turns > 0 ? 1 : -1;
    if (turns != 0 && CanDrag() && !dragStarted && IsPage(currentIndex + step)) MoveToNextPanel(step);
}

void GenericCarousel::SetAutoScrollEnabled(bool on) {
    // Acts on a change alone, so switching on twice does not restart the period.
    if (std::exchange(autoScroll, on) != on) on ? StartAutoScrollIfApplicable() : StopAutoScroll();
}

void GenericCarousel::StartAutoScroll() {
    // Without this, an earlier routine would go on turning pages beside the new one.
    StopAutoScroll();
    autoScrolling = StartRoutine(AutoScrollRoutine());
}

void GenericCarousel::StartAutoScrollIfApplicable() {
    // When the routine itself turned the page, it is still running as the selection completes, and
    // it must not be replaced.
    if (autoScroll && NumberOfItems() > 1 && !autoScrolling.Running() && Owner().ActiveInHierarchy()) StartAutoScroll();
}

Routine GenericCarousel::AutoScrollRoutine() {
    for (;;) {
        // The period is read anew each round, so a new value counts from the next wait.
        co_await Seconds(autoScrollPeriod);
        // After the last page the row returns to the first by a direct selection, since a step of
        // 1 would stay where it is.
        IsPage(currentIndex + 1) ? MoveToNextPanel(1) : SelectCarouselItem(0);
    }
}
