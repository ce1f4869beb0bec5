// Pictures by address, each downloaded once. Whoever asks while one is on its way hears together with the first.
#pragma once
#include "core/collections/OrderedMap.h"

#include <memory>

struct Sprite;

namespace Tarv::Library::Web {

class TarvImageCacher {
public:
    using Completion = std::function<void(bool success, std::shared_ptr<Sprite const> sprite)>;

    // A picture that is there already comes inside the call. After a failure the next call tries again.
    void DownloadImage(std::string const& url, Completion onDownloadComplete, float pixelsPerUnit = 100);
    // Whoever waits for it hears nothing any more.
    void DestroyImage(std::string const& url) { entries->erase(url); }
    void Clear() { entries->clear(); }

private:
    struct Entry {
        std::shared_ptr<Sprite const> sprite; // none while it is on its way
        std::vector<Completion> waiting;
        int download = 0;
    };
    using Entries = OrderedMap<std::string, Entry>;
    static void Finish(Entries& entries, std::string const& url, int download, std::shared_ptr<Sprite const> sprite);

    // Downloads may outlive the cacher.
    std::shared_ptr<Entries> entries = std::make_shared<Entries>();
    int lastDownload = 0;
};
}
