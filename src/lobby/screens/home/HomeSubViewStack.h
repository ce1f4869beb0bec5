// The pages that cover the home content. Only the one on top is active, and the content shows while there is none.
#pragma once
#include "engine/frame/Event.h"
#include "lobby/screens/home/HomeSubView.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

class HomeSubViewStack : public Component {
public:
    // Whether a page covers the content now.
    Event<bool> CoverChanged;

    // Makes a page, hidden, from its row in assets/tables/HomeSubViews.xml.
    template <class Page> Page& Create(std::string_view key) {
        Page& page = *Ref(subViewInstantiator->InstantiateByDictionary<Page>(key));
        page.Owner().SetActive(false);
        return page;
    }

    void ShowSubView(HomeSubView& view);
    // Takes the page from wherever it stands. Whoever shows one anew calls it first: the page serves every request, so
    // an older entry would show what is asked for now.
    void TakeOut(HomeSubView& view);
    // Both answer whether a page was open.
    bool CloseSubView();
    bool BackToHome();
    // None at home.
    HomeSubView* Top() const { return subViewStack.empty() ? nullptr : subViewStack.back().Get(); }

private:
    friend struct Describe<HomeSubViewStack>;
    void ShowTop();
    void HideSubView(HomeSubView& view);
    void Cover(bool on);

    Ref<Utilities::MultiPrefabInstantiator> subViewInstantiator;
    Ref<SceneObject> homeContent;
    std::vector<Ref<HomeSubView>> subViewStack;
};
