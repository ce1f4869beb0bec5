// What a keyboard does to the selected object.
#pragma once
#include <string>
#include <string_view>

enum class Key { Enter, Tab, Backspace, Delete, Left, Right, Home, End };

class ITextListener {
public:
    virtual ~ITextListener() = default;
    virtual void OnText(std::string_view typed) = 0;
    // With `extend`, moving the caret selects what it passes.
    virtual void OnKey(Key key, bool extend) = 0;
    // What is selected, to be copied.
    virtual std::string MarkedText() const = 0;
};
