// The bar across the top of lobby, match and results: coins, gems and the way to the settings. Each scene has its own;
// the operations act on the one that is there, and complete at once in a scene without one.
//
// The bar follows the player's purse by itself. What is spent leaves it at once. What is gained waits until somebody
// lets it fly in, and is counted up when nobody does. So a feature that pays something only grants it, and asks for its
// reveal.
#pragma once
#include <optional>

#include "core/flow/EventListeningBehaviour.h"

template <class T> struct Describe;
class Canvas;
class CurrencyPanel;
class GrantedRewards;
class HorizontalGroup;
class JButton;
class PiggyBankTopBarController;
enum class PiggyBankViewState : std::int32_t;
namespace Model {
struct InventoryChangedData;
}
namespace View {
class TopBarSoftCurrencyAnimator;
}

class TopBar : public EventListeningBehaviour {
public:
    // Every scene controller calls it when it starts.
    static void Initialize();
    // None in a scene without a bar.
    static TopBar* Instance();

    // For a gain that has no flight: shows what the player owns, less what is kept back.
    static void UpdateValues(bool animate = true);
    // A grant that is shown only later stays off the bar, even if the bar is made or updated meanwhile: until all of it
    // was shown, or the last copy of the answer has gone.
    static std::shared_ptr<GrantedRewards> KeepBack(GrantedRewards& granted);
    // Adds to what is shown. What is taken off is expected to fly in later.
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
    // Whether the buttons lead to the settings, the shop and the piggy bank.
    static void ToggleInput(bool enable);
    static void SetSoftStoreButtonAction(Callback action);
    static void SetHardStoreButtonAction(Callback action);
    static void ResetStoreButtons();

    // The same for what the piggy bank's points are worth in gems.
    static void ChangePiggyBankValue(std::int64_t amount);
    static void ChangePiggyBankValuesWithFlyingIcons(std::int64_t amount, std::string const& location,
                                                     RectTransform const& source, Callback onComplete,
                                                     float speedMultiplier = 1);
    static void CancelPiggyBankFlyingIconsAnimations(std::int64_t amount, std::string const& location);
    static PiggyBankViewState CurrentPiggyBankViewState();
    // A full one shows itself.
    static void LobbyEnterTriggerPiggyBankModal(Callback onComplete);

    void InitializePiggyBank();
    void OpenSettings() const;
    void GoToStore(std::string const& itemName) const;

    void Awake() override;
    void LateUpdate() override;

private:
    friend struct Describe<TopBar>;

    // Icons on their way, or the count that follows them.
    struct Flight {
        std::string Item;
        std::string Reason;
        Callback OnComplete;
        bool Arrived = false;
    };

    // None for other items, and without a bar.
    static CurrencyPanel* PanelOf(std::string_view itemReference);
    static std::int64_t Due(std::string const& currency);
    void OnInventoryChanged(Model::InventoryChangedData const& change) const;
    bool LiesOpen() const;
    void ShowAmounts(std::int64_t soft, std::int64_t hard, bool animate, Callback onComplete);
    void Arrive(std::shared_ptr<Flight> const& flight, int amount);
    void EndFlight(std::shared_ptr<Flight> const& flight);
    std::shared_ptr<Flight> StartFlight(std::string const& item, std::string const& location, Callback onComplete);
    // None when it has ended.
    std::shared_ptr<Flight> CallOff(std::string const& item, std::string const& location);

    Ref<Canvas> topBarCanvas;
    Ref<SceneObject> background;
    Ref<JButton> settingsButton;
    Ref<CurrencyPanel> softPanel;
    Ref<CurrencyPanel> hardPanel;
    Ref<CurrencyPanel> piggyBankPanel;
    Ref<PiggyBankTopBarController> piggyBankController;
    Ref<View::TopBarSoftCurrencyAnimator> softCurrencyAnimator;
    Ref<HorizontalGroup> layoutGroup;
    // Beside a piggy bank.
    float spacingOverride = 0;
    Vector2 currencyWidthsOverride;

    bool initialized = false;
    bool inputEnabled = true;
    int canvasSortOrder = 0;
    bool piggyBankWanted = true;
    std::vector<std::shared_ptr<Flight>> flights;
    double secondsBehind = 0;
};
