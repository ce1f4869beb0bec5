// A component that supplies one value of a translated text, such as a price that stands in the middle of it.
#pragma once
#include "engine/objects/Component.h"

#include <string>

class IValueGetter : public Component {
public:
    virtual std::string GetValue() const = 0;
};
