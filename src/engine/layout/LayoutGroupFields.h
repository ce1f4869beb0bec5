// For the sources of the groups: what their templates have in common, and the walk over their children.
#pragma once
#include "engine/assets/Registered.h"
#include "engine/layout/LayoutGroup.h"
#include "engine/objects/SceneObject.h"

// An enumerator added to Alignment has no name here until it gets a pair of its own.
template <> struct Names<Alignment> {
    static constexpr std::pair<Alignment, std::string_view> entries[]{
        {Alignment::TopLeft, "TopLeft"},         {Alignment::Top, "Top"},
        {Alignment::TopRight, "TopRight"},       {Alignment::Left, "Left"},
        {Alignment::Center, "Center"},           {Alignment::Right, "Right"},
        {Alignment::BottomLeft, "BottomLeft"},   {Alignment::Bottom, "Bottom"},
        {Alignment::BottomRight, "BottomRight"},
    };
};

// Has no name, unlike the row and the column: LayoutGroup is abstract, and LineGroup takes in
// these fields through its Base.
template <> struct Describe<LayoutGroup> {
    static constexpr FieldList fields{
        Member<&LayoutGroup::padding>,
        Member<&LayoutGroup::alignment>,
    };
};

// A source that calls this must include this header, since LayoutGroup.h only declares the
// template. Children come in the order their owner holds them, which is also their order along a
// line.
template <class Visit> void LayoutGroup::ForEachChild(Visit&& visit) const {
    for (auto const& child : Owner().Children())
        if (Layout::TakesPart(*child)) visit(*child);
}
