// The player wants to link a credential that belongs to another account: which of the two does he keep? An account with
// next to nothing in it loses without a question; otherwise he is shown both.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"
#include "services/login/linking/IProfileSelector.h"

struct AccountSummary {
    std::int64_t Xp = 0;
    std::int64_t SoftCurrency = 0;
    std::int64_t HardCurrency = 0;
    std::int64_t Winnings = 0;
    int NumPurchases = 0;
    std::string LastOnline;
    std::string LeagueTier;
    std::string UserId;
    bool Complete = false; // with what the inventory says

    bool IsNotWorthConsidering() const;
};

struct AccountConflictData {
    AccountSummary User1; // the one that plays
    AccountSummary User2; // the one that has the credential
    std::function<void(std::string const& chosenUserId)> OnChosen;
    Callback OnError;
};

class AccountLinkConflictResolver : public Com::Tarv::Pelm::IProfileSelector {
public:
    std::vector<std::string> FieldsToFetch() const override;
    void SelectUserProfile(Profile const& first, Profile const& second, OnChosen callback) override;

    // The last choice was the other account; a full reset follows.
    static bool ConflictingAccountChosen();
    static void ForgetChoice();

private:
    static void SelectUserProfileOnceDataIsAvailable(std::shared_ptr<AccountConflictData> const& conflict);
};

namespace EventKeys {
inline constexpr EventKey<std::shared_ptr<AccountConflictData>> ShowAccountConflictModal{"ShowAccountConflictModal"};
}
