// The titles and the backdrop of a match in a themed room: the picture comes with the room's event.
#pragma once
#include "match/bets/ThemedStageBet.h"

namespace Game {

class ThemedStageDecorator : public IDecorator {
public:
    ThemedStageDecorator(std::shared_ptr<Model::Stage const> itsStage, std::shared_ptr<ThemedStageBet const> itsBet,
                         std::shared_ptr<IEvent> event)
        : stage(std::move(itsStage))
        , bet(std::move(itsBet))
        , evnt(std::move(event)) {}

    std::string StageTitle() const override;
    std::string GiftBoxTitle() const override;
    std::shared_ptr<Sprite const> StageBG(AssetTable<SpriteName> const& campaignBackgrounds) const override;
    std::shared_ptr<Sprite const> StagePicture(AssetTable<SpriteName> const& campaignPictures) const override;

private:
    std::shared_ptr<Sprite const> Asset(char const* name) const;

    std::shared_ptr<Model::Stage const> stage;
    std::shared_ptr<ThemedStageBet const> bet;
    std::shared_ptr<IEvent> evnt;
};

}
