// Banners that take turns in one place of the home panel. One with something to claim comes first and stays in view;
// among equals the priorities of the reference data decide. Without banners the place leaves the layout.
#pragma once
#include "engine/objects/Component.h"
#include "engine/values/Describe.h"

class GenericCarousel;

class LobbyBannerCarousel : public Component {
public:
    struct Banner {
        std::string_view Kind; // its row among the priorities
        Ref<SceneObject> Object;
        bool Qualifies = false;
        bool Claimable = false;
        bool operator==(Banner const&) const = default;
    };

    // A kind without a row is switched off.
    static bool IsEnabled(std::string_view kind);
    static std::vector<Banner> InOrder(std::vector<Banner> banners);

protected:
    // Every frame; it does nothing while nothing changes.
    void UpdateCarouselOrder(std::vector<Banner> banners);

private:
    friend struct Describe<LobbyBannerCarousel>;

    Ref<GenericCarousel> carousel;
    std::optional<std::vector<Banner>> lastSeen;
};

template <> struct Describe<LobbyBannerCarousel> {
    static constexpr std::string_view name = "LobbyBannerCarousel";
    static constexpr FieldList fields{Member<&LobbyBannerCarousel::carousel>};
};
