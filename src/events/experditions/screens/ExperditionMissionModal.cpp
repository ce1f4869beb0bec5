/*
 * Shows a mission in two dialogs with a common base: one picks experts to send, the other offers
 * to finish a mission under way for currency. The base keeps a copy of the mission, and
 * ShowMission has to run first because the other drawing methods read that copy. In the picker,
 * toggling and automatic selection both end in SelectionChanged, which redraws everything that
 * depends on the chosen experts. Neither dialog starts or finishes a mission itself: each
 * dismisses itself and gives its answer to the callback it was opened with.
 */
#include "events/experditions/screens/ExperditionMissionModal.h"

#include "core/collections/ListExtensions.h"
#include "events/experditions/ExperditionReports.h"
#include "events/experditions/ExperditionsMissionAssigner.h"
#include "events/experditions/screens/ChooseExpertItem.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/experts/screens/cards/SubjectDisplay.h"
#include "rewards/ItemNames.h"
#include "rewards/screens/items/ItemAmountDisplay.h"
#include "services/analytics/QuizoraLogger.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/dialogs/ConfirmationModalData.h"
#include "ui/format/TextFormatter.h"
#include "ui/lists/ScrollList.h"
#include "ui/tween/TweenHelper.h"

// Both dialogs take over these fields through their Base; only the two derived types are
// registered.
template <> struct Describe<ExperditionMissionModal> {
    using Base = GenericModal;
    using Self = ExperditionMissionModal;
    static constexpr std::string_view name = "ExperditionMissionModal";
    static constexpr FieldList fields{
        Member<&Self::ownedCollectionPointAmountText>,
        Member<&Self::collectionPointWalletIcon>,
        Member<&Self::modalTitle>,
        Member<&Self::helpButton>,
        Member<&Self::rewardDisplay>,
        Member<&Self::subjectCriteriaGraphic>,
        Member<&Self::subjectCriteriaCheckmark>,
        Member<&Self::rarityCriteriaIcon>,
        Member<&Self::rarityCriteriaCheckmark>,
        Member<&Self::rarityText>,
        Member<&Self::chooseExpertText>,
        Member<&Self::chosenExpertSockets>,
    };
};

template <> struct Describe<ExperditionChooseExpertModal> {
    using Base = ExperditionMissionModal;
    using Self = ExperditionChooseExpertModal;
    static constexpr std::string_view name = "ExperditionChooseExpertModal";
    static constexpr FieldList fields{
        Member<&Self::ownedExperts>,
        Member<&Self::startMissionButton>,
        Member<&Self::startMissionButtonCostText>,
        Member<&Self::startMissionButtonCollectionPointIcon>,
        Member<&Self::autoSelectButton>,
    };
};
template struct Registered<ExperditionChooseExpertModal>;

template <> struct Describe<ExperditionMissionInfoModal> {
    using Base = ExperditionMissionModal;
    static constexpr std::string_view name = "ExperditionMissionInfoModal";
    static constexpr FieldList fields{Member<&ExperditionMissionInfoModal::speedUpCost>,
                                      Member<&ExperditionMissionInfoModal::speedUpButton>};
};
template struct Registered<ExperditionMissionInfoModal>;

// What they share.

void ExperditionMissionModal::ShowMission(ExperditionLogicInstance const& logic,
                                          ExperditionMissionViewData const& shown, Callback onHelp) {
    // Stored before anything else, since ShowExperts and ShowRequirements at the end read the
    // subject and the stars from it.
    mission = shown;
    helpButton->SetAction(std::move(onHelp));
    ownedCollectionPointAmountText->SetText(TextFormatter::Cash(logic.GetAvailableTickets()));
    if (mission.TicketIcon) collectionPointWalletIcon->SetSprite(mission.TicketIcon);
    std::string const rarity = ItemNameHelper::GetLocalizedRarityString(mission.Rarity);
    modalTitle->SetText(TranslationStore::Format("experditions.select_experts_modal.title.rarity", {rarity}));
    rarityText->SetText(rarity);
    rewardDisplay->Initialize(mission.Reward, {.HideAmountTextIfOneOrLess = true, .ReplaceByAlt = false});
    rarityCriteriaIcon->Initialize(mission.Rarity);
    // The marks may still be on from an earlier mission. They are switched off here so that
    // ShowCheckmark sees a change and animates them again when the criteria are met.
    for (auto const& mark : {subjectCriteriaCheckmark, rarityCriteriaCheckmark}) mark->SetActive(false);
    // With 2 slots and 3 sockets, the first two are active and the third is not. cmp_less compares
    // the unsigned index with the slot count without a sign conversion going wrong.
    for (std::size_t i = 0; i < chosenExpertSockets.size(); ++i)
        chosenExpertSockets[i]->Owner().SetActive(std::cmp_less(i, mission.NumExpertSlots));
    chooseExpertText->SetText(TranslationStore::GetText(
        mission.NumExpertSlots > 1 ? "experditions.select_experts_modal.choose_experts.title.plural"
                                   : "experditions.select_experts_modal.choose_experts.title.singular"));
    // The dialog starts with blank sockets and nothing fulfilled; the info dialog then replaces
    // this with the state of its mission.
    ShowExperts({});
    ShowRequirements({});
}

