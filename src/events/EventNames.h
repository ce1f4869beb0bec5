// Kinds of live events by their names, which reference data and reports use.
#pragma once
#include "core/texts/EnumNames.h"
#include "events/collection/records/CollectionEvent.h"
#include "events/records/DynamicEvent.h"

namespace EnumExtensions {

inline std::string CollectionEventTypeReference(Model::CollectionEvent::Types type) { return MemberName(type); }
inline std::string DynamicEventTypeReference(Model::DynamicEvent::Types type) { return MemberName(type); }
}
