// The bundles that this build knows by name, and where the content server keeps a bundle.
#pragma once
#include <string>
#include <vector>

namespace Model {

struct AssetBundleMetadata {
    std::string Name;
    bool HasSDVariant = false;
    int Version = 0;
    bool IncludeInBuild = false; // ships with the game, and is loaded when it starts

    std::string SDVariantName() const { return Name + ".sd"; }
    std::string Url() const;
    std::string SDVariantUrl() const;
    std::string ManifestUrl() const { return Url() + ".manifest"; }
};

}

namespace AssetBundleMetadataStore {

// By name.
std::vector<Model::AssetBundleMetadata> All();
std::vector<Model::AssetBundleMetadata> IncludedInBuild();

}
