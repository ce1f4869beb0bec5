// The card of one thing that was won: its art, in the colours of its rarity, and how many of it.
#pragma once
#include "rewards/records/Item.h"
#include "ui/instantiators/PrefabInstantiator.h"
#include "ui/tween/TweenCollection.h"

class Animator;
class Image;
class Text;

namespace View {
class RewardCard : public Component {
public:
    void InitializeCardInfo(std::string const& itemReference);

    void SetNewCardCountText(std::int64_t count);
    void AnimateCountText(int from, int to);
    void CancelAllRunningTweens() { countTween.Cancel(); }
    void ShowBonusBadge(bool on) { bonusBadge->SetActive(on); }

    // From its back to its face. The callback comes when it is half turned, for the next card to follow.
    void PlayCardFlipAnimation(Callback onComplete = {});
    void SkipCardFlipAnimation();

    // What the colour tables know the item by: its rarity, or "Currency".
    static std::string_view ColorKeyOf(Model::Item const& item);

private:
    friend struct Describe<RewardCard>;

    void ShowArt(Model::Item const& item);
    void ShowExpert(std::string const& expertReference);
    std::string CountText(std::int64_t count) const;

    std::shared_ptr<ColorDictionary const> insideFrameColorDictionary;
    std::shared_ptr<ColorDictionary const> outsideFrameColorDictionary;
    Ref<Utilities::PrefabInstantiator> cardInstantiator;
    Ref<Utilities::PrefabInstantiator> expertInstantiator;
    Ref<Image> insideFrameImage;
    Ref<Image> outsideFrameImage;
    Ref<Text> ribbonText;
    Ref<Text> newCardCountText;
    Ref<SceneObject> bonusBadge;
    Ref<Animator> cardAnimator;

    bool countsMoney = false;
    RunningTween countTween;
};
}
