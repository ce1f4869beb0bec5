/*
 * Instantiates the reference store for the battle pass records: the event, its display settings,
 * perks, point limits, purchases, rewards and segments. An explicit instantiation makes the
 * compiler emit the template's members for that type in this translation unit, so other sources
 * can link against them. The headers above must come first, because each record type has to be
 * complete here. The order of the lines has no effect.
 */
#include "data/refdata/StoreSource.h"
#include "events/battlepass/records/BattlePassDisplay.h"
#include "events/battlepass/records/BattlePassEvent.h"
#include "events/battlepass/records/BattlePassPerks.h"

template class ReferenceStore<Model::BattlePassEvent>;
template class ReferenceStore<Model::BattlePassEventDisplay>;
template class ReferenceStore<Model::BattlePassEventDisplayExtraBoxSlotModal>;
template class ReferenceStore<Model::BattlePassEventDisplayModalPromptByPointsEarned>;
template class ReferenceStore<Model::BattlePassEventDisplayPerksModal>;
template class ReferenceStore<Model::BattlePassEventDisplayPointsLimitModal>;
template class ReferenceStore<Model::BattlePassEventDisplayPurchaseModal>;
template class ReferenceStore<Model::BattlePassEventExtraBoxSlotPerk>;
template class ReferenceStore<Model::BattlePassEventGiftboxTimeDiscountPerk>;
template class ReferenceStore<Model::BattlePassEventPointIncreasePerk>;
template class ReferenceStore<Model::BattlePassEventPointLimitPerk>;
template class ReferenceStore<Model::BattlePassEventPointLimits>;
template class ReferenceStore<Model::BattlePassEventPurchases>;
template class ReferenceStore<Model::BattlePassEventRewards>;
template class ReferenceStore<Model::BattlePassEventSegment>;
