// The game's own pictures by name, from the atlases and big single pictures that were drawn when the game was built.
//
//     image.SetSprite(Sprites::Find("buttons/sunny"));
#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/assets/Packaged.h"

struct Sprite;

namespace Sprites {
// In the larger form on large screens. None when there is no such picture; the log says so once.
std::shared_ptr<Sprite const> Find(std::string_view name);
// How many of its pixels lie on one of the screen where a picture has its own size.
float Density();
// Reads no picture.
bool Has(std::string_view name);
std::vector<std::string_view> Names();

// Atlases stay loaded once a picture was shown. This frees those that nobody shows now.
void FreeUnused();

// The pictures of an asset bundle, named after it: "easter/Icon". They never take the place of the game's own.
void Add(std::string const& bundle, std::shared_ptr<Packaged::Files const> const& files);
void Remove(std::shared_ptr<Packaged::Files const> const& files);
}
