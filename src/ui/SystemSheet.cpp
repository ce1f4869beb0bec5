#include "ui/SystemSheet.h"

#include "engine/frame/RunState.h"
#include "engine/input/HitTest.h"
#include "engine/input/Input.h"
#include "engine/layout/Screen.h"
#include "ui/UIInput.h"

namespace {
struct OpenSheets : std::vector<Ref<SystemSheet>> {};
}

bool SystemSheet::AnyIsShowing() {
    auto& sheets = RunState<OpenSheets>();
    std::erase(sheets, nullptr);
    return !sheets.empty();
}

void SystemSheet::Awake() {
    RunState<OpenSheets>().emplace_back(this);
    inputWasOff = !Input::Enabled();
    Input::SetEnabled(true);
    // The sheet answers later, so that it is still there when the other listeners hear the same key.
    Input::BackKey().Add(*this, [this] { backKeyPressed = true; });
}

void SystemSheet::Update() {
    if (std::exchange(backKeyPressed, false) && IsInFront()) OnBackKey();
}

// Only the question whether to leave the game lies above a sheet.
bool SystemSheet::IsInFront() const {
    SceneObject const* const front = HitTest::ObjectAt(Screen::Size() / 2);
    return !front || front->IsBelow(Owner());
}

void SystemSheet::OnDestroy() {
    if (inputWasOff && UIInput::HasReasons()) Input::SetEnabled(false);
}
