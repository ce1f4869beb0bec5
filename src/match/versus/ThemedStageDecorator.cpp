/*
 * Takes the titles from the stage and its bet, and both pictures from the event. The campaign's
 * tables of pictures are passed in but not used.
 */
#include "match/versus/ThemedStageDecorator.h"

#include "core/texts/Format.h"
#include "core/texts/Language.h"
#include "data/settings/ABTests.h"
#include "events/IEvent.h"
#include "lobby/stages/records/Stage.h"

namespace Game {

std::string ThemedStageDecorator::StageTitle() const { return stage->Name(); }

std::string ThemedStageDecorator::GiftBoxTitle() const {
    // Without bet scaling the box bears the stage's name; with it, the bet's index counted from 1,
    // so index 2 reads as level 3.
    if (!ABTests::IsActive(ABTests::BET_SCALING)) return StageTitle();
    return Format(Language::Translate("level"), {bet->Index() + 1});
}

std::shared_ptr<Sprite const> ThemedStageDecorator::Asset(char const* name) const {
    // Without an event the picture is null, which callers have to expect.
    return evnt ? evnt->GetAsset<Sprite>(name) : nullptr;
}

std::shared_ptr<Sprite const> ThemedStageDecorator::StageBG(SpriteDictionary const&) const { return Asset("GameBG"); }
std::shared_ptr<Sprite const> ThemedStageDecorator::StagePicture(SpriteDictionary const&) const {
    return Asset("StageCarouselBG");
}

}
