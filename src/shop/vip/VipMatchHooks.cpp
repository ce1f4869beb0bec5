/*
 * Connects the end of a match with the membership offers. The end of a game is counted as an
 * action for the silver box message. On the way to the results at most one modal is queued: the
 * message about a silver box just lost, or else a renewal or upsell. Queued actions do their work
 * in Play and hand on onComplete, which lets the results continue.
 */
#include "shop/vip/VipMatchHooks.h"

#include "app/Quizora.h"
#include "core/collections/ListExtensions.h"
#include "data/settings/SettingsStore.h"
#include "lobby/stages/records/Stage.h"
#include "match/Logic.h"
#include "match/results/ResultsData.h"
#include "player/User.h"
#include "services/analytics/QuizoraLogger.h"
#include "shop/vip/VIPHelper.h"
#include "shop/vip/VIPTargetedMessagingHelper.h"
#include "shop/vip/VipUpsellModalResultsAction.h"

namespace Game {
namespace {

using Ladder = std::vector<Model::QuestionTierInfo>;
constexpr auto silverBox = Model::VIPBenefit::Types::MilestoneAtSilverBox;

class VipTargetedMessageModalResultsAction : public IResultsAction {
public:
    explicit VipTargetedMessageModalResultsAction(VipRetroactiveBonus retroactive)
        : bonus(std::move(retroactive)) {}

    // The same priority as VipUpsellModalResultsAction; the two do not compete, as one transition
    // queues only one of them.
    int Priority() const override { return 2; }
    void Play(Callback onComplete) override {
        // If the message is no longer eligible by now, the helper runs onComplete directly and the
        // results go on.
        VIPTargetedMessagingHelper::ShowTargetedMessageModalForBenefitType(silverBox, onComplete, bonus);
    }

private:
    VipRetroactiveBonus bonus;
};

Ladder GetGiftboxRewardTiers(Logic const& logic) {
    return ListExtensions::Filter(logic.TierInfos(), [](auto const& rung) { return rung.HasGiftBox(); });
}

// The player was past the silver box, and falls far below it. Where the rung was safe, nothing is lost.
bool LostTheSilverBox(Logic const& logic, Ladder const& boxes) {
    // The boxes are told apart by position alone, with the silver one at index 1, so a ladder with
    // any other number of boxes is not judged.
    if (logic.ActiveQuestion.Result == QuestionResult::WalkAway || boxes.size() != 3) return false;
    int const reached = logic.LastCorrectlyAnsweredQuestionIndex();
    int const leastFall = SettingsStore::GetInt(
        Model::Settings::VIP_TARGETED_MESSAGING_MILESTONE_AT_SILVER_MIN_TIERS_TO_DROP_DOWN_TO_TRIGGER);
    // With boxes at tiers 4, 9 and 14 and a least fall of 3, reaching 10 with the safe index at 4
    // counts as a loss. Reaching 14 does not, as the third box is reached, nor does a safe index
    // of 9, which keeps the silver box.
    return reached >= boxes[1].TierIdx && reached < boxes[2].TierIdx && reached >= boxes[0].TierIdx + leastFall &&
           logic.GetFinalSafeIndex() < boxes[1].TierIdx;
}

void QueueVipUpsellModalIfApplicable(ResultsData& results) {
    // The upsell is refused while a renewal is due; should both hold, the renewal decides the
    // reason below.
    bool const upsell = VIPHelper::ShouldUpsellVIPPurchaseOnGameEnd(Quizora::User.get());
    bool const renew = VIPHelper::ShouldShowVIPRenewPrompt();
    if (!upsell && !renew) return;
    if (auto offer = VipUpsellModalData::ForSimplePurchase(renew ? VipUpsellShowReason::RenewPrompt
                                                                 : VipUpsellShowReason::UpsellPrompt))
        results.EnqueueAdditionalAction(std::make_shared<VipUpsellModalResultsAction>(std::move(offer)));
}

}

void VipTargetedMessagingUpdater::GameEnd(Logic const&, ResultsData&) {
    VIPTargetedMessagingHelper::RecordGamePlayed();
}

void VipModalQueuer::TransitionToResults(Logic const& logic, ResultsData& results) {
    auto const boxes = GetGiftboxRewardTiers(logic);
    if (!VIPTargetedMessagingHelper::EligibleToShowTargetedMessageForBenefitType(silverBox) ||
        !LostTheSilverBox(logic, boxes))
        return QueueVipUpsellModalIfApplicable(results);
    // The amounts are cumulative, so the difference is what the silver box adds: 5000 there and
    // 1000 at the first box give 4000. LostTheSilverBox has already made sure that these indexes
    // exist.
    int const coins = boxes[1].CumulativeSoftCurrencyAmount - boxes[0].CumulativeSoftCurrencyAmount;
    // Stage and match are noted now, because the bonus may be granted much later and its
    // transaction still has to name them.
    results.EnqueueAdditionalAction(std::make_shared<VipTargetedMessageModalResultsAction>(
        VipRetroactiveBonus{{ItemStore::SOFT_CURRENCY, coins}, results.Stage->Reference, QuizoraLogger::MatchId()}));
}

}
