// The download that holds the pictures of a live event, an offer or a capsule machine.
#pragma once
#include "data/refdata/Models.h"
#include "engine/values/Describe.h"

#include <string>

namespace Model {

struct AssetBundleInfo {
    std::string AssetBundleName;
    bool HasSDAssetBundleVariant = false; // lighter pictures for devices with little memory
    int AssetBundleVersion = 0;
};

}

template <> struct Describe<Model::AssetBundleInfo> {
    static constexpr std::string_view name = "AssetBundleInfo";
    static constexpr FieldList fields{
        Member<&Model::AssetBundleInfo::AssetBundleName>,
        Member<&Model::AssetBundleInfo::HasSDAssetBundleVariant>,
        Member<&Model::AssetBundleInfo::AssetBundleVersion>,
    };
};
