// A small shop over whatever the player was doing when a currency ran out. Requests pile up, as when gems are lacking
// for coins; closing ends them all, each by its own callback.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "match/screens/ISubViewController.h"
#include "shop/records/MiniStoreData.h"

template <class T> struct Describe;
class MiniStoreView;
struct StorePurchaseSuccessData;

class MiniStoreController : public EventListeningBehaviour, public ISubViewController {
public:
    // Which counters of the top bar stay in sight.
    void Initialize(bool showCoins, bool showGems, Callback onShow = {}, Callback onHide = {});

    // Takes a std::shared_ptr<MiniStoreData>, and nothing else.
    void Show(std::any const& data) override;
    void Hide() override;
    bool Showing() const { return showing; }
    std::string GetLoggingName() const override { return "mini_store"; }

    // Where a scene tells of purchases, buying gems leads back to the coins they were wanted for.
    void OnPurchaseSuccess(StorePurchaseSuccessData const& success);

private:
    friend struct Describe<MiniStoreController>;
    using Request = std::shared_ptr<MiniStoreData>;

    Request Pop();
    void RaiseTopBar() const;
    void LowerTopBar() const;

    Ref<MiniStoreView> view;
    std::vector<Request> requests;
    bool showCoins = false;
    bool showGems = false;
    Callback onShow;
    Callback onHide;
    bool boughtHardCurrency = false;
    bool showing = false;
};