void ExperditionMissionModal::ShowExperts(Experts const& experts) {
    // Sockets without an expert are reset as well, so removing an expert leaves no old picture
    // behind. They get no click callback, so an expert is removed through the list, not here.
    for (std::size_t i = 0; i < chosenExpertSockets.size(); ++i)
        if (i < experts.size())
            chosenExpertSockets[i]->InitializeAsExpert(experts[i], mission.Subject, {.Glowed = true});
        else
            chosenExpertSockets[i]->InitializeAsBlank();
}

void ExperditionMissionModal::ShowRequirements(ExperditionLogicInstance::RequirementFulfillmentData const& met) {
    subjectCriteriaGraphic->Initialize({.Subject = mission.Subject,
                                        .NumberOfFilledStars = met.StarProgressForSubjectRequirement,
                                        .TotalNumberOfStars = mission.NumStars,
                                        .ShowSubject = true,
                                        .ShowStars = true,
                                        .ShowUnfilledStars = true});
    ShowCheckmark(*subjectCriteriaCheckmark, met.SubjectRequirementSatisfied);
    ShowCheckmark(*rarityCriteriaCheckmark, met.RarityRequirementSatisfied);
}

void ExperditionMissionModal::ShowCheckmark(SceneObject& mark, bool on) {
    // Requirements are shown again after each change of selection. Without this test, a mark that
    // is already on would pop every time.
    if (on == mark.ActiveSelf()) return;
    mark.SetActive(on);
    if (on) TweenHelper::PopForAttention(mark, 1.3f, 0.25f);
}

// Choosing.

void ExperditionChooseExpertModal::Initialize(Data const& newData) {
    // The buttons read the data long after this call, so the dialog keeps its own copy.
    data = newData;
    // Has to happen before ShowOwnedExperts, whose tiles read the selection to set their marks.
    selected.clear();
    // Closing answers with an empty list instead of staying silent, because the panel keeps its
    // updates blocked until it gets an answer.
    SetCloseAndBackButtonAction(
        [this] { Dismiss([choose = data.OnExpertsSelected] { SafeInvoke(choose, Experts()); }); });
    ShowMission(*data.Logic, data.Mission, data.OnHelpButtonPressed);
    startMissionButtonCostText->SetText(TextFormatter::Cash(mission.TicketCost));
    if (mission.TicketIcon) startMissionButtonCollectionPointIcon->SetSprite(mission.TicketIcon);
    startMissionButton->SetAction([this] { StartMission(); });
    // Nothing is chosen yet; from here on SelectionChanged decides.
    startMissionButton->SetInteractable(false);
    autoSelectButton->SetAction([this] { AutoSelectExperts(); });
    ShowOwnedExperts();
}

// Who can go comes first: the rarest, and among them whoever knows most about the subject.
ExperditionMissionModal::Experts ExperditionChooseExpertModal::GetSortedExpertsToDisplay() const {
    Experts experts;
    // Limited-time experts are left out here, so neither the list nor the automatic selection
    // offers them.
    for (auto const& owned : PlayerExpertStore::All())
        if (!owned->Expert()->IsLimitedTimeExpert()) experts.push_back(owned->Expert());
    // Tuples are compared from left to right, in descending order: an expert who can go precedes
    // one who cannot, even a rarer one, and stars decide only between equal rarities. Those who
    // cannot go count as 0 stars, so within a rarity they keep the order of the store.
    std::ranges::stable_sort(experts, std::greater(), [this](ExpertStore::Row const& expert) {
        bool const canGo = data.Logic->ExpertIsAssignable(*expert);
        // The experts were collected from the player's own store just above, so the lookup by
        // reference relies on finding them there.
        int const stars = PlayerExpertStore::Get(expert->Reference)->GetSubjectStat(mission.Subject);
        return std::tuple(canGo, expert->Rarity(), canGo ? stars : 0);
    });
    return experts;
}

void ExperditionChooseExpertModal::ShowOwnedExperts() {
    // The function reads the selection when it runs, not when it is passed, so a tile set up after
    // a choice still gets the right mark.
    ownedExperts->AddItemsAndInitLazy<ChooseExpertItem>(
        GetSortedExpertsToDisplay(),
        [this](ChooseExpertItem& tile, ExpertStore::Row const& expert, int) {
            bool const canGo = data.Logic->ExpertIsAssignable(*expert);
            Callback const toggle = [this, expert] { ToggleSelectExpert(expert); };
            // An expert who cannot go is dimmed and gets an empty callback, so a click on the tile
            // does not reach ToggleSelectExpert.
            tile.InitializeAsExpert(
                expert, mission.Subject,
                {.Selected = ListExtensions::Contains(selected, expert), .Dimmed = !canGo, .ShowSubjectStars = true},
                canGo ? toggle : Callback());
        },
        12, 4);
}

