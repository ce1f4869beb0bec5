/*
 * Works out how many of a stage's experts the player owned before and after the latest cards, and
 * shows the count rising from one to the other. PlayAnimation reads both from the stores, which
 * must already hold the new cards, then fills the texts and fires the animator. The two methods
 * registered as operations do the rest: one rolls the number, the other hands control back to the
 * caller.
 */
#include "lobby/experts/screens/arrival/LegendaryExpertNotification.h"

#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/experts/screens/cards/ExpertMenuItem.h"
#include "lobby/stages/records/Stage.h"
#include "rewards/PlayerItemStore.h"
#include "ui/ScreenKit.h"
#include "ui/format/TextFormatter.h"
#include "ui/tween/TweenHelper.h"

template <> struct Describe<View::LegendaryExpertNotification> {
    using Self = View::LegendaryExpertNotification;
    static constexpr std::string_view name = "LegendaryExpertNotification";
    static constexpr FieldList fields{Field{"progress", &Self::progressText}, Field{"title", &Self::titleText},
                                      Member<&Self::card>, Member<&Self::animator>};
    static constexpr FieldList operations{Operation{"TweenOwnedStageExperts", &Self::TweenOwnedStageExperts},
                                          Operation{"AnimationComplete", &Self::AnimationComplete}};
};
template struct Registered<View::LegendaryExpertNotification>;

namespace View {

// The first card becomes the expert, so fewer are held than were given.
static bool BroughtNewExpert(Model::ItemAmount const& cards, std::string const& stageReference) {
    // With 5 cards given, a newly met expert leaves 4 held, and 4 < 5 counts as new. One already
    // owned at the lowest level with no cards now holds 5, which does not.
    auto const owned = PlayerExpertStore::Get(cards.ItemReference);
    return owned && owned->Expert()->UnlockStageReference == stageReference && owned->IsMinLevel() &&
           PlayerItemStore::GetQuantity(cards.ItemReference) < cards.Amount;
}

void LegendaryExpertNotification::PlayAnimation(std::shared_ptr<Model::Expert const> const& legendary,
                                                std::vector<Model::ItemAmount> const& newlyEarned,
                                                Callback onComplete) {
    std::string const& stage = legendary->UnlockStageReference;
    auto const newcomers =
        std::ranges::count_if(newlyEarned, [&](auto const& cards) { return BroughtNewExpert(cards, stage); });
    Owner().SetActive(newcomers > 0);
    // The caller still gets its completion here, so a sequence waiting on the hidden banner goes
    // on.
    if (newcomers == 0) return void(SafeInvoke(onComplete));

    onAnimationComplete = std::move(onComplete);
    totalStageExperts = newOwnedStageExperts = 0;
    for (auto const& expert : PlayerExpertStore::GetExpertsForStage(stage)) {
        // The legendary expert is left out of both counts, so a full fraction means that all the
        // others are owned.
        if (expert->Reference == legendary->Reference) continue;
        ++totalStageExperts;
        newOwnedStageExperts += PlayerExpertStore::IsExpertOwned(expert->Reference);
    }
    // The store already includes the newcomers, so they are taken off again: 4 owned now with 1
    // newcomer rolls from 3 to 4.
    oldOwnedStageExperts = newOwnedStageExperts - static_cast<int>(newcomers);

    titleText->SetText(legendary->UnlockStage()->Name());
    card->Initialize(legendary, 1, {}, {.ShowCornerLevel = true, .ShowMaxLevelBar = true, .ShowSliderStates = true});
    progressText->SetText(TextFormatter::Fraction(oldOwnedStageExperts, totalStageExperts));
    animator->SetTrigger("NotificationPopupTrigger");
}

void LegendaryExpertNotification::TweenOwnedStageExperts() {
    TweenHelper::GrowAndTweenText(progressText->Owner(), *progressText, oldOwnedStageExperts, newOwnedStageExperts,
                                  {1.07f, 1.07f}, 0.6f, [total = totalStageExperts](std::int64_t owned) {
                                      return TextFormatter::Fraction(static_cast<int>(owned), total);
                                  });
}

// The field is emptied before the callback runs, so the callback can start another PlayAnimation
// without its new completion being wiped.
void LegendaryExpertNotification::AnimationComplete() { SafeInvoke(std::exchange(onAnimationComplete, {})); }

}
