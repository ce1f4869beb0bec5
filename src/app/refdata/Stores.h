// Every model that the game reads from the server.
#pragma once

namespace Com::Tarv::RefData {
class IStoreRegistry;
}

void RegisterStores(Com::Tarv::RefData::IStoreRegistry& registry);
