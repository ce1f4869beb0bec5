// The game's button. Every tap does the same, in this order: a short pop, an analytics event if the button has a name
// for it, a sound, and then the screen's action. What has just appeared takes no tap for a moment: the finger was on
// its way to what stood there before.
#pragma once
#include "core/Callback.h"
#include "engine/controls/Button.h"
#include "engine/motion/Tween.h"

class Image;
class ItemAmountDisplay;
class Text;

class JButton : public Component {
public:
    static constexpr float POP_ANIMATION_DURATION = 0.125f;
    static constexpr float POP_SCALE = 0.925f;
    static constexpr float PULSE_TIME = 0.65f;
    static constexpr float PULSE_SCALE = 0.95f;
    static constexpr float SECONDS_TO_NOTICE = 0.3f;

    // Replaces all actions. They end with the button, so a screen may capture `this` for a button of its own.
    void SetAction(Callback action);
    template <class Action, class Argument> void SetAction(Action action, Argument argument) {
        SetAction([action = std::move(action), argument = std::move(argument)] { action(argument); });
    }
    // One more, without a pop or sound of its own.
    void AddToAction(Callback action);
    bool HasAction() const { return !actions.empty(); }
    void RemoveActions();
    // To be called when a button that stays means something else from now on: the answer to another question.
    void ExpectNewTaps();
    // Back to the first action that was set since the last reset.
    void ResetAction();
    // As a tap would, also when the button is not interactable.
    void InvokeAction() { ButtonComponent().Click(); }
    // For the back key, on a screen that is one large button: does nothing when a tap would do nothing.
    void InvokeActionIfTappable() {
        if (Owner().ActiveInHierarchy() && Interactable()) InvokeAction();
    }

    bool Interactable() const { return ButtonComponent().Interactable(); }
    void SetInteractable(bool on);
    void SetActive(bool on);
    void SetLabel(std::string_view text);
    void SetIcon(std::shared_ptr<Sprite const> sprite);

    // A pulsing button draws the eye.
    bool Pulse() const { return pulse; }
    void SetPulse(bool on);
    static constexpr float PopDuration() { return 2 * POP_ANIMATION_DURATION; }

    std::string const& UIEventName() const { return uiEventName; }
    void SetUIEventName(std::string name) { uiEventName = std::move(name); }

    Button& ButtonComponent() const;
    // None where the template has none.
    Text* Label() const { return label.Get(); }
    Image* Icon() const { return icon.Get(); }
    ItemAmountDisplay* ItemAmountLabel() const; // supplied by rewards/screens

    void Awake() override;
    void OnEnable() override { ExpectNewTaps(); }
    void Start() override { SetPulse(pulse); }

private:
    friend struct Describe<JButton>;

    void Pop();
    void LogClick() const;

    Ref<Text> label;
    Ref<Image> icon;
    Ref<SceneObject> itemAmountLabel;
    bool animates = true;
    Ref<SceneObject> objectToAnimate;
    std::string uiEventName;
    std::string soundClip = "GenericButton";
    bool pulse = false;
    bool takesEarlyTaps = false;             // wherever the player can only go on
    std::optional<Color> disabledLabelColor; // for letters that don't suit the grey of a button that is off

    std::vector<ListenerToken> actions;
    Callback originalAction;
    Vector2 originalScale{1, 1};
    Ref<Tween> pulseTween;
    std::optional<Color> enabledLabelColor;
};
