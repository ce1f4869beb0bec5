// Keeps books beside the game's own, since an announcement is no proof: what is taken has to stand on the screen, an
// expert's next level costs what its row says, and an event pays each of its prizes once.
#pragma once
#include "core/flow/EventListeningBehaviour.h"
#include "tools/workshop/Driver.h"

#include <set>

struct TransactionData;

class Ledger : public Referable {
public:
    explicit Ledger(Driver& game);

    // The player has seen these prices. A start may lead straight into a new player's match, which names none.
    void NoteTexts(Sight const& sight);
    // What is taken from now on is the price of another deed. Where a button names a price, it takes just that.
    void NoteDeed(std::string const& button = "") {
        taken.clear();
        label = button;
    }
    // Throws a DriveFailure.
    void Check();

private:
    struct Expert {
        int Level = 0;
        std::int64_t Cards = 0;
    };

    void Listen();
    void CheckPrice(std::string const& currency, std::int64_t amount) const;
    void CheckExperts();
    void NotePrize(std::string const& item, TransactionData const& why);

    HiddenListener ears{"Ledger"};
    std::map<std::string, std::int64_t> taken, gained; // since the last deed, and since the last check
    bool hasSeenLobby = false;
    int looks = 0;
    std::string label;                // of the button that has just been tapped
    std::map<std::string, int> texts; // and when each was last seen
    std::map<std::string, Expert> experts;
    std::set<std::string> prizes, prizesOfFrame;
    std::string complaint;
    void const* follows = nullptr; // the player
};
