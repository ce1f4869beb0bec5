/*
 * Builds the downloads on one another: LoadImage asks LoadTextureWithCallback, which asks Get, and
 * Get hands the request to Http. A failure on the way is passed up through onFailure.
 */
#include "core/web/SimpleWWW.h"

#include "engine/graphics/Image.h"
#include "engine/graphics/Texture.h"
#include "engine/services/Http.h"
#include "engine/services/Log.h"

void SimpleWWW::Get(std::string const& url, std::function<void(std::string const&)> callback, Callback onFailure) {
    Http::Send({.Address = url},
               [url, callback = std::move(callback), onFailure = std::move(onFailure)](HttpResponse const& response) {
                   if (response.Succeeded()) {
                       callback(response.Body.value_or(""));
                   } else {
                       Log::Warning("The download of " + url + " failed: " + response.Error);
                       SafeInvoke(onFailure);
                   }
               });
}

void SimpleWWW::LoadTextureWithCallback(std::string const& url,
                                        std::function<void(std::shared_ptr<Texture const>)> callback,
                                        Callback onFailure) {
    // onFailure is copied here, not moved, because Get needs it too: this closure calls it when
    // the bytes are no picture, Get when the download fails.
    auto const read = [callback = std::move(callback), onFailure](std::string const& bytes) {
        auto const* const first = reinterpret_cast<std::uint8_t const*>(bytes.data());
        if (auto texture = Texture::FromBytes({first, bytes.size()}))
            callback(std::move(texture));
        else
            SafeInvoke(onFailure);
    };
    Get(url, read, onFailure);
}

void SimpleWWW::LoadImage(std::string const& url, Image& image) {
    LoadTextureWithCallback(url, [image = Ref(image)](std::shared_ptr<Texture const> texture) {
        // The image may be gone by the time the picture arrives; then the picture is dropped.
        if (image) image->SetSprite(Sprite::Whole(std::move(texture)));
    });
}
