// Shows two accounts side by side, and stays until the player has chosen one.
#pragma once
#include "player/accounts/AccountLinkConflictResolver.h"
#include "ui/dialogs/GenericModal.h"

class Slider;
class Text;

namespace View {

class LeaguesIconDisplay;

// One side of the comparison. It keeps no account of its own: the values go into the display, and
// the id lives on in the button's action.
class AccountConflictModalEntry : public Component {
public:
    // Calls choose with the account's UserId when the button is tapped; choose must not be empty.
    void Initialize(AccountSummary const& account, std::function<void(std::string const&)> choose);

private:
    friend struct Describe<AccountConflictModalEntry>;

    Ref<JButton> chooseButton;
    Ref<Text> levelText;
    Ref<Slider> levelSlider;
    Ref<LeaguesIconDisplay> league;
    Ref<Text> hardCurrencyText;
    Ref<Text> softCurrencyText;
    Ref<Text> winningsText;
    Ref<Text> lastOnlineText;
};

class AccountConflictModal : public GenericModal {
public:
    // Both entries report to the same callback, so only the id tells them apart.
    void Initialize(AccountConflictData const& data);

private:
    friend struct Describe<AccountConflictModal>;

    Ref<AccountConflictModalEntry> user1;
    Ref<AccountConflictModalEntry> user2;
};

}
