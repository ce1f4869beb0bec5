/*
 * Builds the experts' tab and keeps it current. Initialize creates a section for each stage that
 * has experts, then one for the limited-time experts; UpdateDisplay later rebuilds the event
 * sections, adds limited-time cards that are new, and refreshes the sections and the count.
 * Opening the tab leads either to the help dialog, on a first visit, or straight to a check for
 * the upgrade tutorial. That tutorial locks scrolling until it completes, and while help or
 * tutorial takes the stage the visit is not treated as a plain opening from the navigation bar.
 */
#include "lobby/experts/screens/tab/ExpertView.h"

#include "app/Quizora.h"
#include "core/flow/keys/ShopKeys.h"
#include "data/settings/ABTests.h"
#include "data/settings/Settings.h"
#include "data/settings/SettingsStore.h"
#include "engine/controls/ScrollView.h"
#include "engine/layout/Layout.h"
#include "engine/objects/Scene.h"
#include "events/EventService.h"
#include "events/guests/screens/LimitedExpertEventSection.h"
#include "lobby/experts/PlayerExpertStore.h"
#include "lobby/experts/screens/tab/ExpertInfoModal.h"
#include "lobby/experts/screens/tab/ExpertSection.h"
#include "lobby/goals/PlayerAchievementStore.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/stages/records/LockedStage.h"
#include "lobby/stages/records/Stage.h"
#include "lobby/tutorial/FTUEManager.h"
#include "player/User.h"
#include "services/analytics/reports/LobbyReports.h"
#include "shop/store/OfferTriggerData.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"
#include "ui/format/TextFormatter.h"
#include "ui/instantiators/MultiPrefabInstantiator.h"

template <> struct Describe<ExpertView> {
    using Base = LobbyNavigationPanel;
    static constexpr std::string_view name = "ExpertView";
    static constexpr FieldList fields{Field{"count", &ExpertView::expertCountText},
                                      Field{"scroll", &ExpertView::scrollRect}, Member<&ExpertView::helpButton>,
                                      Field{"sections", &ExpertView::sectionInstantiator}};
};
template struct Registered<ExpertView>;

namespace {
constexpr char const* OverviewSeen = "ftue_experts_screen_overview";
constexpr char const* UpgradeTarget = "ftue_experts_screen_upgrade";

// The sort is stable, so experts of equal rarity keep the store's order: rarities 2, 1, 2 become
// 1, 2, 2 with the two 2s in their former sequence.
std::vector<ExpertStore::Row> SortedExpertsOf(std::string const& stageReference) {
    auto experts = PlayerExpertStore::GetExpertsForStage(stageReference);
    std::ranges::stable_sort(experts, {}, &Model::Expert::Rarity);
    return experts;
}

bool HasOwnSection(Model::LockedStage const& room) {
    auto const& met = Model::PlayerLockedStageStore::Instance();
    // The player's record is fetched only after the check that there is one.
    return room.IsActive || (met.HasPlayerLockedStage(room) && met.GetPlayerLockedStage(room).IsUnlocked());
}
}

void ExpertView::Initialize() {
    CreateLists();
    helpButton->SetAction([] {
        EventManager::Trigger(EventKeys::ShowExpertInfoModal, Callback{});
        QuizoraLogger::ExpertHelp("tap");
    });
}

void ExpertView::CreateLists() {
    std::vector<std::string> stages;
    for (auto const& stage : StageStore::CampaignStages()) stages.push_back(stage->Reference);
    // Each room goes to exactly one list. Those without a section of their own are remembered in
    // the member, so that later updates draw limited-time experts from the same rooms. The split
    // is made here alone and does not follow a room that is unlocked afterwards.
    for (auto const& room : LockedStageStore::All())
        (HasOwnSection(*room) ? stages : stagesToIncludeInLimitedTimeList).push_back(room->LockedRoomReference);

    // A stage without experts gets no section. The limited-time section below is made even when
    // empty, because updates add cards to it and UpdateDisplay takes its presence as the sign that
    // the lists exist.
    for (auto const& stage : stages)
        if (auto const experts = SortedExpertsOf(stage); !experts.empty()) AddSection(experts, false);
    limitedTimeExpertSection = AddSection(GetExpertsToShowInLimitedTimeList(), true);
    // This moves the object on screen; its place in `sectionList` stays the last.
    if (ABTests::IsActive(ABTests::LIMITEDTIME_EXPERTS_POSITION)) limitedTimeExpertSection->Owner().SetAsFirstSibling();
}

View::ExpertSection& ExpertView::AddSection(std::vector<ExpertStore::Row> const& experts, bool limitedTime) {
    auto& section = *sectionInstantiator->InstantiateOneOfMany<View::ExpertSection>();
    section.Initialize(experts, limitedTime, ExpertMenuItem::OpenExpertInfoModal);
    sectionList.emplace_back(section);
    return section;
}

// With the setting off, only owned experts are asked for, both here and for each of the remembered
// rooms.
std::vector<ExpertStore::Row> ExpertView::GetExpertsToShowInLimitedTimeList() const {
    bool const ownedOnly = !SettingsStore::GetBool(Model::Settings::SHOW_ALL_LT_EXPERTS_IN_SECTION);
    auto experts = PlayerExpertStore::GetExpertsForStage("", ownedOnly);
    for (auto const& stage : stagesToIncludeInLimitedTimeList)
        std::ranges::move(PlayerExpertStore::GetExpertsForStage(stage, ownedOnly), std::back_inserter(experts));
    return experts;
}

