// For tools that want to know which templates a player gets to see.
#pragma once
#include <string>

#include "engine/frame/Event.h"

class SceneObject;

namespace TemplateCopies {
// With the template's name and the root of the copy, which hangs nowhere yet; also for each template that it uses.
Event<std::string const&, SceneObject&>& Made();
}
