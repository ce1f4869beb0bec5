// A record that every player has exactly once, such as his streaks. Its constructor names its reference.
#pragma once
#include "data/local/PlayerData.h"

template <class Record> class SinglePlayerRecord : public PlayerRecord<Record> {
public:
    // None until loaded.
    static std::shared_ptr<Record> Instance() { return instance; }
    static void Load(bool force = false) {
        if (instance && !force) return;
        auto const empty = std::make_shared<Record>();
        instance = PlayerData::Read(empty->Reference, empty);
    }
    static void Unload() { instance = nullptr; }

protected:
    using PlayerRecord<Record>::PlayerRecord;

private:
    static inline std::shared_ptr<Record> instance;
};
