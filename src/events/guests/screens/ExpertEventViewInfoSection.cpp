/*
 * Sets up the foot of the event page with either the guest's card or the event's icon, depending
 * on whether the player may take part in the ranking. The card is filled once and then refreshed
 * whenever the expert data change.
 */
#include "events/guests/screens/ExpertEventViewInfoSection.h"

#include "app/Quizora.h"
#include "core/flow/keys/LobbyKeys.h"
#include "events/guests/ExpertEventHelper.h"
#include "events/guests/ExpertEventLeaderboardService.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/experts/screens/cards/ExpertMenuItem.h"
#include "lobby/experts/screens/tab/ExpertModal.h"
#include "player/User.h"
#include "ui/ScreenKit.h"

template <> struct Describe<ExpertEventViewInfoSection> {
    using Self = ExpertEventViewInfoSection;
    using Base = EventViewInfoSection;
    static constexpr std::string_view name = "ExpertEventViewInfoSection";
    static constexpr FieldList fields{
        Member<&Self::expertItemContainer>, Member<&Self::eventIconContainer>, Member<&Self::expertItem>,
        Member<&Self::expertDetailsButton>, Member<&Self::lockObject>,
    };
};
template struct Registered<ExpertEventViewInfoSection>;

void ExpertEventViewInfoSection::Initialize(std::shared_ptr<IEvent> const& evnt) {
    // Has to be set before InitializeExpertIcon, which finds the guest through it.
    collectionEvent = evnt->AsCollectionEvent();
    ExpertEventLeaderboardService::UpdateCurrentlyTrackedEvent(evnt->Reference());
    bool const ranked = ExpertEventLeaderboardService::EligibleForLeaderboard();
    expertItemContainer->SetActive(ranked);
    eventIconContainer->SetActive(!ranked);
    if (ranked) {
        InitializeExpertIcon();
        // Registered only with the card, and after it is set up, because the handler asks
        // expertItem for its expert. Without a ranking that item is not initialized here.
        Listen(EventKeys::ExpertDataUpdated, [this] { OnExpertDataUpdated(); });
    }
    EventViewInfoSection::Initialize(evnt);
}

void ExpertEventViewInfoSection::InitializeExpertIcon() {
    auto const expert = ExpertEventHelper::GetExpert(*collectionEvent);
    expertItem->Initialize(expert, Quizora::User->ItemCount(expert->Reference), {}, {.ShowMaxLevelBar = true});
    expertDetailsButton->SetAction([expert] { EventManager::Trigger(EventKeys::ShowExpertModal, expert); });
    // Called directly as well, so that the lock is right before the first update arrives.
    OnExpertDataUpdated();
}

void ExpertEventViewInfoSection::OnExpertDataUpdated() {
    auto const& expert = expertItem->Expert();
    lockObject->SetActive(!PlayerExpertStore::IsExpertOwned(expert->Reference));
    expertItem->Refresh(Quizora::User->ItemCount(expert->Reference));
}
