// What a phone would lay over the whole game: an ad, the store's question before a payment. A sheet outlives scene
// changes, and takes every tap and the back key for as long as it is there.
#pragma once
#include "engine/objects/Component.h"

class SystemSheet : public Component {
public:
    // The game's own screens leave the back key alone meanwhile.
    static bool AnyIsShowing();

    // Whoever overrides these calls them too.
    void Awake() override;
    void Update() override;
    void OnDestroy() override;

protected:
    virtual void OnBackKey() = 0;

private:
    bool IsInFront() const;

    bool backKeyPressed = false;
    bool inputWasOff = false;
};
