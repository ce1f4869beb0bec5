/*
 * Explicitly instantiates the reference store for the match's record types, so their template
 * members are compiled in this translation unit. Each record type must be complete here, so a new
 * store needs both its header above and its line below.
 */
#include "data/refdata/StoreSource.h"
#include "match/records/AskCrowdCorrectRate.h"
#include "match/records/BetScale.h"
#include "match/records/CommunityReportButtonOptions.h"
#include "match/records/HardCurrencyBet.h"
#include "match/records/PowerUp.h"
#include "match/records/PowerUpNudging.h"
#include "match/records/QuestionTierValues.h"

template class ReferenceStore<Model::AskCrowdCorrectRate>;
template class ReferenceStore<Model::BetScale>;
template class ReferenceStore<Model::CommunityReportButtonOptions>;
template class ReferenceStore<Model::HardCurrencyBetStageData>;
template class ReferenceStore<Model::HardCurrencyBetTier>;
template class ReferenceStore<Model::PowerUp>;
template class ReferenceStore<Model::PowerUpNudging>;
template class ReferenceStore<Model::PowerUpsToBeNudged>;
template class ReferenceStore<Model::QuestionTierValues>;
