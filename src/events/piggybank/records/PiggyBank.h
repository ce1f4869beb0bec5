// Matches fill the piggy bank with points; money breaks it, and the points become hard currency.
#pragma once
#include "core/time/DateTime.h"
#include "data/refdata/Models.h"
#include "data/refdata/ReferenceStore.h"
#include "events/records/Segment.h"

#include <cstdint>

namespace Model {

class User;

struct PiggyBank {
    enum class TriggerType : std::int32_t {
        None, // like OnReceive
        OnReceive,
        OnFirstPointCollection,
        OnOpenablePoint, // enough points to break it
        OnFullPoint
    };

    std::string Reference;
    std::string PurchaseModelReference; // breaks the bank
    std::string PointSourcesReference;
    std::string PointStorageReference;
    DateTime StartTime; // without dates a bank is scheduled for each player alone
    DateTime EndTime;
    int ExpirationHours = 0; // 0: it stays
    Model::Segment Segment;
    int ExpiryLimit = 0;                          // after so many banks expired in a row, this one waits patiently
    TriggerType TimerTrigger = TriggerType::None; // when its hours begin to count
    bool Enabled = false;

    std::shared_ptr<Purchase const> PurchaseModel() const;
    std::shared_ptr<PiggyBankSources const> PointSources() const;
    std::shared_ptr<PiggyBankStorage const> PointStorage() const;

    // The same dates for everybody. Under the test "piggy_bank_expire" only the others are given out.
    bool IsGloballyScheduledBank() const { return StartTime != DateTime() || EndTime != DateTime(); }
    bool IsAvailableForeverOnceStarted() const;
    bool IsAvailable() const;
};

// What the points of a match come from. Stages far below the player's best earn less.
struct PiggyBankSources {
    std::string Reference;
    int PowerUpUsed = 0;               // points for each
    int QuestionAnsweredCorrectly = 0; // points for each
    int BeatOpponent = 0;
    float StageDifferentialBaseScale = 0; // to the power of the stages between
    float MinStageDifferentialScale = 0;  // never less than this
    float BaseScaleAfterOverflow = 0;     // damps what goes into a full bank
    int MaxPointsEarnedPerGame = 0;
};

struct PiggyBankStorage {
    std::string Reference;
    int PointsRequiredToUse = 0;              // to break it
    int PointsTilOverflow = 0;                // full
    int PointsToHardCurrencyExchangeRate = 0; // points for one of hard currency

    bool CanPurchase(User const& user) const;
    bool UserReachedMaxPoints(User const& user) const;
    std::int64_t PiggyBankPointsInEquivalentHardCurrencyValue(std::int64_t points) const;
};

}

template <> struct Names<Model::PiggyBank::TriggerType> {
    using TriggerType = Model::PiggyBank::TriggerType;
    static constexpr std::pair<TriggerType, std::string_view> entries[]{
        {TriggerType::None, "None"},
        {TriggerType::OnReceive, "OnReceive"},
        {TriggerType::OnFirstPointCollection, "OnFirstPointCollection"},
        {TriggerType::OnOpenablePoint, "OnOpenablePoint"},
        {TriggerType::OnFullPoint, "OnFullPoint"},
    };
};

template <> struct Describe<Model::PiggyBank> {
    static constexpr std::string_view name = "PiggyBank";
    static constexpr FieldList fields{
        Member<&Model::PiggyBank::Reference>,
        Field{"purchase_model", &Model::PiggyBank::PurchaseModelReference, To<Model::Purchase>},
        Field{"point_sources", &Model::PiggyBank::PointSourcesReference, To<Model::PiggyBankSources>},
        Field{"point_storage", &Model::PiggyBank::PointStorageReference, To<Model::PiggyBankStorage>},
        Member<&Model::PiggyBank::StartTime>,
        Member<&Model::PiggyBank::EndTime>,
        Member<&Model::PiggyBank::ExpirationHours>,
        Member<&Model::PiggyBank::Segment>,
        Member<&Model::PiggyBank::ExpiryLimit>,
        Member<&Model::PiggyBank::TimerTrigger>,
        Member<&Model::PiggyBank::Enabled>,
    };
};

template <> struct Describe<Model::PiggyBankSources> {
    static constexpr std::string_view name = "PiggyBankSources";
    static constexpr FieldList fields{
        Member<&Model::PiggyBankSources::Reference>,
        Member<&Model::PiggyBankSources::PowerUpUsed>,
        Member<&Model::PiggyBankSources::QuestionAnsweredCorrectly>,
        Member<&Model::PiggyBankSources::BeatOpponent>,
        Member<&Model::PiggyBankSources::StageDifferentialBaseScale>,
        Member<&Model::PiggyBankSources::MinStageDifferentialScale>,
        Member<&Model::PiggyBankSources::BaseScaleAfterOverflow>,
        Member<&Model::PiggyBankSources::MaxPointsEarnedPerGame>,
    };
};

template <> struct Describe<Model::PiggyBankStorage> {
    static constexpr std::string_view name = "PiggyBankStorage";
    static constexpr FieldList fields{
        Member<&Model::PiggyBankStorage::Reference>,
        Member<&Model::PiggyBankStorage::PointsRequiredToUse>,
        Member<&Model::PiggyBankStorage::PointsTilOverflow>,
        Member<&Model::PiggyBankStorage::PointsToHardCurrencyExchangeRate>,
    };
};

struct PiggyBankStore : ReferenceStore<Model::PiggyBank> {};
struct PiggyBankSourcesStore : ReferenceStore<Model::PiggyBankSources> {};
struct PiggyBankStorageStore : ReferenceStore<Model::PiggyBankStorage> {};
