/*
 * Registers the dot under its template name, with `onIndicator` as its field.
 */
#include "ui/lists/PageIndicator.h"

#include "engine/assets/Registered.h"

template <> struct Describe<PageIndicator> {
    static constexpr std::string_view name = "PageIndicator";
    static constexpr FieldList fields{Member<&PageIndicator::onIndicator>};
};
template struct Registered<PageIndicator>;
