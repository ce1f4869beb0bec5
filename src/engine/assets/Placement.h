// Where an object of a template hangs: its anchors by name or by numbers, size, offset, inset, turn and scale.
#pragma once
#include <functional>
#include <memory>

#include "engine/assets/TemplateFields.h"

namespace Placement {
// Whether an attribute of an object says where it is, rather than what is on it.
bool IsAttribute(std::string_view name);

// What an element says under that name, or none.
using Attribute = std::function<std::unique_ptr<TemplateSource>(std::string_view name)>;
void Apply(SceneObject& object, Attribute const& attribute);
}
