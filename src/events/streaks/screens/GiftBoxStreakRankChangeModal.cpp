/*
 * Fills the dialog from the streak of the finished match, then lets the ladder play the win, the
 * loss or the standstill once the dialog is fully shown. The end of that animation dismisses the
 * dialog. Initialize has to run first, because OnShowComplete reads the stored data again. The
 * ladder is set up at the tier held before the game, so the animation has a change to show.
 */
#include "events/streaks/screens/GiftBoxStreakRankChangeModal.h"

#include "events/LiveDynamicEvent.h"
#include "events/streaks/GiftboxStreakMatch.h"
#include "events/streaks/screens/GiftBoxStreakEventLadderController.h"
#include "ui/ScreenKit.h"

template <> struct Describe<GiftBoxStreakRankChangeModal> {
    using Self = GiftBoxStreakRankChangeModal;
    using Base = GenericModal;
    static constexpr std::string_view name = "GiftBoxStreakRankChangeModal";
    static constexpr FieldList fields{
        Member<&Self::giftboxStreakEventLadderController>,
        Member<&Self::titleText>,
        Member<&Self::winningTopper>,
        Member<&Self::losingTopper>,
    };
};
template struct Registered<GiftBoxStreakRankChangeModal>;

void GiftBoxStreakRankChangeModal::Initialize(Data const& shown) {
    data = shown;
    auto const& streak = *data.Streak;
    auto const event = streak.Ladder().DynamicEvent();
    titleText->SetText(event ? event->Name() : "");
    // An unchanged tier counts as a good outcome: 2 and 0 show the winning topper, -1 the losing
    // one.
    winningTopper->SetActive(streak.TiersChanged() >= 0);
    losingTopper->SetActive(streak.TiersChanged() < 0);
    giftboxStreakEventLadderController->Initialize(streak.Ladder(), streak.InitialTierIndexBeforeGame(),
                                                   {.HighlightCurrentTier = streak.TiersChanged() != 0,
                                                    .TiersChanged = streak.TiersChanged(),
                                                    .GrantedRewards = data.GrantedRewards});
}

void GiftBoxStreakRankChangeModal::OnShowComplete() {
    // Exactly one of the three animations below receives this callback, so the dialog is dismissed
    // through one path only.
    Callback const close = [this] { Dismiss(data.OnClose); };
    int const changed = data.Streak->TiersChanged();
    auto& view = *giftboxStreakEventLadderController;
    if (changed > 0) return view.PlayStreakWinAndGrantReward(close);
    changed < 0 ? view.PlayStreakLoss(close) : view.PlayStreakStay(close);
}