void ExpertView::UpdateDisplay() {
    // Cards can be granted while the lobby is still being set up.
    if (!limitedTimeExpertSection) return;
    RefreshLimitedTimeExpertEventSections();
    // Comes before the loop so that cards added now are counted in the same pass, which may be
    // what makes the section visible.
    UpdateLimitedTimeExpertSection();
    for (auto const& section : sectionList) section->UpdateDisplay();
    expertCountText->SetText(
        TextFormatter::Fraction(static_cast<int>(PlayerExpertStore::All().size()), ExpertStore::Count()));
}

void ExpertView::RefreshLimitedTimeExpertEventSections() {
    // A reference may have gone empty since the last call, so it is tested before its object is
    // destroyed. These sections are kept apart from `sectionList` and are not reached by its
    // loops.
    for (auto const& section : eventSections)
        if (section) sectionInstantiator->DestroyObject(section->Owner());
    eventSections.clear();
    auto const layout = Template::Get("guests/Section");
    for (auto const& [expert, event] : EventService::GetActiveLimitedTimeExperts()) {
        eventSections.emplace_back(
            *sectionInstantiator->InstantiateOneOfMany<View::LimitedExpertEventSection>(layout, 0));
        eventSections.back()->Initialize(expert, event);
    }
}

// Adds and never removes. The lookup by reference keeps repeated updates from giving an expert a
// second card.
void ExpertView::UpdateLimitedTimeExpertSection() {
    for (auto const& expert : GetExpertsToShowInLimitedTimeList())
        if (!limitedTimeExpertSection->CardOf(expert->Reference)) limitedTimeExpertSection->AddNewExpert(expert);
}

void ExpertView::RefreshTimersOnExperts() {
    for (auto const& section : sectionList) section->RefreshTimersOnExperts();
}

void ExpertView::FocusOnSection(IExpertPanelSection const& section) {
    RectTransform const& rect = section.GetLayoutRect();
    // Takes the anchored position as the section's middle: at y = -900 with a height of 400, the
    // top is 900 - 200 = 700. At y = -100 the result is -100, which is raised to 0 so that the
    // view does not scroll past its start.
    float const top = std::abs(rect.AnchoredPosition().y) - rect.Size().y / 2;
    scrollRect->SetContentOffset({scrollRect->ContentOffset().x, std::max(0.f, top)});
}

NotificationStatus ExpertView::Notification() const { return NotificationStatus(Quizora::User->UpgradeableExperts); }

void ExpertView::OnShow(bool openedFromNavigationBar) {
    Quizora::User->ClearUpgradeableExperts();

    // Read before the help is shown, since closing the help marks the overview as seen.
    bool const knowsTheTab = PlayerAchievementStore::IsComplete(OverviewSeen);
    if (!knowsTheTab) ShowHelpForTheFirstTime();
    // On a first visit the upgrade check is not run here; the help dialog's callback runs it, so
    // the two do not overlap.
    bool const undisturbed = knowsTheTab && !CheckUpgradeFTUE();
    // The base panel is told of an opening from the navigation bar only if neither help nor
    // tutorial started. The offer trigger below follows the same condition.
    LobbyNavigationPanel::OnShow(openedFromNavigationBar && undisturbed);
    RefreshTimersOnExperts();
    if (openedFromNavigationBar && undisturbed)
        EventManager::Trigger(EventKeys::LTOTrigger, {Model::OfferGroup::Trigger::EnterExpertsTab});
}

void ExpertView::ShowHelpForTheFirstTime() {
    QuizoraLogger::ExpertHelp("auto");
    EventManager::Trigger(EventKeys::ShowExpertInfoModal, Callback(WhileAlive(*this, [this] {
                              // Marked in the callback and not on opening, so the help comes up
                              // again next time if the callback never ran.
                              PlayerAchievementStore::MarkComplete(OverviewSeen);
                              CheckUpgradeFTUE();
                          })));
}

// Returns true only if the tutorial really started. Having no upgradeable expert, no section with
// that expert's card, or a refusal by FTUEManager all give false and leave scrolling free.
bool ExpertView::CheckUpgradeFTUE() {
    auto const expert = PlayerExpertStore::Find([](Model::PlayerExpert const& owned) {
        return owned.HasCardsToUpgrade(*Quizora::User) && !owned.Expert()->IsLimitedTimeExpert();
    });
    if (!expert) return false;
    auto const holder =
        std::ranges::find_if(sectionList, [&](auto const& one) { return one->CardOf(expert->Reference); });
    if (holder == sectionList.end()) return false;

    Ref<View::ExpertSection> const section = *holder;
    // The old tags are cleared first, so that the chosen card is the one object with this tag when
    // the tutorial is triggered.
    for (SceneObject* const earlier : Scenes::WithTag(UpgradeTarget)) earlier->SetTag("");
    section->CardOf(expert->Reference)->Owner().SetTag(UpgradeTarget);
    if (!FTUEManager::Trigger(Model::FTUE::Trigger::ExpertScreenViewedWithUpgradeReady, *Quizora::User)) return false;

    // OnFTUEComplete undoes this lock. The focus waits for a frame's end because it reads the
    // section's position and size from the layout; the lambda holds its own reference to the
    // section, not the iterator.
    scrollRect->SetVertical(false);
    Waiting::AtFrameEnd(*this, 1, [this, section] { FocusOnSection(*section); });
    FTUEManager::SetOnComplete(WhileAlive(*this, [this] { OnFTUEComplete(); }));
    return true;
}

void ExpertView::OnFTUEComplete() {
    scrollRect->SetVertical(true);
    Layout::MarkDirty(*scrollRect->Content());
    scrollRect->StopMovement();
}
