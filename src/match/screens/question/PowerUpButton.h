// One power-up in a match: how many the player has, or else what it costs. A tap asks to use it, or for the store when
// the gems are too few. It wobbles while a nudge suggests it.
#pragma once
#include "match/records/PowerUp.h"
#include "ui/buttons/JButton.h"

class Graphic;
namespace Model {
class PowerUpTracker;
class User;
struct PowerUpNudging;
}

namespace View {

class PowerUpButton : public Component {
public:
    enum class State { Usable, HasBeenUsed, CantAfford, CantUse };

    std::string const& PowerUpReference() const { return powerupReference; }
    PowerUpStore::Row PowerUp() const { return PowerUpStore::Get(powerupReference); }

    // The tracker is the match's, which lasts as long as the scene.
    void Initialize(Model::User const& user, Model::PowerUpTracker const& tracker);
    // A power-up is used once a question: `justUsed` sets that mark, `resetUsed` clears it.
    void UpdateQuantityAndEnabled(Model::User const& user, bool justUsed, bool resetUsed);
    // Until the mark is cleared.
    void ForceSetHasBeenUsedState();

    // Both hold until the next update.
    void SetInteractable(bool on);
    void DisplayAsInteractable(bool on);

    void StartNudge(std::shared_ptr<Model::PowerUpNudging const> rule);
    void StopNudge();

private:
    friend struct Describe<PowerUpButton>;

    bool IsExpert() const;
    bool EligibleToQueueMiniStore() const;
    void SetQuantity(std::int64_t quantity, int cost, bool canAfford, bool canUse);
    void SetState(State to);
    bool AnswersTaps() const;
    void OnPowerUpButtonTapped();
    void Nudge(float progress);

    Color disabledBackgroundColor;
    Color enabledBackgroundColor;
    Color disabledIconColor;
    Color enabledIconColor;
    Color tooDearColor;
    std::vector<Ref<JButton>> buttons;
    std::string powerupReference;
    Ref<Image> iconBackground;
    std::vector<Ref<Graphic>> iconsToChangeColour;
    std::vector<Ref<SceneObject>> quantityContainers;
    std::vector<Ref<Text>> quantityText;
    Ref<SceneObject> costObject;
    Ref<Text> costText;
    float nudgeMagnitudeDegrees = 7.5f;
    float nudgePeriodSeconds = 1;

    Model::PowerUpTracker const* powerUpTracker = nullptr;
    std::shared_ptr<Model::PowerUpNudging const> nudgeReason;
    bool hasBeenUsed = false;
    State state = State::Usable;
    Ref<Tween> nudgeInProgress;
};

}
