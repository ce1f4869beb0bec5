// The names of live events and their lists, for headers that only pass them on.
#pragma once
#include <memory>
#include <vector>

class IEvent;
class LiveCollectionEvent;
class LiveDynamicEvent;

using LiveEvents = std::vector<std::shared_ptr<IEvent>>;
using CollectionEvents = std::vector<std::shared_ptr<LiveCollectionEvent>>;
using DynamicEvents = std::vector<std::shared_ptr<LiveDynamicEvent>>;
