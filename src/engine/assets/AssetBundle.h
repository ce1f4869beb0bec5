// Art that is no part of the game itself: the look of an event, an offer or a machine, in one file that ships with the
// game or is downloaded when it is needed.
//
//     AssetBundle::Fetch(address, version, [=](std::shared_ptr<AssetBundle> bundle) {
//         if (bundle) icon->SetSprite(bundle->Find<Sprite>("Icon"));
//     });
//
// A bundle is there as long as somebody holds it. What was taken out of it lives on without it. Its templates name
// their own pictures and each other after the bundle: "easter/Icon".
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/assets/Packaged.h"

class Template;
struct Sprite;

class AssetBundle {
public:
    // One that ships with the game; none when there is no such file, or none that can be used.
    static std::shared_ptr<AssetBundle> Load(std::string_view file);
    // From the cache on disk or from the network. None when both fail. Answers in a later frame.
    static void Fetch(std::string const& address, int version, std::function<void(std::shared_ptr<AssetBundle>)> done);
    static bool IsCached(std::string const& address, int version);
    // What was not used for so long, or goes beyond the size, is deleted with the next download. Below zero, and at
    // first, there is no limit.
    static void LimitCache(std::int64_t seconds, std::int64_t bytes);

    ~AssetBundle();
    AssetBundle(AssetBundle const&) = delete;
    AssetBundle& operator=(AssetBundle const&) = delete;

    std::string const& Name() const { return name; }
    // A Sprite or a Template; none when the bundle has no such thing.
    template <class Asset> std::shared_ptr<Asset const> Find(std::string_view asset) const;

    // The file of a bundle, from the content of its files by path: "templates/Banner.xml", "atlases/easter.json".
    static std::string Pack(std::string const& name, Packaged::Files const& files);
    static std::shared_ptr<AssetBundle> Unpack(std::string const& file);

private:
    AssetBundle(std::string bundleName, Packaged::Files files);

    std::string name;
    std::shared_ptr<Packaged::Files const> files;
};

template <> std::shared_ptr<Sprite const> AssetBundle::Find<Sprite>(std::string_view asset) const;
template <> std::shared_ptr<Template const> AssetBundle::Find<Template>(std::string_view asset) const;
