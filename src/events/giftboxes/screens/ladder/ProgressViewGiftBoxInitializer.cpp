/*
 * Packs the whole set-up of a box into one stored function, which a holder can run later on a box
 * that it has just created. The factory adds what the boxes of a match share and works out the
 * battle pass points at once, while the medals are worked out when the function runs.
 */
#include "events/giftboxes/screens/ladder/ProgressViewGiftBoxInitializer.h"

#include "events/battlepass/BattlePassPoints.h"
#include "events/giftboxes/GiftBoxGrind.h"
#include "events/giftboxes/screens/ladder/ProgressViewGiftBox.h"
#include "lobby/stages/records/Stage.h"

ProgressViewGiftBoxInitializer::ProgressViewGiftBoxInitializer(
    std::shared_ptr<Model::User const> user, std::string giftBoxReference, std::shared_ptr<Model::Stage const> stage,
    Boxes availableBoxesOnStage, std::shared_ptr<Model::BetScale const> bet, bool showGodRays,
    bool showAdditionalProgress, int battlePassProgress)
    : initialize([=](View::ProgressViewGiftBox& box) {
        // The capture by value copies the strings and shares ownership of the records, so the
        // function may outlive the constructor's arguments. A missing bet is passed on as a null
        // pointer.
        int const medals = Model::GiftBoxGrind::ProgressEarnedIfBoxEarned(*user, giftBoxReference, *stage,
                                                                          availableBoxesOnStage, bet.get());
        box.Initialize(giftBoxReference, stage->Reference, showGodRays, showAdditionalProgress, medals,
                       battlePassProgress);
    }) {}

ProgressViewGiftBoxInitializer
ProgressViewGiftBoxInitializerFactory::GetInitializer(std::string const& giftBoxReference, bool showGodRays,
                                                      bool showAttachedProgress) const {
    int const crowns = BattlePassPoints::FromStageGiftBox(giftBoxReference, AvailableBoxesOnStage);
    return {User, giftBoxReference, Stage, AvailableBoxesOnStage, Bet, showGodRays, showAttachedProgress, crowns};
}
