/*
 * Runs a house ad from opening to its answer. Open creates the page and hands over to Begin, which
 * builds the poster and stops the game's time; Update then adds up real time in `elapsed`, from
 * which the bar, the countdown and the poster's motion are all computed. Both buttons, the back
 * key and the end of an interstitial lead to Close, and OnDestroy gives the game its time back.
 */
#include "shop/ads/screens/HouseAdPage.h"

#include "engine/frame/Time.h"
#include "engine/objects/Scene.h"
#include "services/ads/network/HouseAds.h"
#include "ui/ScreenKit.h"
#include "ui/buttons/JButton.h"

template <> struct Describe<HouseAdPage> {
    static constexpr std::string_view name = "HouseAdPage";
    static constexpr FieldList fields{
        Member<&HouseAdPage::posterSlot>, Member<&HouseAdPage::rays>,        Member<&HouseAdPage::progress>,
        Member<&HouseAdPage::status>,     Member<&HouseAdPage::closeButton>, Member<&HouseAdPage::continueButton>,
    };
};
template struct Registered<HouseAdPage>;

void HouseAds::Show(std::string const& subject, bool rewarded, std::function<void(bool)> onClose) {
    HouseAdPage::Open(subject, rewarded, std::move(onClose));
}

void HouseAdPage::Open(std::string const& subject, bool rewarded, std::function<void(bool)> onClose) {
    auto& page = Instantiate<HouseAdPage>(*Template::Get("ads/HouseAdPage"));
    Scenes::KeepForever(page.Owner());
    page.rewarded = rewarded;
    page.onClose = std::move(onClose);
    page.Begin(subject);
}

void HouseAdPage::Begin(std::string const& subject) {
    SceneObject& poster = Template::Get("ads/posters/" + subject)->Instantiate(posterSlot.Get());
    for (auto const& figure : poster.FindBelow("figures")->Children()) figures.emplace_back(*figure);
    closeButton->SetAction([this] { Close(); });
    continueButton->SetAction([this] { Close(); });
    // Kept so that OnDestroy restores the scale that was in force, which need not be 1.
    timeScaleBefore = Time::Scale();
    Time::SetScale(0);
    ShowProgress();
    MovePoster();
}

void HouseAdPage::Update() {
    // Time in which the game was out of sight is not time watched.
    elapsed += std::min(Time::RealDelta(), 0.25f);
    ShowProgress();
    MovePoster();
    // Returns before the base update, because Close has already destroyed the owner.
    if (!rewarded && Finished()) return Close();
    SystemSheet::Update();
}

void HouseAdPage::ShowProgress() {
    bool const earned = rewarded && Finished();
    // After 2.5 of 6 seconds the bar is at about 0.42 and the text counts ceil(3.5) = 4. The bar
    // never drops below 0.04.
    progress->Transform().SetAnchors({0, 0}, {std::clamp(elapsed / Duration(), 0.04f, 1.f), 1});
    closeButton->SetActive(!earned);
    continueButton->SetActive(earned || !rewarded);
    status->Owner().SetActive(rewarded && !earned);
    status->SetText(TranslationStore::Format("house_ad.reward_in", {ToInteger<int>(std::ceil(Duration() - elapsed))}));
}

// The figures pop up one after the other, and then sway.
void HouseAdPage::MovePoster() {
    rays->Transform().SetRotation(elapsed * -8);
    float delay = 0;
    for (auto const& figure : figures) {
        // Each figure starts 0.15 seconds after the one before. At 0.3 seconds the third still has
        // scale 0, while the first has overshot to about 1.12.
        float const time = std::max(0.f, elapsed - delay);
        float const scale = 1 - std::exp(-7 * time) * std::cos(11 * time);
        figure->Transform().SetScale({scale, scale});
        figure->Transform().SetRotation(3 * std::sin(2 * time + 9 * delay));
        delay += 0.15f;
    }
}

void HouseAdPage::Close() {
    // The callback and the result are taken out of the page before it is destroyed. A second call
    // would find the callback empty.
    auto const closed = std::exchange(onClose, {});
    bool const finished = Finished();
    Destroy(Owner());
    SafeInvoke(closed, finished);
}

void HouseAdPage::OnDestroy() {
    Time::SetScale(timeScaleBefore);
    SystemSheet::OnDestroy();
}
