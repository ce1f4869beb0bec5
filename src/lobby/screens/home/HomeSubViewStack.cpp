/*
 * Keeps pages on a stack and activates the top one, with the home content switched off while a
 * page is open. Opening hides the old top before the new page is pushed; closing pops first, then
 * hides the page, shows what it covered and reports OnClosed.
 */
#include "lobby/screens/home/HomeSubViewStack.h"

#include "ui/ScreenKit.h"

template <> struct Describe<HomeSubViewStack> {
    static constexpr std::string_view name = "HomeSubViewStack";
    static constexpr FieldList fields{Member<&HomeSubViewStack::subViewInstantiator>,
                                      Member<&HomeSubViewStack::homeContent>};
};
template struct Registered<HomeSubViewStack>;

void HomeSubViewStack::ShowSubView(HomeSubView& view) {
    Top() ? HideSubView(*Top()) : Cover(true);
    subViewStack.emplace_back(view);
    ShowTop();
}

void HomeSubViewStack::TakeOut(HomeSubView& view) {
    if (Top() == &view)
        CloseSubView();
    else if (std::erase(subViewStack, &view) > 0)
        view.OnClosed();
}

bool HomeSubViewStack::CloseSubView() {
    if (subViewStack.empty()) return false;
    HomeSubView& closed = *Top();
    subViewStack.pop_back();
    HideSubView(closed);
    // Hiding it may have opened the next page already.
    if (!Top())
        Cover(false);
    else if (!Top()->IsShown)
        ShowTop();
    closed.OnClosed();
    return true;
}

bool HomeSubViewStack::BackToHome() {
    // The stack is emptied before any callback runs, so a page opened from one goes onto a fresh
    // stack.
    auto const open = std::exchange(subViewStack, {});
    if (open.empty()) return false;
    Cover(false);
    HideSubView(*open.back());
    for (auto const& view : open) view->OnClosed();
    return true;
}

void HomeSubViewStack::ShowTop() {
    HomeSubView& view = *Top();
    view.Owner().SetActive(true);
    view.IsShown = true;
    view.OnShown();
}

void HomeSubViewStack::HideSubView(HomeSubView& view) {
    // A page that is already hidden gets no second OnHidden.
    if (!std::exchange(view.IsShown, false)) return;
    view.OnHidden();
    // OnHidden may have shown the page again; then it must stay active.
    if (!view.IsShown) view.Owner().SetActive(false);
}

void HomeSubViewStack::Cover(bool on) {
    homeContent->SetActive(!on);
    CoverChanged.Raise(on);
}
