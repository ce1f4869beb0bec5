// All about one expert: story and stars, what the next level takes, and while he rests, the ways to shorten that.
#pragma once
#include "core/flow/EventKey.h"
#include "core/time/DateTime.h"
#include "engine/assets/AssetTable.h"
#include "ui/dialogs/GenericModal.h"

// Declares the dialog that shows one expert, with its widgets grouped into the portrait and texts,
// the card and cost part, and the timer part with its rush button and ad. The expert's own data is
// kept in a field, while the player's progress has none and is reached through Owned(). The event
// key at the end carries the expert to be shown.
class ExpertMenuItem;
class ExpertTimerIconDisplay;
class RewardedAdButtonController;
namespace Model {
struct Expert;
struct PlayerExpert;
}
namespace View {
class ExpertSubjectDisplay;
class SimpleClock;
}

class ExpertModal : public GenericModal {
public:
    void Initialize(std::shared_ptr<Model::Expert const> const& shown);
    void UpdateDisplay();
    void OnDisable() override;

protected:
    void BeforeShow() override;

private:
    // Describe lists the private fields by member pointer, for which it needs this access.
    friend struct Describe<ExpertModal>;

    // None for an expert whom the player lacks. Asked anew each time, since a reload replaces the record.
    std::shared_ptr<Model::PlayerExpert> Owned() const;
    void InitializeLegendaryStarInfoText();
    void InitializeAdButton();
    void UpdateCost();
    void UpdateTimerSection();
    void UpdateRushPrice();
    TimeSpan CheckTime();
    void RushToComplete();
    void OnRewardedAdViewed();

    std::shared_ptr<SpriteDictionary const> stageBackgrounds;
    std::shared_ptr<SpriteDictionary const> currencyIcons;
    Ref<SceneObject> frame;
    Ref<SceneObject> column;
    Ref<ExpertMenuItem> card;
    Ref<Image> background;
    Ref<Text> nameText;
    Ref<Text> bioText;
    Ref<Text> infoText;
    Ref<Text> legendaryStarInfoText;
    std::vector<Ref<View::ExpertSubjectDisplay>> subjectDisplays;

    Ref<SceneObject> cardSection;
    Ref<SceneObject> costSection;
    Ref<Image> cardIcon;
    Ref<Text> cardCountText;
    Ref<Text> upgradeCostText;
    Ref<JButton> upgradeButton;
    Ref<SceneObject> disabledUpgrade;

    Ref<SceneObject> timerSection;
    Ref<SceneObject> rushSection;
    Ref<ExpertTimerIconDisplay> timerIcon;
    Ref<View::SimpleClock> countdown;
    Ref<JButton> rushButton;
    Ref<RewardedAdButtonController> adButton;
    Ref<Text> adDescription;

    // Shared and const: the dialog keeps the record alive but cannot change it. What the player
    // has reached is in Model::PlayerExpert instead.
    std::shared_ptr<Model::Expert const> expert;
};

namespace EventKeys {
// The payload is the expert itself and not its reference, the same type that Initialize takes.
inline constexpr EventKey<std::shared_ptr<Model::Expert const>> ShowExpertModal{"ShowExpertModal"};
}
