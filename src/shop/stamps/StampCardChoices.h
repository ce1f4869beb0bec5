// Which order, card and track the player gets: of each list the one whose segment fits best, or none.
#pragma once
#include "rewards/records/RewardTrack.h"
#include "shop/records/StampCard.h"

namespace StampCardChoices {

StampCardOrderStore::Row StartingOrder(PlayerStats const& stats);
StampCardOrderStore::Row NextStampCardOrder(Model::StampCardOrder const& order, PlayerStats const& stats);
StampCardStore::Row BestFittingStampCard(Model::StampCardOrder const& order, PlayerStats const& stats);
RewardTrackStore::Row SegmentedRewardTrack(Model::StampCardRewards const& rewards, PlayerStats const& stats);

}
