/*
 * Keeps the lists of hidden dialog classes in the RunState, one for each reason. After a change it
 * triggers two events: one with the classes that must be hidden now, one with those that may come
 * back. ModalView also asks HiddenNow when its stack changes.
 */
#include "ui/dialogs/ModalHider.h"

#include "core/flow/EventManager.h"
#include "core/flow/keys/DialogKeys.h"
#include "engine/frame/RunState.h"
#include "engine/objects/ComponentType.h"

#include <map>

std::string ModalTypeName(std::type_info const& type) {
    // "ui::ShopModal" becomes "ShopModal". Without a colon rfind gives npos, and adding 1 wraps
    // round to 0, so the whole name is kept.
    std::string const name = ComponentType::PlainName(type);
    return name.substr(name.rfind(':') + 1);
}

namespace {
struct HiddenModals {
    std::map<std::string, ModalTypes> byReason;
};

void AddTypeOnce(ModalTypes& types, std::string const& type) {
    if (!std::ranges::count(types, type)) types.push_back(type);
}

void ApplyHiding(ModalTypes released) {
    ModalTypes const hidden = ModalHider::HiddenNow();
    // A class that another reason still names stays hidden.
    std::erase_if(released, [&](std::string const& type) { return std::ranges::count(hidden, type) > 0; });
    EventManager::Trigger(EventKeys::HideTopModalIfOfAMatchingType, hidden);
    EventManager::Trigger(EventKeys::UnHideTopModalIfOfAMatchingType, released);
}
}

void ModalHider::RegisterModalsToHide(std::string const& reason, ModalTypes const& types) {
    ModalTypes& listed = RunState<HiddenModals>().byReason[reason];
    // Repeats are kept on purpose of the count: a class registered twice under one reason has to
    // be unregistered twice, as Unregister erases one entry at a time.
    listed.insert(listed.end(), types.begin(), types.end());
    ApplyHiding({});
}

void ModalHider::Unregister(std::string const& reason, ModalTypes const& types) {
    auto& byReason = RunState<HiddenModals>().byReason;
    auto const listed = byReason.find(reason);
    if (listed == byReason.end()) return;
    ModalTypes released;
    for (std::string const& type : types) {
        auto const found = std::ranges::find(listed->second, type);
        if (found == listed->second.end()) continue;
        listed->second.erase(found);
        AddTypeOnce(released, type);
    }
    ApplyHiding(std::move(released));
}

ModalTypes ModalHider::HiddenNow() {
    ModalTypes hidden;
    for (auto const& [reason, types] : RunState<HiddenModals>().byReason)
        for (std::string const& type : types) AddTypeOnce(hidden, type);
    return hidden;
}

void ModalHider::ForgetAllReasons() { RunState<HiddenModals>() = {}; }
