#include "ui/SystemSheet.h"

#include "engine/frame/RunState.h"
#include "engine/input/Input.h"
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
    if (std::exchange(backKeyPressed, false)) OnBackKey();
}

void SystemSheet::OnDestroy() {
    if (inputWasOff && UIInput::HasReasons()) Input::SetEnabled(false);
}
