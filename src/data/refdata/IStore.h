// The rows of one model as the reference-data service sees them: something to load and to unload.
#pragma once
#include <string>
#include <vector>

namespace Com::Tarv::RefData {

struct RecordType;
class StoreRegistry;

class IStore {
public:
    virtual ~IStore() = default;

    virtual RecordType const& Model() const = 0;
    virtual std::vector<std::string> DepotReferences() const = 0; // one, or one for each language
    virtual void Load() = 0;                                      // always reads the depot anew
    virtual void Unload() = 0;

    // Whether a row elsewhere may name this reference.
    virtual bool MayBeNamed(std::string_view reference) const = 0;
    // Fails with InvalidFormat when one of its rows names a row that is not there.
    virtual void CheckReferences(StoreRegistry const& stores) const = 0;
};

// Where stores announce themselves, once, before anything is loaded.
class IStoreRegistry {
public:
    virtual ~IStoreRegistry() = default;
    virtual void RegisterStore(IStore& store) = 0;
};

}
