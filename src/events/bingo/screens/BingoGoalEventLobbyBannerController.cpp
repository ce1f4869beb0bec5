/*
 * Fills the lobby page of a bingo event with the bingos made and the bingos needed. Initialize
 * also sets prizeWaits, from which the page answers whether it blocks the rotation and how it is
 * framed.
 */
#include "events/bingo/screens/BingoGoalEventLobbyBannerController.h"

#include "events/IEvent.h"
#include "events/bingo/BingoGoalEventProgressHandler.h"
#include "events/bingo/PlayerBingoGoalEventGoalProgress.h"
#include "events/screens/ticker/ProgressBarLobbyEventBannerView.h"
#include "ui/ScreenKit.h"

template <> struct Describe<BingoGoalEventLobbyBannerController> {
    using Self = BingoGoalEventLobbyBannerController;
    static constexpr std::string_view name = "BingoGoalEventLobbyBannerController";
    static constexpr FieldList fields{Member<&Self::view>};
};
template struct Registered<BingoGoalEventLobbyBannerController>;

void BingoGoalEventLobbyBannerController::Initialize(std::shared_ptr<IEvent> const& evnt, float bannerWidth) {
    BingoGoalEventProgressHandler::CreateNewProgressIfNeeded(); // the event may have begun this very second
    auto const progress = BingoGoalEventProgressHandler::ProgressIn(*evnt);
    // Without a card the page is left as it was, and prizeWaits isn't touched.
    if (!progress)
        return Com::Tarv::Utilities::Log::Exception("BingoGoalEventLobbyBannerController",
                                                    "The player has no card of the event " + evnt->Reference());
    // Only the width is given from outside; the height stays.
    Transform().SetSize({bannerWidth, Transform().Size().y});
    prizeWaits = !PlayerBingoGoalEventGoalProgressStore::GetCurrentClaimableGoals().empty();
    int const needed = progress->CurrentBingoCard().MetaGoalRequirement;
    // A waiting prize shows the bar full: with 1 bingo of 3 recorded, it reads 3 of 3.
    int const current = prizeWaits ? needed : progress->RecordedBingoCount;
    // The clamp keeps the bar within its length when more bingos are recorded than needed: 4 of 3
    // gives 1, not 1.33.
    view->Initialize(evnt, current, needed,
                     std::clamp(static_cast<float>(current) / static_cast<float>(needed), 0.0f, 1.0f));
    view->SetUsingLargeIcon(true);
}
