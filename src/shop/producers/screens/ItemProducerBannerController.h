// A producer in the shop: for sale, then each day ready to be collected or waiting, and for sale again when it has run
// out. One that this player can't buy takes its banner along.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "engine/assets/AssetTable.h"
#include "engine/frame/Routine.h"
#include "shop/producers/ItemProducerListing.h"

class ItemProducerBannerCurrencyView;
struct MiniStoreData;

class ItemProducerBannerController : public EventListeningBehaviour {
public:
    void Initialize(ItemProducerListing listing, bool isInMiniStore, Callback terminateSelf);
    void UpdateLoggingContext(std::shared_ptr<MiniStoreData const> context) { miniStoreLoggingContext = context; }
    void UpdateItemProducerState();

    void OnEnable() override { ticking = StartRoutine(Tick()); }
    void OnDisable() override { ticking.Stop(); }

private:
    friend struct Describe<ItemProducerBannerController>;
    enum class State { None, Purchasable, ReadyToProduce, Cooldown };

    Routine Tick();
    void Enter(State next);
    void OnStoreButtonClick() const;
    void OnCollectButtonClick();

    Ref<ItemProducerBannerCurrencyView> view;
    std::shared_ptr<SpriteDictionary const> storeIcons;
    ItemProducerListing listing;
    bool isInMiniStore = false;
    std::shared_ptr<MiniStoreData const> miniStoreLoggingContext;
    Callback terminateSelf;
    State state = State::None;
    bool collecting = false; // the banner stays as it is until the reward has been shown
    RoutineHandle ticking;
};
