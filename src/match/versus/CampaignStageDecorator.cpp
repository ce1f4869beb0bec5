/*
 * Supplies the titles and the background picture of a campaign stage from its record, with the
 * gift box title also depending on the bet and on settings.
 */
#include "match/versus/CampaignStageDecorator.h"

#include "core/texts/Format.h"
#include "core/texts/Language.h"
#include "data/settings/ABTests.h"
#include "data/settings/SettingsStore.h"
#include "engine/assets/AssetTable.h"
#include "lobby/stages/records/Stage.h"
#include "match/records/BetScale.h"

namespace Game {

std::string CampaignStageDecorator::StageTitle() const { return stage->Name(); }

std::string CampaignStageDecorator::GiftBoxTitle() const {
    // Without a bet, or with the test off, the box carries the stage's name.
    if (!bet || !ABTests::IsActive(ABTests::BET_SCALING)) return StageTitle();
    if (!SettingsStore::GetBool(Model::Settings::BET_SCALING_GIFT_BOX_DISPLAY_BOX_LEVEL_INSTEAD_OF_NOTHING)) return "";
    // Levels are shown one higher than stored: 0 reads as 1.
    return Format(Language::Translate("level"), {bet->GiftBoxLevel() + 1});
}

std::shared_ptr<Sprite const> CampaignStageDecorator::StageBG(SpriteDictionary const& backgrounds) const {
    return backgrounds.Get(stage->Reference);
}

}
