/*
 * Derives box level, stage index and collection events for the gift box dialogs, with fallbacks
 * where a payload has no cell or bet.
 */
#include "events/giftboxes/BoxPayloads.h"

#include "events/EventService.h"
#include "events/giftboxes/GiftBoxCell.h"
#include "events/giftboxes/GiftBoxHelper.h"
#include "lobby/stages/records/Stage.h"
#include "match/records/BetScale.h"

int BoxPreviewModalData::GetBoxLevel(int userLevel) const {
    return GiftBoxCell ? GiftBoxCell->GetGiftBoxLevel(userLevel) : GiftBoxHelper::GetDefaultBoxLevel(userLevel);
}

CollectionEvents BoxPreviewModalData::GetAffectingCollectionEvents() const {
    // A cell whose stage is not in the store is treated like a box without a cell.
    if (GiftBoxCell && StageStore::Contains(GiftBoxCell->Stage)) return GiftBoxCell->AffectingCollectionEvents();
    return EventService::GetAllActiveCampaignCollectionEvents();
}

int GiftboxUpgradeModalData::GetBoxStageIndex(int userLevel) const {
    return GiftBoxHelper::GetGiftboxStageIndex(StageRef, userLevel);
}

int GiftboxUpgradeModalData::GetBoxLevel(int userLevel) const {
    // Without a bet, level and stage index are the same number.
    return Bet ? Bet->BetIndex : GetBoxStageIndex(userLevel);
}
