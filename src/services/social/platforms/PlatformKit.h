// A kit that a phone brings along and this machine lacks. The class itself answers as a device without it; a port, or a
// test, puts one that works in its place. Like the device, it outlasts a run of the game.
#pragma once

template <class Kit> class PlatformKit {
public:
    virtual ~PlatformKit() = default;

    static Kit& Get() {
        static Kit absent;
        return Replacement() ? *Replacement() : absent;
    }
    // The caller keeps it alive; none takes it away again.
    static void Replace(Kit* kit) { Replacement() = kit; }

private:
    static Kit*& Replacement() {
        static Kit* kit = nullptr;
        return kit;
    }
};
