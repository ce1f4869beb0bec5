// How a themed room works, and what its later rounds hold.
#pragma once
#include "events/collection/screens/CollectionEventInfoModal.h"

class ThemedEventInfoModal : public CollectionEventInfoModal {};
