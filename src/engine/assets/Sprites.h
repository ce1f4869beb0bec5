// Pictures by name, from the atlases that were drawn when the game was built.
#pragma once
#include <memory>
#include <string_view>

struct Sprite;

namespace Sprites {
// "buttons/sunny"; none when there is none, and the log says so once.
std::shared_ptr<Sprite const> Find(std::string_view name);
}
