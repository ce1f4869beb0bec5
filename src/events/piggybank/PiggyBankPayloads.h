// What travels on the bus when a piggy bank is to be shown, sold or broken.
#pragma once
#include "core/Callback.h"
#include "core/flow/EventKey.h"
#include "rewards/GrantedRewards.h"

// How full the pig looks. Without the test "piggy_tuning" it always shows Control, the empty one.
enum class PiggyBankViewState : std::int32_t { Empty, Filled, Overflowing, Control };

// Where the player breaks it.
struct PiggyBankModalData {
    PiggyBankViewState CurrentViewState = PiggyBankViewState::Control;
    Callback OnClose; // after a break, once that and the next bank were shown
};

struct PiggyBankInfoModalData {
    Callback OnClose;
};

// A new bank.
struct PiggyBankPopupModalData {
    Callback OnClose;
};

// A gift to those who are going to have a bank soon.
struct PiggyBankPreWarmerModalData {
    Model::ItemAmountWithData Reward;
    Callback OnComplete;
};

// The break, with what the player has got from it already.
struct PiggyBankOpenViewData {
    ::GrantedRewards GrantedRewards;
    PiggyBankViewState CurrentViewState = PiggyBankViewState::Control;
    Callback OnClose;
};

namespace EventKeys {
inline constexpr EventKey<PiggyBankModalData> ShowPiggyBankModal{"ShowPiggyBankModal"};
inline constexpr EventKey<PiggyBankInfoModalData> ShowPiggyBankInfoModal{"ShowPiggyBankInfoModal"};
inline constexpr EventKey<PiggyBankPopupModalData> ShowPiggyBankPopupModal{"ShowPiggyBankPopupModal"};
inline constexpr EventKey<PiggyBankPreWarmerModalData> ShowPiggyBankPreWarmerModal{"ShowPiggyBankPreWarmerModal"};
inline constexpr EventKey<PiggyBankOpenViewData> ShowPiggyBankOpenView{"ShowPiggyBankOpenView"};
// The buyer has seen all that follows a break.
inline constexpr EventKey<> PiggyBankBreakShown{"PiggyBankBreakShown"};
}
