// A step of the tutorial: what starts it, what it lifts into the light and says, and which step follows.
#pragma once
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"

namespace Model {

struct FTUE {
    enum class Trigger : std::int32_t {
        None,
        EnterLobby,
        StageCarouselViewed,
        EnterRound,
        MilestoneReached,
        UnsafeQuestionReached,
        LobbyWithGiftBox,
        FirstExpertEarned,
        FirstDuplicateExpert,
        FirstExpertUpgradePossible,
        ExpertScreenViewed,
        ExpertScreenViewedWithUpgradeReady,
        BankReady,
        MaxGiftBoxes,
        GiftBoxModalDismiss,
        MirelGranted,
        QuestionReached,
        RetryInSafeZone,
        IncorrectAnswerInSafeZone,
        EnterMatchMaking,
        PvPPhaseWin,
        CollectionEventActive,
        LobbyWithCollectionPoints,
        EventPanelDismissed,
        HcBetReadyOnStageCarousel
    };

    std::string Reference; // also the achievement that remembers the step as done
    std::vector<int> CompatibleWithTutorialVersions;
    std::vector<Trigger> Triggers;
    std::vector<int> TriggerValue;               // the value that each trigger must carry; -1: any
    std::string NextStepReference;               // empty: the chain ends here
    std::vector<std::string> AchievementPrereqs; // achievements and steps
    bool ShouldQueueOnFTUEConflict = false;      // waits for another step, or is dropped
    bool TapScreen = false;                      // ends with a tap anywhere, or on what is highlighted
    std::vector<std::string> Highlight;          // tags of objects; "no_action" alone: done at once
    std::string TextReference;
    float PopupHeight = 0; // from 0, the bottom, to 1
    bool ResumeGameControl = false;
    bool MarkComplete = false;
    float TapAnywhereHeight = 0;
    int LevelRequirement = 0;
    bool Enabled = false;

    std::string Text() const;
    // None at the end of a chain.
    std::shared_ptr<FTUE const> NextStep() const;
};

}

template <> struct Names<Model::FTUE::Trigger> {
    using Trigger = Model::FTUE::Trigger;
    static constexpr std::pair<Trigger, std::string_view> entries[]{
        {Trigger::None, "None"},
        {Trigger::EnterLobby, "EnterLobby"},
        {Trigger::StageCarouselViewed, "StageCarouselViewed"},
        {Trigger::EnterRound, "EnterRound"},
        {Trigger::MilestoneReached, "MilestoneReached"},
        {Trigger::UnsafeQuestionReached, "UnsafeQuestionReached"},
        {Trigger::LobbyWithGiftBox, "LobbyWithGiftBox"},
        {Trigger::FirstExpertEarned, "FirstExpertEarned"},
        {Trigger::FirstDuplicateExpert, "FirstDuplicateExpert"},
        {Trigger::FirstExpertUpgradePossible, "FirstExpertUpgradePossible"},
        {Trigger::ExpertScreenViewed, "ExpertScreenViewed"},
        {Trigger::ExpertScreenViewedWithUpgradeReady, "ExpertScreenViewedWithUpgradeReady"},
        {Trigger::BankReady, "BankReady"},
        {Trigger::MaxGiftBoxes, "MaxGiftBoxes"},
        {Trigger::GiftBoxModalDismiss, "GiftBoxModalDismiss"},
        {Trigger::MirelGranted, "MirelGranted"},
        {Trigger::QuestionReached, "QuestionReached"},
        {Trigger::RetryInSafeZone, "RetryInSafeZone"},
        {Trigger::IncorrectAnswerInSafeZone, "IncorrectAnswerInSafeZone"},
        {Trigger::EnterMatchMaking, "EnterMatchMaking"},
        {Trigger::PvPPhaseWin, "PvPPhaseWin"},
        {Trigger::CollectionEventActive, "CollectionEventActive"},
        {Trigger::LobbyWithCollectionPoints, "LobbyWithCollectionPoints"},
        {Trigger::EventPanelDismissed, "EventPanelDismissed"},
        {Trigger::HcBetReadyOnStageCarousel, "HcBetReadyOnStageCarousel"},
    };
};

template <> struct Describe<Model::FTUE> {
    static constexpr std::string_view name = "FTUE";
    static constexpr FieldList fields{
        Member<&Model::FTUE::Reference>,
        Member<&Model::FTUE::CompatibleWithTutorialVersions>,
        Member<&Model::FTUE::Triggers>,
        Member<&Model::FTUE::TriggerValue>,
        Field{"next_step", &Model::FTUE::NextStepReference, To<Model::FTUE>},
        Member<&Model::FTUE::AchievementPrereqs>,
        Member<&Model::FTUE::ShouldQueueOnFTUEConflict>,
        Member<&Model::FTUE::TapScreen>,
        Member<&Model::FTUE::Highlight>,
        Field{"text", &Model::FTUE::TextReference, To<Model::Translation>},
        Member<&Model::FTUE::PopupHeight>,
        Member<&Model::FTUE::ResumeGameControl>,
        Member<&Model::FTUE::MarkComplete>,
        Member<&Model::FTUE::TapAnywhereHeight>,
        Member<&Model::FTUE::LevelRequirement>,
        Member<&Model::FTUE::Enabled>,
    };
};

struct FTUEStore : ReferenceStore<Model::FTUE> {
    // The steps about live events.
    static std::vector<Row> EventAssociated();
};
