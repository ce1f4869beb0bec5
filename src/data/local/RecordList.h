// All of the player's records of one model, as a store keeps them from the start of the game on. A store with nothing
// more to read has its `Load` and `Unload` from here.
#pragma once
#include "data/local/PlayerData.h"
#include "engine/frame/RunState.h"

template <class Record> class RecordList {
public:
    using Records = std::vector<std::shared_ptr<Record>>;

    static void Load(bool force = false) {
        if (Loaded() && !force) return;
        All() = PlayerData::ReadAllFromDB<Record>();
        RunState<Kept>().loaded = true;
    }
    static void Unload() { RunState<Kept>().loaded = false; }
    static bool Loaded() { return RunState<Kept>().loaded; }
    static Records& All() { return RunState<Kept>().records; }

private:
    struct Kept {
        Records records;
        bool loaded = false;
    };
};
