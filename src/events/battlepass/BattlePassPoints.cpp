/*
 * Credits collected items to the active passes that use them as points. Each pass works out itself
 * how much of them it still takes. Add changes copies, so the points last only through the write
 * that ends its loop.
 */
#include "events/battlepass/BattlePassPoints.h"

#include "app/Quizora.h"
#include "core/time/QzoSystemTime.h"
#include "events/battlepass/BattlePassReports.h"
#include "events/battlepass/PlayerBattlePassStore.h"

namespace BattlePassPoints {

namespace Store = Model::PlayerBattlePassStore;

bool AreCollected(std::string_view itemReference) {
    return !Store::WhereActiveAndUsesItemAsPoints(itemReference).empty();
}

int Takeable(std::string_view itemReference, int quantity, Source source) {
    std::uint32_t most = 0;
    // The largest share and not the sum, because Add credits each pass on its own: passes that
    // take 5 and 8 of 10 give 8.
    for (auto const& pass : Store::WhereActiveAndUsesItemAsPoints(itemReference))
        most = std::max(most, pass.PointsEarnableAfterLimit(Clamped<std::uint32_t>(quantity), source, *Quizora::User));
    return Clamped<int>(most);
}

int FromStageGiftBox(std::string const& giftBoxReference, Model::PlayerBattlePass::Boxes const& giftBoxesOnStage) {
    auto const pass = Store::FirstActive();
    if (!pass) return 0;
    return Clamped<int>(pass->PointsEarnableFromStageGiftBox(giftBoxReference, giftBoxesOnStage, *Quizora::User));
}

void Add(std::string_view itemReference, int quantity, Source source, std::string const& location) {
    auto const& user = *Quizora::User;
    for (auto pass : Store::WhereActiveAndUsesItemAsPoints(itemReference)) {
        auto const points = pass.PointsEarnableAfterLimit(Clamped<std::uint32_t>(quantity), source, user);
        // Logged before the points are added, since the report adds them to the period's total
        // itself.
        QuizoraLogger::BattlePassAddPoints(pass, points, location, false);
        pass.AddPointsWithinPeriod(QzoSystemTime::Now(), points, source, user);
        Store::Write(pass);
    }
}

}
