/*
 * Keeps a set of reasons and switches input off with the first and on again with the last.
 */
#include "ui/UIInput.h"

#include <set>

#include "engine/frame/RunState.h"
#include "engine/input/Input.h"

namespace {
struct InputLocks {
    std::set<std::string> reasons;
    // Reasons left over when this state is destroyed must not keep input off.
    ~InputLocks() { Input::SetEnabled(true); }
};
}

void UIInput::Disable(std::string const& reason) {
    auto& reasons = RunState<InputLocks>().reasons;
    if (reasons.empty()) SetEnabled(false);
    reasons.insert(reason);
}

void UIInput::Enable(std::string const& reason) {
    auto& reasons = RunState<InputLocks>().reasons;
    // An unknown reason changes nothing, even when the set is empty.
    if (reasons.erase(reason) != 0 && reasons.empty()) SetEnabled(true);
}

bool UIInput::HasReasons() { return !RunState<InputLocks>().reasons.empty(); }
bool UIInput::IsEnabled() { return Input::Enabled(); }
void UIInput::SetEnabled(bool enable) { Input::SetEnabled(enable); }
