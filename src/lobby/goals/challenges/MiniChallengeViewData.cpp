#include "lobby/goals/challenges/MiniChallengeViewData.h"

#include "core/diagnostics/Log.h"
#include "core/flow/EventManager.h"
#include "core/flow/keys/RewardKeys.h"
#include "core/texts/EnumNames.h"
#include "rewards/ObtainRewardsViewData.h"
#include "services/language/records/Translation.h"
#include "ui/texts/TextFormatter.h"

using Model::GameMiniChallenge;

namespace MiniChallengesViewUtilities {

bool ShouldShowProgressBarForMiniChallenge(GameMiniChallenge const& challenge, GameMiniChallenge::Tiers const& tiers) {
    return challenge.GetProgress(tiers).MaxValue >= 2 &&
           challenge.CurrentMiniChallenge->Type !=
               Model::MiniChallenge::ChallengeType::WinSoftCurrencyRequiredForQuestion;
}

TextFormatter GetProgressBarTextFormatterForChallengeType(Model::MiniChallenge::ChallengeType type) {
    using enum Model::MiniChallenge::ChallengeType;
    switch (type) {
    case AnswerNQuestionsCorrect:
    case UseAnyPowerupsNTimes:
    case UseXPowerupNTimes:
        return [](std::int64_t current, std::int64_t most) { return ::TextFormatter::CommaFraction(current, most); };
    case WinSoftCurrencyRequiredForQuestion:
        return [](std::int64_t current, std::int64_t most) { return ::TextFormatter::CashFraction(current, most); };
    case BeatOpponent:
    case ReachBox: return {};
    default:
        Com::Tarv::Utilities::Log::Exception("MiniChallengesViewUtilities",
                                             "No progress bar text formatter defined for mini challenge of type: " +
                                                 EnumExtensions::MemberName(type));
        return {};
    }
}

std::string RewardAmountText(Model::ItemAmountWithData const& reward) {
    int const amount = reward.Amount();
    if (amount <= 1) return "";
    if (ItemStore::TypeOf(reward.ItemReference) == Model::Item::Types::Currency) return ::TextFormatter::Cash(amount);
    return ::TextFormatter::LeadingMult(::TextFormatter::Commas(amount));
}

}

namespace MiniChallengeEntryDataFactory {
namespace {

MiniChallengeEntryData Outcome(std::string_view titleKey, GameMiniChallenge const& challenge, Tiers const& tiers) {
    auto const widget = MiniChallengeProgressWidgetDataFactory::Create(challenge, tiers);
    return {.Title = TranslationStore::GetText(titleKey),
            .Description = widget.ChallengeDescription,
            .ShowProgressBar = widget.UseProgressBar,
            .Progress = widget.Progress,
            .ProgressBarTextFormatter = widget.ProgressBarTextFormatter,
            .Reward = widget.Reward};
}

}

Model::ItemAmountWithData GetRewardFromGameMiniChallenge(GameMiniChallenge const& challenge) {
    return challenge.Reward().ReplaceWithAltIfCannotEarnMore();
}

MiniChallengeEntryData CreateForMatchmakingView(GameMiniChallenge const& challenge, Tiers const& tiers) {
    return {.Title = TranslationStore::GetText("mini_challenges.matchmaking.challenge_found"),
            .Description = challenge.CurrentMiniChallenge->GetDescription(tiers),
            .Reward = GetRewardFromGameMiniChallenge(challenge)};
}

MiniChallengeEntryData CreateForChallengeCompleteModal(GameMiniChallenge const& challenge, Tiers const& tiers,
                                                       Model::ItemAmountWithData grantedReward) {
    auto entry = Outcome("mini_challenges.results_modal.success.subtitle", challenge, tiers);
    entry.IconType = MiniChallengeEntryData::IconTypes::Checkmark;
    entry.Reward = std::move(grantedReward);
    return entry;
}

MiniChallengeEntryData CreateForChallengeFailedModal(GameMiniChallenge const& challenge, Tiers const& tiers) {
    return Outcome("mini_challenges.results_modal.failure.subtitle", challenge, tiers);
}

}

