/*
 * Presents the guest of the event with his card, name, bio and subject sliders, and a button that
 * opens his modal. Initialize builds the parts once the base class has stored the event.
 * UpdateState refreshes what depends on the cards owned, both on ExpertDataUpdated and when the
 * base class calls it after a show. ToggleInput stops that listening while points fly and takes it
 * up again afterwards.
 */
#include "events/guests/screens/ExpertEventPanelContentExpertView.h"

#include "app/Quizora.h"
#include "core/flow/keys/LobbyKeys.h"
#include "core/scene/LayoutExtensions.h"
#include "data/settings/ABTests.h"
#include "engine/layout/GridGroup.h"
#include "lobby/experts/screens/cards/ExpertMenuItem.h"
#include "lobby/experts/screens/cards/ExpertSubjectDisplay.h"
#include "lobby/experts/screens/tab/ExpertModal.h"
#include "player/User.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<View::ExpertEventPanelContentExpertView> {
    using Self = View::ExpertEventPanelContentExpertView;
    using Base = View::ExpertEventPanelContentView;
    static constexpr std::string_view name = "ExpertEventPanelContentExpertView";
    static constexpr FieldList fields{
        Member<&Self::expertFrameInstantiator>,
        Member<&Self::nameText>,
        Member<&Self::bioText>,
        Member<&Self::openModalButton>,
        Member<&Self::subjectSliderInstantiator>,
        Member<&Self::subjectGrid>,
        Member<&Self::gridSizeHeight>,
        Member<&Self::gridSizeWidth>,
        Member<&Self::progressBarLayoutRect>,
        Member<&Self::progressBarOffsetFromCentre>,
    };
};
template struct Registered<View::ExpertEventPanelContentExpertView>;

namespace View {

static constexpr int SUBJECTS = 8;

void ExpertEventPanelContentExpertView::Initialize(std::shared_ptr<LiveCollectionEvent> event, ::EventView& page,
                                                   Callback introComplete) {
    // The base must go first, since Expert reads the event that it stores.
    ExpertEventPanelContentView::Initialize(std::move(event), page, std::move(introComplete));
    auto const expert = Expert();
    nameText->SetText(expert->Name());
    bioText->SetText(expert->Bio());
    // Removes the card of an earlier Initialize before a new one is made.
    expertFrameInstantiator->DestroyObject();
    expertItem = expertFrameInstantiator->Instantiate<ExpertMenuItem>();
    // Not a silhouette, as elsewhere: his face is what the player collects for.
    expertItem->Initialize(expert, Quizora::User->ItemCount(expert->Reference), {},
                           {.ShowSlider = true,
                            .ShowCornerLevel = true,
                            .ShowCardCount = true,
                            .ShowMaxLevelBar = true,
                            .ShowSliderStates = true});
    // The sliders are made once and used again if Initialize runs anew; UpdateState gives them
    // their expert.
    if (subjectSliders.empty())
        for (auto* const subject : subjectSliderInstantiator->InstantiateMany<ExpertSubjectDisplay>(SUBJECTS))
            subjectSliders.emplace_back(*subject);
    ListenForExpertData();
    SetupViewForABTest();
    UpdateState();
}

void ExpertEventPanelContentExpertView::SetupViewForABTest() {
    // Outside the test the layout stays as the scene has it. Cell size and bar position change
    // together.
    if (!ABTests::IsActive(ABTests::MORE_FREQUENT_CHECKPOINTS_EXPERTS)) return;
    subjectGrid->SetCellSize({gridSizeWidth, gridSizeHeight});
    RectTransform& bar = progressBarLayoutRect->Transform();
    RectTransformExtensions::SetAnchoredPositionY(bar, progressBarOffsetFromCentre);
}

void ExpertEventPanelContentExpertView::ListenForExpertData() {
    Listen(EventKeys::ExpertDataUpdated, [this] { UpdateState(); });
}

void ExpertEventPanelContentExpertView::UpdateState() {
    auto const expert = Expert();
    if (!expert) return;
    ExpertSubjectDisplay::InitializeAll(subjectSliders, expert, {.PressToShowSubjectName = true});
    expertItem->Refresh(Quizora::User->ItemCount(expert->Reference));
    openModalButton->SetInteractable(ExpertOwned());
    // The action is set anew at each refresh, as it holds its own copy of the expert row.
    openModalButton->SetAction([expert] { EventManager::Trigger(EventKeys::ShowExpertModal, expert); });
    ExpertEventPanelContentView::UpdateState();
}

// While points arrive the cards that they brought are not counted yet.
void ExpertEventPanelContentExpertView::ToggleInput(bool enabled) {
    ExpertEventPanelContentView::ToggleInput(enabled);
    // The button needs both: even with input on, it stays dead for an expert whom the player
    // doesn't own.
    openModalButton->SetInteractable(enabled && ExpertOwned());
    // Updates missed while the listener was off are caught up by Finish in the base class, which
    // calls UpdateState right after input returns.
    enabled ? ListenForExpertData() : RemoveListenerForEvent(EventKeys::ExpertDataUpdated);
}

}
