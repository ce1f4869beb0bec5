/*
 * Inserts the title as option 0 and selects it, so the real options count from 1; each further
 * call inserts another title.
 */
#include "ui/widgets/DropdownMenuWithTitle.h"

#include "engine/assets/Registered.h"

template <> struct Describe<View::DropdownMenuWithTitle> {
    static constexpr std::string_view name = "DropdownMenuWithTitle";
    static constexpr FieldList fields{};
};
template struct Registered<View::DropdownMenuWithTitle>;

void View::DropdownMenuWithTitle::Initialize(std::string title) {
    DropdownComponent().InsertOption(0, {std::move(title), nullptr});
    DropdownComponent().SetValue(0);
}