// When all places are taken, one of the others makes room.
void ExperditionChooseExpertModal::ToggleSelectExpert(ExpertStore::Row const& expert) {
    // Asked again at the click, as the answer may have changed since the tile was drawn.
    if (!data.Logic->ExpertIsAssignable(*expert)) return;
    // std::erase returns how many entries it removed. One means the expert was selected and is now
    // deselected; zero means the expert has to be added.
    if (std::erase(selected, expert) == 0) {
        // With 2 slots and two experts chosen, a third click removes one of them before the new
        // one is appended, so the count stays at 2. The test for empty keeps Pop away from an
        // empty list.
        if (std::ssize(selected) >= mission.NumExpertSlots && !selected.empty()) ListExtensions::Pop(selected);
        selected.push_back(expert);
    }
    SelectionChanged();
}

void ExperditionChooseExpertModal::SelectionChanged() {
    // All tiles are set again, not just the one clicked, because a toggle may also have pushed out
    // another expert.
    ownedExperts->ForEach<ChooseExpertItem>([this](ChooseExpertItem& tile) {
        tile.SetAsSelected(ListExtensions::Contains(selected, tile.AssociatedExpert()));
    });
    ShowRequirements(
        data.Logic->GetMissionRequirementFulfillmentStatusWithGivenExperts(mission.PlayerMissionReference, selected));
    ShowExperts(selected);
    // The logic decides about the start for this exact selection; the checkmarks are not
    // consulted.
    startMissionButton->SetInteractable(data.Logic->CanStartMission(mission.PlayerMissionReference, selected));
}

void ExperditionChooseExpertModal::AutoSelectExperts() {
    QuizoraLogger::UIEvent("expert_mission_auto_select",
                           EventData()
                               .SetSource(mission.Category->Reference)
                               .SetTier(static_cast<int>(mission.Rarity))
                               .SetRank(mission.NumStars)
                               .SetTime(mission.Category->DurationMinutes)
                               .SetAmount(mission.NumExpertSlots)
                               .SetEventReference(data.Logic->CollectionEvent()->Reference())
                               .SetEventClass("experdition_event"));
    // Filtering leaves the display order as it is, so the assigner receives the rarest and best
    // suited experts first.
    auto const free = ListExtensions::Filter(GetSortedExpertsToDisplay(), [this](ExpertStore::Row const& expert) {
        return data.Logic->ExpertIsAssignable(*expert);
    });
    // The result replaces the selection even if it is not enough to start, so the player can go on
    // from what was found.
    selected = ExperditionsMissionAssigner::AssignExperts(*mission.Mission, *mission.Category, free, selected);
    SelectionChanged();
    // Checked after SelectionChanged, so the dialog already shows the new selection when the
    // message appears.
    if (data.Logic->CanStartMission(mission.PlayerMissionReference, selected)) return;
    EventManager::Trigger(EventKeys::ShowConfirmationModal,
                          ConfirmationModalData::Saying("experditions.auto_select_error", [] {}));
}

void ExperditionChooseExpertModal::StartMission() {
    // The selection is copied into the callback, since the next Initialize clears the member.
    // Whether the mission really starts is decided by the receiver, which may find that it is too
    // late.
    Dismiss([start = data.OnExpertsSelected, chosen = selected] { SafeInvoke(start, chosen); });
}

// Hurrying.

void ExperditionMissionInfoModal::Initialize(Data const& data) {
    // Closing sends no answer here; unlike the picker, this dialog is opened without blocking the
    // list.
    SetCloseAndBackButtonAction([this] { Dismiss(); });
    ShowMission(*data.Logic, data.Mission, data.OnHelpButtonPressed);
    ShowExperts(mission.AssignedExperts);
    // The criteria of a mission under way are shown as met without asking the logic: a mission
    // that needs 3 stars shows 3 of 3.
    ShowRequirements({true, true, mission.NumStars, true});
    // What it says is what it costs, however long the player thinks it over.
    int const cost = data.Logic->HardCurrencyCostToSpeedUpMission(mission.PlayerMissionReference);
    speedUpCost->SetText(TextFormatter::Cash(cost));
    // The callback is copied because data is only a reference parameter and may be gone by the
    // time the button is pressed.
    speedUpButton->SetAction(
        [this, cost, hurry = data.OnSpeedUpButtonPressed] { Dismiss([cost, hurry] { SafeInvoke(hurry, cost); }); });
}
