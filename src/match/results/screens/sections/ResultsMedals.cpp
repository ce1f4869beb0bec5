/*
 * Brings in a banner with the player's medal progress, lets the medals of this match fly into it
 * and takes it away again. The banner is created while queueing, and the queued steps then work on
 * that one instance through grindBanner. QueueFill needs it to exist, as it is the target of the
 * flight.
 */
#include "match/results/screens/sections/ResultsMedals.h"

#include "data/settings/Settings.h"
#include "events/giftboxes/GiftBoxGrind.h"
#include "events/giftboxes/screens/banners/GiftBoxGrindBanner.h"
#include "ui/ScreenKit.h"
#include "ui/instantiators/PrefabInstantiator.h"

template <> struct Describe<ResultsMedals> {
    static constexpr std::string_view name = "ResultsMedals";
    static constexpr FieldList fields{
        Member<&ResultsMedals::giftBoxGrindBannerInstantiator>,
        Member<&ResultsMedals::giftBoxGrindProgressIconInstantiator>,
        Member<&ResultsMedals::giftBoxGrindProgressFlyingIconInstantiator>,
    };
};
template struct Registered<ResultsMedals>;

void ResultsMedals::QueueGiftBoxGrindProgressAnim(ResultsSequence& sequence, ResultsData const& results) {
    if (!results.PlayerRewards.ContainsGiftBox() || results.GiftboxGrindProgressPossible <= 0) return;
    // One icon for each medal that was possible, not for each one won.
    giftBoxGrindProgressIconInstantiator->InstantiateMany(results.GiftboxGrindProgressPossible);
    grindBanner = giftBoxGrindBannerInstantiator->Instantiate<View::GiftBoxGrindBanner>();
    grindBanner->Initialize(false, false);

    Ref const place(giftBoxGrindBannerInstantiator->Owner());
    // The stored progress already includes this match, so its medals are taken off for the start:
    // with 7 stored and 3 won the banner opens at 4 and fills up to 7.
    int const before = Model::GiftBoxGrind::ProgressMade() - results.GiftboxGrindProgressMade;
    sequence.QueueAction([=, this] {
        place->SetActive(true);
        grindBanner->OverrideProgressMade(before);
    });
    sequence.QueueIntermediateCheckpointSkipButton(sequence.Queue, Model::Settings::RESULTS_ALLOW_SKIP_BOX_COLLECTION);
    sequence.QueueAnimation("giftbox_grind_banner_enter", 1);
    sequence.QueueDelay(0.15f);
    // Without new medals the banner still comes and goes, only the fill is left out.
    if (results.GiftboxGrindProgressMade > 0) QueueFill(sequence, results.GiftboxGrindProgressMade);
    sequence.QueueDelay(1);
    sequence.QueueIntermediateSkipButtonCheckpoint(sequence.Queue);
    sequence.QueueDelay(0.2f);
    sequence.QueueAnimation("giftbox_grind_banner_exit", 1);
    sequence.QueueAction([=] { place->SetActive(false); });
}

void ResultsMedals::QueueFill(ResultsSequence& sequence, int medals) {
    int const after = Model::GiftBoxGrind::ProgressMade();
    auto const medal = Sprites::Find("items/medal");
    sequence.QueueFlight(sequence.Queue, {"giftbox_grind_progress_fly", medals,
                                          giftBoxGrindProgressFlyingIconInstantiator, grindBanner->Owner(), medal});
    // A skip sets the final progress directly, so the banner ends at the same number as after the
    // full animation.
    sequence.Queue.Enqueue([=, this](Callback resume) { grindBanner->AnimateToProgressMade(after, 0.6f, resume); },
                           [=, this] { grindBanner->SetProgressMade(after); });
    sequence.QueueDelay(0.4f);
    sequence.QueueAction([this] { grindBanner->UpdateDisplay(); });
}
