// Keeps a banner of the season pass on the home panel up to date. It changes only when there is something new to show.
#pragma once
#include "events/battlepass/screens/banners/BattlePassProgressBanner.h"

class LobbyBattlePassBanner {
public:
    struct Status {
        bool Qualifies = false;
        bool Claimable = false;
    };

    // Between two seasons it may announce the next one.
    Status Update(View::BattlePassProgressBanner& banner, bool announcesNext);

private:
    using State = View::BattlePassProgressBanner::State;
    struct Shown {
        State ItsState = State::None;
        int Progress = 0;
        int Ceiling = 0;
        DateTime Until;
        bool operator==(Shown const&) const = default;
    };
    static Shown Wanted(bool announcesNext);
    static void Show(View::BattlePassProgressBanner& banner, Shown const& wanted);

    Shown shown;
};
