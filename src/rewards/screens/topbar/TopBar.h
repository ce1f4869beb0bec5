// The bar across the top of lobby, match and results: coins, gems and the way to the settings. Each scene has its own;
// the operations act on the one that is there, and complete at once in a scene without one.
//
// The bar shows amounts of its own. A screen that celebrates a gain first takes it off, and then lets it fly in.
#pragma once
#include <optional>

#include "core/flow/EventListeningBehaviour.h"

template <class T> struct Describe;
class Canvas;
class CurrencyPanel;
class JButton;
namespace View {
class TopBarSoftCurrencyAnimator;
}

class TopBar : public EventListeningBehaviour {
public:
    // Every scene controller calls it when it starts.
    static void Initialize();
    // None in a scene without a bar.
    static TopBar* Instance();

    // Shows what the player owns.
    static void UpdateValues(bool animate = true);
    // Adds to what is shown.
    static void ChangeValues(std::int64_t soft, std::int64_t hard, bool animate, Callback onComplete = {});
    static std::int64_t DisplayedAmount(std::string_view itemReference);

    // Icons fly from `source` into the bar, and the amount is counted up. `location` names the caller.
    static void ChangeValuesWithFlyingIcons(std::string const& itemReference, int amount, std::string const& location,
                                            RectTransform const& source, Callback onComplete,
                                            float speedMultiplier = 1);
    // The amount is there at once, and only once, however far its flight had come. Its callback is dropped.
    static void CancelFlyingIconsAnimations(std::string const& itemReference, int amount, std::string const& location);
    static void PlaySoftCurrencyBounce(Callback onComplete = {});
    // The gem for gems, else the coin.
    static SceneObject* GetCurrencyIcon(std::string_view iconReference);

    // One counter above the dialogs, for as long as anybody has a reason.
    static void BringFront(std::string_view currencyReference, std::string const& reason);
    static void SendBack(std::string_view currencyReference, std::string const& reason);
    // The whole bar just above another canvas.
    static void BringCanvasFront(Canvas const* referenceCanvas);
    static void SendCanvasBack();

    // What is not said stays as it is.
    static void TogglePanelsWithLayouts(bool settings, bool coin, bool gem,
                                        std::optional<bool> showBackground = std::nullopt,
                                        std::optional<bool> showPiggyBank = std::nullopt);
    static void ToggleStoreButtons(bool coin, bool gem, std::optional<bool> piggyBank = std::nullopt);
    // Whether the buttons lead to the settings and the shop.
    static void ToggleInput(bool enable);
    static void SetSoftStoreButtonAction(Callback action);
    static void SetHardStoreButtonAction(Callback action);
    static void ResetStoreButtons();

    // Not yet: piggy bank. Its points would be changed and flown in like the currencies.
    static void LobbyEnterTriggerPiggyBankModal(Callback onComplete);

    void OpenSettings() const;
    void GoToStore(std::string const& itemName) const;

    void Awake() override;

private:
    friend struct Describe<TopBar>;

    // Icons on their way, or the count that follows them.
    struct Flight {
        std::string Item;
        std::string Reason;
        Callback OnComplete;
        bool Arrived = false;
    };

    // None for anything but coins and gems, and without a bar.
    static CurrencyPanel* PanelOf(std::string_view itemReference);
    void ShowAmounts(std::int64_t soft, std::int64_t hard, bool animate, Callback onComplete);
    void Arrive(std::shared_ptr<Flight> const& flight, int amount);
    void EndFlight(std::shared_ptr<Flight> const& flight);

    Ref<Canvas> topBarCanvas;
    Ref<SceneObject> background;
    Ref<JButton> settingsButton;
    Ref<CurrencyPanel> softPanel;
    Ref<CurrencyPanel> hardPanel;
    Ref<View::TopBarSoftCurrencyAnimator> softCurrencyAnimator;

    bool initialized = false;
    bool inputEnabled = true;
    int canvasSortOrder = 0;
    std::vector<std::shared_ptr<Flight>> flights;
};
