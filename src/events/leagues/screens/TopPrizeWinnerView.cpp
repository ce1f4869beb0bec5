#include "events/leagues/screens/TopPrizeWinnerView.h"

#include "core/chance/Random.h"
#include "core/flow/keys/LeagueKeys.h"
#include "data/settings/SettingsStore.h"
#include "engine/controls/ScrollView.h"
#include "engine/frame/Time.h"
#include "events/leagues/EntityData.h"
#include "events/leagues/LeaderboardHelper.h"
#include "lobby/cosmetics/screens/UserAvatarDisplay.h"
#include "services/authentication/AuthUserData.h"
#include "ui/ScreenKit.h"
#include "ui/lists/ScrollList.h"

template <> struct Describe<TopPrizeWinnerItem> {
    static constexpr std::string_view name = "TopPrizeWinnerItem";
    static constexpr FieldList fields{Field{"avatar", &TopPrizeWinnerItem::avatar}};
};
template struct Registered<TopPrizeWinnerItem>;

template <> struct Describe<TopPrizeWinnerView> {
    static constexpr std::string_view name = "TopPrizeWinnerView";
    static constexpr FieldList fields{Field{"scrollList", &TopPrizeWinnerView::scrollList},
                                      Field{"scrollSpeed", &TopPrizeWinnerView::scrollSpeed}};
};
template struct Registered<TopPrizeWinnerView>;

using Entity = LeaderboardService::Entity;

void TopPrizeWinnerItem::Initialize(Entity const* winner) {
    avatar->Owner().SetActive(winner != nullptr);
    if (!winner) return;
    if (winner->EntityId == AuthUserData::UserId()) return avatar->InitializeForLocalUser();
    auto const looks = LeaderboardHelper::EntityData::Parse(winner->Data);
    avatar->InitializeForStranger(looks.FbId, looks.AvatarHat, looks.AvatarFrame);
    if (looks.FbId.empty()) avatar->SetGuestFace(looks.Name);
}

void TopPrizeWinnerItem::LoadAvatar() { avatar->LoadAvatarForStranger(); }

void TopPrizeWinnerView::Initialize(std::string const& boardReference, bool show) {
    bool const wasShowing = std::exchange(isShowing, show);
    Owner().SetActive(show);
    if (wasShowing || !show) return;
    leaderboardReference = boardReference;
    // A strip that stands is not built again for new winners.
    Listen(EventKeys::TopPrizeWinnersUpdated, [this] {
        if (scrollList->ItemCount() == 0) RefreshList();
    });
    RefreshList();
}

void TopPrizeWinnerView::RefreshList() {
    auto const* const boards = LeaderboardHelper::TopPrizeWinners();
    auto const board = boards ? boards->find(leaderboardReference) : LeaderboardHelper::ScoresByReference::const_iterator();
    bool const known = boards && board != boards->end() && !board->second.TopEntities.empty();
    isShowing = known;
    Owner().SetActive(known);
    if (!known) return;

    // The first winners come again at the end, so that the strip can begin anew unseen.
    auto const& winners = board->second.TopEntities;
    int const loaded = SettingsStore::GetInt(Model::Settings::TOP_PRIZE_WINNERS_LOADED);
    std::vector<Entity const*> strip;
    auto const add = [&](int count) {
        auto const whole = strip.size() + static_cast<std::size_t>(count);
        for (auto const& winner : winners)
            if (strip.size() < whole) strip.push_back(&winner);
        while (strip.size() < whole)
            strip.push_back(&winners[static_cast<std::size_t>(Torvick::Rand().Next(static_cast<int>(winners.size())))]);
    };
    add(loaded);
    strip.push_back(nullptr);
    add(NumOnSingleScreen);
    scrollList->AddItemsAndInit<TopPrizeWinnerItem>(
        strip, [](TopPrizeWinnerItem& item, Entity const* winner, int) { item.Initialize(winner); });
    ResetPosition();
}

void TopPrizeWinnerView::StartScroll() {
    if (!isShowing) return;
    scrollList->ForEach<TopPrizeWinnerItem>([](TopPrizeWinnerItem& item) { item.LoadAvatar(); });
    isMoving = true;
    Owner().SetActive(true);
    ResetPosition();
}

void TopPrizeWinnerView::EndScroll() {
    if (!isShowing) return;
    isMoving = false;
    Owner().SetActive(false);
}

void TopPrizeWinnerView::ResetPosition() { scrollList->ScrollView()->SetNormalizedPosition({0, 0}); }

void TopPrizeWinnerView::Update() {
    if (!isMoving) return;
    auto& view = *scrollList->ScrollView();
    float const position = view.NormalizedPosition().x + scrollSpeed * Time::Delta();
    view.SetNormalizedPosition({position - std::floor(position), view.NormalizedPosition().y});
}
