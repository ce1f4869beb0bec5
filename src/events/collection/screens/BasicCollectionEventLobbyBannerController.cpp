/*
 * Fills the ticker page of a running basic collection event and holds the ticker while a reward
 * waits. Initialize checks the event, keeps it and hands its figures to the view; the later
 * questions of the ticker go to the kept event.
 */
#include "events/collection/screens/BasicCollectionEventLobbyBannerController.h"

#include "app/Quizora.h"
#include "events/collection/LiveCollectionEvent.h"
#include "events/screens/ticker/ProgressBarLobbyEventBannerView.h"
#include "ui/ScreenKit.h"

template <> struct Describe<BasicCollectionEventLobbyBannerController> {
    using Self = BasicCollectionEventLobbyBannerController;
    static constexpr std::string_view name = "BasicCollectionEventLobbyBannerController";
    static constexpr FieldList fields{
        Member<&Self::view>,
    };
};
template struct Registered<BasicCollectionEventLobbyBannerController>;

void BasicCollectionEventLobbyBannerController::Initialize(std::shared_ptr<IEvent> const& evnt, float bannerWidth) {
    auto const event = evnt->AsCollectionEvent();
    // Any other event is logged and changes nothing: the page keeps its size and whatever event it
    // had.
    if (!event || event->Type() != LiveCollectionEvent::Types::BasicCollection || !event->IsActive())
        return Com::Tarv::Utilities::Log::Exception("TieredCollectionEventLobbyBannerController",
                                                    "This is no running basic collection event: " + evnt->Reference());
    collectionEvent = event;
    // Only the width comes from the ticker; the height stays.
    Transform().SetSize({bannerWidth, Transform().Size().y});
    view->Initialize(event, event->Progress()->Progress, event->PointsRequiredForNextRewardTier(),
                     event->GetPercentageTowardsNextRewardTier(true));
}

bool BasicCollectionEventLobbyBannerController::BlockTickerRotation() const {
    // Asked afresh each time, so hold and gold frame end with the last claimable reward. Without
    // an accepted event the answer is false.
    return collectionEvent && collectionEvent->HasClaimableReward(*Quizora::User);
}
