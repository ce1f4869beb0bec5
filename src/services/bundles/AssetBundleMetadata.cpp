#include "services/bundles/AssetBundleMetadata.h"

#include "core/Failures.h"
#include "core/texts/Format.h"
#include "core/web/BuildSettings.h"
#include "engine/assets/Packaged.h"

template <> struct Describe<Model::AssetBundleMetadata> {
    using Self = Model::AssetBundleMetadata;
    static constexpr FieldList fields{
        Field{"Name", &Self::Name},
        Field{"HasSDVariant", &Self::HasSDVariant},
        Field{"Version", &Self::Version},
        Field{"IncludeInBuild", &Self::IncludeInBuild},
    };
};

static std::string BundleAddress(std::string const& file, int version) {
    std::string server = Com::Tarv::BuildScripts::BuildSettings::GetActiveEnvironment().assetBundlesCdnUrl;
    while (server.ends_with('/')) server.pop_back();
    return Format("{0}/Android/{1}/v{2}/{1}", {server, file, version});
}

std::string Model::AssetBundleMetadata::Url() const { return BundleAddress(Name, Version); }
std::string Model::AssetBundleMetadata::SDVariantUrl() const { return BundleAddress(SDVariantName(), Version); }

std::vector<Model::AssetBundleMetadata> AssetBundleMetadataStore::All() {
    std::string const path = "release/asset_bundle_metadata.json";
    auto const text = Packaged::Read(path);
    if (!text) throw InvalidOperation("Failed to load: " + path);
    auto bundles = FromJson<std::vector<Model::AssetBundleMetadata>>(Json::Parse(*text));
    std::ranges::sort(bundles, {}, &Model::AssetBundleMetadata::Name);
    return bundles;
}

std::vector<Model::AssetBundleMetadata> AssetBundleMetadataStore::IncludedInBuild() {
    auto bundles = All();
    std::erase_if(bundles, [](auto const& bundle) { return !bundle.IncludeInBuild; });
    return bundles;
}
