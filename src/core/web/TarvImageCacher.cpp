/*
 * Keeps downloaded pictures by url and shares one sprite among those who ask for the same url. An
 * entry without a sprite is a download under way, and its askers wait in it; Finish fills the
 * entry or removes it, then tells them.
 */
#include "core/web/TarvImageCacher.h"

#include "core/Callback.h"
#include "core/web/SimpleWWW.h"
#include "engine/frame/Guard.h"
#include "engine/graphics/Sprite.h"
#include "engine/services/Log.h"

using Tarv::Library::Web::TarvImageCacher;

void TarvImageCacher::DownloadImage(std::string const& url, Completion onDownloadComplete, float pixelsPerUnit) {
    if (url.empty()) {
        SafeInvoke(onDownloadComplete, false, nullptr);
        return;
    }
    auto const [place, isNew] = entries->try_emplace(url);
    Entry& entry = place->second;
    if (entry.sprite) {
        SafeInvoke(onDownloadComplete, true, entry.sprite);
        return;
    }
    entry.waiting.push_back(std::move(onDownloadComplete));
    // Later askers join the download under way, so they get the first asker's pixelsPerUnit.
    if (!isNew) return;

    int const download = entry.download = ++lastDownload;
    // Holds the entries only weakly: if they are gone when the download ends, nobody is called.
    auto const finish = [kept = std::weak_ptr(entries), url, download](std::shared_ptr<Sprite const> sprite) {
        if (auto const all = kept.lock()) Finish(*all, url, download, std::move(sprite));
    };
    SimpleWWW::LoadTextureWithCallback(
        url,
        [finish, pixelsPerUnit](std::shared_ptr<Texture const> texture) {
            auto sprite = std::make_shared<Sprite>(*Sprite::Whole(std::move(texture)));
            sprite->pixelsPerUnit = pixelsPerUnit;
            finish(std::move(sprite));
        },
        [finish] { finish(nullptr); });
}

void TarvImageCacher::Finish(Entries& entries, std::string const& url, int download,
                             std::shared_ptr<Sprite const> sprite) {
    Entry* const entry = entries.get_if(url);
    if (!entry || entry->download != download) return; // Destroyed meanwhile, and perhaps asked for anew.
    entry->sprite = sprite;
    // Taken out before anyone is called, since a callback may ask for pictures itself and so
    // change the entries.
    auto const waiting = std::exchange(entry->waiting, {});
    if (!sprite) {
        Log::Warning("Error processing URL image request: Image download failed: " + url);
        // A failed url is forgotten, so the next request downloads it again.
        entries.erase(url);
    }
    for (Completion const& hears : waiting)
        Guard("the picture from " + url, [&] { SafeInvoke(hears, sprite != nullptr, sprite); });
}
