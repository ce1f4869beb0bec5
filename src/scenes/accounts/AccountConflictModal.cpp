/*
 * Fills two entries with the level, league, balances and last visit of one account each, and hands
 * the chosen account's id to the caller. The modal gives both entries the same callback; the
 * tapped entry passes its own id, and the modal unlocks, dismisses itself and then reports the
 * choice.
 */
#include "scenes/accounts/AccountConflictModal.h"

#include "engine/controls/Slider.h"
#include "events/leagues/LeaguesHelper.h"
#include "events/leagues/screens/LeaguesIconDisplay.h"
#include "lobby/stages/records/Level.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"

template <> struct Describe<View::AccountConflictModalEntry> {
    using Self = View::AccountConflictModalEntry;
    static constexpr std::string_view name = "AccountConflictModalEntry";
    static constexpr FieldList fields{Member<&Self::chooseButton>,     Member<&Self::levelText>,
                                      Member<&Self::levelSlider>,      Member<&Self::hardCurrencyText>,
                                      Member<&Self::softCurrencyText>, Member<&Self::winningsText>,
                                      Member<&Self::lastOnlineText>,   Member<&Self::league>};
};
template struct Registered<View::AccountConflictModalEntry>;

template <> struct Describe<View::AccountConflictModal> {
    using Base = GenericModal;
    using Self = View::AccountConflictModal;
    static constexpr std::string_view name = "AccountConflictModal";
    static constexpr FieldList fields{Member<&Self::user1>, Member<&Self::user2>};
};
template struct Registered<View::AccountConflictModal>;

namespace View {

void AccountConflictModalEntry::Initialize(AccountSummary const& account,
                                           std::function<void(std::string const&)> choose) {
    // Level and bar are both worked out from Xp through LevelStore, so its Load comes first; the
    // same goes for LeagueStore and the league below.
    LevelStore::Load();
    levelText->SetText(std::to_string(LevelStore::GetLevel(account.Xp)));
    levelSlider->SetValue(LevelStore::BarOf(account.Xp));
    LeagueStore::Load();
    league->UpdateDisplay(LeaguesHelper::GetLeagueTierOrDefaultFromReference(account.LeagueTier));
    hardCurrencyText->SetText(TextFormatter::Cash(account.HardCurrency, 8));
    softCurrencyText->SetText(TextFormatter::Cash(account.SoftCurrency, 8));
    winningsText->SetText(TextFormatter::Cash(account.Winnings, 3));
    lastOnlineText->SetText(account.LastOnline);
    // The id is copied into the action, because the account is just a reference that may be gone
    // when the button is tapped.
    chooseButton->SetAction([choose = std::move(choose), userId = account.UserId] { choose(userId); });
}

void AccountConflictModal::Initialize(AccountConflictData const& data) {
    // The player must not leave without an answer, so the lock holds until chooseUser takes it off
    // right before Dismiss.
    SetDismissability(ModalDismissability::NotDismissable);
    // Keeps its own copy of OnChosen, since data need not outlive this call.
    auto const chooseUser = [this, onChosen = data.OnChosen](std::string const& userId) {
        SetDismissability(ModalDismissability::Dismissable);
        Dismiss();
        onChosen(userId);
    };
    user1->Initialize(data.User1, chooseUser);
    user2->Initialize(data.User2, chooseUser);
}

}
