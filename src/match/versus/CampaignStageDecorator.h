// The titles and the backdrop of a match in the campaign.
#pragma once
#include "match/IMode.h"

namespace Game {

class CampaignStageDecorator : public IDecorator {
public:
    CampaignStageDecorator(std::shared_ptr<Model::Stage const> itsStage, std::shared_ptr<Model::BetScale const> itsBet)
        : stage(std::move(itsStage))
        , bet(std::move(itsBet)) {}

    std::string StageTitle() const override;
    // With the bet scale, a box belongs to the level of the bet and not to a stage.
    std::string GiftBoxTitle() const override;
    std::shared_ptr<Sprite const> StageBG(AssetTable<SpriteName> const& backgrounds) const override;

private:
    std::shared_ptr<Model::Stage const> stage;
    std::shared_ptr<Model::BetScale const> bet;
};

}
