// Offers a player who was moved down to stay in his league for gems.
#pragma once
#include "engine/assets/AssetTable.h"
#include "events/leagues/LeaguePayloads.h"
#include "ui/dialogs/GenericModal.h"

class Image;
class ItemAmountDisplay;
class Text;
struct SpriteName;

class LeagueSaverModal : public GenericModal {
public:
    using Data = LeagueSaverModalData;
    void Initialize(Data const& data);

private:
    friend struct Describe<LeagueSaverModal>;

    std::vector<Ref<Image>> previousTierIcons;
    Ref<Image> newTierIcon;
    std::shared_ptr<AssetTable<SpriteName> const> tierIconDictionary;
    Ref<Text> topText;
    Ref<Text> bottomText;
    Ref<JButton> purchaseButton; // with the price on it
};

// The offer from its dialog to the tier that was saved, or not. It ends in exactly one of the callbacks: the last one
// when the connection went before anybody knew. Then the season's result still waits, and the purchase goes on with it.
namespace LeaguesSaverModalFlow {

inline constexpr float RESTORE_TIER_TIMEOUT = 15;

void Begin(LeaguesHelper::SeasonResult const& rolloverData,
           std::function<void(LeaguesHelper::SeasonResult)> const& onTierSaved, Callback const& onTierNotSaved,
           Callback const& onPostponed);

}
