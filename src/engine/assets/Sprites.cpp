#include "engine/assets/Sprites.h"

#include "engine/graphics/Sprite.h"

std::shared_ptr<Sprite const> Sprites::Find(std::string_view) { return nullptr; }
