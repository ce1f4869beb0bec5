// How a season ended: the old cup and the new one, the place, and what it earned. The prize is the player's already.
#pragma once
#include "engine/assets/AssetTable.h"
#include "engine/values/Color.h"
#include "events/leagues/LeaguePayloads.h"
#include "ui/dialogs/GenericModal.h"

class Image;
class ItemAmountDisplay;
class Text;
struct SpriteName;

class LeagueSeasonResultsModal : public GenericModal {
public:
    using Data = LeagueSeasonResultsModalData;
    void Initialize(Data const& data);

private:
    friend struct Describe<LeagueSeasonResultsModal>;
    void ShowTiers(LeagueSeasonRolloverData const& result);
    void ShowRewards(LeagueSeasonRolloverData const& result);
    void OnCloseButton(Callback closeAction);

    Ref<SceneObject> previousTierSection;
    Ref<Image> previousTierIcon;
    Ref<Image> newTierIcon;
    Ref<Image> upArrow;
    Ref<Image> downArrow;
    Ref<Text> newTierText;
    Ref<Text> tierChangeText;
    Ref<Text> resultText;
    Color promotedColor; // of the headline
    Color unchangedColor;
    Ref<SceneObject> godRays;
    Ref<SceneObject> rewardSection;
    Ref<ItemAmountDisplay> boxReward;
    Ref<ItemAmountDisplay> nonBoxReward;
    std::shared_ptr<AssetTable<SpriteName> const> tierIcons;

    std::optional<Model::ItemAmount> rewardToAnimate;
};
