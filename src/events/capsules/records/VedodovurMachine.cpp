/*
 * Resolves the rows that a capsule machine refers to and picks, for one player, the cost and
 * reward variants whose segments fit best. The lists are built anew on each call, in the order of
 * the machine's own references, and a variant's id is its place in that order. The reward rows in
 * turn gather their capsules from the gift box items. The rest finds out whether a campaign stage
 * or a live event uses the machine, and an event's answer decides whether a bundle is loaded.
 */
#include "events/capsules/records/VedodovurMachine.h"

#include "core/collections/ListExtensions.h"
#include "events/EventService.h"
#include "events/capsules/PlayerVedodovurMachine.h"
#include "events/capsules/records/StageVedodovurMachine.h"
#include "events/capsules/records/VedodovurCost.h"
#include "events/giftboxes/records/GiftBox.h"
#include "lobby/stages/records/Stage.h"

namespace Model {

namespace {

// Null rows are dropped first, because the segment is read through each row's pointer.
template <class Row> Row BestFitting(std::vector<Row> const& rows, PlayerStats const& stats) {
    return Segment::GetBestFittingSegment(ListExtensions::WithoutNullElements(rows), &Row::element_type::Segment,
                                          stats);
}

// Searches the list with its null rows still in it, so places match the reference lists: if the
// second of three references has no row, a fit on the third gives 2, not 1. A null row is answered
// with -1 up front, or it could match such a gap.
template <class Row> int PlaceOf(Row const& row, std::vector<Row> const& rows) {
    return row ? ListExtensions::IndexOf(rows, row) : -1;
}

}

std::vector<GiftBoxItem> VedodovurMachineRewards::GetAllGiftBoxItemsInPool() const {
    std::vector<GiftBoxItem> capsules;
    // Matches are taken in store order. An item with a weight of zero or less is left out, and
    // once the list holds MAX_CLAIMED_REWARDS, later matches are dropped.
    for (auto const& row : GiftBoxItemStore::All())
        if (row->Id == ItemPoolReference && row->Weight > 0 &&
            std::ssize(capsules) < PlayerVedodovurMachine::MAX_CLAIMED_REWARDS)
            capsules.push_back(*row);
    return capsules;
}

std::vector<VedodovurMachine::Cost> VedodovurMachine::Costs() const {
    return ListExtensions::Map(CostsReference, VedodovurCostStore::Get);
}

std::vector<VedodovurMachine::RewardsRow> VedodovurMachine::Rewards() const {
    return ListExtensions::Map(RewardsReference, VedodovurMachineRewardsStore::Get);
}

VedodovurMachine::Cost VedodovurMachine::GetBestFittingCostSegment(PlayerStats const& playerGameStats) const {
    return BestFitting(Costs(), playerGameStats);
}

int VedodovurMachine::GetBestFittingCostSegmentId(PlayerStats const& playerGameStats) const {
    return PlaceOf(GetBestFittingCostSegment(playerGameStats), Costs());
}

VedodovurMachine::RewardsRow VedodovurMachine::GetBestFittingRewardSegment(PlayerStats const& playerGameStats) const {
    return BestFitting(Rewards(), playerGameStats);
}

int VedodovurMachine::GetBestFittingRewardSegmentId(PlayerStats const& playerGameStats) const {
    return PlaceOf(GetBestFittingRewardSegment(playerGameStats), Rewards());
}

bool VedodovurMachine::IsStageVedodovurMachine() const {
    return ListExtensions::Exists(StageStore::CampaignStages(), [&](StageStore::Row const& stage) {
        // Null for a stage without a capsule machine, which then counts as no match.
        auto const machine = stage->StageVedodovurMachine();
        return machine && machine->VedodovurMachineReference == Reference;
    });
}

bool VedodovurMachine::ShouldLoadContent() const {
    return ListExtensions::Exists(EventService::GetAllEvents(), [&](std::shared_ptr<IEvent> const& event) {
        // Events of another class give null here and are passed over. The type is checked before
        // the row's machine reference is compared.
        auto const* const dynamic = dynamic_cast<LiveDynamicEvent const*>(event.get());
        return dynamic && dynamic->Type() == DynamicEvent::Types::Vedodovur &&
               dynamic->Row().VedodovurEventMachineReference == Reference && event->ShouldLoadContent();
    });
}

void VedodovurMachine::PrepareContent(Callback onComplete) const {
    // With no event asking for the content, the callback runs at once, before this method returns.
    if (!ShouldLoadContent()) return void(SafeInvoke(onComplete));
    DownloadOrLoadAssetBundle(false, std::move(onComplete));
}

std::shared_ptr<VedodovurMachine const> StageVedodovurMachine::VedodovurMachine() const {
    return VedodovurMachineStore::Get(VedodovurMachineReference);
}

}
