// Texts that a web page around the game sends it. On a device there is no such page, so the component goes as soon as
// it wakes.
#pragma once
#include "core/collections/OrderedMap.h"
#include "engine/objects/Component.h"

#include <functional>

namespace Tarv::Core::IO {

class WebPlayerCommunication : public Component {
public:
    // Called once, with the value that comes under this key. Nobody else may wait for the same one.
    static void WaitForJSON(std::string const& key, std::function<void(std::string const& value)> callback);
    // {"key": "...", "value": "..."}
    void ReceiveJSON(std::string_view param);

    void Awake() override;

private:
    static OrderedMap<std::string, std::function<void(std::string const&)>> pending;
};
}
