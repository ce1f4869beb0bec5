// Plain downloads by address. Exactly one of the two callbacks is called, in a later frame.
#pragma once
#include "core/Callback.h"

#include <memory>
#include <string>

class Image;
class Texture;

namespace SimpleWWW {

void Get(std::string const& url, std::function<void(std::string const& text)> callback, Callback onFailure = {});
void LoadTextureWithCallback(std::string const& url, std::function<void(std::shared_ptr<Texture const>)> callback,
                             Callback onFailure = {});
// After a failure the picture stays as it was.
void LoadImage(std::string const& url, Image& image);
}
