/*
 * Filters and ranks the banners a subclass offers, then rebuilds the carousel if the offer differs
 * from the last one. The subclass must pass its complete list on each call, because the banners
 * are also switched on and off from it.
 */
#include "lobby/screens/home/LobbyBannerCarousel.h"

#include "lobby/records/LobbyCarouselPriority.h"
#include "ui/ScreenKit.h"
#include "ui/lists/GenericCarousel.h"

bool LobbyBannerCarousel::IsEnabled(std::string_view kind) {
    auto const row = LobbyCarouselPriorityStore::Get(kind);
    return row && row->Enabled;
}

std::vector<LobbyBannerCarousel::Banner> LobbyBannerCarousel::InOrder(std::vector<Banner> banners) {
    std::erase_if(banners, [](Banner const& banner) { return !banner.Qualifies || !IsEnabled(banner.Kind); });
    // Claimable outweighs priority: (true, 1) comes before (false, 9). Equal pairs keep the
    // caller's order. Kinds without a row were erased above, so Get can be dereferenced.
    std::ranges::stable_sort(banners, std::greater(), [](Banner const& banner) {
        return std::pair(banner.Claimable, LobbyCarouselPriorityStore::Get(banner.Kind)->Priority);
    });
    return banners;
}

void LobbyBannerCarousel::UpdateCarouselOrder(std::vector<Banner> banners) {
    if (lastSeen == banners) return;
    lastSeen = banners;

    auto const shown = InOrder(banners);
    std::vector<Ref<SceneObject>> pages;
    for (Banner const& banner : shown) {
        banner.Object->SetSiblingIndex(pages.size());
        pages.push_back(banner.Object);
    }
    for (Banner const& banner : banners) banner.Object->SetActive(std::ranges::count(shown, banner) > 0);
    Owner().SetActive(!shown.empty());
    if (shown.empty()) return;

    bool const waits = shown.front().Claimable;
    int const current = carousel->CurrentCarouselIndex();
    carousel->Initialize(pages, !waits);
    // The place is kept where possible: at index 2 with only two pages left, it returns to 0.
    carousel->SelectCarouselItem(waits || current >= std::ssize(pages) ? 0 : current, false);
    carousel->SetAutoScrollEnabled(!waits);
}
