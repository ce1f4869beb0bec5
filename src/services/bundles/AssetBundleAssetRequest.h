// An asset that is taken out of its bundle in a later frame, so that the frame which asks for it stays short.
#pragma once
#include "engine/assets/AssetBundle.h"
#include "engine/services/MainThread.h"

namespace AssetBundles {

template <class Type> class AssetBundleAssetRequest {
public:
    // Without a bundle it is done at once, with no asset. It holds the bundle until it is done.
    AssetBundleAssetRequest(std::shared_ptr<AssetBundle const> bundle, std::string assetName) {
        if (!bundle) return;
        state->done = false;
        MainThread::Post([state = state, bundle = std::move(bundle), name = std::move(assetName)] {
            state->done = true;
            state->asset = bundle->template Find<Type>(name);
        });
    }

    bool IsDone() const { return state->done; }
    // None until then, and when the bundle has no such thing.
    std::shared_ptr<Type const> Asset() const { return state->asset; }

private:
    struct Progress {
        bool done = true;
        std::shared_ptr<Type const> asset;
    };
    std::shared_ptr<Progress> state = std::make_shared<Progress>();
};

}
