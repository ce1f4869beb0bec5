// One counter of the top bar: the amount that it shows, its way to the shop, and the icons that fly into it. The piggy
// bank's shows its amount itself.
#pragma once
#include <set>

#include "ui/tween/TweenCollection.h"

class JButton;
class Text;
class TweenAnimator;
namespace Utilities {
class MultiPrefabInstantiator;
}

class CurrencyPanel : public Component {
public:
    static constexpr int MAX_FLYING_ICONS = 15;
    static constexpr int LIFTED_SORTING_ORDER = 20;

    std::string const& Item() const { return itemReference; }
    std::int64_t Amount() const { return amount; }
    // What was taken off and has yet to fly in.
    std::int64_t Awaited() const { return awaited; }
    void Await(std::int64_t change) { awaited = std::max<std::int64_t>(awaited + change, 0); }
    void AwaitNothing() { awaited = 0; }
    // Either takes the place of a count that runs; whoever waited for that one hears when the amount stands still.
    void ShowAmount(std::int64_t to);
    // False when there is nothing to count: then `onComplete` is not kept.
    bool CountTo(std::int64_t to, Callback onComplete);

    // Icons that are still on their way arrive at once.
    void Fly(int count, RectTransform const& source, float speedMultiplier, Callback onArrival);
    // Nobody hears of their arrival.
    void CancelFlight();

    // Above dialogs, for as long as anybody has a reason.
    void BringFront(std::string const& reason);
    void SendBack(std::string const& reason);

    JButton& StoreButton() const { return *storeButton; }
    void ToggleStoreButton(bool on);
    SceneObject& Icon() const { return *icon; }

private:
    friend struct Describe<CurrencyPanel>;

    void EndCount();

    std::string itemReference;
    float countSeconds = 1;
    std::string arrivalSound;
    Ref<Text> text;
    Ref<SceneObject> icon;
    Ref<JButton> storeButton;
    Ref<SceneObject> plusIcon;
    Ref<Utilities::MultiPrefabInstantiator> flyingIcons;
    Ref<TweenAnimator> tweenAnimator;

    std::int64_t amount = 0;
    std::int64_t awaited = 0;
    RunningTween counting;
    std::vector<Callback> waitingForCount;
    std::set<std::string> bringForwardReasons;
};