MiniChallengeProgressWidgetData MiniChallengeProgressWidgetDataFactory::Create(GameMiniChallenge const& challenge,
                                                                               GameMiniChallenge::Tiers const& tiers) {
    MiniChallengeProgressWidgetData data{
        .ChallengeDescription = challenge.CurrentMiniChallenge->GetDescription(tiers),
        .UseProgressBar = MiniChallengesViewUtilities::ShouldShowProgressBarForMiniChallenge(challenge, tiers),
        .Progress = challenge.GetProgress(tiers),
        .Reward = MiniChallengeEntryDataFactory::GetRewardFromGameMiniChallenge(challenge)};
    if (data.UseProgressBar)
        data.ProgressBarTextFormatter = MiniChallengesViewUtilities::GetProgressBarTextFormatterForChallengeType(
            challenge.CurrentMiniChallenge->Type);
    return data;
}

MiniChallengeResultsModalData MiniChallengeResultsModalDataFactory::Create(Callback onModalComplete) const {
    return challenge->GetProgress(tiers).Completed ? CreateForChallengeComplete(std::move(onModalComplete))
                                                   : CreateForChallengeFailed(std::move(onModalComplete));
}

MiniChallengeResultsModalData
MiniChallengeResultsModalDataFactory::CreateForChallengeComplete(Callback onModalComplete) const {
    auto const reveal = [granted = grantedRewards](MiniChallengeResultsModalData::RewardClaimParameters const& claim) {
        if (!granted || granted->IsEmpty()) return void(SafeInvoke(claim.OnComplete));
        View::ObtainRewardsViewData data;
        data.GrantedRewards = *granted;
        data.OnClose = claim.OnComplete;
        data.CurrencyLayoutRect = claim.CurrencyLayoutRect;
        data.SuppressPostRewardAnimations = true;
        EventManager::Trigger(EventKeys::ShowObtainRewardsView, data);
    };
    return {.Title = TranslationStore::GetText("mini_challenges.results_modal.success.title"),
            .ShowTopSectionGraphic = true,
            .ShowSecondaryRewardDisplay = true,
            .ClaimableReward = true,
            .OnRewardClaim = reveal,
            .MiniChallengeEntryData =
                MiniChallengeEntryDataFactory::CreateForChallengeCompleteModal(*challenge, tiers, RewardToShow()),
            .OnComplete = std::move(onModalComplete)};
}

MiniChallengeResultsModalData
MiniChallengeResultsModalDataFactory::CreateForChallengeFailed(Callback onModalComplete) const {
    return {.Title = TranslationStore::GetText("mini_challenges.results_modal.failure.title"),
            .MiniChallengeEntryData = MiniChallengeEntryDataFactory::CreateForChallengeFailedModal(*challenge, tiers),
            .OnComplete = std::move(onModalComplete)};
}

// What was granted; when that is not one single amount, what the challenge promised.
Model::ItemAmountWithData MiniChallengeResultsModalDataFactory::RewardToShow() const {
    auto const report = [&](std::string const& problem) {
        Com::Tarv::Utilities::Log::Exception("MiniChallengeResultsModalDataFactory",
                                             "Attempted to create data for a completed challenge" + problem);
        return challenge->Reward();
    };
    if (!grantedRewards)
        return report(", but `grantedRewards` was null. In order to create completed challenge data, there must be "
                      "granted rewards.");
    auto const amounts = grantedRewards->GrantedItems.BaseItemAmounts.AsItemAmountsList();
    if (amounts.size() != 1)
        return report(" and expected exactly 1 granted reward, but there were: " + NumberText(amounts.size()));
    return Model::ItemAmountWithData(amounts.front());
}
