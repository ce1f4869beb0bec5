// The page of the mini store. Of its sections it shows the one with the currency that the player lacks.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "shop/records/MiniStoreData.h"

template <class T> struct Describe;
class JButton;
class ScrollList;

class MiniStoreView : public EventListeningBehaviour {
public:
    void Show(std::shared_ptr<MiniStoreData const> const& request, MiniStoreData::Text const& outOfCurrencyMessage);
    void Hide();

private:
    friend struct Describe<MiniStoreView>;

    // At the first visit: most scenes never see one.
    void Initialize();

    Ref<JButton> backButton;
    Ref<ScrollList> scrollList;
    bool initialized = false;
};
