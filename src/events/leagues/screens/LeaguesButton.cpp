/*
 * Runs the lobby button's click action and shows at most the arrows that the latest standings call
 * for.
 */
#include "events/leagues/screens/LeaguesButton.h"

#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<LeaguesButton> {
    static constexpr std::string_view name = "LeaguesButton";
    static constexpr FieldList fields{Member<&LeaguesButton::button>, Member<&LeaguesButton::rankUpIcon>,
                                      Member<&LeaguesButton::rankDownIcon>};
};
template struct Registered<LeaguesButton>;

void LeaguesButton::Initialize(Callback clickAction) {
    button->SetAction([this, clickAction] {
        // The arrows go before the action runs, so whatever it sets through UpdateRankArrows
        // stays.
        HideRankArrows();
        SafeInvoke(clickAction);
    });
    HideRankArrows();
}

void LeaguesButton::HideRankArrows() { UpdateRankArrows(nullptr); }

void LeaguesButton::UpdateRankArrows(LeaguesHelper::LeagueDisplayData const* standings) {
    // Without standings, or once the league saver was used, both arrows stay off.
    bool const tells = standings && !standings->LeagueSaverUtilized;
    rankUpIcon->SetActive(tells && standings->RankChangeData.RankIncreased());
    rankDownIcon->SetActive(tells && standings->RankChangeData.RankDecreased());
}
