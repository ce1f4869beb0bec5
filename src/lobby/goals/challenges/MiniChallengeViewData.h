// What the screens show of a mini challenge: its announcement, the widget beside the question, and its outcome. The
// screens themselves only draw these values.
#pragma once
#include "core/Callback.h"
#include "engine/objects/Ref.h"
#include "lobby/goals/challenges/GameMiniChallenge.h"
#include "match/QuestionTierInfo.h"
#include "rewards/GrantedRewards.h"

class SceneObject;

namespace MiniChallengesViewUtilities {

using TextFormatter = std::function<std::string(std::int64_t current, std::int64_t maximum)>;

// A challenge of a single step has a check mark instead.
bool ShouldShowProgressBarForMiniChallenge(Model::GameMiniChallenge const& challenge,
                                           Model::GameMiniChallenge::Tiers const& tiers);
TextFormatter GetProgressBarTextFormatterForChallengeType(Model::MiniChallenge::ChallengeType type);
// "1.5K" or "x3"; nothing for a single item.
std::string RewardAmountText(Model::ItemAmountWithData const& reward);

}

struct MiniChallengeEntryData {
    enum class IconTypes { MiniChallengeGeneric, Checkmark };

    std::string Title;
    std::string Description;
    bool ShowProgressBar = false;
    std::optional<Model::GameMiniChallenge::ProgressData> Progress;
    MiniChallengesViewUtilities::TextFormatter ProgressBarTextFormatter;
    IconTypes IconType = IconTypes::MiniChallengeGeneric;
    Model::ItemAmountWithData Reward;
};

namespace MiniChallengeEntryDataFactory {

using Tiers = Model::GameMiniChallenge::Tiers;

// As the player would get it now.
Model::ItemAmountWithData GetRewardFromGameMiniChallenge(Model::GameMiniChallenge const& challenge);
MiniChallengeEntryData CreateForMatchmakingView(Model::GameMiniChallenge const& challenge, Tiers const& tiers);
MiniChallengeEntryData CreateForChallengeCompleteModal(Model::GameMiniChallenge const& challenge, Tiers const& tiers,
                                                       Model::ItemAmountWithData grantedReward);
MiniChallengeEntryData CreateForChallengeFailedModal(Model::GameMiniChallenge const& challenge, Tiers const& tiers);

}

struct MiniChallengeProgressWidgetData {
    std::string ChallengeDescription;
    bool UseProgressBar = false;
    Model::GameMiniChallenge::ProgressData Progress;
    MiniChallengesViewUtilities::TextFormatter ProgressBarTextFormatter;
    Model::ItemAmountWithData Reward;
};

namespace MiniChallengeProgressWidgetDataFactory {

MiniChallengeProgressWidgetData Create(Model::GameMiniChallenge const& challenge,
                                       Model::GameMiniChallenge::Tiers const& tiers);

}

struct MiniChallengeResultsModalData {
    struct RewardClaimParameters {
        Ref<SceneObject> CurrencyLayoutRect; // where currency flies from
        Callback OnComplete;
    };

    std::string Title;
    bool ShowTopSectionGraphic = false;
    bool ShowSecondaryRewardDisplay = false;
    bool ClaimableReward = false;
    std::function<void(RewardClaimParameters const&)> OnRewardClaim;
    ::MiniChallengeEntryData MiniChallengeEntryData;
    Callback OnComplete;
};

class MiniChallengeResultsModalDataFactory {
public:
    // Without rewards for a challenge that was not met.
    MiniChallengeResultsModalDataFactory(std::shared_ptr<Model::GameMiniChallenge const> played,
                                         Model::GameMiniChallenge::Tiers ladder, std::optional<GrantedRewards> granted)
        : challenge(std::move(played))
        , tiers(std::move(ladder))
        , grantedRewards(std::move(granted)) {}

    MiniChallengeResultsModalData Create(Callback onModalComplete) const;
    MiniChallengeResultsModalData CreateForChallengeComplete(Callback onModalComplete) const;
    MiniChallengeResultsModalData CreateForChallengeFailed(Callback onModalComplete) const;

private:
    Model::ItemAmountWithData RewardToShow() const;

    std::shared_ptr<Model::GameMiniChallenge const> challenge;
    Model::GameMiniChallenge::Tiers tiers;
    std::optional<GrantedRewards> grantedRewards;
};
