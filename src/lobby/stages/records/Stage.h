// A place to play at: what a match costs there, what its ladder pays, and from which level on it is open.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/records/ThemedQuestionInfo.h"
#include "match/records/RewardTier.h"
#include "rewards/records/ItemAmountWithData.h"

class HardCurrencyBet;
class IEvent;
class LiveCollectionEvent;
class LiveDynamicEvent;
namespace Game {
class ThemedStageBet;
}

namespace Model {

// So many stars for so much cash won on the stage in all.
struct StageMasteryInfo {
    int Level = 0;
    int Requirement = 0;
};

struct Stage {
    std::string Reference;
    std::string NameReference;
    int UnlockLevel = 0;
    bool Active = false;
    int XpReward = 0;
    ItemAmount BaseCost;
    std::string QuestionTierValuesReference; // the money ladder
    std::vector<RewardTier> RewardTiers;     // from the bottom of the ladder up
    std::vector<std::string> InfoTextReference;
    std::string LeaderboardReference;
    bool IsCampaignStage = false;
    bool IsPvpStage = false;
    bool IsLockedStage = false; // the room of a LockedStage
    bool PickCategoryEnabled = false;
    std::optional<Model::ThemedQuestionInfo> ThemedQuestionInfo;
    std::vector<Model::StageMasteryInfo> StageMasteryInfo; // ascending
    float WinRate = 0;                                     // what the opponent aims at
    bool WinRateScaledByHus = false;                       // the opponent's aim follows the player's highest stage
    std::optional<ItemAmountWithData> UnlockReward;
    std::string StageVedodovurMachineReference;

    std::string Name() const;
    std::vector<std::string> InfoText() const;
    std::shared_ptr<Model::QuestionTierValues const> QuestionTierValues() const;
    std::shared_ptr<Model::Leaderboard const> Leaderboard() const;
    std::shared_ptr<Model::StageVedodovurMachine const> StageVedodovurMachine() const;
    // None unless this is the room of one.
    std::shared_ptr<LockedStage const> AsLockedStage() const;

    // What is earned after so many questions.
    int SoftCurrencyPayoutForRewardTier(int questionTierCount) const;
    // What the whole ladder pays; 0 when the bands end below its top.
    int TotalSoftCurrencyPayout(HardCurrencyBet const* hardCurrencyBet = nullptr) const;
    // A bet with soft currency pays the same on every stage.
    int GetMaxCurrencyReward(Game::ThemedStageBet const* themedBet, BetScale const* softCurrencyBet,
                             HardCurrencyBet const* hardCurrencyBet) const;

    // Stars are earned by all the cash that the player has won here.
    struct MasteryProgress {
        int Gained = 0;
        int Span = 0;
    };
    std::optional<MasteryProgress> GetStageMasteryProgress(std::int64_t cashTotal) const;
    int GetMasteryStarsForStage(std::int64_t cashTotal) const;
    int GetMaxMasteryLevelForStage() const;

    // A stage outside of the campaign is offered while its live event runs.
    bool IsEventStage() const { return !IsCampaignStage; }
    std::shared_ptr<IEvent> RelatedStageEvent() const;
    // Nobody can play here any more, or again.
    bool EventIsOver() const;
    std::shared_ptr<LiveCollectionEvent> ThemedEvent() const;
    bool IsThemedEventStage() const;
    bool IsTargetBlasterStage() const;
    std::vector<std::shared_ptr<IEvent>> GetAffectingEvents() const;
    std::vector<std::shared_ptr<LiveCollectionEvent>> GetAllAffectingCollectionEvents() const;
    std::vector<std::shared_ptr<LiveDynamicEvent>> GetAllAffectingDynamicEvents() const;
};

}

template <> struct Describe<Model::StageMasteryInfo> {
    static constexpr std::string_view name = "StageMasteryInfo";
    static constexpr FieldList fields{
        Member<&Model::StageMasteryInfo::Level>,
        Member<&Model::StageMasteryInfo::Requirement>,
    };
};

template <> struct Describe<Model::Stage> {
    using Row = Model::Stage;
    static constexpr std::string_view name = "Stage";
    static constexpr FieldList fields{
        Member<&Row::Reference>,
        Field{"name", &Row::NameReference, To<Model::Translation>},
        Member<&Row::UnlockLevel>,
        Member<&Row::Active>,
        Member<&Row::XpReward>,
        Member<&Row::BaseCost>,
        Field{"question_tier_values", &Row::QuestionTierValuesReference, To<Model::QuestionTierValues>},
        Member<&Row::RewardTiers>,
        Field{"info_text", &Row::InfoTextReference, To<Model::Translation>},
        Field{"leaderboard", &Row::LeaderboardReference, To<Model::Leaderboard>},
        Member<&Row::IsCampaignStage>,
        Member<&Row::IsPvpStage>,
        Member<&Row::IsLockedStage>,
        Member<&Row::PickCategoryEnabled>,
        Member<&Row::ThemedQuestionInfo>,
        Member<&Row::StageMasteryInfo>,
        Member<&Row::WinRate>,
        Member<&Row::WinRateScaledByHus>,
        Member<&Row::UnlockReward>,
        Field{"stage_vedodovur_machine", &Row::StageVedodovurMachineReference, To<Model::StageVedodovurMachine>},
    };
};

struct StageStore : ReferenceStore<Model::Stage> {
    // The main ladder of stages, in its order. Rooms of locked stages don't belong to it.
    static std::vector<Row> CampaignStages();
    static std::vector<Row> GetAllCampaignStagesSortedAscendingByUnlockLevel();
    static Row GetFirstCampaignStage();
    static std::vector<Row> GetActiveEventStages();
    // What the carousel shows: the campaign, with the stages of running events behind the player's last unlocked one.
    static std::vector<Row> GetActiveStages();

    // The place in the campaign, -1 for a stage outside of it.
    static int GetIndex(std::string const& reference);
    // The nearest one when the campaign has no such place.
    static Row GetStageAtIndex(int index);
    static int NumberOfStagesBetweenStages(Model::Stage const& one, Model::Stage const& other);
};
