// How far the player has come in one live event. There are 25 such records at most; they are handed on from event to
// event, so a record's own reference is only the number of its slot. Every change is written at once.
#pragma once
#include "core/time/DateTime.h"
#include "data/local/PlayerData.h"

namespace Model {

struct PlayerEventProgress : PlayerRecord<PlayerEventProgress> {
    using PlayerRecord::PlayerRecord;

    std::string EventReference; // empty: the slot is free
    int Progress = 0;
    int AppliedProgress = 0; // the part of it that the event's page has shown and rewarded
    int CurrentTierLoop = 0;
    bool Introduced = false;
    bool Initialized = false;
    bool Finished = false; // for this player the event is over
    bool QuestionsReset = false;
    bool IntroPopupSeen = false;
    bool EndingSoonModalSeen = false;
    std::string EventPageLastViewedTimeString;
    std::string EventEndTimeString;  // empty where an earlier version took the slot
    int RewardedAdOfferProgress = 0; // both since the last offer of an ad
    int RewardedAdOfferGamesPlayed = 0;

    int UnAppliedProgress() const { return Progress - AppliedProgress; }
    DateTime EventPageLastViewedTime() const;
    DateTime EventEndTime() const;

    // Nothing of the former event stays.
    void SetNewEvent(std::string const& eventReference, DateTime end = {});
    void SetInitialized() { Mark(Initialized); }
    void SetIntroduced() { Mark(Introduced); }
    void SetFinished() { Mark(Finished); }
    void SetQuestionsReset() { Mark(QuestionsReset); }
    void SetIntroPopupSeen() { Mark(IntroPopupSeen); }
    void SetEndingSoonModalSeen() { Mark(EndingSoonModalSeen); }
    void SetEventPageLastViewedTime(DateTime time);

    // Negative where points are spent.
    void AddProgress(int amount);
    void ApplyProgress();
    void OverWriteProgressAndApply(int value);
    void OverwriteProgressToZero();

    void ResetRewardedAdOfferProgress();
    void AddGamesPlayedRewardedAdProgress(int games);
    void AddPointsRewardedAdProgress(int amount);

private:
    void Mark(bool& flag);
    void MarkEventTutorialsComplete() const;
};

}

template <> struct Describe<Model::PlayerEventProgress> {
    using Record = Model::PlayerEventProgress;
    static constexpr std::string_view model = "player_event_progress";
    static constexpr FieldList fields{
        Member<&Record::EventReference>,
        Member<&Record::Progress>,
        Member<&Record::AppliedProgress>,
        Member<&Record::CurrentTierLoop>,
        Member<&Record::Introduced>,
        Member<&Record::Initialized>,
        Member<&Record::Finished>,
        Member<&Record::QuestionsReset>,
        Member<&Record::IntroPopupSeen>,
        Member<&Record::EndingSoonModalSeen>,
        Member<&Record::EventPageLastViewedTimeString>,
        Member<&Record::EventEndTimeString>,
        Member<&Record::RewardedAdOfferProgress>,
        Member<&Record::RewardedAdOfferGamesPlayed>,
    };
};
