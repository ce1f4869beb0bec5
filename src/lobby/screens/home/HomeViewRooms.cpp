// The limited-time rooms on the home panel. Which of them are open is settled when the lobby starts.
#include "lobby/screens/home/HomeView.h"

#include "app/Quizora.h"
#include "core/flow/keys/LobbyKeys.h"
#include "data/settings/SettingsStore.h"
#include "lobby/rooms/PlayerLockedStageStore.h"
#include "lobby/rooms/screens/LockedStageButtonController.h"
#include "lobby/rooms/screens/LockedStageView.h"
#include "lobby/screens/home/HomeSubViewStack.h"
#include "lobby/stages/screens/StageView.h"
#include "player/User.h"
#include "ui/ScreenKit.h"

void HomeView::InitializeLockedStages(std::vector<StageStore::Row> const& stages) {
    lockedStagesToShow = Model::PlayerLockedStageStore::Instance().Unlocked();
    // Without rooms there is no page, no button and no listener, so the calls set up below can
    // count on a first room.
    if (lockedStagesToShow.empty()) return;
    lockedStageView = pages->Create<View::LockedStageView>("LockedStageView");
    JoinRoomsAndStages(stages);
    if (SettingsStore::GetBool(Model::Settings::LOCKED_ROOMS_SHOW_LOBBY_BUTTON))
        lockedStageButtonController->Initialize(lockedStagesToShow.front(), [this] { ShowLockedStage(0, "lobby"); });
    Listen(EventKeys::ShowLockedStage, [this](std::string const& room) { ShowLockedStage(IndexOfRoom(room), {}); });
}

// The rooms and the stages are one row to the player: going from one to the other piles no pages up.
void HomeView::JoinRoomsAndStages(std::vector<StageStore::Row> const& stages) {
    // An index outside the row gives an empty function, meaning no stage on that side. The inner
    // function copies the stage's Reference, since it runs after this method has returned and the
    // list of stages may be gone.
    auto const scrollOutTo = [&](int index, auto scroll) -> View::LockedStageView::ScrollOut {
        if (index < 0 || index >= std::ssize(stages)) return {};
        return [this, scroll, to = stages[index]->Reference](std::string const& from) {
            std::invoke(scroll, *lockedStageView, from, to, [this, to] {
                pages->BackToHome();
                ShowStageViewWithSpecificFocus(to);
            });
        };
    };
    // The slot is the index of the stage just right of the rooms. With slot 3, scrolling left out
    // of the rooms leads to stages[2] and scrolling right to stages[3]. With slot 0 the left side
    // has no stage; with a slot equal to the number of stages the right side has none.
    int const slot = StageView::LockedStageSlot(stages, Quizora::User->Level);
    lockedStageView->Initialize(lockedStagesToShow, BackToHomeAction(),
                                scrollOutTo(slot - 1, &View::LockedStageView::ScrollLeft),
                                scrollOutTo(slot, &View::LockedStageView::ScrollRight));

    // The reverse way, from a stage into the rooms. The room must be on show before the scroll
    // starts, so ShowLockedStage comes first. With three rooms, one direction enters at room 0 and
    // the other at room 2.
    auto const scrollInto = [this](int index, auto scroll) {
        return [=, this](std::string const& from) {
            pages->BackToHome();
            ShowLockedStage(index, {});
            std::invoke(scroll, *lockedStageView, index, from);
        };
    };
    stageView->SetRooms(
        {lockedStagesToShow, scrollInto(0, &View::LockedStageView::ScrollRightShow),
         scrollInto(static_cast<int>(lockedStagesToShow.size()) - 1, &View::LockedStageView::ScrollLeftShow)});
}

// The first one stands in for a room that is not on show.
int HomeView::IndexOfRoom(std::string const& reference) const {
    auto const found = std::ranges::find(lockedStagesToShow, reference, &Model::LockedStage::Reference);
    return found == lockedStagesToShow.end() ? 0 : static_cast<int>(found - lockedStagesToShow.begin());
}

void HomeView::ShowLockedStage(int index, std::optional<std::string> const& source) {
    // The same page object shows every room, so it is taken out, set to the wanted room and only
    // then shown again.
    pages->TakeOut(*lockedStageView);
    lockedStageView->Show(index, source);
    pages->ShowSubView(*lockedStageView);
}
