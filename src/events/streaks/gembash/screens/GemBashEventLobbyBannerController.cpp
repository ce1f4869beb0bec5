/*
 * Fills the lobby banner of a gem rush with the gems spent and the requirement of the next
 * unclaimed tier. The checks in Initialize also serve GetMaxProgress, which takes for granted that
 * there are tiers. A refused event is logged, and the banner stays as it was.
 */
#include "events/streaks/gembash/screens/GemBashEventLobbyBannerController.h"

#include "events/IEvent.h"
#include "events/screens/ticker/ProgressBarLobbyEventBannerView.h"
#include "events/streaks/gembash/GemBashEvents.h"
#include "ui/ScreenKit.h"

template <> struct Describe<GemBashEventLobbyBannerController> {
    using Self = GemBashEventLobbyBannerController;
    static constexpr std::string_view name = "GemBashEventLobbyBannerController";
    static constexpr FieldList fields{Member<&Self::view>};
};
template struct Registered<GemBashEventLobbyBannerController>;

// Of the next prize that is not claimed; of the last one when all are.
static int GetMaxProgress(Model::GemBashEvent const& rush,
                          std::optional<Model::PlayerGemBashEventProgress> const& player) {
    // Without progress the first tier is the goal. Unclaimed tiers come in ascending order, so the
    // first of them is the lowest: with tiers of 50, 100 and 200 gems and the first one claimed,
    // the goal is 100.
    auto const unclaimed = player ? player->UnclaimedTiers() : std::vector{0};
    return unclaimed.empty() ? rush.RewardTiers.back().GemRequirement : rush.RewardTiers[unclaimed[0]].GemRequirement;
}

void GemBashEventLobbyBannerController::Initialize(std::shared_ptr<IEvent> const& evnt, float bannerWidth) {
    auto const refuse = [&](std::string const& problem) {
        Com::Tarv::Utilities::Log::Exception("TieredDynamicEventLobbyBannerController",
                                             problem + " The event reference was: " + evnt->Reference());
    };
    if (!evnt->AsDynamicEvent())
        return refuse("Attempted to call Initialize with an event that was not a DynamicEvent.");
    // The rush is found by the dynamic event's reference, not by its own.
    auto const rush =
        GemBashEventStore::Find([&](auto const& row) { return row.DynamicEventReference == evnt->Reference(); });
    // An empty list of tiers is turned away here, because GetMaxProgress reads the last or an
    // indexed entry without looking.
    if (!rush || rush->RewardTiers.empty())
        return refuse("Attempted to call Initialize with an event that was not a gem bash event.");
    if (!evnt->IsActive()) return refuse("Attempted to call initialize with an inactive event.");
    Transform().SetSize({bannerWidth, Transform().Size().y});
    // None when the player takes part in no rush or in another one; the banner then shows 0 gems
    // against the first tier.
    auto const player = GemBashEvents::ProgressIn(*evnt);
    int const current = player ? player->GemSpendCount : 0;
    int const next = GetMaxProgress(*rush, player);
    prizeWaits = current >= next;
    // 30 gems of 50 give 0.6. A requirement of 0 counts as a full bar, which avoids the division.
    view->Initialize(evnt, current, next, next > 0 ? static_cast<float>(current) / static_cast<float>(next) : 1);
    view->SetUsingLargeIcon(true);
}
